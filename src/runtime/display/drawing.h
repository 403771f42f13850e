// What a tree of display objects looks like: its quads in drawing order, ready for the GPU. It needs none itself.
#pragma once

#include "runtime/display/display.h"
#include "runtime/display/texture.h"

#include <cstring>
#include <span>

namespace zenka {

// A letter or a plain rectangle of a text, in the text's own space.
struct TextQuad {
    float left, top, right, bottom;
    LetterPage* page;                   // none: plain
    std::int16_t x, y, width, height;   // what it shows of the page
    Colour colour;
};

class Drawing {
public:
    struct Corner {
        float x, y;
        std::uint32_t texel;    // in pixels of the page, x in the lower half, y in the upper, and the marks below
        std::uint32_t colour;   // premultiplied: red in the lowest byte, alpha in the highest
    };
    static constexpr std::uint32_t GREY = 0x8000;        // the page's colours turn grey
    static constexpr std::uint32_t PLAIN = 0x80000000;   // colour alone, whatever the page

    struct Quad {
        Corner corners[4];
    };   // upper left, upper right, lower left, lower right
    struct Batch {
        Ref<Page> page;   // one of the two, or none if all its quads are plain
        Ref<LetterPage> letters;
        Rect clip;
        unsigned first, count;
        bool marked, seeThrough;   // some of its quads are grey or plain; some let through what is below

        bool operator==(const Batch& other) const {
            return page.get() == other.page.get() && letters.get() == other.letters.get() && clip == other.clip &&
                   first == other.first && count == other.count && marked == other.marked &&
                   seeThrough == other.seeThrough;
        }
    };

    Drawing(float width, float height, float scale = 1) : width(width), height(height), scale_(scale) {}

    const float width, height;                             // in units of the game
    Matrix fitTo(int pixelWidth, int pixelHeight) const;   // into a window, in its middle, with kept proportions
    const Quad* quads() const { return quads_.data(); }
    const std::vector<Batch>& batches() const { return batches_; }
    unsigned changes() const { return changes_; }   // counts up whenever it looks different

    // Takes in an object with all that it holds, in this place and look instead of its own.
    struct Section {
        const Texture* below = nullptr;                    // in the place of all that lies below the first
        const Display *from = nullptr, *until = nullptr;   // the first, and whom it ends before; none: all
    };
    void take(Display& object, const Matrix& place, const Look& look, const Section& section);
    void take(Display& object, const Matrix& place) { take(object, place, {}, {}); }
    // Draws again what these objects hold. False: somebody needs more quads or other pages, so all must be taken.
    bool renew(const std::vector<Display*>& objects);

private:
    friend class Display;
    friend class Pen;
    friend class Stage;

    float scale_;                   // pixels that a unit has where it is shown
    std::vector<Quad> quads_{64};   // always one to spare at the end
    std::vector<Batch> batches_;
    const Display* from_ = nullptr;   // what lies below isn't in it
    unsigned changes_ = 0;
    unsigned serial_ = 0;   // tells the objects in it from those that were there before
};

// With this, an object draws itself in its own space.
class Pen {
public:
    void picture(const Texture::Part& part) { picture(part, part.place, part.x, part.y, part.width, part.height); }
    // A piece of a part, cut and stretched.
    void picture(const Texture::Part& part, const Rect& place, int x, int y, int width, int height) {
        const unsigned left = x | look_.grey * Drawing::GREY;
        add(part.page, place, left, y, left + width, y + height, look_.colour);
    }
    void plain(const Rect& place, Colour colour) {
        add(nullptr, place, 0, Drawing::PLAIN >> 16, 0, Drawing::PLAIN >> 16, toneOf(colour));
    }
    // Texts may draw other letters each time. The count belongs to the text and is kept for the next time: if there are
    // more or fewer letters then, or they stand on another page, everything is drawn anew.
    void letters(std::span<const TextQuad> quads, unsigned& count);
    Rect sight(unsigned count) const;                 // the part of the text's space that can be seen, or more
    float scale() const { return drawing_.scale_; }   // pixels that a unit has on the screen

private:
    friend class Display;
    friend class Drawing;

    static constexpr unsigned MARK = 0x8000;   // in either half of a texel
    static_assert(Drawing::GREY == MARK && Drawing::PLAIN == MARK << 16);

    Pen(Drawing& drawing, bool arranging)
        : drawing_(drawing), arranging_(arranging), clip_{0, 0, drawing.width, drawing.height} {}
    void add(Page* page, const Rect& place, unsigned left, unsigned top, unsigned right, unsigned bottom,
             std::uint32_t colour, LetterPage* letters = nullptr) {
        Drawing::Quad quad{};   // with nothing to see, all corners lie in one place, and cost the GPU nothing
        if (colour) {
            const Point start = matrix_ * Point{place.x, place.y};
            const Point across{matrix_.a * place.width, matrix_.b * place.width};
            const Point down{matrix_.c * place.height, matrix_.d * place.height};
            quad.corners[0] = {start.x, start.y, left | top << 16, colour};
            quad.corners[1] = {start.x + across.x, start.y + across.y, right | top << 16, colour};
            quad.corners[2] = {start.x + down.x, start.y + down.y, left | bottom << 16, colour};
            quad.corners[3] = {start.x + across.x + down.x, start.y + across.y + down.y, right | bottom << 16, colour};
        }
        Drawing::Quad& last = drawing_.quads_[next_];
        if (std::memcmp(&last, &quad, sizeof quad) != 0) last = quad, differs_ = true;
        if (arranging_) arrange(page, letters, (left | top) & MARK);
        ++next_;
    }
    void arrange(Page* page, LetterPage* letters, bool marked);
    const Drawing::Batch& batch() const;   // which the next quad is in
    void standOnPixels();
    bool fit(std::span<const TextQuad> quads, const LetterPage* page) const;
    std::uint32_t toneOf(Colour colour) const;

    Drawing& drawing_;
    const bool arranging_;   // otherwise quads are only written anew where they are
    bool differs_ = false;   // from those that were there
    const Display *from_ = nullptr, *until_ = nullptr;
    bool done_ = false;   // it has come to the last, or to one who doesn't fit where he was
    unsigned next_ = 0;
    Rect clip_;
    Matrix matrix_;
    Look look_;
};

}   // namespace zenka
