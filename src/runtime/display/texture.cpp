#include "runtime/display/texture.h"

#include "runtime/display/drawing.h"

#include <pugixml.hpp>
#include <stdexcept>

namespace zenka {

unsigned Page::changes_ = 0;

Page::Page(int width, int height, Source source, Preparation prepare)
    : width(width), height(height), source_(std::move(source)), prepare_(std::move(prepare)) {}

Page::Page(int width, int height, std::unique_ptr<const Drawing> drawing)
    : width(width), height(height), drawing_(std::move(drawing)) {}

Page::~Page() = default;

void Page::refill(Source source) {
    source_ = std::move(source);
    prepare_ = nullptr;
    upload = nullptr;
    ++changes_;
}

void Page::onDispose() {
    upload = nullptr;
    source_ = nullptr;
    prepare_ = nullptr;
    drawing_ = nullptr;
    ++changes_;
}

void LetterPage::put(int x, int y, int width, int height, const std::uint8_t* from, int pitch) {
    for (int row = 0; row < height; ++row) std::copy_n(from + row * pitch, width, &pixels_[(y + row) * SIZE + x]);
    changed_ = {std::min(changed_.left, x), std::min(changed_.top, y), std::max(changed_.right, x + width),
                std::max(changed_.bottom, y + height)};
}

Texture::Texture(const Ref<Page>& page)
    : Texture(static_cast<float>(page->width), static_cast<float>(page->height),
              {{page,
                {0, 0, static_cast<float>(page->width), static_cast<float>(page->height)},
                0,
                0,
                static_cast<std::uint16_t>(page->width),
                static_cast<std::uint16_t>(page->height)}}) {}

Texture::Texture(float width, float height, std::vector<Part> parts, const Rect& middle)
    : width(width), height(height), parts(std::move(parts)),
      middle(middle.empty() ? Rect{0, 0, width, height} : middle) {}

bool Texture::fitsFor(const Texture* other) const {
    return other && std::ranges::equal(parts, other->parts, {}, &Part::page, &Part::page);
}

Atlas::Atlas(const std::string& xml, const std::function<Ref<Page>(int number)>& page) {
    pugi::xml_document list;
    if (const auto read = list.load_string(xml.c_str()); !read)
        throw std::runtime_error(std::string("a list of regions cannot be read: ") + read.description());

    struct Region {
        float width, height;
        std::vector<Texture::Part> parts;
        Rect middle;
    };
    std::map<int, Ref<Page>> pages;
    std::map<std::string, Region> regions;
    for (const pugi::xml_node entry : list.first_child().children("SubTexture")) {
        const auto number = [&](const char* name) { return entry.attribute(name).as_int(); };
        Ref<Page>& itsPage = pages[number("page")];
        if (!itsPage) itsPage = page(number("page"));

        const int x = number("x"), y = number("y"), width = number("width"), height = number("height");
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > itsPage->width || y + height > itsPage->height)
            throw std::runtime_error(std::string("a region lies beside its page: ") + entry.attribute("name").value());

        // The frame is the whole picture as seen from the part, so a part further in has a negative frame place.
        Region& region = regions[entry.attribute("name").value()];
        region.width = static_cast<float>(entry.attribute("frameWidth").as_int(width));
        region.height = static_cast<float>(entry.attribute("frameHeight").as_int(height));
        const Rect place{static_cast<float>(-number("frameX")), static_cast<float>(-number("frameY")),
                         static_cast<float>(width), static_cast<float>(height)};
        std::sscanf(entry.attribute("slice").value(), "%f,%f,%f,%f", &region.middle.x, &region.middle.y,
                    &region.middle.width, &region.middle.height);
        region.parts.push_back({itsPage, place, static_cast<std::uint16_t>(x), static_cast<std::uint16_t>(y),
                                static_cast<std::uint16_t>(width), static_cast<std::uint16_t>(height)});
    }
    for (auto& [name, region] : regions)
        textures_[name] = make<Texture>(region.width, region.height, std::move(region.parts), region.middle);
}

Texture* Atlas::texture(const std::string& name) const {
    const auto found = textures_.find(name);
    return found == textures_.end() ? nullptr : found->second.get();
}

std::vector<Ref<Texture>> Atlas::textures(const std::string& prefix) const {
    std::vector<Ref<Texture>> found;
    for (auto at = textures_.lower_bound(prefix); at != textures_.end() && at->first.starts_with(prefix); ++at)
        found.push_back(at->second);
    return found;
}

void Atlas::prepare() const {
    for (const auto& [name, texture] : textures_)
        for (const Texture::Part& part : texture->parts)
            if (!part.page->upload) part.page->prepare();   // or it would be unpacked again, for nobody
}

void Atlas::onDispose() {
    for (const auto& [name, texture] : textures_)
        for (const Texture::Part& part : texture->parts) part.page->dispose();
}

}   // namespace zenka
