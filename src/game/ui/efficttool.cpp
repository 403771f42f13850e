#include "game/ui/efficttool.h"

#include "game/common/gameclock.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/device/program.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr Colour RED = 0xff0000;
constexpr double BLINK = 0.1;   // seconds a step
constexpr int STEPS = 4;
constexpr unsigned LONG = 0b0111, TWICE = 0b0101;   // the steps in which the field is red, the first one lowest

Ref<Display> soul(const char* prefix) {
    const Ref<FrameClip> clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_pub_gpu", prefix);
    return clip ? Ref<Display>(clip) : make<Display>();
}

}   // namespace

EffictTool* EffictTool::only() { return program()->only<EffictTool>(); }

void EffictTool::textEffict(Label* field, const std::string& text) { only()->blink(field, text, LONG); }
void EffictTool::textEffict1(Label* field, const std::string& text) { only()->blink(field, text, TWICE); }

void EffictTool::blink(Label* field, const std::string& text, unsigned redSteps) {
    firstColour(field);   // is remembered while it is there
    field->setText(text);
    gameClock()->after(BLINK, bind(&EffictTool::onStep, field, redSteps, 1));
}

void EffictTool::onStep(Label* field, unsigned redSteps, int step) {
    field->setColour(redSteps & 1 ? RED : firstColour(field));
    if (step < STEPS) gameClock()->after(BLINK, bind(&EffictTool::onStep, field, redSteps >> 1, step + 1));
}

Colour EffictTool::firstColour(Label* field) {
    std::erase_if(effictObjArr, [](const Known& one) { return !one.field.get(); });
    const auto found = std::ranges::find(effictObjArr, field, [](const Known& one) { return one.field.get(); });
    if (found != effictObjArr.end()) return found->colour;
    return effictObjArr.emplace_back(Known{field, field->colour()}).colour;
}

void EffictTool::getZhiEffict(Display* parent, Display* start, Display* end, const Callback<>& then) {
    only()->fly(parent, soul("icoStarSoul2"), getXY(parent, start), end, 0.8, then);
}
void EffictTool::getLanEffict(Display* parent, Display* start, Display* end, const Callback<>& then) {
    only()->fly(parent, soul("icoStarSoul1"), getXY(parent, start), end, 0.8, then);
}
void EffictTool::getJingEffict(Display* parent, Display* start, Display* end, const Callback<>& then) {
    only()->fly(parent, soul("icoStarSoul3"), getXY(parent, start), end, 0.8, then);
}
void EffictTool::getMoneyEffict(Display* parent, Display* end, const Callback<>& then) {
    const auto& game = program()->loop->game;
    const Point middle{static_cast<float>(game->pixelWidth) / 2, static_cast<float>(game->pixelHeight) / 2};
    only()->fly(parent, make<Display>(), middle, end, 1.2, then);
}

void EffictTool::fly(Display* parent, const Ref<Display>& thing, Point from, Display* end, double seconds,
                     const Callback<>& then) {
    const Point to = getXY(parent, end);
    parent->addChild(thing)->moveTo(from.x, from.y);
    gameClock()->tween(thing, seconds, {toX(to.x), toY(to.y)},
                       {.ease = Ease::BACK_IN, .then = bind(&EffictTool::onArrival, thing.get(), then)});
}

void EffictTool::onArrival(Display* thing, const Callback<>& then) {
    thing->removeFromParent();
    then();
}

Point EffictTool::getXY(const Display* container, const Display* object) {
    const Point place{object->x(), object->y()};
    return object->parent() ? object->parent()->pointIn(container, place) : place;
}

}   // namespace zenka
