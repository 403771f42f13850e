// The starlight pool trains a hero's primary attributes, for gold or for training stones. The server draws what is gained.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/player/herovo.h"

namespace zenka {

class BuildModel;
class ItemConusmerModel;

struct StarlightEvent : MyEvent {   // raised everywhere
    // Who was trained, the server's reply with what each attribute has gained, and whether it was a lucky one
    static constexpr EventName<HeroVo&, Value, bool> TRAIN_SUCCESS{"train_success"};
};

class StarlightModel : public BaseModel {
public:
    static constexpr const char* STONE_ID = ItemId::TRAINING_STONE;
    static constexpr const char* ATTRIBUTES[] = {"strength", "agile", "wisdom", "brave", "physique"};   // in replies

    StarlightModel();

    void trainMoney(HeroVo* hero);
    void trainAdvanve(HeroVo* hero, int stones);   // or ingots in their place

private:
    Value params(const HeroVo& hero) const;   // nothing without a pool
    void sendAdvance(const Value& params);
    void trainMoneyOver(const Value& reply);
    void trainAdvanveOver(const Value& reply);
    void gain(const Value& reply, int activity);

    Ref<HeroVo> curHero;   // who is being trained

    Inject<BuildModel> buildModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
