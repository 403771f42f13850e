// A text laid out in lines: what labels and input fields are made of. It is laid out again when somebody asks for
// it after a change, and a text that stays the same costs nothing.
//
// All measures are in the units of the game, not in pixels of the screen, so that a line ends at the same letter on
// every screen. Letters are drawn in pixels of the screen and stand on whole ones.
#pragma once

#include "runtime/display/drawing.h"
#include "runtime/text/glyphpages.h"
#include "runtime/text/richtext.h"
#include "runtime/text/utf8.h"

#include <limits>
#include <span>

namespace zenka {

struct TextStyle {
    std::string_view font = {};   // none: the game's
    int size = 20;
    Colour colour = WHITE;
    Align align = Align::LEFT;
    bool bold = false;
    bool wraps = true;       // at the line width, if that is set
    float lineSpacing = 0;   // added between lines
    float outline = 0;       // 1 to 4
    Colour outlineColour = 0;
};

// A plain rectangle among letters: an underline, a caret. Its edges go to the nearest pixels of the screen.
TextQuad plainQuad(float scale, float left, float top, float right, float bottom, Colour colour);

class TextBlock {
public:
    static constexpr std::size_t LONGEST = 200'000;   // bytes; what a server or a player makes longer is cut

    explicit TextBlock(const TextStyle& style = {}) { setStyle(style); }
    virtual ~TextBlock() = default;

    void setText(std::string_view text) { setSource(text, false); }        // shows it as it is
    void setMarkup(std::string_view markup) { setSource(markup, true); }   // what players write must be escaped
    void setStyle(const TextStyle& style);
    void setColour(Colour colour);
    Colour colour() const { return format_.colour; }
    void setLineWidth(float width);   // what lines are aligned in; 0: the widest line
    float lineWidth() const { return lineWidth_; }

    std::string text() const { return textOf(text_.letters); }   // as the player reads it
    float textWidth() const;                                     // of the widest line
    float textHeight() const;
    std::size_t lineCount() const { return lines().size(); }

    // Where a letter begins; the one after the last is where the text ends.
    struct Spot {
        float x, top, height;
    };
    Spot spotOf(std::size_t letter) const;
    std::size_t letterAt(float x, float y) const;        // the letter whose beginning is nearest
    const std::string* linkAt(float x, float y) const;   // none where there is no link

    // What to draw on a screen with so many pixels a unit, from back to front; only lines that touch the stretch from
    // top to bottom. Valid until the next call.
    std::span<const TextQuad> quads(GlyphPages& pages, float scale, float top = 0,
                                    float bottom = std::numeric_limits<float>::max()) const;

protected:
    virtual void textChanged() {}   // it may look different

private:
    struct Line {
        std::uint32_t begin, end;   // its letters
        std::uint32_t run;          // the format of its first one
        float left, top, height, baseline;
        float width;    // without the blanks at which it was broken
        float length;   // with them
    };
    struct Drawn {
        unsigned generation = 0;
        float scale = 0;
        std::size_t first = 0, last = 0;
        bool operator==(const Drawn&) const = default;
    };

    void setSource(std::string_view source, bool isMarkup);
    void read();
    const std::vector<Line>& lines() const;
    void layOut() const;
    Line layLine(std::uint32_t begin, std::uint32_t run) const;
    const Line& lineAt(float y) const;
    std::uint32_t runOf(std::size_t letter) const;
    float rightOf(const Line& line, std::size_t letter) const;
    void addLetters(const Line& line, GlyphPages& pages, float scale, float outline) const;
    void addUnderlines(const Line& line, float scale, float outline) const;

    std::string source_;
    bool isMarkup_ = false;
    TextFormat format_;
    float lineSpacing_ = 0;
    float outline_ = 0;
    Colour outlineColour_ = 0;
    bool wraps_ = true;
    float lineWidth_ = 0;
    RichText text_;

    mutable bool laidOut_ = false;
    mutable std::vector<float> x_;      // of each letter in its line
    mutable std::vector<Line> lines_;   // at least one
    mutable Drawn drawn_;
    mutable std::vector<TextQuad> quads_;
};

}   // namespace zenka
