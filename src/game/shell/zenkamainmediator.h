// Answers what concerns the whole game: shows the main screen after the login, the spinner while the server is asked,
// and what the player has to be told, whatever feature it comes from. Battles run under its care (battlehosting.cpp).
#pragma once

#include "game/common/usermevent.h"
#include "game/player/battledatavo.h"
#include "game/remote/actionvo.h"
#include "game/ui/apps.h"
#include "runtime/module/module.h"

namespace zenka {

class CheckModel;
class GuiderModel;

class ZenkaMainMediator : public Mediator<Apps> {
public:
    // The modules of a battle and of a replayed fight. features.cpp names them; without one the player is told so.
    using MakeBattle = Ref<Display> (*)();
    static inline MakeBattle makeBattle = nullptr, makeReplay = nullptr;

    ZenkaMainMediator();

    Display* battleDisplayObj() const { return battleDisplayObj_; }   // none between battles

private:
    void onLoginOk();
    void showMainScreen();
    void onLoginRefused();
    void onTablesBroken(const std::string& where);
    void onCall(ActionVo& action);
    void onSessionLost(const Value& reply);
    void onPagePays();

    void onError(const Value& code);
    void onItems(const std::vector<GotItem>& items);
    void onMessage(const std::string& text);
    void onAlert(const AlertRequest& request);
    void onRecharge();
    void onReport();

    // Battles
    struct BattleKind;
    static const BattleKind BATTLE, REPLAY;
    void hostBattles();
    void onBattle(BattleDataVo& battle);
    void onReplay(const Value& fight);
    bool host(const BattleKind& kind);
    void load();
    void onProgram();
    void onNoProgram();
    void onField();
    void onResources();
    void onLeft();
    void enterBattle();
    void enterReplay();
    void showTown();
    void backFromBattle();
    void backFromReplay();

    const BattleKind* hosted_ = nullptr;   // from the moment when the player enters
    Ref<Display> battleDisplayObj_;
    Ref<BattleDataVo> battleData_;
    Value fight_;

    Inject<GuiderModel> guiderModel;
    Inject<CheckModel> checkModel;
};

}   // namespace zenka
