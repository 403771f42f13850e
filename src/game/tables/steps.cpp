#include "game/tables/steps.h"

#include "csv/tables.h"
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

using Store = StaticInfoManager;

template <class T> void compiled(TableStep::File file, Store& store) { file(store, T().arr); }

// The usual ways to keep a table: rows by a key, by two keys, as a list, or as they are, by the text of a column.
template <class> struct Member;
template <class C, class T> struct Member<T C::*> { using Type = T; };
template <class T> struct RowOf;
template <class R> struct RowOf<Keyed<Ref<const R>>> { using Type = R; };
template <class R> struct RowOf<Keyed<Keyed<Ref<const R>>>> { using Type = R; };
template <class R> struct RowOf<std::vector<Ref<const R>>> { using Type = R; };
template <auto into> using Row = typename RowOf<typename Member<decltype(into)>::Type>::Type;

// The one loop for all of them, so that each kind of row adds little code.
using Make = Ref<Record> (*)();
using Keep = void (*)(Store& store, Record& row);
void eachRow(Store& store, const Table& rows, Make makeRow, Keep keep) {
    readTable(rows, makeRow, [&](Record& row) { keep(store, row); });
}
template <auto into> void eachRow(Store& store, const Table& rows, Keep keep) {
    eachRow(
        store, rows, [] { return Ref<Record>(make<Row<into>>()); }, keep);
}

template <auto into, auto key> void by(Store& store, const Table& rows) {
    eachRow<into>(store, rows, [](Store& store, Record& record) {
        auto& row = static_cast<Row<into>&>(record);
        (store.*into).put(row.*key, &row);
    });
}
template <auto into, auto outer, auto inner> void byTwo(Store& store, const Table& rows) {
    eachRow<into>(store, rows, [](Store& store, Record& record) {
        auto& row = static_cast<Row<into>&>(record);
        (store.*into).at(row.*outer).put(row.*inner, &row);
    });
}
template <auto into> void list(Store& store, const Table& rows) {
    eachRow<into>(store, rows,
                  [](Store& store, Record& record) { (store.*into).push_back(&static_cast<Row<into>&>(record)); });
}
void raw(Keyed<Value>& into, const char* key, const Table& rows) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const Value row = rows.raw(i);
        into.put(row[key].asText(), row);
    }
}

void names(Store& store, const Table& rows) {
    const auto add = [](std::vector<std::string>& names, const std::string& name) {
        if (!name.empty()) names.push_back(name);
    };
    for (const auto& row : readTable<RandomNameInfo>(rows)) {
        add(store.randomFamilyInfoArr, row->familyName);
        add(store.randomManNameInfoArr, row->manName);
        add(store.randomWomanNameInfoArr, row->womanName);
    }
}

void skills(Store& store, const Table& rows) {
    for (const auto& skill : readTable<HeroSkillInfo>(rows)) {
        for (const HeroSkillLevelInfo* level : store.getHeroSkillLevelByLevel(skill->skill_id))
            skill->heroSkillLevelInfoList.push_back(level);
        store.heroSkillInfoDic.push_back(skill);
    }
}

void heroes(Store& store, const Table& rows) {
    const auto heroes = readTable<HeroInfo>(rows);
    for (const auto& hero : heroes) store.heroInfoDic.put(hero->hero_id, hero);
    for (const auto& hero : heroes) hero->recruitSoulVo = store.getPubRecruitSoulInfoById(hero->hero_id);
}

void openings(Store& store, const Table& rows) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const auto opening = make<OpenListInfo>();
        opening->importData(rows.raw(i));
        store.openListInfoDic.put(opening->id, opening);
    }
}

void guide(Store& store, const Table& rows) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const auto step = make<GuiderInfo>();
        step->importObj(rows.raw(i));
        store.guiderListInfoDic.put(step->flag, step);
    }
}

// Regions follow one another in the order of the table, and so do the numbers of their stages.
void regions(Store& store, const Table& rows) {
    const HuntingMapDataInfo* before = nullptr;
    for (const auto& region : readTable<HuntingMapDataInfo>(rows)) {
        if (before) region->start_num = before->start_num + before->smap_num;
        store.HuntingMapDataInfoDic.put(region->map_id, region);
        before = region;
    }
}

void beasts(Store& store, const Table& rows) {
    constexpr std::pair<int BeastInfo::*, const char*> GAINS[] = {{&BeastInfo::addStrength, "strength"},
                                                                  {&BeastInfo::addAgile, "agile"},
                                                                  {&BeastInfo::addWisdom, "wisdom"},
                                                                  {&BeastInfo::addBrave, "brave"},
                                                                  {&BeastInfo::addPhysique, "physique"}};
    const auto beasts = readTable<BeastInfo>(rows);
    for (std::size_t i = 0; i < beasts.size(); ++i) {
        const auto& beast = beasts[i];
        const Value now = rows.raw(i), before = i > 0 ? rows.raw(i - 1) : Value();
        for (const auto& [gain, attribute] : GAINS)
            beast.get()->*gain = toInt(now[attribute].asNumber() - (i > 0 ? before[attribute].asNumber() : 0));

        if (beast->two_property_type != 0) {
            const auto gained = make<BeastPropInfo>();
            gained->beastId = beast->beast_id;
            gained->type = beast->two_property_type;
            gained->value = beast->property_value;
            gained->desc = beast->property_des;
            gained->step = beast->property_step;
            store.petPropInfoDic.push_back(gained);
        }
        store.petInfoDic.put(beast->beast_id, beast);
    }
}

void loginGifts(Store& store, const Table& rows) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const Value row = rows.raw(i);
        const auto pack = make<GiftPackVo>();
        pack->packId = row["reward_type"].asInt();
        pack->packLv = row["reward_id"].asInt();
        pack->items = row["reward_item"].asText();
        pack->itemsCount = row["reward_item_num"].asText();
        pack->assets = row["reward_assets"].asText();
        pack->assetsCount = row["reward_assets_num"].asText();
        store.dailyGiftPackInfoArr.push_back(pack);
    }
}

// The range of each type of pet. A bound of 0 counts as not known yet.
void growth(Store& store, const Table& rows) {
    std::vector<Ref<PetGrowStaticVO>> ranges;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const Value row = rows.raw(i);
        const double value = row["grow_value"].asNumber();
        auto range = std::ranges::find(ranges, row["type"].asInt(), &PetGrowStaticVO::type);
        if (range == ranges.end()) {
            range = ranges.insert(range, make<PetGrowStaticVO>());
            (*range)->type = row["type"].asInt();
        }
        int &min = (*range)->min, &max = (*range)->max;
        if (min == 0 || min > value) min = toInt(value);
        if (max == 0 || max < value) max = toInt(value);
    }
    store.petGrowStaticDatas.assign(ranges.begin(), ranges.end());
}

constexpr auto PAUSE = TableStep::PAUSE;
constexpr auto GO_ON = TableStep::GO_ON;

#define STEP(table, ...)                                                                                               \
    { #table, &compiled < csv::table>, __VA_ARGS__ }

constexpr TableStep STEPS[] = {
    STEP(mapDataConfig, [](Store&, const Table& rows) { BattleMapConfigData::importCSVString(rows); }),
    STEP(randomName, names),
    STEP(keywords,
         [](Store& store, const Table& rows) {
             for (std::size_t i = 0; i < rows.size(); ++i) store.keywordsArr.push_back(rows.raw(i));
         }),
    STEP(s_hero_stage, by<&Store::heroRemanieDic, &HeroRemanieInfo::hero_id>),
    STEP(s_hero_skill_level, list<&Store::heroSkillLevelInfoDic>),   // before the skills, which take them
    STEP(s_hero_skill, skills),
    STEP(s_open_hero_skill_slot, list<&Store::heroSkillSlotArr>, GO_ON, "s_hero_skill_slot"),
    STEP(s_recruit, list<&Store::pubRecruitInfo>),
    STEP(s_recruit_reward, list<&Store::pubRecruitRewardInfo>),
    STEP(s_recruit_hero, list<&Store::pubRecruitSoulInfo>),   // and s_hero_stage before the heroes, which ask for them
    STEP(s_hero_star, list<&Store::heroStarInfoDic>),
    STEP(s_hero, heroes),
    STEP(s_level_relate, by<&Store::expInfoDic, &ExpInfo::level>),
    STEP(s_gemstone, by<&Store::gemStaticInfoDic, &GemStaticInfo::item_id>),
    STEP(s_open_gemstone_hole, by<&Store::gemHoleOpenInfoDc, &GemHoleOpenInfo::hole_num>),
    STEP(s_building, byTwo<&Store::buildingInfo, &BuildingInfo::building_type, &BuildingInfo::building_level>, PAUSE),
    STEP(s_equipment, by<&Store::equipStaticInfoDic, &EquipmentStaticInfo::item_id>, PAUSE),
    STEP(s_equipment_star_level, by<&Store::equipStarLevelInfoDic, &EquipStarLevelInfo::star_level>, PAUSE),
    STEP(s_item, by<&Store::materialStaticInfoDic, &MaterialStaticInfo::item_id>),
    STEP(s_extend_grid, by<&Store::bagExtendStaticInfoDic, &BagExtendInfo::extend_count>),
    STEP(monster_inf, by<&Store::monsterStaticInfoDic, &MonsterInfoVo::monster_id>),
    STEP(updateTaskReward_info, by<&Store::updateTaskRewardStaticInfoDic, &UpdateTaskRewardVo::update_count>),
    STEP(s_fuzzlet, by<&Store::fuzzletStaticInfoDic, &FuzzletInfo::beast_level>),
    STEP(s_earth, by<&Store::fieldInfoDic, &FieldInfo::earth_id>),
    STEP(s_item_synthesis, by<&Store::hechengInfoDic, &HechengInfo::item_id>),
    STEP(s_seed, by<&Store::seedInfoDic, &SeedInfo::item_id>),
    STEP(s_play_system, by<&Store::play_system_inf, &PlaySystemInfo::playSystemId>, PAUSE),
    STEP(s_open_map_tower,
         byTwo<&Store::open_tower_inf, &OpenMapTowerInfo::play_system_id, &OpenMapTowerInfo::open_number>),
    STEP(s_fishing_reward, by<&Store::fishInfoDic, &FishInfo::fish_id>),
    STEP(s_build_mine_bonus, by<&Store::mineProductDic, &MineProduct::id>),
    STEP(openList, openings),
    STEP(guiderList, guide),
    STEP(Hunting_mapData_inf, regions),
    STEP(hunting_pointname, by<&Store::HuntingPointNameDic, &HuntingPointNameVO::huntingPoint>),
    STEP(s_battle_huntresource, by<&Store::FroceGainInfoDic, &FroceGainInfo::id>, PAUSE),
    STEP(s_force_impose_consume, by<&Store::ConsumptionFroceGainInfoDic, &ConsumptionFroceGainInfo::num>),
    STEP(s_hero_train_cell, by<&Store::trainHeroDic, &TrainHeroInfo::cell_id>),
    STEP(s_vip_benefit, by<&Store::vipInfoDic, &VipInfo::id>),
    STEP(s_login_lottery_item, by<&Store::LoginPrizeDataInfoDic, &LotteryPrizeInfo::id>),
    STEP(s_luck_rank_reward, by<&Store::rankPrizeDataInfoDic, &LotteryRankStepInfo::id>),
    STEP(s_online_box, by<&Store::onlineBoxDic, &OnlineBoxGiftVo::box_id>),
    STEP(s_chests_key, by<&Store::chestKeyDicInfo, &ChestKeyInfo::chests_id>),
    STEP(s_vip, list<&Store::vipInfoArr>),
    STEP(s_embattle_field, list<&Store::s_embattle_fieldDic>),
    STEP(s_arena_reward, list<&Store::s_arena_rewardDic>),
    STEP(s_queue_item, by<&Store::buildQueueOpenDic, &BuildQueueOpenInfo::queue_count>),
    STEP(s_starupgrade, by<&Store::totemInfoDic, &TotemInfo::starupgrade_id>),
    STEP(s_staruniqueskill, by<&Store::totemSkillInfoDic, &TotemSkillInfo::uniqueskill_id>),
    STEP(s_beast_stage_star_lv, beasts),
    STEP(s_beast_skin, by<&Store::petSkinInfoDic, &BeastSkinInfo::id>),
    STEP(s_medal, list<&Store::medalStaticDic>),
    STEP(s_constant, by<&Store::contantDic, &ContantVo::name>),
    STEP(s_role_level_property, by<&Store::heroMaxPropertyDic, &HeroMaxPropertyVo::user_lv>, GO_ON,
         "s_train_max_property"),
    STEP(s_train_property_consume_prop, list<&Store::addedPropertyNeedDic>, PAUSE),
    STEP(s_train_quality_increase, list<&Store::propertyQualityDic>),
    STEP(s_task, by<&Store::taskInfoArr, &TaskVo::task_id>),
    STEP(s_elitebattle_hunt, list<&Store::topFightVOVet>),
    STEP(s_elitebattle_reset, list<&Store::ResttopFightVOVet>),
    STEP(s_elitebattle_wave_bonus, list<&Store::WuPinFightVOVet>),
    STEP(s_fairy, by<&Store::fairyInfoDic, &FairyInfo::fairy_id>),
    STEP(s_fairy_exp, by<&Store::fairyExpInfoDic, &FairyExpInfo::fairy_level>),
    STEP(s_fairy_call, by<&Store::fairyCallInfoDic, &FairyCallInfo::call_level>),
    STEP(s_fairy_hero_slot, list<&Store::fairyHeroSlotArr>),
    STEP(s_fairy_chip_exchange, list<&Store::fairyChipExchangeArr>),
    STEP(storyTrigge, by<&Store::storyTriggeInfoDic, &StoryTriggeInfo::id>, PAUSE),
    STEP(dialog, byTwo<&Store::dialogInfoDic, &DialogInfo::dialogId, &DialogInfo::stepId>, PAUSE),
    STEP(s_battle_wave_bonus, list<&Store::battleWaveArr>),
    STEP(s_activity, list<&Store::activityInfoArr>),
    STEP(s_activity_reward, list<&Store::activityRewardInfoArr>),
    STEP(buff_info, list<&Store::buffConfigArr>),
    STEP(s_feed, by<&Store::feedInfoDic, &FeedVo::feed_id>),
    STEP(s_open_serve_activity, by<&Store::openServerInfoDic, &OpenServerInfo::activity_type>),
    STEP(s_open_serve_reward, list<&Store::openServerRewardInfoArr>),
    STEP(s_active, by<&Store::activeInfoDic, &ActiveVo::active_id>),
    STEP(s_active_gift_reward, list<&Store::activeRewardInfoArr>),
    STEP(s_daily_login_reward, loginGifts),
    STEP(s_limit_goods, list<&Store::limitGoodsInfoArr>),
    STEP(s_chat_gonggao, list<&Store::chatTemplateArr>),
    STEP(s_fight_soul, by<&Store::fightSoulInfoDic, &FightSoulVo::soul_level>),
    STEP(s_jar_reward, list<&Store::breakJarAwardItems>),
    STEP(endlessBossConfig, list<&Store::endlessBossConfig>),
    STEP(s_reputation_battle_reward, list<&Store::fameTollGateStaticDatas>),
    STEP(s_reputation_pet_gain, list<&Store::fameDuplicateAwardDatas>),
    STEP(s_pet, list<&Store::petStaticDatas>),
    STEP(s_pet_grow, growth),
    STEP(s_pet_second_skill, list<&Store::petSecondSkillStaticDatas>),
    STEP(s_pet_skill_gain, list<&Store::petSecondSkillGainStaticDatas>),
    STEP(
        imageGuider, [](Store& store, const Table& rows) { raw(store.imageGuiderInfo, "id", rows); }, GO_ON,
        "imageGuiderCsv"),
    STEP(s_everyday_task, [](Store& store, const Table& rows) { raw(store.everydayTaskInfo, "task_id", rows); }),
    STEP(s_soulbattle_reward, [](Store& store, const Table& rows) { raw(store.heroicDungeonsInfo, "point_id", rows); }),
    STEP(jumpEquipHole, [](Store& store, const Table& rows) { raw(store.equipHoleJumpInfo, "hole_id", rows); }),
    STEP(s_pay, [](Store& store, const Table& rows) { raw(store.payCSVInfoDic, "pay_id", rows); }),
    STEP(s_union_building, list<&Store::guildBuildingStaticDatas>),
    STEP(pay, [](Store& store, const Table& rows) { raw(store.rechargeInfo, "id", rows); }),
};

}   // namespace

std::span<const TableStep> tableSteps() { return STEPS; }

}   // namespace zenka
