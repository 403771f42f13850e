#include "game/ui/pursemediators.h"

#include "game/player/openmanager.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

namespace {
constexpr int STAMINA_PURCHASES = 2;   // the benefit that tells how many a day
}

JinBiListComponentMediator::JinBiListComponentMediator() {
    listen(everywhere, UserMEvent::UPDATE_USER_MENOY, &JinBiListComponentMediator::onGold);
    listen(everywhere, UserMEvent::UPDATE_USER_ZMENOY, &JinBiListComponentMediator::onIngots);
    listen(view->btnAdd, GpuReelButton::MOUSE_CLICK, &JinBiListComponentMediator::onAdd);
    view->jinbiLabel->setText(
        Paster::parseBigNumber(userModel->userVo()->userMenoy));   // what is not new does not blink
    view->yuanbaoLabel->setText(Paster::parseBigNumber(userModel->userVo()->userZMenoy));
}

TiLiListComponentMediator::TiLiListComponentMediator() {
    listen(everywhere, UserMEvent::ADD_PHYSICAL_DATABACK, &TiLiListComponentMediator::refresh);
    listen(everywhere, UserMEvent::UPDATE_USER_PHYSICAL, &TiLiListComponentMediator::refresh);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &TiLiListComponentMediator::refresh);   // he can hold more
    listen(view->addButton, GpuReelButton::MOUSE_CLICK, &TiLiListComponentMediator::onAdd);
    refresh();
}

void TiLiListComponentMediator::refresh() {
    const UserVo& user = *userModel->userVo();
    view->setTili(user.physicalValue, user.physicalMax);
}

void TiLiListComponentMediator::onAdd() {
    const UserVo& user = *userModel->userVo();
    const auto refuse = [](const char* text) { tell(_lang(text)); };
    if (user.physicalValue >= user.physicalMax) return refuse("MAIN_LAN_20");
    if (user.buyPhisicalCount >= VipHelp::getCurVipGradeValue(STAMINA_PURCHASES, user.vip))
        return refuse("MAIN_LAN_22");
    userModel->addPhysFun(ADD_PHYSICAL_ITEMID);
}

}   // namespace zenka
