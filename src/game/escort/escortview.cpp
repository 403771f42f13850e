#include "game/escort/escortview.h"

#include "game/common/huntinggroundevent.h"
#include "game/common/initevent.h"
#include "game/common/timemanager.h"
#include "game/escort/chooseteamview.h"
#include "game/escort/timechange.h"
#include "game/escort/worshipview.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/screendriver.h"
#include "game/ui/strokelabel.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int LANES = 3;
constexpr float LANE[LANES] = {0, 160, 80}, WITHIN = 80;   // one after the other: above, below, in the middle
constexpr TextStyle COUNTS{.size = 20, .outline = 1}, TIME{.size = 20, .align = Align::CENTER, .outline = 1};

std::string titled(const std::string& title, const std::string& text) {
    return HtmlText::format(title, HtmlText::Glod, 24) + "<br>" + text;
}
std::string countDown(int seconds) { return TimeChange::mainTime(seconds, ":", false); }

}   // namespace

// clang-format off
const Layout EscortUI::LAYOUT{"new_escort_gpu", {
    image("bg1", {18, 18}),
    group({30, 100}, {}).as(&EscortUI::moveBox),
    label({40, 30, 320}, COUNTS).as(&EscortUI::txtLeftRobCounts).untouchable(),
    label({40, 58, 320}, COUNTS).as(&EscortUI::txtLeftProtectCounts).untouchable(),
    button("btnWorshipDragon", {36, 476}).as(&EscortUI::btnWorship),
    button("btnCallDragon", {200, 476}).as(&EscortUI::btnCallDragon),
    control<StrokeLabel>({200, 520}, TextStyle{.size = 18, .align = Align::CENTER}, 170, 24)   // below its words
        .as(&EscortUI::txtCallDragonCountDown).untouchable(),
    button("btnStart", {385, 472}).as(&EscortUI::btnStart),
    label({590, 496, 90}, TIME).as(&EscortUI::txtCountDown),
    button("btnSpeedUp", {682, 480}).hidden().as(&EscortUI::btnSpeedUp),
    button("btnRefresh", {812, 480}).as(&EscortUI::btnRefresh),
}};
// clang-format on

EscortUI::EscortUI() { LAYOUT.build(this); }

// ---- The road

void EscortView::$createChildren() { ui = containerSprite->addChild(make<EscortUI>()); }

void EscortView::addTakeBibleTeam(const EscortTeam& team) {
    BigMove* const dragon =
        ui->moveBox->addChild(make<BigMove>(team, static_cast<float>(ScreenDriver::getInstance()->nowWidth())));
    dragon->setY(LANE[lane_] + std::floor(std::uniform_real_distribution<float>(0, WITHIN)(chance_)));
    lane_ = (lane_ + 1) % LANES;
    listen(dragon, BigMove::MOVE_END, &EscortView::onArrived);
    listen(dragon, BigMove::ROB, &EscortView::onRob);
    if (team.isMainPlayer) listen(dragon, BigMove::DOWN_TIME, &EscortView::onDownTime);
}

void EscortView::changeLayel() {
    auto dragons = ui->moveBox->children();
    std::ranges::stable_sort(dragons, {}, [](const auto& dragon) { return dragon->y(); });
    for (const auto& dragon : dragons) ui->moveBox->addChild(dragon);
}

void EscortView::changeLastTime(int seconds) {
    ui->txtCountDown->setText(seconds > 0 ? countDown(seconds) : "");
    ui->btnSpeedUp->setVisible(seconds > 0);
}

void EscortView::onArrived(const Event& event) {
    auto& dragon = dynamic_cast<BigMove&>(event.source);
    const bool own = dragon.team().isMainPlayer;
    dragon.dispose();
    if (!own) return;
    changeLastTime(0);
    raise(OWN_ARRIVED);
}

void EscortView::onDownTime(int seconds, const Event&) { changeLastTime(seconds); }
void EscortView::onRob(const Event& event) { raise(ROB, dynamic_cast<BigMove&>(event.source).team()); }

// ---- What happens there

void EscortMediator::onResourceLoaded() {
    listen(view->ui->btnStart, GpuReelButton::MOUSE_CLICK, &EscortMediator::onStart);
    listen(view->ui->btnRefresh, GpuReelButton::MOUSE_CLICK, &EscortMediator::onRefresh);
    listen(view->ui->btnSpeedUp, GpuReelButton::MOUSE_CLICK, &EscortMediator::onSpeedUp);
    listen(view->ui->btnCallDragon, GpuReelButton::MOUSE_CLICK, &EscortMediator::onCall);
    listen(view->ui->btnWorship, GpuReelButton::MOUSE_CLICK, &EscortMediator::onWorship);
    listen(view, EscortView::OWN_ARRIVED, &EscortMediator::onOwnArrived);
    listen(view, EscortView::ROB, &EscortMediator::onRob);

    listen(everywhere, TakeBibleEvent::OPEN_TAKE_BIBLE_ROAD, &EscortMediator::onOpened);
    listen(everywhere, TakeBibleEvent::START_ESCORT, &EscortMediator::render);
    listen(everywhere, TakeBibleEvent::ROAD_REFRESHED, &EscortMediator::render);
    listen(everywhere, TakeBibleEvent::TAKE_BIBLE_AWARD_BACK, &EscortMediator::onAward);
    listen(everywhere, TakeBibleEvent::ROB_SOMEBODY_SUCCESS, &EscortMediator::onRobbed);
    listen(everywhere, TakeBibleEvent::SUPER_CALL_DATA_BACK, &EscortMediator::onCalled);
    listen(everywhere, HuntingGroundEvent::END_BATTLE_PVP, &EscortMediator::onFightOver);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &EscortMediator::ask);   // the day's counts
    ask();
}

void EscortMediator::ask() { model->get_take_bible_road_info(); }

void EscortMediator::onDispose() {
    everywhere->raise(TakeBibleEvent::ENTER_TAKE_BIBLE_ON_ROAD);
    UltimateEditionBaseMediator::onDispose();
}

void EscortMediator::onOpened() {
    render();
    timeManager->addSecFun(bind(&EscortMediator::onSecond));
    model->request_take_bible_award();
}

void EscortMediator::onSecond() {
    showCounts();
    showCall();
}

void EscortMediator::showCounts() {
    const int rest = model->robCDTime();
    view->ui->txtLeftRobCounts->setText(rest > 0 ? "下次拦截时间：" + countDown(rest)
                                                 : "今日剩余拦截" + std::to_string(model->canRobTimes) + "次");
    view->ui->txtLeftProtectCounts->setText("今日剩余夺宝" + std::to_string(model->protectTimes) + "次");
    view->ui->btnStart->setEnabled(model->protectTimes > 0 && !model->ownTeam());
}

void EscortMediator::showCall() {
    const int flies = model->superCallCDTime();
    view->ui->txtCallDragonCountDown->setText(flies > 0 ? countDown(flies) : "");
    view->ui->btnCallDragon->setEnabled(flies == 0);
}

void EscortMediator::render() {
    onSecond();
    view->moveBoxReset();
    for (const EscortTeam& team : model->bibleOnRoadData()) view->addTakeBibleTeam(team);
    view->changeLayel();
    const EscortTeam* const own = model->ownTeam();
    view->changeLastTime(own ? toInt(own->arrivalTime - own->mainTime) : 0);
}

void EscortMediator::onStart() { FeatureWindows::getInstance()->open<ChooseTeamView>(); }
void EscortMediator::onRefresh() { model->refresh_take_bible_on_road_data(); }
void EscortMediator::onSpeedUp() { model->accelerate_take_bible(); }
void EscortMediator::onWorship() { FeatureWindows::getInstance()->open<WorshipView>(); }

void EscortMediator::onCall() {
    const BaseItemInfo* const drum =
        StaticInfoManager::getInstance()->getBaseItemInfo(TakeBibleModel::CALL_JULONG_ITEM_ID);
    AlertModule::getInstance()->showAlert(
        titled(_lang("item_conusmer_tile18"), _lang("bible_super_call_dragon", {{"num", drum->z_price}})),
        {.labels = {"确定", "取消"}, .onOk = bind(&EscortMediator::onCallAgreed)});
}
void EscortMediator::onCallAgreed() { model->super_call_request(); }

void EscortMediator::onCalled(int gold, int fame) {
    showCall();
    tell(_lang("bible_super_call_data_back", {{"awardCoin", gold}, {"awardFame", fame}}));
}

// The own one

void EscortMediator::onOwnArrived() { model->accelerate_take_bible_request(); }

void EscortMediator::onAward() {
    render();
    const auto& award = model->takeBibleAwardData;
    std::string robbers;
    for (const auto& loss : award.robInfoList)
        robbers += _lang(
            "bible_take_bible_award_rob_info",
            {{"robname", HtmlText::plain(loss.robName)}, {"lostCoin", loss.loseGold}, {"lostFame", loss.loseFame}});
    const std::string text =
        _lang(robbers.empty() ? "bible_take_bible_award_string_no_rob" : "bible_take_bible_award_string",
              {{"name", award.escortName},
               {"robString", robbers},
               {"awardCoin", award.awardCoin},
               {"awardFame", award.awardFame}});
    AlertModule::getInstance()->showAlert(titled("恭喜完成夺宝", text), {.labels = {"确定"}});
}

// Others

void EscortMediator::onRob(const EscortTeam& team) {
    if (model->canRobTimes <= 0) return tell("您的拦截次数用完啦，请明天再拦截吧亲");
    if (model->robCDTime() > 0) return tell("拦截CD暂未冷却");
    if (team.protectId != 0 && team.protectId == userModel->userVo()->userId) return tell("您正在守护该好友");
    if (team.beRobTimes >= EscortTeam::totalCanRobTimes) return tell("放过他吧，他的神龙已经被抢光了");
    victim_ = team;
    std::string text =
        _lang("bible_rob_somebody_alert", {{"name", HtmlText::plain(team.showName)},
                                           {"escort", _lang(TakeBibleConfig::grade(team.protection).name)},
                                           {"gold", team.robCoin},
                                           {"fame", team.robFame}});
    if (!team.protectNickname.empty())
        text += _lang("bible_rob_somebody_guard", {{"name", HtmlText::plain(team.protectNickname)}});
    AlertModule::getInstance()->showAlert(text,
                                          {.labels = {"确认", "取消"}, .onOk = bind(&EscortMediator::onRobAgreed)});
}
void EscortMediator::onRobAgreed() { model->rob_somebody_on_road(victim_); }

void EscortMediator::onRobbed(const Value& fight) {
    isFighting_ = true;
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE_PVP, fight);
    render();
}

void EscortMediator::onFightOver() {
    if (!std::exchange(isFighting_, false) || !model->robAwardData) return;   // somebody else's fight
    const auto& award = *model->robAwardData;
    const std::string kind = award.isWin ? "award" : "lost";
    const std::string text =
        _lang("bible_rob_somebody_" + kind + "_string", {{"name", HtmlText::plain(award.robedName)},
                                                         {"biblename", award.escortName},
                                                         {"awardcoin", award.awardCoin},
                                                         {"awardfame", award.awardFame}});
    AlertModule::getInstance()->showAlert(titled(_lang("bible_rob_somebody_" + kind + "_title"), text),
                                          {.labels = {"确定"}});
}

void EscortStartCommand::run() {
    FeatureWindows::getInstance()->add<EscortView>();
    FeatureWindows::getInstance()->add<ChooseTeamView>(
        [](const Value::List&) { PopupManager::getInstance()->showPanel<ChooseTeamView>({.modal = true}); });
    FeatureWindows::getInstance()->add<WorshipView>();
    FeatureWindows::getInstance()->add<SelectFriendView>();
    context->mediate<EscortMediator>();
    context->mediate<ChooseTeamMediator>();
    context->mediate<SelectFriendViewMediator>();
    context->mediate<WorshipMediator>();
}

}   // namespace zenka
