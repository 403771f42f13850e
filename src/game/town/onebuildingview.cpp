#include "game/town/onebuildingview.h"

#include "game/resources/zenkatexturemanager.h"
#include "game/ui/strokelabel.h"

namespace zenka {

namespace {

// Takes touches and draws nothing.
class HitArea : public Display {
public:
    explicit HitArea(const Rect& own) : own_(own) {}

protected:
    Rect area() const override { return own_; }

private:
    const Rect own_;
};

}   // namespace

void OneBuildingView::createBuilding(const std::string& name, Point pivot, std::optional<Point> lvPoint,
                                     const Rect& hitArea) {
    buildingName_ = this->name = name;
    lvPoint_ = lvPoint;
    if (const auto clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_backImage_gpu", "mc" + name)) {
        clip_ = addChild(clip);
        clip_->setPivot(pivot.x, pivot.y);
        clip_->setTouchable(false);
    }
    hitAreaMC = addChild(make<HitArea>(hitArea));
    raise(CREATED);
    showDefaultUI();
}

void OneBuildingView::show(int frame) {
    if (clip_) clip_->setFrame(std::min(frame, clip_->count() - 1));
}

void OneBuildingView::changeLevel(int level) {
    if (!lvPoint_) return;
    if (!level_) createLv();
    level_->setText(std::to_string(level));
}

void OneBuildingView::createLv() {
    constexpr float WIDTH = 60, HEIGHT = 24;
    level_ = addChild(make<StrokeLabel>(TextStyle{.size = 20, .align = Align::CENTER}, WIDTH, HEIGHT));
    level_->setTouchable(false);
    const Point pivot = clip_ ? Point{clip_->pivotX(), clip_->pivotY()} : Point{};
    level_->moveTo(lvPoint_->x - pivot.x, lvPoint_->y - pivot.y);
}

}   // namespace zenka
