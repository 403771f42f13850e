#include "game/tutorial/wayfinger.h"

#include "game/common/zenkastage.h"
#include "game/player/heromodel.h"
#include "game/player/herovo.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/lists.h"
#include "game/tasks/taskmodel.h"
#include "game/tasks/tasktype.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr int MAIN_TASK = 1, LAST_TASK = 1010;   // with the sixth stage the player knows his way
constexpr int LAST_DRAG = 1003;                  // in the first two stages he is shown how heroes get onto the field
constexpr double LOOKS = 0.4, DRAGS = 1.6;       // seconds
constexpr Point FINGER_TIP{60, 50};

// The features that tasks of the first hour lead to, and what is tapped there, the last step first.
struct Feature {
    const char* link;
    std::vector<std::string> taps;
};
const Feature FEATURES[] = {
    {"2^4004", {"middleQianghua"}},
    {"2^1004", {"BigSureButton", "btnCallOne1", "btnCardCall1"}},
};

Display* topmost(Display* under, std::string_view name) {
    if (!under->visible() || under->alpha() <= 0) return nullptr;
    const auto& children = under->children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (Display* const found = topmost(child->get(), name)) return found;
    return under->name == name ? under : nullptr;
}

Point middleOf(const Display* thing, const Display* space) {
    const Rect place = thing->bounds(space);
    return {place.x + place.width / 2, place.y + place.height / 2};
}

// The mark of a free place that is nearest to the middle of the field: most of the road is in reach there.
const Display* freePlace(const Display* under) {
    const Point middle{static_cast<float>(Core::stage()->scaledWidth()) / 2,
                       static_cast<float>(Core::stage()->scaledHeight()) / 2};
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
    const Display* const met = thing->stage()->under(middleOf(thing, thing->stage()));
    return met && (met->isWithin(thing) || thing->isWithin(met));
}

}   // namespace

WayFinger::WayFinger() { program()->loop->game->clock->every(LOOKS, bind(&WayFinger::look)); }

void WayFinger::look() {
    const TaskVo* const now = task();
    if (!now || !program()->loop->game->running || program()->loop->input->touchesLocked()) return pointAt(nullptr);
    if (toInt(readNumber(now->task_id)) <= LAST_DRAG && dragOntoField()) return;
    for (const std::string& name : way(*now)) {
        const Display* const thing = topmost(Core::stage(), name);
        if (thing && canBeTapped(thing)) return pointAt(thing);
    }
    pointAt(nullptr);
}

const TaskVo* WayFinger::task() const {
    const auto& tasks = taskModel->getAllTaskList();
    const auto main = std::ranges::find(tasks, MAIN_TASK, [](const auto& each) { return each->task_type; });
    const bool early = main != tasks.end() && toInt(readNumber((*main)->task_id)) <= LAST_TASK;
    return early ? main->get() : nullptr;
}

WayFinger::Names WayFinger::way(const TaskVo& task) const {
    const Names board{"JumpButton", "newBtn_btnTask"};
    if (task.ifCanComplete) return {"TaskAwardBtn", "newBtn_btnTask", "returnButton"};

    Names names;
    const auto link = splitList(task.jump_guide, '^');
    if (task.target_type == TaskType::PASS_SCREEING_TASK && link.size() == 3)
        names = {"btn_begin", "zhandouButton", "point_1_" + link[2], "mapBut1"};
    if (task.target_type == TaskType::WEAR_EQUIP_TASK) names = {nextToDress()};
    if (task.target_type == TaskType::USE_ITEM_TASK) names = {"useingButton", "heroUpdateButton"};
    const auto feature = std::ranges::find(FEATURES, task.jump_guide, &Feature::link);
    if (feature != std::end(FEATURES)) names = feature->taps;
    names.insert(names.end(), board.begin(), board.end());
    return names;
}

// On the hero screen: who has nothing in his hands, or the button that dresses him once he is chosen.
std::string WayFinger::nextToDress() const {
    constexpr int CHOSEN = 1;   // picture of his place
    for (const auto& hero : heroModel->starArr()) {
        if (hero->fieldNum == 0 || !hero->heroEquip[0].empty()) continue;
        const std::string place = "place" + std::to_string(hero->fieldNum);
        const Display* const cell = topmost(Core::stage(), place);
        const auto* const back = cell ? dynamic_cast<const FrameClip*>(cell->child("heroIconBackMC")) : nullptr;
        return back && back->frame() == CHOSEN ? "yijianchuandaiButton" : place;
    }
    return "yijianchuandaiButton";
}

// The hand carries a hero from the foot of the screen to a free place, over and over.
bool WayFinger::dragOntoField() {
    const Display *const hero = topmost(Core::stage(), "touxiangKuang"), *const place = freePlace(Core::stage());
    if (!hero || !place || !canBeTapped(hero)) return false;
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

// Above everything, and out of the way of touches.
bool WayFinger::showHand() {
    if (!hand_) {
        hand_ = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_guide_gpu", "ClickTips");
        if (!hand_) return false;
        hand_->name = "WayFinger";
        hand_->setPivot(FINGER_TIP.x, FINGER_TIP.y);
        hand_->setTouchable(false);
        hand_->playOn(program()->loop->game->clock);
    }
    if (Core::stage()->children().back() != hand_) Core::stage()->addChild(hand_);
    return true;
}

}   // namespace zenka
