#include "runtime/text/glyphpages.h"

#include <algorithm>

namespace zenka {
namespace {

constexpr int SIZE = LetterPage::SIZE;
constexpr int GAP = 1;   // between letters, so that a scaled text does not show its neighbours in the page

}   // namespace

GlyphPages& glyphPages() {
    static GlyphPages pages;
    return pages;
}

GlyphPages::GlyphPages(std::size_t fewestPages) : fewestPages_(fewestPages), mostPages_(fewestPages) {
    ++LetterPage::generation;
}

std::size_t GlyphPages::Hash::operator()(const GlyphKey& key) const {
    std::uint64_t bits = 0;
    for (const int field : {key.glyph, key.size}) bits = bits << 16 | field;
    for (const int field : {key.file, key.outline, key.shift}) bits = bits << 8 | field;
    bits = (bits << 2 | key.thick << 1 | key.slanted) * 0x9E3779B97F4A7C15u;
    return bits ^ bits >> 32;
}

const Glyph& GlyphPages::get(const GlyphKey& key) {
    const auto [entry, isNew] = glyphs_.try_emplace(key);
    Glyph& glyph = entry->second;
    if (!isNew) return glyph;

    const auto put = [&](const auto& before, const std::uint8_t* from, int pitch) {
        glyph = place(before.width, before.height);
        glyph.left = static_cast<std::int16_t>(before.left);
        glyph.top = static_cast<std::int16_t>(before.top);
        if (glyph.width) page(glyph)->put(glyph.x, glyph.y, glyph.width, glyph.height, from, pitch);
    };
    if (const auto old = oldGlyphs_.find(key); old != oldGlyphs_.end()) {
        const Glyph& before = old->second;
        put(before, oldPages_[before.page].letters->pixels() + before.y * SIZE + before.x, SIZE);
    } else {
        fonts().draw(key, picture_);
        put(picture_, picture_.coverage.data(), picture_.width);
    }
    return glyph;
}

void GlyphPages::nextFrame() {
    if (!oldPages_.empty()) {
        oldPages_.clear();
        oldGlyphs_.clear();
        mostPages_ = std::max(fewestPages_, 2 * pages_.size());
    } else if (pages_.size() > mostPages_) {
        oldPages_.swap(pages_);
        oldGlyphs_.swap(glyphs_);
        ++LetterPage::generation;
    }
}

// Finds room on the shelf that fits best, on a new shelf or on a new page. What is larger than a page is not drawn.
Glyph GlyphPages::place(int width, int height) {
    const int wide = width + GAP, high = height + GAP;
    if (width == 0 || wide + GAP > SIZE || high + GAP > SIZE) return {};

    const auto put = [&](std::size_t page, Shelf& shelf) {
        const Glyph glyph{.page = static_cast<std::int16_t>(page),
                          .x = static_cast<std::int16_t>(shelf.right),
                          .y = static_cast<std::int16_t>(shelf.top),
                          .width = static_cast<std::int16_t>(width),
                          .height = static_cast<std::int16_t>(height)};
        shelf.right += wide;
        return glyph;
    };
    for (std::size_t page = 0; page < pages_.size(); ++page) {
        Shelf* best = nullptr;
        for (Shelf& shelf : pages_[page].shelves)
            if (shelf.height >= high && shelf.height <= high + high / 4 + 2 && shelf.right + wide <= SIZE &&
                (!best || shelf.height < best->height))
                best = &shelf;
        if (best) return put(page, *best);
    }
    for (std::size_t page = 0;; ++page) {
        if (page == pages_.size()) pages_.emplace_back();
        auto& shelves = pages_[page].shelves;
        const int top = shelves.back().top + shelves.back().height;
        const int roomy = std::min((high + 3) / 4 * 4, SIZE - top);   // for letters that are a little higher, too
        if (top + high <= SIZE) return put(page, shelves.emplace_back(Shelf{top, roomy, GAP}));
    }
}

}   // namespace zenka
