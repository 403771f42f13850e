#include "game/battle/hud/towerfunction.h"

#include "game/battle/map/gamemap.h"
#include "game/ui/layout.h"
#include "runtime/display/motion.h"

namespace zenka::battle {

using namespace layout;

namespace {
// clang-format off
const Layout SELL_BAR{"ui_fight_gpu", {
    button("FunctionBarCloseButton", {63.5, 24}).as(&TowerFunctionUI::btn_sell),
}};
// clang-format on
}   // namespace

TowerFunctionUI::TowerFunctionUI() {
    SELL_BAR.build(this);
    btn_sell->setPivot(btn_sell->width() / 2, btn_sell->height() / 2);
}

void TowerFunctionMediator::onVoImport() {
    BaseStalingMediator::onVoImport();
    const MapTowerVo& tower = *view->getTowerVo()->mapTowerVo;
    const Point place = tower.myPointOnMap();
    GpuReelButton* const sell = view->ui->btn_sell;
    const float end = place.x + 5 + sell->x() + sell->width() / 2;
    const float side = end < tower.mapVo->backgroundPicSize.x ? 1 : -1;   // where the map ends, it lies to his left
    sell->setX(side * sell->x());
    view->moveTo(place.x + side * 5, place.y - 40);
    view->setScale(0.2f);
    view->stage()->clock->tween(view, 0.5, {toScale(1)}, {.ease = Ease::BACK_OUT});
    listen(view->ui->btn_sell, GpuReelButton::MOUSE_CLICK, &TowerFunctionMediator::onSell);
}

// The server decides; the menu does not wait for it.
void TowerFunctionMediator::onSell() {
    const Ref<TowerFunctionMediator> self = this;   // the view takes it away
    const Ref<TowerVo> tower = view->getTowerVo();
    view->dispose();
    here->raise(TowerFunctionEvent::TOWERSELL, *tower);
}

}   // namespace zenka::battle
