// What the town's buildings are for: each opens a feature, once the player may use it. Also runs the merchant on the
// square and the sign over the farm.
#pragma once

#include "game/common/maingroundevent.h"
#include "game/town/maingroundview.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"

namespace zenka {

class BuildModel;
class BuildVo;
class CheckModel;
class JsAndAs;
class PlantModel;

class MainGroundMediator : public Mediator<MainGroundView> {
public:
    static constexpr Point NPC_MAGIC_POINT[] = {{1045, 880}, {843, 417}, {585, 575}};   // he stands at the second one
    static constexpr int NPC_MOVE_DIF = 30;                                             // seconds between his words

    MainGroundMediator();

private:
    struct Door;
    static const Door DOORS[];
    void onBuilding(const Event& click);
    void onMoveTo(const GroundPlace& place);

    // The tutorial points at a building, and the ground stands still.
    void onGuide();

    void addMerchant();
    void speak();
    void fallSilent();
    void onMerchant(const Touch& touch);
    void onLend(const LentIcon& icon);
    void onTakeBack(const LentIcon& icon);
    void onMerchantBack(const std::string& id, bool isGuiderInfo);

    void showLevels();
    void showLevel(const BuildVo& building);
    void showHarvest();
    void showFriendHome(bool working, bool helped);   // nothing leads there yet
    void onFriendHomeClosed();
    void onVip();
    void reload();

    enum class ViewMode { HOME, FRIEND } viewMode_ = ViewMode::HOME;
    Ref<Display> working_, helped_;   // a friend's marks, over the sky garden
    FrameClip* merchant_ = nullptr;
    Display* bubble_ = nullptr;
    std::optional<Tap> merchantTap_;
    Point merchantsPlace_;   // while he is lent out

    Inject<BuildModel> buildModel;
    Inject<CheckModel> checkModel;
    Inject<JsAndAs> jsAndAs;
    Inject<PlantModel> plantModel;
};

}   // namespace zenka
