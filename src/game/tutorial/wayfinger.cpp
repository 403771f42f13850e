#include "game/tutorial/wayfinger.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/plantmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/herovo.h"
#include "game/player/usermodel.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/heroes.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"
#include "game/tasks/taskmodel.h"
#include "game/tasks/tasktype.h"
#include "game/ui/gpureelbutton.h"
#include "game/ui/selectbutton.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr int LAST_TASK = 1012;              // with the first street of the second region the player knows his way
constexpr int DRESSING = 1005;               // from the third stage on everybody puts on what he has got before he goes
constexpr double LOOKS = 0.4, DRAGS = 1.6;   // seconds
constexpr float BESIDE = 60;                 // from the corner of the screen
constexpr Point FINGER_TIP{60, 50};
constexpr const char *WORKSHOP = "2^4004", *FARM = "2^1100";

// The features that tasks of the first hour lead to, and what is tapped there, the last step first.
struct Feature {
    const char* link;
    std::vector<std::string> taps;
};
const Feature FEATURES[] = {
    {WORKSHOP, {"middleQianghua"}},
    {"2^1004", {"BigSureButton", "btnCallOne1", "btnCardCall1"}},
};

Point middleOf(const Display* thing, const Display* space) {
    const Rect place = thing->bounds(space);
    return {place.x + place.width / 2, place.y + place.height / 2};
}

// The mark of a free place that is nearest to the middle of the field: most of the road is in reach there.
const Display* freeSpot(const Display* under) {
    const Point middle{screenWidth() / 2, screenHeight() / 2};
    const Display* best = nullptr;
    float least = 0;
    const std::function<void(const Display*)> search = [&](const Display* top) {
        if (!top->visible()) return;
        for (const auto& child : top->children()) search(child);
        if (top->name != "towerPointImage") return;
        const Point at = middleOf(top, Core::stage());
        const float distance = std::hypot(at.x - middle.x, at.y - middle.y);
        if (!best || distance < least) best = top, least = distance;
    };
    search(under);
    return best;
}

// A finger on it would meet it, and not a window above.
bool canBeTapped(const Display* thing) {
    const auto* const button = dynamic_cast<const GpuReelButton*>(thing);
    const auto* const tab = dynamic_cast<const SelectButton*>(thing);
    if ((button && !button->enabled()) || (tab && tab->seleted())) return false;
    const Display* const met = thing->stage()->under(middleOf(thing, thing->stage()));
    return met && (met->isWithin(thing) || thing->isWithin(met));
}

// The first thing of this name that he could tap: of a list, the top row.
const Display* tappable(const Display* under, std::string_view name) {
    if (!under->visible() || under->alpha() <= 0) return nullptr;
    if (under->name == name && canBeTapped(under)) return under;
    for (const auto& child : under->children())
        if (const Display* const found = tappable(child, name)) return found;
    return nullptr;
}

bool isShown(const Display* under, std::string_view name) {
    return under->visible() && (under->name == name || std::ranges::any_of(under->children(), [=](const auto& child) {
                                    return isShown(child, name);
                                }));
}

bool exists(const Display* under, std::string_view name) {
    return under->name == name ||
           std::ranges::any_of(under->children(), [=](const auto& child) { return exists(child, name); });
}

}   // namespace

WayFinger::WayFinger() {
    gameClock()->every(LOOKS, bind(&WayFinger::look));
    listen(gameClock(), Clock::FRAME, &WayFinger::letGo);
}

// Windows that come and go take along what it points at, long before its next look.
void WayFinger::letGo() {
    if (program()->loop->input->touchesLocked()) pointAt(nullptr);
}

void WayFinger::look() {
    const TaskVo* const now = task();
    if (!now || !program()->loop->game->running() || program()->loop->input->touchesLocked()) return pointAt(nullptr);
    if (dragOntoField()) return;
    const Display* const opensBar = tappable(Core::stage(), "btn_build1");
    if (opensBar && exists(Core::stage(), "touxiangKuang")) return pointAt(opensBar);   // a hero waits in it
    for (const std::string& name : way(*now)) {
        if (name.empty()) continue;
        if (const Display* const thing = tappable(Core::stage(), name)) return pointAt(thing);
        if (!name.starts_with("newBtn_")) continue;
        if (const Display* const unfolds = tappable(Core::stage(), "openBtn")) return pointAt(unfolds);
    }
    pointAt(nullptr);
    if (now->target_type == TaskType::USE_ITEM_TASK && now->ifCanComplete) pointBeside();
}

const TaskVo* WayFinger::task() const {
    const TaskVo* const main = taskModel->mainTask();
    return main && toInt(readNumber(main->task_id)) <= LAST_TASK ? main : nullptr;
}

WayFinger::Names WayFinger::way(const TaskVo& task) const {
    if (task.ifCanComplete) return {"taskButton", "TaskAwardBtn", "newBtn_btnTask", "returnButton"};

    const auto link = splitList(task.jump_guide, '^');
    const bool isStage = task.target_type == TaskType::PASS_SCREEING_TASK && link.size() == 3;
    // The task's own button has led him to the map, and an arrow there says where to go.
    if (isStage && isShown(Core::stage(), "mcArrow")) return road(toInt(readNumber(link[2])));

    if (const std::string place = freePlace(); !place.empty())
        return {"btn_begin", "heroListCellBackMovie", place, "newBtn_btnDeploy", "returnButton"};

    Names names;
    if (isStage) {
        const HeroVo* const hero = toInt(readNumber(task.task_id)) < DRESSING ? nullptr : whoCouldWearMore();
        if (hero) return {"btn_begin", dressing(*hero), "newBtn_btnDeploy", "returnButton"};
        names = road(toInt(readNumber(link[2])));
    }
    if (task.target_type == TaskType::WEAR_EQUIP_TASK)
        if (const HeroVo* const hero = whoCouldWearMore()) names = {dressing(*hero)};
    if (task.target_type == TaskType::USE_ITEM_TASK) names = {"useingButton", "heroUpdateButton"};
    const auto feature = std::ranges::find(FEATURES, task.jump_guide, &Feature::link);
    if (feature != std::end(FEATURES)) names = feature->taps;
    if (task.jump_guide == WORKSHOP) names.push_back(pieceWithLevels());
    if (task.jump_guide == FARM) {
        names = planting();
        if (names.empty()) {   // it all has to grow: meanwhile he fights on
            names = road(campaign->userWave() + 1);
            names.insert(names.end(), {"CSM", "returnButton"});
            return names;
        }
    }
    names.insert(names.end(), {"TaskAwardBtn", "taskButton", "JumpButton", "newBtn_btnTask", "returnButton"});
    return names;
}

// To a stage, from the map of the world on.
WayFinger::Names WayFinger::road(int stage) const {
    const int region = campaign->getMapID(stage);
    const auto points = stages->getHuntingListVectorBySceneIndexAndLevelNum(campaign->getHuntingPointVoID(region),
                                                                            campaign->getHuntingPointVoLen(region));
    const auto point = std::ranges::find_if(
        points, [=](const auto& group) { return std::ranges::count(group, stage, &HuntingPointVo::id) > 0; });
    const std::string on = std::to_string(region);
    return {"btn_begin", "zhandouButton", "point_" + on + "_" + std::to_string(point - points.begin() + 1),
            "mapBut" + on};
}

// Somebody has stayed at home although there is room for him: where he could come along.
std::string WayFinger::freePlace() const {
    const auto& heroes = heroModel->starArr();
    const auto stands = [&](int place) {
        return std::ranges::any_of(heroes, [=](const auto& hero) { return hero->fieldNum == place; });
    };
    if (!stands(0)) return "";
    int place = 0;
    for (const auto& row : StaticInfoManager::getInstance()->s_embattle_fieldDic)
        if (++place; row->user_level <= userModel->userVo()->userLv && !stands(place))
            return "place" + std::to_string(place);
    return "";
}

// The first of the line-up for whom something lies in the bag that he has not got.
const HeroVo* WayFinger::whoCouldWearMore() const {
    constexpr std::size_t WINGS = 5;   // those come much later
    const auto couldWearMore = [this](const auto& hero) {
        for (std::size_t slot = 0; hero->fieldNum != 0 && slot < WINGS; ++slot)
            if (hero->heroEquip[slot].empty() && !bag->getEquipByType(static_cast<int>(slot) + 1).empty()) return true;
        return false;
    };
    const auto hero = std::ranges::find_if(heroModel->starArr(), couldWearMore);
    return hero == heroModel->starArr().end() ? nullptr : hero->get();
}

// On the farm: a seed, and before that what brings one, or room for it.
WayFinger::Names WayFinger::planting() const {
    const int level = userModel->userVo()->userLv;
    const auto helps = [=](const auto& field) {
        const FieldInfo* const row = field->fieldInfo();
        return field->style() == FieldVo::EMPTY || field->style() == FieldVo::RIPE ||
               (field->style() == FieldVo::LOCKED && field->index <= PlantModel::PAID_FIELDS && row &&
                row->need_level <= level &&
                toInt(BackpackModel::getBagItemCount(std::to_string(row->props_id))) >= row->need_props_count);
    };
    const auto field = std::ranges::find_if(farm->fieldVector(), helps);
    if (field == farm->fieldVector().end()) return {};
    if ((*field)->style() != FieldVo::EMPTY) return {"field" + std::to_string((*field)->index)};

    for (const BaseItemVo* seed : bag->getSeedData())
        if (StaticInfoManager::getInstance()->seedInfoDic[seed->itemStaticId()]->need_level <= level)
            return {"seed" + seed->itemStaticId(), "_ShowOrHideMC"};
    return pest->vo()->freeTimes > 0 ? Names{"yButton"} : Names{};
}

// In the workshop's list: the first piece that strengthening still helps.
std::string WayFinger::pieceWithLevels() const {
    const auto pieces = bag->getAllEquipmentData();
    const auto found = std::ranges::find_if(pieces, [](auto* piece) { return piece->itemInfo()->uplevel_id != "0"; });
    return found == pieces.end() ? "" : "piece" + std::to_string(found - pieces.begin() + 1);
}

// On the hero screen: his place, or what dresses him once he is chosen.
std::string WayFinger::dressing(const HeroVo& hero) const {
    constexpr int CHOSEN = 1;   // picture of his place
    const std::string place = "place" + std::to_string(hero.fieldNum);
    const Display* const cell = tappable(Core::stage(), place);
    const auto* const back = cell ? dynamic_cast<const FrameClip*>(cell->child("heroIconBackMC")) : nullptr;
    return back && back->frame() != CHOSEN ? place : "yijianchuandaiButton";
}

// The hand carries a hero from the foot of the screen to a free place, over and over.
bool WayFinger::dragOntoField() {
    const Display *const hero = tappable(Core::stage(), "touxiangKuang"), *const place = freeSpot(Core::stage());
    if (!hero || !place) return false;
    if (drags_ || !showHand()) return true;
    drags_ = true;
    const Point from = middleOf(hero, Core::stage()), to = middleOf(place, Core::stage());
    hand_->moveTo(from.x, from.y);
    Core::stage()->stage()->clock->tween(
        hand_, DRAGS, {toX(to.x), toY(to.y)},
        {.ease = Ease::QUAD_BOTH, .takeOver = true, .then = bind(&WayFinger::onDragged)});
    return true;
}

void WayFinger::pointAt(const Display* thing) {
    if (std::exchange(drags_, false)) Core::stage()->stage()->clock->stopTweens(hand_);
    if (!thing) {
        if (hand_) hand_->removeFromParent();
        return;
    }
    if (!showHand()) return;
    const Point spot = middleOf(thing, Core::stage());
    hand_->moveTo(spot.x, spot.y);
}

// The small window of the pills is in the way. A tap beside it closes it.
void WayFinger::pointBeside() {
    const Point beside{BESIDE, screenHeight() - BESIDE};
    Stage* const stage = Core::stage()->stage();
    const Display* const met = stage->under(Core::stage()->pointIn(stage, beside));
    if (met && met->name == "popWindowAlphaMaskImage" && showHand()) hand_->moveTo(beside.x, beside.y);
}

// Above everything, and out of the way of touches.
bool WayFinger::showHand() {
    if (!hand_) {
        hand_ = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_guide_gpu", "ClickTips");
        if (!hand_) return false;
        hand_->name = "WayFinger";
        hand_->setPivot(FINGER_TIP.x, FINGER_TIP.y);
        hand_->setTouchable(false);
        hand_->playOn(gameClock());
    }
    if (Core::stage()->children().back() != hand_) Core::stage()->addChild(hand_);
    return true;
}

}   // namespace zenka
