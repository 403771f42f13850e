// Heroes for souls: the recruit altar's model calls a hero whose souls the player has gathered, and raises one's star.
#pragma once

#include "game/common/myevent.h"
#include "game/remote/basemodel.h"

namespace zenka {

class HeroModel;

struct PubEvent : MyEvent {   // raised everywhere
    static constexpr EventName<> PUB_EXCHANGE_HERO_SUCCESS{"pub_exchange_hero_success"};
    static constexpr EventName<> PUB_UP_STAR_SUCCESS{"pub_up_star_success"};
    static constexpr EventName<> HERO_EXCHANGE_OR_UPGRADE{"Hero_Exchange_or_Upgrade"};   // the souls are paid, too
};

class PubModel : public BaseModel {
public:
    // Whoever asked takes the souls, and gives the star, when he hears of the success.
    void exchangeHero(const std::string& heroId);   // by the static id
    void upStar(int userHeroId);

private:
    void onExchanged(const Value& reply);
    void onStarRaised(const Value& reply);

    Inject<HeroModel> heroModel;
};

} // namespace zenka
