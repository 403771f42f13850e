// Gift codes: the player types one and gets what the server has put behind it. Opened from the activity hub.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/ui/mywindoweffect.h"
#include "runtime/text/inputfield.h"

namespace zenka {

class BackpackModel;
class CheckModel;

struct ExchangeEvent : MyEvent {
    static constexpr EventName<> CDK_EXCHANGE_SUCCESS{"cdk_exchange_success"};
    static constexpr EventName<std::string> NEW_PLAYER_EXCHANGE_AWARD_SUCCESS{
        "new_player_exchange_award_success"};   // the name of the last thing; empty if there was none
};

class ExchangeModel : public BaseModel {
public:
    void exchangeCDK(const std::string& code);
    void request_new_player_awards(const std::string& code);   // the card of a new player; no window asks for it

private:
    void onExchanged(const Value& reply);
    void onNewPlayer(const Value& reply);

    Inject<BackpackModel> bagModel;
    Inject<CheckModel> checkModel;
};

class CdkView : public MyWindowEffect {
public:
    static constexpr const char* HINT = "请输入CDK码";

    CdkView();

    std::string code() const;   // empty as long as nothing was typed
    void clear();

    InputField* txtCode = nullptr;
    GpuReelButton* btnExchange = nullptr;

private:
    static const Layout LAYOUT;
    void onFocus();
    void onFocusLeft();
};

class CdkMediator : public Mediator<CdkView> {
public:
    CdkMediator();

private:
    void exchange();
    void onExchanged();

    Inject<ExchangeModel> model;
};

}   // namespace zenka
