// Windows that others open without knowing them: the bars of the main screen, the buildings of the town, the links of
// tasks and items. A feature adds its windows in its start command:
//
//   FeatureWindows::getInstance()->add<MailView>();
//
// Whoever opens one declares its class and needs no more:
//
//   class MailView;
//   FeatureWindows::getInstance()->open<MailView>();
//
// As long as nobody has added it, the player is told that there is nothing to see yet.
#pragma once

#include "game/common/sys.h"
#include "game/ui/apps.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/popupmanager.h"
#include "runtime/module/module.h"

namespace zenka {

class FeatureWindows : public Object {
public:
    using Open = std::function<void(const Value::List& params)>;

    static FeatureWindows* getInstance();

    // Panels come as urgent top panels, the small windows above all layers; anything else says how.
    template <class Window> void add() { add<Window>(&come<Window>); }
    template <class Window> void add(Open open) { windows_[&detail::KEY<Window>] = std::move(open); }

    template <class Window> void open(const Value::List& params = {}) { open(detail::KEY<Window>, params); }
    template <class Window> bool has() const { return windows_.contains(&detail::KEY<Window>); }

private:
    template <class Window> static void come(const Value::List& params) {
        if constexpr (std::derived_from<Window, MyWindowEffect>) SYS::apps->addChild(make<Window>())->showFromRight();
        else PopupManager::getInstance()->showTopPanel<Window>({.params = params, .urgent = true});
    }
    void open(const detail::ClassKey& window, const Value::List& params) const;

    std::unordered_map<const detail::ClassKey*, Open> windows_;
};

}   // namespace zenka
