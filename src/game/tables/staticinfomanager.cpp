#include "game/tables/staticinfomanager.h"

#include "game/tables/battlemaps.h"
#include "game/tables/companions.h"
#include "game/tables/events.h"
#include "game/tables/guide.h"
#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/tables/monsters.h"
#include "game/tables/places.h"
#include "game/tables/shops.h"
#include "game/tables/skills.h"
#include "game/tables/town.h"

namespace zenka {

namespace {

// Never freed on its own: features may hold rows until the very end of the program.
Ref<StaticInfoManager>& store() {
    static auto* const instance = new Ref<StaticInfoManager>;
    return *instance;
}

template <class R, class Test> const R* first(const std::vector<Ref<const R>>& rows, Test fits) {
    for (const auto& row : rows)
        if (fits(*row)) return row;
    return nullptr;
}
template <class R, class Test> const R* first(const Keyed<Ref<const R>>& rows, Test fits) {
    for (const auto& [key, row] : rows)
        if (fits(*row)) return row;
    return nullptr;
}
template <class R, class Test> std::vector<const R*> all(const std::vector<Ref<const R>>& rows, Test fits) {
    std::vector<const R*> found;
    for (const auto& row : rows)
        if (fits(*row)) found.push_back(row);
    return found;
}
template <class R, class Test> std::vector<const R*> all(const Keyed<Ref<const R>>& rows, Test fits) {
    std::vector<const R*> found;
    for (const auto& [key, row] : rows)
        if (fits(*row)) found.push_back(row);
    return found;
}

template <class R> const R* known(const R* row, const char* error) {
    if (!row) throw std::runtime_error(error);
    return row;
}

}   // namespace

StaticInfoManager* StaticInfoManager::getInstance() {
    if (!store()) store() = make<StaticInfoManager>();
    return store();
}

void StaticInfoManager::close() { store() = nullptr; }

StaticInfoManager::StaticInfoManager()
    : killMouseStaticDatas(make<KillMouseVo>()), glintVo(make<GlintVo>()), glintCofing(make<GlintCofing>()) {}
StaticInfoManager::~StaticInfoManager() = default;

// Items

const BaseItemInfo* StaticInfoManager::findBaseItemInfo(const Key& itemId) const {
    if (const BaseItemInfo* material = materialStaticInfoDic[itemId]) return material;
    if (const BaseItemInfo* gem = gemStaticInfoDic[itemId]) return gem;
    if (const BaseItemInfo* seed = seedInfoDic[itemId]) return seed;
    return equipStaticInfoDic[itemId];
}

std::string StaticInfoManager::itemName(const Key& itemId) const {
    const BaseItemInfo* const item = findBaseItemInfo(itemId);
    return item ? item->item_name : itemId.text();
}

const BaseItemInfo* StaticInfoManager::getBaseItemInfo(const Key& itemId) const {
    return known(findBaseItemInfo(itemId), "该道具ID不存在!");
}

void StaticInfoManager::setMallType(BaseItemInfo* item) const {
    if (item->z_price > 0) item->mall_type = item->c_price > 0 ? 1 : 2;
}

const GemHoleOpenInfo* StaticInfoManager::getGemHoleOpenInfoByholeNum(double hole) const {
    return gemHoleOpenInfoDc[hole];
}

std::string StaticInfoManager::getJumpByEquipHole(int hole) const {
    return equipHoleJumpInfo[hole]["jump_data"].asText();
}

// Heroes

const HeroInfo* StaticInfoManager::getHeroInfoByHeroId(const Key& heroId) const { return heroInfoDic[heroId]; }

const HeroInfo* StaticInfoManager::getHeroInfoByHeroName(const std::string& name) const {
    return first(heroInfoDic, [&](const HeroInfo& hero) { return hero.hero_name == name; });
}

std::vector<const HeroInfo*> StaticInfoManager::getHeroInfoListByPhase(int phase) const {
    return all(heroInfoDic, [=](const HeroInfo& hero) { return hero.phase == phase; });
}
std::vector<const HeroInfo*> StaticInfoManager::getFirstPhaseHeroInfoList() const { return getHeroInfoListByPhase(1); }

const HeroRemanieInfo* StaticInfoManager::getHeroRemanieInfoByHeroId(int heroId) const {
    return heroRemanieDic[heroId];
}

const HeroRemanieInfo* StaticInfoManager::getHeroRemanieInfoByNextHeroId(const Key& heroId) const {
    return first(heroRemanieDic, [&](const HeroRemanieInfo& remake) { return heroId == remake.next_id; });
}

const HeroInfo* StaticInfoManager::getFirstPhaseHeroInfo(const Key& heroId) const {
    Key form = heroId;
    std::size_t steps = heroRemanieDic.size();   // a chain that leads back to itself has to end somewhere
    for (; steps > 0; --steps) {
        const HeroRemanieInfo* const before = getHeroRemanieInfoByNextHeroId(form);
        if (!before) break;
        form = before->hero_id;
    }
    return getHeroInfoByHeroId(form);
}

const HeroStarInfo* StaticInfoManager::getHeroStarInfoByHeroId(const Key& heroId, double starLevel) const {
    return first(heroStarInfoDic,
                 [&](const HeroStarInfo& star) { return star.star_level == starLevel && heroId == star.hero_id; });
}

const RecruitSoulVo* StaticInfoManager::getPubRecruitSoulInfoById(const Key& heroId) const {
    const HeroInfo* hero = getFirstPhaseHeroInfo(heroId);
    if (!hero) return nullptr;
    const Key id = hero->hero_id;
    return first(pubRecruitSoulInfo, [&](const RecruitSoulVo& soul) { return id == soul.hero_id; });
}

// Skills

const HeroSkillInfo* StaticInfoManager::getHeroSkillInfoBySkillID(int skillId) const {
    return first(heroSkillInfoDic, [=](const HeroSkillInfo& skill) { return skill.skill_id == skillId; });
}

std::vector<const HeroSkillLevelInfo*> StaticInfoManager::getHeroSkillLevelByLevel(int skillId) const {
    return all(heroSkillLevelInfoDic, [=](const HeroSkillLevelInfo& level) { return level.skill_id == skillId; });
}

const HeroSkillSlotInfo* StaticInfoManager::getHeroSkillSlotInfoBySlotId(int slotId) const {
    return first(heroSkillSlotArr, [=](const HeroSkillSlotInfo& slot) { return slot.slot_id == slotId; });
}

int StaticInfoManager::getHeroSkillMaxSlotByUserLv(int level) const {
    int open = 0;
    for (const auto& slot : heroSkillSlotArr) {
        if (slot->user_level > level) break;
        ++open;
    }
    return open;
}

const BuffVO* StaticInfoManager::getBuffVOByID(double buffId) const {
    return first(buffConfigArr, [=](const BuffVO& buff) { return buff.buff_id == buffId; });
}

// Training and fight souls

int StaticInfoManager::getNextTrainNeedStoneByTotalPoint(int total, int kind) const {
    const TrainPropertyNeedVo* need = nullptr;
    for (const auto& row : addedPropertyNeedDic) {
        if (need && row->added_total_value > total) break;
        need = row;
    }
    if (!need) return 0;
    return kind == GOLD ? need->consume_gold_count : kind == STONES ? need->consume_prop_count : 0;
}

const PropertyQualityVo* StaticInfoManager::getPropertyQualityByPoint(int value) const {
    return first(propertyQualityDic, [&](const PropertyQualityVo& quality) {
        return quality.min_value <= value && (value <= quality.max_value || &quality == propertyQualityDic.back());
    });
}

const PropertyQualityVo* StaticInfoManager::getPropertyQualityByPointArr(const std::vector<int>& values) const {
    const auto end = values.begin() + std::min<std::ptrdiff_t>(5, std::ssize(values));
    return values.empty() ? nullptr : getPropertyQualityByPoint(*std::min_element(values.begin(), end));
}

int StaticInfoManager::getHeroMaxPropertyByLv(int level) const {
    const HeroMaxPropertyVo* row = heroMaxPropertyDic[level];
    return row ? row->max_value : 0;
}

std::vector<const MedalStaticVo*> StaticInfoManager::getMedalStaticDataByType(int type) const {
    return all(medalStaticDic, [=](const MedalStaticVo& medal) { return medal.type == type; });
}

Ref<const FightSoulVo> StaticInfoManager::getSoulInfoById(int soulLevel) const {
    return soulLevel == 0 ? make<FightSoulVo>() : fightSoulInfoDic[soulLevel];
}

std::vector<const FightSoulVo*> StaticInfoManager::getSoulArrByStageId(int stage) const {
    return all(fightSoulInfoDic, [=](const FightSoulVo& soul) { return soul.stage_level == stage; });
}

const FightSoulVo* StaticInfoManager::getMaxSoulInfoByStage(int stage) const {
    const auto souls = getSoulArrByStageId(stage);
    return souls.empty() ? nullptr : souls.back();
}

int StaticInfoManager::getSoulTotalAttributeByName(const FightSoulVo* soul, const std::string& attribute) const {
    int sum = 0;
    if (!soul) return sum;
    for (const auto& [level, row] : fightSoulInfoDic)
        if (row->soul_level <= soul->soul_level) sum += row->get(attribute).asInt();
    return sum;
}

std::string StaticInfoManager::getSoulPropsTextByStage(int stage, const FightSoulVo* soul) const {
    const auto souls = getSoulArrByStageId(stage);
    if (souls.empty()) return "";

    constexpr std::pair<int FightSoulVo::*, const char*> LABELS[] = {
        {&FightSoulVo::strength, "力量+"},         {&FightSoulVo::agile, "机敏+"},
        {&FightSoulVo::wisdom, "幸运+"},           {&FightSoulVo::brave, "神勇+"},
        {&FightSoulVo::physique, "体质+"},         {&FightSoulVo::attack_speed, "攻速+"},
        {&FightSoulVo::attack_range, "攻击范围+"},
    };
    for (const auto& [attribute, label] : LABELS) {
        if (souls.front()->*attribute <= 0) continue;
        int sum = 0;
        for (const FightSoulVo* row : souls)
            if (!soul || row->soul_level <= soul->soul_level) sum += row->*attribute;
        return label + std::to_string(sum);
    }
    return "";
}

// Fairies, pets and the beast

const FairyInfo* StaticInfoManager::findFairyInfo(const Key& fairyId) const { return fairyInfoDic[fairyId]; }

const FairyInfo* StaticInfoManager::getFairyInfoById(const Key& fairyId) const {
    return known(findFairyInfo(fairyId), "该精灵ID不存在!");
}

const FairyCallInfo* StaticInfoManager::getCallInfoByid(int level) const { return fairyCallInfoDic[level]; }

const FairyHeroSlotInfo* StaticInfoManager::getSlotInfoBySlotId(int slotId) const {
    return first(fairyHeroSlotArr, [=](const FairyHeroSlotInfo& slot) { return slot.slot_id == slotId; });
}

int StaticInfoManager::getFairyMaxSlotByHeroLv(int level) const {
    int slotId = 0;
    for (const auto& slot : fairyHeroSlotArr) {
        if (slot->open_level > level) break;
        slotId = slot->slot_id;
    }
    return slotId;
}

int StaticInfoManager::getFairyCurExpByQuality(int quality) const {
    const FairyExpInfo* row = fairyExpInfoDic[1];
    return row ? row->get("fairy_quality" + std::to_string(quality)).asInt() : 0;
}

int StaticInfoManager::getFairyMaxExpByLevelAndQuality(int level, int quality) const {
    const FairyExpInfo* row = fairyExpInfoDic[std::min(level + 1, FairyExpInfo::TOP_LEVEL)];
    return row ? row->get("fairy_quality" + std::to_string(quality)).asInt() : 0;
}

std::vector<Ref<FairyShopVo>> StaticInfoManager::getFairyShopListByLv(int level) const {
    std::vector<Ref<FairyShopVo>> offers;
    for (const auto& row : fairyChipExchangeArr) {
        auto offer = make<FairyShopVo>();
        offer->fairyInfo = getFairyInfoById(row->fairy_id);
        offer->price = row->need_chip;
        offer->needLv = row->need_level;
        offer->isLock = row->need_level > level;
        offers.push_back(std::move(offer));
    }
    return offers;
}

const PetStaticVO* StaticInfoManager::heroPetDataById(int petId) const {
    return first(petStaticDatas, [=](const PetStaticVO& pet) { return pet.pet_id == petId; });
}

const PetGrowStaticVO* StaticInfoManager::getPetGrowStaticVoByType(int type) const {
    return first(petGrowStaticDatas, [=](const PetGrowStaticVO& growth) { return growth.type == type; });
}

const PetSecondSkillStaticVo* StaticInfoManager::getPetSecondSkillById(int skillId) const {
    return first(petSecondSkillStaticDatas,
                 [=](const PetSecondSkillStaticVo& skill) { return skill.skill_id == skillId; });
}

std::vector<const PetSecondSkillStaticVo*> StaticInfoManager::getSecondSkillByType(int attribute) const {
    return all(petSecondSkillStaticDatas,
               [=](const PetSecondSkillStaticVo& skill) { return skill.attr_type == attribute; });
}

int StaticInfoManager::getMaxSecondSkillLevel(int petType) const {
    int best = 0;
    for (const auto& gain : petSecondSkillGainStaticDatas)
        if (gain->pet_type == petType) best = std::max(best, gain->skill_id);
    const PetSecondSkillStaticVo* skill = best > 0 ? getPetSecondSkillById(best) : nullptr;
    return skill ? skill->type : 1;
}

const BeastInfo* StaticInfoManager::getPetInfoByID(const Key& beastId) const { return petInfoDic[beastId]; }

const BeastSkinInfo* StaticInfoManager::getPetSkinInfoByID(int id) const {
    return known<BeastSkinInfo>(petSkinInfoDic[id], "该宠物皮肤ID不存在!");
}

std::vector<const BeastPropInfo*> StaticInfoManager::getPropById(int beastId) const {
    return all(petPropInfoDic, [=](const BeastPropInfo& gained) { return gained.beastId <= beastId; });
}

Keyed<const BeastInfo*> StaticInfoManager::getStarInfoByPetLv(int stage) const {
    Keyed<const BeastInfo*> stars;
    for (const auto& [id, beast] : petInfoDic)
        if (beast->stage_level == stage) stars.put(beast->star_level, beast);
    return stars;
}

// Campaign, battle and PvP

const HuntingMapDataInfo* StaticInfoManager::getHuntingMapDataInfoByLevel(int stage) const {
    return first(HuntingMapDataInfoDic, [=](const HuntingMapDataInfo& region) { return region.isInThisMap(stage); });
}

std::vector<const BattleVO*> StaticInfoManager::getBattleWaveArr(int stage) const {
    return all(battleWaveArr, [=](const BattleVO& drop) { return drop.point_id == stage; });
}

const MonsterInfoVo* StaticInfoManager::getMonsterInfoVoByMonsterID(double id) const {
    return monsterStaticInfoDic[id];
}

const TopFightVO* StaticInfoManager::getTopFightVoByPointId(int pointId) const {
    return first(topFightVOVet, [=](const TopFightVO& stage) { return stage.point_id == pointId; });
}

const EndlessConfigVO* StaticInfoManager::getEndlessBossConfigVO(int waveId) const {
    return first(endlessBossConfig, [=](const EndlessConfigVO& boss) { return boss.waveId == waveId; });
}

const FameDuplicateStaticVO* StaticInfoManager::getFameTollGateStaticVoByPointId(int pointId) const {
    return first(fameTollGateStaticDatas,
                 [=](const FameDuplicateStaticVO& stage) { return stage.point_id == pointId; });
}

std::vector<const PetStaticVO*> StaticInfoManager::getFameDuplicateAwardPetsByPointId(int pointId) const {
    std::vector<const PetStaticVO*> pets;
    for (const auto& award : fameDuplicateAwardDatas) {
        if (award->point_id != pointId || award->is_show != 1) continue;
        if (const PetStaticVO* pet = heroPetDataById(award->pet_id)) pets.push_back(pet);
    }
    return pets;
}

const ArenaRewardVO* StaticInfoManager::getArenaRewardVO(int rank) const {
    return first(s_arena_rewardDic, [=](const ArenaRewardVO& band) {
        return band.begin_rank <= rank && (rank <= band.end_rank || band.end_rank == -1);
    });
}

// Town, guild, chat and tasks

const BuildingInfo* StaticInfoManager::getBuildingStaticData(int type, int level) const {
    if (!buildingInfo.has(type)) throw std::runtime_error("该建筑类型不存在");
    return known<BuildingInfo>(buildingInfo[type][level], "该建筑等级不存在");
}

const GuildBuildingStaticVO* StaticInfoManager::getGuildBuildByTypeAndLevel(int type, int level) const {
    return first(guildBuildingStaticDatas,
                 [=](const GuildBuildingStaticVO& row) { return row.type == type && row.level == level; });
}

const GuildIncenseStatcVO* StaticInfoManager::getIncenseDataByTypeAndLevel(int type, int level) const {
    return first(guildIncenseStaticDatas,
                 [=](const GuildIncenseStatcVO& row) { return row.type == type && row.level == level; });
}

std::string StaticInfoManager::getChatTemplate(int actType) const {
    const ChatTemplateVO* row =
        first(chatTemplateArr, [=](const ChatTemplateVO& text) { return text.act_type == actType; });
    return row ? row->loginfo : "";
}

double StaticInfoManager::getMasterRelationMaxByValue(double intimacy) const {
    const MasterRelationVo* next =
        first(masterRelationVec, [=](const MasterRelationVo& row) { return row.need_intimacy > intimacy; });
    return next ? next->need_intimacy : intimacy;
}

int StaticInfoManager::getMasterLvByValue(double intimacy) const {
    const MasterRelationVo* next =
        first(masterRelationVec, [=](const MasterRelationVo& row) { return row.need_intimacy > intimacy; });
    return next ? next->intimate_lv : 1;
}

const TaskVo* StaticInfoManager::getTaskVo(const Key& taskId) const { return taskInfoArr[taskId]; }

int StaticInfoManager::getContantValueByType(const std::string& name) const {
    const ContantVo* row = contantDic[name];
    return row ? row->value : 0;
}

// Recruiting, events and gifts

const RecruitVo* StaticInfoManager::getRecruitInfoById(int recruitId) const {
    return first(pubRecruitInfo, [=](const RecruitVo& pool) { return pool.recruit_id == recruitId; });
}

std::vector<const PubOldVo*> StaticInfoManager::getHeroLevelArr(const List<PubOldVo>& heroes, int level) const {
    return all(heroes, [=](const PubOldVo& hero) { return hero.level == level; });
}

const OpenServerInfo* StaticInfoManager::getOpenServerInfoByActiveId(int type) const { return openServerInfoDic[type]; }

std::vector<const OpenServerRewardInfo*> StaticInfoManager::getOpenServerRewardByActiveId(int type) const {
    return all(openServerRewardInfoArr, [=](const OpenServerRewardInfo& tier) { return tier.activity_type == type; });
}

const OnlineBoxGiftVo* StaticInfoManager::getOnlineBoxGifts(int boxId) const { return onlineBoxDic[boxId]; }

const ActiveVo* StaticInfoManager::getActiveInfoByActiveId(int activeId) const { return activeInfoDic[activeId]; }

std::vector<const ActiveRewardVo*> StaticInfoManager::getActiveRewardArrByActiveId(int activeId) const {
    return all(activeRewardInfoArr, [=](const ActiveRewardVo& reward) { return reward.active_id == activeId; });
}

const ActiveHallVo* StaticInfoManager::getActiveHallInfoByActiveId(int activeId) const {
    return first(activeHallInfoArr, [=](const ActiveHallVo& activity) { return activity.active_id == activeId; });
}

std::vector<const ActiveHallRewardVo*> StaticInfoManager::getActiveHallRewardArrByIdAndPeriod(int activeId,
                                                                                              int periodId) const {
    return all(activeHallRewardInfoArr, [=](const ActiveHallRewardVo& reward) {
        return reward.active_id == activeId && reward.period_id == periodId;
    });
}

const GiftPackVo* StaticInfoManager::getDailyGiftInfoByIdAndStage(int packId, int packLevel) const {
    return first(dailyGiftPackInfoArr,
                 [=](const GiftPackVo& pack) { return pack.packId == packId && pack.packLv == packLevel; });
}

std::vector<const GiftPackVo*> StaticInfoManager::getDailyGiftArrById(int packId) const {
    return all(dailyGiftPackInfoArr, [=](const GiftPackVo& pack) { return pack.packId == packId; });
}

}   // namespace zenka
