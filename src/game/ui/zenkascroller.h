// A long content in a window of fixed size, which the player drags.
//   auto list = make<List>(List::Lines{.pitch = 86, .cells = 5, .cellPitch = 90});   // or a BaseScrollPanel
//   for (...) list->add(make<ItemIcon>());
//   scroller_ = addChild(make<ZenkaScroller>(450.f, 430.f));
//   scroller_->vPageSize = 86;   // it comes to rest on whole lines
//   scroller_->setSrc(list);
#pragma once

#include "runtime/controls/list.h"
#include "runtime/controls/scroller.h"

namespace zenka {

// A content whose parts stand anywhere. A List is quicker when there are hundreds of the same kind.
class BaseScrollPanel : public Display {
public:
    static constexpr EventName<> RESIZE{"resize"};

    virtual float getViewWidth() const { return width(); }
    virtual float getViewHeight() const { return height(); }
    void sizeChanged() { raise(RESIZE); }
};

class ZenkaScroller : public Scroller {
public:
    enum Drags { ANYWHERE, BACK_ONLY };   // back only: its cells can be dragged out of it

    ZenkaScroller(float width, float height, Drags drags = ANYWHERE);

    bool& vScrollEnabled = down.enabled;   // at first it scrolls only up and down
    bool& hScrollEnabled = across.enabled;
    bool& vScrollVisible = down.showsThumb;
    bool& hScrollVisible = across.showsThumb;
    // It rests at multiples of these; 1: anywhere. A view should end before the middle of a page, or it rests before the
    // last one is whole.
    float& vPageSize = down.page;
    float& hPageSize = across.page;
    bool& isLock = staysWithin;

    void setSrc(const Ref<Display>& content) { setContent(content); }   // it stays where it is
    Display* src() const { return content(); }

    void goToVPage(int page, bool glides = true);
    void goToHPage(int page, bool glides = true);
    int getVPage() const { return pageOf(down); }
    int getHPage() const { return pageOf(across); }
    int getVPages() const;   // how many there are

private:
    static int pageOf(const Axis& axis);
};

}   // namespace zenka
