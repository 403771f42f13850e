/*
 * Works out what a hero's medals are worth and lights the next one. The rows of each kind are
 * fetched once, in the constructor; price, value and lit count are then derived from a row and the
 * hero's own counts. Lighting is a round trip: getOpenMedal asks the server, and onLit books the
 * medal and its price only after a yes, then tells the views.
 */
#include "game/heroes/medalmodel.h"

#include "game/player/backpackmodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

std::string MedalModel::nameOf(int type) { return _lang("medal_txtQualityName" + std::to_string(type)); }

MedalModel::MedalModel() {
    for (int type = 1; type <= TYPES; ++type)
        stages_[static_cast<std::size_t>(type - 1)] = StaticInfoManager::getInstance()->getMedalStaticDataByType(type);
}

std::vector<MedalItemVo> MedalModel::itemsOf(const MedalStaticVo& stage) {
    const auto ids = splitList(stage.item_id), counts = splitList(stage.item_count);
    std::vector<MedalItemVo> items;
    for (std::size_t i = 0; i < std::min(ids.size(), counts.size()); ++i)
        items.push_back({ids[i], toInt(readNumber(counts[i]))});
    return items;
}

// Falls by a fixed step: with init_value 50 and decrease_value 5, medal 0 gives 50 and medal 2
// gives 40.
int MedalModel::valueOf(const MedalStaticVo& stage, int medal) {
    return stage.init_value - medal * stage.decrease_value;
}

// The server may know of more than the tables have.
int MedalModel::litOf(const MedalStaticVo& stage, const HeroVo::Medals& medals) {
    return std::clamp(medals.at(static_cast<std::size_t>(stage.type - 1)).at(static_cast<std::size_t>(stage.stage - 1)),
                      0, stage.max_count);
}

int MedalModel::getMedalTypeValue(int type, const HeroVo::Medals& medals) const {
    int sum = 0;
    for (const MedalStaticVo* stage : stages(type))
        for (int medal = 0; medal < litOf(*stage, medals); ++medal) sum += valueOf(*stage, medal);
    return sum;
}

void MedalModel::getOpenMedal(HeroVo* hero, const MedalStaticVo* stage) {
    // The old value of the flag tells whether a request is still out, so a second tap before the
    // reply sends nothing.
    if (std::exchange(isSending, true)) return;
    netCall(RemoteList::MEDAL_OPEN, bindToTheEnd(&MedalModel::onLit, hero, stage),
            {{"type", stage->type}, {"stage", stage->stage}, {"userHeroId", hero->userHeroId}});
}

void MedalModel::onLit(HeroVo* hero, const MedalStaticVo* stage, const Value& reply) {
    isSending = false;
    if (!judgeNetCallSuccess(reply)) return;

    // Has to come before the count goes up: the old count is the index of the medal just lit.
    const int value = valueOf(*stage, litOf(*stage, hero->heroMedalStaticArr));
    ++hero->heroMedalStaticArr[static_cast<std::size_t>(stage->type - 1)][static_cast<std::size_t>(stage->stage - 1)];
    for (const auto& [itemId, count] : itemsOf(*stage)) bagModel->updateItemCountById(itemId, -count);
    everywhere->raise(MedalEvent::UPDATA_MEDAL, *stage, value);
}

}   // namespace zenka
