// What texts cost: a page of reading, a chat, a number that changes, and letters that are drawn for the first time.
#include "runtime/text/textblock.h"
#include "runtime/text/utf8.h"
#include "tests/support/gamefonts.h"

#include <benchmark/benchmark.h>

namespace zenka {
namespace {

constexpr const char* STORY =
    "黄昏时分，云海关外又见妖火。守关缺人，凡能执剑、能布阵、能熬夜者，皆可到英雄殿报名。酒馆备有热汤。"
    "千锤百炼的胸甲，护心镜能照见暗处的敌人；防御+386，生命+1,240。";

std::string story(std::size_t letters) {
    std::string text;
    while (unitCount(text) < letters) text += STORY;
    return std::string(firstUnits(text, letters));
}

std::string chatLine(int number) {
    return "<font size=\"20\" color=\"#ffffff\">【世界】<a href=\"event:user_17_听雨眠_0\"><u><font "
           "color=\"#b0f0\">听雨眠</font>"
           "</u></a>：有好货，来瞧瞧！第" +
           std::to_string(number) + "件，先到先得</font><br>";
}

std::string chat(int lines) {
    std::string text;
    for (int i = 0; i < lines; ++i) text += chatLine(i);
    return text;
}

constexpr float CHAT_WIDTH = 562, CHAT_HEIGHT = 247.5f;

// The yardstick: writing the quads of 1,000 letters from a list.
void bareLoopOf1000Quads(benchmark::State& state) {
    TextBlock block;
    block.setText(story(1000));
    const auto quads = block.quads(glyphPages(), 1);
    std::vector<TextQuad> out(quads.size());
    for (auto _ : state) {
        for (std::size_t i = 0; i < quads.size(); ++i) {
            out[i] = quads[i];
            out[i].left += 1;
            out[i].right += 1;
        }
        benchmark::ClobberMemory();
    }
}
BENCHMARK(bareLoopOf1000Quads);

void layOut1000Letters(benchmark::State& state) {
    const std::string texts[] = {story(1000), story(999)};
    TextBlock block({.outline = static_cast<float>(state.range(0))});
    block.setLineWidth(CHAT_WIDTH);
    int turn = 0;
    for (auto _ : state) {
        block.setText(texts[++turn % 2]);
        benchmark::DoNotOptimize(block.quads(glyphPages(), 1).data());
    }
}
BENCHMARK(layOut1000Letters)->ArgName("outline")->Arg(0)->Arg(2);

void measure1000Letters(benchmark::State& state) {
    const std::string texts[] = {story(1000), story(999)};
    TextBlock block;
    block.setLineWidth(CHAT_WIDTH);
    int turn = 0;
    for (auto _ : state) {
        block.setText(texts[++turn % 2]);
        benchmark::DoNotOptimize(block.textHeight());
    }
}
BENCHMARK(measure1000Letters);

void drawANewLetter(benchmark::State& state) {
    GlyphPicture picture;
    char32_t letter = 0x4E00;
    for (auto _ : state) {
        letter = letter < 0x9000 ? letter + 7 : 0x4E00;
        const auto& shape = fonts().shape(0, false, letter);
        const GlyphKey key{.glyph = shape.glyph,
                           .size = static_cast<std::uint16_t>(state.range(1) * 64),
                           .file = shape.file,
                           .outline = static_cast<std::uint8_t>(state.range(0) * 8),
                           .shift = 0,
                           .thick = false,
                           .slanted = false};
        fonts().draw(key, picture);
    }
}
BENCHMARK(drawANewLetter)->ArgNames({"outline", "pixels"})->Args({0, 20})->Args({2, 20})->Args({0, 40})->Args({4, 40});

void chatIsShown(benchmark::State& state) {
    const std::string texts[] = {chat(200), chat(201)};
    TextBlock block;
    block.setLineWidth(CHAT_WIDTH);
    int turn = 0;
    for (auto _ : state) {
        block.setMarkup(texts[++turn % 2]);
        const float height = block.textHeight();
        benchmark::DoNotOptimize(block.quads(glyphPages(), 1, height - CHAT_HEIGHT, height).data());
    }
}
BENCHMARK(chatIsShown);

void chatScrollsByALine(benchmark::State& state) {
    TextBlock block;
    block.setLineWidth(CHAT_WIDTH);
    block.setMarkup(chat(200));
    float top = 0;
    for (auto _ : state) {
        top = top > 4000 ? 0 : top + 22.5f;
        benchmark::DoNotOptimize(block.quads(glyphPages(), 1, top, top + CHAT_HEIGHT).data());
    }
}
BENCHMARK(chatScrollsByALine);

void aNumberChanges(benchmark::State& state) {
    TextBlock block({.outline = 1});
    int number = 100'000;
    for (auto _ : state) {
        char text[16];
        std::snprintf(text, sizeof text, "%d", ++number);
        block.setText(text);
        benchmark::DoNotOptimize(block.quads(glyphPages(), 1).data());
    }
}
BENCHMARK(aNumberChanges);

void nothingChanges(benchmark::State& state) {
    TextBlock block({.outline = 1});
    block.setText(story(1000));
    for (auto _ : state) benchmark::DoNotOptimize(block.quads(glyphPages(), 1).data());
}
BENCHMARK(nothingChanges);

void aMillionOpenTags(benchmark::State& state) {
    std::string tags;
    for (int i = 0; i < 1'000'000; ++i) tags += "<b>";
    for (auto _ : state) {
        TextBlock block;
        block.setLineWidth(CHAT_WIDTH);
        block.setMarkup(tags);
        benchmark::DoNotOptimize(block.textHeight());
    }
}
BENCHMARK(aMillionOpenTags)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace zenka

BENCHMARK_MAIN();
