#include "game/companions/totemmodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/totemdataevent.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/tables/heroes.h"
#include "game/tables/tables.h"

namespace zenka {

namespace {

constexpr int POINT_LIT = 31;   // of the day's activity

constexpr const char* ATTRIBUTES[] = {"strength",  "agile",        "wisdom",       "brave",     "physique",
                                      "attack",    "crit",         "slay",         "hit",       "armor",
                                      "toughness", "parry",        "dodge",        "defense",   "m_defense",
                                      "life",      "attack_range", "attack_speed", "move_speed"};

}   // namespace

const TotemInfo* TotemVo::info() const { return tables().totemInfoDic[id]; }

const TotemSkillInfo* TotemVo::skillInfo() const {
    const TotemInfo* const row = info();
    return row ? tables().totemSkillInfoDic[row->uniqueskill_id].get() : nullptr;
}

// The view. If the server refuses it, the start stops here, without the chat.
void TotemModel::getDataFromSever() {
    remote->load(RemoteList::TOTEM_VIEW, {{"userId", userModel->userVo()->userId}},
                 bind(&TotemModel::getDataFromSeverOver));
}

void TotemModel::getDataFromSeverOver(const Value& reply) {
    if (refusal(reply)) return;

    altars_.clear();
    for (const auto& [altar, step] : reply["star_lists"].map())
        altars_[toInt(readNumber(altar))] = make<TotemVo>(step.asInt());
    addUp(SHIELD);

    everywhere->raise(TotemDataEvent::allDataUpdate);
    here->raise(InitEvent::INIT_PLANT);
    everywhere->raise(InitEvent::INIT_USER_LOGIN_COMPLETE);
    everywhere->raise(TotemDataEvent::checkTotemCanClick);
    allUpdateComplete = true;
}

void TotemModel::addUp(int altar) {
    const auto reached = altars_.find(altar);
    if (reached == altars_.end()) return;

    const auto total = make<TotemInfo>();
    for (const auto& [id, step] : tables().totemInfoDic) {
        if (step->starupgrade_id > reached->second->id) continue;
        for (const char* name : ATTRIBUTES)
            if (const int more = step->get(name).asInt(); more > 0) total->set(name, total->get(name).asInt() + more);
    }
    totals_[altar] = total;
}

void TotemModel::sendStarUpgrade(const TotemVo& totemVo, int itemNeed, bool isGradeUpRecrod) {
    const TotemInfo* const now = totemVo.info();
    if (!now) return;
    remote->load(RemoteList::TOTEM_UP, {{"userId", userModel->userVo()->userId}, {"star_number", now->star_number}},
                 bindToTheEnd(&TotemModel::sendStarUpgradeOver, now->star_number, now->upgrade_value + 1, itemNeed,
                              isGradeUpRecrod));
}

void TotemModel::sendStarUpgradeOver(int altar, int point, int stones, bool gradeUp, const Value& reply) {
    if (refusal(reply)) return everywhere->raise(TotemDataEvent::severReturn, reply);

    bagModel->updateItemCountById(TotemConfig::itemId, -stones);
    altars_[altar] = make<TotemVo>(reply["starupgrade_id"].asInt());
    addUp(altar);
    if (gradeUp) {
        everywhere->raise(TotemDataEvent::totemGradeUp);
    } else {
        everywhere->raise(TotemDataEvent::totemLvUp, point);
        everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, POINT_LIT, 1);
    }
}

const TotemInfo* TotemModel::getNearTotemInfo(int id) const {
    const TotemInfo* const now = tables().totemInfoDic[id];
    if (!now) return nullptr;
    const bool endsGrade = now->is_level != 0;
    const int grade = now->star_level + endsGrade, point = endsGrade ? 1 : now->upgrade_value + 1;
    for (const auto& [next, step] : tables().totemInfoDic)
        if (step->star_number == now->star_number && step->star_level == grade && step->upgrade_value == point)
            return step;
    return nullptr;
}

double TotemModel::getTotemVoAttribute(int heroId, const std::string& attribute) const {
    const HeroInfo* const hero = tables().heroInfoDic[heroId];
    if (!hero) return 0;
    const auto total = totals_.find(hero->lead_role != 0 ? SHIELD : hero->star_number);
    return total == totals_.end() ? 0 : total->second->get(attribute).asInt();
}

int TotemModel::reached(int starNumber) const {
    const auto altar = altars_.find(starNumber);
    return altar == altars_.end() ? 0 : altar->second->id;
}

void TotemCheckCanClick::run() {
    int state = CheckModel::NOT_YET;
    for (const auto& [number, altar] : totemModel->totemObj()) {
        const int rating = checkModel->checkTotemCanClick(altar->id);
        if (rating == CheckModel::POINT) {   // goes before a new grade
            state = rating;
            break;
        }
        state = std::max(state, rating);
    }
    if (state == totemModel->canClick) return;
    totemModel->canClick = state;
    here->raise(TotemDataEvent::totemCanClick, state);
}

}   // namespace zenka
