// The challenges that no window opens yet, played through their models against the local server.
#include "game/campaign/huntingpointmodel.h"
#include "game/challenges/fameduplicatemodel.h"
#include "game/challenges/pvpmodel.h"
#include "game/challenges/secrectmodel.h"
#include "game/challenges/worldbossmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/monsters.h"
#include "game/tables/places.h"
#include "runtime/files/json.h"
#include "tests/journeys/game/package.h"

namespace zenka {
namespace {

class Challenges : public PackageJourney {
protected:
    const UserVo& own() const { return *model<UserModel>()->userVo(); }

    // Until the server has answered the call.
    bool answered(const std::string& command) {
        const std::size_t before = answers_[command];
        const bool reached = until([&] { return server->calls(command).size() > before && !answers->awaited(); });
        answers_[command] = server->calls(command).size();
        return reached;
    }
    bool purseAgrees() {
        bool agrees = false;
        server->player([&](server::Player& player) {
            agrees = own().userMenoy == player.info()["userMoney"].asNumber() &&
                     own().userZMenoy == player.info()["userZkMoney"].asInt() &&
                     own().userFame == player.info()["reputation"].asInt() &&
                     own().physicalValue == player.info()["physicalStrength"].asInt();
        });
        return agrees;
    }

private:
    std::map<std::string, std::size_t> answers_;
};

TEST_F(Challenges, TollGatesAreFoughtSweptAndAskedForTheirPets) {
    comeHome();
    auto* const gates = model<FameDuplicateModel>();
    gates->get_fame_duplicate_state();
    ASSERT_TRUE(answered("battle!openReputationDlg"));
    ASSERT_GE(gates->tollGateData.size(), 10u);
    EXPECT_TRUE(gates->tollGateData.front()->isOpened);
    EXPECT_FALSE(gates->tollGateData.back()->isOpened);

    const int first = gates->tollGateData.front()->id;
    gates->request_receive_award(first);   // nobody has been there yet
    ASSERT_TRUE(answered("battle!gainPet"));
    EXPECT_EQ(gates->saoDangResultData.size(), 0u);

    for (const auto& hero : model<HeroModel>()->starArr())
        hero->level = 90;   // one monster that gets through is enough
    mayDiffer = {"hero ", "shown fight value"};
    model<HuntingPointModel>()->enterShengWang(first);
    ASSERT_TRUE(reach("btn_oneKeyAddTowers", 300));
    tap("btn_oneKeyAddTowers");
    tap("btn_begin");
    ASSERT_TRUE(answered("battle!endBattle"));
    ASSERT_TRUE(reach("btnOk", 100));
    tap("btnOk");
    ASSERT_TRUE(reach("newBtn_btnSystem", 300));
    EXPECT_TRUE(purseAgrees());

    server->player([&](server::Player& player) { player.part("renown").set("last", first + 3); });
    gates->request_Sao_Dang();
    ASSERT_TRUE(answered("battle!againBattle"));
    EXPECT_EQ(gates->saoDangResultData.size(), 3u) << "the first one was fought today";
    EXPECT_TRUE(purseAgrees());
    gates->request_Sao_Dang();
    ASSERT_TRUE(answered("battle!againBattle"));
    EXPECT_EQ(gates->saoDangResultData.size(), 3u);

    server->player([&](server::Player& player) { player.part("renown")["balls"].set(std::to_string(first), 10); });
    gates->request_receive_award(first);
    ASSERT_TRUE(answered("battle!gainPet"));
    EXPECT_EQ(gates->getFameDuplicateVoByPointId(first)->guaranteedValue, 0);
    EXPECT_TRUE(purseAgrees());
}

// Journeys begin at 20:26, when the evening's boss is awake; it goes at half past eight.
TEST_F(Challenges, TheWorldBossIsMetFoughtAndPaysOnce) {
    comeHome();
    auto* const boss = model<WorldBossModel>();
    tap("btnChat");
    ASSERT_TRUE(reach("灯给你留着"));
    ASSERT_TRUE(until([&] { return boss->hasActivity(); }));
    EXPECT_EQ(boss->openActivities(), std::vector{2});
    boss->enter_world_boss(1);
    ASSERT_TRUE(answered("wboss!join"));
    EXPECT_FALSE(boss->bossInfo) << "that was at noon";

    boss->enter_world_boss(2);
    ASSERT_TRUE(answered("wboss!join"));
    ASSERT_TRUE(boss->bossInfo);
    EXPECT_EQ(boss->otherPlayersInfo.size(), 4u);
    boss->request_encourage_hero(DailyActivityType::Money_type_Gold_Coin, boss->wbEncourageData->nextGold);
    ASSERT_TRUE(answered("wboss!encourage"));
    EXPECT_EQ(boss->wbEncourageData->level, 1);
    EXPECT_TRUE(purseAgrees());

    boss->request_enter_battle();
    ASSERT_TRUE(answered("wboss!attack"));
    EXPECT_LT(boss->bossInfo->life, boss->bossInfo->lifeMax);
    boss->battleEndHandler(), boss->battleEndHandler();
    EXPECT_TRUE(purseAgrees()) << "an attack was counted twice";
    boss->request_rebirth_hero(DailyActivityType::Rebirth_Type_No_Need_Money);
    ASSERT_TRUE(answered("wboss!rebirth"));
    EXPECT_GT(boss->playerInfo->warState, 0) << "he has to wait or to pay";

    turn(300);
    EXPECT_TRUE(reach("本次击退Boss没睡醒的山")) << "the chat tells how it went";
    boss->request_wboss_check(), boss->request_daily_activity_data();
    ASSERT_TRUE(answered("wboss!load"));
    EXPECT_FALSE(boss->hasActivity());
    boss->request_enter_battle();
    ASSERT_TRUE(answered("wboss!attack"));
    EXPECT_FALSE(boss->onBattleData.has());
}

TEST_F(Challenges, MonstersOfTheSecretRealmAreCalledFedTrainedAndTaught) {
    comeHome();
    auto* const realm = model<SecrectModel>();
    server->player([](server::Player& player) { player.give(1090010, 2); });
    model<BackpackModel>()->autoInsert(
        Value::List{{{"userPackageId", 900}, {"itemId", "1090010"}, {"itemType", 7}, {"itemCount", 2}}});
    const unsigned food = model<BackpackModel>()->getBagItemCountByItemId("1090010");

    realm->sendCallPetMsg({{"itemStaticId", "1120001"}});   // nothing comes for wood
    ASSERT_TRUE(answered("science!gainPet"));
    EXPECT_EQ(realm->monsterVoVect().size(), 0u);
    realm->sendCallPetMsg({{"itemStaticId", "1090010"}});
    ASSERT_TRUE(until([&] { return realm->monsterVoVect().size() == 1; }));
    EXPECT_FALSE(realm->monsterVoVect().front()->monsterName.empty());
    EXPECT_EQ(model<BackpackModel>()->getBagItemCountByItemId("1090010"), food - 1);

    const auto kept = [&](std::string_view field) {
        Value found;
        server->player([&](server::Player& player) {
            const Value pets = player.part("realm")["pets"];
            found = pets.list().front()[field];
        });
        return found;
    };
    const Value pet = kept("userPetId");
    const Value one{{"userPetId", pet}, {"feedType", 0}, {"skillId", 101}, {"exec", 1}, {"trainType", 1}, {"count", 1}};
    struct Deed {
        const char* command;
        void (SecrectModel::*send)(const Value&);
    };
    for (const auto& [command, send] : {Deed{"science!feedPet", &SecrectModel::sendFeedMonsterMsg},
                                        {"science!trainPet", &SecrectModel::sendPracticeMonsterMsg},
                                        {"science!endTrainPet", &SecrectModel::sendGetExpOrCancleExerciseMsg},
                                        {"science!petSkillStudy", &SecrectModel::sendLearnSkillMsg},
                                        {"science!forgetSkill", &SecrectModel::sendForgetSkillMsg},
                                        {"science!addPetSkill", &SecrectModel::sendOpenSkillNum},
                                        {"science!addPetTrain", &SecrectModel::sendOpenExerciseSeatMsg}}) {
        (realm->*send)(one);
        ASSERT_TRUE(answered(command));
        const Value reply = readJson(server->calls(command).back().answered);
        EXPECT_FALSE(reply["f"].has() && reply["f"] != 0) << command;
    }
    realm->sendAdoptPetMsg({{"userPetId", pet}, {"userHeroId", 1}});   // not one of his
    ASSERT_TRUE(answered("science!changeOwner"));
    EXPECT_EQ(kept("userHeroId"), 0);
}

TEST_F(Challenges, TheOwnDefenceIsOpenedMannedAndSetUpOnItsMap) {
    comeHome();
    auto* const defence = model<PvpModel>();
    defence->getDataFromServer();
    ASSERT_TRUE(answered("pvp!initPvpInfo"));
    const auto map = defence->getDefenceVoByPlaySystemId(1);
    ASSERT_EQ(map->towerPoints().size(), 4u);
    defence->openTowerPoint(1, 2), defence->openTowerPoint(1, 2), defence->openTowerPoint(1, 99);
    ASSERT_TRUE(until([&] { return server->calls("pvp!openMapTower").size() == 3 && !answers->awaited(); }));
    EXPECT_EQ(map->towerUnlockCount(), 1) << "it was open already, and the last one doesn't exist";

    const int hero = defence->getEmptyHeros().front()->userHeroId;
    defence->setTowerPoint(1, 2, 1003, hero);
    ASSERT_TRUE(answered("pvp!initPvpInfo"));
    EXPECT_EQ(defence->getTowerVo(1, 2)->userHeroId, hero);
    defence->callBackTeam(1, -3);   // nobody is there
    ASSERT_TRUE(reach("撤回小队失败"));

    defence->startDefence(1);
    ASSERT_TRUE(until([&] { return server->calls("battle!enterBattlePoint").size() == 1; }));
    wait(5);
    picture("defence");
    EXPECT_TRUE(shows("Lv 25")) << "who mans a tower stands there";
}

TEST_F(Challenges, AnAttackOnAnotherPlayersDefenceEndsAndLeadsHome) {
    comeHome();
    auto* const defence = model<PvpModel>();
    defence->getDataFromServer();
    ASSERT_TRUE(answered("pvp!initPvpInfo"));
    const auto team = make<MonsterTeamVo>();
    team->playSystemId = 1, team->stationUserId = -3;
    const auto battle = make<BattleDataVo>();
    battle->userPetIds = "1";
    battle->monsterAry = Value::List{{{"monsterName", "撞门猪"}}, {{"monsterName", "蓝焰狼"}}};
    defence->parsePVP(*team, battle);
    ASSERT_TRUE(until([&] { return server->calls("battle!enterBattlePoint").size() == 1; }));
    wait(4);
    picture("attack");
    ASSERT_TRUE(until([&] { return server->calls("battle!endBattle").size() == 1; }, 300));
    ASSERT_TRUE(reach("newBtn_btnSystem", 300));
    EXPECT_TRUE(purseAgrees());
}

}   // namespace
}   // namespace zenka
