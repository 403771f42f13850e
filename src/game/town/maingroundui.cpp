#include "game/town/maingroundui.h"

#include "game/common/gameclock.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/town/buildvo.h"
#include "game/town/townlife.h"
#include "game/ui/layout.h"

namespace zenka {

using namespace layout;

namespace {

constexpr double UNTIL_BUILDINGS = 0.05;   // seconds

// Where two fields overlap, the later building gets the touch.
const struct {
    OneBuildingView* MainGroundUI::*field;
    const char* name;
    Point at;
    Rect hitArea;
    std::optional<Point> lvPoint = {};
} BUILDINGS[] = {
    {&MainGroundUI::mcSMZS, "SMZS", {0, 64}, {-70, -125, 150, 170}, Point{122, 182}},
    {&MainGroundUI::mcXGC, "XGC", {107, 413}, {0, 0, 318, 189}},
    {&MainGroundUI::mcXZTT, "XZTT", {384, 252}, {0, 0, 235, 165}},
    {&MainGroundUI::mcADJG, "ADJG", {561, 337}, {0, 0, 193, 229}},
    {&MainGroundUI::mcCSM, "CSM", {725, 126}, {0, 27, 197, 225}},
    {&MainGroundUI::mcplant, "plant", {1003, 370}, {0, 0, 264, 228}},
    {&MainGroundUI::mcLJGF, "LJGF", {1015, 116}, {0, 0, 184, 242}},
    {&MainGroundUI::mcSSDD, "SSDD", {1329, 157}, {-30, 0, 205, 271}},
    {&MainGroundUI::mcKD, "KD", {1532, 329}, {0, 0, 281, 230}},
    {&MainGroundUI::mcGHDT, "GHDT", {1640, 70}, {0, 0, 226, 238}},
};

const struct {
    int type;
    OneBuildingView* MainGroundUI::*field;
} LEVELS[] = {
    {BuildVo::LIFE_TREE, &MainGroundUI::mcSMZS},     {BuildVo::FAIRY_HALL, &MainGroundUI::mcLJGF},
    {BuildVo::HERO_ALTAR, &MainGroundUI::mcADJG},    {BuildVo::BEAST_HALL, &MainGroundUI::mcSSDD},
    {BuildVo::STARLIGHT_POOL, &MainGroundUI::mcXGC}, {BuildVo::DWARF_MINE, &MainGroundUI::mcKD},
    {BuildVo::STAR_ALTAR, &MainGroundUI::mcXZTT},
};

const Layout RIPE{"base_ui_gpu", {clip("icon_shouhuo", {115, 46}).untouchable()}};

}   // namespace

MainGroundUI::MainGroundUI() {
    backImage = addChild(make<Image>(LayoutPictures("base_backImage2_gpu").texture("ZenkaMainGroundImage2")));
}

void MainGroundUI::createBuildings() {
    for (const auto& row : BUILDINGS) {
        const Ref<OneBuildingView> building = buildings_.emplace_back(make<OneBuildingView>());
        this->*row.field = building;
        building->moveTo(row.at.x, row.at.y);
        building->createBuilding(row.name, {}, row.lvPoint, row.hitArea);
    }
    RIPE.build(mcplant);
    icon_shouhuo = mcplant->child("icon_shouhuo");
    gameClock()->after(UNTIL_BUILDINGS, bind(&MainGroundUI::addBuildings));
}

void MainGroundUI::addBuildings() {
    for (const Ref<OneBuildingView>& building : buildings_) addChild(building);
    addChild(make<TownLife>());
}

void MainGroundUI::showBuildingsLevel(int type, int level) {
    for (const auto& row : LEVELS)
        if (row.type == type) (this->*row.field)->changeLevel(level);
}

}   // namespace zenka
