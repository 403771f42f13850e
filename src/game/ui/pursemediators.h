// Keep the purses that stand on the stage up to date, and answer their plus buttons.
#pragma once

#include "game/common/usermevent.h"
#include "game/player/usermodel.h"
#include "game/ui/purses.h"
#include "runtime/module/module.h"

namespace zenka {

class JinBiListComponentMediator : public Mediator<JinBiListComponent> {
public:
    JinBiListComponentMediator();

private:
    void onGold() { view->setJinBiValue(userModel->userVo()->userMenoy); }
    void onIngots() { view->setYuanBaoValue(userModel->userVo()->userZMenoy); }
    void onAdd() { everywhere->raise(UserMEvent::RECHARGE_INIT_START); }

    Inject<UserModel> userModel;
};

class TiLiListComponentMediator : public Mediator<TiLiListComponent> {
public:
    static constexpr const char* ADD_PHYSICAL_ITEMID = UserModel::ADD_PHYSICAL_ITEMID;

    TiLiListComponentMediator();

private:
    void refresh();
    void onAdd();   // buys a bowl of soup, as often a day as the player's grade allows

    Inject<UserModel> userModel;
};

}   // namespace zenka
