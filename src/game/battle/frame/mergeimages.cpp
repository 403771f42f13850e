#include "game/battle/frame/mergeimages.h"

#include "runtime/device/program.h"
#include "runtime/files/xml.h"

#include <algorithm>
#include <sstream>

namespace zenka::battle {

namespace {
constexpr int SIZE = MergeImageData::MERGE_IMAGE_SIZE, BYTES = 4;   // of a pixel
}

// ---- a page

MergeImageData::MergeImageData()
    : pixels_(std::make_shared<Pixels>(Pixels{SIZE, SIZE, std::vector<std::uint8_t>(SIZE * SIZE * BYTES)})),
      free_{{0, 0, SIZE, SIZE}} {}

// Where the least is left over; if that is the same, where the rest is narrower.
const MergeImageData::Area* MergeImageData::roomFor(int width, int height) const {
    const Area* best = nullptr;
    const auto rest = [=](const Area& area) {
        return std::pair(area.width * area.height, std::min(area.width - width, area.height - height));
    };
    for (const Area& area : free_)
        if (area.width >= width && area.height >= height && (!best || rest(area) < rest(*best))) best = &area;
    return best;
}

// What is left of each free area beside the taken one; those within others say nothing new.
void MergeImageData::take(const Area& taken) {
    const int right = taken.x + taken.width, bottom = taken.y + taken.height;
    std::vector<Area> left;
    for (const Area& area : free_) {
        const int end = area.x + area.width, foot = area.y + area.height;
        if (taken.x >= end || right <= area.x || taken.y >= foot || bottom <= area.y) {
            left.push_back(area);
            continue;
        }
        if (taken.x > area.x) left.push_back({area.x, area.y, taken.x - area.x, area.height});
        if (right < end) left.push_back({right, area.y, end - right, area.height});
        if (taken.y > area.y) left.push_back({area.x, area.y, area.width, taken.y - area.y});
        if (bottom < foot) left.push_back({area.x, bottom, area.width, foot - bottom});
    }
    const auto within = [](const Area& small, const Area& large) {
        return small.x >= large.x && small.y >= large.y && small.x + small.width <= large.x + large.width &&
               small.y + small.height <= large.y + large.height;
    };
    free_.clear();
    for (std::size_t i = 0; i < left.size(); ++i) {
        bool isNew = true;
        for (std::size_t j = 0; j < left.size() && isNew; ++j)
            isNew = i == j || !within(left[i], left[j]) || (within(left[j], left[i]) && i < j);
        if (isNew) free_.push_back(left[i]);
    }
}

bool MergeImageData::addImage(const std::string& name, const Pixels& picture) {
    const Area* const room = roomFor(picture.width, picture.height);
    if (!room) return false;
    const Area place{room->x, room->y, picture.width, picture.height};
    if (pixels_.use_count() > 1) pixels_ = std::make_shared<Pixels>(*pixels_);   // the texture keeps the others
    for (int row = 0; row < place.height; ++row)
        std::copy_n(&picture.bytes[static_cast<std::size_t>(row * place.width * BYTES)], place.width * BYTES,
                    &pixels_->bytes[static_cast<std::size_t>(((place.y + row) * SIZE + place.x) * BYTES)]);
    images_.push_back({name,
                       {static_cast<float>(place.x), static_cast<float>(place.y), static_cast<float>(place.width),
                        static_cast<float>(place.height)}});
    take(place);
    return true;
}

const Ref<Page>& MergeImageData::getTexture() {
    if (!page_) page_ = make<Page>(SIZE, SIZE, [pixels = std::shared_ptr<const Pixels>(pixels_)] { return *pixels; });
    return page_;
}

const MergeImageVo* MergeImageData::getImageVo(const std::string& name) const {
    const auto image = std::ranges::find(images_, name, &MergeImageVo::imageName);
    return image == images_.end() ? nullptr : &*image;
}

void MergeImageData::onDispose() {
    if (page_) std::exchange(page_, nullptr)->dispose();
}

// ---- an atlas on it

namespace {

// The list of regions counts from the picture's own corner.
std::string moved(const std::string& xml, const Rect& place) {
    pugi::xml_document list = readXml(xml);
    for (pugi::xml_node region : list.document_element().children("SubTexture")) {
        region.attribute("x").set_value(region.attribute("x").as_int() + static_cast<int>(place.x));
        region.attribute("y").set_value(region.attribute("y").as_int() + static_cast<int>(place.y));
    }
    std::ostringstream text;
    list.save(text);
    return text.str();
}

}   // namespace

TextureOffsetAtlas::TextureOffsetAtlas(const std::string& xml, const Ref<Page>& page, const Rect& place)
    : Atlas(moved(xml, place), [&](int) { return page; }) {}

// ---- all of them

MergeImagesTool* MergeImagesTool::getInstance() { return program()->only<MergeImagesTool>(); }

void MergeImagesTool::addImage(const std::string& name, const Pixels& picture, const std::string& mergeId) {
    const auto size = static_cast<std::size_t>(picture.width) * static_cast<std::size_t>(picture.height) * BYTES;
    if (picture.width < 1 || picture.height < 1 || picture.width > SIZE || picture.height > SIZE ||
        picture.compressed || picture.bytes.size() != size)
        throw std::invalid_argument("no page can take the picture " + name);
    Pages& pages = pages_[mergeId];
    for (std::size_t i = pages.size(); i-- > 0;)
        if (pages[i]->addImage(name, picture)) return;
    pages.push_back(make<MergeImageData>());
    pages.back()->addImage(name, picture);
}

MergeImageData* MergeImagesTool::getMergeImage(const std::string& name, const std::string& mergeId) const {
    for (const auto& [id, pages] : pages_)
        if (mergeId.empty() || id == mergeId)
            for (const auto& page : pages)
                if (page->getImageVo(name)) return page;
    return nullptr;
}

const MergeImagesTool::Pages* MergeImagesTool::getMergeImageListByMergeId(const std::string& mergeId) const {
    const auto pages = pages_.find(mergeId);
    return pages == pages_.end() ? nullptr : &pages->second;
}

void MergeImagesTool::destroyMergeImage(const std::string& mergeId) {
    if (const auto pages = pages_.extract(mergeId))
        for (const auto& page : pages.mapped()) page->dispose();
}

void MergeImagesTool::onDispose() {
    while (!pages_.empty()) destroyMergeImage(std::string(pages_.begin()->first));
}

}   // namespace zenka::battle
