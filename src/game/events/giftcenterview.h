// The packs that wait for the player. Opened from the player panel, and gone with the last pack.
#pragma once

#include "game/common/giftcenterevent.h"
#include "game/events/giftcentermodel.h"
#include "game/events/giftlistwindow.h"
#include "runtime/module/module.h"

namespace zenka {

class GiftPackItem : public GiftRow {
public:
    explicit GiftPackItem(GiftPackVo* pack);
    const Ref<GiftPackVo> vo;

private:
    static const Layout LAYOUT;
    Label* txtName = nullptr;
};

class GiftCenterView : public GiftListWindow {
public:
    static constexpr EventName<GiftPackVo> CLICK_GET_GIFT{"click_get_gift"};

    GiftCenterView() : GiftListWindow("领取奖励") {}
    void createList(const GiftCenterModel::Packs& packs);

private:
    void onGet(const Event& event);
};

class GiftCenterMediator : public Mediator<GiftCenterView> {
public:
    GiftCenterMediator();

private:
    void show();
    void claim(const GiftPackVo& pack);
    void onGot(const GiftGot& got);
    void close() { view->hideView(); }

    Inject<GiftCenterModel> giftCenterModel;
};

// Runs once when the main module starts.
class GiftCenterStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
