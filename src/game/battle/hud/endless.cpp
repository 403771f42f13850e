#include "game/battle/hud/endless.h"

#include "game/common/itemconsumetype.h"
#include "game/common/stagemessageevent.h"
#include "game/common/zenkastage.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/spending/jsandas.h"
#include "game/ui/alertmodule.h"
#include "game/ui/screendriver.h"
#include "game/ui/zenkacheckbox.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr const char* ATLAS = "ui_fight_endless_gpu";

// clang-format off
const Layout GUWU{ATLAS, {
    label({0, -20, 202}, {.size = 24, .align = Align::CENTER, .outline = 1}).as(&EndLessGuWu::quanshuxing),
    button("btn_guwu1", {0, 18, 99, 40}).as(&EndLessGuWu::jinBiGuWu),   // both fit beside the start bar
    button("btn_guwu2", {103, 18, 99, 40}).as(&EndLessGuWu::yuanBaoGuWu),
}};

const Layout WAY{ATLAS, {
    image("endLessJingduStartTipMC", {-30, 0}),
    image("endLessJingduBackMC", {-13, -320}).as(&EndLessJinduBar::backMC),
    image("endLessJingduPointMC", {-10, 0}).as(&EndLessJinduBar::pointMC),
}};
// clang-format on

}   // namespace

// clang-format off
const Layout ConsumeMZenkaView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {15.5, 13.5, 459, 341}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
    slice("bgIn", {38, 44, 414, 160}),
    label({68, 74, 354}, {.size = 20, .align = Align::CENTER}).as(&ConsumeMZenkaView::tsTxt),
    control<ZenkaCheckBox>({166, 222}).named("noTS").as(&ConsumeMZenkaView::noTS),
    text("不再提示", {212, 231, 120}, {.size = 20, .colour = 0xb8b8b8}),
    button("btnOk", {70, 280}).click(&ConsumeMZenkaView::onButton),
    button("btnCancel", {270, 280}).click(&ConsumeMZenkaView::hideView),
}};
// clang-format on

// ---- encouragement

EndLessGuWu::EndLessGuWu() {
    GUWU.build(this);
    setVisible(false);
}

void EndLessGuWu::initData(EndlessBuffVO* buff) {
    vo_ = buff;   // the HUD shows it when the heroes' bar is folded
    if (buff) refresh();
    else setVisible(false);
}

void EndLessGuWu::refresh() {
    const double percent = std::floor(vo_->ratio * 10000 + 0.5) / 100;
    quanshuxing->setText("全属性：+ " + numberText(percent) + "%");
}

EndLessGuWuMediator::EndLessGuWuMediator() {
    listen(view->jinBiGuWu, GpuReelButton::MOUSE_CLICK, &EndLessGuWuMediator::onGold);
    listen(view->yuanBaoGuWu, GpuReelButton::MOUSE_CLICK, &EndLessGuWuMediator::onIngots);
    listen(everywhere, UserDataEvent::EndLessGoldBuyBuffOK, &EndLessGuWuMediator::onBought);
}

bool EndLessGuWuMediator::isHighest() {
    if (view->vo()->isMax) AlertModule::getInstance()->showAlert("已经提升到最大等级", {.labels = {"确定"}});
    return view->vo()->isMax;
}

void EndLessGuWuMediator::onGold() {
    if (isHighest()) return;
    const int price = view->vo()->nextGold;
    if (userModel->userVo()->userMenoy < price)
        AlertModule::getInstance()->showAlert("金币不足" + std::to_string(price), {.labels = {"确定"}});
    else if (userDataModel->noTickGoldBuyBuff) buyForGold(true);
    else ask(std::to_string(price) + "金币", bind(&EndLessGuWuMediator::buyForGold));
}

void EndLessGuWuMediator::onIngots() {
    if (isHighest()) return;
    if (userDataModel->noTickYuanBaoBuyBuff) buyForIngots(true);
    else ask(std::to_string(shownPrice()) + "元宝", bind(&EndLessGuWuMediator::buyForIngots));
}

void EndLessGuWuMediator::ask(const std::string& price, const Callback<bool>& buy) {
    const auto question = make<ConsumeMZenkaView>();
    question->setData("确定花" + price + "进行战斗鼓舞吗？", buy);
    Core::stage()->addChild(question)->showFromRight();
}

void EndLessGuWuMediator::buyForGold(bool neverAsk) {
    userDataModel->noTickGoldBuyBuff = neverAsk;
    userDataModel->goldBuyBuff(view->vo()->type);
}

// The server takes the badge's discount off by itself.
void EndLessGuWuMediator::buyForIngots(bool neverAsk) {
    constexpr int OF_ACTIONS = 1, FOR_INGOTS = 3;
    userDataModel->noTickYuanBaoBuyBuff = neverAsk;
    if (shownPrice() > userModel->userVo()->userZMenoy) return jsAndAs->AsToJsDeltaFun(shownPrice());
    jsAndAs->CousumerItemFun(
        OF_ACTIONS, ItemConsumeType::endlessBuyBuff, view->vo()->nextOmoney,
        {{"userId", userModel->userVo()->userId}, {"type", view->vo()->type}, {"moneyType", FOR_INGOTS}},
        bindToTheEnd(&EndLessGuWuMediator::onPaid));
}

void EndLessGuWuMediator::onPaid(const Value& reply) { userDataModel->goldBuyBuffOK(reply); }

int EndLessGuWuMediator::shownPrice() const { return userModel->priceOf(view->vo()->nextOmoney); }

void EndLessGuWuMediator::onBought(const Value& reply) {
    EndlessBuffVO* const buff = view->vo();
    if (!buff || reply["type"] != buff->type) return;
    if (reply["hit"] != 1) return everywhere->raise(StageMessageEvent::SEND_MESSAGE, "鼓舞失败");
    if (reply["level"].asText().empty()) return;

    buff->level = reply["level"].asInt();
    buff->nextGold = reply["nextGold"].asInt();
    buff->nextOmoney = reply["nextOmoney"].asInt();
    buff->isMax = reply["isMax"].asInt();
    for (const auto& [name, field] : {std::pair{"fixed", &EndlessBuffVO::fixed},
                                      {"ratio", &EndlessBuffVO::ratio},
                                      {"nextRatio", &EndlessBuffVO::nextRatio}})
        if (reply[name].has() && reply[name] != 0) buff->*field = reply[name].asNumber();
    view->refresh();
    everywhere->raise(StageMessageEvent::SEND_MESSAGE, "鼓舞成功，当前等级：" + std::to_string(buff->level));
}

// ---- the question

ConsumeMZenkaView::ConsumeMZenkaView() {
    build(LAYOUT);
    centre(WIDTH, HEIGHT);
}

void ConsumeMZenkaView::setData(const std::string& message, const Callback<bool>& onOk) {
    tsTxt->setMarkup(message);
    onOk_ = onOk;
}

void ConsumeMZenkaView::onButton() {
    hideView();
    onOk_(noTS->checked());
}

// ---- the way

EndLessJinduBar::EndLessJinduBar() {
    WAY.build(this);
    pointMC->setPivot(pointMC->width(), pointMC->height() / 2);
}

EndLessJinduMediator::EndLessJinduMediator() {
    listen(userDataModel->userDataVo(), UserDataEvent::CHANGED_WAVEID, &EndLessJinduMediator::onWave);
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &EndLessJinduMediator::dock);
    listen(view->pointMC, Touch::EVENT, &EndLessJinduMediator::onTouch);
    onWave();
    dock();
}

void EndLessJinduMediator::onWave() {
    const UserDataVo& session = *userDataModel->userDataVo();
    view->setProgress(session.lastWaveId > 0 ? static_cast<double>(session.waveId()) / session.lastWaveId : 0);
}

void EndLessJinduMediator::dock() {
    const ScreenDriver& screen = *ScreenDriver::getInstance();
    view->moveTo(screen.nowWidth() - 30, screen.nowHeight() - 130);
}

void EndLessJinduMediator::onTouch(const Touch& touch) {
    if (touch.phase != Touch::Phase::ENDED) return;
    everywhere->raise(StageMessageEvent::SEND_MESSAGE,
                      "当前进度:第" + std::to_string(userDataModel->userDataVo()->waveId()) + "波");
}

}   // namespace zenka::battle
