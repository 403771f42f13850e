// Into a battle from each place, and what the hero dungeons and the endless battle keep between battles.
#include "game/campaign/heroicdungeonsevent.h"
#include "game/campaign/heroicdungeonsmodel.h"
#include "game/campaign/inffightmodel.h"
#include "game/player/battledatavo.h"
#include "tests/game/campaign/campaignaccount.h"

namespace zenka {

namespace {

class Shell : public Object {   // hears who wants to fight
public:
    explicit Shell(Object* everywhere) { listen(everywhere, HuntingGroundEvent::ENTER_TO_BATTLE, &Shell::enter); }
    Ref<BattleDataVo> battle;
    std::string heroes() const {
        std::string all;
        for (const auto& hero : battle->heroAry) all += (all.empty() ? "" : " ") + std::to_string(hero->hero_id());
        return all;
    }

private:
    void enter(BattleDataVo& data) { battle = &data; }
};

class Dungeons : public CampaignAccount {
protected:
    Dungeons() {
        add([&] {
            for (const int id : {30003, 30001, 30002})
                store->heroicDungeonsInfo.put(id, {{"point_id", id}, {"view_hero", 1101}});
            store->payCSVInfoDic.put(67, {{"pay_id", 67}, {"operate_nums", "2,4,99999"}, {"consume_counts", "1,2,4"}});
        });
        root->map<HeroicDungeonsModel>();
        root->map<InfFightModel>();
        dungeons = root->get<HeroicDungeonsModel>();
    }
    HeroicDungeonsModel* dungeons;
};

}   // namespace

TEST_F(Dungeons, EachBattleStartsWithTheLineUpAndItsOwnMap) {
    const auto shell = make<Shell>(root->everywhere);
    begin(6);
    const struct {
        std::function<void()> enter;
        int map, kind;
        bool endless;
    } cases[] = {
        {[&] { points->enterToBattle(*points->getHuntingPointVoById(7)); }, 7, BattleDataVo::PVETYPE_COMMON, false},
        {[&] { points->enterEliteBattle(10002); }, 10002, BattleDataVo::PVETYPE_JINYING, false},
        {[&] { points->enterEndless(); }, 2001, BattleDataVo::PVETYPE_COMMON, true},
        {[&] { points->enterHeroBattle(30001); }, 30001, BattleDataVo::PVETYPE_HERO, false}};
    for (const auto& [enter, map, kind, endless] : cases) {
        enter();
        EXPECT_EQ(shell->battle->mapId, map);
        EXPECT_EQ(shell->battle->pveType, kind);
        EXPECT_EQ(shell->battle->isEndless, endless);
        EXPECT_EQ(shell->heroes(), "1001") << "the others have no place";
    }
    points->enterToFirstBattle();
    EXPECT_EQ(shell->heroes(), "1001 14 1 7 2");
    EXPECT_EQ(shell->battle->heroAry.front()->gongji(), 100'000);
    EXPECT_TRUE(shell->battle->isFirst);
}

TEST_F(Dungeons, TheServerSaysHowTheHeroDungeonsStand) {
    dungeons->init();
    server->reply(
        RemoteList::HERO_DUNGEONS_INIT,
        R"({"soulBattle": {"1": "30002", "3": "30001,2,2,0;30002,3,3,1;39999,1,1,1"}, "psVO": {"totalPs": 44, "psCd": 60}})");
    std::string states;
    for (const auto& each : dungeons->getAllList())
        states += std::to_string(each->point_id % 10) +
                  (each->isSaoDangOpen ? "+"
                   : each->isOpen      ? "!"
                                       : ".") +
                  std::to_string(each->count) + " ";
    EXPECT_EQ(states, "1+1 2!1 3.3 ");
    EXPECT_EQ(user->userVo()->physicalValue, 44);
}

TEST_F(Dungeons, TheThirdStarIsSeenBeforeItsRewardComes) {
    dungeons->currentDungeonsID = 30001;
    const int before = count("1120001");
    dungeons->_initReturn(readJson(R"({"soulBattle": {"1": "30001", "3": "30001,0,3,0"},
        "eItemList": [{"itemId": "1120001", "itemCount": 5, "itemType": 4, "userPackageId": 33}]})"));
    EXPECT_EQ(count("1120001"), before + 5);
    EXPECT_EQ(dungeons->eItemList.list().size(), 1u);
    EXPECT_EQ(dungeons->getVO(30001)->currentStar, 0) << "they begin anew";
}

TEST_F(Dungeons, ABoughtEndlessAttemptCountsAndANoughtSaysNothing) {
    InfFightModel* const endless = root->get<InfFightModel>();
    endless->initData();
    server->reply(RemoteList::GET_INF_FIGHT_INFO,
                  R"({"leftCount": 0, "nextBuyCount": 1, "nextBuyOmoney": 20, "currWave": 12, "maxWave": 17})");
    user->updateZMenoy(100, UserModel::SET);
    endless->addEndlessCountComplete(
        readJson(R"({"payOmoney": 20, "leftCount": 1, "nextBuyCount": -1, "nextBuyOmoney": 0})"));
    EXPECT_EQ(user->userVo()->userZMenoy, 80);
    EXPECT_EQ(endless->myData()->leftCount, 1);
    EXPECT_EQ(endless->myData()->nextBuyCount, -1);
    EXPECT_EQ(endless->myData()->nextBuyOmoney, 20);
}

}   // namespace zenka
