#include "game/town/townlife.h"

#include "game/common/gameclock.h"
#include "game/ui/layout.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* ATLAS = "base_backImage_gpu";

// clang-format off
const Layout LIGHTS{ATLAS, {
    clip("effTree", {10, 150}),
    clip("effPool", {146, 476}),
    clip("effFuben", {775, 288, 97.2f, 97.2f}),
    clip("effCat", {1262, 528}),
    clip("effPlant", {1036, 476}),
}};
// clang-format on

// Feet of the street lamps in the picture of the ground; those further down are larger.
constexpr Point LAMPS[] = {{780, 400}, {866, 400}, {778, 482},  {868, 482},  {1244, 484}, {1326, 484},
                           {470, 606}, {900, 606}, {1440, 606}, {1210, 388}, {640, 430},  {1560, 400}};

struct Hearth {
    Point chimney;
    float size;
};
constexpr Hearth HEARTHS[] = {{{384, 301}, 0.7f}, {{476, 255}, 0.5f}, {{689, 268}, 0.5f}, {{1858, 314}, 0.75f}};

// Works on one spot, or goes to and fro. The places are those of the feet.
struct Person {
    const char* clip;
    float size;
    std::vector<Point> way;
};
const Person PEOPLE[] = {
    {"folkSeller", 0.72f, {{823, 478}, {815, 524}, {800, 560}, {752, 594}}},
    {"folkPorter", 0.66f, {{1130, 378}, {1250, 402}, {1320, 424}}},
    {"folkWatchman", 0.95f, {{470, 600}, {657, 580}, {820, 592}, {990, 606}}},
    {"folkSweeper", 0.85f, {{1390, 588}}},
    {"folkGardener", 0.85f, {{978, 576}}},
    {"folkSmith", 0.85f, {{1530, 598}}},
};

class Passerby : public Display {
public:
    explicit Passerby(const Person& person) : person_(person) {
        const auto clip = addChild(make<FrameClip>(LayoutPictures(ATLAS).textures(person.clip)));
        clip->setPivot(clip->width() / 2, clip->height() - SHADOW);
        clip->playOn(gameClock());
        setScale(person.size);
        moveTo(person.way[0].x, person.way[0].y);
        if (person.way.size() > 1) walk();
    }

private:
    static constexpr float PACE = 34, SHADOW = 9;   // units a second; below the feet

    void walk() {
        if (at_ + 1 == person_.way.size()) ahead_ = false;
        if (at_ == 0) ahead_ = true;
        ahead_ ? ++at_ : --at_;
        const Point to = person_.way[at_];
        setScaleX(std::copysign(person_.size, to.x - x()));
        gameClock()->tween(this, std::hypot(to.x - x(), to.y - y()) / PACE, {toX(to.x), toY(to.y)},
                           {.then = bind(&Passerby::walk)});
    }

    const Person& person_;
    std::size_t at_ = 0;
    bool ahead_ = true;
};

// With this share of the clip at the place. Each begins at another picture, or all would breathe as one.
void put(Display* into, const char* name, Point at, float size, Point pivot) {
    const auto clip = into->addChild(make<FrameClip>(LayoutPictures(ATLAS).textures(name)));
    clip->setPivot(clip->width() * pivot.x, clip->height() * pivot.y);
    clip->setScale(size);
    clip->moveTo(at.x, at.y);
    clip->setFrame(static_cast<int>(at.x) % clip->count());
    clip->playOn(gameClock());
}

}   // namespace

TownLife::TownLife() {
    setTouchable(false);
    for (const auto& [chimney, size] : HEARTHS) put(this, "hearthSmoke", chimney, size, {0.3f, 0.95f});
    for (const Point foot : LAMPS) {
        const float size = 0.75f + (foot.y - 300) / 600;
        put(this, "lampGlow", {foot.x, foot.y - 22 * size}, size, {0.5f, 0.5f});
    }
    LIGHTS.build(this);
    for (const Person& person : PEOPLE) addChild(make<Passerby>(person));
}

}   // namespace zenka
