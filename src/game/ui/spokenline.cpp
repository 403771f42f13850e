#include "game/ui/spokenline.h"

#include "runtime/text/linebreak.h"

#include <vector>

namespace zenka {

namespace {

struct LineEnd {
    std::size_t letter;   // the next line begins with it
    float x;              // if all stood in one line
};

bool isMark(char32_t letter) { return std::u32string_view(U"，。？！；：…").find(letter) != std::u32string_view::npos; }

std::vector<LineEnd> lineEnds(const Label& oneLine) {
    std::vector<LineEnd> ends;
    const std::string text = oneLine.text();
    char32_t before = 0;
    std::size_t letter = 0;
    for (std::string_view rest = text; !rest.empty(); ++letter) {
        const char32_t next = takeCharacter(rest);
        if (isMark(before) && mayBreakBetween(before, next)) ends.push_back({letter, oneLine.spotOf(letter).x});
        before = next;
    }
    ends.push_back({letter, oneLine.textWidth()});
    return ends;
}

// The letters with which further lines begin, if each takes as much as it holds.
std::vector<std::size_t> fill(const std::vector<LineEnd>& ends, float width) {
    std::vector<std::size_t> begins;
    float begin = 0;
    for (std::size_t i = 1; i < ends.size(); ++i) {
        if (ends[i].x - begin <= width) continue;
        begins.push_back(ends[i - 1].letter);
        begin = ends[i - 1].x;
    }
    return begins;
}

std::string withBreaks(std::string_view markup, const std::vector<std::size_t>& begins) {
    std::string lines;
    auto next = begins.begin();
    std::size_t letter = 0;
    while (!markup.empty()) {
        if (markup.front() == '<') {
            const std::string_view tag = markup.substr(0, markup.find('>') + 1);
            lines += tag;
            markup.remove_prefix(tag.size());
            continue;
        }
        if (next != begins.end() && *next == letter) {
            lines += '\n';
            ++next;
        }
        ++letter;
        addCharacter(lines, takeCharacter(markup));
    }
    return lines;
}

}   // namespace

void speak(Label* label, std::string_view markup, float width) {
    constexpr float STEP = 11;
    label->setLineWidth(0);
    label->setMarkup(markup);
    const auto ends = lineEnds(*label);
    auto begins = fill(ends, width);
    for (float narrower = width - STEP; narrower > 0; narrower -= STEP) {
        auto even = fill(ends, narrower);
        if (even.size() > begins.size()) break;
        begins = std::move(even);
    }
    label->setLineWidth(width);
    label->setMarkup(withBreaks(markup, begins));
}

}   // namespace zenka
