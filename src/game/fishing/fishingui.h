// The pond's board: the water that takes the casts, the rod, the bars, the fish that were caught, and what is said about
// it all.
#pragma once

#include "game/fishing/fishingviewevent.h"
#include "game/fishing/fishingvo.h"
#include "game/ui/layout.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"

namespace zenka {

class FishiRode;
class FishingModel;
class FishItemView;
class GainAnimation;
class ImageGuiderModel;
class MoveBar;
class TimeMoveBar;
class UserModel;

// The seconds of a bite.
class FishingNumber : public Display {
public:
    FishingNumber();
    void gotoAndStop(int frame);   // from 1, which shows 0; one that it lacks shows nothing

private:
    std::vector<Display*> numbers_;
};

// What has happened, the latest line at the bottom.
class FishRecord : public Display {
public:
    FishRecord();
    void show(const std::vector<std::string>& lines);

private:
    Label* txt_ = nullptr;
};

class FishingUI : public Display {
public:
    FishingUI();

    void importFish(const std::vector<Ref<FishVo>>& fish);
    void showUi();
    void showStyle(FishingVo::Style style);
    void showTime2() { mcNumber->gotoAndStop(vo->time2() + 1); }
    void showFishingCount();
    void showFishAnim(int slot);         // a fish leaps there
    void cacheRodePlace(Point inPond);   // where the float is cast
    void setBtnOneKeyFishing();
    int imageGuiderID() const;

    Ref<FishingVo> vo;
    bool mayFishForGold = true;

    FishiRode* mcRod = nullptr;
    Display* mcRodClick = nullptr;   // the water
    GpuReelButton *goldFishButton = nullptr, *autoFishButton = nullptr, *autoHarvestButton = nullptr, *btnTip = nullptr;
    MoveBar* moveBar = nullptr;
    TimeMoveBar* timeMoveBar = nullptr;
    FishRecord* record = nullptr;

private:
    static const Layout LAYOUT;
    void showNoCasts();

    Display *mcTipToFish = nullptr, *mcTipHarvest = nullptr, *fishTimeOutImage = nullptr;
    Label *harvestTip = nullptr, *txtCount = nullptr;
    FishingNumber* mcNumber = nullptr;
    std::vector<FishItemView*> slots_;
    Ref<GainAnimation> gainMc;
};

class FishingUIMediator : public Mediator<FishingUI> {
public:
    FishingUIMediator();

private:
    void refresh();
    void onPond(const Touch& touch);
    void pull();
    void onHarvest();
    void onAuto() { here->raise(FishingViewEvent::ONEKEYFISHING); }
    void onGold() { here->raise(FishingViewEvent::GOLD_FISH); }
    void showHarvest();

    void onStyle();
    void onCount(int count);
    void onSecond();
    void onWait();
    void onCaught(const Value& reply);
    void onAllCast();
    void onUsed(const Value& reply);
    void onAllUsed(const Value& reply);
    void onRefused(const Value& code);
    void say(const std::string& text);

    bool pulled_ = false;   // this bite; its answer may come late

    Inject<FishingModel> fishingModel;
    Inject<ImageGuiderModel> imageGuiderModel;
    Inject<UserModel> userModel;
};

}   // namespace zenka
