#include "game/arena/arenawindows.h"

#include "game/arena/arenamodel.h"
#include "game/arena/arenaview.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/paster.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

// ---- the result

namespace {
constexpr float WIDE = 520, HIGH = 400;
constexpr float RANKS_WIDE = 692, RANKS_HIGH = 526, ROW = 143;
}   // namespace

// clang-format off
const Layout FightOverView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {10, 10, WIDE - 20, HIGH - 20}),
    slice("bgIn", {30, 130, WIDE - 60, 170}),
    slice("fullscreenBorderImage", {0, 0, WIDE, HIGH}).untouchable(),
    group({0, 28}, {}).as(&FightOverView::heading_),
    label({50, 150, WIDE - 100}, {.size = 24, .align = Align::CENTER}).as(&FightOverView::txtRest),
    button("btnRec", {90, 315}).as(&FightOverView::btnRec),
    button("btnLeave", {290, 315}).click(&FightOverView::onLeave),
}};
// clang-format on

FightOverView::FightOverView(const char* heading, const std::string& result, const Value& won) {
    build(LAYOUT);
    const auto picture = heading_->addChild(make<Image>(LayoutPictures("base_ui2_gpu").texture(heading)));
    picture->setX((WIDE - picture->width()) / 2);
    std::string text = result;
    if (const int gold = won["money"].asInt()) text += "<br>奖励金币：" + std::to_string(gold);
    if (const int fame = won["reputation"].asInt()) text += "<br>奖励声望：" + std::to_string(fame);
    txtRest->setMarkup(text);
    centre(WIDE, HIGH);
}

// The window stays below the replay, and is there again afterwards.
void FightOverMediator::onWatchAgain() {
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE_PVP, arenaModel->pvpData);
}

// ---- the ranking

// clang-format off
const Layout RankItem::LAYOUT{"new_arena_gpu", {
    image("rankItemBg", {}),
    label({20, 56, 96}, {.size = 24, .align = Align::CENTER, .bold = true}).as(&RankItem::txtRank),
    still("mcRank", {30, 26}).as(&RankItem::mcRank),
    still("heroIconBackMC", {132, 20}),
    control<HeroQualityIcon>({140, 28}).as(&RankItem::ico).untouchable(),
    label({246, 36, 140}, {.size = 20, .wraps = false}).as(&RankItem::txtName),
    label({246, 80, 140}, {.size = 18, .colour = 0xb8d4d0}).as(&RankItem::txtLevel),
    text("奖励：", {400, 37, 70}, {.size = 20, .colour = 0xffe0a0}),
    image("jinbiIconImage", {460, 26}),
    label({510, 37, 100}, {.size = 20}).as(&RankItem::txtRewardMoney),
    image("shengwangIconImage", {460, 74}),
    label({510, 85, 100}, {.size = 20}).as(&RankItem::txtRewardShengwang),
}};

const Layout RankView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {15, 14.5, 662, 497}),
    text("排行榜", {0, 22, RANKS_WIDE}, {.size = 24, .colour = 0xffe0a0, .align = Align::CENTER}),
    group({40, 56}, {}).as(&RankView::list_),
    slice("fullscreenBorderImage", {0, 0, RANKS_WIDE, RANKS_HIGH}).untouchable(),
}};
// clang-format on

RankItem::RankItem(const Value& row) {
    LAYOUT.build(this);
    const int rank = row["rankId"].asInt();
    txtRank->setText(row["rankId"].asText());
    mcRank->setVisible(rank >= 1 && rank <= mcRank->count());
    if (mcRank->visible()) mcRank->setFrame(rank - 1);
    txtRank->setVisible(!mcRank->visible());
    ico->changeHeroHead(portraitOf(row));
    txtName->setText(row["name"].asText());
    txtLevel->setText("LV" + row["level"].asText());
    const ArenaRewardVO* const reward = StaticInfoManager::getInstance()->getArenaRewardVO(rank);
    if (!reward) return;
    txtRewardMoney->setText(Paster::parseBigNumber(reward->money));
    txtRewardShengwang->setText(std::to_string(reward->reputation));
}

RankView::RankView(const Value::List& rows) {
    constexpr float GAP = 8;
    build(LAYOUT);
    const auto all = make<BaseScrollPanel>();
    for (const Value& row : rows)
        all->addChild(make<RankItem>(row))->setY((ROW + GAP) * static_cast<float>(all->children().size() - 1));
    const auto scroller = list_->addChild(make<ZenkaScroller>(611.f, 3 * ROW + 2 * GAP));
    scroller->vPageSize = ROW + GAP;
    scroller->setSrc(all);
    centre(RANKS_WIDE, RANKS_HIGH);
}

}   // namespace zenka
