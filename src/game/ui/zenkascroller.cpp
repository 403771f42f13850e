#include "game/ui/zenkascroller.h"

#include "game/ui/layout.h"

namespace zenka {

ZenkaScroller::ZenkaScroller(float width, float height, Drags drags) : Scroller(width, height) {
    const LayoutPictures pictures("base_ui2_gpu");
    setThumbs(make<NineSlice>(pictures.texture("scrollBlockHImage")),
              make<NineSlice>(pictures.texture("scrollBlockVImage")));
    hScrollVisible = false;
    cellsStay = drags == BACK_ONLY;
}

void ZenkaScroller::goToVPage(int page, bool glides) {
    goTo(across.target(), static_cast<float>(-page) * vPageSize, glides);
}

void ZenkaScroller::goToHPage(int page, bool glides) {
    goTo(static_cast<float>(-page) * hPageSize, down.target(), glides);
}

int ZenkaScroller::pageOf(const Axis& axis) {
    return static_cast<int>(std::abs(std::floor(axis.target() / axis.page)));
}

int ZenkaScroller::getVPages() const {
    return content() ? static_cast<int>(std::floor(content()->height() / vPageSize + 0.5f)) : 0;
}

}   // namespace zenka
