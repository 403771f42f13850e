// A stage from the first hero to the way home: map, towers, skills and HUD together.
#include "game/battle/hud/crosswave.h"
#include "game/battle/hud/towerfunction.h"
#include "game/battle/map/gamemapview.h"
#include "tests/game/battle/hud/hud.h"
#include "tests/game/battle/towers/guard.h"
#include "tests/support/written.h"

namespace zenka::battle {

class WholeBattle : public Guard {
protected:
    WholeBattle()
        : Guard({joinHud, joinTowers, joinSkills,
                 [](Wiring& battle) { battle.context->map<IRemote, ScriptedServer>(); }}) {
        context->map<JsAndAs>();
        cacheDrawn({"ui_fight_gpu", "ui_fight_endless_gpu", "fight_reels", "towerIcon_gpu", "Daojishi1Reel",
                    "Daojishi2Reel", "Daojishi3Reel", "base_ui2_gpu", "base_ui3_gpu", "icon_connection_1",
                    "icon_connection_2", "icon_connection_3"},
                   SIZES);
        showPictureFiles(folder);
        UserVo& user = written(context->get<UserModel>()->userVo());
        user.physicalValue = 50, user.physicalMax = 100;
        context->get<HuntingGroundModel>()->huntInfo = MAP;   // he has not passed it yet
        GuiderModel::setFlag(200);
        frames();

        auto& heroes = *context->get<HeroModel>();
        heroes.updateHeroData(readJson(R"([{"id": 11, "heroId": 1001, "starLevel": 3, "level": 12, "fieldNum": 1},
            {"id": 12, "heroId": 2, "starLevel": 2, "level": 11, "fieldNum": 2}, {"id": 13, "heroId": 8, "starLevel": 1, "level": 9, "fieldNum": 3}])"));
        enter();
        for (const auto& hero : heroes.starArr()) {
            const auto fighter = model<BattleHeroDataModel>().creatHeroDataVoByHeroVo(*hero);
            fighter->attValue = 100000;
            session().selectTowerVector.push_back(model<SelectTowerDataModel>().creatSelectTowerVo(fighter));
        }
        session().maxSlot = 8;
        context->everywhere->raise(UserDataEvent::IMPORTUSERDATA, session());
        hud = dynamic_cast<BattleMainUIView*>(current->get<BattleMainAppView>()->uiAppView->children()[0].get());
        pass(0.5);
    }
    void TearDown() override {
        GuiderModel::setFlag(-1);
        Guard::TearDown();
    }

    void pass(double seconds) {
        constexpr double AT_ONCE = 0.2;
        for (; seconds > 0; seconds -= AT_ONCE) {
            while (answers->awaited()) answers->deliver(0.01);
            turn(AT_ONCE);
        }
    }
    void place(int point) {
        const Rect cell = hud->ui->selectTowerBar->layer_towerSelectView->children()[0]->bounds(nullptr);
        const Point to = model<MapBuildPointModel>().getMapBuildPointVoByConfigId(point)->myPointOnStage();
        drag({cell.x + 30, cell.y + 30}, to, 0.2);
        lift(to);
    }
    void click(GpuReelButton* button) { button->raise(GpuReelButton::MOUSE_CLICK); }
    bool fight() {                     // until somebody has won
        prepare(session().waveId());   // with pictures
        click(hud->ui->beginFunctionBar->btn_begin);
        for (int i = 0; i < 300; ++i) {
            pass(1);
            if (!model<UserDataModel>().isStart()) return true;
        }
        return false;
    }

    BattleMainUIView* hud;
};

TEST_F(WholeBattle, ThreeWavesAreWonAndTheLastPanelLeadsHome) {
    ear->hear(field, BattleToModuleEvent::OUTFROMBATTLEFIELD, "home");
    for (const int point : {2, 5, 8}) place(point);
    for (int wave = 1; wave <= 3; ++wave) {
        SCOPED_TRACE(wave);
        EXPECT_EQ(hud->ui->playerMsgBar->fightWaveListComponent->waveLabel->text(), std::to_string(wave) + "/3");
        ASSERT_TRUE(fight());
        current->get<ScriptedServer>()->reply(RemoteList::BATTLEFIELD_RESULT, R"({"money": 100})");
        pass(0.5);
        auto* const won = dynamic_cast<CrossWaveUIView*>(hud->layer_popUp->children().back().get());
        ASSERT_TRUE(won && won->visible());
        EXPECT_EQ(ear->heard, "");
        click(won->btnClose);
    }
    EXPECT_EQ(ear->heard, "home");
    turn();
}

TEST_F(WholeBattle, AHeroIsTakenOffTheRoadByTheButtonBesideHim) {
    MapBuildPointVo* const point = model<MapBuildPointModel>().getMapBuildPointVoByConfigId(2);
    for (const double x : {point->coordinateX(), 899.}) {   // the last one at the edge of the screen
        point->setCoordinateX(x);
        place(2);
        pass(1);
        const Point foot = point->myPointOnStage();
        tap({foot.x, foot.y - 20});
        pass(1);
        const auto& scene = dynamic_cast<GameMapView&>(*current->get<BattleMainAppView>()->children().front());
        auto* const menu = dynamic_cast<TowerFunctionView*>(scene.layer_common->children().back().get());
        ASSERT_TRUE(menu && towers().heroOn(2));
        tap(menu->ui->btn_sell);
        current->get<ScriptedServer>()->reply(RemoteList::BATTLEFIELD_SELLTOWER, "{}");
        EXPECT_FALSE(towers().heroOn(2));
    }
}

TEST_F(WholeBattle, ThePlayerMayLeaveInTheMiddleOfAWave) {
    ear->hear(field, BattleToModuleEvent::OUTFROMBATTLEFIELD, "home");
    place(2);
    click(hud->ui->beginFunctionBar->btn_begin);
    pass(8);
    EXPECT_FALSE(monsters().empty());
    click(hud->ui->exitFunctionBar);
    pass(0.5);
    auto* const question = dynamic_cast<AlertPanel*>(root->children().back().get());
    ASSERT_TRUE(question);
    click(question->okBtn);
    pass(0.5);
    EXPECT_EQ(ear->heard, "home");
}

TEST_F(WholeBattle, TheQuestionWhetherToLeaveGoesWithItsWave) {
    const auto asked = [&] {
        return !root->children().empty() && dynamic_cast<AlertPanel*>(root->children().back().get());
    };
    place(2);
    click(hud->ui->beginFunctionBar->btn_begin);
    pass(8);
    click(hud->ui->exitFunctionBar);
    pass(0.5);
    ASSERT_TRUE(asked());
    context->everywhere->raise(UserDataEvent::CROSSWAVE, readJson("{}"));
    pass(0.5);
    EXPECT_FALSE(asked());
}

}   // namespace zenka::battle
