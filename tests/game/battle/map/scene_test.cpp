// What the scene does with units: how monsters look, and what a finger on a tower opens.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/mapmonsterview.h"
#include "tests/game/battle/map/field.h"

namespace zenka::battle {

namespace {

class Scenery : public Field {
protected:
    // Towers that are 40 pixels high, menus and ghosts without a look.
    struct View : MapTargetView {
        View() { layer_cartoon->addChild(make<Quad>(40, 40))->moveTo(-20, -40); }
    };
    struct ViewMediator : MapTargetMediator<View> {};
    struct Menu : Display {};
    struct Ghost : Display {};

    Scenery() {
        std::string list;
        for (const char* name : {"bloodBarBack", "bloodBarFont"})
            list += "<SubTexture name='" + std::string(name) + "' x='0' y='0' width='12' height='6'/>";
        cachePage("common_common1", list);
        cachePage("common_buff_3", "<SubTexture name='stars0' x='0' y='0' width='250' height='250'/>"
                                   "<SubTexture name='bye0' x='0' y='0' width='250' height='250'/>");
        FieldViews& views = model<FieldViews>();
        views.tower = viewOf<View, &View::setMapTargetVo, MapTargetView>;
        views.towerMenu = [](TowerVo&) -> Ref<Display> { return make<Menu>(); };
        views.ghostTower = [](SelectTowerDataVo*, MapBuildPointVo*) -> Ref<Display> { return make<Ghost>(); };
        current->mediate<ViewMediator>();
        background = groundOf(760, 600);   // some of it is out of sight
        enter();
    }
    static void cachePage(const std::string& atlas, const std::string& list) {
        TextureManager::getInstance()->cacheTextureByNameAndAltas(
            atlas, make<Atlas>("<TextureAtlas>" + list + "</TextureAtlas>", [](int) { return make<Page>(250, 250); }));
    }
    GameMapView& scene() { return dynamic_cast<GameMapView&>(*current->get<BattleMainAppView>()->children().front()); }
    template <class V> int count(const Display* layer) {
        return static_cast<int>(
            std::ranges::count_if(layer->children(), [](const auto& one) { return dynamic_cast<V*>(one.get()); }));
    }
    template <class V> V* first(const Display* layer) {
        for (const auto& one : layer->children())
            if (auto* const found = dynamic_cast<V*>(one.get())) return found;
        return nullptr;
    }

    Ref<MapTowerVo> build(int point) {
        const auto tower = make<MapTowerVo>();
        tower->towerVo = reinterpret_cast<TowerVo*>(tower.get());   // nobody looks into it here
        model<MapTowerModel>().setOnBuildPoint(*tower,
                                               *model<MapBuildPointModel>().getMapBuildPointVoByConfigId(point));
        current->here->raise(GameMapEvent::ADDTOWER, *tower);
        wait(0.6);
        return tower;
    }
    Point finger(const MapTowerVo& tower) {
        const Point foot = tower.myPointOnStage();
        return {foot.x, foot.y - 20};
    }
};

}   // namespace

TEST_F(Scenery, ATapOnATowerOpensItsMenuBetweenWavesAndShowsItsRange) {
    const auto one = build(1), other = build(7);
    const auto shown = [&] {
        return std::string(one->showRange() ? "1" : "") + (other->showRange() ? "2" : "") + "m" +
               std::to_string(count<Menu>(scene().layer_common));
    };
    tap(finger(*one));
    EXPECT_EQ(shown(), "1m1");
    tap(finger(*one));
    EXPECT_EQ(shown(), "1m1");
    tap(finger(*other));
    EXPECT_EQ(shown(), "2m1");
    tap({400, 500});   // the ground
    EXPECT_EQ(shown(), "m0");

    model<UserDataModel>().announceWave();
    tap(finger(*one));
    EXPECT_EQ(shown(), "1m0");
}

TEST_F(Scenery, ATowerIsDraggedToAnotherPlaceOnlyBetweenWaves) {
    const auto tower = build(1);
    const Point from = finger(*tower);
    const auto ghosts = [&](float way) {
        drag(from, {from.x + way, from.y}, 0.1);
        input().lift({from.x + way, from.y}, 1), turn();
        return count<Ghost>(scene().layer_fullScreenEffect);
    };
    EXPECT_EQ(ghosts(10), 0);
    EXPECT_EQ(ghosts(40), 1);
    model<UserDataModel>().announceWave();
    EXPECT_EQ(ghosts(40), 1);
}

TEST_F(Scenery, AfterATapOnATowerTheMapFollowsTheFingerUnlessHeAims) {
    const auto tower = build(1);
    const auto follows = [&] {
        const float before = scene().y();
        drag({500, 500}, {500, 530}, 0.1), lift({500, 530});
        return scene().y() != before;
    };
    tap(finger(*tower));
    EXPECT_TRUE(follows());
    const auto aim = make<BigEffectTargetVO>();
    current->everywhere->raise(GameMapEvent::SHOWBIGEFFECTTARGET, *aim);
    tap(finger(*tower));
    EXPECT_FALSE(follows());
}

TEST_F(Scenery, AHurtMonsterHasAHealthBarUntilItDies) {
    const auto row = make<MonsterInfoVo>();
    row->base_id = 1, row->life = 1000;
    auto* const begin = model<MapRoadPointModel>().getMapRoadPointVoByConfigId(1);
    MonsterVo& monster = *model<MonsterModel>().creatMonsterByMonsterConfigData(*row, *begin);
    auto* const bar = first<BloodBarView>(scene().layer_bloodBar);
    EXPECT_FALSE(bar->visible());
    monster.monsterDataVo->setHp(1);
    EXPECT_TRUE(bar->visible());
    frames();
    EXPECT_FLOAT_EQ(bar->x(), monster.mapMonsterVo->myPointOnMap().x);
    monster.monsterDataVo->setHp(0);
    EXPECT_EQ(count<BloodBarView>(scene().layer_bloodBar), 0);
    EXPECT_EQ(count<MapMonsterView>(scene().layer_common), 1);   // its last clip
}

TEST_F(Scenery, ABuffShowsItsClipsAndSaysGoodbye) {
    const auto row = make<MonsterInfoVo>();
    row->base_id = 1, row->life = 1000;
    auto* const begin = model<MapRoadPointModel>().getMapRoadPointVoByConfigId(1);
    MonsterVo& monster = *model<MonsterModel>().creatMonsterByMonsterConfigData(*row, *begin);
    const auto stun = make<BuffVO>();
    stun->buff_id = 77, stun->dur_time = 0.5, stun->nomove = true, stun->gaptime = 0;
    stun->hold_cartoon = "stars", stun->end_cartoon = "bye", stun->layer = 3;
    model<MonsterDataModel>().addState(*monster.monsterDataVo, *stun);
    const Display* const layer = first<MapMonsterView>(scene().layer_common)->layer_state_3;
    ASSERT_EQ(count<MonsterStateView>(layer), 1);
    EXPECT_EQ(layer->children()[0]->children().size(), 1u);
    frames(16);
    EXPECT_EQ(count<MonsterStateView>(layer), 1);   // one frame of goodbye
    frames(2);
    EXPECT_EQ(count<MonsterStateView>(layer), 0);
}

}   // namespace zenka::battle
