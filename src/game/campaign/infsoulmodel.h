// Fight souls: each hero's chain of small bonuses, lit one after another with war souls from the endless battle.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/player/herovo.h"

namespace zenka {

class BackpackModel;

struct InfSoulEvent : MyEvent {   // everywhere
    static constexpr EventName<> ADD_FIGHT_SOUL_SUCCESS{"add_fight_soul_success"};
    static constexpr EventName<HeroVo> REMANIE_HERO_SUCCESS{"remanie_hero_success"};   // he has another form now
};

class InfSoulModel : public BaseModel {
public:
    static constexpr const char* FIGHT_SOUL_ITEM = ItemId::BATTLE_SOUL;

    void addFightSoul(int soulLevel, HeroVo* hero);
    void remanieHero(HeroVo* hero);   // asked for by no screen

    Ref<HeroVo> heroVo;   // of the last request, or of the answer that is told just now

private:
    void onAdded(const Ref<HeroVo>& hero, const Value& reply);
    void onRemade(const Value& reply);

    Ref<HeroVo> asked_;   // for him, until the answer comes
    Inject<BackpackModel> backpackModel;
};

}   // namespace zenka
