#include "game/fishing/fishingview.h"

#include "game/common/gameclock.h"
#include "game/fishing/fishingmodel.h"
#include "game/fishing/fishingui.h"
#include "game/fishing/fishingviewevent.h"
#include "game/fishing/fishitemview.h"
#include "game/ui/featurewindows.h"

namespace zenka {

using namespace layout;

namespace {

// Light that plays on the pond: small and close together far away.
class Water : public Display {
public:
    Water() {
        constexpr int GLINTS = 36;
        constexpr float FAR = 172, NEAR = 385, WIDE = 930, LENGTH = 110, SCATTER = 0.618f;
        const auto frames = LayoutPictures("new_fishing_gpu").textures("WaterGlint");
        for (int i = 0; i < GLINTS; ++i) {
            const float depth = static_cast<float>(i) / GLINTS, size = 0.45f + 0.75f * depth;
            const float across = std::fmod(SCATTER * static_cast<float>(i), 1.f);
            FrameClip* const glint = addChild(make<FrameClip>(frames));
            glint->setScale(size);
            glint->moveTo(across * (WIDE - LENGTH * size), std::lerp(FAR, NEAR, depth));
            glint->rate = 9;
            glint->setFrame(i * 7 % std::max(1, glint->count()));
            glint->playOn(gameClock());
        }
        setTouchable(false);
    }
};

}   // namespace

// clang-format off
const Layout FishingView::LAYOUT{"new_fishing_gpu", {
    still("ResFishingBg", {15, 14, 930, 412}),
    control<Water>({15, 14}),
    control<FishingUI>({6, 8}).as(&FishingView::mainUi),
}};
// clang-format on

namespace {

// What the player does, for the model
class FishingCommand : public Command {
protected:
    Inject<FishingModel> model;
};
struct FishingBeginCommand : FishingCommand {
    void run() { model->setStyleTo2(); }
};
struct FishingGetFishCommand : FishingCommand {
    void run(int grade) { model->sendGetFish(grade); }
};
struct FishingUseFishCommand : FishingCommand {
    void run(int fishId) { model->sendUseFish(fishId); }
};
struct FishingOnekeyGainCommand : FishingCommand {
    void run() { model->sendOneKeyGain(); }
};
struct FishingOneKeyCommand : FishingCommand {
    void run() { model->sendOneKeyFishing(); }
};
struct FishingGoldFishing : FishingCommand {
    void run() { model->goldFishing(); }
};
struct FishingReStartCommand : FishingCommand {
    void run() { model->setStyleTo1(); }
};

}   // namespace

void FishingStartCommand::run() {
    FeatureWindows::getInstance()->add<FishingView>();
    context->mediate<FishingMediator>();
    context->mediate<FishingUIMediator>();
    context->mediate<FishItemMediator>();
    context->command<FishingBeginCommand>(here, FishingViewEvent::BEGINFISHING);
    context->command<FishingGetFishCommand>(here, FishingViewEvent::GETFISH);
    context->command<FishingUseFishCommand>(here, FishingViewEvent::USEFISH);
    context->command<FishingOnekeyGainCommand>(here, FishingViewEvent::GAINALLFISH);
    context->command<FishingOneKeyCommand>(here, FishingViewEvent::ONEKEYFISHING);
    context->command<FishingGoldFishing>(here, FishingViewEvent::GOLD_FISH);
    context->command<FishingReStartCommand>(here, FishingViewEvent::RESTART);
}

}   // namespace zenka
