#include "game/tutorial/wayfinger.h"

#include "game/common/zenkastage.h"
#include "game/player/heromodel.h"
#include "game/player/herovo.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/lists.h"
#include "game/tasks/taskmodel.h"
#include "game/tasks/tasktype.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

constexpr int MAIN_TASK = 1, LAST_TASK = 1010;   // with the sixth stage the player knows his way
constexpr double LOOKS = 0.4;                    // seconds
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
    const Names board{"JumpButton", "newBtn_btnHunt"};
    if (task.ifCanComplete) return {"TaskAwardBtn", "newBtn_btnHunt", "returnButton"};

    Names names;
    const auto link = splitList(task.jump_guide, '^');
    if (task.target_type == TaskType::PassHuntPoint_TASK && link.size() == 3)
        names = {"zhandouButton", "point_1_" + link[2], "mapBut1"};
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

// Above everything, and out of the way of touches.
void WayFinger::pointAt(const Display* thing) {
    if (!thing) {
        if (hand_) hand_->removeFromParent();
        return;
    }
    if (!hand_) {
        hand_ = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_guide_gpu", "ClickTips");
        if (!hand_) return;
        hand_->name = "WayFinger";
        hand_->setPivot(FINGER_TIP.x, FINGER_TIP.y);
        hand_->setTouchable(false);
        hand_->playOn(program()->loop->game->clock);
    }
    const Point spot = middleOf(thing, Core::stage());
    hand_->moveTo(spot.x, spot.y);
    if (Core::stage()->children().back() != hand_) Core::stage()->addChild(hand_);
}

}   // namespace zenka
