#include "game/battle/hud/unitmsgbar.h"

#include "game/battle/map/gamemap.h"
#include "game/battle/map/monster.h"
#include "game/common/zenkaconfig.h"
#include "game/ui/layout.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr float ICON = 30;
const TextStyle UNIT_TEXT{.size = 18};

// clang-format off
const Layout UNIT{{
    slice("jinbiListBackImage", {0, 0, 330}),
    label({16, 8, 120}, UNIT_TEXT).as(&UnitMsgBar::txt_name),
    text("生命", {140, 8, 50}, UNIT_TEXT),
    label({186, 8, 130}, UNIT_TEXT).as(&UnitMsgBar::hptext),
    text("物防", {16, 30, 50}, UNIT_TEXT),
    label({62, 30, 70}, UNIT_TEXT).as(&UnitMsgBar::deftext),
    text("速度", {140, 30, 50}, UNIT_TEXT),
    label({186, 30, 100}, UNIT_TEXT).as(&UnitMsgBar::speedtext),
    group({16, 60}, {}).as(&UnitMsgBar::buffs),
}};
// clang-format on

}   // namespace

BuffIconCell::BuffIconCell(MonsterStateDataVo* state) : icon_(addChild(make<MiniLoader>(ICON, ICON))) {
    setState(state);
}

void BuffIconCell::setState(MonsterStateDataVo* state) {
    if (!state) return dispose();
    if (state == state_.get()) return;
    state_ = state;
    icon_->load(imageUrl("bufficon/" + state->buffVO->linkName + "_icon.png"));
}

UnitMsgBar::UnitMsgBar() { UNIT.build(this); }

void UnitMsgBar::showTargetMsg(MapTargetVo* target) {
    setVisible(true);
    auto* const monster = dynamic_cast<MapMonsterVo*>(target);
    if (!monster || !monster->monsterVo) return;

    follow(monster->monsterVo->monsterDataVo);
    txt_name->setText(monster_->configData()->monsterName);
    hptext->setText(std::to_string(monster_->hpMax()));
    deftext->setText(std::to_string(monster_->def_phy));
    speedtext->setText(numberText(std::round(monster_->speed * 10) / 10));
}

void UnitMsgBar::reset() {
    setVisible(false);
    follow(nullptr);
}

void UnitMsgBar::follow(MonsterDataVo* monster) {
    if (monster_) {
        unlisten(monster_, MonsterDataEvent::ADD_STATE, &UnitMsgBar::showBuffs);
        unlisten(monster_, MonsterDataEvent::REMOVE_STATE, &UnitMsgBar::showBuffs);
        unlisten(monster_, BaseEvent::VOISRELEASE, &UnitMsgBar::reset);
    }
    monster_ = monster;
    if (!monster_) return;
    listen(monster_, MonsterDataEvent::ADD_STATE, &UnitMsgBar::showBuffs);
    listen(monster_, MonsterDataEvent::REMOVE_STATE, &UnitMsgBar::showBuffs);
    listen(monster_, BaseEvent::VOISRELEASE, &UnitMsgBar::reset);
    showBuffs();
}

void UnitMsgBar::showBuffs() {
    constexpr float GAP = 5;
    std::size_t count = 0;
    for (const auto& [id, state] : monster_->stateMap()) {
        if (count < buffs->children().size()) static_cast<BuffIconCell&>(*buffs->children()[count]).setState(state);
        else buffs->addChild(make<BuffIconCell>(state.get()))->setX(static_cast<float>(count) * (ICON + GAP));
        ++count;
    }
    while (buffs->children().size() > count) buffs->children().back()->dispose();
}

}   // namespace zenka::battle
