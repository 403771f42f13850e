// The life tree's window, which no button opens: queues are opened and hurried, and buildings rise.
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "game/town/lifetreeview.h"
#include "game/ui/popupmanager.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class AtTheTree : public PackageJourney {
protected:
};

TEST_F(AtTheTree, ABuildingRisesItsQueueIsHurriedAndAnotherOneOpens) {
    comeHome();
    // Low houses rise in minutes.
    server->player([](server::Player& player) { player.part("town").set("levels", Value::List(12, 1)); });
    restart();
    comeHome();
    PopupManager::getInstance()->showTopPanel<LifeTreeView>({.urgent = true});
    ASSERT_TRUE(reach("building1"));
    wait(1.5);
    picture("window");
    tap("upgrade1");
    ASSERT_TRUE(reach("升级了"));
    const OneQueueVo* const queue = model<BuildQueueModel>()->getQueueById(0);
    ASSERT_TRUE(until([&] { return queue->time() > 0; }, 5));
    wait(1);
    picture("busy");
    tap("JiaSuButton");
    wait(1);
    if (shows("btnOk")) tap("btnOk");   // he owns none, and pays in ingots
    EXPECT_TRUE(until([&] { return queue->time() == 0; }, 10));
    tap("OpenNewQueueBtn");
    wait(1);
    if (shows("btnOk")) tap("btnOk");   // he owns none, and pays in ingots
    EXPECT_TRUE(until([&] { return model<BuildQueueModel>()->queueVec().size() == 2; }, 10));
    wait(1);
    picture("second");
}

}   // namespace zenka
