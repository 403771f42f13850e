#include "runtime/display/input.h"

#include "runtime/base/clock.h"

#include <algorithm>
#include <cmath>

namespace zenka {

using Phase = Touch::Phase;

Input::Input(std::vector<Ref<Stage>> stages) {
    for (std::size_t i = stages.size(); i-- > 0;) sides_.push_back({stages[i]});
}

// A device may report many moves between two pictures; only where they led to counts.
void Input::add(const Deed& deed) {
    const bool movesOn = deed.kind == Deed::MOVE && !deeds_.empty() && deeds_.back().kind == Deed::MOVE &&
                         deeds_.back().finger == deed.finger;
    if (movesOn) deeds_.back() = deed;
    else deeds_.push_back(deed);
}

void Input::deliver() {
    endLateOnes();
    for (std::size_t i = 0; i < deeds_.size(); ++i) {
        handle(Deed(deeds_[i]));
        endLateOnes();
        if (std::exchange(dropped_, false)) handle({Deed::LOSE});
        if (!std::exchange(again_, false) || !down_) continue;
        last_ = {};
        handle({Deed::PRESS, down_->pixel, finger_});
    }
    deeds_.clear();
}

void Input::endLateOnes() {
    for (Side& side : sides_)
        if (side.ending && side.stage->running()) end(side, true);
}

void Input::handle(const Deed& deed) {
    const bool follows = down_ && deed.finger == finger_;
    if (deed.kind <= Deed::LIFT && (follows || !down_)) pointer_ = deed.pixel;
    switch (deed.kind) {
    case Deed::PRESS:
        if (follows) end(*std::exchange(down_, nullptr), true);   // nobody told that it was lifted
        if (!down_) begin(deed);
        return;
    case Deed::MOVE:
        if (follows) move(*down_, deed.pixel);
        else if (!down_ && deed.finger == MOUSE) hover(deed.pixel);
        return;
    case Deed::LIFT:
        if (!follows) return;
        if (deed.pixel.x != down_->pixel.x || deed.pixel.y != down_->pixel.y) move(*down_, deed.pixel);
        end(*std::exchange(down_, nullptr), false);
        return;
    case Deed::LOSE:
        if (down_) end(*std::exchange(down_, nullptr), true);
        return;
    case Deed::KEY:
        if (!tellKey(deed.key) && deed.key.code == ESCAPE) tellKey({BACK});
        return;
    case Deed::TYPE: raise(TYPED, deed.typing); return;
    case Deed::CLOSE: closed_ = !tellKey({BACK}); return;
    }
}

namespace {
std::vector<Weak<Display>> chainOf(Display* met) {
    std::vector<Weak<Display>> chain;
    for (Display* at = met; at; at = at->parent()) chain.emplace_back(at);
    return chain;
}

std::string nameOf(const Display* thing) {   // with the names of all that holds it: each row has the same button
    std::string names;
    for (; thing; thing = thing->parent())
        if (!thing->name.empty()) names += thing->name + "/";
    return names;
}

// A large screen has more pixels for the same finger.
bool isNear(const Stage& stage, Point one, Point other) {
    constexpr float SAME_PLACE = 25, HEIGHT = 640;
    return std::hypot(one.x - other.x, one.y - other.y) * HEIGHT < SAME_PLACE * static_cast<float>(stage.pixelHeight);
}

// Beside the screen, a window of another shape is black, and nobody sees what goes on there.
Display* under(Stage& stage, Point place) {
    const Rect screen{0, 0, static_cast<float>(stage.pixelWidth), static_cast<float>(stage.pixelHeight)};
    return screen.contains(place) ? stage.under(place) : nullptr;
}
}   // namespace

// Nobody sees so fast what has come or gone under his finger: a quick tap in the same place is meant for what was there,
// not for the window that has opened or for what another one has uncovered. Who goes on for long means what he sees.
void Input::begin(const Deed& press) {
    constexpr double QUICK = 0.7, LONG = 1.2;   // seconds: from press to press, and since one was taken
    const double now = sides_.front().stage->clock->now();
    const bool quick = now - std::exchange(last_.time, now) < QUICK && now - last_.taken < LONG;
    Display* const met = this->met(press.pixel);
    if (!met) return;
    const Point place = met->stage()->fromWindow(press.pixel);
    const std::string name = nameOf(met);
    if (quick && isNear(*met->stage(), place, last_.place) && name != last_.met) return;
    last_ = {now, now, place, name};

    down_ = &*std::ranges::find(sides_, met->stage(), [](const Side& side) { return side.stage.get(); });
    finger_ = press.finger;
    down_->pixel = press.pixel;
    down_->touched = chainOf(met);
    down_->touch = {Phase::BEGAN, false, down_->stage, place, place};
    tell(down_->touched, down_->touch);
}

void Input::move(Side& side, Point pixel) {
    side.pixel = pixel;
    side.touch.phase = Phase::MOVED;
    side.touch.place = side.stage->fromWindow(pixel);
    if (!isNear(*side.stage, side.touch.place, side.touch.start)) last_ = {};   // no tap: he may drag a list on at once
    if (side.stage->running()) tell(side.touched, side.touch);
}

void Input::end(Side& side, bool lost) {
    side.ending = !side.stage->running();
    if (side.ending) return;

    side.touch.phase = Phase::ENDED;
    side.touch.lost = lost;
    tell(side.touched, side.touch);
    side.touched.clear();
}

void Input::hover(Point pixel) {
    bool covered = false;
    for (Side& side : sides_) {
        if (!side.stage->running() || side.ending) continue;   // somebody may just have let it go on

        Touch touch{Phase::AWAY, false, side.stage, {}, side.stage->fromWindow(pixel)};
        Display* const met = covered || !takesTouches(side) ? nullptr : under(*side.stage, touch.place);
        covered = covered || met;
        const Chain before = std::exchange(side.hovered, chainOf(met));
        for (const Weak<Display>& one : before) {
            Display* const display = one.get();
            const bool left = display && !(met && met->isWithin(display));
            if (left) display->raise(Touch::EVENT, touch);
        }
        touch.phase = Phase::HOVER;
        tell(side.hovered, touch);
    }
}

void Input::tell(const Chain& chain, const Touch& touch) {
    for (const Weak<Display>& one : chain)
        if (Display* display = one.get()) display->raise(Touch::EVENT, touch);
    raise(Touch::EVENT, touch);
}

// A key that is held down would close one window after the other.
bool Input::tellKey(KeyPress key) {
    raise(KEY, key);
    for (const Side& side : sides_)
        if (side.stage->running() && !key.taken && !key.again) side.stage->raise(KEY, key);
    return key.taken || key.again;
}

Display* Input::met(Point pixel) const {
    for (const Side& side : sides_)
        if (Display* const met = takesTouches(side) ? under(*side.stage, side.stage->fromWindow(pixel)) : nullptr)
            return met;
    return nullptr;
}

namespace {
Display* search(Display* top, const std::function<bool(const Display&)>& wanted) {
    if (!top->visible() || top->alpha() <= 0) return nullptr;
    const auto& children = top->children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (Display* const found = search(child->get(), wanted)) return found;
    return wanted(*top) ? top : nullptr;
}
}   // namespace

Display* Input::find(const std::function<bool(const Display&)>& wanted) const {
    for (const Side& side : sides_)
        if (Display* const found = search(side.stage, wanted)) return found;
    return nullptr;
}

bool Input::takesTouches(const Side& side) const {
    const bool isGame = &side == &sides_.back();
    return side.stage->running() && !(isGame && touchesLocked());
}

}   // namespace zenka
