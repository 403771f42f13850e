// Opens the feature windows that are panels. Top panels come one at a time, the others wait; free panels come at once,
// and close with the panel that they were opened from.
//
//   PopupManager::getInstance()->showTopPanel<MailView>({.urgent = true});
//   PopupManager::getInstance()->showPanel<TopFightView>({.parent = SYS::apps->LAYER_POP, .modal = true});
#pragma once

#include "game/ui/basepopuppanel.h"
#include "runtime/display/image.h"

#include <concepts>
#include <deque>

namespace zenka {

class CanvasManager : public Object {
public:
    Display* canvas() const { return canvas_; }
    void setCanvas(Display* canvas);   // once

private:
    Ref<Display> canvas_;
};

struct TopPanelOptions {
    Value::List params = {};
    bool urgent = false;   // the panel that is open makes room for it
};

struct PanelOptions {
    static constexpr int CENTRED = INT_MIN;

    Display* parent = nullptr;   // the new panel closes with the one that this is in
    Value::List params = {};
    bool modal = false;   // nothing below it can be touched
    int x = CENTRED, y = CENTRED;
};

class PopupManager : public CanvasManager {
public:
    static PopupManager* getInstance();

    void setCanvas(Display* canvas);

    // Returns the panel that is or will be shown, for the caller to tell it more.
    template <std::derived_from<BasePopupPanel> Panel> Panel* showTopPanel(const TopPanelOptions& options = {}) {
        const Ref<Panel> panel = make<Panel>();
        request(panel, options);
        return panel.get();
    }
    template <std::derived_from<BasePopupPanel> Panel> Panel* showPanel(const PanelOptions& options = {}) {
        const Ref<Panel> panel = make<Panel>();
        open(panel, options);
        return panel.get();
    }
    void clearTopPanelQueue() { queue_.clear(); }
    void hideAllPanel();

private:
    // A panel on the canvas, until all that came with it is gone.
    struct Shown : Object {
        Weak<BasePopupPanel> panel;
        Ref<Quad> mask;
        std::vector<Weak<BasePopupPanel>> children;   // opened from it, in their order
        bool isTop = false, closed = false;
    };

    void request(BasePopupPanel* panel, const TopPanelOptions& options);
    void open(BasePopupPanel* panel, const PanelOptions& options);
    void showNext();
    void show(BasePopupPanel* panel, const Ref<Shown>& shown, float maskAlpha);
    void onAllReady(const Event& event);
    void onClosed(const Event& event);
    void clearUp(Shown* shown);
    void close(const Shown& shown);
    void closeChildren(const Shown& shown);
    void fitMasks();
    Shown* find(const Object* panel) const;

    std::vector<Ref<Shown>> shown_;
    Ref<Shown> top_;   // on screen or closing
    std::deque<Ref<BasePopupPanel>> queue_;
};

}   // namespace zenka
