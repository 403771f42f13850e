// The map's file and its scene.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/map/mapmonsterview.h"
#include "game/ui/screendriver.h"
#include "tests/game/battle/map/field.h"

namespace zenka::battle {

namespace {

class Maps : public Field {
protected:
    Maps() {
        background = groundOf(760, 600);   // some of it is out of sight
        enter();
    }
    GameMapView& scene() { return dynamic_cast<GameMapView&>(*current->get<BattleMainAppView>()->children().front()); }
    GameMapVo& map() { return *model<GameMapModel>().nowMap(); }
};

}   // namespace

TEST_F(Maps, TheFileGivesRoadsWithForksAndBuildPoints) {
    const auto count = [text = *readFile(ASSETS "/maps/map1_01mapConfig.xml")](const std::string& element) {
        std::size_t found = 0;
        for (std::size_t at = text.find(element); at != text.npos; at = text.find(element, at + 1)) ++found;
        return found;
    };
    const auto& roads = model<MapRoadPointModel>();
    EXPECT_EQ(roads.size(), count("<roadPoint>"));
    const auto& next = roads.getMapRoadPointVoByConfigId(1)->nextRoadPointsVector;
    ASSERT_EQ(next.size(), 1u);
    EXPECT_TRUE(roads.getMapRoadPointVoByConfigId(next.front()));
    EXPECT_TRUE(model<GameMapModel>().getEndPointVo()->nextRoadPointsVector.empty());
    EXPECT_EQ(roads.getMapRoadPointVoByConfigId(99), nullptr);

    const auto& points = model<MapBuildPointModel>();
    EXPECT_EQ(points.mapBuildPointVoMap().size(), count("<buildPoint>"));
    for (const auto& [id, point] : points.mapBuildPointVoMap()) {
        const Point place = point->myPointOnMap();
        EXPECT_EQ(points.getNowBuildPoint({place.x + 40, place.y}), point.get()) << "the nearest of several";
    }
    EXPECT_EQ(points.getNowBuildPoint({-100, 226}), nullptr);
}

TEST_F(Maps, MonstersSpreadToBothSidesOfARoadPoint) {
    const auto point = make<MapRoadPointVo>();
    point->setCoordinateX(100), point->setCoordinateY(100);
    point->excursionAngle = std::acos(0.), point->excursionDistance = 10;   // up and down
    const auto monster = make<MapMonsterVo>();
    monster->nowTargetRoadPointVo = point;
    for (const int share : {50, -50, 0}) {
        monster->excursionPro = share;
        EXPECT_NEAR(model<MapRoadPointModel>().getTargetPoint(*monster).y, 100 + share / 10., 1e-9);
    }
}

TEST_F(Maps, ARoadInACircleEndsAllTheSame) {
    auto* const end = model<GameMapModel>().getEndPointVo();
    end->nextRoadPointsVector = {1};
    const auto monster = make<MapMonsterVo>();
    model<MapMonsterModel>().setBeginPointVo(*monster, *end);
    EXPECT_EQ(monster->pathList.size(), model<MapRoadPointModel>().size());
}

TEST_F(Maps, ATapMeetsWhoStandsInFrontAndNobodyAtTheEdgeOfHisCircle) {
    map().setMapScale(2);
    map().follow({10, 0});
    const auto tower = make<MapTowerVo>();   // a circle of 40, 30 above its foot
    const auto monster = make<MapMonsterVo>();
    tower->coordinateXY(300, 300);
    monster->coordinateXY(300, 290);
    const auto met = [&](Point tap) { return model<MapTargetModel>().getClickTarget(tap); };
    EXPECT_EQ(met({610, 565}), tower.get());
    EXPECT_EQ(met({610, 590}), monster.get());
    EXPECT_EQ(met({650, 540}), nullptr);
    tower->dispose();
    EXPECT_EQ(met({610, 565}), monster.get());
}

// 760 x 600 on 960 x 640
TEST_F(Maps, TheMapCoversTheScreenAndIsDraggedWithinItsEdges) {
    const float scale = 960.f / 760, hidden = 600 * scale - 640;
    EXPECT_FLOAT_EQ(scene().scaleX(), scale);
    EXPECT_NEAR(scene().y(), -hidden / 2, 0.01);
    drag({480, 300}, {400, 320}, 0.1);
    EXPECT_NEAR(scene().x(), 0, 0.01);
    EXPECT_NEAR(scene().y(), 20 - hidden / 2, 0.01);
    drag({400, 320}, {400, 600}, 0.1);
    EXPECT_NEAR(scene().y(), 0, 0.01);
    input().lift({400, 600}, 1);
    EXPECT_NEAR(map().excursionPoint().y, 0, 0.01);
    ScreenDriver::getInstance()->sendResizeEvent();
    EXPECT_NEAR(scene().y(), -hidden / 2, 0.01);
}

TEST_F(Maps, WhoStandsLowerIsDrawnOverTheOthers) {
    const auto row = make<MonsterInfoVo>();
    row->base_id = 1, row->life = 9;
    std::vector<MapMonsterVo*> all;
    for (const int y : {400, 300, 200}) {
        const auto begin = make<MapRoadPointVo>();
        begin->setCoordinateX(300), begin->setCoordinateY(y);
        all.push_back(model<MonsterModel>().creatMonsterByMonsterConfigData(*row, *begin)->mapMonsterVo);
        all.back()->pathList.push_back({600, 1. * y});
    }
    frames(24);
    std::vector<BaseVo*> drawn;
    for (const auto& view : scene().layer_common->children())
        if (const auto* const unit = dynamic_cast<MapMonsterView*>(view.get())) drawn.push_back(unit->vo());
    EXPECT_EQ(drawn, (std::vector<BaseVo*>{all[2], all[1], all[0]}));
}

// The finger paints with skill 6: once in 80 ms, for three seconds.
TEST_F(Maps, AFingerPaintsABigSkillOntoTheMap) {
    const auto skill = make<UserSkillVO>();
    ear->hear(current->everywhere, BattleMainUIEvent::BALLET_BIG, "x");
    current->everywhere->raise(GameMapViewEvent::START_DAZHAO_6, *skill);
    const float before = scene().y();
    drag({300, 300}, {500, 300}, 1);
    EXPECT_NEAR(static_cast<double>(std::ranges::count(ear->heard, 'x')), 12, 1);
    EXPECT_EQ(scene().y(), before);
    wait(2.2);
    ear->heard.clear();
    drag({500, 300}, {500, 340}, 0.2);
    EXPECT_EQ(ear->heard, "");
    EXPECT_NE(scene().y(), before);   // the map moves again
    input().lift({500, 340}, 1);
}

TEST_F(Maps, ANewAimKeepsTheMapStillWhenTheOldOneHides) {
    const auto old = make<BigEffectTargetVO>(), next = make<BigEffectTargetVO>();
    current->everywhere->raise(GameMapEvent::SHOWBIGEFFECTTARGET, *old);
    current->everywhere->raise(GameMapEvent::SHOWBIGEFFECTTARGET, *next);
    current->everywhere->raise(BattleMainUIEvent::EFFECTTARGETHIDE, *old);
    const float before = scene().y();
    drag({400, 300}, {400, 330}, 0.1);
    EXPECT_EQ(scene().y(), before);
    input().lift({400, 330}, 1);
}

}   // namespace zenka::battle
