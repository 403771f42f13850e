#include "game/arena/arenaview.h"

#include "game/arena/arenawindows.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/imageguiderevent.h"
#include "game/common/sys.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/common/zenkaconfig.h"
#include "game/player/heromodel.h"
#include "game/player/imageguidermodel.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* ATLAS = "new_arena_gpu";
constexpr std::size_t PLACES = 5;   // for opponents
constexpr float ACROSS = 180;       // from one to the next
constexpr int PLAY_SYSTEM = 1;      // the arena's

std::vector<Value> byRank(const Value& rows) {
    std::vector<Value> sorted = rows.list();
    std::ranges::stable_sort(sorted, {}, [](const Value& row) { return row["rankId"].asNumber(); });
    return sorted;
}

bool is(const Value& value, int number) { return value.asInt() == number; }

// A line of the log. The rows have numbers for names.
std::string lineOf(const Value& row) {
    const Value &time = row["1"], &rank = row["5"];
    const bool won = is(row["4"], 1), attacked = is(row["7"], 1);
    if (!attacked && !is(row["7"], 2)) return "";
    const std::string player = "<u><a href='event:" + HtmlText::plain(row["2"].asText()) + "' >" +
                               HtmlText::plain(row["3"].asText()) + "</a></u>";
    const std::string result = is(row["6"], 1)
                                   ? std::string(won ? "排名提升至" : "排名降至") + "<font color='#F3C633'>" +
                                         HtmlText::plain(rank.asText()) + "</font>"
                                   : "排名不变";
    const char* const id = attacked ? won ? "arena_log1" : "arena_log2" : won ? "arena_log3" : "arena_log4";
    return _lang(id, {{"time", HtmlText::plain(time.asText())}, {"player", player}, {"result", result}});
}

}   // namespace

std::string portraitOf(const Value& player) {
    const bool isMan = player["img"] == "../role/roleman.png";
    return imageUrl(isMan ? "role/roleman.png" : "role/rolefemale.png");
}

// ---- an opponent

// clang-format off
const Layout ArmyItem::LAYOUT{ATLAS, {
    slice("innerBg", {0, 0, 168, 182}),
    image("redBar2", {10, 6}),
    label({36, 12, 122}, {.size = 20, .colour = 0xfff0c8, .align = Align::CENTER}).as(&ArmyItem::rank_),
    still("heroIconBackMC", {33, 40}),
    control<HeroQualityIcon>({41, 48}).as(&ArmyItem::head_).untouchable(),
    label({0, 137, 168}, {.size = 19, .align = Align::CENTER, .wraps = false}).as(&ArmyItem::name_),
    label({0, 160, 168}, {.size = 15, .colour = 0x9cc0bd, .align = Align::CENTER}).as(&ArmyItem::level_),
}};
// clang-format on

ArmyItem::ArmyItem(const Value& row) : vo(row) {
    LAYOUT.build(this);
    rank_->setText("排名" + row["rankId"].asText());
    head_->changeHeroHead(portraitOf(row));
    name_->setText(row["name"].asText());
    level_->setText("LV " + row["level"].asText());
}

// ---- the log

FightRecord::FightRecord()
    : text_(make<Label>("", TextStyle{.size = 20}).get()), scroller_(addChild(make<ZenkaScroller>(500.f, 144.f))) {
    text_->setLineWidth(480);
    scroller_->setSrc(Ref<Display>(text_));
    show();
}

void FightRecord::addOneRecord(const std::string& markup) {
    recordArray_.push_back(markup + "<br>");
    show();
}

void FightRecord::clear() {
    recordArray_.clear();
    show();
}

void FightRecord::show() {
    std::string all;
    for (const std::string& line : recordArray_) all.insert(0, line);
    text_->setMarkup(all.empty() ? _lang("arena_log_empty") : all);
}

// ---- the window

// clang-format off
const Layout ArenaView::LAYOUT{ATLAS, {
    slice("bgIn", {18, 20, 924, 528}),
    control<MiniLoader>({44, 34}, 122.f, 138.f).as(&ArenaView::myIco),
    label({188, 42, 400}, {.size = 26, .colour = 0xffe0a0}).as(&ArenaView::txtMyRank),
    label({188, 84, 400}, {.size = 20}).as(&ArenaView::txtMyZhanli),
    text("当前奖励：", {188, 120, 100}, {.size = 20}),
    image("jinbiIconImage", {286, 110}),
    label({334, 120, 160}, {.size = 20, .colour = 0xffe9a8}).as(&ArenaView::txtRewardMoney),
    label({188, 153, 400}, {.size = 18, .colour = 0xb8d4d0}).as(&ArenaView::txtLeftTimeReward),
    button("btnRank", {766, 48}).as(&ArenaView::btnRank),
    group({36, 184}, {}).as(&ArenaView::armyList),
    image("historyListBack", {32, 372}),
    control<FightRecord>({50, 386}).as(&ArenaView::record),
    label({586, 405, 140}, {.size = 22, .wraps = false}).as(&ArenaView::txtLeftCount),
    button("addButton", {728, 393}).named("btnAddCount").as(&ArenaView::btnAddCount),
    label({586, 472, 180}, {.size = 20, .colour = 0xffb090, .wraps = false}).as(&ArenaView::txtLeftTimeFight),
    button("btnClear", {766, 454}).as(&ArenaView::btnClearCD),
}};
// clang-format on

int ArenaView::imageGuiderID() const { return ImageGuiderModuleConst::JJC; }

void ArenaView::$createChildren() { build(LAYOUT); }

void ArenaView::setInfo(const Value& entry, const std::string& heroPicture, int fightValue) {
    myIco->load(heroPicture);
    txtMyZhanli->setText("战力：" + std::to_string(fightValue));
    setRank(entry["reward"]["rank"]);
    leftTime_ = entry["reward"]["leftTime"].asInt();
    showTime("领奖剩余时间：");
    setArmyList(entry["enemyList"]);
    setRecord(entry["userArenaLog"]);
}

// A rank that brings nothing leaves what the last one has brought.
void ArenaView::setRank(const Value& rank) {
    txtMyRank->setText("我的排名：" + rank.asText());
    if (const ArenaRewardVO* const reward = StaticInfoManager::getInstance()->getArenaRewardVO(rank.asInt()))
        txtRewardMoney->setText(Paster::parseBigNumber(reward->money));
}

void ArenaView::countDown() {
    if (leftTime_ <= 0) return;
    --leftTime_;
    showTime("距离下一次领奖：");
}

void ArenaView::showTime(const std::string& text) { txtLeftTimeReward->setText(text + Paster::reventTime(leftTime_)); }

void ArenaView::setLeftCount(int count) { txtLeftCount->setText("挑战次数：" + std::to_string(count)); }

void ArenaView::setRest(int seconds) {
    txtLeftTimeFight->setText(seconds > 0 ? "冷却时间：" + Paster::reventTime(seconds) : "冷却时间： --");
}

void ArenaView::setArmyList(const Value& rows) {
    const auto sorted = byRank(rows);
    if (sorted.empty()) return;
    armyList->removeChildren();
    for (std::size_t i = 0; i < std::min(sorted.size(), PLACES); ++i) {
        const auto army = make<ArmyItem>(sorted[i]);
        army->setX(ACROSS * static_cast<float>(i));
        listen(army, ArmyItem::ONMOUSECLICK, &ArenaView::onArmy);
        armyList->addChild(army);
    }
}

void ArenaView::onArmy(const Event& event) { raise(CLICK_ARMY_TO_FIGHT, static_cast<ArmyItem&>(event.source).vo); }

void ArenaView::setRecord(const Value& log) {
    const Value& rows = log["result"];
    if (!rows.has()) return;
    record->clear();
    for (const Value& row : rows.list()) record->addOneRecord(lineOf(row));
}

// ---- its mediator

void ArenaMediator::onResourceLoaded() {
    listen(view, ArenaView::CLICK_ARMY_TO_FIGHT, &ArenaMediator::onArmy);
    listen(view->btnAddCount, GpuReelButton::MOUSE_CLICK, &ArenaMediator::onAddCount);
    listen(view->btnClearCD, GpuReelButton::MOUSE_CLICK, &ArenaMediator::onClearCD);
    listen(view->btnRank, GpuReelButton::MOUSE_CLICK, &ArenaMediator::onRank);
    listen(here, ArenaEvent::ARENA_STATE_CHANGE, &ArenaMediator::onState);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &ArenaMediator::onState);   // a recharge on the way
    listen(here, ArenaEvent::ARENA_GET_DATA_OVER, &ArenaMediator::onFight);
    listen(everywhere, HuntingGroundEvent::END_BATTLE_PVP, &ArenaMediator::onFightOver);
    imageGuiderModel->startGuider(view->imageGuiderID());
    arenaModel->enterArena(bind(&ArenaMediator::onEntered));
}

void ArenaMediator::onEntered(const Value& reply) {
    const auto& heroes = heroModel->starArr();
    const HeroInfo* const first = heroes.empty() ? nullptr : heroes.front()->heroInfo();
    view->setInfo(reply, first ? imageUrl(first->pic_mid_id) : "", heroModel->getDefenceValue());
    timeManager->addSecFun(bind(&ArenaMediator::onSecond));
    onState();
}

// How many challenges are left, whether more can be bought, and how long he has to rest.
void ArenaMediator::onState() {
    view->setLeftCount(arenaModel->leftChanageTime);
    view->btnAddCount->setVisible(arenaModel->canAddCount());
    view->setRest(arenaModel->_tiaozhanLeftTime);
}

void ArenaMediator::onArmy(const Value& row) {
    const int rest = arenaModel->_tiaozhanLeftTime;
    if (arenaModel->leftChanageTime <= 0) return tell(_lang("arena_txt7"));
    if (rest > 0) return tell(_lang("arena_txt6", {{"num", rest}}));
    arenaModel->startArena(row["userId"], PLAY_SYSTEM);
}

void ArenaMediator::onFight(const Value& reply) { everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE_PVP, reply); }

// Only the first replay of a fight changes anything; others come from the result's window, and from the escort.
void ArenaMediator::onFightOver() {
    if (!arenaModel->isFirst) return;
    arenaModel->onFightOver();

    const Value& fight = arenaModel->pvpData;
    const bool won = is(fight["win"], 1);
    view->setRecord(fight["userArenaLog"]);
    if (won) {
        view->setRank(fight["rank"]);
        view->setArmyList(fight["enemyList"]);
    }
    SYS::apps
        ->addChild(make<FightOverView>(won ? "ui.arena.win" : "ui.arena.lost", _lang(won ? "arena_txt2" : "arena_txt3"),
                                       fight["pvpreward"]))
        ->showFromRight();
}

void ArenaMediator::onAddCount() { arenaModel->addChanageTime(bind(&ArenaMediator::onCountAdded)); }
void ArenaMediator::onCountAdded(const Value&) { tell(_lang("arena_txt4")); }

void ArenaMediator::onClearCD() {
    if (arenaModel->_tiaozhanLeftTime <= 0) return tell("无cd可供清除！");
    arenaModel->clearCD({});
}

void ArenaMediator::onRank() { arenaModel->ranking(bind(&ArenaMediator::onRanking)); }

void ArenaMediator::onRanking(const Value& reply) {
    SYS::apps->addChild(make<RankView>(byRank(reply["topInfo"])))->showFromRight();
}

void ArenaStartCommand::run() {
    FeatureWindows::getInstance()->add<ArenaView>([](const Value::List&) {
        PopupManager::getInstance()->showPanel<ArenaView>({.parent = SYS::apps->LAYER_POP, .modal = true});
    });
    context->mediate<ArenaMediator>();
    context->mediate<FightOverMediator>();
    context->get<ArenaModel>();   // the gift centre asks it before anybody has been here
}

}   // namespace zenka
