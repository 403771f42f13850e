#include "game/battle/hud/bossbars.h"

#include "game/battle/map/gamemap.h"
#include "game/battle/map/monster.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/ui/itemicon.h"
#include "game/ui/stretched.h"
#include "runtime/display/motion.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr float BOSS_PITCH = 65, BAR = 487;
constexpr float FILL = BAR - 6;   // full

// clang-format off
const Layout BOSS{"ui_fight_gpu", {
    image("bossBarShadow", {}),
    stretched("barBack", {10, 0, 30, 26}, {86, 56, BAR}),
    stretched("bar1", {4, 0, 4, 20}, {89, 59, FILL}).as(&BossBloodComponentListCell::fill),
    control<ItemIcon>({30, 43, 52, 52}).as(&BossBloodComponentListCell::icon),
}};
// clang-format on

}   // namespace

BossBloodComponentListCell::BossBloodComponentListCell(MapMonsterVo* monster)
    : monster_(monster->monsterVo->monsterDataVo), allHP_(monster_->hpMax()) {
    BOSS.build(this);
    icon->loadPic(imageUrl("monstericon/" + monster->monsterVo->config()->linkName + "_icon.png"));
    listen(monster_, MonsterDataEvent::CHANGED_HP, &BossBloodComponentListCell::onHp);
    listen(monster_, BaseEvent::VOISRELEASE, &BossBloodComponentListCell::onRelease);
    onHp();
}

void BossBloodComponentListCell::onHp() {
    fill->setWidth(allHP_ > 0 ? FILL * static_cast<float>(monster_->hp()) / static_cast<float>(allHP_) : 0);
}

void BossBloodComponentListCell::onRelease() {
    isDie_ = true;
    raise(MONSTER_DIE);
}

// From the middle of the screen it slides to its place.
void BossBloodListComponent::addBossBlood(MapMonsterVo* monster) {
    const auto count = static_cast<float>(cells().size());
    const auto cell = make<BossBloodComponentListCell>(monster);
    cell->moveTo(50, count * BOSS_PITCH + screenHeight() / 2);
    cells_->addChild(cell);
    listen(cell, BossBloodComponentListCell::MONSTER_DIE, &BossBloodListComponent::onDie);
    arrange();
}

void BossBloodListComponent::onDie(const Event& event) {
    auto& cell = static_cast<Display&>(event.source);
    if (!stage()) return cell.dispose();
    cell.setAlpha(1);
    stage()->clock->tween(&cell, 0.5, {toAlpha(0)},
                          {.takeOver = true, .then = bind(&BossBloodListComponent::onFaded, &cell)});
}

void BossBloodListComponent::onFaded(Display* cell) {
    cell->dispose();
    arrange();
}

void BossBloodListComponent::removeAll() {
    while (!cells().empty()) cells().back()->dispose();
}

// Small, and beside the upper bars if there is room, or else below them: the field lies behind it all.
void BossBloodListComponent::reSize(float width, float barsEnd) {
    constexpr float LARGEST = 0.6f, SMALLEST = 0.38f;
    constexpr float LEFT = 80, WIDTH = 543, MIDDLE = 69;   // of what is seen of a bar, in the list's own units
    constexpr float BESIDE = 34, BELOW = 72, GAP = 10;
    const float room = (width - barsEnd - 2 * GAP) / WIDTH;
    const bool beside = room >= SMALLEST;
    const float size = beside ? std::min(room, LARGEST) : LARGEST;
    setScale(size);
    setX((beside ? barsEnd + GAP : (width - WIDTH * size) / 2) - LEFT * size);
    cells_->setY((beside ? BESIDE : BELOW) / size - MIDDLE);
    arrange();
}

// Those that fade stay where they are.
void BossBloodListComponent::arrange() {
    if (!stage()) return;
    for (std::size_t i = 0; i < cells().size(); ++i)
        if (const auto& cell = cells()[i]; !static_cast<const BossBloodComponentListCell&>(*cell).isDie())
            stage()->clock->tween(cell, 0.3, {toY(static_cast<float>(i) * BOSS_PITCH)}, {.takeOver = true});
}

}   // namespace zenka::battle
