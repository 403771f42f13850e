#include "game/ui/layout.h"

#include "game/common/gameclock.h"
#include "game/resources/languagemanager.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/base/errors.h"

#include <algorithm>
#include <array>

namespace zenka {

namespace {

// The atlases that are always there, the ones of the windows first.
constexpr std::array BASE_ATLASES{"base_ui2_gpu", "base_ui3_gpu", "base_ui_gpu"};

// Asks the window's own atlas, then the others, until one has it.
void findIn(const std::string& own, const std::string& name, const std::function<bool(const std::string& atlas)>& has) {
    if (!own.empty() && has(own)) return;
    if (std::ranges::any_of(BASE_ATLASES, has)) return;
    writeTrace("no picture " + name + (own.empty() ? "" : " in " + own + " nor") + " in the base atlases");
}

Ref<Texture> nothing() { return make<Texture>(0.f, 0.f, std::vector<Texture::Part>()); }

}   // namespace

// The name of a clip alone stands for its first frame.
Ref<Texture> LayoutPictures::texture(const std::string& name) const {
    Ref<Texture> found;
    findIn(atlas_, name, [&](const std::string& atlas) {
        ZenkaTextureManager* const all = ZenkaTextureManager::getInstance();
        found = all->getTextureByName(atlas, name);
        if (!found) found = all->getTextureByName(atlas, name + "0000");
        return found.get() != nullptr;
    });
    return found ? found : nothing();
}

std::vector<Ref<Texture>> LayoutPictures::textures(const std::string& prefix) const {
    std::vector<Ref<Texture>> found;
    findIn(atlas_, prefix, [&](const std::string& atlas) {
        found = ZenkaTextureManager::getInstance()->getTexturesByName(atlas, prefix);
        return !found.empty();
    });
    if (found.empty()) found.push_back(nothing());
    return found;
}

namespace layout {

Part Part::with(Step step) const {
    Part part = *this;
    part.steps_.push_back(std::move(step));
    return part;
}

Part Part::named(const std::string& name) const {
    Part part = *this;
    part.name_ = name;
    return part;
}

Part Part::from(const std::string& atlas) const {
    Part part = *this;
    part.atlas_ = atlas;
    return part;
}

Part Part::alpha(float alpha) const {
    return with([alpha](Object&, Display& made) { made.setAlpha(alpha); });
}

Part Part::hidden() const {
    return with([](Object&, Display& made) { made.setVisible(false); });
}

Part Part::untouchable() const {
    return with([](Object&, Display& made) { made.setTouchable(false); });
}

Part image(const std::string& name, const Rect& place) {
    return {place, [name](const LayoutPictures& pictures) { return make<Image>(pictures.texture(name)); }, name};
}

Part slice(const std::string& name, const Rect& place) {
    return {place, [name](const LayoutPictures& pictures) { return make<NineSlice>(pictures.texture(name)); }, name};
}

Part still(const std::string& prefix, const Rect& place) {
    return {place, [prefix](const LayoutPictures& pictures) { return make<FrameClip>(pictures.textures(prefix)); },
            prefix};
}

Part clip(const std::string& prefix, const Rect& place) {
    return {place,
            [prefix](const LayoutPictures& pictures) {
                const auto clip = make<FrameClip>(pictures.textures(prefix));
                clip->playOn(gameClock());
                return clip;
            },
            prefix};
}

Part quad(Colour colour, const Rect& place) {
    return {{place.x, place.y},
            [colour, place](const LayoutPictures&) { return make<Quad>(place.width, place.height, colour); }};
}

namespace {
Ref<Display> makeLabel(const std::string& text, float width, const TextStyle& style) {
    const auto label = make<Label>(text, style);
    label->setLineWidth(width);
    return label;
}
}   // namespace

Part text(const std::string& text, const Rect& place, const TextStyle& style) {
    return {{place.x, place.y}, [=](const LayoutPictures&) { return makeLabel(text, place.width, style); }};
}

Part lang(const std::string& id, const Rect& place, const TextStyle& style) {
    return {{place.x, place.y}, [=](const LayoutPictures&) { return makeLabel(_lang(id), place.width, style); }};
}

Part label(const Rect& place, const TextStyle& style) { return text("", place, style); }

Part button(const std::string& prefix, const Rect& place) {
    return {place, [prefix](const LayoutPictures& pictures) { return make<GpuReelButton>(pictures.textures(prefix)); },
            prefix};
}

Part group(const Rect& place, std::vector<Part> inside) {
    Part part(place, [](const LayoutPictures&) { return make<Display>(); });
    part.inside_ = std::move(inside);
    return part;
}

}   // namespace layout

void Layout::build(Display& window, Display& into, const std::vector<layout::Part>& parts) const {
    for (const layout::Part& part : parts) {
        const Ref<Display> made = part.make_(LayoutPictures(part.atlas_.empty() ? atlas_ : part.atlas_));
        made->name = part.name_;
        made->moveTo(part.place_.x, part.place_.y);
        if (part.place_.width > 0) made->setWidth(part.place_.width);
        if (part.place_.height > 0) made->setHeight(part.place_.height);
        build(window, *made, part.inside_);
        for (const auto& step : part.steps_) step(window, *made);
        into.addChild(made);
    }
}

}   // namespace zenka
