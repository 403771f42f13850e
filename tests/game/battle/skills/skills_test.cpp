// Big skills: where they strike once they are cast, how often they hit, and the buttons that cast them.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/hud/bigeffectbar.h"
#include "game/battle/map/gamemapview.h"
#include "game/battle/skills/bigeffectbuttons.h"
#include "game/battle/skills/bigeffectdrops.h"
#include "game/battle/skills/bigeffecttarget.h"
#include "game/battle/skills/bigeffectview.h"
#include "game/battle/skills/bigskill.h"
#include "game/common/zenkaconfig.h"
#include "game/spending/jsandas.h"
#include "tests/game/battle/towers/guard.h"
#include "tests/support/screen.h"
#include "tests/support/written.h"

namespace zenka::battle {

namespace {

class Skills : public Guard {
protected:
    explicit Skills(Pictures pictures = SIZES)
        : Guard({[](Wiring& battle) { battle.context->map<HudParts>(); }, joinTowers, joinSkills}, pictures) {
        for (const char* folder : {"common/", "common/nirvana/"})
            for (const auto& file : std::filesystem::directory_iterator(std::string(PICTURES) + "battle/" + folder)) {
                const std::string name = file.path().stem().string();
                if (file.path().extension() == ".xml") show("common_" + name, folder + name, pictures);
            }
        context->map<JsAndAs>();
        ZenkaConfig::getInstance()->resourcePath = folder;
        std::filesystem::create_directory_symlink(std::filesystem::absolute(PICTURES),
                                                  folder + "image");   // where single pictures are looked for
        enter();
    }

    static Ref<UserSkillVO> skill(int id) {
        auto skill = make<UserSkillVO>();
        skill->skill_id = id, skill->skill_level = 1, skill->skill_fieldNum = 1;
        skill->heroSkillInfo = StaticInfoManager::getInstance()->getHeroSkillInfoBySkillID(id);
        return skill;
    }
    static HeroSkillLevelInfo& level(int id) { return written(skill(id)->getCurrentSkillLevelInfo()); }

    // "frame:x,y" of each drop
    static std::string places(const BigEffectDrops& drops) {
        std::string all;
        for (const auto& drop : drops)
            all += std::to_string(drop.frame) + ":" + std::to_string(std::lround(drop.target.x)) + "," +
                   std::to_string(std::lround(drop.target.y)) + " ";
        return all;
    }
    BigEffectDrops drops(int id, const std::vector<Point>& points) {
        const auto target = make<BigEffectTargetVO>();
        target->pointList = points;
        target->targetPoint = points.back();
        return dropsAt(*skill(id), *target, model<Chance>());
    }
    Display* hud() { return static_cast<BattleMainAppView&>(*field->children()[0]).uiAppView; }
    BigEffectButtonList* addButtons() { return hud()->addChild(make<BigEffectButtonList>()); }
    GameMapView& scene() { return static_cast<GameMapView&>(*field->children()[0]->children()[0]); }
};

class SkillPictures : public Skills {
protected:
    SkillPictures() : Skills(DRAWN) {}
};

}   // namespace

TEST_F(Skills, StrikeInRingsAlongALineOrAsAChain) {
    level(13).attack_num = 3;
    EXPECT_EQ(places(drops(13, {{100, 100}})),
              "0:130,130 0:70,70 0:70,130 0:130,70 5:160,160 5:40,40 5:40,160 5:160,40 ");
    EXPECT_EQ(places(drops(16, {{0, 0}, {100, 0}})), "0:0,0 3:40,0 6:100,0 ");
    EXPECT_EQ(places(drops(16, {{50, 50}, {50, 50}})), "0:50,50 ");
    EXPECT_EQ(places(drops(16, {{0, 0}})), "");
    EXPECT_EQ(places(drops(33, {{0, 0}, {300, 0}})), "0:0,0 3:130,0 6:260,0 ");
    EXPECT_EQ(drops(33, {{0, 0}, {300, 0}}).back().lastWidth, 40);
    EXPECT_EQ(places(drops(9, {{70, 80}})), "0:70,80 ");

    level(5).attack_num = 6, level(5).release_range = 60;
    const BigEffectDrops volley = drops(5, {{100, 100}});
    ASSERT_EQ(volley.size(), 6u);
    EXPECT_EQ(volley.back().frame, 25);
    for (const auto& drop : volley)
        EXPECT_LE(std::max(std::abs(drop.target.x - 100), std::abs(drop.target.y - 100)), 30);
}

TEST_F(Skills, HitAsOftenAsTheyShouldAndEnd) {
    const std::map<int, int> expected{{1, 1},  {2, 1},   {3, 5},  {4, 4},  {5, 2},  {6, 1},  {8, 5},  {9, 1},
                                      {10, 1}, {11, 3},  {12, 5}, {13, 1}, {14, 1}, {15, 1}, {16, 1}, {17, 1},
                                      {19, 1}, {20, 1},  {22, 1}, {25, 1}, {27, 1}, {28, 6}, {31, 1}, {32, 1},
                                      {33, 9}, {35, 19}, {37, 1}, {39, 1}, {40, 1}, {41, 4}, {42, 1}, {45, 5},
                                      {46, 1}, {47, 5},  {49, 1}, {51, 1}, {52, 7}};
    for (const auto& [id, hits] : expected) {
        const auto strike = make<BigEffectVO>();
        strike->configVO = skill(id);
        strike->targetPoint = {300, 300}, strike->beginPoint = {100, 300};
        current->here->raise(GameMapEvent::ADD_BIG_EFFECT, *strike);
        Display& layer = id == 13 ? *scene().layer_background : *scene().layer_bloodBar;
        const Ref<Display> view = layer.children().back();
        ear->heard.clear();
        ear->hear(view, CommonBigEffectView::OnHitGround, "x");
        for (int frame = 0; frame < 500 && !view->disposed(); ++frame) frames();
        EXPECT_TRUE(view->disposed()) << id;
        EXPECT_EQ(std::ranges::count(ear->heard, 'x'), hits) << id;
        if (id == 4) {
            EXPECT_EQ(scene().layer_background->children().size(), 5u) << "the map and four craters";
        }
    }
    EXPECT_EQ(scene().layer_background->children().size(), 1u) << "no mark stays for ever";
}

TEST_F(Skills, FlyFromTheirHeroPastTheTarget) {
    TowerVo& tower = *build(1, LEAD);
    MonsterVo* const onTheWay = target(tower, 300);
    const auto strike = make<BigEffectVO>();
    strike->configVO = skill(36);
    strike->beginPoint = tower.mapTowerVo->myPointOnMap();
    strike->targetPoint = {strike->beginPoint.x + 100, strike->beginPoint.y};
    current->here->raise(GameMapEvent::ADD_BIG_EFFECT, *strike);
    ear->hear(onTheWay->monsterDataVo, MonsterDataEvent::CHANGED_HP, "x");
    const Ref<Display> view = scene().layer_bloodBar->children().back();
    frames(10);
    EXPECT_FLOAT_EQ(view->x(), strike->beginPoint.x + 150);
    frames(200);
    EXPECT_TRUE(view->disposed());
}

TEST_F(Skills, AreAimedWithTheFinger) {
    const auto target = make<BigEffectTargetVO>();
    target->bigeffectVO = skill(16);
    ear->hear(current->everywhere, BattleMainUIEvent::EFFECTTARGETPOINTCLICK, "point");
    ear->hear(current->everywhere, BattleMainUIEvent::EFFECTTARGETCLICK, "cast");
    ear->hear(current->everywhere, BattleMainUIEvent::EFFECTTARGETHIDE, "hide");
    current->everywhere->raise(GameMapEvent::SHOWBIGEFFECTTARGET, *target);
    wait(0.1);
    tap({300, 300});
    EXPECT_EQ(ear->heard, "point");
    tap({500, 300});
    EXPECT_EQ(ear->heard, "point point cast hide");
    ASSERT_EQ(target->pointList.size(), 2u);
    const Point place = scene().pointIn(nullptr, target->pointList[1]);
    EXPECT_NEAR(place.x, 500, 1);

    ear->heard.clear();
    target->pointList.clear();
    current->everywhere->raise(GameMapEvent::SHOWBIGEFFECTTARGET, *target);
    wait(0.1);
    ear->heard.clear();
    ear->hear(root->stage(), Input::KEY, "key");
    input().pressKey({Input::ESCAPE});
    turn();
    EXPECT_EQ(ear->heard, "hide key") << "and no BACK after it";
    ear->heard = "hide";
    tap({300, 300});
    EXPECT_EQ(ear->heard, "hide");
}

TEST_F(Skills, NoAimOutlivesItsWaveInAnyKindOfBattle) {
    ear->hear(current->everywhere, BattleMainUIEvent::EFFECTTARGETCLICK, "cast");
    ear->hear(current->everywhere, BattleMainUIEvent::EFFECTTARGETHIDE, "hide");
    for (const auto* over : {&UserDataEvent::CROSSWAVE, &UserDataEvent::HEROCROSSWAVE, &UserDataEvent::ENDLESSCROSSWAVE,
                             &UserDataEvent::FAILINWAVE}) {
        const auto target = make<BigEffectTargetVO>();
        target->bigeffectVO = skill(9);
        current->everywhere->raise(GameMapEvent::SHOWBIGEFFECTTARGET, *target);
        wait(0.1);
        current->everywhere->raise(*over, Value());
        tap({300, 300});
        EXPECT_EQ(std::exchange(ear->heard, {}), "hide");
    }
}

TEST_F(Skills, AButtonCoolsDownAfterItsSkillWasCast) {
    BigEffectButtonList* const row = addButtons();
    row->addBigEffect(0, true);
    row->addBigEffect(1, true);
    const auto one = skill(27);
    level(27).cd_time = 2;
    row->reInitBigEffect(one);
    EXPECT_TRUE(row->CDIsOK(27));
    row->useCD(27);
    frames(47);
    EXPECT_FALSE(row->CDIsOK(27));
    frames();
    EXPECT_TRUE(row->CDIsOK(27));
    EXPECT_FALSE(row->CDIsOK(28));
    row->showAll();
    EXPECT_FALSE(row->CDIsOK(27));
    times->slow = true;   // the icon may take its time
    wait(1.1);
    EXPECT_TRUE(row->CDIsOK(27));
}

TEST_F(Skills, ALockedOneIsOfferedInTheEndlessModeAndOpensWhenItIsPaid) {
    session().isEndless = true;
    const auto lock = make<EndlessBigSkillLockVO>();
    lock->type = 2, lock->nextOmoney = 9;
    session().endlessBigSkillLockList = {lock};
    written(context->get<UserModel>()->userVo()).isGlint = 1;
    BigEffectButtonList* const row = addButtons();
    row->addBigEffect(0, true);
    const auto locked = skill(3);
    locked->enabled = 0;
    row->reInitBigEffect(locked);

    const std::size_t windows = root->children().size();
    row->getBigEffectCell(3)->raise(BigEffectButtonCell::SELECT);
    EXPECT_GT(root->children().size(), windows) << "asks first";
    const auto reply = [](int type) {
        current->everywhere->raise(UserDataEvent::YuanBaoBuyBigEffectOK, Value{{"type", type}});
    };
    reply(1);
    EXPECT_FALSE(row->CDIsOK(3));
    reply(2);
    EXPECT_TRUE(row->CDIsOK(3));
    EXPECT_EQ(locked->enabled, 1) << "for the waves to come";
}

// Leaves pictures of all skills in the build folder; look at them after any change to how they play.
TEST_F(SkillPictures, ShowThemAll) {
    Screen screen;
    ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(
        "ui_fight_gpu", atlasOf(std::string(PICTURES) + "battle/interface/ui_fight_gpu", DRAWN));
    static_cast<Image&>(*scene().layer_background->children()[0])
        .setTexture(make<Texture>(pageFrom(std::string(PICTURES) + "map1_01.png")));
    const auto save = [&](const std::string& name) {
        glyphPages().nextFrame();
        writePicture(std::string(PICTURES) + "battle-skills" + name + ".png",
                     screen.renderer->read({&game->draw()}, 960, 640));
    };
    for (const int id : {9, 1, 45, 14, 2}) {
        const auto hero = make<HeroVo>();
        hero->setHeroId(id);
        session().sendInHeroArr.push_back(hero);
    }
    BigEffectButtonList* const row = addButtons();
    row->reSize(640);

    const std::vector<int> all{3,  4,  5,  6,  8,  9,  10, 11, 12, 13, 14, 15, 16, 17, 19, 20, 21, 22, 23, 25,
                               27, 28, 31, 32, 33, 35, 36, 37, 39, 40, 41, 42, 45, 46, 47, 49, 50, 51, 52};
    for (std::size_t first = 0; first < all.size(); first += 8) {
        row->clearBigEffectCell();
        for (std::size_t i = first; i < std::min(first + 8, all.size()); ++i) {
            const auto one = skill(all[i]);
            const int place = static_cast<int>(i - first);
            one->skill_fieldNum = place + 1;
            row->addBigEffect(place, true);
            row->reInitBigEffect(one);
            const auto strike = make<BigEffectVO>();
            strike->configVO = one;
            strike->targetPoint = {110.f + 175 * static_cast<float>(place % 4), place < 4 ? 220.f : 430.f};
            strike->beginPoint = {strike->targetPoint.x - 60, strike->targetPoint.y};
            current->here->raise(GameMapEvent::ADD_BIG_EFFECT, *strike);
        }
        row->showAll();
        frames(22);
        save(std::to_string(first / 8 + 1));
        frames(250);
    }

    row->clearBigEffectCell();
    for (int place = 0; place < 8; ++place) row->addBigEffect(place, true);
    int place = 0;
    for (const int id : {32, 19, 5, 6, 20, 27}) {
        const auto one = skill(id);
        one->skill_fieldNum = ++place;
        row->reInitBigEffect(one);
    }
    while (answers->awaited()) turn(0);   // their icons
    row->useCD(19);
    row->useCD(6);
    row->showUseTip(20);
    frames(30);
    save("-buttons");

    cacheDrawn({"base_ui2_gpu"});
    BigSkill* const news = hud()->addChild(make<BigSkill>(*skill(27)->heroSkillInfo));
    save("-news");
    tap(news->children().back()->child("BigSureButton"));
    EXPECT_TRUE(hud()->children().back().get() != news);
}

}   // namespace zenka::battle
