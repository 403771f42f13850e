#include "game/campaign/infsoulmodel.h"

#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

void InfSoulModel::addFightSoul(int soulLevel, HeroVo* hero) {
    if (asked_ == hero) return;   // he taps faster than the server answers
    heroVo = asked_ = hero;
    netCall(RemoteList::ADD_FIGHT_SOUL, bindToTheEnd(&InfSoulModel::onAdded, hero),
            {{"soulLevel", soulLevel}, {"userHeroId", hero->userHeroId}}, {.ifModal = false});
}

// Nobody waits for it: another hero may have been asked for meanwhile.
void InfSoulModel::onAdded(const Ref<HeroVo>& hero, const Value& reply) {
    if (asked_ == hero) asked_ = nullptr;
    if (!judgeNetCallSuccess(reply)) return;
    heroVo = hero;
    if (const int cost = reply["costSoulCount"].asInt(); cost > 0)
        backpackModel->updateItemCountById(FIGHT_SOUL_ITEM, -cost);
    if (const int level = reply["soulLevel"].asInt(); level != 0)
        if (const auto soul = StaticInfoManager::getInstance()->getSoulInfoById(level)) hero->heroFightSoulInfo = soul;
    everywhere->raise(InfSoulEvent::ADD_FIGHT_SOUL_SUCCESS);
    everywhere->raise(UserMEvent::UPDATA_FIGHT_VALUE);
}

void InfSoulModel::remanieHero(HeroVo* hero) {
    heroVo = hero;
    netCall(RemoteList::REMANIE_HERO, bindToTheEnd(&InfSoulModel::onRemade),
            {{"heroId", hero->hero_id()}, {"userHeroId", hero->userHeroId}});
}

void InfSoulModel::onRemade(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const Value &blue = reply["blueSoul"], &purple = reply["purpleSoul"], &gold = reply["goldSoul"];
    if (blue.has() && purple.has() && gold.has()) userModel->updateStarSoul(blue.asInt(), purple.asInt(), gold.asInt());
    if (const int form = reply["heroId"].asInt()) heroVo->setHeroId(form);
    everywhere->raise(InfSoulEvent::REMANIE_HERO_SUCCESS, *heroVo);
    everywhere->raise(UserMEvent::UPDATA_FIGHT_VALUE);
}

}   // namespace zenka
