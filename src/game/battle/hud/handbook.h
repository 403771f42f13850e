// Monsters that the player meets for the first time: a medal for each, and a window about the one he taps, for which the
// battle stands still. Whoever hears of a new one puts it into the list; in this game nobody does.
#pragma once

#include "game/campaign/handbookmodel.h"
#include "game/ui/gpureelbutton.h"
#include "game/ui/miniloader.h"
#include "game/ui/mouseintractive.h"
#include "runtime/text/label.h"

namespace zenka {
class Layout;
}

namespace zenka::battle {

class HandBookComponentListCell : public MouseIntractiveSprite {
public:
    explicit HandBookComponentListCell(const HandBookMonsterVO& entry);
    const Ref<const MonsterInfoVo> monster;
};

class HandBookListComponent : public Display {
public:
    static constexpr EventName<> SELECT{"select"};   // a medal was tapped, and has gone

    void addHandBook(const HandBookMonsterVO&) {}   // what the battle tells is not shown
    void add(const HandBookMonsterVO& entry);
    void reSize(float width, float height);
    Ref<const MonsterInfoVo> selectedVO;

private:
    void onCell(const Event& event);
    void onGone(Display* cell);
    void arrange();

    Display* const cells_ = addChild(make<Display>());
    float height_ = 0;
    bool busy_ = false;   // a medal is on its way out
};

class HandBookWindow : public Display {
public:
    static constexpr EventName<> HIDEOK{"HIDEOK"};   // it has closed

    HandBookWindow();
    void changeMonster(const MonsterInfoVo* monster);

    Label* txtName = nullptr;
    Label* txtInfo = nullptr;
    MiniLoader* icon = nullptr;

private:
    static const Layout LAYOUT;
    void onResize();
    void onBackShown();
    void onTouch(const Touch& touch);
    void onClosed();

    Quad* back_ = nullptr;
    Display* panel_ = nullptr;
    Tap tap_{this, taps::AXIS_15};
};

}   // namespace zenka::battle
