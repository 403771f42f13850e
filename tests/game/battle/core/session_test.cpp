// A whole battle without its map: the shell's module, a server that answers when it is told to, and a field that writes
// down what it is ordered to do.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/field.h"
#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/steploadermanager.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/battle/core/wiring.h"
#include "game/battle/core/zenkabattle.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/loadingmodule.h"
#include "game/resources/resourcefacade.h"
#include "game/tables/battlemaps.h"
#include "game/ui/alertmodule.h"
#include "runtime/files/file.h"
#include "runtime/render/picture_file.h"
#include "tests/game/campaign/campaignaccount.h"
#include "tests/support/gamefonts.h"
#include "tests/support/written.h"

#include <chrono>
#include <unistd.h>

namespace zenka::battle {

namespace {

// Map, waves and towers in one.
class Field : public BaseModel, public IGameMap, public IWaves, public ITowers {
public:
    static inline Field* now = nullptr;
    static inline std::string log;
    Field() { now = this; }

    void enterToMap(int mapId) override { log += "map" + std::to_string(mapId) + " "; }
    void creatWaveByLevelIdAndWaveIdCopy(int, int wave) override { log += "draw" + std::to_string(wave) + " "; }
    void creatWaveByLevelIdAndWaveId(int, int wave) override { log += "take" + std::to_string(wave) + " "; }
    void startWave() override { log += "go "; }
    void stopWave() override { log += "stop "; }

    std::vector<int> buildPoints() const override { return {1, 2, 3}; }
    bool hasBuildPoint(int point) const override { return point <= 3; }
    void openBuildPoint(int point) override { log += "open" + std::to_string(point) + " "; }
    BattleHeroDataVo* heroOn(int point) const override {
        const auto found = towers.find(point);
        return found == towers.end() ? nullptr : found->second.get();
    }
    void creatTower(int point, int type, BattleHeroDataVo* hero, int level) override {
        log +=
            std::to_string(type) + "@" + std::to_string(point) + (level > 1 ? "lv" + std::to_string(level) : "") + " ";
        towers[point] = hero;
        hero->setIsUsed(true);
    }
    void sellTower(int point) override {
        log += "-" + std::to_string(point) + " ";
        towers[point]->setIsUsed(false);
        towers.erase(point);
    }
    void setLeftTime(int point, int time) override {
        log += "wait" + std::to_string(point) + ":" + std::to_string(time) + " ";
    }
    void removeAllState() override {}

private:
    void reset() override { towers.clear(); }
    std::map<int, Ref<BattleHeroDataVo>> towers;
};

void joinField(Wiring& battle) {
    battle.model<Field>(Turn::GameMapModel);
    battle.answers<IGameMap, Field>();
    battle.answers<IWaves, Field>();
    battle.answers<ITowers, Field>();
}

class Battle : public CampaignAccount {
protected:
    Battle() {
        ZenkaConfig::getInstance()->resourcePath = folder;
        write("map7.csv", "waveId,mapID,monsterNum\r1,7,1\r2,7,1\r3,7,1\r");
        writePicture(folder + "image/fight/fightMap/map7.jpg", {1, 1, {0, 0, 0, 255}});
        add([&] {
            BattleMapConfigData::addBattleMapConfigData({{"configId", 7},
                                                         {"waveDataConfigName", "map7"},
                                                         {"backgroundPicName", "map7"},
                                                         {"mapDataConfigName", "null"},
                                                         {"hpMax", 20}});
            for (const auto& [id, hero] : store->heroInfoDic) written(hero).rightfruits = "1001,1003";
            importBattleTables();
        });
        ZenkaStage* const stage = loop->game->addChild(make<ZenkaStage>());
        stage->initScale();
        SYS::STAGE = stage, SYS::OSTAGE = loop->overlay;
        AlertModule::getInstance()->initStage(stage);
        std::string pictures;   // of messages; their sizes will do
        for (const char* name : {"popWindowAlphaMaskImage", "alertBg", "btnOk", "floatBg"})
            pictures += "<SubTexture name='" + std::string(name) + "' x='0' y='0' width='46' height='46'/>";
        const auto page = make<Page>(64, 64);
        ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(
            "base_ui2_gpu", make<Atlas>("<TextureAtlas>" + pictures + "</TextureAtlas>", [&](int) { return page; }));
        written(user->userVo()).physicalMax = 100;
        joins = std::exchange(ZenkaBattle::joins, {joinCore, joinField});
        shell = make<Shell>();
    }
    void TearDown() override {
        shell->dispose();
        shell = nullptr, ear = nullptr;
        ZenkaBattle::joins = joins;
        SYS::STAGE = nullptr, SYS::OSTAGE = nullptr;
        Field::log.clear();
        WaveUnitConfigData::waveUnitConfigDataMap() = {};
        CampaignAccount::TearDown();
        std::filesystem::remove_all(folder);
    }
    void write(const std::string& name, std::string_view text) {
        const std::string path = folder + "image/fight/fightMap/" + name;
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        ASSERT_TRUE(replaceFile(path, text));
    }

    // What the town does with a battle.
    struct Shell : Object {
        Ref<ZenkaBattle> battle;
        Ref<BattleDataVo> data = make<BattleDataVo>();
        Ref<Object> everywhere;
        std::string heard;

        void fight(Stage* stage, Object* bus) {
            everywhere = bus;
            battle = make<ZenkaBattle>();
            listen(battle, BattleToModuleEvent::BATTLEFIELDCREATOVER, &Shell::onField);
            listen(battle, BattleToModuleEvent::OUTFROMBATTLEFIELD, &Shell::onLeft);
            stage->addChild(battle);
        }
        void onField() {
            heard += "field ";
            everywhere->raise(BattleToModuleEvent::ENTERTOBATTLEFIELD, *data);
        }
        void onLeft() {
            heard += "left ";
            std::exchange(battle, nullptr)->dispose();
        }
    };

    void enter() {
        shell->data->mapId = 7;
        shell->data->heroAry = {heroes->getHeroById(1001), heroes->getHeroById(1101)};   // 11 and 21 are theirs
        shell->fight(loop->game, root->everywhere);
        EXPECT_EQ(shell->heard, "");
        turn(Clock::STEP);
        EXPECT_EQ(std::exchange(shell->heard, {}), "field ");
    }
    template <class Condition> [[nodiscard]] bool until(Condition reached) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(100);   // the machine may be busy
        while (!reached() && std::chrono::steady_clock::now() < end) {
            answers->deliver(answers->awaited() ? 0.001 : 0);
            turn();
        }
        return reached();
    }
    void begin(const std::string& reply) {
        enter();
        ear->hear(root->everywhere, UserDataEvent::IMPORTUSERDATA, "hud");
        server->reply(shell->data->isEndless ? RemoteList::ENDLESSBATTLEFIELD_GETDATA : RemoteList::BATTLEFIELD_GETDATA,
                      reply);
        ASSERT_TRUE(until([this] { return !ear->heard.empty(); }));
        ear->heard.clear();
    }
    UserDataModel& session() {
        for (const auto& model : LogicManager::getInstance()->modelVector())
            if (auto* const found = dynamic_cast<UserDataModel*>(model.get())) return *found;
        throw std::logic_error("no battle");
    }
    void wave(int left) {   // the player starts it, and this is left of the base in the end
        root->everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
        session().userDataVo()->setHp(left);
        session().finishWave();
    }
    void tapBeside() {   // closes a message or the loading overlay
        for (int i = 0; i < 30; ++i) turn();
        loop->input->press({20, 20}, 1), turn();
        loop->input->lift({20, 20}, 1), turn();
    }
    std::string did() { return std::exchange(Field::log, {}); }
    static bool shows(const Display& top, std::string_view text) {
        const auto* const label = dynamic_cast<const Label*>(&top);
        return (label && label->text() == text) ||
               std::ranges::any_of(top.children(), [=](const auto& child) { return shows(*child, text); });
    }

    const std::string folder = testing::TempDir() + "battle" + std::to_string(getpid()) + "/";
    std::vector<void (*)(Wiring&)> joins;
    Ref<Shell> shell;
    Ref<Ear> ear = make<Ear>();
};

}   // namespace

TEST_F(Battle, TheFirstTowersComeOneByOneAndThenTheHud) {
    begin(R"({"s": "0", "pointInstanceId": 5, "surplusEnergy": 40, "waveId": "2", "pointData": [
        {"towerId": 1, "towerLevel": 3, "type": 1003, "userHeroId": 11}, {"towerId": 2, "type": 0, "userHeroId": 0},
        {"towerId": 3, "towerLevel": 1, "type": 1001, "userHeroId": 99}, {"towerId": 9, "type": 1001, "userHeroId": 21}],
        "upgradeData": [{"towerId": 1, "leftTime": 60}, {"towerId": 2, "leftTime": 60}]})");
    EXPECT_EQ(did(), "map7 1003@1lv3 open2 open3 wait1:60 ");
    const UserDataVo& battle = *session().userDataVo();
    EXPECT_EQ(battle.hp(), 20);
    EXPECT_EQ(battle.energy(), 40);
    EXPECT_EQ(battle.waveId(), 2);
    EXPECT_EQ(battle.lastWaveId, 3);
    ASSERT_EQ(battle.selectTowerVector.size(), 2);
    EXPECT_EQ(battle.selectTowerVector[0]->towerConfigId, 1001);
}

// Whatever goes wrong on the way in, the player comes back to the town.
TEST_F(Battle, ARefusedEntryLeadsBack) {
    enter();
    server->reply(RemoteList::BATTLEFIELD_GETDATA, R"({"f": "1156"})");
    EXPECT_EQ(shell->heard, "");
    tapBeside();
    EXPECT_EQ(shell->heard, "left ");
}

TEST_F(Battle, AMissingRowLeadsBack) {
    shell->data->heroAry = {heroes->getHeroById(1001)};
    written(store->heroInfoDic["1001"]).rightfruits = "77";
    enter();
    EXPECT_EQ(trace.size(), 1);
    trace.clear();
    tapBeside();
    EXPECT_EQ(shell->heard, "left ");
}

TEST_F(Battle, AMissingFileLeadsBackAndTheNextBattleIsFree) {
    std::filesystem::remove(folder + "image/fight/fightMap/map7.jpg");
    enter();
    server->reply(RemoteList::BATTLEFIELD_GETDATA, R"({"waveId": 1})");
    ASSERT_TRUE(until([this] { return !shell->heard.empty() || (tapBeside(), false); }));
    EXPECT_EQ(std::exchange(shell->heard, {}), "left ");

    writePicture(folder + "image/fight/fightMap/map7.jpg", {1, 1, {0, 0, 0, 255}});
    begin(R"({"waveId": 1})");
}

TEST_F(Battle, AWonWaveBringsItsRewardsAndTheNextOne) {
    CampaignAccount::begin(6);   // stage 7 is the first that was not passed
    user->updatePhysical(50, UserModel::SET);
    begin(R"({"waveId": 1})");
    did();
    ear->hear(root->everywhere, UserDataEvent::CROSSWAVE, "won");
    ear->hear(root->everywhere, UserDataEvent::CROSSLEVEL, "level");
    const double gold = user->userVo()->userMenoy;
    wave(15);
    EXPECT_EQ(server->sent["resultType"], 1);
    EXPECT_EQ(server->sent["hpNow"], 15);
    server->reply(RemoteList::BATTLEFIELD_RESULT, R"({"money": 100, "gmoney": "20", "addExp": 5, "exp": 5, "level": 7,
        "pItemList": [{"itemType": 4, "itemId": 1120001, "itemCount": 2, "userPackageId": 33}]})");
    EXPECT_EQ(did(), "take1 go draw2 ");
    EXPECT_EQ(user->userVo()->userMenoy, gold + 120);
    EXPECT_EQ(user->userVo()->physicalValue, 45);
    EXPECT_EQ(user->userPrevData()[1], 45);   // what the board of a new level shows
    EXPECT_EQ(count("1120001"), 5);
    EXPECT_EQ(session().userDataVo()->hp(), 20);

    for (int i = 0; i < 2; ++i) wave(20), server->reply(RemoteList::BATTLEFIELD_RESULT, "{}");
    EXPECT_EQ(ear->heard, "won won won level");
    EXPECT_TRUE(session().outSign());
    EXPECT_EQ(ground->huntInfo, 8);
}

TEST_F(Battle, ALostWaveIsPlayedAgainWithoutTheServer) {
    begin(R"({"waveId": 1})");
    ear->hear(root->everywhere, UserDataEvent::FAILINWAVE, "lost");
    server->sent = {};
    wave(0);
    EXPECT_EQ(ear->heard, "lost");
    EXPECT_FALSE(server->sent.has());
    EXPECT_EQ(session().userDataVo()->hp(), 20);
}

// Nothing is won and nothing is paid.
TEST_F(Battle, ARefusedResultIsNoVictory) {
    user->updatePhysical(50, UserModel::SET);
    begin(R"({"waveId": 1})");
    did();
    ear->hear(root->everywhere, UserDataEvent::CROSSWAVE, "won");
    ear->hear(root->everywhere, UserDataEvent::WAVEAGAIN, "again");
    wave(20);
    server->reply(RemoteList::BATTLEFIELD_RESULT, R"({"f": "1200", "money": 100})");
    EXPECT_EQ(ear->heard, "");
    tapBeside();
    EXPECT_EQ(ear->heard, "again");
    EXPECT_EQ(did(), "take1 go draw1 ");
    EXPECT_EQ(user->userVo()->physicalValue, 50);
}

TEST_F(Battle, AnEndlessBattleGoesOnWithOtherMonsters) {
    shell->data->isEndless = true;
    begin(R"({"waveId": 2, "killedCount": 40, "buff": {"a": {"type": 1, "ratio": 0.05}},
              "skill": {"x": {"type": 2, "isOpen": 0}}})");
    did();
    ear->hear(root->everywhere, UserDataEvent::ENDLESSCROSSWAVE, "won");
    user->updateInfFightWaveId(9, UserModel::SET);
    EXPECT_EQ(session().getEndLessAddtionalRatio(1), 0.05);
    EXPECT_EQ(session().getEndLessAddtionalRatio(2), 0);
    std::string enabled;
    for (const auto& skill : session().userDataVo()->heroSkillList) enabled += std::to_string(skill->enabled);
    EXPECT_EQ(enabled, "11011");

    session().userDataVo()->setDangqianJiSha(5);
    wave(7);
    EXPECT_EQ(server->sent["count"], 5);
    server->reply(RemoteList::ENDLESSBATTLEFIELD_RESULT, "{}");
    ASSERT_TRUE(until([] { return Field::log.find("draw") != std::string::npos; }));
    EXPECT_EQ(did(), "take2 go draw3 ");
    EXPECT_EQ(ear->heard, "won");
    EXPECT_EQ(session().userDataVo()->hp(), 7);
    EXPECT_EQ(session().userDataVo()->zongJiSha(), 45);
    EXPECT_EQ(user->userVo()->infFightWaveId, 9);   // the best one stays
}

// Refused, the battle goes on where it was. Paid, nothing comes after the rewards.
TEST_F(Battle, AnEndlessRunIsPaidOutOnceWheneverThePlayerAsks) {
    constexpr struct {
        const char* moment;
        bool isAuto, inWave;
    } moments[] = {{"between two waves", false, false},
                   {"while the next one is counted down", true, false},
                   {"in a wave", false, true},
                   {"in a wave that came by itself", true, true}};
    shell->data->isEndless = true;
    ear->hear(root->everywhere, UserDataEvent::CROSSWAVE, "paid");
    for (const auto& [moment, isAuto, inWave] : moments) {
        SCOPED_TRACE(moment);
        begin(R"({"waveId": 2})");
        if (isAuto) session().openAutoStart();
        if (inWave) root->everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
        did();

        session().endLessExit();
        wait(8);
        EXPECT_EQ(did(), "");
        server->reply(RemoteList::ENDLESSBATTLEFIELD_ENDBATTLE, R"({"f": 2023})");
        wait(8);
        EXPECT_EQ(did(), "") << "he still reads why";
        tapBeside();
        wait(3);
        EXPECT_EQ(did(), isAuto && !inWave ? "take2 go " : "");
        EXPECT_EQ(session().phase(), isAuto || inWave ? Phase::RUNNING : Phase::BUILDING);

        session().endLessExit();
        server->reply(RemoteList::ENDLESSBATTLEFIELD_ENDBATTLE, R"({"money": 100})");
        EXPECT_EQ(std::exchange(ear->heard, {}), "paid");
        EXPECT_EQ(did(), "stop ");
        EXPECT_TRUE(session().outSign());
        server->sent = {};
        root->everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
        wait(8);
        session().finishWave();
        EXPECT_EQ(did(), "");
        EXPECT_FALSE(server->sent.has());
        root->everywhere->raise(UserMEvent::ExitBattleByError);
        shell->heard.clear();
    }
}

// The skill that shakes it ends by the field's time, which stands still.
TEST_F(Battle, TheFieldRestsWhileAnEndlessRunIsPaidOut) {
    shell->data->isEndless = true;
    begin(R"({"waveId": 2})");
    const auto& parts = shell->battle->children();
    const auto field = std::ranges::find_if(
        parts, [](const auto& part) { return dynamic_cast<BattleMainAppView*>(part.get()) != nullptr; });
    ASSERT_NE(field, parts.end());
    root->everywhere->raise(BattleMainUIEvent::StartShand);
    wait(0.5);
    EXPECT_NE((*field)->y(), 0);
    session().endLessExit();
    wait(0.5);
    EXPECT_EQ((*field)->y(), 0);
}

TEST_F(Battle, AnEndlessWaveWhoseLossIsRefusedComesAgainToAWholeBase) {
    shell->data->isEndless = true;
    begin(R"({"waveId": 2})");
    wave(0);
    server->reply(RemoteList::ENDLESSBATTLEFIELD_RESULT, R"({"f": "1200"})");
    tapBeside();
    EXPECT_EQ(session().userDataVo()->hp(), 20);
    EXPECT_EQ(session().phase(), Phase::BUILDING);
}

// The server keeps the run, so he may go on later.
TEST_F(Battle, WhoseNextEndlessMonstersCannotBeShownLeaves) {
    write("map7.csv", "waveId,mapID,monsterNum,monsterIdStr\r1,7,1,\r2,7,1,99999\r3,7,1,\r");
    shell->data->isEndless = true;
    begin(R"({"waveId": 1})");
    wave(20);
    did();
    server->reply(RemoteList::ENDLESSBATTLEFIELD_RESULT, "{}");
    root->everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
    EXPECT_EQ(did(), "") << "nobody is prepared";
    tapBeside();
    EXPECT_EQ(shell->heard, "left ");
    EXPECT_EQ(std::exchange(trace, {}).size(), 1u);
}

// Both kinds once kept the player in front of a loading bar for ever.
TEST_F(Battle, DamagedPicturesKeepNobodyOut) {
    const std::string common = folder + "image/fight/fightResource/common/";
    std::filesystem::create_directories(common);
    ASSERT_TRUE(replaceFile(common + "zeros.atf", std::string(5000, '\0')));
    writePicture(common + "listless.atf", {1, 1, {0, 0, 0, 255}});
    ASSERT_TRUE(replaceFile(common + "listless.xml", ""));
    begin(R"({"waveId": 1})");
    EXPECT_EQ(std::exchange(trace, {}).size(), 2u);
}

TEST_F(Battle, ATowerDraggedOntoAnotherChangesPlacesWithIt) {
    begin(R"({"waveId": 1, "pointData": [{"towerId": 1, "type": 1001, "userHeroId": 11},
                                         {"towerId": 2, "type": 1003, "userHeroId": 21}]})");
    did();
    BattleHeroDataVo* const lead = session().userDataVo()->selectTowerVector[0]->battleHeroDataVo;
    session().needCreatTower(2, 1003, lead, "", 1);
    EXPECT_EQ(did(), "-1 -2 1001@1 1003@2 ");
    EXPECT_EQ(server->sent["userHeroId"], 11);
    EXPECT_EQ(server->sent["towerId"], 2);
    server->reply(RemoteList::BATTLEFIELD_BUILDTOWER, "{}");

    session().needSellTower(2);
    EXPECT_EQ(did(), "");
    const int energy = session().userDataVo()->energy();
    server->reply(RemoteList::BATTLEFIELD_SELLTOWER, R"({"addEnergy": 30})");
    EXPECT_EQ(did(), "-2 ");
    EXPECT_EQ(session().userDataVo()->energy(), energy + 30);

    session().oneKeyAddAllTower();
    EXPECT_EQ(did(), "1001@2 ");
    EXPECT_EQ(server->sent["sendTowerData"].list().size(), 1);
}

TEST_F(Battle, ARefusedTowerStaysAndAReasonIsTold) {
    begin(R"({"waveId": 1})");
    did();
    session().needCreatTower(2, 1001, session().userDataVo()->selectTowerVector[0]->battleHeroDataVo);
    server->reply(RemoteList::BATTLEFIELD_BUILDTOWER, R"({"f": "2001"})");
    EXPECT_EQ(did(), "1001@2 ");
    EXPECT_TRUE(shows(*Core::stage(), "unknow error:2001"));
}

TEST_F(Battle, AWaveStartsByItselfAfterFiveSeconds) {
    user->updatePhysical(50, UserModel::SET);
    begin(R"({"waveId": 1})");
    did();
    session().openAutoStart();
    wait(4);
    EXPECT_EQ(did(), "");
    wait(2);
    EXPECT_EQ(did(), "take1 go ");
}

TEST_F(Battle, TheNextBattleFindsNothingOfTheLast) {
    for (int i = 0; i < 2; ++i) {
        begin(R"({"waveId": 1})");
        EXPECT_EQ(session().userDataVo()->voId(), 1);
        session().openAutoStart();
        root->everywhere->raise(UserMEvent::ExitBattleByError);
        EXPECT_EQ(std::exchange(shell->heard, {}), "left ");
        EXPECT_FALSE(LogicManager::getInstance() || TimerManager::getInstance() || TextureManager::getInstance());
        did();
        root->everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
        EXPECT_EQ(did(), "");
    }
}

TEST_F(Battle, MonstersOfTheNextWaveComeWhileThisOneIsFought) {
    static Context* inside = nullptr;
    ZenkaBattle::joins.push_back([](Wiring& battle) { inside = battle.context; });
    begin(R"({"waveId": 1})");
    StepLoaderManager& steps = *inside->get<StepLoaderManager>();
    steps.loadWave(1);
    EXPECT_TRUE(steps.isWaveLoaded(7, 1));
    EXPECT_TRUE(steps.isWaveLoaded(7, 2));
    EXPECT_FALSE(steps.isWaveLoaded(7, 3)) << "one ahead, no further";
    steps.waitWave(7, 2, ear->call("there"));
    EXPECT_EQ(ear->heard, "there");
    steps.unLoad();
    EXPECT_FALSE(steps.isWaveLoaded(7, 1));
}

TEST_F(Battle, WhoWaitsForMonstersThatCannotBeLoadedIsFreeAndMayTryAgain) {
    static Context* inside = nullptr;
    ZenkaBattle::joins.push_back([](Wiring& battle) { inside = battle.context; });
    write("map7.csv", "waveId,mapID,monsterNum,monsterIdStr\r1,7,1,\r2,7,1,1\r");
    write("../fightResource/monster/yezhu/MonsterCartoon_yezhu.atf", "picture");
    add([&] {
        const auto boar = make<MonsterInfoVo>();
        boar->monster_id = boar->base_id = 1;
        store->monsterStaticInfoDic.put(1, boar);
    });
    shell->data->isEndless = true;
    begin(R"({"waveId": 1})");
    StepLoaderManager& steps = *inside->get<StepLoaderManager>();
    steps.loadWave(2);
    steps.waitWave(7, 2, ear->call("there"));
    ResourcePool::getInstance()->raise(
        ResourceErrorEvent::LOAD_ERROR,
        ResourceErrorEvent{ResourceMap::getInstance()->getResourceVO("MonsterCartoon_yezhu_p"), "lost"});
    EXPECT_TRUE(shows(*Core::stage(), "加载怪物素材失败:MonsterCartoon_yezhu_p -->lost"));
    EXPECT_FALSE(LoadingModule::getInstance()->isShown());

    steps.loadWave(2);
    EXPECT_TRUE(until([&] { return steps.isWaveLoaded(7, 2); }));
    EXPECT_EQ(ear->heard, "");
}

}   // namespace zenka::battle
