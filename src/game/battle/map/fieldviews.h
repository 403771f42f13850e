// How things look that other parts of the battle bring onto the field. The scene makes their views when their events come,
// and puts each on its layer. Each part says in its joins.cpp which views these are:
//
//     FieldViews& views = *battle.context->get<FieldViews>();
//     views.bullet = viewOf<MapBulletView, &MapBulletView::setMapBulletVo>;
#pragma once

#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/maptargetview.h"

namespace zenka::battle {

class MapBuildPointVo;
class SelectTowerDataVo;
class TowerVo;

class FieldViews : public Model {
public:
    template <class Record> using Maker = Ref<Display> (*)(Record);

    Ref<MapTargetView> (*tower)(MapTowerVo&) = nullptr;
    Maker<MapBulletVo&> bullet = nullptr;
    Maker<CommonEffectDataVo&> commonEffect = nullptr;
    Maker<BigEffectVO&> bigEffect = nullptr;
    Maker<Point> bigEffectKeng = nullptr;                  // a crater there
    Maker<BigEffectTargetVO&> bigEffectTarget = nullptr;   // the player aims with it
    Maker<TowerVo&> towerMenu = nullptr;
    Ref<Display> (*ghostTower)(SelectTowerDataVo* hero,
                               MapBuildPointVo* from) = nullptr;   // from: none if he comes from the bar
};

template <class View, auto setRecord, class Shown = Display, class Record> Ref<Shown> viewOf(Record& record) {
    const auto view = make<View>();
    (view.get()->*setRecord)(&record);
    return view;
}

}   // namespace zenka::battle
