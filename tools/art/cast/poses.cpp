#include "tools/art/cast/poses.h"

#include "tools/art/cast/creatures.h"
#include "tools/art/cast/figure.h"
#include "tools/art/cast/moves.h"
#include "tools/art/kit/timing.h"

#include <stdexcept>

namespace art {
namespace {

struct Stance {
    std::string word, value;   // who stands like that
    std::vector<moves::Change> changes;
};

const std::vector<Stance>& stances() {
    static const std::vector<Stance> all = [] {
        std::vector<Stance> stances;
        readLines("art/moves/stances.txt", [&](const Line& line, const std::string&) {
            const auto who = split(line[0], '=');
            if (who.size() != 2) throw std::runtime_error("a stance begins with a word and its value");
            Stance stance{who[0], who[1], {}};
            for (size_t i = 1; i < line.size(); ++i) stance.changes.push_back(moves::changeOf(line[i]));
            stances.push_back(stance);
        });
        return stances;
    }();
    return all;
}

Pose poseAt(const std::string& way, const char* kind, double t, const Pose& rest) {
    const moves::Move* move = moves::moveOf(way, kind);
    if (!move) throw std::runtime_error("art/moves/ways.txt has no '" + way + " " + kind + "'");
    return moves::evenMomentAt(*move, {rest}, t).pose;
}

}   // namespace

Pose restOf(const Figure& f) {
    const moves::Moment neutral;
    moves::Moment m;
    auto take = [&](bool forCard) {
        for (const Stance& stance : stances())
            if ((stance.word == "card") == forCard && f.recipe.is(stance.word, stance.value))
                moves::apply(stance.changes, m, neutral);
    };
    take(false);
    Pose& p = m.pose;
    p.armN = f.recipe.number("near", p.armN);
    p.armF = f.recipe.number("far", p.armF);
    p.holdN = f.recipe.number("hold", p.holdN);
    p.holdF = f.recipe.number("holdfar", p.holdF);
    if (f.recipe.has("card")) take(true);
    return p;
}

Pose stand(double t, const Pose& rest) {
    const double breath = std::sin(2 * PI * t);
    Pose p = rest;
    p.squash += 0.012 * breath;
    p.armN += 0.05 * breath;
    p.armF -= 0.05 * breath;
    p.head += 0.015 * breath;
    p.sway += 0.25 * std::sin(2 * PI * t - 1);
    p.blink = t > 0.86 && t < 0.95;
    return p;
}

Pose walk(double t, const Pose& rest) {
    const double stride = std::sin(2 * PI * t), raised = std::cos(2 * PI * t);
    Pose p = rest;
    p.stepN = 7.5 * stride;
    p.stepF = -7.5 * stride;
    p.upN = std::max(0.0, raised) * 5;
    p.upF = std::max(0.0, -raised) * 5;
    p.lift = 2.2 * std::fabs(raised);
    p.squash = 0.03 * (std::fabs(stride) - 0.5);
    p.lean = rest.lean + 0.06;
    p.armN = rest.armN - 0.45 * stride;   // arms against the feet
    p.armF = rest.armF + 0.5 * stride;
    p.holdN = rest.holdN - 0.12 * stride;
    p.head = 0.03 * std::sin(4 * PI * t);
    p.sway = 0.55 + 0.5 * std::sin(4 * PI * t - 1.2);   // cloth twice as fast, and late
    p.drip = cycle(t);
    return p;
}

Pose attack(const std::string& way, double t, const Pose& rest) { return poseAt(way, "strike", t, rest); }

std::string fallOf(const Figure& f) {
    const std::string body = f.recipe.text("body");
    if (body.empty()) return f.recipe.is("flip", "1") ? "settling" : "backwards";
    if (body == "beast") return "rolling";

    const auto creature = CREATURES.find(body);
    return creature != CREATURES.end() && creature->second.topples ? "backwards" : "settling";
}

Pose die(double t, const Pose& rest, const std::string& fall) { return poseAt(fall, "fall", t, rest); }

}   // namespace art
