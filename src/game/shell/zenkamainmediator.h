// Answers what concerns the whole game: shows the main screen after the login, the spinner while the server is asked,
// and what the player has to be told, whatever feature it comes from.
#pragma once

#include "game/common/usermevent.h"
#include "game/remote/actionvo.h"
#include "game/ui/apps.h"
#include "runtime/module/module.h"

namespace zenka {

class PointOutFloatFlash;

class ZenkaMainMediator : public Mediator<Apps> {
public:
    ZenkaMainMediator();

private:
    void onLoginRefused();
    void onTablesBroken(const std::string& where);
    void onCall(ActionVo& action);
    void onSessionLost(const Value& reply);
    void onPagePays();

    void onError(const Value& code);
    void onItems(const std::vector<GotItem>& items);
    void onMessage(const std::string& text);
    void onAlert(const AlertRequest& request);

    PointOutFloatFlash* const msgTrace;
};

} // namespace zenka
