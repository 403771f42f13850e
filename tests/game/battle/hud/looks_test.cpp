// The HUD as a player sees it, on small and on wide screens, in a battle with all that belongs to one. Look at the pictures
// that this leaves in the build folder after any change to the bars or their art.
#include "game/battle/hud/battleguilderview.h"
#include "game/battle/map/gamemapview.h"
#include "tests/game/battle/hud/hud.h"
#include "tests/game/battle/towers/guard.h"
#include "tests/support/screen.h"
#include "tests/support/written.h"

namespace zenka::battle {
namespace {

struct OnThisScreen : testing::WithParamInterface<ScreenSize> {   // before the stages are made
    OnThisScreen() { Player::screenSize = GetParam(); }
    ~OnThisScreen() { Player::screenSize = {}; }
};

class HudLooks : public OnThisScreen, public Guard {
protected:
    HudLooks()
        : Guard(
              {joinHud, joinTowers, joinSkills, [](Wiring& battle) { battle.context->map<IRemote, ScriptedServer>(); }},
              DRAWN) {
        context->map<JsAndAs>();
        cacheDrawn({"ui_fight_gpu", "ui_fight_endless_gpu", "ui_fight_first_new_gpu", "fight_reels", "towerIcon_gpu",
                    "ui_guide_gpu", "Daojishi1Reel", "base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu", "icon_connection_1",
                    "icon_connection_2", "icon_connection_3"});
        showPictureFiles(folder);
        user = &written(context->get<UserModel>()->userVo());
        user->userName = "听雨眠", user->physicalValue = 86, user->physicalMax = 120, user->userMenoy = 128560,
        user->userZMenoy = 2388;
        GuiderModel::setFlag(200);
        field->setScale(static_cast<float>(root->scale()));
        frames();
    }
    void TearDown() override {
        GuiderModel::setFlag(-1);
        user = nullptr;
        Guard::TearDown();
    }

    void open(bool endless) {
        auto& heroes = *context->get<HeroModel>();
        heroes.updateHeroData(readJson(R"([{"id": 11, "heroId": 1001, "starLevel": 3, "level": 12, "fieldNum": 1},
            {"id": 12, "heroId": 2, "starLevel": 2, "level": 11, "fieldNum": 2}, {"id": 13, "heroId": 8, "starLevel": 1, "level": 9, "fieldNum": 3},
            {"id": 14, "heroId": 10, "starLevel": 4, "level": 9, "fieldNum": 4}])"));
        enter();
        static_cast<Image&>(*scene().layer_background->children()[0])
            .setTexture(make<Texture>(pageFrom(std::string(PICTURES) + "map1_01.png")));
        for (const auto& hero : heroes.starArr())
            session().selectTowerVector.push_back(model<SelectTowerDataModel>().creatSelectTowerVo(
                model<BattleHeroDataModel>().creatHeroDataVoByHeroVo(*hero)));
        session().maxSlot = endless ? 5 : 8;
        session().isEndless = endless;
        if (endless) {
            const auto buff = make<EndlessBuffVO>();
            buff->type = 1, buff->ratio = 0.05, buff->nextGold = 500;
            model<UserDataModel>().endlessBuffVOList = {buff};
            session().heroSkillList = heroes.getEndlessSkillList();
            session().rewardMoney = 12800;
            session().setZongJiSha(128);
        }
        context->everywhere->raise(UserDataEvent::IMPORTUSERDATA, session());
        hud = dynamic_cast<BattleMainUIView*>(current->get<BattleMainAppView>()->uiAppView->children()[0].get());
        rest(0.5);
    }
    GameMapView& scene() { return dynamic_cast<GameMapView&>(*current->get<BattleMainAppView>()->children().front()); }
    void rest(double seconds) {
        for (; seconds > 1e-9; seconds -= 1.0 / 60) {
            while (answers->awaited()) answers->deliver(0.01);
            turn();
        }
    }
    void save(const std::string& name) {
        rest(0.1);
        glyphPages().nextFrame();
        writePicture(std::string(PICTURES) + "hud-" + name + "-" + std::to_string(game->pixelWidth) + ".png",
                     screen.renderer->read({&game->shown(), &overlay->shown()}, game->pixelWidth, game->pixelHeight));
    }
    Point onScreen(int point) {
        const Point place = model<MapBuildPointModel>().getMapBuildPointVoByConfigId(point)->myPointOnStage();
        return root->toWindow(place);
    }
    void place(int point) {   // the first of the bar
        const Rect cell = hud->ui->selectTowerBar->layer_towerSelectView->children()[0]->bounds(nullptr);
        drag({cell.x + 30, cell.y + 30}, onScreen(point), 0.2);
    }
    void tapButton(GpuReelButton* button) { button->raise(GpuReelButton::MOUSE_CLICK); }

    Screen screen;
    Ref<UserVo> user;
    BattleMainUIView* hud = nullptr;
};

TEST_P(HudLooks, FromTheFirstHeroToTheResults) {
    open(false);
    save("1-bar");
    place(2);
    save("2-drag");
    lift(onScreen(2));
    place(5), lift(onScreen(5));
    place(8), lift(onScreen(8));
    rest(1);
    const Point hero = onScreen(2);
    tap({hero.x, hero.y - 20});
    rest(0.6);
    save("3-menu");
    tapButton(hud->ui->waveLayer->btn_build);
    save("4-closed");

    prepare(1);
    showMonsters();
    tapButton(hud->ui->beginFunctionBar->btn_begin);
    rest(0.8);
    save("5-announced");
    rest(9);
    MonsterInfoVo& boss = written(monsters().front()->monsterVo->row());
    boss.showblood = 1;
    hud->bossBloodListComponent->addBossBlood(monsters().front());
    rest(0.5);
    save("6-wave");

    context->everywhere->raise(
        UserDataEvent::CROSSWAVE,
        readJson(R"({"heroExpList": [{"userHeroId": 11, "level": 12}, {"userHeroId": 12, "level": 11, "rose": true},
        {"userHeroId": 13, "level": 9}, {"userHeroId": 14, "level": 9}], "addHeroExp": 30, "addExp": 45, "money": 1200,
        "addPackageList": [{"itemId": 1120032, "itemCount": 2}]})"));
    rest(1.5);
    save("7-won");
    hud->layer_popUp->children().back()->dispose();
    context->everywhere->raise(UserDataEvent::FAILINWAVE, Value());
    save("8-lost");
}

TEST_P(HudLooks, AnEndlessBattle) {
    open(true);
    save("endless-bar");
    tapButton(hud->ui->waveLayer->btn_build);
    save("endless");
    tapButton(hud->ui->waveLayer->btn_build1);
    place(2), lift(onScreen(2));
    prepare(1);
    showMonsters();
    tapButton(hud->ui->beginFunctionBar->btn_begin);
    rest(9);
    hud->bossBloodListComponent->addBossBlood(monsters().front());
    rest(0.5);
    const Rect boss = hud->bossBloodListComponent->bounds(nullptr);
    EXPECT_TRUE(boss.common(hud->ui->endLessAwardBar->bounds(nullptr)).empty());
    save("endless-boss");
    tapButton(hud->ui->exitFunctionBar);
    rest(0.5);
    save("endless-exit");
}

TEST_P(HudLooks, ALesson) {
    open(false);
    Ref<FlashPresentation> plot = overlay->addChild(make<FlashPresentation>());
    plot->setScale(static_cast<float>(root->scale()));
    plot->startThePlot("99", user);
    rest(0.3);
    save("plot");
    plot->dispose();

    for (const int point : {2, 5, 8}) place(point), lift(onScreen(point));
    prepare(1);
    showMonsters();
    session().setLevelId(1);   // where there are lessons
    tapButton(hud->ui->beginFunctionBar->btn_begin);
    while (game->running()) rest(0.1), game->draw();   // what is shown while it stands still
    rest(0.3);
    save("lesson-skill");
    const auto middle = [](const Display* thing) {
        const Rect place = thing->bounds(nullptr);
        return Point{place.x + place.width / 2, place.y + place.height / 2};
    };
    const Display* const hit = BattleGuilderView::getInstance()->child("LessonHit");
    EXPECT_TRUE(hit->bounds(nullptr).contains(middle(hud->bigEffectButtonList->buttonAt(0))));
    const auto tapRight = [&] { tap(middle(hit)); };
    tapRight();
    rest(0.3);
    save("lesson-target");
    tapRight();
    rest(0.6);
    save("lesson-strike");

    // Its pack walks behind the buttons.
    BattleGuilderView::getInstance()->showJinengTip1_2({.place = 1, .targets = {{400, 600}}, .isPainted = true}, {});
    tapRight();
    rest(0.3);
    save("lesson-brush");
    tapRight();
}

INSTANTIATE_TEST_SUITE_P(Screens, HudLooks,
                         testing::Values(ScreenSize{960, 640}, ScreenSize{1280, 720}, ScreenSize{1560, 720},
                                         ScreenSize{800, 640}));

}   // namespace
}   // namespace zenka::battle
