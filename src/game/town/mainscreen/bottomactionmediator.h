// Decides which features stand in the bottom bar, and opens them.
#pragma once

#include "game/town/mainscreen/bottomactionview.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class CheckModel;
class GuiderModel;

class BottomActionMediator : public Mediator<BottomActionView> {
public:
    BottomActionMediator();

private:
    void showOpenFeatures();
    void showFeature(const std::string& id);
    void tellPlace(int id);
    void onNewHero() { view->showNewHeroTip(); }
    void onNewHeroSeen() { view->hideNewHeroTip(); }

    void onDeploy();
    void onFriend();
    void onMail();
    void onBag();
    void onHero();
    void onWorkshop();
    void onSettings();
    void onSoul();

    void pointAtButton();
    void wasPointedAt(const char* button);

    BottomActionUI* const ui = view->ui;
    Inject<CheckModel> checkModel;
    Inject<BackpackModel> bagModel;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka
