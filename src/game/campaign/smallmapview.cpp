#include "game/campaign/smallmapview.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/jumpconnection.h"
#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr const char* MAPS_ATLAS = "ui_huntingGround_new1_gpu";

// The points lie on the painted ways: see the atlas.
const BaseSmallMap::Plan PLANS[] = {
    {"mapBack_1", {{415, 436}, {227, 227}, {394, 178}, {558, 164}, {626, 344}, {777, 268}}},
    {"mapBack_2", {{156, 480}, {135, 299}, {237, 124}, {372, 253}, {468, 394}, {623, 469}, {682, 231}, {856, 372}}, 8},
    {"mapBack_3", {{170, 426}, {247, 274}, {218, 126}, {539, 130}, {477, 271}, {590, 434}, {753, 380}, {834, 211}}},
    {"mapBack_4", {{130, 436}, {176, 262}, {330, 168}, {438, 318}, {318, 490}, {588, 452}, {640, 262}, {826, 184}}},
    {"mapBack_5", {{148, 470}, {300, 388}, {168, 232}, {348, 140}, {506, 262}, {528, 472}, {716, 404}, {812, 196}}},
};

constexpr float BANNER_BELOW = 50, MARKER_ABOVE = 60, HIGH_MARKER_ABOVE = 80;   // from the middle of a point
constexpr float NAME_WIDTH = 132, STAR = 24, STARS_OVERLAP = 8;

void setMiddle(Display& what, float x, float y) { what.moveTo(x - what.width() / 2, y - what.height() / 2); }

}   // namespace

using namespace layout;

// ---- a star

xingxingIcon::xingxingIcon() {
    const LayoutPictures pictures(MAPS_ATLAS);
    addChild(make<Image>(pictures.texture("xingxing2")));
    lit_ = addChild(make<Image>(pictures.texture("xingxing1")));
}

// ---- a point

// clang-format off
const Layout SmallMapPoint::BANNER{MAPS_ATLAS, {
    group({-NAME_WIDTH / 2, BANNER_BELOW}, {
        image("henfuTitleImage", {10, 28}),
        image("henfuImage", {}),
        label({0, 3, NAME_WIDTH}, {.size = 22, .align = Align::CENTER, .wraps = false, .outline = 1})
            .as(&SmallMapPoint::mapPointNameText),
        group({NAME_WIDTH / 2, 29}, {}).as(&SmallMapPoint::stars_),
    }).untouchable(),
}};
// clang-format on

SmallMapPoint::SmallMapPoint(int mapID, int pointID, float markerAbove)
    : mapID(mapID), pointID(pointID), markerAbove_(markerAbove) {
    name = "point" + std::to_string(pointID);
    const std::string picture = "point_" + std::to_string(mapID) + "_" + std::to_string(pointID);
    button_ = addChild(make<GpuReelButton>(LayoutPictures(MAPS_ATLAS).textures(picture)));
    button_->name = picture;
    setMiddle(*button_, 0, 0);
    listen(button_, GpuReelButton::MOUSE_CLICK, &SmallMapPoint::onClick);
    BANNER.build(this);
}

void SmallMapPoint::onClick() {
    if (!stages_.empty()) raiseUp(SMALLMAPPOINTCLICK, *this);
}

void SmallMapPoint::setData(const HuntingPointModel::Points& stages) {
    stages_ = stages;
    const std::string key = std::to_string(mapID) + "-" + std::to_string(pointID);
    const HuntingPointNameVO* const named = StaticInfoManager::getInstance()->HuntingPointNameDic[key];
    mapPointNameText->setText(stages.empty() ? "" : named ? named->huntingPointName : key);
    const bool closed =
        std::ranges::count(stages, HuntingPointVo::LOCKED, &HuntingPointVo::huntingPhase) == std::ssize(stages);
    button_->setGrey(closed);
    button_->setAlpha(closed ? 0.75f : 1);
    const auto passed = std::ranges::count(stages, HuntingPointVo::PASSED, &HuntingPointVo::huntingPhase);
    setXingXing(static_cast<int>(stages.size()), static_cast<int>(passed));
}

void SmallMapPoint::setXingXing(int stars, int lit) {
    stars_->removeChildren();
    constexpr float STEP = STAR - STARS_OVERLAP;
    const float left = -(STEP * static_cast<float>(stars) + STARS_OVERLAP) / 2;
    for (int i = 0; i < stars; ++i) {
        xingxingIcon* const star = stars_->addChild(make<xingxingIcon>());
        star->setX(left + STEP * static_cast<float>(i));
        star->setLit(i < lit);
    }
}

void SmallMapPoint::mark(const char* atlas, const char* clip) {
    hideBiaoZhi();
    const auto marker = make<FrameClip>(LayoutPictures(atlas).textures(clip));
    marker->name = clip;
    marker->setTouchable(false);
    marker->playOn(gameClock());
    setMiddle(*marker, 0, -markerAbove_);
    marker_ = addChild(marker);
}

void SmallMapPoint::showBiaoZhi() { mark(MAPS_ATLAS, "huntingCurrentBiaoZhi"); }
void SmallMapPoint::showTargetArrow() { mark("base_ui3_gpu", "mcArrow"); }

void SmallMapPoint::hideBiaoZhi() {
    if (Display* const marker = std::exchange(marker_, nullptr)) marker->dispose();
}

// ---- a region

BaseSmallMap::BaseSmallMap(int region) {
    if (region < 1 || region > std::ssize(PLANS)) return;
    const Plan& plan = PLANS[region - 1];
    addChild(make<Image>(LayoutPictures(MAPS_ATLAS).texture(plan.background)));
    pointContainer = addChild(make<Display>());
    for (const Point& at : plan.points) {
        const int number = static_cast<int>(pointContainer->children().size()) + 1;
        const float markerAbove = number == plan.highPoint ? HIGH_MARKER_ABOVE : MARKER_ABOVE;
        pointContainer->addChild(make<SmallMapPoint>(region, number, markerAbove))->moveTo(at.x, at.y);
    }
}

SmallMapPoint* BaseSmallMap::point(int number) const {
    return pointContainer ? static_cast<SmallMapPoint*>(pointContainer->child("point" + std::to_string(number)))
                          : nullptr;
}

void BaseSmallMap::setData(const std::vector<HuntingPointModel::Points>& groups, int nextStage) {
    const auto holds = [](const HuntingPointModel::Points& stages, int stage) {
        return std::ranges::any_of(stages, [=](const auto& each) { return each->map_id == stage; });
    };
    SmallMapPoint* current = nullptr;
    for (int number = 1; SmallMapPoint* const each = point(number); ++number) {
        each->setData(number <= std::ssize(groups) ? groups[static_cast<std::size_t>(number - 1)]
                                                   : HuntingPointModel::Points());
        const auto& stages = each->huntingPointList();
        if (holds(stages, nextStage)) (current = each)->showBiaoZhi();
        else each->hideBiaoZhi();

        int& target = JumpToHuntingGround::JumpPointId;   // while it is looked for, it is the only mark
        if (target == -1) continue;
        each->hideBiaoZhi();
        if (!holds(stages, target)) continue;
        target = -1;
        each->showTargetArrow();
    }
    if (current) pointContainer->addChild(current);   // over its neighbours
}

// ---- the layer

SmallMapView::SmallMapView() {
    NineSlice* const backMask =
        addChild(make<NineSlice>(LayoutPictures("base_ui2_gpu").texture("popWindowAlphaMaskImage")));
    backMask->setWidth(screenWidth());
    backMask->setHeight(screenHeight());
}

void SmallMapView::resetmap() {
    if (BaseSmallMap* const old = std::exchange(map, nullptr)) old->dispose();
}

void SmallMapView::changeMap(int region) {
    resetmap();
    mapID = region;
    map = addChild(make<BaseSmallMap>(region));
    map->setBelow(Below::STANDS_STILL);
    constexpr float WIDTH = ZenkaStage::orgStageWidth, HEIGHT = ZenkaStage::orgStageHeight;   // of the painted ways
    map->moveTo((screenWidth() - WIDTH) / 2, (screenHeight() - HEIGHT) / 2);
    listen(map, SmallMapPoint::SMALLMAPPOINTCLICK, &SmallMapView::onPoint);
    raise(IMPORTVO);
}

void SmallMapView::onPoint(const SmallMapPoint& point) {
    constexpr int GUIDED_POINTS = 6, LAST_GUIDED = 5;
    if (point.mapID == 1 && point.pointID <= GUIDED_POINTS)
        for (int number = 1; number <= GUIDED_POINTS; ++number)
            if (GuiderModel::checkCurrentGuiderCode("BaseSmallMap.point" + std::to_string(number))) {
                removeGuiderMC();
                GuiderModel::nextFlag();
                if (number >= LAST_GUIDED) raise(CHECK_GUIDER);
                break;
            }
    raise(SELECTMAPPOINT, point);
}

// ---- its mediator

SmallMapViewMediator::SmallMapViewMediator() {
    listen(view, SmallMapView::IMPORTVO, &SmallMapViewMediator::importData);
    listen(view, SmallMapView::CHECK_GUIDER, &SmallMapViewMediator::checkGuider);
}

void SmallMapViewMediator::importData() {
    const int region = view->mapID;
    const int regions = static_cast<int>(huntingGroundModel->mapLenArr.size());
    if (region >= 1 && region <= regions)
        view->setData(
            huntingPointModel->getHuntingListVectorBySceneIndexAndLevelNum(
                huntingGroundModel->getHuntingPointVoID(region), huntingGroundModel->getHuntingPointVoLen(region)),
            huntingGroundModel->huntInfo);
    guide();
}

void SmallMapViewMediator::guide() {
    for (int number = 1; SmallMapPoint* const point = view->mapID == 1 ? view->map->point(number) : nullptr; ++number)
        if (guiderModel->checkCurrentGuiderCode("BaseSmallMap.point" + std::to_string(number)))
            return view->addGuiderMc(point);
}

void SmallMapViewMediator::checkGuider() { guiderModel->checkGuiderPoint(); }

}   // namespace zenka
