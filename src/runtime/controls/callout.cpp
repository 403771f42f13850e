#include "runtime/controls/callout.h"

#include "runtime/display/image.h"

#include <numbers>

namespace zenka {

namespace {

constexpr float ARROW = 12;   // from its foot to its tip
constexpr float PI = std::numbers::pi_v<float>;

// The lower half of a square that stands on its corner. Its tip is its place, and points down.
Ref<Display> arrow() {
    constexpr float EDGE = ARROW * std::numbers::sqrt2_v<float>;
    const auto arrow = make<Display>();
    Quad* const square = arrow->addChild(make<Quad>(EDGE, EDGE, Callout::COLOUR));
    square->setPivot(EDGE, EDGE);
    square->setRotation(PI / 4);
    arrow->setClip({-ARROW, -ARROW, 2 * ARROW, ARROW});
    arrow->setAlpha(Callout::ALPHA);
    arrow->setTouchable(false);
    return arrow;
}

Rect screenIn(const Display* space) {
    const Stage& stage = *space->stage();
    const Point start = stage.pointIn(space, {0, 0});
    const Point end =
        stage.pointIn(space, {static_cast<float>(stage.pixelWidth), static_cast<float>(stage.pixelHeight)});
    return {start.x, start.y, end.x - start.x, end.y - start.y};
}

}   // namespace

Callout* Callout::show(const Ref<Display>& content, Display* origin, Display* layer, Side side) {
    Callout* const callout = layer->addChild(make<Callout>(content, origin));
    callout->stand(side);
    callout->listen(callout->stage(), Touch::EVENT, &Callout::onTouch);
    return callout;
}

void Callout::stand(Side side) {
    const float width = content_->width(), height = content_->height();
    const Rect at = origin_.get()->bounds(parent()), screen = screenIn(parent());
    const float room[] = {0, at.y - screen.y - height, screen.bottom() - at.bottom() - height,
                          screen.right() - at.right() - width, at.x - screen.x - width};
    for (const Side next : {UP, DOWN, RIGHT, LEFT})   // the first with enough room, or else the one with the most
        if (side == ANY || (room[side] < ARROW && room[next] > room[side])) side = next;

    Point tip{at.x + at.width / 2, at.y + at.height / 2};
    Point corner{tip.x - width / 2, tip.y - height / 2};
    float angle = 0;
    switch (side) {
    case DOWN: tip.y = at.bottom(), corner.y = tip.y + ARROW, angle = PI; break;
    case RIGHT: tip.x = at.right(), corner.x = tip.x + ARROW, angle = PI / 2; break;
    case LEFT: tip.x = at.x, corner.x = tip.x - ARROW - width, angle = -PI / 2; break;
    default: tip.y = at.y, corner.y = tip.y - ARROW - height; break;
    }
    corner.x = std::clamp(corner.x, screen.x, std::max(screen.x, screen.right() - width));
    corner.y = std::clamp(corner.y, screen.y, std::max(screen.y, screen.bottom() - height));
    moveTo(corner.x, corner.y);

    Display* const its = addChild(arrow());
    its->moveTo(tip.x - corner.x, tip.y - corner.y);
    its->setRotation(angle);
}

// The touch that has opened it is heard here, too.
void Callout::onTouch(const Touch& touch) {
    if (touch.phase != Touch::Phase::BEGAN) return;
    const auto isOn = [&](const Display* one) { return one && one->bounds(touch.stage).contains(touch.place); };
    if (!isOn(this) && !isOn(origin_.get())) dispose();
}

}   // namespace zenka
