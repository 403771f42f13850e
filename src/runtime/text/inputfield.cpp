#include "runtime/text/inputfield.h"

#include <algorithm>
#include <cmath>

namespace zenka {
namespace {

constexpr char32_t MASK = U'●';
constexpr float CARET_WIDTH = 1.5f;
constexpr Colour SELECTION = 0x2F6577;

// One line: breaks and other control characters are left out.
std::u32string lettersOf(std::string_view text) {
    std::u32string letters;
    while (!text.empty()) {
        const char32_t character = takeCharacter(text);
        if (character >= 0x20 && character != 0x7F) letters += character;
    }
    return letters;
}

// Cuts off, by whole pixels, what stands left or right of the field. False if nothing is left.
bool cut(TextQuad& letter, float scale, float width) {
    const int before = std::max(0l, std::lround(-letter.left * scale));
    const int after = std::max(0l, std::lround((letter.right - width) * scale));
    letter.left += before / scale;
    letter.right -= after / scale;
    letter.x += before;
    letter.width -= before + after;
    return letter.left < letter.right;
}

}   // namespace

InputField::InputField(float width, const TextStyle& style, InputRules rules)
    : width_(width), colour_(style.colour), rules_(std::move(rules)), shown_(style) {}

bool InputField::holds(Point own) const {
    constexpr float BESIDE = 18, ABOVE = 12;
    const Rect line = area();
    return Rect{line.x - BESIDE, line.y - ABOVE, line.width + 2 * BESIDE, line.height + 2 * ABOVE}.contains(own);
}

void InputField::setText(std::string_view text) {
    text_ = lettersOf(text);
    composition_.clear();
    anchor_ = caret_ = text_.size();
    show();
}

void InputField::selectAll() {
    anchor_ = 0;
    setCaret(text_.size(), true);
}

void InputField::type(std::string_view text) {
    composition_.clear();
    std::u32string letters = lettersOf(text);
    std::erase_if(letters, [&](char32_t letter) { return !allows(letter); });
    if (letters.empty()) return show();

    if (rules_.limit) {
        const auto units = [](std::u32string_view letters) {
            std::size_t count = 0;
            for (const char32_t letter : letters) count += unitsOf(letter);
            return count;
        };
        const auto [first, last] = std::minmax(caret_, anchor_);
        std::size_t sum = units(text_) - units(std::u32string_view(text_).substr(first, last - first));
        const auto isTooMuch = [&](char32_t letter) { return (sum += unitsOf(letter)) > rules_.limit; };
        letters.erase(std::ranges::find_if(letters, isTooMuch), letters.end());
        if (letters.empty()) return show();
    }
    replaceSelection(letters);
}

void InputField::compose(std::string_view text, std::size_t caret) {
    if (!text.empty() && caret_ != anchor_) replaceSelection({});
    composition_ = lettersOf(text);
    compositionCaret_ = std::min(caret, composition_.size());
    show();
}

void InputField::press(Key key, bool selecting) {
    if (composing()) return;   // the key was meant for the input method
    const auto [first, last] = std::minmax(caret_, anchor_);
    const std::size_t before = caret_ ? caret_ - 1 : 0, after = std::min(caret_ + 1, text_.size());
    const bool leavesSelection = first != last && !selecting;
    switch (key) {
    case Key::LEFT: return setCaret(leavesSelection ? first : before, selecting);
    case Key::RIGHT: return setCaret(leavesSelection ? last : after, selecting);
    case Key::HOME: return setCaret(0, selecting);
    case Key::END: return setCaret(text_.size(), selecting);
    case Key::BACKSPACE:
    case Key::DELETE:
        if (first == last) anchor_ = key == Key::DELETE ? after : before;
        if (caret_ != anchor_) replaceSelection({});
    }
}

void InputField::touch(float x, bool selecting) {
    if (!composing()) setCaret(shown_.letterAt(x + scroll_, 0), selecting);
}

void InputField::setFocused(bool focused) {
    if (focused_ == focused) return;
    focused_ = caretSeen_ = focused;
    type(textOf(composition_));   // he has seen it there
    raise(focused ? FOCUS_IN : FOCUS_OUT);
}

void InputField::replaceSelection(std::u32string_view text) {
    const auto [first, last] = std::minmax(caret_, anchor_);
    text_.replace(first, last - first, text);
    setCaret(first + text.size(), false);
    raise(CHANGE);
}

void InputField::setCaret(std::size_t letter, bool selecting) {
    caret_ = letter;
    if (!selecting) anchor_ = letter;
    caretSeen_ = focused_;
    show();
}

// Lays out what the player sees, and scrolls so far that the caret stands in the field.
void InputField::show() {
    std::u32string letters = text_;
    letters.insert(caret_, composition_);
    if (rules_.masked) std::ranges::fill(letters, MASK);
    shown_.setText(textOf(letters));

    const float end = shown_.spotOf(letters.size()).x + CARET_WIDTH;
    const float caret = shown_.spotOf(shownCaret()).x;
    scroll_ = std::clamp(scroll_, caret + CARET_WIDTH - width_, caret);
    scroll_ = std::clamp(scroll_, 0.0f, std::max(0.0f, end - width_));
    changed();
}

bool InputField::allows(char32_t character) const {
    std::string_view rest = rules_.allowed;
    while (!rest.empty()) {
        const char32_t first = takeCharacter(rest);
        char32_t last = first;
        if (rest.size() > 1 && rest.front() == '-') {
            rest.remove_prefix(1);
            last = takeCharacter(rest);
        }
        if (character >= first && character <= last) return true;
    }
    return rules_.allowed.empty();
}

TextBlock::Spot InputField::caretSpot() const {
    TextBlock::Spot spot = shown_.spotOf(shownCaret());
    spot.x -= scroll_;
    return spot;
}

std::span<const TextQuad> InputField::quads(GlyphPages& pages, float scale) const {
    quads_.clear();
    const auto addBar = [&](float left, float right, float top, float bottom, Colour colour) {
        left = std::max(left - scroll_, 0.0f);
        right = std::min(right - scroll_, width_);
        if (left < right) quads_.push_back(plainQuad(scale, left, top, right, bottom, colour));
    };
    const auto x = [&](std::size_t letter) { return shown_.spotOf(letter).x; };
    const float height = shown_.textHeight();

    const auto [first, last] = std::minmax(caret_, anchor_);
    if (focused_) addBar(x(first), x(last), 0, height, SELECTION);
    const float scrolled = std::round(scroll_ * scale) / scale, width = std::round(width_ * scale) / scale;
    for (TextQuad letter : shown_.quads(pages, scale)) {
        letter.left -= scrolled;
        letter.right -= scrolled;
        if (cut(letter, scale, width)) quads_.push_back(letter);
    }
    if (composing()) addBar(x(caret_), x(caret_ + composition_.size()), height * 0.94f, height, colour_);
    if (caretSeen_) addBar(x(shownCaret()), x(shownCaret()) + CARET_WIDTH, 0, height, colour_);
    return quads_;
}

}   // namespace zenka
