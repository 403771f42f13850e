// Everything that the game knows before it asks the server: all static tables, as rows with a key or as lists in the
// order of their table. The start-up fills it once, before the game login; from then on features read the fields or
// ask the look-ups.
#pragma once

#include "game/tables/keyed.h"
#include "runtime/base/object.h"

#include <functional>

namespace zenka {

class ActiveHallRewardVo;
class ActiveHallVo;
class ActiveRewardVo;
class ActiveVo;
class ActivityRewardVo;
class ActivityVo;
class ArenaRewardVO;
class BagExtendInfo;
class BaseItemInfo;
class BattleMapConfigData;
class BattleVO;
class BeastInfo;
class BeastPropInfo;
class BeastSkinInfo;
class BreakJarAwardVO;
class BuffVO;
class BuildingInfo;
class BuildQueueOpenInfo;
class ChatTemplateVO;
class ChestKeyInfo;
class ConsumptionFroceGainInfo;
class ContantVo;
class DialogInfo;
class EndlessConfigVO;
class EquipmentStaticInfo;
class EquipStarLevelInfo;
class ExpInfo;
class FairyCallInfo;
class FairyChipExchangeInfo;
class FairyExpInfo;
class FairyHeroSlotInfo;
class FairyInfo;
class FairyShopVo;
class FameDuplicateAwardVO;
class FameDuplicateStaticVO;
class FeedVo;
class FieldInfo;
class FightSoulVo;
class FishInfo;
class FormationConditionVO;
class FroceGainInfo;
class FuzzletInfo;
class GemHoleOpenInfo;
class GemStaticInfo;
class GiftPackVo;
class GlintCofing;
class GlintVo;
class GuiderInfo;
class GuildBuildingStaticVO;
class GuildIncenseStatcVO;
class HechengInfo;
class HeroInfo;
class HeroMaxPropertyVo;
class HeroRemanieInfo;
class HeroSkillInfo;
class HeroSkillLevelInfo;
class HeroSkillSlotInfo;
class HeroStarInfo;
class HuntingMapDataInfo;
class HuntingPointNameVO;
class KillMouseVo;
class LimitGoodsInfo;
class LotteryPrizeInfo;
class LotteryRankStepInfo;
class MasterRelationVo;
class MaterialStaticInfo;
class MedalStaticVo;
class MineProduct;
class MonsterConfigData;
class MonsterInfoVo;
class OnlineBoxGiftVo;
class OpenListInfo;
class OpenMapTowerInfo;
class OpenServerInfo;
class OpenServerRewardInfo;
class PetGrowStaticVO;
class PetSecondSkillStaticVo;
class PetSkillGainVo;
class PetStaticVO;
class PlaySystemInfo;
class PropertyQualityVo;
class PubOldVo;
class RecruitRewardVo;
class RecruitSoulVo;
class RecruitVo;
class ResetTopFightVO;
class SeedInfo;
class StoryTriggeInfo;
class TaskVo;
class TopFightVO;
class TotemInfo;
class TotemSkillInfo;
class TrainHeroInfo;
class TrainPropertyNeedVo;
class UpdateTaskRewardVo;
class VipInfo;
class VipVo;
class WuPinTopFightVO;

class StaticInfoManager : public Object {
public:
    static StaticInfoManager* getInstance();   // made by the first call
    static void close();                       // the next call makes a new, empty one

    StaticInfoManager();
    ~StaticInfoManager() override;

    template <class R> using Rows = Keyed<Ref<const R>>;
    template <class R> using List = std::vector<Ref<const R>>;

    // Items and equipment
    Rows<MaterialStaticInfo> materialStaticInfoDic;   // by item_id, like the next three
    Rows<GemStaticInfo> gemStaticInfoDic;
    Rows<SeedInfo> seedInfoDic;
    Rows<EquipmentStaticInfo> equipStaticInfoDic;
    Rows<EquipStarLevelInfo> equipStarLevelInfoDic;   // by star_level
    Rows<GemHoleOpenInfo> gemHoleOpenInfoDc;          // by hole_num
    Rows<HechengInfo> hechengInfoDic;                 // by the item_id that is used up
    Rows<BagExtendInfo> bagExtendStaticInfoDic;       // by extend_count
    Rows<ChestKeyInfo> chestKeyDicInfo;               // by chests_id
    Keyed<Value> equipHoleJumpInfo;                   // by hole_id

    // Heroes, skills and training
    Rows<HeroInfo> heroInfoDic;             // by hero_id
    Rows<HeroRemanieInfo> heroRemanieDic;   // by the hero_id that is remade
    List<HeroStarInfo> heroStarInfoDic;
    Rows<ExpInfo> expInfoDic;   // by level
    List<HeroSkillInfo> heroSkillInfoDic;
    List<HeroSkillLevelInfo> heroSkillLevelInfoDic;
    List<HeroSkillSlotInfo> heroSkillSlotArr;
    List<FormationConditionVO> s_embattle_fieldDic;
    Rows<TrainHeroInfo> trainHeroDic;   // by cell_id
    List<MedalStaticVo> medalStaticDic;
    Rows<HeroMaxPropertyVo> heroMaxPropertyDic;   // by user_lv
    List<TrainPropertyNeedVo> addedPropertyNeedDic;
    List<PropertyQualityVo> propertyQualityDic;
    Rows<FightSoulVo> fightSoulInfoDic;   // by soul_level

    // Fairies, pets, the beast and the star altar
    Rows<FairyInfo> fairyInfoDic;           // by fairy_id
    Rows<FairyExpInfo> fairyExpInfoDic;     // by fairy_level
    Rows<FairyCallInfo> fairyCallInfoDic;   // by call_level
    List<FairyHeroSlotInfo> fairyHeroSlotArr;
    List<FairyChipExchangeInfo> fairyChipExchangeArr;
    List<PetStaticVO> petStaticDatas;
    List<PetGrowStaticVO> petGrowStaticDatas;   // one for each type of pet
    List<PetSecondSkillStaticVo> petSecondSkillStaticDatas;
    List<PetSkillGainVo> petSecondSkillGainStaticDatas;
    Rows<BeastInfo> petInfoDic;   // by beast_id
    List<BeastPropInfo> petPropInfoDic;
    Rows<BeastSkinInfo> petSkinInfoDic;       // by id
    Rows<TotemInfo> totemInfoDic;             // by starupgrade_id
    Rows<TotemSkillInfo> totemSkillInfoDic;   // by uniqueskill_id

    // Campaign, battle and PvP
    Rows<HuntingMapDataInfo> HuntingMapDataInfoDic;               // by map_id
    Rows<HuntingPointNameVO> HuntingPointNameDic;                 // by region and place in it: "2-7"
    Rows<FroceGainInfo> FroceGainInfoDic;                         // by id
    Rows<ConsumptionFroceGainInfo> ConsumptionFroceGainInfoDic;   // by num
    Rows<MonsterInfoVo> monsterStaticInfoDic;                     // by monster_id
    List<BattleVO> battleWaveArr;
    List<BuffVO> buffConfigArr;
    List<TopFightVO> topFightVOVet;
    List<ResetTopFightVO> ResttopFightVOVet;
    List<WuPinTopFightVO> WuPinFightVOVet;
    List<EndlessConfigVO> endlessBossConfig;
    Keyed<Value> heroicDungeonsInfo;   // by point_id
    List<FameDuplicateStaticVO> fameTollGateStaticDatas;
    List<FameDuplicateAwardVO> fameDuplicateAwardDatas;
    Rows<PlaySystemInfo> play_system_inf;           // by playSystemId
    Keyed<Rows<OpenMapTowerInfo>> open_tower_inf;   // by play_system_id, then by open_number
    List<ArenaRewardVO> s_arena_rewardDic;
    Rows<BattleMapConfigData> battleMaps;     // the battle asks BattleMapConfigData for them
    Rows<MonsterConfigData> monsterConfigs;   // and MonsterConfigData for these

    // Town and home
    Keyed<Rows<BuildingInfo>> buildingInfo;        // by building_type, then by building_level
    Rows<BuildQueueOpenInfo> buildQueueOpenDic;    // by queue_count
    Rows<FieldInfo> fieldInfoDic;                  // by earth_id
    Rows<FishInfo> fishInfoDic;                    // by fish_id
    Rows<MineProduct> mineProductDic;              // by id
    Rows<FuzzletInfo> fuzzletStaticInfoDic;        // by beast_level
    Ref<const KillMouseVo> killMouseStaticDatas;   // stays empty

    // Guild and chat
    List<GuildBuildingStaticVO> guildBuildingStaticDatas;
    List<ChatTemplateVO> chatTemplateArr;
    List<GuildIncenseStatcVO> guildIncenseStaticDatas;   // stays empty, as the next one
    List<MasterRelationVo> masterRelationVec;

    // Tasks, guide and the making of a character
    Rows<TaskVo> taskInfoArr;                                 // by task_id
    Rows<UpdateTaskRewardVo> updateTaskRewardStaticInfoDic;   // by update_count
    Keyed<Value> everydayTaskInfo;                            // by task_id
    Rows<OpenListInfo> openListInfoDic;                       // by id
    Rows<GuiderInfo> guiderListInfoDic;                       // by flag
    Rows<StoryTriggeInfo> storyTriggeInfoDic;                 // by id
    Keyed<Rows<DialogInfo>> dialogInfoDic;                    // by dialogId, then by stepId
    Keyed<Value> imageGuiderInfo;                             // by id
    std::vector<std::string> randomFamilyInfoArr, randomManNameInfoArr, randomWomanNameInfoArr;
    std::vector<Value> keywordsArr;   // "name" must not be part of a player's name

    // Recruiting, shops, VIP, recharge and feeds
    List<RecruitVo> pubRecruitInfo;
    List<RecruitRewardVo> pubRecruitRewardInfo;
    List<RecruitSoulVo> pubRecruitSoulInfo;
    Rows<VipInfo> vipInfoDic;     // by id
    List<VipVo> vipInfoArr;       // at its VIP level
    Keyed<Value> payCSVInfoDic;   // by pay_id
    Keyed<Value> rechargeInfo;    // by id
    Rows<FeedVo> feedInfoDic;     // by feed_id
    Ref<const GlintVo> glintVo;   // stays empty

    // Events, sign-in and gifts
    List<ActivityVo> activityInfoArr;
    List<ActivityRewardVo> activityRewardInfoArr;
    Rows<OpenServerInfo> openServerInfoDic;   // by activity_type
    List<OpenServerRewardInfo> openServerRewardInfoArr;
    Rows<ActiveVo> activeInfoDic;   // by active_id
    List<ActiveRewardVo> activeRewardInfoArr;
    List<GiftPackVo> dailyGiftPackInfoArr;
    List<LimitGoodsInfo> limitGoodsInfoArr;
    Rows<LotteryPrizeInfo> LoginPrizeDataInfoDic;     // by id
    Rows<LotteryRankStepInfo> rankPrizeDataInfoDic;   // by id
    Rows<OnlineBoxGiftVo> onlineBoxDic;               // by box_id
    List<BreakJarAwardVO> breakJarAwardItems;
    List<ActiveHallVo> activeHallInfoArr;   // stays empty, as the next one
    List<ActiveHallRewardVo> activeHallRewardInfoArr;

    Rows<ContantVo> contantDic;   // by name

    // From config.xml
    enum Edition { OWN, SOCIAL_PLATFORM, WEB_PORTAL, SECOND_PORTAL };
    int appID = OWN;
    bool isSelf() const { return appID == OWN; }
    bool isPalvane() const { return appID == SOCIAL_PLATFORM; }
    bool isNorvik() const { return appID == WEB_PORTAL; }
    bool isLumo() const { return appID == SECOND_PORTAL; }
    int isOpenZenka = 0;
    Ref<const GlintCofing> glintCofing;
    std::string bugBackBitmapURL, bugBackMsgURL;   // take the picture and the words of a player's problem report

    // Shared for the run of the program
    int app_zk = 0;             // other than 0, it goes with every request
    bool isConusemrTs = true;   // paid actions ask first; the player may switch it off
    bool isOpenBugBack = false;
    Ref<Object> bugBackBitMapData;   // the picture of a problem report; the shell draws it
    Ref<Object> userExpIcon;         // the player panel's bar
    std::function<double(const std::string& itemId)> bagItemCount;   // the bag answers it, once there is one

    // Look-ups. Where nothing is said, they give none, 0 or an empty list for what is missing. A server may be newer than
    // these tables: whoever shows what it has sent looks with find, so that one unknown row doesn't end a whole list.
    const BaseItemInfo* findBaseItemInfo(const Key& itemId) const;   // of any kind of item
    std::string itemName(const Key& itemId) const;                   // its number if it is unknown
    const FairyInfo* findFairyInfo(const Key& fairyId) const;
    const BaseItemInfo* getBaseItemInfo(const Key& itemId) const;               // an error if there is none
    const FairyInfo* getFairyInfoById(const Key& fairyId) const;                // an error if there is none
    const BeastSkinInfo* getPetSkinInfoByID(int id) const;                      // an error if there is none
    const BuildingInfo* getBuildingStaticData(int type, int level = 1) const;   // an error if there is none
    void setMallType(BaseItemInfo* item) const;   // before a paid action: how it is paid for

    const HeroInfo* getHeroInfoByHeroId(const Key& heroId) const;
    const HeroInfo* getHeroInfoByHeroName(const std::string& name) const;
    const HeroInfo* getFirstPhaseHeroInfo(const Key& heroId) const;   // the form that the hero was recruited in
    std::vector<const HeroInfo*> getHeroInfoListByPhase(int phase = 0) const;
    std::vector<const HeroInfo*> getFirstPhaseHeroInfoList() const;
    const HeroRemanieInfo* getHeroRemanieInfoByHeroId(int heroId) const;
    const HeroRemanieInfo* getHeroRemanieInfoByNextHeroId(const Key& heroId) const;
    const HeroStarInfo* getHeroStarInfoByHeroId(const Key& heroId, double starLevel) const;
    const RecruitSoulVo* getPubRecruitSoulInfoById(const Key& heroId) const;

    const HeroSkillInfo* getHeroSkillInfoBySkillID(int skillId) const;
    std::vector<const HeroSkillLevelInfo*> getHeroSkillLevelByLevel(int skillId) const;   // all levels of a skill
    const HeroSkillSlotInfo* getHeroSkillSlotInfoBySlotId(int slotId) const;
    int getHeroSkillMaxSlotByUserLv(int level) const;   // how many are open
    const BuffVO* getBuffVOByID(double buffId) const;

    enum TrainingCost { GOLD = 1, STONES = 2 };
    int getNextTrainNeedStoneByTotalPoint(int total, int kind) const;
    const PropertyQualityVo* getPropertyQualityByPoint(int value) const;
    const PropertyQualityVo* getPropertyQualityByPointArr(const std::vector<int>& values) const;   // by the least
    int getHeroMaxPropertyByLv(int level) const;
    std::vector<const MedalStaticVo*> getMedalStaticDataByType(int type) const;

    Ref<const FightSoulVo> getSoulInfoById(int soulLevel) const;   // level 0 is a new, empty one
    std::vector<const FightSoulVo*> getSoulArrByStageId(int stage) const;
    const FightSoulVo* getMaxSoulInfoByStage(int stage) const;
    int getSoulTotalAttributeByName(const FightSoulVo* soul, const std::string& attribute) const;
    std::string getSoulPropsTextByStage(int stage, const FightSoulVo* soul) const;   // "力量+12"

    int getFairyMaxSlotByHeroLv(int level) const;
    const FairyHeroSlotInfo* getSlotInfoBySlotId(int slotId) const;
    const FairyCallInfo* getCallInfoByid(int level) const;
    int getFairyCurExpByQuality(int quality) const;
    int getFairyMaxExpByLevelAndQuality(int level, int quality) const;
    std::vector<Ref<FairyShopVo>> getFairyShopListByLv(int level) const;

    const PetStaticVO* heroPetDataById(int petId) const;
    const PetGrowStaticVO* getPetGrowStaticVoByType(int type) const;
    const PetSecondSkillStaticVo* getPetSecondSkillById(int skillId) const;
    std::vector<const PetSecondSkillStaticVo*> getSecondSkillByType(int attribute) const;
    int getMaxSecondSkillLevel(int petType) const;   // 1 if there is none
    const BeastInfo* getPetInfoByID(const Key& beastId) const;
    std::vector<const BeastPropInfo*> getPropById(int beastId) const;   // what the beast has gained so far
    Keyed<const BeastInfo*> getStarInfoByPetLv(int stage) const;        // by star_level

    const HuntingMapDataInfo* getHuntingMapDataInfoByLevel(int stage) const;
    const HuntingMapDataInfo* getHuntingMapDataInfoByLevel2(int stage) const {
        return getHuntingMapDataInfoByLevel(stage);
    }
    std::vector<const BattleVO*> getBattleWaveArr(int stage) const;
    const MonsterInfoVo* getMonsterInfoVoByMonsterID(double id) const;
    const TopFightVO* getTopFightVoByPointId(int pointId) const;
    const EndlessConfigVO* getEndlessBossConfigVO(int waveId) const;
    const FameDuplicateStaticVO* getFameTollGateStaticVoByPointId(int pointId) const;
    std::vector<const PetStaticVO*> getFameDuplicateAwardPetsByPointId(int pointId) const;
    const ArenaRewardVO* getArenaRewardVO(int rank) const;

    const GemHoleOpenInfo* getGemHoleOpenInfoByholeNum(double hole) const;
    std::string getJumpByEquipHole(int hole) const;
    const KillMouseVo* getKillMouseData() const { return killMouseStaticDatas; }
    const GuildBuildingStaticVO* getGuildBuildByTypeAndLevel(int type, int level) const;
    const GuildIncenseStatcVO* getIncenseDataByTypeAndLevel(int type, int level) const;
    std::string getChatTemplate(int actType) const;
    double getMasterRelationMaxByValue(double intimacy) const;   // the value itself at the top
    int getMasterLvByValue(double intimacy) const;               // 1 if there is none
    const TaskVo* getTaskVo(const Key& taskId) const;
    int getContantValueByType(const std::string& name) const;

    const RecruitVo* getRecruitInfoById(int recruitId) const;
    const RecruitRewardVo* getRecruitRewardInfoById(int) const { return nullptr; }   // the server keeps them
    std::vector<const PubOldVo*> getHeroLevelArr(const List<PubOldVo>& heroes, int level) const;
    const OpenServerInfo* getOpenServerInfoByActiveId(int type) const;
    std::vector<const OpenServerRewardInfo*> getOpenServerRewardByActiveId(int type) const;
    const OnlineBoxGiftVo* getOnlineBoxGifts(int boxId) const;
    const ActiveVo* getActiveInfoByActiveId(int activeId) const;
    std::vector<const ActiveRewardVo*> getActiveRewardArrByActiveId(int activeId) const;
    const ActiveHallVo* getActiveHallInfoByActiveId(int activeId) const;
    std::vector<const ActiveHallRewardVo*> getActiveHallRewardArrByIdAndPeriod(int activeId, int periodId) const;
    const GiftPackVo* getDailyGiftInfoByIdAndStage(int packId, int packLevel) const;
    std::vector<const GiftPackVo*> getDailyGiftArrById(int packId) const;
};

}   // namespace zenka
