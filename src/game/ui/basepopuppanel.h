// The bases of all panels, which the popup manager shows. A panel is prepared, shown, and gone once it is shown out.
#pragma once

#include "game/ui/resourceanddatapreparator.h"
#include "game/ui/viewevent.h"
#include "runtime/base/value.h"
#include "runtime/display/display.h"

namespace zenka {

class BaseView : public Display {
public:
    void setPrepareParams(const Value::List& params) { _params = params; }
    void prepareReady();
    virtual void showIn();
    virtual void showOut();

    virtual float getViewWidth() const { return width(); }   // by these it is centred
    virtual float getViewHeight() const { return height(); }

protected:
    virtual void onAllReady() { raise(ViewEvent::ALL_READY); }
    virtual void onShowIned() { raise(ViewEvent::SHOW_INED); }
    virtual void onShowOuted();

    const Ref<ResourceAndDataPreparator> preparator = make<ResourceAndDataPreparator>();
    Value::List _params;   // what the caller wants to see: a list, such as the number of the page
};

class BasePopupPanel : public BaseView {
public:
    void showOut() override { onShowOuted(); }
};

// Builds itself when it is ready, and stays in the middle of the screen.
class BasePopupPanelForOpenScreen : public BasePopupPanel {
protected:
    void onAllReady() override;
    virtual void buildUI() {}
    virtual void onResize();   // subclasses that place more call this first
};

}   // namespace zenka
