// A text on the screen. What players write goes in by setText, or escaped into markup.
#pragma once

#include "runtime/display/display.h"
#include "runtime/text/textblock.h"

namespace zenka {

class Label : public Display, public TextBlock {
public:
    static constexpr EventName<std::string> LINK{"link"};   // a link was tapped; brings its target and goes up

    explicit Label(std::string_view text = {}, const TextStyle& style = {}) : TextBlock(style) { setText(text); }

    // False if there is no link.
    bool tap(float x, float y) {
        const std::string* link = linkAt(x, y);
        if (link) raiseUp(LINK, std::string(*link));   // a copy: whoever hears it may change the text
        return link;
    }

protected:
    // Only the lines that are in sight, with room for the outlines of those beside them.
    void paint(Pen& pen) const override {
        constexpr float OUTLINE = 4;
        const Rect sight = pen.sight(letters_);
        pen.letters(quads(glyphPages(), pen.scale(), sight.y - OUTLINE, sight.bottom() + OUTLINE), letters_);
    }
    Rect area() const override { return {0, 0, lineWidth() > 0 ? lineWidth() : textWidth(), textHeight()}; }
    void textChanged() override { changed(); }

private:
    mutable unsigned letters_ = 0;
};

}   // namespace zenka
