#include "game/ui/starbar.h"

#include "game/ui/layout.h"
#include "runtime/base/number.h"

namespace zenka {

namespace {
constexpr float STAR = 19;
}

void StarBar::setMax(int max) {
    const Ref<Texture> star = LayoutPictures("base_ui2_gpu").texture("imag_xx");
    const auto count = static_cast<std::size_t>(std::max(0, max));
    while (children().size() > count) removeChild(children().back());
    while (children().size() < count) addChild(make<Image>(star));
    arrange();
}

void StarBar::setGap(float gap) {
    gap_ = gap;
    arrange();
}

void StarBar::setProgress(double stars) {
    progress_ = toInt(stars);
    arrange();
}

void StarBar::arrange() {
    for (int i = 0; const auto& star : children()) {
        star->setX(static_cast<float>(i) * (STAR + gap_));
        star->setVisible(i++ < progress_);
    }
}

EquipStarListComponent::EquipStarListComponent(int allStar, int stars, float gap) {
    const auto frames = LayoutPictures("base_ui2_gpu").textures("equipListCellStarImage");
    for (int i = 0; i < allStar; ++i)
        addChild(make<FrameClip>(frames))->setX(static_cast<float>(i) * (frames[0]->width + gap));
    setStarNum(stars);
}

void EquipStarListComponent::setStarNum(int stars) {
    for (int i = 0; const auto& star : children()) static_cast<FrameClip*>(star.get())->setFrame(i++ < stars ? 1 : 0);
}

}   // namespace zenka
