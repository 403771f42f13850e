#include "game/battle/hud/crosswave.h"

#include "game/battle/core/battlemainuievent.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/gameclock.h"
#include "game/common/guiderevent.h"
#include "game/common/stagemessageevent.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/languagemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/layout.h"
#include "runtime/display/motion.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr float BOARD_WIDTH = 490;
constexpr float WITHOUT_HEROES = 276;
constexpr int HEROES_IN_A_ROW = 4;
constexpr float HERO_PITCH = 105, ROW_PITCH = 134;
constexpr float EXP_WIDTH = 84;
constexpr int GUIDE_KNOWS_RESULTS = 15;   // row of the guide; until then each closed panel leads on

const WaveWonView::Kind STAGE{.heroes = true, .gold = "money", .drops = "addPackageList", .emptyDrops = false};
const WaveWonView::Kind HERO_DUNGEON{.heroes = false, .gold = "gmoney", .drops = "pItemList", .emptyDrops = true};

// What stands at the board's foot is measured from there.
Layout layoutOf(float height) {
    // clang-format off
    return {"ui_fight_gpu", {
        control<MouseIntractiveSprite>({}).as(&WaveWonView::backMovie),
        group({std::round((screenWidth() - BOARD_WIDTH) / 2), std::round((screenHeight() - height) / 2 + 20)}, {
            slice("fullscreenRedBackImage", {15.5, 13.5, BOARD_WIDTH - 31, height - 24}),
            image("fightWinRewardBack", {25, height - 190}),
            slice("fullscreenBorderImage", {0, 0, BOARD_WIDTH, height}).untouchable(),
            image("fightWinTitle", {80, -42}),
            group({40, 46}, {}).as(&WaveWonView::heroes),
            text("掉    落", {0, height - 222, BOARD_WIDTH}, {.size = 22, .colour = 0xfe7901, .align = Align::CENTER}),
            group({40, height - 178}, {}).as(&WaveWonView::awards),
            button("btnOk", {170, height - 76}).as(&WaveWonView::btnClose),
        }).as(&WaveWonView::board),
    }};
    // clang-format on
}

const Layout MASK{{slice("popWindowAlphaMaskImage", {})}};

void popIn(Display* thing, double delay) {
    const float across = thing->width() / 2, down = thing->height() / 2;
    thing->setPivot(across, down);
    thing->moveTo(thing->x() + across, thing->y() + down);
    thing->setScale(0);
    gameClock()->tween(thing, 0.25, {toScale(1)}, {.ease = Ease::BACK_OUT, .delay = delay});
}

}   // namespace

CrossHeroItemUI::CrossHeroItemUI() {
    txtInfo = addChild(make<StrokeLabel>(TextStyle{.size = 16, .align = Align::CENTER}, 90.f, 20.f));
    txtInfo->setY(88);
    addChild(make<Quad>(EXP_WIDTH + 2, 8.f, 0x1a1008))->moveTo(2, 110);
    fill_ = addChild(make<Quad>(EXP_WIDTH, 6.f, 0xffc83c));
    fill_->moveTo(3, 111);
    rose_ = addChild(make<StrokeLabel>(TextStyle{.size = 16, .colour = 0xffe26a, .align = Align::CENTER}, 90.f, 20.f));
    rose_->setY(44);   // above his stars
    rose_->setText("升级！");
}

void CrossHeroItemUI::showGain(unsigned gained, const HeroVo& hero, bool rose) {
    txtInfo->setText("EXP +" + std::to_string(gained));
    rose_->setVisible(rose);
    const auto shareOf = [next = static_cast<double>(hero.exp_next_level())](double exp) {
        return next > 0 ? static_cast<float>(std::clamp(exp / next, 0., 1.)) : 1;
    };
    share_ = shareOf(hero.exp);
    fill_->setScaleX(rose ? 0 : shareOf(static_cast<double>(hero.exp) - gained));
}

void CrossHeroItemUI::fill(double delay) {
    gameClock()->tween(fill_, 0.5, {toScaleX(share_)}, {.ease = Ease::QUAD_OUT, .delay = delay});
    if (rose_->visible()) popIn(rose_, delay + 0.3);
}

WaveWonView::WaveWonView(Value reply, const Kind& kind) : data_(std::move(reply)), kind_(kind) {
    const std::size_t shown = kind.heroes ? data_["heroExpList"].list().size() : 0;
    const std::size_t rows = (shown + HEROES_IN_A_ROW - 1) / HEROES_IN_A_ROW;
    layoutOf(WITHOUT_HEROES + ROW_PITCH * static_cast<float>(rows)).build(this);
    MASK.build(backMovie);
    backMovie->children().front()->setWidth(screenWidth());
    backMovie->children().front()->setHeight(screenHeight());
    listen(this, REMOVED, &WaveWonView::onLeaving);
}

CrossWaveUIView::CrossWaveUIView(Value reply) : WaveWonView(std::move(reply), STAGE) {}
HeroCrossWaveUIView::HeroCrossWaveUIView(Value reply) : WaveWonView(std::move(reply), HERO_DUNGEON) {}

void WaveWonView::reInitData(const HeroModel& own) {
    if (kind_.heroes) addHeroes(own);
    const ZenkaConfig& config = *ZenkaConfig::getInstance();
    if (const int exp = data_["addExp"].asInt()) addAward(config.EXP(), exp);
    if (const int gold = data_[kind_.gold].asInt()) addAward(config.MONEY_GOLD(), gold);
    for (const Value& drop : data_[kind_.drops].list()) {
        const int count = drop["itemCount"].asInt();
        const BaseItemInfo* const item = StaticInfoManager::getInstance()->findBaseItemInfo(drop["itemId"].asText());
        if (count || kind_.emptyDrops) addAward(item ? imageUrl(item->item_pic) : "", count);
    }
}

void WaveWonView::arrive() {
    constexpr double HEROES = 0.06, AWARDS = 0.08;   // seconds from one to the next
    setVisible(true);
    popIn(board, 0);
    double delay = 0.2;
    for (const auto& cell : heroes->children()) {
        popIn(cell, delay);
        static_cast<CrossHeroItemUI&>(*cell).fill(delay + 0.2);
        delay += HEROES;
    }
    setCounted(0);
    gameClock()->tween(this, 0.5, {to<&WaveWonView::counted, &WaveWonView::setCounted>(1)},
                       {.ease = Ease::QUAD_OUT, .delay = delay + 0.2});
    for (const auto& cell : awards->children()) popIn(cell, delay += AWARDS);
    btnClose->setVisible(false);
    gameClock()->after(delay + 0.2, bind(&WaveWonView::showButton));
}

void WaveWonView::showButton() {
    btnClose->setVisible(true);
    popIn(btnClose, 0);
}

void WaveWonView::addHeroes(const HeroModel& own) {
    for (const Value& entry : data_["heroExpList"].list()) {
        const HeroVo* const hero = own.getHeroByUserHeroId(entry["userHeroId"].asInt());
        if (!hero) continue;
        const auto place = static_cast<int>(heroes->children().size());
        const auto cell = make<CrossHeroItemUI>();
        cell->changeHeroHead(imageUrl(hero->heroInfo()->icon_id));
        cell->setStarNum(static_cast<int>(hero->star_level()));
        cell->levelLabel->setText("LV" + std::to_string(hero->level));
        cell->showGain(data_["addHeroExp"].asUnsigned(), *hero, entry["rose"].asFlag());
        heroes->addChild(cell)->moveTo(HERO_PITCH * static_cast<float>(place % HEROES_IN_A_ROW),
                                       ROW_PITCH * static_cast<float>(place / HEROES_IN_A_ROW));
    }
}

void WaveWonView::addAward(const std::string& picture, int count) {
    const auto place = static_cast<float>(awards->children().size());
    const auto cell = make<ItemIcon>();
    cell->loadPic(picture);
    cell->setItemNum("+" + std::to_string(count));
    awards->addChild(cell)->setX(place * (cell->backWidth() + 10));
    counts_.push_back(count);
}

void WaveWonView::setCounted(float share) {
    counted_ = share;
    for (std::size_t i = 0; i < counts_.size(); ++i)
        static_cast<ItemIcon&>(*awards->children()[i])
            .setItemNum("+" + numberText(std::ceil(counts_[i] * static_cast<double>(share))));
}

CrossWaveUIMediator::CrossWaveUIMediator() {
    listen(everywhere, BattleMainUIEvent::BEGINBATTLE, &CrossWaveUIMediator::onBegin);
    listen(everywhere, GuiderEvent::ADD_TIP_CLICK, &CrossWaveUIMediator::onTip);
    listen(view->btnClose, GpuReelButton::MOUSE_CLICK, &CrossWaveUIMediator::onButton);
    listen(view->backMovie, MouseIntractiveSprite::ONMOUSECLICK, &CrossWaveUIMediator::onBeside);
    listen(view, Touch::EVENT, &CrossWaveUIMediator::onTouch);
    view->reInitData(*heroModel);
    checkStamina();
    guiderModel->checkGuiderPoint();
    if (GuiderModel::getCurrentGuiderCode() == GuiderModel::PAUSE_GUIDER_CODE) GuiderModel::nextFlag();
}

// Waves that start by themselves end here.
void CrossWaveUIMediator::checkStamina() {
    if (!userDataModel->ifAutoStart() || userDataModel->hasStamina()) return;
    everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("fight_noTili"));
    everywhere->raise(FailureHandlerEvent::FAILURE_SHOW);
}

void CrossWaveUIMediator::onTip() {
    if (GuiderModel::flag() < GUIDE_KNOWS_RESULTS && GuiderModel::checkCurrentGuiderCode("CrossWaveUIView.btnClose"))
        view->addGuiderMc(view->btnClose);
}

// After the button and what lies beside the panel
void CrossWaveUIMediator::onTouch(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED) since_ = view->stage()->clock->now();
}

void CrossWaveUIMediator::closeAfter(double rest) {
    if (view->stage()->clock->now() - since_ >= rest) onOk();
}

void CrossWaveUIMediator::onOk() {
    const bool leaves = userDataModel->outSign();
    const Ref<CrossWaveUIMediator> self = this;   // the view takes it away
    view->dispose();
    if (GuiderModel::flag() < GUIDE_KNOWS_RESULTS) {
        GuiderModel::nextFlag();
        guiderModel->checkGuiderPoint();
    }
    if (leaves) here->raise(BattleToModuleEvent::OUTFROMBATTLEFIELD);
}

}   // namespace zenka::battle
