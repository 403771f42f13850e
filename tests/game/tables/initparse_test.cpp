// The start-up fills the store, from the package or from loose files, and then lets the player sign in.
#include "game/common/initevent.h"
#include "game/common/zenkaconfig.h"
#include "game/tables/battlemaps.h"
#include "game/tables/companions.h"
#include "game/tables/events.h"
#include "game/tables/guide.h"
#include "game/tables/heroes.h"
#include "game/tables/initparse.h"
#include "game/tables/items.h"
#include "game/tables/monsters.h"
#include "game/tables/places.h"
#include "game/tables/shops.h"
#include "game/tables/skills.h"
#include "game/tables/town.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "tests/support/scene.h"
#include "tests/support/tables.h"

namespace zenka {
namespace {

// The tables as files; a test may break one.
class Files : public ILoadedFiles {
public:
    std::string xml = "<config><appID>2</appID><medalOpen>12</medalOpen><glints><isopen>1</isopen>"
                      "<openglintUrl>a</openglintUrl></glints></config>";
    std::unordered_map<std::string, std::optional<std::string>> instead;

    pugi::xml_document config() override { return readXml(xml); }
    std::optional<std::string> text(const std::string& name) override {
        if (const auto changed = instead.find(name); changed != instead.end()) return changed->second;
        std::string file = name == "s_hero_skill_slot"      ? "s_open_hero_skill_slot"
                           : name == "s_train_max_property" ? "s_role_level_property"
                           : name == "imageGuiderCsv"       ? "imageGuider"
                                                            : name;
        std::string csv = readFile(ASSETS "/tables/" + file + ".csv").value();
        for (std::size_t i = 0; (i = csv.find('\n', i)) != csv.npos; i += 2) csv.insert(i, "\r");
        return csv;
    }
};

class StartUp : protected Tables, public Scene {
protected:
    void TearDown() override {
        device->loop->game->dispose(), device->loop->overlay->dispose();
        device = nullptr, ear = nullptr, files = nullptr;
        empty();   // the rows are the store's to keep
        Scene::TearDown();
    }

    template <class Loader> void start() {
        root->mapValue<ILoadedFiles>(files);
        root->command<Loader>(root->here, InitEvent::INIT_PARSE_DATA, {.once = true});
        ear->hear(root->here, InitEvent::INIT_USER_LOGIN, "login");
        ear->hear(root->everywhere, InitParse::FAILED, "failed");
        root->here->raise(InitEvent::INIT_PARSE_DATA);
    }
    void wait(int pauses) {
        for (int i = 0; i < pauses; ++i) device->loop->timers->turn(0.031);
    }

    Ref<Program> device = make<Program>(make<MainLoop>(), Program::SILENT);
    Ref<Files> files = make<Files>();
    Ref<Ear> ear = make<Ear>();
};

// All that the store holds, as text.
std::string dump(const StaticInfoManager& store);

TEST_F(StartUp, FillsTheStoreInPausesAndThenSignsInOnce) {
    start<InitParseDataByASCommand>();
    EXPECT_FALSE(store->buildingInfo.empty());
    EXPECT_TRUE(store->equipStaticInfoDic.empty()) << "a pause comes first";
    wait(7);
    EXPECT_EQ(ear->heard, "");
    wait(1);
    EXPECT_EQ(ear->heard, "login");
    EXPECT_EQ(store->rechargeInfo.size(), 9u);

    root->here->raise(InitEvent::INIT_PARSE_DATA);
    wait(20);
    EXPECT_EQ(ear->heard, "login");

    EXPECT_TRUE(store->isNorvik());
    EXPECT_EQ(store->glintCofing->isopen, 1);
    EXPECT_EQ(store->glintCofing->openglintUrl, "a");
    EXPECT_EQ(store->bugBackMsgURL, "");
    EXPECT_EQ(ZenkaConfig::getInstance()->medalOpen, 12);
}

TEST_F(StartUp, LooseFilesGiveTheSameStore) {
    start<InitParseDataByASCommand>();
    wait(8);
    const std::string compiled = dump(*store);
    empty();

    auto local = make<Context>(stage.get(), root.get());
    local->command<InitParseCommand>(local->here, InitEvent::INIT_PARSE_DATA);
    local->here->raise(InitEvent::INIT_PARSE_DATA);
    wait(8);
    EXPECT_GT(compiled.size(), 100000u);
    EXPECT_TRUE(dump(*store) == compiled);
    local->dispose();
}

TEST_F(StartUp, ABrokenTableIsNamedAndNobodySignsIn) {
    files->instead["s_union_building"] = "type,level,ps\r0,1,{}\r0,2,{broken";
    start<InitParseCommand>();
    wait(20);
    EXPECT_EQ(ear->heard, "failed");
    ASSERT_EQ(trace.size(), 1u);
    EXPECT_NE(trace[0].find("s_union_building, row 2, ps"), std::string::npos) << trace[0];
    expectedTrace = trace;
}

TEST_F(StartUp, ATableWithoutItsTextStopsTheStart) {
    files->instead["s_hero"] = std::nullopt;
    start<InitParseCommand>();
    EXPECT_EQ(ear->heard, "failed");
    EXPECT_TRUE(store->heroInfoDic.empty());
    expectedTrace = trace;
}

void put(std::string& all, const Record& row) {
    for (const Field& field : row.fields())
        if (field.type->get) (all += field.name) += "=" + writeJson({{"", row.get(field.name)}}) + " ";
    all += "\n";
}
void put(std::string& all, const Value& row) { all += writeJson(row) + "\n"; }
void put(std::string& all, const std::string& text) { all += text + "\n"; }
template <class T> void put(std::string& all, const Ref<T>& row) { put(all, *row); }
template <class T> void put(std::string& all, const std::vector<T>& rows) {
    for (const T& row : rows) put(all, row);
}
template <class T> void put(std::string& all, const Keyed<T>& rows) {
    for (const auto& [key, row] : rows) all += key.text() + ": ", put(all, row);
}

std::string dump(const StaticInfoManager& store) {
    std::string text;
    const auto all = [&](const auto&... tables) { (put(text, tables), ...); };
    all(store.materialStaticInfoDic, store.gemStaticInfoDic, store.seedInfoDic, store.equipStaticInfoDic,
        store.equipStarLevelInfoDic, store.gemHoleOpenInfoDc, store.hechengInfoDic, store.bagExtendStaticInfoDic,
        store.chestKeyDicInfo, store.equipHoleJumpInfo, store.heroInfoDic, store.heroRemanieDic, store.heroStarInfoDic,
        store.expInfoDic, store.heroSkillInfoDic, store.heroSkillLevelInfoDic, store.heroSkillSlotArr,
        store.s_embattle_fieldDic, store.trainHeroDic, store.medalStaticDic, store.heroMaxPropertyDic,
        store.addedPropertyNeedDic, store.propertyQualityDic, store.fightSoulInfoDic, store.fairyInfoDic,
        store.fairyExpInfoDic, store.fairyCallInfoDic, store.fairyHeroSlotArr, store.fairyChipExchangeArr,
        store.petStaticDatas, store.petGrowStaticDatas, store.petSecondSkillStaticDatas,
        store.petSecondSkillGainStaticDatas, store.petInfoDic, store.petPropInfoDic, store.petSkinInfoDic,
        store.totemInfoDic, store.totemSkillInfoDic, store.HuntingMapDataInfoDic, store.HuntingPointNameDic,
        store.FroceGainInfoDic, store.ConsumptionFroceGainInfoDic, store.monsterStaticInfoDic, store.battleWaveArr,
        store.buffConfigArr, store.topFightVOVet, store.ResttopFightVOVet, store.WuPinFightVOVet,
        store.endlessBossConfig, store.heroicDungeonsInfo, store.fameTollGateStaticDatas, store.fameDuplicateAwardDatas,
        store.play_system_inf, store.open_tower_inf, store.s_arena_rewardDic, store.battleMaps, store.monsterConfigs,
        store.buildingInfo, store.buildQueueOpenDic, store.fieldInfoDic, store.fishInfoDic, store.mineProductDic,
        store.fuzzletStaticInfoDic, store.guildBuildingStaticDatas, store.chatTemplateArr,
        store.guildIncenseStaticDatas, store.masterRelationVec, store.taskInfoArr, store.updateTaskRewardStaticInfoDic,
        store.everydayTaskInfo, store.openListInfoDic, store.guiderListInfoDic, store.storyTriggeInfoDic,
        store.dialogInfoDic, store.imageGuiderInfo, store.randomFamilyInfoArr, store.randomManNameInfoArr,
        store.randomWomanNameInfoArr, store.keywordsArr, store.pubRecruitInfo, store.pubRecruitRewardInfo,
        store.pubRecruitSoulInfo, store.vipInfoDic, store.vipInfoArr, store.payCSVInfoDic, store.rechargeInfo,
        store.feedInfoDic, store.activityInfoArr, store.activityRewardInfoArr, store.openServerInfoDic,
        store.openServerRewardInfoArr, store.activeInfoDic, store.activeRewardInfoArr, store.dailyGiftPackInfoArr,
        store.limitGoodsInfoArr, store.LoginPrizeDataInfoDic, store.rankPrizeDataInfoDic, store.onlineBoxDic,
        store.breakJarAwardItems, store.activeHallInfoArr, store.activeHallRewardInfoArr, store.contantDic);
    return text;
}

}   // namespace
}   // namespace zenka
