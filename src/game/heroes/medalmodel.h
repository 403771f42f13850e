// Medals make a hero stronger for good. There are five kinds, one for each primary attribute, in six stages of a few
// medals each; the first medal of a stage is worth the most.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/player/herobonus.h"

namespace zenka {

class BackpackModel;

struct MedalEvent : MyEvent {   // raised everywhere
    static constexpr EventName<const MedalStaticVo&, int> UPDATA_MEDAL{
        "updataMedal"};                                     // one of this stage is lit: what it is worth
    static constexpr EventName<> MEDAL_REST{"MedalRest"};   // the window has shown it
};

struct MedalItemVo {   // what a medal costs
    std::string itemID;
    int itemNum;
};

class MedalModel : public BaseModel, public IMedalBonus {
public:
    static constexpr int TYPES = HeroVo::MEDAL_TYPES;
    static std::string nameOf(int type);   // "力量"

    MedalModel();   // the tables have to be there

    const std::vector<const MedalStaticVo*>& stages(int type) const {
        return stages_[static_cast<std::size_t>(type - 1)];
    }
    static std::vector<MedalItemVo> itemsOf(const MedalStaticVo& stage);
    static int valueOf(const MedalStaticVo& stage, int medal);   // the n-th one, from 0
    static int litOf(const MedalStaticVo& stage, const HeroVo::Medals& medals);
    int getMedalTypeValue(int type, const HeroVo::Medals& medals) const override;

    void getOpenMedal(HeroVo* hero, const MedalStaticVo* stage);   // lights the next one

private:
    void onLit(HeroVo* hero, const MedalStaticVo* stage, const Value& reply);

    std::array<std::vector<const MedalStaticVo*>, TYPES> stages_;
    bool isSending = false;

    Inject<BackpackModel> bagModel;
};

}   // namespace zenka
