#include "game/recruit/pubmodel.h"

#include "game/player/heromodel.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

void PubModel::exchangeHero(const std::string& heroId) {
    netCall(RemoteList::PUB_EXCHANGE_HERO, bindToTheEnd(&PubModel::onExchanged), {{"heroId", heroId}});
}

void PubModel::onExchanged(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const Value hero = reply["addHero"];
    heroModel->addNewStar(StaticInfoManager::getInstance()->getHeroInfoByHeroId(hero["heroId"].asText()),
                          hero["userHeroId"].asInt(), hero["starLevel"].asNumber());
    heroModel->addSkillToHasSkillList(reply["addSkillList"]);
    everywhere->raise(PubEvent::PUB_EXCHANGE_HERO_SUCCESS);
}

void PubModel::upStar(int userHeroId) {
    netCall(RemoteList::PUB_HERO_UP_STAR, bindToTheEnd(&PubModel::onStarRaised), {{"uHeroId", userHeroId}});
}

void PubModel::onStarRaised(const Value& reply) {
    if (judgeNetCallSuccess(reply)) everywhere->raise(PubEvent::PUB_UP_STAR_SUCCESS);
}

} // namespace zenka
