// The road of stages: where the player stands, what the map shows of it, and what he collects on the way.
#include "tests/game/campaign/campaignaccount.h"

namespace zenka {

using Campaign = CampaignAccount;

TEST_F(Campaign, TheLoginSaysHowFarThePlayerHasCome) {
    const struct {
        int passed, region;
        const char* phases;
    } cases[] = {
        {0, 1, "!.............."}, {5, 1, "+++++!........."}, {6, 2, "++++++!........"}, {15, 2, "+++++++++++++++"}};
    for (const auto& [passed, region, expected] : cases) {
        begin(passed);
        EXPECT_EQ(phases(), expected) << passed;
        EXPECT_EQ(ground->nowMapID, region) << passed;
        EXPECT_EQ(ground->huntInfo, passed + 1);
        EXPECT_EQ(ground->curWaveId(), passed ? 2 : 0);
    }
}

TEST_F(Campaign, APassedStageOpensTheNextOnce) {
    const auto ear = make<Ear>();
    ear->hear(root->here, HuntingGroundEvent::HUNTING_MAP_DATA_CHANGE, "passed");
    begin(5);
    pass(6);
    pass(6);
    pass(16);
    EXPECT_EQ(ear->heard, "passed");
    EXPECT_EQ(phases(), "++++++!........");
    EXPECT_EQ(ground->userWave(), 6);
    EXPECT_TRUE(ground->isFindNewMap);
    EXPECT_EQ(ZenkaConfig::getInstance()->huntWaveId, 0) << "no wave of the next stage is won yet";
}

TEST_F(Campaign, TheMapHasAPointForEachStageFirstAndThenForEachBoss) {
    begin(0);
    const auto groups = [&](int region) {
        std::string sizes;
        for (const auto& group : points->getHuntingListVectorBySceneIndexAndLevelNum(
                 ground->getHuntingPointVoID(region), ground->getHuntingPointVoLen(region)))
            sizes += std::to_string(group.size());
        return sizes;
    };
    EXPECT_EQ(groups(1), "111111");
    EXPECT_EQ(groups(2), "441");
    EXPECT_EQ(points->getHuntingPointVoById(7)->fullMapName(), "hill-1");
    const struct {
        int stage;
        const char* name;
    } names[] = {{6, "yard-6"}, {7, "hill1-1"}, {10, "hill1"}, {11, "hill2-1"}, {14, "hill2"}};
    for (const auto& [stage, name] : names) EXPECT_EQ(ground->levelMapName(stage), name);
    EXPECT_FALSE(ground->levelMapName(16));
}

TEST_F(Campaign, EveryHalfHourThereIsSomethingToCollect) {
    class Waiting : public Object {
    public:
        explicit Waiting(Object* everywhere) {
            listen(everywhere, HuntingGroundEvent::HUNTING_CAN_GAIN, &Waiting::note);
        }
        int left = -1;
        bool ready = false;

    private:
        void note(int seconds, bool can) { left = seconds, ready = can; }
    };
    const auto waiting = make<Waiting>(root->everywhere.get());
    begin(7);
    wait(1);
    EXPECT_TRUE(waiting->ready);
    ground->gainFromServer();
    server->reply(RemoteList::HUNTINGGROUND_GAIN, R"({"exp": 40, "level": 3, "money": 60,
        "addPackageList": [{"itemId": "1120001", "userPackageId": 33, "itemCount": 2, "itemType": 4}]})");
    EXPECT_EQ(user->userVo()->userMenoy, 60);
    EXPECT_EQ(count("1120001"), 5);
    wait(1);
    EXPECT_FALSE(waiting->ready);
    EXPECT_EQ(waiting->left, 1799);

    ground->forceGainFromServer();
    EXPECT_FALSE(server->sent["itemId"].has()) << "without a price there is nothing to pay";
    ground->forceGainResponse(readJson(R"({"exp": 40, "level": 3, "money": 1, "payOmoney": 5})"));
    EXPECT_EQ(ground->forceImposeCount, 0);
}

}   // namespace zenka
