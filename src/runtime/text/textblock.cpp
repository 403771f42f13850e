#include "runtime/text/textblock.h"

#include "runtime/text/linebreak.h"

#include <algorithm>
#include <cmath>

namespace zenka {
namespace {

constexpr char32_t FIRST_WIDE = 0x2E80;   // from here on a letter is as wide as it is high
constexpr float TAB = 2;                  // in sizes

float advanceOf(char32_t letter, const TextFormat& format) {
    return (letter == '\t' ? TAB : fonts().shape(format.font, format.bold, letter).advance) * format.size;
}

}   // namespace

TextQuad plainQuad(float scale, float left, float top, float right, float bottom, Colour colour) {
    const auto pixel = [&](float units) { return std::round(units * scale); };
    const float x = pixel(left), y = pixel(top);
    return {x / scale,
            y / scale,
            std::max(x + 1, pixel(right)) / scale,
            std::max(y + 1, pixel(bottom)) / scale,
            nullptr,
            0,
            0,
            0,
            0,
            colour};
}

void TextBlock::setSource(std::string_view source, bool isMarkup) {
    source = source.substr(0, LONGEST);
    if (isMarkup_ == isMarkup && source_ == source) return;
    isMarkup_ = isMarkup;
    source_ = source;
    read();
}

void TextBlock::setStyle(const TextStyle& style) {
    format_ = {.colour = style.colour,
               .size = static_cast<std::uint16_t>(style.size),
               .font = fonts().find(style.font),
               .align = style.align,
               .bold = style.bold};
    wraps_ = style.wraps;
    lineSpacing_ = style.lineSpacing;
    outline_ = style.outline;
    outlineColour_ = style.outlineColour;
    read();
}

void TextBlock::setColour(Colour colour) {
    if (format_.colour == colour) return;
    format_.colour = colour;
    read();
}

void TextBlock::setLineWidth(float width) {
    if (lineWidth_ == width) return;
    lineWidth_ = width;
    laidOut_ = false;
    textChanged();
}

void TextBlock::read() {
    if (isMarkup_) text_.readMarkup(source_, format_);
    else text_.readPlain(source_, format_);
    laidOut_ = false;
    textChanged();
}

float TextBlock::textWidth() const {
    float width = 0;
    for (const Line& line : lines()) width = std::max(width, line.width);
    return width;
}

float TextBlock::textHeight() const { return lines().back().top + lines().back().height; }

const std::vector<TextBlock::Line>& TextBlock::lines() const {
    if (!laidOut_) layOut();
    return lines_;
}

void TextBlock::layOut() const {
    const std::u32string& letters = text_.letters;
    laidOut_ = true;
    drawn_ = {};
    lines_.clear();
    x_.resize(letters.size());

    // A line break at the very end begins no line.
    std::uint32_t begin = 0;
    float top = 0, widest = 0;
    do {
        Line line = layLine(begin, lines_.empty() ? 0 : lines_.back().run);
        line.top = top;
        top += line.height + lineSpacing_;
        widest = std::max(widest, line.width);
        lines_.push_back(line);
        begin = line.end + (line.end < letters.size() && letters[line.end] == '\n');
    } while (begin < letters.size());

    for (Line& line : lines_) {
        const float room = (lineWidth_ > 0 ? lineWidth_ : widest) - line.width;
        const Align align = text_.runs[line.run].format.align;
        line.left = align == Align::RIGHT ? room : align == Align::CENTER ? room / 2 : 0;
    }
}

TextBlock::Line TextBlock::layLine(std::uint32_t begin, std::uint32_t run) const {
    const std::u32string& letters = text_.letters;
    while (text_.runs[run].end <= begin && run + 1 < text_.runs.size()) ++run;

    struct Reach {
        std::uint32_t end, run;
        int size;              // of the largest letter
        float width, length;   // without blanks at the end, and with them
    };
    Reach reach{begin, run, 0, 0, 0};
    Reach lastBreak = reach;
    bool broken = false;
    while (reach.end < letters.size() && letters[reach.end] != '\n') {
        const char32_t letter = letters[reach.end];
        while (text_.runs[reach.run].end <= reach.end) ++reach.run;
        const TextFormat& format = text_.runs[reach.run].format;
        const float advance = advanceOf(letter, format);

        if (wraps_ && lineWidth_ > 0 && reach.end > begin) {
            if (mayBreakBetween(letters[reach.end - 1], letter)) lastBreak = reach;
            broken = reach.length + advance > lineWidth_ && !isBlank(letter);
            if (broken) break;
        }
        x_[reach.end++] = reach.length;
        reach.length += advance;
        reach.size = std::max<int>(reach.size, format.size);
        if (!isBlank(letter)) reach.width = reach.length;
    }
    if (broken && lastBreak.end > begin) reach = lastBreak;   // a word longer than the line is cut anywhere

    const int size = reach.size ? reach.size : text_.runs[run].format.size;
    return {.begin = begin,
            .end = reach.end,
            .run = run,
            .left = 0,
            .top = 0,
            .height = size * Fonts::LINE,
            .baseline = size * Fonts::BASELINE,
            .width = broken ? reach.width : reach.length,
            .length = reach.length};
}

const TextBlock::Line& TextBlock::lineAt(float y) const {
    const auto& all = lines();
    const auto line = std::ranges::partition_point(all, [&](const Line& line) { return line.top + line.height <= y; });
    return line == all.end() ? all.back() : *line;
}

std::uint32_t TextBlock::runOf(std::size_t letter) const {
    const auto run = std::ranges::partition_point(text_.runs, [&](const auto& run) { return run.end <= letter; });
    return static_cast<std::uint32_t>(run - text_.runs.begin());
}

float TextBlock::rightOf(const Line& line, std::size_t letter) const {
    return letter + 1 < line.end ? x_[letter + 1] : line.length;
}

TextBlock::Spot TextBlock::spotOf(std::size_t letter) const {
    const auto& all = lines();
    const auto next = std::ranges::partition_point(all, [&](const Line& line) { return line.begin <= letter; });
    const Line& line = *std::prev(next);
    return {line.left + (letter < line.end ? x_[letter] : line.length), line.top, line.height};
}

std::size_t TextBlock::letterAt(float x, float y) const {
    const Line& line = lineAt(y);
    std::size_t letter = line.begin;
    while (letter < line.end && (x_[letter] + rightOf(line, letter)) / 2 < x - line.left) ++letter;
    return letter;
}

const std::string* TextBlock::linkAt(float x, float y) const {
    const Line& line = lineAt(y);
    if (y < line.top || y >= line.top + line.height || x < line.left || x >= line.left + line.width) return nullptr;
    std::size_t letter = line.begin;
    while (letter + 1 < line.end && rightOf(line, letter) <= x - line.left) ++letter;
    const std::uint32_t link = text_.runs[runOf(letter)].format.link;
    return link ? &text_.links[link - 1] : nullptr;
}

std::span<const TextQuad> TextBlock::quads(GlyphPages& pages, float scale, float top, float bottom) const {
    const auto& all = lines();
    const auto isAbove = [&](const Line& line) { return line.top + line.height <= top; };
    const auto first = std::ranges::partition_point(all, isAbove);
    const auto last = std::partition_point(first, all.end(), [&](const Line& line) { return line.top < bottom; });
    const Drawn wanted{LetterPage::generation, scale, static_cast<std::size_t>(first - all.begin()),
                       static_cast<std::size_t>(last - all.begin())};
    if (wanted == drawn_) return quads_;

    drawn_ = wanted;
    quads_.clear();
    // All outlines first, or a letter's outline would lie on its neighbour.
    for (const float outline : {outline_, 0.0f}) {
        for (auto line = first; line != last; ++line) {
            addUnderlines(*line, scale, outline);
            addLetters(*line, pages, scale, outline);
        }
        if (outline_ == 0) break;
    }
    return quads_;
}

void TextBlock::addLetters(const Line& line, GlyphPages& pages, float scale, float outline) const {
    const float baseline = std::round((line.top + line.baseline) * scale);
    std::uint32_t run = line.run;
    for (std::uint32_t i = line.begin; i < line.end; ++i) {
        const char32_t letter = text_.letters[i];
        if (isBlank(letter)) continue;
        while (text_.runs[run].end <= i) ++run;
        const TextFormat& format = text_.runs[run].format;
        const Fonts::Shape& shape = fonts().shape(format.font, format.bold, letter);
        if (shape.isUnseen()) continue;

        // Chinese letters stand on whole pixels; Latin ones, whose distances are smaller, on quarters.
        const int steps = letter < FIRST_WIDE ? 4 : 1;
        const int pen = static_cast<int>(std::lround((line.left + x_[i]) * scale * steps));
        const int pixel = pen >= 0 ? pen / steps : (pen - steps + 1) / steps;
        const Glyph& glyph =
            pages.get({.glyph = shape.glyph,
                       .size = static_cast<std::uint16_t>(std::min(format.size * scale * 64, 65535.0f)),
                       .file = shape.file,
                       .outline = static_cast<std::uint8_t>(std::min(outline * scale * 8, 255.0f)),
                       .shift = static_cast<std::uint8_t>(pen - pixel * steps),
                       .thick = shape.thick,
                       .slanted = format.italic});
        if (glyph.width == 0) continue;

        const float x = static_cast<float>(pixel + glyph.left), y = baseline + glyph.top;
        quads_.push_back({x / scale, y / scale, (x + glyph.width) / scale, (y + glyph.height) / scale,
                          pages.page(glyph), glyph.x, glyph.y, glyph.width, glyph.height,
                          outline > 0 ? outlineColour_ : format.colour});
    }
}

void TextBlock::addUnderlines(const Line& line, float scale, float outline) const {
    std::uint32_t begin = line.begin;
    for (std::uint32_t run = line.run; begin < line.end; ++run) {
        const std::uint32_t end = std::min<std::uint32_t>(line.end, text_.runs[run].end);
        const TextFormat& format = text_.runs[run].format;
        if (format.underline && end > begin) {
            const float left = line.left + x_[begin], right = line.left + rightOf(line, end - 1);
            const float top = line.top + line.baseline + format.size * 0.08f, bottom = top + format.size / 16.0f;
            quads_.push_back(plainQuad(scale, left - outline, top - outline, right + outline, bottom + outline,
                                       outline > 0 ? outlineColour_ : format.colour));
        }
        begin = std::max(begin, end);
    }
}

}   // namespace zenka
