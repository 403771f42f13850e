#include "game/campaign/worldmapviewnew.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/jumpconnection.h"
#include "game/campaign/mappointdetailwindow.h"
#include "game/campaign/smallmapview.h"
#include "game/common/gameclock.h"
#include "game/common/huntinggroundevent.h"
#include "game/player/guidermodel.h"
#include "game/resources/timeformat.h"
#include "game/ui/holemaskback.h"
#include "game/ui/screendriver.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr double FADES_IN = 1, FADES_OUT = 0.7;   // seconds
constexpr float MAP_WIDTH = 1200, MAP_HEIGHT = 758;
constexpr const char *MAP_ATLAS = "ui_huntingGround_gpu", *REGION_ATLAS = "ui_huntingGround_new1_gpu";

struct Region {
    Point at;     // on the map
    Point name;   // these two seen from there
    Rect touched;
};
constexpr Region MAP_REGIONS[WorldMapUINew::REGIONS] = {
    {{9.2f, 617.4f}, {103, 81}, {27, 16, 158, 94}},      {{0, 426.2f}, {239, 169}, {83, 46, 270, 144}},
    {{280.65f, 327.25f}, {90, 108}, {54, 43, 109, 127}}, {{365.45f, 249.9f}, {94, 80}, {77, 36, 123, 161}},
    {{489.9f, 247.3f}, {144, 65}, {35, 55, 224, 89}},    {{708.95f, 195.4f}, {260, 124}, {68, 31, 370, 138}},
    {{796.2f, 355.6f}, {80, 75}, {14, 26, 220, 102}},    {{905, 334.75f}, {140, 145}, {116, 90, 180, 130}},
    {{876, 530.75f}, {141, 85}, {30, 23, 210, 140}},     {{460.1f, 493.15f}, {83, 155}, {35, 60, 117, 108}},
    {{0, 293.6f}, {73, 91}, {54, 52, 218, 176}},         {{0.55f, 130.35f}, {162, 123}, {40, 66, 330, 130}},
    {{234.2f, 41.5f}, {82, 106}, {35, 25, 192, 144}},    {{407.05f, 106.3f}, {119, 86}, {62, 25, 242, 110}},
};
// Where two overlap, the upper one is touched.
constexpr int FROM_BOTTOM_TO_TOP[] = {5, 6, 4, 12, 14, 7, 8, 9, 11, 3, 2, 10, 1, 13};
constexpr Point MARKER_FROM_NAME{40, -50};
constexpr float BADGE_BELOW_NAME = 32;
constexpr int LOCKED_NAME = 14;   // a frame

// Tells the player that a region has opened, until he taps.
class KaiQiEffect : public MouseIntractiveSprite {
public:
    KaiQiEffect(float width, float height) {
        HoleMaskBack* const cover = addChild(make<HoleMaskBack>());
        cover->reSizeMaskBack(width, height);
        cover->setAlpha(0.7f);
        FrameClip* const lamps =
            addChild(make<FrameClip>(LayoutPictures(MAP_ATLAS).textures("KaiQiEffectMovie"), false));
        lamps->name = "KaiQiEffectMovie";
        lamps->moveTo((width - lamps->width()) / 2, (height - lamps->height()) / 2);
        lamps->playOn(gameClock());
    }

private:
    void onMouseClick() override { dispose(); }
};

}   // namespace

using namespace layout;

// ---- the panel

NewHuntingFullScreenPopupPanelForOpenScreen::NewHuntingFullScreenPopupPanelForOpenScreen() {
    listen(this, REMOVED, &NewHuntingFullScreenPopupPanelForOpenScreen::onLeaving);
}

float NewHuntingFullScreenPopupPanelForOpenScreen::getViewWidth() const {
    return ScreenDriver::getInstance()->nowWidth();
}
float NewHuntingFullScreenPopupPanelForOpenScreen::getViewHeight() const {
    return ScreenDriver::getInstance()->nowHeight();
}

void NewHuntingFullScreenPopupPanelForOpenScreen::onLoadComplete() {
    containerSprite = addChild(make<Display>());
    setBelow(Below::IS_HIDDEN);
    setAlpha(0);
    gameClock()->tween(this, FADES_IN, {toAlpha(1)});
}

void NewHuntingFullScreenPopupPanelForOpenScreen::showOut() {
    if (std::exchange(leaving_, true)) return;
    gameClock()->tween(this, FADES_OUT, {toAlpha(0)},
                       {.takeOver = true, .then = bind(&NewHuntingFullScreenPopupPanelForOpenScreen::onHideComplete)});
}

// ---- a region

WorldMapPointNew::WorldMapPointNew(int region) : index(region) {
    const Region& place = MAP_REGIONS[region - 1];
    const LayoutPictures pictures(MAP_ATLAS);
    moveTo(place.at.x, place.at.y);

    mapBg = addChild(make<FrameClip>(pictures.textures("map" + twoDigits(region))));
    mapName = addChild(make<FrameClip>(pictures.textures("mapName")));
    mapName->moveTo(place.name.x, place.name.y);
    statusIcon = addChild(make<Image>(pictures.texture("yitongguanIcon")));
    marker_ = addChild(make<FrameClip>(LayoutPictures(REGION_ATLAS).textures("huntingCurrentBiaoZhi")));
    marker_->moveTo(place.name.x + MARKER_FROM_NAME.x - marker_->width() / 2,
                    place.name.y + MARKER_FROM_NAME.y - marker_->height() / 2);
    for (Display* const seen : {static_cast<Display*>(mapBg), static_cast<Display*>(mapName),
                                static_cast<Display*>(statusIcon), static_cast<Display*>(marker_)})
        seen->setTouchable(false);

    hitAreaMC = addChild(make<MouseIntractiveSprite>());
    hitAreaMC->name = "mapBut" + std::to_string(region);
    hitAreaMC->moveTo(place.touched.x, place.touched.y);
    hitAreaMC->addChild(make<Quad>(place.touched.width, place.touched.height))->setAlpha(0);
    listen(hitAreaMC, MouseIntractiveSprite::ONMOUSEOVER, &WorldMapPointNew::onDown);
    listen(hitAreaMC, MouseIntractiveSprite::ONMOUSEMOVEFAR, &WorldMapPointNew::onUp);
    listen(hitAreaMC, MouseIntractiveSprite::ONMOUSEUP, &WorldMapPointNew::onUp);
    listen(hitAreaMC, MouseIntractiveSprite::ONMOUSECLICK, &WorldMapPointNew::onChosen);
    setState(LOCKED);
}

void WorldMapPointNew::setState(State state) {
    mapName->setFrame(state == LOCKED ? LOCKED_NAME : index - 1);
    const Point at = MAP_REGIONS[index - 1].name;
    constexpr float NAME_WIDTH = 80, FRAME = 24;   // the name's glow is wider
    if (y() + at.y + BADGE_BELOW_NAME + statusIcon->height() + FRAME < MAP_HEIGHT)
        statusIcon->moveTo(at.x + (NAME_WIDTH - statusIcon->width()) / 2, at.y + BADGE_BELOW_NAME);
    else statusIcon->moveTo(at.x + NAME_WIDTH, at.y);
    statusIcon->setVisible(state == PASSED);
    marker_->setVisible(state == CURRENT);
    if (state == CURRENT) marker_->playOn(gameClock());
    else marker_->stop();
    hitAreaMC->setTouchable(state != LOCKED);
}

// ---- the map

WorldMapUINew::WorldMapUINew() {
    Image* const back = addChild(make<Image>(LayoutPictures(MAP_ATLAS).texture("worldMapBg")));
    back->setWidth(MAP_WIDTH);
    back->setHeight(MAP_HEIGHT);
    for (const int region : FROM_BOTTOM_TO_TOP)
        points_[static_cast<std::size_t>(region - 1)] = addChild(make<WorldMapPointNew>(region));
}

void WorldMapUINew::fit(float screenWidth, float screenHeight) {
    screenWidth_ = screenWidth, screenHeight_ = screenHeight;
    setScale(std::max(screenWidth / MAP_WIDTH, screenHeight / MAP_HEIGHT));
    setY(screenHeight - MAP_HEIGHT * scaleY());   // the first regions lie at the bottom
    keepWithin();
}

void WorldMapUINew::showRegions(bool isShown) const {
    for (WorldMapPointNew* const each : points_) each->setVisible(isShown);
}

void WorldMapUINew::keepWithin() {
    moveTo(std::clamp(x(), std::min(screenWidth_ - MAP_WIDTH * scaleX(), 0.f), 0.f),
           std::clamp(y(), std::min(screenHeight_ - MAP_HEIGHT * scaleY(), 0.f), 0.f));
}

void WorldMapUINew::onMouseMoveFar() { dragged_ = touch.in(parent()); }

void WorldMapUINew::onMouseMove() {
    if (guidering || !isMoved()) return;
    const Point now = touch.in(parent());
    moveTo(x() + now.x - dragged_.x, y() + now.y - dragged_.y);
    dragged_ = now;
    keepWithin();
}

// ---- the screen

// clang-format off
const Layout WorldMapViewNew::LAYOUT{{
    button("returnButton", {gap, gap}).as(&WorldMapViewNew::btnClose).click(&WorldMapViewNew::onReturn),
    slice("battleWaikuang", {}).from("base_ui_gpu").as(&WorldMapViewNew::frame_).untouchable(),
}};
// clang-format on

void WorldMapViewNew::onLoadComplete() {
    NewHuntingFullScreenPopupPanelForOpenScreen::onLoadComplete();
    ui = containerSprite->addChild(make<WorldMapUINew>());
    LAYOUT.build(this, containerSprite);
    onResize();
}

void WorldMapViewNew::onResize() {
    NewHuntingFullScreenPopupPanelForOpenScreen::onResize();
    if (!ui) return;
    ui->fit(getViewWidth(), getViewHeight());
    frame_->setWidth(getViewWidth());
    frame_->setHeight(getViewHeight());
}

void WorldMapViewNew::setButState(int current, bool isFindNewMap) {
    for (int region = 1; region <= WorldMapUINew::REGIONS; ++region)
        ui->mapBut(region)->setState(region < current    ? WorldMapPointNew::PASSED
                                     : region == current ? WorldMapPointNew::CURRENT
                                                         : WorldMapPointNew::LOCKED);
    const bool sought = JumpToHuntingGround::JumpPointId != -1;   // a link leads to a stage, whatever else is new
    if (!_params.empty() && (sought || !isFindNewMap)) showSmallMapView(_params.front().asInt());
    if (isFindNewMap) showKaiQiEffect();
}

void WorldMapViewNew::showWorldMapView() {
    if (smallMapview) smallMapview->setVisible(false);
    ui->showRegions(true);
    ZenkaConfig::getInstance()->returnToMapID = -1;
}

void WorldMapViewNew::showSmallMapView(int region) {
    if (smallMapview) {
        containerSprite->addChild(smallMapview);
    } else {
        smallMapview = containerSprite->addChild(make<SmallMapView>());
        listen(smallMapview, SmallMapView::SELECTMAPPOINT, &WorldMapViewNew::onPoint);
    }
    containerSprite->addChild(btnClose);
    containerSprite->addChild(frame_);
    smallMapview->changeMap(region);
    smallMapview->setVisible(true);
    ui->showRegions(false);   // beside the region's picture lies the map
    ZenkaConfig::getInstance()->returnToMapID = region;
}

void WorldMapViewNew::showMapPointDetailWindow(int region, int point, const HuntingPointModel::Points& stages) {
    if (mapPointDetailWindow) addChild(mapPointDetailWindow);
    else mapPointDetailWindow = addChild(make<MapPointDetailWindow>());
    mapPointDetailWindow->initData(region, point, stages);
    mapPointDetailWindow->showFromRight();
}

void WorldMapViewNew::onPoint(const SmallMapPoint& point) {
    showMapPointDetailWindow(point.mapID, point.pointID, point.huntingPointList());
}

void WorldMapViewNew::clear() {
    if (mapPointDetailWindow) mapPointDetailWindow->clear();
}

void WorldMapViewNew::showKaiQiEffect() { addChild(make<KaiQiEffect>(getViewWidth(), getViewHeight())); }

void WorldMapViewNew::onReturn() {
    if (!smallMapview || !smallMapview->visible()) return raise(CLOSEBUTTONCLICK);
    smallMapview->resetmap();
    showWorldMapView();
}

// ---- its mediator

void WorldMapMediatorNew::onResourceLoaded() {
    listen(everywhere, HuntingGroundEvent::RESOURCE_LOADED_BATTLE, &WorldMapMediatorNew::close);
    listen(view, WorldMapViewNew::CLOSEBUTTONCLICK, &WorldMapMediatorNew::close);
    listen(view->ui, WorldMapPointNew::CHOSEN, &WorldMapMediatorNew::onRegion);
    view->setButState(huntingGroundModel->nowMapID, std::exchange(huntingGroundModel->isFindNewMap, false));

    const bool guided = guiderModel->checkCurrentGuiderCode("WorldMapUINew.mapBut1");
    if (guided) view->addGuiderMc(view->ui->mapBut(1));
    view->setGuidering(guided);
}

void WorldMapMediatorNew::onRegion(int region) {
    if (region == 1 && guiderModel->checkCurrentGuiderCode("WorldMapUINew.mapBut1")) {
        GuiderModel::nextFlag();
        view->removeGuiderMC();
    }
    view->showSmallMapView(region);
}

void WorldMapMediatorNew::close() {
    view->clear();
    view->showOut();
}

void WorldMapMediatorNew::onDispose() {
    BaseModuleMediator::onDispose();
    ZenkaTextureManager::getInstance()->clearDisposeTextureCache(REGION_ATLAS);
}

}   // namespace zenka
