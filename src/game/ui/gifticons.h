// The things of a reward side by side, as the windows of gifts show them. A tap tells more about each.
#pragma once

#include "game/tables/gifts.h"
#include "runtime/display/display.h"

namespace zenka {

class ItemIcon;

class GiftIcons : public Display {
public:
    enum Style { PLAIN, FESTIVE };   // festive: heroes in their frames with their stars, and a glow over equipment

    void show(const Gifts& gifts, Style style = PLAIN);
    const char* light = "sevenGiftMC";   // over equipment

private:
    void glow(ItemIcon& icon);
    void add(const GiftVo& gift, Style style, float x);
};

}   // namespace zenka
