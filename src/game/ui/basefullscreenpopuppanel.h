// The base of the windows that fill the screen: a dark cover, and a framed board that slides up from below. The window's
// mediator loads its resources and then lets it build itself; until the board has arrived, the game takes no touches.
#pragma once

#include "game/ui/basepopuppanel.h"
#include "game/ui/guirdstarbutton.h"
#include "game/ui/layout.h"

namespace zenka {

class BaseFullScreenPopupPanelForOpenScreenNew : public BasePopupPanelForOpenScreen, public GuideHost {
public:
    BaseFullScreenPopupPanelForOpenScreenNew();

    float gap = 10;   // from the board's corner to the return button

    bool initialized() const { return initialized_; }   // the board has arrived
    virtual void onLoadComplete();                      // the resources are there: builds the window, and lets it come
    virtual int imageGuiderID() const { return -1; }    // its picture guide; -1: none

    void showOut() override;
    float getViewWidth() const override;
    float getViewHeight() const override;

    Display* containerSprite = nullptr;   // on the board, below its frame: the window's own content

protected:
    virtual void $createChildren() {}   // builds that content
    void build(const Layout& layout) { layout.build(this, containerSprite); }
    void onResize() override;
    virtual void onHideComplete() { onShowOuted(); }

    Display* middleContainer = nullptr;   // 960 wide, in the middle of the screen
    Display* contentSprite = nullptr;     // the board, which slides

private:
    static const Layout LAYOUT;

    void onAdded();
    void onArrived();
    void giveTouchesBack();
    void onLeaving();

    bool initialized_ = false, leaving_ = false;
    Quad* cover_ = nullptr;
};

}   // namespace zenka
