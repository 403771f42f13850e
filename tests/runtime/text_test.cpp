#include "runtime/text/label.h"
#include "runtime/text/utf8.h"
#include "tests/support/allocations.h"
#include "tests/support/gamefonts.h"

#include <gtest/gtest.h>

#include <cmath>
#include <ctime>

namespace zenka {
namespace {

std::string repeat(std::string_view text, std::size_t times) {
    std::string all;
    for (std::size_t i = 0; i < times; ++i) all += text;
    return all;
}

// The text with its formats in short: "{b ff0000}abc{}de".
std::string inShort(const RichText& text, const TextFormat& base) {
    std::string all;
    std::size_t begin = 0;
    for (const auto& [end, format] : text.runs) {
        std::string marks;
        const auto mark = [&](bool on, const std::string& word) {
            if (on) marks += (marks.empty() ? "" : " ") + word;
        };
        char colour[9];
        std::snprintf(colour, sizeof colour, "%06x", format.colour);
        mark(format.bold, "b");
        mark(format.italic, "i");
        mark(format.underline, "u");
        mark(format.colour != base.colour, colour);
        mark(format.size != base.size, std::to_string(format.size));
        mark(format.font != base.font, "font" + std::to_string(format.font));
        mark(format.align != base.align, format.align == Align::CENTER ? "center" : "right");
        mark(format.link, format.link ? "link=" + text.links[format.link - 1] : "");
        if (!marks.empty() || begin) all += "{" + marks + "}";
        for (; begin < end; ++begin) addCharacter(all, text.letters[begin]);
    }
    return all;
}

TEST(Markup, ReadsWhatItKnowsAndShowsTheRest) {
    const struct {
        const char *markup, *expected;
    } CASES[] = {
        {"a  b\n c", "a  b\n c"},
        {"花<font color='#ffcc00'>50元宝</font>？", "花{ffcc00}50元宝{}？"},
        {"<font color=\"#ff00\">绿</font>", "{00ff00}绿"},
        {"<font color='#ff' size='12' ><b>x</b>y</font>z", "{b 0000ff 12}x{0000ff 12}y{}z"},
        {"<FONT FACE='title'>a</Font><font face='nobody'>b</font>", "{font1}a{}b"},
        {"<a href=\"event:user_7_&lt;x&gt;_0\" target=\"_blank\"><u>x</u></a>", "{u link=event:user_7_<x>_0}x"},
        {"a<br>b<br/>c", "a\nb\nc"},
        {"a<p align='center'>b</p><p align='right'>c</p>d", "a{center}\nb{right}\nc{}\nd"},
        {"&lt;b&gt; &amp;amp; &quot;&#20013;&#x6587;&apos;", "<b> &amp; \"中文'"},
        {"a < b && c > d &nix; &#0; &#xD800; &#99999999; <3", "a < b && c > d &nix; &#0; &#xD800; &#99999999; <3"},
        {"<blink>a</blink></b><b", "<blink>a</blink></b><b"},
        {"<b>a<i>b</b>c</i>", "{b}a{b i}b{}c</i>"},
        {"<font color='red' size='99999' size=x>a</font>", "{120}a"},
        {"", ""},
        {"<b></b>", ""},
        {"\xE4\xB8", "\uFFFD\uFFFD"},
    };
    for (const auto& [markup, expected] : CASES) {
        RichText text;
        text.readMarkup(markup, {});
        EXPECT_EQ(inShort(text, {}), expected) << markup;
    }
}

// The quickest of three times: whatever else the machine does only adds to it.
double secondsToRead(std::string_view markup) {
    std::clock_t quickest = std::numeric_limits<std::clock_t>::max();
    for (int i = 0; i < 3; ++i) {
        const std::clock_t start = std::clock();
        RichText().readMarkup(markup, {});
        quickest = std::min(quickest, std::clock() - start);
    }
    return static_cast<double>(quickest) / CLOCKS_PER_SEC;
}

// Texts that somebody wrote to do harm, from the same parts whatever their length.
std::vector<std::string> hostileTexts(std::size_t length) {
    return {
        repeat("<b>", 20 * length),
        repeat("<font size='120'>", length) + "深" + repeat("</font>", length),
        repeat("<", 10 * length),
        repeat("&", 10 * length),
        repeat("<a href='", 6 * length),
        repeat("<a href='x'>", 6 * length) + repeat("</p>", 6 * length),
        "<font " + repeat("a='b' ", 6 * length) + ">",
        repeat("<p>", 6 * length),
        repeat("\n", 10 * length),
        repeat("！", 10 * length),
        repeat("a\u0300\u202E", 4 * length),
        repeat("\xF0\x9F\x98", 6 * length),
        std::string(10 * length, '\0'),
    };
}

TEST(Markup, HostileTextEndsQuicklyAndWithoutHarm) {
    const std::vector<std::string> shorter = hostileTexts(2'500), longer = hostileTexts(50'000);
    GlyphPages pages;
    for (std::size_t i = 0; i < longer.size(); ++i) {
        // Twenty times the text may take twenty times as long, and more on a busy machine, but not 400 times.
        const std::string& markup = longer[i];
        EXPECT_LT(secondsToRead(markup), 100 * secondsToRead(shorter[i]) + 0.02) << markup.substr(0, 20);

        for (const float lineWidth : {0, 200}) {
            TextBlock block;
            block.setLineWidth(lineWidth);
            block.setMarkup(markup);
            float tallest = 0;
            const auto quads = block.quads(pages, 2, 0, 300);
            for (const TextQuad& quad : quads) tallest = std::max(tallest, quad.bottom - quad.top);
            EXPECT_LT(tallest, 200);
            EXPECT_LE(quads.size(), TextBlock::LONGEST);
        }
    }
}

TEST(Utf8, CountsAndCutsInUnitsOf16Bits) {
    const struct {
        std::string text;
        std::size_t count, cut;
        std::string expected;
    } CASES[] = {
        {"", 0, 5, ""},      {"abc", 3, 2, "ab"},          {"名字最多", 4, 3, "名字最"},   {"a😀b", 4, 2, "a"},
        {"a😀b", 4, 3, "a😀"}, {"é中\xFF", 3, 9, "é中\xFF"}, {"\xED\xA0\x80", 3, 1, "\xED"},
    };
    for (const auto& [text, count, cut, expected] : CASES) {
        EXPECT_EQ(unitCount(text), count) << text;
        EXPECT_EQ(firstUnits(text, cut), expected) << text;
    }
}

// The text as its lines stand, with "|" where one ends.
std::string inLines(const TextBlock& block, std::string_view text) {
    std::string lines;
    float top = 0;
    for (std::size_t letter = 0; !text.empty(); ++letter) {
        const float at = block.spotOf(letter).top;
        if (at > top) lines += '|';
        top = at;
        addCharacter(lines, takeCharacter(text));
    }
    return lines;
}

TEST(Lines, EndByTheRulesOfChineseTypesetting) {
    constexpr int SIZE = 20;
    const struct {
        float letters;   // as wide as so many Chinese ones
        const char *text, *expected;
    } CASES[] = {
        {4, "千锤百炼的胸甲", "千锤百炼|的胸甲"},
        {4, "千锤百炼，护心", "千锤百|炼，护心"},
        {4, "千锤百炼。」护", "千锤百|炼。」护"},
        {4, "他说道：“来瞧”", "他说道：|“来瞧”"},
        {4, "他说了“来瞧”吧", "他说了|“来瞧”|吧"},
        {4, "好好好……走吧", "好好好|……走吧"},
        {5, "战力9,800以上", "战力9,800|以上"},
        {4, "战力9,800以上", "战力|9,800以|上"},
        {5, "hello  world", "hello  |world"},
        {4, "体力 恢复了", "体力 恢|复了"},
        {4, "一二三四    五", "一二三四    |五"},
        {3, "WWWWWWWWWW", "WWW|WWW|WWW|W"},
        {3, "！！！！！", "！！！|！！"},
        {0.5, "一二", "一|二"},
        {4, "一\n\n二", "一\n|\n|二"},
        {0, "不折的一行字，再长也不折", "不折的一行字，再长也不折"},
    };
    for (const auto& [letters, text, expected] : CASES) {
        TextBlock block({.size = SIZE});
        block.setLineWidth(letters * SIZE);
        block.setText(text);
        EXPECT_EQ(inLines(block, text), expected);
    }
}

TEST(Lines, EndAtTheSameLetterOnEveryScreenAndLettersStandOnWholePixels) {
    GlyphPages pages;
    TextBlock block({.size = 17, .align = Align::CENTER, .outline = 1});
    block.setLineWidth(203);
    block.setText("黄昏时分，云海关外又见妖火。Lv.35 守关缺人，凡能执剑者皆可到英雄殿报名。");
    for (const float scale : {1.0f, 4.0f / 3, 1.5f, 2.0f}) {
        EXPECT_EQ(block.lineCount(), 4);
        for (const TextQuad& quad : block.quads(pages, scale)) {
            for (const float edge : {quad.left, quad.top, quad.right, quad.bottom})
                EXPECT_NEAR(edge * scale, std::round(edge * scale), 0.001);
            EXPECT_GT(quad.left, -3);
            EXPECT_LT(quad.right, 206);
        }
    }
}

TEST(Label, ALinkTakesTapsOnAllItsLinesAndNowhereElse) {
    struct Listener : Object {
        explicit Listener(Label* label) { listen(label, Label::LINK, &Listener::hear); }
        void hear(const std::string& target) { heard += target + " "; }
        std::string heard;
    };
    const auto label = make<Label>("", TextStyle{.size = 20});
    const auto listener = make<Listener>(label.get());
    label->setLineWidth(80);
    label->setMarkup("一二<a href='event:a'>三四五</a>六<a href='event:b'>七</a>");   // 一二三四|五六七
    const struct {
        float x, y;
        bool taken;
    } TAPS[] = {{30, 10, false}, {50, 10, true},  {70, 10, true},  {10, 30, true},  {30, 30, false},
                {50, 30, true},  {70, 30, false}, {50, -1, false}, {50, 60, false}, {-1, 30, false}};
    for (const auto& [x, y, taken] : TAPS) EXPECT_EQ(label->tap(x, y), taken) << x << " " << y;
    EXPECT_EQ(listener->heard, "event:a event:a event:a event:b ");
}

TEST(Fonts, WhatAFontLacksIsFoundElsewhereAndMovesNoLine) {
    const struct {
        const char* text;
        std::size_t drawn;
    } CASES[] = {{"中", 1}, {"ⴰ", 1}, {"\U0010FFFD", 1}, {"♥\uFE0F", 1}, {"\u202E\u200B\x01", 0}, {" \u3000", 0}};
    GlyphPages pages;
    for (const bool bold : {false, true})
        for (const auto& [text, drawn] : CASES) {
            TextBlock block({.font = "letter", .bold = bold});
            block.setText(text);
            EXPECT_EQ(block.quads(pages, 1).size(), drawn) << text;
            EXPECT_EQ(block.textHeight(), 22.5f) << text;
        }
}

TEST(TextBlock, WhatStaysTheSameOrOnlyScrollsAllocatesNothing) {
    GlyphPages pages;
    TextBlock chat({.outline = 1}), number;
    chat.setLineWidth(562);
    std::string lines;
    for (int i = 0; i < 200; ++i)
        lines += "<font color='#ffff00'>【世界】</font>听雨：有好货，来瞧瞧！" + std::to_string(i % 10) + "<br>";
    chat.setMarkup(lines);
    const auto turn = [&](int frame) {
        pages.nextFrame();
        chat.setMarkup(lines);
        chat.quads(pages, 1, frame * 7 % 4000, frame * 7 % 4000 + 248);
        char text[8];
        std::snprintf(text, sizeof text, "%d", 100'000 + frame * 1237);
        number.setText(text);
        number.quads(pages, 1);
    };
    for (int frame = 0; frame < 600; ++frame) turn(frame);
    const std::size_t before = allocations;
    for (int frame = 0; frame < 600; ++frame) turn(frame);
    EXPECT_EQ(allocations, before);
}

}   // namespace
}   // namespace zenka
