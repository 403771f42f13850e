// Pictures as the display tree knows them. A page is what the GPU holds in one piece; a texture is a region of
// a page. Both work without a GPU, and a page may be its size alone.
#pragma once

#include "runtime/base/object.h"
#include "runtime/display/geometry.h"

#include <cstdint>
#include <functional>
#include <map>

namespace zenka {

class Drawing;

// Rows from the top, four bytes a pixel: red, green, blue, alpha, the colours premultiplied by alpha.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> bytes;
    unsigned compressed = 0;   // or blocks in this format of the GPU, as an ASTC file holds them
};

class Page : public Object {
public:
    using Source = std::function<Pixels()>;
    using Preparation = std::function<bool()>;

    // The source is asked when the page is first drawn, and again after a lost graphics context. One that takes long is
    // prepared elsewhere first: prepare() lets that begin, and says whether it is done.
    Page(int width, int height, Source source = {}, Preparation prepare = {});
    // A page with something drawn into it; see Display::picture().
    Page(int width, int height, std::unique_ptr<const Drawing> drawing);

    const int width, height;

    void refill(Source source);   // other pixels of the same size
    const Source& source() const { return source_; }
    bool prepare() const { return !prepare_ || prepare_(); }
    const Drawing* drawing() const { return drawing_.get(); }

    // What the renderer keeps for this page. It goes with the page.
    struct Upload {
        virtual ~Upload() = default;
    };
    mutable std::unique_ptr<Upload> upload;

    static unsigned changes() { return changes_; }   // counts up when any page shows something else

private:
    ~Page() override;
    void onDispose() override;

    Source source_;
    Preparation prepare_;
    std::unique_ptr<const Drawing> drawing_;
    static unsigned changes_;
};

// A page of letters: one byte a pixel, which tells how much of it is covered. Letters come one by one. Whatever was
// drawn from a page holds it, so its owner may leave it at any time.
class LetterPage : public Held {
public:
    static constexpr int SIZE = 1024;
    static constexpr int width = SIZE, height = SIZE;
    // Another one when letters have moved to other pages: stages draw everything anew then.
    inline static unsigned generation = 0;

    const std::uint8_t* pixels() const { return pixels_.data(); }
    void put(int x, int y, int width, int height, const std::uint8_t* from, int pitch);

    // What the renderer has not seen yet, and what it keeps for this page.
    struct Area {
        int left = SIZE, top = SIZE, right = 0, bottom = 0;
    };
    Area takeChanged() { return std::exchange(changed_, {}); }
    std::unique_ptr<Page::Upload> upload;

private:
    std::vector<std::uint8_t> pixels_ = std::vector<std::uint8_t>(SIZE * SIZE);
    Area changed_;
};

class Texture : public Object {
public:
    // Most have one part. Pictures wider than a page have several, on pages of their own.
    struct Part {
        Ref<Page> page;
        Rect place;                          // in the whole picture, whose empty borders were cut off
        std::uint16_t x, y, width, height;   // on the page
    };

    explicit Texture(const Ref<Page>& page);   // the whole page
    Texture(float width, float height, std::vector<Part> parts, const Rect& middle = {});

    const float width, height;
    const std::vector<Part> parts;
    const Rect middle;   // what stretches when it is a nine-slice; the whole picture unless its atlas says otherwise

    // One can take the place of the other without a change in the order of drawing.
    bool fitsFor(const Texture* other) const;
};

// Named regions of one or more pages.
class Atlas : public Object {
public:
    // Reads the list of regions; page() gives the pages by their number in it.
    Atlas(const std::string& xml, const std::function<Ref<Page>(int number)>& page);

    Texture* texture(const std::string& name) const;                       // none if there is none
    std::vector<Ref<Texture>> textures(const std::string& prefix) const;   // in the order of their names
    void prepare() const;   // lets its pages be unpacked before anybody draws them

private:
    void onDispose() override;   // frees the pages: images of them draw nothing from then on

    std::map<std::string, Ref<Texture>> textures_;
};

}   // namespace zenka
