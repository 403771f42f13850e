// A board with a title and a list of gifts, each in a row with its button. The player drags the list; a tap beside the
// board closes it.
#pragma once

#include "game/ui/gifticons.h"
#include "game/ui/mouseintractive.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class GiftListWindow : public MyWindowEffect {
protected:
    explicit GiftListWindow(const std::string& title);

    void clearRows();
    void addRow(const Ref<Display>& row) { rows_->add(row); }

private:
    Ref<List> rows_;
    ZenkaScroller* scroller_;
};

class GiftRow : public MouseIntractiveSprite {
public:
    static constexpr float PITCH = 118;   // in a list

    enum State { CLAIMED, WAITS, LATER };
    void setState(State state);

    GpuReelButton* btnGet = nullptr;

protected:
    GiftRow();
    // Many of them are smaller; a list whose rows may have many gives all the same scale.
    void show(const Gifts& gifts, GiftIcons::Style style = GiftIcons::PLAIN, float scale = 1);

    GiftIcons* list = nullptr;
    Display* tagGot = nullptr;
};

}   // namespace zenka
