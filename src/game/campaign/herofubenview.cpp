#include "game/campaign/herofubenview.h"

#include "game/campaign/heroicdungeonsevent.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/campaign/saodangresultview.h"
#include "game/common/battleresultevent.h"
#include "game/common/gameclock.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/initevent.h"
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/languagemanager.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

namespace {

constexpr const char* DUNGEON_ATLAS = "new_herofuben_gpu";
constexpr Rect CARDS{44, 14, 872, 545};
constexpr float CARD_TOP = 20, CARD_WIDTH = 272;
constexpr Colour OPEN = 0xffd800, CLOSED = 0xaaaaaa;
constexpr float CARD_STAR_PITCH = 74;
constexpr int MOST_STARS = 3;
constexpr int BUYS = 49, SWEEPS = 50;   // VIP benefits

}   // namespace

using namespace layout;

// ---- a card

// clang-format off
const Layout HerofubenItem::LAYOUT{DUNGEON_ATLAS, {
    image("openBackgroundMc", {}).as(&HerofubenItem::open_),
    image("shutBackgroundMc", {}).as(&HerofubenItem::shut_),
    control<MiniLoader>({0, 80}, 272.f, 296.f).as(&HerofubenItem::head_),
    label({5, 19, 261}, {.size = 24, .align = Align::CENTER, .wraps = false, .outline = 1}).as(&HerofubenItem::title_),
    group({18, 78}, {
        image("tiliIconImage", {0, 0, 34, 34}),
        text("-" + std::to_string(HeroicDungeonsModel::physicalNum), {38, 6}, {.outline = 1}),
    }).as(&HerofubenItem::cost_).untouchable(),
    group({22, 358}, {}).as(&HerofubenItem::stars_),
    button("tiaoZhanBtn", {16, 440}).as(&HerofubenItem::fight_).click(&HerofubenItem::onFight),
    button("saoDangBtn", {138, 440}).as(&HerofubenItem::sweep_).click(&HerofubenItem::onSweep),
    clip("mcArrow", {94, 130}).from("base_ui3_gpu").as(&HerofubenItem::arrow_).hidden().untouchable(),
}};
// clang-format on

HerofubenItem::HerofubenItem() { LAYOUT.build(this); }

void HerofubenItem::setData(HeroicDungeonsVO* dungeon) {
    if (data_) unlisten(data_, HeroicDungeonsVO::DATA_CHANGE, &HerofubenItem::refresh);
    data_ = dungeon;
    listen(data_, HeroicDungeonsVO::DATA_CHANGE, &HerofubenItem::refresh);
    refresh();
}

void HerofubenItem::refresh() {
    const HeroInfo* const hero = StaticInfoManager::getInstance()->heroInfoDic[data_->view_hero];
    const LayoutPictures pictures(DUNGEON_ATLAS);
    stars_->removeChildren();
    for (int i = 0; i < MOST_STARS; ++i) {
        const bool bright = i < data_->currentStar;
        FrameClip* const star =
            stars_->addChild(make<FrameClip>(pictures.textures(bright ? "brightBallMc" : "darkBallMc")));
        star->moveTo(CARD_STAR_PITCH * static_cast<float>(i) + (bright ? 2 : 0), bright ? 2 : 0);
        star->playOn(gameClock());
    }
    showArrow(false);
    const std::string name = hero ? hero->hero_name : "";
    const std::string attempts = std::to_string(data_->count) + "/" + std::to_string(data_->totalCount);
    title_->setText(name + (data_->isOpen ? "(" + attempts + ")" : "(未开启)"));
    title_->setColour(data_->isOpen ? OPEN : CLOSED);
    open_->setVisible(data_->isOpen);
    shut_->setVisible(!data_->isOpen);
    cost_->setVisible(data_->isOpen);
    fight_->setVisible(data_->isOpen);
    sweep_->setVisible(data_->isSaoDangOpen);
    fight_->setX(data_->isSaoDangOpen ? 16 : (CARD_WIDTH - fight_->width()) / 2);
    if (data_->isOpen) headIconLoad();
}

void HerofubenItem::headIconLoad() {
    if (!head_->url().empty()) return;
    if (const HeroInfo* const hero = StaticInfoManager::getInstance()->heroInfoDic[data_->view_hero])
        head_->load(imageUrl(hero->pic_mid_id));
}

void HerofubenItem::onFight() {
    if (data_->count < 0) return tell("次数不足");
    raiseUp(HerofubenEvent::FIGHT, *data_);
}

// ---- the screen

void HerofubenView::$createChildren() {
    scroller_ = containerSprite->addChild(make<ZenkaScroller>(CARDS.width, CARDS.height));
    scroller_->moveTo(CARDS.x, CARDS.y);
    scroller_->hScrollEnabled = scroller_->hScrollVisible = true;
    scroller_->vScrollEnabled = false;
    scroller_->setSrc(cards_);
    listen(cards_, Scroller::IN_SIGHT, &HerofubenView::loadPictures);
}

void HerofubenView::showList(const std::vector<Ref<HeroicDungeonsVO>>& dungeons) {
    for (const auto& dungeon : dungeons) {
        HerofubenItem*& card = byPoint_[dungeon->point_id];
        if (!card) {
            card = cards_->addChild(make<HerofubenItem>());
            card->name = "dungeon" + std::to_string(dungeon->point_id);
            card->moveTo(HerofubenItem::PITCH * static_cast<float>(byPoint_.size() - 1), CARD_TOP);
        }
        card->setData(dungeon);
    }
    if (!std::exchange(sought_, true) && !_params.empty()) goToVPage(_params.front().asInt());
    loadPictures();
}

void HerofubenView::goToVPage(int pointId) {
    for (const auto& [point, card] : byPoint_) card->showArrow(point == pointId);
    if (const auto found = byPoint_.find(pointId); found != byPoint_.end())
        scroller_->goTo(-found->second->x(), 0, false);
}

void HerofubenView::loadPictures() {
    constexpr float BEFORE = -100, BEHIND = 900;
    for (const auto& [point, card] : byPoint_)
        if (const float left = card->x() + cards_->x(); BEFORE < left && left < BEHIND) card->headIconLoad();
}

void HerofubenMediator::onResourceLoaded() {
    listen(view, HerofubenEvent::FIGHT, &HerofubenMediator::onFight);
    listen(view, HerofubenEvent::SWEEP, &HerofubenMediator::onSweep);
    listen(everywhere, HeroicDungeonsEvent::HEROIC_DUNGEONS_INITED, &HerofubenMediator::show);
    listen(everywhere, HeroicDungeonsEvent::HERO_SAODANG_DATA, &HerofubenMediator::onSwept);
    listen(everywhere, HeroicDungeonsEvent::HEROIC_EITEMLIST_FULL, &HerofubenMediator::showReward);
    listen(everywhere, HeroicDungeonsEvent::HEROIC_GOTO_INDEX, &HerofubenMediator::goTo);
    listen(everywhere, BattleResultEvent::HEROCROSSWAVE, &HerofubenMediator::onWave);
    listen(everywhere, HuntingGroundEvent::HUNTING_BACK_TO_WORLDMAP, &HerofubenMediator::onBack);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &HerofubenMediator::ask);   // the day's attempts
    ask();
}

void HerofubenMediator::show() {
    view->showList(model->getAllList());
    showReward();
}

void HerofubenMediator::showReward() {
    const Value rewards = std::exchange(model->eItemList, {});
    if (rewards.has() && !rewards.list().empty()) SYS::apps->addChild(make<HeroRewardPanel>(rewards))->showFromRight();
}

void HerofubenMediator::onFight(const HeroicDungeonsVO& dungeon) {
    view->goToVPage();
    if (userModel->userVo()->physicalValue < HeroicDungeonsModel::physicalNum) return tell("体力不足");
    if (dungeon.count > 0) {
        model->currentDungeonsID = dungeon.point_id;
        return huntingPointModel->enterHeroBattle(dungeon.point_id);
    }
    if (const int grade = VipHelp::needVipGrade(BUYS); userModel->userVo()->vip < grade)
        return tell("vip" + std::to_string(grade) + _lang("VIP_LAN_2") + "购买功能");
    model->buyNum(dungeon.point_id, dungeon.buyTiaoZhan_num);
}

void HerofubenMediator::onSweep(const HeroicDungeonsVO& dungeon) {
    if (const int grade = VipHelp::needVipGrade(SWEEPS); userModel->userVo()->vip < grade)
        return tell("vip" + std::to_string(grade) + _lang("VIP_LAN_2") + "扫荡功能");
    if (userModel->userVo()->physicalValue < HeroicDungeonsModel::physicalNum) return tell("体力不足");
    if (dungeon.count > 0) model->heroSaoDang(dungeon.point_id);
    else tell("次数不足");
}

void HerofubenMediator::onSwept() {
    SaoDangResultView* const results =
        SYS::STAGE->addChild(make<SaoDangResultView>(DUNGEON_ATLAS, SaoDangResultList::ITEMS_ONLY));
    listen(results, Display::REMOVED, &HerofubenMediator::onSweepSeen);
    results->showFromRight();
    results->setBattles(model->saoDangVoVet());
}

// Not the stamina: the battle has booked what it took, and by the time the player comes back there may be more again.
void HerofubenMediator::onWave(const Value& reply) {
    lastWave_ = Value::Map();
    for (const char* part : {"soulBattle", "eItemList"})
        if (reply[part].has()) lastWave_.set(part, reply[part]);
    model->book(reply["eItemList"]);
}

void HerofubenMediator::onBack() {
    if (const Value reply = std::exchange(lastWave_, {}); reply.has())
        model->_initReturn(reply, HeroicDungeonsModel::BOOKED);
}

// ---- the reward

// clang-format off
const Layout HeroRewardPanel::LAYOUT{"base_ui2_gpu", {
    text("能量全满奖励", {0, 40, 490}, {.size = 22, .colour = 0xfe7901, .align = Align::CENTER, .outline = 1}),
    group({0, 104}, {}).as(&HeroRewardPanel::cells_),
    button("btnOk", {170, 230}).click(&HeroRewardPanel::onOk),
}};
// clang-format on

HeroRewardPanel::HeroRewardPanel(const Value& rewards) {
    build(LAYOUT);
    addAward(rewards);
}

void HeroRewardPanel::addAward(const Value& rewards) {
    constexpr float GAP = 10;
    for (const Value& reward : rewards.list()) {
        const auto icon = make<ItemIcon>();
        icon->setX((icon->backWidth() + GAP) * static_cast<float>(cells_->children().size()));
        icon->setItem(StaticInfoManager::getInstance()->findBaseItemInfo(reward["itemId"].asText()));
        icon->setItemNum("+" + std::to_string(reward["itemCount"].asInt()));
        cells_->addChild(icon);
    }
    cells_->setX((WIDTH - cells_->width()) / 2);
}

void HerofubenStartCommand::run() {
    FeatureWindows::getInstance()->add<HerofubenView>();
    context->mediate<HerofubenMediator>();
}

}   // namespace zenka
