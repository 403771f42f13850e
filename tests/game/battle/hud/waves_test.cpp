// From the hero bar to the end of a wave.
#include "game/battle/hud/crosswave.h"
#include "game/battle/hud/failurewave.h"
#include "game/battle/hud/towerselect.h"
#include "game/ui/itemicon.h"
#include "tests/game/battle/hud/hud.h"
#include "tests/support/written.h"

namespace zenka::battle {

using HudWaves = Hud;

TEST_F(HudWaves, TheBarListsWhoIsNotOnTheFieldAndClosesWithTheLast) {
    open(MAP, 1);
    EXPECT_TRUE(ui().selectTowerBar->visible());
    EXPECT_FALSE(ui().beginFunctionBar->visible());
    EXPECT_EQ(ui().selectTowerBar->getListNum(), 2);
    place(1, 2);
    EXPECT_EQ(ui().selectTowerBar->getListNum(), 1);
    EXPECT_TRUE(ui().selectTowerBar->visible());
    place(2, 3);
    EXPECT_FALSE(ui().selectTowerBar->visible());
    model<StandingTowers>().sellTower(2);
    EXPECT_EQ(ui().selectTowerBar->getListNum(), 1);
}

TEST_F(HudWaves, ALongNameStaysInOneLineOfItsCard) {
    open(MAP, 0,
         [](UserDataVo& battle) { battle.selectTowerVector[0]->battleHeroDataVo->heroName = "春江花月夜听雨"; });
    std::vector<float> heights;
    const std::function<void(Display*)> look = [&](Display* thing) {
        if (thing->name == "name") heights.push_back(thing->height());
        for (const auto& child : thing->children()) look(child.get());
    };
    look(ui().selectTowerBar);
    ASSERT_EQ(heights.size(), 3u);
    EXPECT_LE(heights[0], heights[1]);
}

TEST_F(HudWaves, AStartIsRefusedWithAReason) {
    class Words : public Object {
    public:
        std::string said;
        explicit Words(Object* bus) { listen(bus, StageMessageEvent::SEND_MESSAGE, &Words::hear); }
        void hear(const std::string& text) { said = text; }
    };
    const auto words = make<Words>(context->everywhere.get());
    open();
    const auto refusal = [&](int map, int stamina) {
        session().setLevelId(map);
        written(user->userVo()).physicalValue = stamina;
        words->said.clear();
        press(ui().beginFunctionBar->btn_begin);
        EXPECT_EQ(model<UserDataModel>().isStart(), words->said.empty());
        model<UserDataModel>().setUserDataVo(&session());   // back before the wave
        ui().beginFunctionBar->btn_begin->setEnabled(true);
        return words->said;
    };
    const std::string notAll = "请将英雄全部布置到战场中！";
    EXPECT_EQ(refusal(7, 50), _lang("fight_noTower"));
    place(0, 1);
    EXPECT_EQ(refusal(7, 4), _lang("fight_noTili"));
    EXPECT_EQ(refusal(7, 5), "");
    place(1, 2);
    EXPECT_EQ(refusal(1, 50), notAll);
    EXPECT_EQ(refusal(4, 50), notAll);
    place(2, 3);
    EXPECT_EQ(refusal(1, 50), "");
    EXPECT_EQ(refusal(4, 50), "");   // it asks for four, and the player has three
    session().selectTowerVector.push_back(session().selectTowerVector.front());
    EXPECT_EQ(refusal(4, 50), notAll);
}

TEST_F(HudWaves, TwoTapsStartOneWaveAfterItWasAnnounced) {
    open(MAP, 3);
    ear->hear(context->everywhere, BattleMainUIEvent::BEGINBATTLE, "go");
    press(ui().beginFunctionBar->btn_begin);
    press(ui().beginFunctionBar->btn_begin);
    turn();
    EXPECT_EQ(heard(), "go");   // there is no clip in this test, so it goes on at once
    EXPECT_FALSE(ui().waveLayer->visible());
    EXPECT_FALSE(ui().beginFunctionBar->btn_begin->enabled());
    EXPECT_EQ(told(), "");
    wait(1.1);
    EXPECT_EQ(told(), "in ");
}

TEST_F(HudWaves, TheFirstWavesAreAnnouncedAndTheOnlyOneInItsOwnWay) {
    open(MAP, 3);
    cacheDrawn({"Daojishi1Reel", "Daojishi3Reel", "DaojishibossReel"}, SIZES);
    ear->hear(hud, BattleMainUIView::MOTION_COMPLETE, "over");
    const struct { int wave, last, frames; } cases[] = {{1, 1, 35}, {1, 3, 45}, {3, 5, 45}, {4, 5, 0}};
    for (const auto& [wave, last, frames] : cases) {
        SCOPED_TRACE(wave);
        hud->showMotion(wave, last);
        if (frames > 0) {
            EXPECT_EQ(static_cast<FrameClip&>(*overlay->children().back()->children()[0]).count(), frames);
            EXPECT_EQ(heard(), "");
            wait(2);
        }
        EXPECT_EQ(heard(), "over");
    }
}

TEST_F(HudWaves, AllHeroesArePlacedWithOneTapFromLevelTenOn) {
    open();
    server->sent = {};
    written(user->userVo()).userLv = 9;
    press(ui().waveLayer->btn_oneKeyBuild);
    EXPECT_FALSE(server->sent.has());
    written(user->userVo()).userLv = 10;
    press(ui().waveLayer->btn_oneKeyBuild);
    EXPECT_EQ(server->sent["sendTowerData"].list().size(), 3u);
}

TEST_F(HudWaves, AWonWaveShowsWhatItHasBroughtAndTheLastOneLeads) {
    open(MAP, 3);
    const Value reply = readJson(
        R"({"heroExpList": [{"userHeroId": 11, "level": 12}, {"userHeroId": 77, "level": 1}], "addHeroExp": "30",
        "addExp": 0, "money": 120, "addPackageList": [{"itemId": 1120032, "itemCount": 2}, {"itemId": 1120032, "itemCount": 0},
        {"itemId": 99999, "itemCount": 1}]})");   // the last one is newer than the tables
    ear->hear(current->here, BattleToModuleEvent::OUTFROMBATTLEFIELD, "left");
    context->everywhere->raise(UserDataEvent::CROSSWAVE, reply);
    auto* const won = dynamic_cast<CrossWaveUIView*>(popUp());
    ASSERT_TRUE(won);
    EXPECT_EQ(won->heroes->children().size(), 1);
    EXPECT_EQ(static_cast<CrossHeroItemUI&>(*won->heroes->children()[0]).txtInfo->text(), "EXP +30");
    EXPECT_EQ(won->awards->children().size(), 3);   // gold and the items
    EXPECT_FALSE(won->visible());
    wait(0.2);
    EXPECT_TRUE(won->visible());
    for (int i = 0; i < 3; ++i) {
        tap({5, 5});
        press(won->btnClose);
        EXPECT_TRUE(popUp()) << "he still taps at skills";
        wait(1.5);
    }
    wait(1);
    tap({5, 5});
    EXPECT_EQ(popUp(), nullptr);
    EXPECT_EQ(heard(), "");
    EXPECT_TRUE(ui().beginFunctionBar->btn_begin->enabled());
}

TEST_F(HudWaves, ALostWaveCanBePlayedAgainOrLeft) {
    constexpr int EARLY = 3;   // no way out until then
    open(EARLY, 3);
    EXPECT_FALSE(ui().exitFunctionBar->visible());
    model<UserDataModel>().beginWave();
    session().setHp(0);
    frames(3);
    ASSERT_TRUE(dynamic_cast<FailureWaveUIView*>(popUp()));
    EXPECT_EQ(told(), "out ");
    turn();
    tap({5, 5});
    EXPECT_TRUE(popUp()) << "the last tap of the fight";
    wait(2);
    tap({5, 5});
    EXPECT_EQ(popUp(), nullptr);
    EXPECT_TRUE(ui().beginFunctionBar->btn_begin->enabled());
    EXPECT_TRUE(ui().exitFunctionBar->visible());
    EXPECT_EQ(ui().playerMsgBar->fightWaveListComponent->lifeLabel->text(), std::to_string(BASE));
}

TEST_F(HudWaves, WavesThatStartByThemselvesAreCounted) {
    open(MAP, 3);
    model<UserDataModel>().openAutoStart();
    ASSERT_TRUE(popUp());
    EXPECT_FALSE(ui().beginFunctionBar->btn_begin->enabled());
    press(ui().waveLayer->btn_build1);   // he still looks at the free build points
    ear->hear(context->everywhere, BattleMainUIEvent::BEGINBATTLE, "go");
    ear->hear(context->everywhere, BattleMainUIEvent::HIDETOWERSELECTBAR, "hidden");
    frames(24 * 5);
    EXPECT_EQ(heard(), "hidden go");
    EXPECT_EQ(popUp(), nullptr);
    EXPECT_TRUE(hud->bigEffectButtonList->skillAt(0));
}

// ---- heroes on the finger

TEST_F(HudWaves, AHeroIsDraggedFromTheBarToABuildPoint) {
    open();
    const auto& points = model<MapBuildPointModel>().mapBuildPointVoMap();
    const MapBuildPointVo& point = *points.begin()->second;
    const Rect cell = ui().selectTowerBar->layer_towerSelectView->children()[0]->bounds(nullptr);
    const Point from{cell.x + 30, cell.y + 30}, to = point.myPointOnStage();

    drag(from, {from.x + 8, from.y}, 0.1);   // not far enough
    EXPECT_TRUE(ui().selectTowerBar->visible());
    lift({from.x + 8, from.y});

    drag(from, {to.x + 20, to.y + 10}, 0.3);
    EXPECT_FALSE(ui().selectTowerBar->visible());
    server->sent = {};
    lift({to.x + 20, to.y + 10});
    EXPECT_EQ(server->sent["towerId"], point.configId);
    EXPECT_EQ(server->sent["userHeroId"], 11);
    EXPECT_TRUE(ui().selectTowerBar->visible());
    EXPECT_EQ(ui().selectTowerBar->getListNum(), 2);
}

TEST_F(HudWaves, AHeroWhoIsLetGoNowhereComesBack) {
    open();
    const Rect cell = ui().selectTowerBar->layer_towerSelectView->children()[0]->bounds(nullptr);
    server->sent = {};
    drag({cell.x + 30, cell.y + 30}, {3, 3}, 0.3);
    lift({3, 3});
    EXPECT_FALSE(server->sent.has());
    EXPECT_TRUE(ui().selectTowerBar->visible());
    EXPECT_EQ(ui().selectTowerBar->getListNum(), 3);
}

}   // namespace zenka::battle
