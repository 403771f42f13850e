#include "game/ui/guirdstarbutton.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/ui/layout.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {
constexpr Rect FIRST_HOLE{20, 20, 100, 200};

class SharedGuide : public Object, public GuideHost {
public:
    void pointAt(Display* target, const Rect& grow) {
        addGuiderMc(target, grow);
        if (target) listen(target, Display::REMOVED, &SharedGuide::onLeaving);
    }

private:
    void onLeaving() { removeGuiderMC(); }
};
}   // namespace

GuirdStarButton::GuirdStarButton() {
    bgQuad = addChild(make<HoleMaskBack>());
    bgQuad->setAlpha(0);
    resizeMask(FIRST_HOLE);
    listen(bgQuad, Touch::EVENT, &GuirdStarButton::onOutside);

    const LayoutPictures pictures("ui_guide_gpu");
    handSuperEffect = addChild(make<FrameClip>(pictures.textures("HandSuperEffect"), false));
    handSuperEffect->setPivot(105, 100);
    handCursor = addChild(make<FrameClip>(pictures.textures("ClickTips")));
    handCursor->setPivot(60, 50);
    for (FrameClip* clip : {handSuperEffect, handCursor}) {
        clip->setTouchable(false);
        clip->playOn(gameClock());
    }
    listen(handSuperEffect, FrameClip::END, &GuirdStarButton::onBurstEnd);
}

void GuirdStarButton::reSizeMaskByTarget(const Display* target, const Rect& grow) {
    bgQuad->reSizeMaskByTarget(target, grow);
    const Rect& hole = bgQuad->maskRectagle();
    for (FrameClip* clip : {handSuperEffect, handCursor})
        clip->moveTo(hole.x + hole.width / 2, hole.y + hole.height / 2);
    burst();
}

void GuirdStarButton::resizeMask(const Rect& hole) { bgQuad->reSizeMaskBack(screenWidth(), screenHeight(), hole); }

void GuirdStarButton::onResize(float width, float height) {
    bgQuad->reSizeMaskBack(width, height, Rect(bgQuad->maskRectagle()));
}

void GuirdStarButton::onOutside(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED) tell("请完成当前指引");
}

void GuirdStarButton::burst() {
    handSuperEffect->setVisible(true);
    handSuperEffect->playOn(gameClock());
}

void GuirdStarButton::onBurstEnd() {
    handSuperEffect->setFrame(0);
    handSuperEffect->setVisible(false);
}

void GuideHost::addGuiderMc(const Display* target, const Rect& grow) {
    if (!guide_) guide_ = make<GuirdStarButton>();
    Core::stage()->addChild(guide_);   // above everything, also when it is there already
    guide_->reSizeMaskByTarget(target, grow);
}

bool GuideHost::removeGuiderMC() {
    const Ref<GuirdStarButton> guide = std::exchange(guide_, nullptr);
    if (guide) guide->dispose();
    return guide.get() != nullptr;
}

void GuiderHelp::addGuider(Display* target, const Rect& grow) { program()->only<SharedGuide>()->pointAt(target, grow); }

bool GuiderHelp::removeGuider() { return program()->only<SharedGuide>()->removeGuiderMC(); }

}   // namespace zenka
