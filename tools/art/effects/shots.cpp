#include "tools/art/effects/shots.h"

#include "tools/art/effects/blocks.h"
#include "tools/art/kit/recipe.h"
#include "tools/art/kit/sketch.h"
#include "tools/art/kit/uses.h"

#include <stdexcept>

namespace art::effects {
namespace {

// ---------------------------------------------------------------- who throws what
constexpr const char* SHOTS = "art/shots.txt";

const std::map<std::string, Way> WAYS = {{"homing", Way::HOMING},
                                         {"arc", Way::ARC},
                                         {"lightning", Way::LIGHTNING},
                                         {"magic", Way::AT_ONCE},
                                         {"blades", Way::BLADES}};
const std::map<std::string, Hue> HUES = {{"ember", EMBER}, {"gold", GOLD}, {"rose", ROSE},   {"violet", VIOLET},
                                         {"ink", INK},     {"dusk", DUSK}, {"steel", STEEL}, {"ice", ICE},
                                         {"water", WATER}, {"jade", JADE}};

template <typename Value>
const Value& called(const std::string& word, const std::map<std::string, Value>& values, const char* what) {
    const auto found = values.find(word);
    if (found == values.end()) throw std::runtime_error("no " + std::string(what) + " called '" + word + "'");
    return found->second;
}

Shooter shooterOf(const Line& line) {
    if (line.size() < 6) throw std::runtime_error("a hero needs a way, a colour, a size, how it flies, and a thing");
    const std::string& flight = line[4];
    const bool spins = flight == "spins";
    const double ahead = spins || flight == "-" ? 0 : flight == "headfirst" ? PI / 2 : numberOf(flight);
    if (!blocks().count(line[5])) throw std::runtime_error("no drawing called '" + line[5] + "'");
    std::string missile = line[5];
    for (size_t i = 6; i < line.size(); ++i) missile += " " + line[i];
    return {line[0],
            called(line[1], WAYS, "way to fight"),
            called(line[2], HUES, "colour"),
            numberOf(line[3]),
            ahead,
            spins,
            missile};
}

// ---------------------------------------------------------------- in the air, looking to the right
void missile(const Moment& now, const Shooter& shooter, double grown) {
    const double size = shooter.size * grown;
    const double tail = size * (shooter.way == Way::ARC ? 0.9 : 1.5);
    glow(now.c, 0, 0, size * 0.9, shooter.hue.body, grown > 1 ? 0.75 : 0.4);
    for (double side : {-1.0, 0.0, 1.0}) {
        const double y = side * size * 0.24;
        const double sway = size * 0.06 * wave(now.t, side * 0.2);
        lit(now.c,
            ribbon({{-size * 0.2, y},
                    {-size * 0.2 - tail * 0.5, y + sway},
                    {-size * 0.2 - tail * (side ? 0.7 : 1), y * 0.6 - sway}},
                   taper(size * (side ? 0.07 : 0.2), 0.2), 4),
            shooter.hue, size * 0.04, 1.1);
    }
    thing(now.c, shooter.missile,
          {.size = size, .turn = shooter.spins ? 2 * PI * now.t : shooter.ahead + 0.08 * wave(now.t)});
}

// ---------------------------------------------------------------- where it lands
// A tower strikes every second or two, so its dust is thin and has the colour of the blow.
void thinImpact(const Moment& now, const Shooter& shooter, double radius) {
    impact(now.c, now.t * 1.05, radius, shooter.hue, mix(STEAM, shooter.hue.body, 0.42), 11, 0.66);
}

void smallHit(const Moment& now, const Shooter& shooter, double radius) {
    burst(now.c, now.t * 1.25, radius, shooter.hue, 7);
    sparks(now.c, now.t, radius * 1.5, shooter.hue, 7, radius * 0.1, radius * 0.8);
    puffs(now.c, now.t, radius * 0.8, STEAM, 4, radius * 0.2, radius * 0.4);
}

void landing(const Moment& now, const Shooter& shooter, double radius) {
    thinImpact(now, shooter, radius);
    scatter(now.t, radius, radius * 0.9, 4, 5, [&](const Piece& piece) {
        thing(now.c, shooter.missile,
              {.x = piece.x, .y = piece.y, .size = shooter.size * 0.5 * piece.size, .turn = piece.turn});
    });
}

void struckByLightning(const Moment& now, const Shooter& shooter, double radius) {
    const double strong = 1 - clamp01(now.t * 1.7);
    spotLight(now.c, 0, 0, radius * 1.5, shooter.hue, strong);
    if (strong > 0) {
        beam(now.c, {0, -190}, {0, 0}, radius * 0.3, radius * 0.55, shooter.hue, now.t, strong * 0.5);
        bolt(now.c, {radius * 0.4, -190}, {0, 0}, shooter.hue, radius * 0.3 * (0.35 + 0.65 * strong), now.seed() * 3,
             3);
    }
    ring(now.c, now.t * 1.1, radius * 1.3, shooter.hue, radius * 0.2);
    smallHit(now, shooter, radius * 0.9);
}

// The thing stands up, everything around it jumps.
void outOfNothing(const Moment& now, const Shooter& shooter, double radius) {
    const double up = overshoot(now.t * 3.4);
    const double left = vanish(now.t, 0.45, 0.9);
    spotLight(now.c, 0, 0, radius * 1.3, shooter.hue, 0.8 * left);
    thinImpact(now, shooter, radius);
    thing(now.c, shooter.missile,
          {.y = -radius * 0.4 * up,
           .size = shooter.size * up * radius / 62,
           .turn = 0.3 * (1 - up),
           .high = left,
           .alpha = std::min(1.0, left * 2)});
}

void bladeHit(const Moment& now, const Shooter& shooter, double radius) {   // there and back
    At body(now.c, 0, -6, -0.45);
    slash(now.c, now.t * 1.3, radius, -2.5, 0.5, shooter.hue, radius * 0.42, 0.8);
    At back(now.c, 0, 0, 0.9, -1, 1);
    slash(now.c, now.t * 1.45 - 0.25, radius * 0.86, -2.3, 0.7, shooter.hue, radius * 0.34, 0.8);
    sparks(now.c, now.t * 1.25 - 0.1, radius * 1.2, shooter.hue, 6, radius * 0.09, radius * 0.6);
}

void hit(const Moment& now, const Shooter& shooter, double grown) {
    switch (shooter.way) {
    case Way::HOMING: return smallHit(now, shooter, 25 * grown);
    case Way::ARC: return landing(now, shooter, 62 * std::sqrt(grown));
    case Way::LIGHTNING: return struckByLightning(now, shooter, 32 * grown);
    case Way::AT_ONCE: return outOfNothing(now, shooter, 62 * std::sqrt(grown));
    case Way::BLADES: return bladeHit(now, shooter, 36 * grown);
    }
}

// The same blow, larger, with the hero's own sign over it.
void chargedHit(const Moment& now, const Shooter& shooter) {
    hit(now, shooter, 1.6);
    ring(now.c, now.t * 1.1, 78, shooter.hue, 9);
    if (shooter.way == Way::AT_ONCE || shooter.way == Way::ARC) return;
    const double in = overshoot(now.t * 4);
    const double out = vanish(now.t, 0.55, 0.95);
    thing(now.c, shooter.missile, {.y = -46 - 16 * now.t, .size = 36 * in * out, .halo = 2});
}

// ---------------------------------------------------------------- the clips
// The battle's table of towers has the same anchors, as offsets.
struct Frame {
    double width, height;
    Point anchor;
};

Frame frameOf(Way way) {
    switch (way) {
    case Way::HOMING: return {86, 66, {46, 36}};
    case Way::BLADES: return {100, 72, {44, 50}};
    case Way::LIGHTNING: return {104, 232, {52, 197}};
    default: return {170, 150, {85, 95}};
    }
}

Frame chargedFrameOf(Way way) {
    switch (way) {
    case Way::HOMING:
    case Way::BLADES: return {164, 132, {82, 88}};
    case Way::LIGHTNING: return {164, 252, {82, 200}};
    default: return {210, 200, {105, 135}};
    }
}

}   // namespace

const std::vector<Shooter>& shooters() {
    static const std::vector<Shooter> all = [] {
        std::vector<Shooter> read;
        readTable(SHOTS, [&](const Line& line, const std::string&) { read.push_back(shooterOf(line)); });
        return read;
    }();
    return all;
}

std::vector<Effect> shotsOf(const Shooter& shooter) {
    const std::string atlas = "EffectCartoon_Attack_" + shooter.link;
    std::vector<Effect> all;
    auto add = [&](const char* name, int frames, const Frame& frame, bool loops, Draw draw) {
        const Draw noted = [=, link = shooter.link](const Moment& now) {
            noteUse(SHOTS, link);
            draw(now);
        };
        all.push_back({atlas, shooter.link + name, noted, frames, frame.width, frame.height, frame.anchor, loops});
    };
    if (shooter.way == Way::HOMING || shooter.way == Way::ARC) {
        add("_Bullet", 6, {110, 60, {76, 30}}, LOOPS, [=](const Moment& now) { missile(now, shooter, 1); });
        add("_BoundBullet", 6, {160, 96, {110, 48}}, LOOPS, [=](const Moment& now) { missile(now, shooter, 1.45); });
    }
    add("_Hit", 10, frameOf(shooter.way), ONCE, [=](const Moment& now) { hit(now, shooter, 1); });
    add("_BoundHit", 13, chargedFrameOf(shooter.way), ONCE, [=](const Moment& now) { chargedHit(now, shooter); });
    return all;
}

}   // namespace art::effects
