// A wide life bar near the top of the screen for every boss on the field. It fades when the boss is gone, and those below
// move up.
#pragma once

#include "game/battle/map/monsterdata.h"
#include "runtime/display/image.h"

namespace zenka {
class ItemIcon;
}

namespace zenka::battle {

class MapMonsterVo;

class BossBloodComponentListCell : public Display {
public:
    static constexpr EventName<> MONSTER_DIE{"MonsterDie"};

    explicit BossBloodComponentListCell(MapMonsterVo* monster);
    bool isDie() const { return isDie_; }

    Display* fill = nullptr;
    ItemIcon* icon = nullptr;

private:
    void onHp();
    void onRelease();

    const Ref<MonsterDataVo> monster_;
    const int allHP_;
    bool isDie_ = false;
};

class BossBloodListComponent : public Display {
public:
    BossBloodListComponent() { setTouchable(false); }

    void addBossBlood(MapMonsterVo* monster);
    void removeAll();
    void reSize(float width, float barsEnd);   // where the upper bars end on the right
    const std::vector<Ref<Display>>& cells() const { return cells_->children(); }

private:
    void onDie(const Event& event);
    void onFaded(Display* cell);
    void arrange();

    Display* const cells_ = addChild(make<Display>());
};

}   // namespace zenka::battle
