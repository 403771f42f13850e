// The things of a reward side by side, as the windows of gifts show them. A tap tells more about each.
#pragma once

#include "game/tables/gifts.h"
#include "runtime/display/display.h"

namespace zenka {

class GiftIcons : public Display {
public:
    // Festive: heroes in their frames with their stars, and a glow over equipment, which may be golden.
    enum Style { PLAIN, FESTIVE, GOLDEN };

    void show(const Gifts& gifts, Style style = PLAIN);

private:
    void add(const GiftVo& gift, Style style, float x);
};

}   // namespace zenka
