#include "game/campaign/topfightmodel.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/common/activityevent.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/topfightdataevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/lists.h"
#include "game/tables/tables.h"

namespace zenka {

namespace {

constexpr int RESETS_BENEFIT = 37;   // of the VIP grade
constexpr int ELITE_SWEPT = 18;      // for the day's activity
constexpr int STAMINA_PER_BATTLE = 5;
constexpr int CAMPAIGN = 1, ELITE = 2;   // what is swept
constexpr int SWEEP = 0, RESET = 3;

std::vector<ShaoDangItemVO> itemsOf(const Value& rows) {
    std::vector<ShaoDangItemVO> items;
    for (const Value& row : rows.list())
        items.push_back({tables().findBaseItemInfo(row["itemId"].asText()), row["itemCount"].asInt()});
    return items;
}

}   // namespace

TopFightModel::TopFightModel() {
    listen(everywhere, InitEvent::NEW_DAY, &TopFightModel::resetAllDataFun);
    paidReplies->answer(ItemConsumeType::resetPoint, bind(&TopFightModel::chongzhidataGetOver));
}

// Stages and chapters

void TopFightModel::copyStages() {
    if (!stages_.empty()) return;
    for (const auto& row : tables().topFightVOVet) {
        const auto& stage = stages_.emplace_back(copyOf(*row));
        if (stages_.size() > 1) stage->perVo = stages_[stages_.size() - 2];
        std::ranges::copy_if(tables().WuPinFightVOVet, std::back_inserter(stage->itemvet),
                             [&](const auto& drop) { return drop->point_id == row->point_id; });
    }
}

void TopFightModel::parsePassPointType(const Value& elitepoint) {
    copyStages();
    resetsUsed_ = elitepoint["charterlist"];
    const Value won = elitepoint["pointid"].asInt() > 0 ? elitepoint["pointlist"] : Value();
    for (const auto& stage : stages_) {
        const Value state = won[std::to_string(stage->point_id)];
        stage->staticType = !state.has()      ? TopFightVO::CLOSED
                            : state["b"] == 1 ? TopFightVO::CLEARED
                                              : TopFightVO::OPEN;
        stage->v = state["v"].has() ? state["v"].asNumber() : 0;
    }
}

void TopFightModel::initData() {
    copyStages();
    if (chapters_.empty()) buildChapters();
    for (const auto& stage : stages_)
        if (stage->staticType == TopFightVO::CLOSED && stage->relate_point_id <= huntingGroundModel->userWave())
            stage->staticType = TopFightVO::OPEN;
}

void TopFightModel::buildChapters() {
    std::map<int, Ref<TopFightListVO>> chapters;
    for (const auto& stage : stages_) {
        Ref<TopFightListVO>& chapter = chapters[stage->chapter_id];
        if (!chapter) {
            chapter = make<TopFightListVO>();
            chapter->indexID = stage->chapter_id;
            chapter->indecName = stage->chapter_name;
            chapter->restNum = resetsUsed_[std::to_string(stage->chapter_id)].asInt();
        }
        chapter->TopFightVet.push_back(stage);
    }
    for (const auto& [id, chapter] : chapters) chapters_.push_back(chapter);
}

int TopFightModel::isMaxRest() const { return VipHelp::getCurVipGradeValue(RESETS_BENEFIT, userModel->userVo()->vip); }

TopFightVO* TopFightModel::getTopFightVO(int mapId) const {
    const auto found = std::ranges::find(stages_, mapId, &TopFightVO::map_id);
    return found == stages_.end() ? nullptr : found->get();
}

void TopFightModel::resetAllDataFun() {
    for (const auto& stage : stages_)
        if (stage->staticType == TopFightVO::CLEARED) stage->staticType = TopFightVO::OPEN;
    for (const auto& chapter : chapters_) chapter->restNum = 0;
    resetsUsed_ = {};
    everywhere->raise(TopFightDataEvent::TOPFIGHT_CHONGZHI_DATA, {});
}

// Sweeps: the server fights

void TopFightModel::won(int mapId) {
    TopFightVO* const stage = getTopFightVO(mapId);
    if (!stage) return;
    stage->staticType = TopFightVO::CLEARED;
    ++stage->v;
    if (TopFightVO* const next = getTopFightVO(mapId + 1)) next->perVo = stage;
}

void TopFightModel::sendShaoDangFun(int chapterId, Sale sale) {
    netCall(RemoteList::TOPFIGHT_SHAODANG, bindToTheEnd(&TopFightModel::onSwept),
            {{"battleType", SWEEP}, {"pveType", ELITE}, {"chapterId", chapterId}, {"isSale", static_cast<int>(sale)}});
}

void TopFightModel::onSwept(const Value& reply) {
    if (!refusal(reply)) {
        readExp(reply);
        userModel->updateMenoy(reply["money"].asNumber(), UserModel::SET);
        userModel->updatePhysical(reply["phy"].asInt(), UserModel::SET);
        const Value stages = reply["pointList"];
        for (const Value& stage : stages.list()) {
            if (TopFightVO* const swept = getTopFightVO(stage["pointId"].asInt()))
                swept->staticType = TopFightVO::CLEARED;
            if (reply["isSale"] != 1) backpackModel->autoInsert(stage["addPackageList"]);
            learn(stage["heroExpList"]);
        }
        everywhere->raise(HuntingGroundEvent::JING_YING_FU_BEN_SAO_DANG, static_cast<int>(stages.list().size()));
    }
    everywhere->raise(TopFightDataEvent::TOPFIGHT_SHAODANG_DATA, reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, ELITE_SWEPT, 1);
}

void TopFightModel::sendHuntingShaoDangFun(int stageId, Sale sale, int battles) {
    netCall(RemoteList::HUNTING_SHAODANG, bindToTheEnd(&TopFightModel::onHuntingSwept),
            {{"battleType", SWEEP},
             {"pveType", CAMPAIGN},
             {"pointId", stageId},
             {"autoSale", static_cast<int>(sale)},
             {"battleNum", battles}});
}

void TopFightModel::onHuntingSwept(const Value& reply) {
    if (!refusal(reply)) {
        const int battles = reply["tNum"].asInt();
        userModel->updateMenoy(reply["tBMoney"].asInt() + reply["tSMoney"].asInt());
        userModel->updatePhysical(-STAMINA_PER_BATTLE * battles);
        backpackModel->autoInsert(reply["addItemList"]);
        learn(reply["tHeroExp"]);
        if (reply["addExp"].has()) readExp(reply);
        everywhere->raise(HuntingGroundEvent::LIE_CHANG_SAO_DANG, battles);
    }
    everywhere->raise(TopFightDataEvent::TOPFIGHT_SHAODANG_DATA, reply);
}

void TopFightModel::readExp(const Value& reply) {
    if (reply["exp"].has()) userModel->updateExp(reply["exp"].asNumber(), reply["level"].asInt(), reply["levelUpObj"]);
}

void TopFightModel::learn(const Value& heroes) {
    for (const Value& hero : heroes.list())
        heroModel->heroGetExpByUserHeroId(hero["userHeroId"].asInt(), hero["exp"].asUnsigned(),
                                          hero["level"].asUnsigned());
}

std::vector<ShaoDangVO> TopFightModel::getTopFightShaoDangTSVet(const Value& reply) const {
    std::vector<ShaoDangVO> battles;
    const Value stages = reply["pointList"];
    for (const Value& stage : stages.list()) {
        ShaoDangVO& battle = battles.emplace_back();
        const Value heroes = stage["heroExpList"];
        for (const Value& each : heroes.list())
            if (HeroVo* hero = heroModel->getHeroByUserHeroId(each["userHeroId"].asInt()))
                battle.myHerArr.push_back(hero);
        battle.pointNameTxt = reply["POINT_NAME"].asText();
        battle.addHeroExp = stage["addHeroExp"].asInt();
        battle.Addmoney = stage["money"].asInt();
        battle.awardItemList = itemsOf(stage["addPackageList"]);
    }
    return battles;
}

std::vector<ShaoDangVO> TopFightModel::getHuntingShaoDangTSVet(const Value& reply) const {
    std::vector<ShaoDangVO> battles;
    const Value fought = reply["battleArr"];
    for (const Value& each : fought.list()) {
        ShaoDangVO& battle = battles.emplace_back();
        for (HeroVo* hero : heroModel->getChangZhangHeroArr()) battle.myHerArr.push_back(hero);
        battle.pointNameTxt = reply["POINT_NAME"].asText();
        battle.addHeroExp = each["addHeroExp"].asInt();
        battle.Addmoney = each["money"].asInt() > 0 ? each["money"].asInt() : each["bGmoney"].asInt();
        battle.awardItemList = itemsOf(each["bonusItemList"]);
    }
    return battles;
}

// The paid reset: a chapter can be fought again the same day

TopFightModel::ResetCost TopFightModel::getWPList(int reset) const {
    ResetCost cost;
    const auto& rows = tables().ResttopFightVOVet;
    const auto row = std::ranges::find(rows, std::min(reset, isMaxRest()), &ResetTopFightVO::reset_count);
    if (row == rows.end()) return cost;
    cost.arrID = splitList((*row)->item_ids);
    for (const std::string& count : splitList((*row)->item_numbers)) cost.arrNum.push_back(toInt(readNumber(count)));
    cost.arrNum.resize(cost.arrID.size());
    return cost;
}

void TopFightModel::sendChongzhiFun(int chapterId) {
    const ResetCost cost = getWPList(chapters_.at(static_cast<std::size_t>(nowMapID))->restNum + 1);
    if (cost.arrID.empty()) return;
    useIngot(cost.arrID[0], ItemConsumeType::resetPoint,
             {{"battleType", RESET}, {"userId", userModel->userVo()->userId}, {"chapterId", chapterId}},
             bind(&TopFightModel::sendReset), cost.arrNum[0]);
}

void TopFightModel::sendReset(const Value& params) {
    netCall(RemoteList::TOPFIGHT_CHONGZHI, bindToTheEnd(&TopFightModel::chongzhidataGetOver), params);
}

void TopFightModel::chongzhidataGetOver(const Value& reply) {
    if (!refusal(reply)) {
        TopFightListVO& chapter = *chapters_.at(static_cast<std::size_t>(nowMapID));
        for (const auto& stage : chapter.TopFightVet)
            if (stage->staticType != TopFightVO::CLOSED) stage->staticType = TopFightVO::OPEN;
        ++chapter.restNum;
        takePayment(reply);
    }
    everywhere->raise(TopFightDataEvent::TOPFIGHT_CHONGZHI_DATA, reply);
}

}   // namespace zenka
