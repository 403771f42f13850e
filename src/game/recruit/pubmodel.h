// The recruit altar's model: three pools from which heroes are called, each with free calls that come back with time. It
// also calls a hero whose souls the player has gathered, and raises one's star.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

#include <array>

namespace zenka {

class BackpackModel;
class HeroInfo;
class HeroModel;
class RecruitVo;
class TimeManager;

// One thing that a call has brought, as it is revealed.
struct PubShow {
    enum Type { HERO = 1, ITEM, OWNED_HERO };   // the last one comes as souls
    int type = ITEM;
    std::string soulId, heroId;
    int count = 0, starLevel = 0;
};

struct PubCall {
    std::vector<const HeroInfo*> hero;   // new ones
    Value items;                         // the reply's rows for the bag
    int index = 0;                       // the pool
    std::vector<PubShow> shows;
};

struct PubEvent : MyEvent {   // raised everywhere; the middle two on a pool's record
    static constexpr EventName<> PUB_INIT_SUCCESS{"pub_init_success"};
    static constexpr EventName<PubCall> PUB_CALL_HERO_SUCCESS{"pub_call_hero_success"};
    static constexpr EventName<> PUB_UPDATE_CD_TIME{"pub_update_cd_time"};
    static constexpr EventName<> PUB_UPDATE_FREE_COUNT{"pub_update_free_count"};
    static constexpr EventName<> PUB_EXCHANGE_HERO_SUCCESS{"pub_exchange_hero_success"};
    static constexpr EventName<> PUB_UP_STAR_SUCCESS{"pub_up_star_success"};
    static constexpr EventName<std::string> PUB_HERO_RECRUIT_SUCCESS{
        "pub_hero_recruit_success"};                                                     // the first new hero
    static constexpr EventName<> HERO_EXCHANGE_OR_UPGRADE{"Hero_Exchange_or_Upgrade"};   // the souls are paid, too
};

class PubVo : public Object {
public:
    enum Pool { GOLD = 1, EPIC, LEGEND };
    static constexpr int TEN = 9;   // ten calls for the price of nine

    explicit PubVo(int id) : id(id) {}
    void read(const std::string& status);   // "free calls,first,sure in,seconds to the next free one"

    const int id;
    int leftCountFree() const { return leftCountFree_; }
    void setLeftCountFree(int count);
    double cdTime() const { return cdTime_; }
    void setCdTime(double seconds);   // none left: a free call comes, if there is room, and the next one begins
    bool isFull() const;              // of free calls
    int costMoneyOne() const;         // each 0 if the pool is not paid for so
    int costMoneyTen() const { return TEN * costMoneyOne(); }
    int costOmoneyOne() const;
    int costOmoneyTen() const { return TEN * costOmoneyOne(); }

private:
    const RecruitVo* row() const;
    int leftCountFree_ = 0;
    double cdTime_ = 0;
};

class PubModel : public BaseModel {
public:
    static constexpr const char *SHISHI_ITEM = ItemId::PURPLE_INVITATION,
                                *CHUANQI_ITEM = ItemId::GOLDEN_INVITATION;   // their prices are those of a call
    enum Call { FREE = 1, ONE, TEN };

    void init();   // asks how the pools stand
    void callHero(const PubVo& pool, Call call);
    PubVo* pool(int id) const {
        return id >= 1 && id <= 3 ? pools_[static_cast<std::size_t>(id - 1)].get() : nullptr;
    }   // none before

    // Whoever asked takes the souls, and gives the star, when he hears of the success.
    void exchangeHero(const std::string& heroId);   // by the static id
    void upStar(int userHeroId);

private:
    void onPools(const Value& reply);
    void sendFun(int pool, const Value& params);
    void onCalled(int pool, const Value& reply);
    void onExchanged(const Value& reply);
    void onStarRaised(const Value& reply);
    void secondFunc();

    std::array<Ref<PubVo>, 3> pools_;
    Inject<HeroModel> heroModel;
    Inject<BackpackModel> backpackModel;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
