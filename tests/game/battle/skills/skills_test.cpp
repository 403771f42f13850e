// Big skills: where they strike once they are cast, how often they hit, and the buttons that cast them.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/hud/bigeffectbar.h"
#include "game/battle/map/gamemapview.h"
#include "game/battle/skills/bigeffectbuttons.h"
#include "game/battle/skills/bigeffectdrops.h"
#include "game/battle/skills/bigeffecttarget.h"
#include "game/battle/skills/bigeffectview.h"
#include "game/common/zenkaconfig.h"
#include "game/spending/jsandas.h"
#include "tests/game/battle/towers/guard.h"

namespace zenka::battle {

namespace {

class Skills : public Guard {
protected:
    Skills() : Guard({[](Wiring& battle) { battle.context->map<HudParts>(); }, joinTowers, joinSkills}) {
        for (const auto& file : std::filesystem::directory_iterator(std::string(PICTURES) + "battle/common/nirvana"))
            if (file.path().extension() == ".xml") show("common_" + file.path().stem().string(), "common/nirvana/" + file.path().stem().string(), SIZES);
        for (const char* atlas : {"Nirvana_1", "Nirvana_2"}) show(std::string("common_") + atlas, std::string("common/") + atlas, SIZES);
        context->map<JsAndAs>();
        ZenkaConfig::getInstance()->resourcePath = folder;
        enter();
    }

    static Ref<UserSkillVO> skill(int id) {
        auto skill = make<UserSkillVO>();
        skill->skill_id = id, skill->skill_level = 1, skill->skill_fieldNum = 1;
        skill->heroSkillInfo = StaticInfoManager::getInstance()->getHeroSkillInfoBySkillID(id);
        return skill;
    }
    static HeroSkillLevelInfo& level(int id) { return *skill(id)->getCurrentSkillLevelInfo(); }

    // "frame:x,y" of each drop
    static std::string places(const BigEffectDrops& drops) {
        std::string all;
        for (const auto& drop : drops)
            all += std::to_string(drop.frame) + ":" + std::to_string(std::lround(drop.target.x)) + "," + std::to_string(std::lround(drop.target.y)) + " ";
        return all;
    }
    BigEffectDrops drops(int id, const std::vector<Point>& points) {
        const auto target = make<BigEffectTargetVO>();
        target->pointList = points;
        target->targetPoint = points.back();
        return dropsAt(*skill(id), *target, model<Chance>());
    }
    GameMapView& scene() { return static_cast<GameMapView&>(*field->children()[0]->children()[0]); }
};

} // namespace

TEST_F(Skills, StrikeInRingsAlongALineOrAsAChain) {
    level(13).attack_num = 3;
    EXPECT_EQ(places(drops(13, {{100, 100}})), "0:130,130 0:70,70 0:70,130 0:130,70 5:160,160 5:40,40 5:40,160 5:160,40 ");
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
    for (const auto& drop : volley) EXPECT_LE(std::max(std::abs(drop.target.x - 100), std::abs(drop.target.y - 100)), 30);
}

TEST_F(Skills, HitAsOftenAsTheyShouldAndEnd) {
    const std::map<int, int> expected{
        {1, 1}, {2, 1}, {3, 5}, {4, 4}, {5, 2}, {6, 1}, {8, 5}, {9, 1}, {10, 1}, {11, 3}, {12, 5}, {13, 1}, {14, 1}, {15, 1}, {16, 1},
        {17, 1}, {19, 1}, {20, 1}, {22, 1}, {25, 1}, {27, 1}, {28, 6}, {31, 1}, {32, 1}, {33, 9}, {35, 19}, {37, 1}, {39, 1}, {40, 1},
        {41, 4}, {42, 1}, {45, 5}, {46, 1}, {47, 5}, {49, 1}, {51, 1}, {52, 7}};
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
    input().pressKey({Input::ESCAPE});
    turn();
    EXPECT_EQ(ear->heard, "hide");
    tap({300, 300});
    EXPECT_EQ(ear->heard, "hide");
}

TEST_F(Skills, AButtonCoolsDownAfterItsSkillWasCast) {
    Display* const hud = static_cast<BattleMainAppView&>(*field->children()[0]).uiAppView;
    BigEffectButtonList* const row = hud->addChild(make<BigEffectButtonList>());
    row->addBigEffect(0, true);
    row->addBigEffect(1, true);
    const auto one = skill(27);
    std::filesystem::create_directories(folder + "image/img/skill");
    writePicture(folder + "image/img/" + one->heroSkillInfo->skill_icon, {1, 1, {0, 0, 0, 255}});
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
    wait(1.1);
    EXPECT_TRUE(row->CDIsOK(27));
}

} // namespace zenka::battle
