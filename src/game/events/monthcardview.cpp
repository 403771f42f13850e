#include "game/events/monthcardview.h"

#include "game/common/chatevents.h"
#include "game/common/initevent.h"
#include "game/common/platformconfig.h"
#include "game/common/usermevent.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/shops/rechargemodel.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

// The model

void MonthCardModel::getInfo() { netCall(RemoteList::MONTH_CARD_INFO, bind(&MonthCardModel::onInfo)); }
void MonthCardModel::getReward() { netCall(RemoteList::MONTH_CARD_GETREWARD, bindToTheEnd(&MonthCardModel::onReward)); }
void MonthCardModel::buyMonthCard() { netCall(RemoteList::MONTH_CARD_BUY, bindToTheEnd(&MonthCardModel::onBought)); }

bool MonthCardModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(ActiveEvent::ERROR_SERVER, *code);
    return code != nullptr;
}

void MonthCardModel::onInfo(const Value& reply) {
    if (refused(reply)) return;
    if (reply["isAward"] == 0) state_ = GETTED;
    if (reply["isAward"] == 1) state_ = NOT_GET;
    if (reply["days"] == -1) state_ = NONE;
    days_ = reply["days"].asInt();
    reward_ = reply["award"].asInt();
    everywhere->raise(ActiveEvent::GET_MONTHCARD_INFO_SUCCESS);
}

void MonthCardModel::onReward(const Value& reply) {
    if (refused(reply)) return;
    state_ = GETTED;
    pay(reply["omoney"]);
    everywhere->raise(ActiveEvent::GET_MONTHCARD_SUCCESS);
}

void MonthCardModel::onBought(const Value& reply) {
    if (refused(reply)) return;
    constexpr std::pair<int, State> STATES[] = {{-1, NONE}, {0, GETTED}, {1, NOT_GET}};
    for (const auto& [award, state] : STATES)
        if (reply["isAward"] == award) state_ = state;
    days_ = reply["days"].asInt();
    everywhere->raise(ActiveEvent::BUY_MONTHCARD_SUCCESS);
    pay(reply["omoney"]);
}

void MonthCardModel::pay(const Value& ingots) { checkModel->insertItemToBag({{"zkMoney", ingots}}); }

// The window

using namespace layout;

// clang-format off
const Layout MonthCardUI::LAYOUT{"new_monthCard_gpu", {
    label({0, 16, 492}, {.size = 26, .colour = 0xffe6a8, .align = Align::CENTER, .lineSpacing = 6, .outline = 1}).named("offer"),
    text("1.月卡自购买当天开始，每天领取100元宝，30天为止", {20, 108, 456}, {.size = 19}),
    text("2.首次充值用户购买月卡立即享受VIP2所有特权待遇", {20, 164, 456}, {.size = 19}),
    label({0, 226, 492}, {.size = 21, .align = Align::CENTER, .outline = 1}).as(&MonthCardUI::status_),
    text("今日奖励:", {36, 284, 110}, {.size = 22, .outline = 1}),
    image("getYuanbao", {146, 262}),
    label({246, 284, 70}, {.size = 24, .colour = 0xffe6a8, .outline = 1}).as(&MonthCardUI::reward_),
    button("resBtnGet", {316, 268}).as(&MonthCardUI::resGetBuy),
    image("tagGot", {126, 250}).from("base_ui2_gpu").as(&MonthCardUI::tagGot_).hidden().untouchable(),
    button("resBtnBuy", {156, 346}).as(&MonthCardUI::resBtnBuy),
    button("resBtnReBuy", {156, 346}).as(&MonthCardUI::resBtnReBuy),
}};
// clang-format on

MonthCardUI::MonthCardUI() {
    LAYOUT.build(this);
    static_cast<Label*>(child("offer"))->setMarkup("立即购买VIP月卡<br>30元=100元宝x30天=300元！！");
    show(MonthCardModel::NONE, 0, 0);
}

void MonthCardUI::show(MonthCardModel::State state, int days, int reward) {
    constexpr int SOON_OVER = 3;
    const bool runs = state != MonthCardModel::NONE;
    status_->setMarkup("月卡生效中,剩余<font color='" + std::string(days > SOON_OVER ? "#00CC00" : "#FF0000") + "'>" +
                       std::to_string(days) + "</font>天");
    status_->setVisible(runs);
    reward_->setText("x" + std::to_string(runs ? reward : 0));
    resBtnBuy->setVisible(!runs);
    resBtnReBuy->setVisible(runs);
    resGetBuy->setEnabled(state == MonthCardModel::NOT_GET);
    tagGot_->setVisible(state == MonthCardModel::GETTED);
}

void MonthCardView::$createChildren() {
    build({"new_monthCard_gpu", {image("resBg", {13, 13}), control<MonthCardUI>({433, 105})}});
}

MonthCardUIMediator::MonthCardUIMediator() {
    listen(everywhere, ActiveEvent::ERROR_SERVER, &MonthCardUIMediator::onRefused);
    listen(everywhere, ActiveEvent::GET_MONTHCARD_SUCCESS, &MonthCardUIMediator::show);
    listen(everywhere, ActiveEvent::GET_MONTHCARD_INFO_SUCCESS, &MonthCardUIMediator::show);
    listen(everywhere, ActiveEvent::BUY_MONTHCARD_SUCCESS, &MonthCardUIMediator::onBought);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &MonthCardUIMediator::ask);
    listen(everywhere, ZenkaChatEvent::UPDATE_OMONEY, &MonthCardUIMediator::ask);   // he may have paid for it
    listen(view->resGetBuy, GpuReelButton::MOUSE_CLICK, &MonthCardUIMediator::claim);
    listen(view->resBtnBuy, GpuReelButton::MOUSE_CLICK, &MonthCardUIMediator::buy);
    listen(view->resBtnReBuy, GpuReelButton::MOUSE_CLICK, &MonthCardUIMediator::buy);
    ask();
}

void MonthCardUIMediator::show() { view->show(model->getState(), model->getLastDay(), model->getRewardNum()); }

void MonthCardUIMediator::onBought() {
    tell("购买成功");
    show();
}

void MonthCardUIMediator::onRefused(const Value& code) { everywhere->raise(UserMEvent::ERROR_SERVER, code); }

void MonthCardUIMediator::buy() {
    const UserVo& user = *userModel->userVo();
    if (const RechargeVO* offer = recharge->getVO(RechargeModel::MONTH_CARD))
        PlatformConfig::buyProduct(
            *offer, {{"uid", user.userId}, {"username", user.userName}, {"grade", static_cast<int>(user.userLv)}});
}

}   // namespace zenka
