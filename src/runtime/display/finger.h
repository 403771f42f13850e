// A finger that no player moves: scripts play with it. It goes only where a player's own would meet the thing.
#pragma once

#include "runtime/display/input.h"

#include <optional>

namespace zenka {

class Finger {
public:
    explicit Finger(const Input& input) : input_(input) {}

    // Where to touch it, in pixels of the window, once it has stood still for a moment. Asked once a turn.
    std::optional<Point> ready(const Display* thing, double now);
    double since() const { return since_; }   // when it came to rest

private:
    std::optional<Point> reach(const Display& thing) const;

    const Input& input_;
    Point at_{-1, -1};
    double since_ = 0;
};

}   // namespace zenka
