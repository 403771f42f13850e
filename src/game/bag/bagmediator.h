// Between the bag's window and the player's things.
#pragma once

#include "game/bag/bagview.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class BackpackModel;
class ChestKeyInfo;
class GuiderModel;
class JsAndAs;

class BagMediator : public UltimateEditionBaseMediator<BagView> {
public:
    BagMediator() { load({.group = "newbag", .name = "背包", .atlas = "new_bag_gpu"}); }

private:
    void onResourceLoaded() override;
    void refill();

    // Opening chests
    void onItemUse(BaseItemVo& item);
    void onUse(BaseItemVo& chest);
    void openChest(const Ref<BaseItemVo>& chest, const std::string& hindrance);
    void useItemCallBack(const Value& reply);
    void payKey();
    void take(const Value& reply);

    // Selling
    void onSellBatch();
    void onCancelSellBatch() { view->showOrHideSellUI(); }
    void sellItemHandler(BaseItemVo& item);
    void askSellHandler();
    void askSale();
    void sendSale();
    void sellCallBack(const Value& reply);

    void hechengHandler(BaseItemVo& gem);
    void onComposed();

    // More cells
    void onExtend(int index);
    void sendExtension(int cells, int price);
    void onNotExtended() { view->bagList->hideOpenStatus(); }
    void expendHandler(const Value& reply);

    void showHeroes(BaseItemVo&);

    std::vector<Ref<BaseItemVo>> bagItemVec;   // the sale under way
    bool isSingleSell = false;
    std::string _baoxiangId;   // the chest under way, and what it wants
    Ref<const ChestKeyInfo> _chestInfo;
    int bagIndex = 0;         // the cell up to which there shall be more
    std::string composing_;   // the gems that he has last made better ones of, and when that was done
    double composed_ = -1;

    Inject<BackpackModel> backpackModel;
    Inject<GuiderModel> guiderModel;
    Inject<JsAndAs> jsAndAs;
};

// Runs once when the main module starts.
class BagStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
