/*
 * Shows the endless battle's progress, rankings, rewards and remaining tries, and lets the player
 * start, clear waves at once or buy a try. The main mediator checks each tap against the model's
 * data, sends the request, and redraws the whole screen when a success event arrives. That data
 * can be null until the first answer, so the handlers for taps test it before use. The rankings
 * and the rules are windows laid over the screen, made anew each time they are opened.
 */
#include "game/campaign/endlessmainview.h"

#include "game/campaign/herosoulview.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/itemconsumetype.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/paster.h"
#include "game/spending/jsandas.h"
#include "game/tables/items.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

namespace {

constexpr const char* ATLAS = "ui_up_new_gpu";
constexpr int BLOCK = 5;   // waves; each ends with a boss
constexpr int SHOWN_PLACES = 10;

// Blocks count from 1 and waves from 0: waves 0 to 4 are block 1, and wave 12 is in block 3.
int blockOf(double wave) { return toInt(wave) / BLOCK + 1; }

std::string placeText(const char* period, const Value& place) {
    const int rank = place["rankId"].asInt();
    // Place 10 is still written as a number; from 11 on the text only says that it is outside the
    // first ten.
    return period + (rank <= SHOWN_PLACES ? "排名：第" + std::to_string(rank) + "名" : std::string("排名：10名以外"));
}

std::string rewardText(const Value& place) {
    std::string text = "奖励：金币+" + Paster::parseBigNumber(place["money"].asNumber()) + "   ";
    // The item is named only if there is at least one; otherwise the gold stands alone.
    if (const int count = place["itemCount"].asInt(); count > 0)
        text += StaticInfoManager::getInstance()->itemName(place["itemId"].asText()) + "+" + std::to_string(count);
    return text;
}

}   // namespace

using namespace layout;

// ---- the rankings

EndlessRanklistCell::EndlessRanklistCell(const EndlessRankListCellVo& place) {
    const TextStyle middle{.align = Align::CENTER, .wraps = false, .outline = 1}, amount{.outline = 1};
    std::vector<Part> parts{text(std::to_string(place.rank), {16, 7, 60}, middle),
                            text(place.userName, {96, 7, 160}, middle),
                            text(std::to_string(place.killNum), {266, 7, 100}, middle)};
    constexpr float GOLD = 394, SOULS = 526;
    if (place.jinbi != 0) {
        // Gold without souls moves from 394 to the souls' column at 526, so that a single reward
        // stands in the same place in every row.
        const float x = place.zhanhun != 0 ? GOLD : SOULS;
        parts.push_back(image("jinbiIconImage", {x, -2}));
        parts.push_back(text(Paster::parseBigNumber(place.jinbi) + " ", {x + 48, 7}, amount));
    }
    if (place.zhanhun != 0) {
        parts.push_back(image("soulIconImage", {SOULS, -2}));
        parts.push_back(text(std::to_string(toInt(place.zhanhun)) + " ", {SOULS + 48, 7}, amount));
    }
    Layout(std::move(parts)).build(this);
}

// Nine rows are seen at once.
constexpr float LIST_WIDTH = 640, LIST_HEIGHT = 9 * EndlessRanklistCell::PITCH;
// clang-format off
const Layout EndlessRanklistView::LAYOUT{ATLAS, {
    slice("fullscreenRedBackImage", {10, 10, 680, 523}),
    button("ranklist_btnDay", {40, 30}).as(&EndlessRanklistView::btnDay).click(&EndlessRanklistView::selectDay),
    button("ranklist_btnWeek", {196, 30}).as(&EndlessRanklistView::btnWeek).click(&EndlessRanklistView::selectWeek),
    image("ranklist_titleBar", {30, 84}),
    control<ZenkaScroller>({30, 128}, LIST_WIDTH, LIST_HEIGHT).as(&EndlessRanklistView::listDay),
    control<ZenkaScroller>({30, 128}, LIST_WIDTH, LIST_HEIGHT).as(&EndlessRanklistView::listWeek),
    slice("fullscreenBorderImage", {0, 0, 700, 543}).untouchable(),
}};
// clang-format on

EndlessRanklistView::EndlessRanklistView() {
    build(LAYOUT);
    centre(700, 543);
}

void EndlessRanklistView::show(const Places& day, const Places& week) {
    // Both lists are filled here once; changing between day and week afterwards only shows one and
    // hides the other.
    for (const auto& [list, places] : {std::pair{listDay, &day}, std::pair{listWeek, &week}}) {
        const auto rows = make<List>(EndlessRanklistCell::PITCH);
        for (const auto& place : *places) rows->add(make<EndlessRanklistCell>(place));
        list->vPageSize = EndlessRanklistCell::PITCH;
        list->setSrc(rows);
    }
    selectDay();
}

void EndlessRanklistView::select(bool day) {
    // The button of the list on show is disabled, which marks it and keeps it from being tapped
    // again.
    btnDay->setEnabled(!day);
    btnWeek->setEnabled(day);
    listDay->setVisible(day);
    listWeek->setVisible(!day);
}

EndlessRanklistMediator::EndlessRanklistMediator() {
    // Both rankings have the same shape except for the key under which the reward stands, so that
    // is passed in. The places are copied once, when the window is made, and don't follow later
    // changes in the model.
    const auto places = [](const Value& ranks, const char* reward) {
        EndlessRanklistView::Places all;
        for (const Value& each : ranks.list())
            all.push_back({each["rankId"].asInt(), each["userNickName"].asText(), each["count"].asInt(),
                           each[reward]["money"].asNumber(), each[reward]["itemCount"].asNumber()});
        return all;
    };
    view->show(places(model->rankDayData(), "dayReward"), places(model->rankWeekData(), "hisReward"));
}

// ---- the rules

// clang-format off
const Layout EndlessHelpPanel::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {10, 10, 780, 255}),
    text("1、通过击杀怪物获得战魂和金币奖励，击杀数量越多奖励越丰厚\n"
         "2、进入副本将消耗1次挑战机会，中途可返回小镇提升战斗力后继续挑战\n"
         "3、挑战结束后，玩家需主动领取击杀奖励\n"
         "4、每天0点刷新挑战次数\n"
         "5、每天23：59排行榜结算，次日0：01分开放，此时间段内无法记录结果", {44, 42, 720}, {.size = 20, .lineSpacing = 2}),
    button("btnOk", {325, 192}).click(&EndlessHelpPanel::onOk),
    slice("fullscreenBorderImage", {0, 0, 800, 275}).untouchable(),
}};
// clang-format on

EndlessHelpPanel::EndlessHelpPanel() {
    build(LAYOUT);
    centre(800, 275);
}

// ---- the screen

// clang-format off
const Layout EndlessMainView::LAYOUT{ATLAS, {
    group({18, 18}, {
        image("uiMapBg", {}),
        image("progressBg", {142, 78}).as(&EndlessMainView::spProgressBg),
        image("progressMc", {114, 20}).as(&EndlessMainView::spProgressMc),
        slice("bgIn", {12, 396, 900, 124}),
        button("btnHelp", {30, 404}).as(&EndlessMainView::btnHelp),
        button("btnRanklist", {772, 400}).as(&EndlessMainView::btnRanklist),
        label({104, 420}, {.colour = 0xffe0a0, .outline = 1}).as(&EndlessMainView::txtMyRankDay),
        label({304, 420}, {.outline = 1}).as(&EndlessMainView::txtMyRewardDay),
        label({590, 420}, {.outline = 1}).as(&EndlessMainView::txtKillNum),
        label({104, 468}, {.colour = 0xffe0a0, .outline = 1}).as(&EndlessMainView::txtMyRankWeek),
        label({304, 468}, {.outline = 1}).as(&EndlessMainView::txtMyRewardWeek),
        label({590, 468}, {.outline = 1}).as(&EndlessMainView::txtLeftCount),
        button("btnAddCount", {712, 458}).as(&EndlessMainView::btnAddCount),
        button("btnClearOut", {772, 456}).as(&EndlessMainView::btnClearOut),
        button("btnStart", {690, 304}).as(&EndlessMainView::btnStart),
        button("btnReStart", {690, 304}).as(&EndlessMainView::btnReStart).hidden(),
    }),
}};
// clang-format on

void EndlessMainView::setMyData(const InfFightMyData& data) {
    // Clearing waves at once is offered only below the block of the best wave so far. At wave 7
    // with a best of 12, block 2 is below block 3 and it is allowed; at wave 10 both are in block
    // 3 and it is not. It also takes a try that is left or a battle under way.
    btnClearOut->setEnabled(blockOf(data.curWaveId) < blockOf(data.maxWaveId) &&
                            (data.leftCount > 0 || data.isBattling));
    // The two start buttons share one spot, so exactly one of them is visible. A battle under way
    // can be resumed with no tries left, so only btnStart depends on leftCount.
    btnStart->setVisible(!data.isBattling);
    btnStart->setEnabled(data.leftCount != 0);
    btnReStart->setVisible(data.isBattling);
    txtKillNum->setText("今日杀怪数量：" + numberText(data.killNum));
    txtLeftCount->setText("剩余次数：" + numberText(data.leftCount));
    // Without a reward for the day, the places, the rewards and the marker keep what they showed
    // before.
    if (!data.dayReward.has()) return;

    txtMyRankDay->setText(placeText("今日", data.dayReward));
    txtMyRewardDay->setText(rewardText(data.dayReward));
    if (data.hisReward.has()) {
        txtMyRankWeek->setText(placeText("本周", data.hisReward));
        txtMyRewardWeek->setText(rewardText(data.hisReward));
    }
    const float share = static_cast<float>(data.curWaveId) / InfFightMyData::totalWaveNum;
    // Puts the marker's middle at the reached share of the bar. If the bar at 142 were 400 wide
    // and the marker 40, a quarter of the waves would give 142 + 100 - 20 = 222.
    spProgressMc->setX(spProgressBg->x() + spProgressBg->width() * share - spProgressMc->width() / 2);
}

void EndlessMainMediator::onResourceLoaded() {
    for (GpuReelButton* const button : {view->btnStart, view->btnReStart})
        listen(button, GpuReelButton::MOUSE_CLICK, &EndlessMainMediator::onStart);
    listen(view->btnClearOut, GpuReelButton::MOUSE_CLICK, &EndlessMainMediator::onClearOut);
    listen(view->btnAddCount, GpuReelButton::MOUSE_CLICK, &EndlessMainMediator::onBuy);
    listen(view->btnRanklist, GpuReelButton::MOUSE_CLICK, &EndlessMainMediator::onRanklist);
    listen(view->btnHelp, GpuReelButton::MOUSE_CLICK, &EndlessMainMediator::onHelp);
    markerTap_.emplace(view->spProgressMc, taps::AXIS_15);
    listen(view->spProgressMc, Touch::EVENT, &EndlessMainMediator::onMarker);

    listen(everywhere, InfFightEvent::GET_DATA_SUCESS, &EndlessMainMediator::show);
    listen(everywhere, InfFightEvent::ADD_ENDLESS_SUCCESS, &EndlessMainMediator::show);
    listen(everywhere, InfFightEvent::CLEAR_OUT_SUCCESS, &EndlessMainMediator::onClearedOut);
    // A battle changes the figures, so they are asked for again on the way back.
    listen(everywhere, HuntingGroundEvent::HUNTING_BACK_TO_WORLDMAP, &EndlessMainMediator::ask);
    // Asked only after the listeners are in place, so that even an immediate answer is heard.
    ask();
}

// Takes myData for granted, so it may be called only once an answer has arrived, as the success
// events ensure.
void EndlessMainMediator::show() { view->setMyData(*model->myData()); }

void EndlessMainMediator::onMarker(const Touch& touch) {
    // Waves count from 0 in the data and from 1 for the player.
    if (markerTap_->follow(touch) && model->myData())
        tell("当前进度:第" + numberText(model->myData()->curWaveId + 1) + "波");
}

// Shared by starting and clearing. A battle under way may go on without a try left; missing data
// refuses silently, while a lack of tries is told to the player.
bool EndlessMainMediator::mayRun() {
    const InfFightMyData* const data = model->myData();
    if (!data) return false;
    if (data->isBattling || data->leftCount > 0) return true;
    tell("剩余挑战次数不足!");
    return false;
}

void EndlessMainMediator::onStart() {
    if (mayRun()) huntingPointModel->enterEndless();
}

void EndlessMainMediator::onClearOut() {
    if (!mayRun()) return;
    // Kept before the request, because the answer moves curWaveId on and onClearedOut needs to
    // know where the clearing began.
    firstBlock_ = blockOf(model->myData()->curWaveId);
    // Stays off until the answer, so that a second tap sends no second request; setMyData then
    // decides on it afresh.
    view->btnClearOut->setEnabled(false);
    model->clearOut();
}

void EndlessMainMediator::onClearedOut() {
    show();
    // Both ends are included: from wave 7 to wave 15 the messages cover blocks 2, 3 and 4. Blocks
    // with no boss row or no text for it are passed over.
    for (int block = firstBlock_; block <= blockOf(model->myData()->curWaveId); ++block) {
        const EndlessConfigVO* const boss = StaticInfoManager::getInstance()->getEndlessBossConfigVO(block);
        if (boss && !boss->prop.empty()) tell("通过关卡" + boss->prop);
    }
}

// Holders of the platform's badge see a lower price; the server knows of it.
void EndlessMainMediator::onBuy() {
    const InfFightMyData* const data = model->myData();
    if (!data) return;
    const AlertAnswers understood{.labels = {"确定"}};
    // A new try can be bought only when none is left. After that, a nextBuyCount of -1 means that
    // the limit is reached; in the remaining case the player is asked to confirm the price.
    if (data->leftCount > 0) return void(AlertModule::getInstance()->showAlert("还有未使用完的挑战次数。", understood));
    if (data->nextBuyCount == -1) return void(AlertModule::getInstance()->showAlert("超过购买次数限制。", understood));
    AlertModule::getInstance()->showAlert("花费" + std::to_string(price()) + "元宝增加一次挑战次数",
                                          {.labels = {"确定", "取消"}, .onOk = bind(&EndlessMainMediator::buy)});
}

// To the nearest ingot; the battle's own panels leave the fraction out.
int EndlessMainMediator::price() const {
    constexpr double FOR_HOLDERS = 0.8;
    const double listed = model->myData()->nextBuyOmoney;
    // A listed price of 27 becomes 21.6 for holders and is shown as 22; others see 27.
    return toInt(std::round(userModel->userVo()->isGlint > 0 ? listed * FOR_HOLDERS : listed));
}

void EndlessMainMediator::buy() {
    constexpr int GAME = 1, PREMIUM = 3;   // where it is bought, and with what
    // The price is worked out again here, as the data may have changed while the question was
    // open. If the player has too little, the page is given the price and nothing is bought.
    if (price() > userModel->userVo()->userZMenoy) return page->AsToJsDeltaFun(price());
    const InfFightMyData& data = *model->myData();
    // Sends the listed price and not the reduced one, since the server takes the reduction off
    // itself; sending price() would reduce it twice.
    page->CousumerItemFun(
        GAME, ItemConsumeType::addEndlessCount, toInt(data.nextBuyOmoney),
        {{"userId", userModel->userVo()->userId}, {"moneyType", PREMIUM}, {"nextBuyCount", data.nextBuyCount}},
        model->onBought());
}

void EndlessMainMediator::onRanklist() { view->addChild(make<EndlessRanklistView>())->showFromRight(); }
void EndlessMainMediator::onHelp() { view->addChild(make<EndlessHelpPanel>())->showFromRight(); }

void EndlessFubenStartCommand::run() {
    FeatureWindows::getInstance()->add<EndlessMainView>();
    HeroPages::getInstance()->add<HeroSoulView>(HeroPages::SOUL);   // what its souls are good for
    context->mediate<HeroSoulMediator>();
    context->mediate<EndlessMainMediator>();
    // Set up here although its view appears only when the rankings button is tapped.
    context->mediate<EndlessRanklistMediator>();
}

}   // namespace zenka
