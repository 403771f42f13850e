// One line of text that the player types. Only the field with the focus gets what is typed (keyboard.h).
// Its rules bind the player, not the program: a hint is set as it is.
#pragma once

#include "runtime/display/display.h"
#include "runtime/text/textblock.h"

namespace zenka {

struct InputRules {
    std::size_t limit = 0;      // in 16-bit units; 0: none
    std::string allowed = {};   // characters and stretches, such as "0-9a-zA-Z_"; empty: all
    bool masked = false;
};

class InputField : public Display {
public:
    static constexpr EventName<> FOCUS_IN{"focusIn"};
    static constexpr EventName<> FOCUS_OUT{"focusOut"};
    static constexpr EventName<> CHANGE{"change"};   // by the player
    static constexpr EventName<> ENTER{"enter"};     // the player is done, by the Enter key

    enum class Key { LEFT, RIGHT, HOME, END, BACKSPACE, DELETE };

    explicit InputField(float width, const TextStyle& style = {}, InputRules rules = {});

    std::string text() const { return textOf(text_); }
    void setText(std::string_view text);
    void selectAll();

    // What keyboard, input method and finger do.
    void type(std::string_view text);
    void compose(std::string_view text, std::size_t caret);   // not yet part of the text
    bool composing() const { return !composition_.empty(); }
    void press(Key key, bool selecting = false);
    void touch(float x, bool selecting = false);

    void setFocused(bool focused);
    bool focused() const { return focused_; }
    void blink() { set(caretSeen_, !caretSeen_); }

    TextBlock::Spot caretSpot() const;   // in the field; the input method opens its list there
    std::span<const TextQuad> quads(GlyphPages& pages, float scale) const;

protected:
    void paint(Pen& pen) const override { pen.letters(quads(glyphPages(), pen.scale()), letters_); }
    Rect area() const override { return {0, 0, width_, shown_.textHeight()}; }
    bool holds(Point own) const override;   // a finger also meets the picture around the line

private:
    void replaceSelection(std::u32string_view text);
    void setCaret(std::size_t letter, bool selecting);
    void show();
    bool allows(char32_t character) const;
    std::size_t shownCaret() const { return caret_ + (composing() ? compositionCaret_ : 0); }

    const float width_;
    const Colour colour_;
    const InputRules rules_;
    std::u32string text_;
    std::size_t caret_ = 0;
    std::size_t anchor_ = 0;       // the other end of the selection
    std::u32string composition_;   // stands at the caret
    std::size_t compositionCaret_ = 0;
    bool focused_ = false;
    bool caretSeen_ = false;
    float scroll_ = 0;
    TextBlock shown_;
    mutable std::vector<TextQuad> quads_;
    mutable unsigned letters_ = 0;
};

}   // namespace zenka
