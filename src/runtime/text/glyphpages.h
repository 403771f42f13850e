// The letters that texts are drawn from, each at the size and with the outline that some text needs, packed into
// pages. When these are full, the next frame begins new ones and takes over what it still draws.
#pragma once

#include "runtime/display/texture.h"
#include "runtime/text/fonts.h"

#include <unordered_map>
#include <utility>

namespace zenka {

struct Glyph {
    std::int16_t page = 0;
    std::int16_t x = 0, y = 0, width = 0, height = 0;   // where it stands in its page
    std::int16_t left = 0, top = 0;                     // from the pen to its upper left corner
};

class GlyphPages {
public:
    explicit GlyphPages(std::size_t fewestPages = 4);

    const Glyph& get(const GlyphKey& key);
    LetterPage* page(const Glyph& glyph) const { return pages_[glyph.page].letters.get(); }
    std::size_t count() const { return pages_.size(); }

    void nextFrame();   // the main loop calls it before it draws the stages

private:
    struct Shelf {
        int top, height, right;
    };
    struct Page {
        Ref<LetterPage> letters = Ref<LetterPage>(new LetterPage);
        std::vector<Shelf> shelves = {{0, 1, LetterPage::SIZE}};   // the edge
    };
    struct Hash {
        std::size_t operator()(const GlyphKey& key) const;
    };
    using Glyphs = std::unordered_map<GlyphKey, Glyph, Hash>;

    Glyph place(int width, int height);

    const std::size_t fewestPages_;
    std::size_t mostPages_;
    std::vector<Page> pages_;
    std::vector<Page> oldPages_;   // during the one frame that moves from them to the new ones
    Glyphs glyphs_;
    Glyphs oldGlyphs_;
    GlyphPicture picture_;
};

GlyphPages& glyphPages();   // the game's

}   // namespace zenka
