#include "game/heroes/starlightmodel.h"

#include "game/common/activityevent.h"
#include "game/common/itemconsumetype.h"
#include "game/heroes/formationevents.h"
#include "game/spending/itemconusmermodel.h"
#include "game/town/buildmodel.h"

namespace zenka {

namespace {
constexpr int TRAINED = 13, TRAINED_WITH_STONES = 14;   // activities
}

StarlightModel::StarlightModel() {
    paidReplies->answer(ItemConsumeType::trainHeroProperty, bind(&StarlightModel::trainAdvanveOver));
}

Value StarlightModel::params(const HeroVo& hero) const {
    const BuildVo* const pool = buildModel->getBuildVo(BuildVo::STARLIGHT_POOL);
    return pool ? Value{{"userBuildingId", pool->userBuildingId}, {"userHeroId", hero.userHeroId}} : Value();
}

void StarlightModel::trainMoney(HeroVo* hero) {
    const Value asked = params(*hero);
    if (!asked.has()) return;
    curHero = hero;
    netCall(RemoteList::SYS_STARLIGHT_MONEY_TRAIN, bindToTheEnd(&StarlightModel::trainMoneyOver), asked);
}

void StarlightModel::trainAdvanve(HeroVo* hero, int stones) {
    const Value asked = params(*hero);
    if (!asked.has()) return;
    curHero = hero;
    useIngot(STONE_ID, ItemConsumeType::trainHeroProperty, asked, bind(&StarlightModel::sendAdvance), stones);
}

void StarlightModel::sendAdvance(const Value& params) {
    netCall(RemoteList::SYS_STARLIGHT_ADVANCE_TRAIN, bindToTheEnd(&StarlightModel::trainAdvanveOver), params);
}

void StarlightModel::trainMoneyOver(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    updateAsset(-reply["needMoney"].asInt());
    gain(reply, TRAINED);
}

void StarlightModel::trainAdvanveOver(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    takePayment(reply);
    gain(reply, TRAINED_WITH_STONES);
}

void StarlightModel::gain(const Value& reply, int activity) {
    if (!curHero) return;
    for (std::size_t i = 0; i < curHero->addPoint.size(); ++i) curHero->addPoint[i] += reply[ATTRIBUTES[i]].asInt();
    everywhere->raise(StarlightEvent::TRAIN_SUCCESS, *curHero, reply, reply["isCrit"] == 1);
    everywhere->raise(FormationHandlerEvent::HERO_POOL_HERO_UPDATE);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, activity, 1);
}

}   // namespace zenka
