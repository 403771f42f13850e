// The star altar's screen, with the game's own steps.
#include "game/common/totemdataevent.h"
#include "game/companions/staraltarview.h"
#include "game/player/guidermodel.h"
#include "game/player/imageguidermodel.h"
#include "game/resources/languagemanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/popupmanager.h"
#include "tests/game/ui/windowscene.h"
#include "tests/support/written.h"

namespace zenka {
namespace {

class AltarScreen : protected FullTables, public WindowScene {
protected:
    AltarScreen() {
        cacheDrawn({"ui_starAltar_gpu"}, SIZES);
        LanguageManager::getInstance()->loadData(*readFile(ASSETS "/texts/player.xml"));
        PopupManager::getInstance()->setCanvas(root);
        context->map<TotemModel>(), context->map<GuiderModel>(), context->map<ImageGuiderModel>();
        context->mediate<NewStarAltarViewMadiater>();
        written(context->get<UserModel>()->userVo()).userLv = 10;
        context->get<BackpackModel>()->autoInsert(
            readJson(R"([{"userPackageId": 5, "itemId": "1120055", "itemType": 7, "itemCount": 1000}])"));
    }
    NewStarAltarView* open(int step) {
        context->get<TotemModel>()->getDataFromSever();
        server->reply(RemoteList::TOTEM_VIEW, R"({"star_lists": {"1": )" + std::to_string(step) + "}}");
        auto* const view = PopupManager::getInstance()->showTopPanel<NewStarAltarView>({.urgent = true});
        wait(1.5);
        return view;
    }
};

TEST_F(AltarScreen, TheLastPointOfAGradeBringsTheNextConstellation) {
    NewStarAltarView* const view = open(20);
    tap(view->activatedButton);
    EXPECT_EQ(server->sent["star_number"], 1);
    server->reply(RemoteList::TOTEM_UP, R"({"starupgrade_id": 21})");
    EXPECT_TRUE(view->isGrading());
    wait(0.5);
    server->sent = {};
    tap(view->activatedButton);
    EXPECT_FALSE(server->sent.has()) << "not while it slides";
    wait(0.7);
    tap(view->activatedButton);
    server->reply(RemoteList::TOTEM_UP, R"({"starupgrade_id": 22})");
}

TEST_F(AltarScreen, NothingIsAskedForWhatCannotBePaidOrIsAllLit) {
    context->get<BackpackModel>()->updateItemCountById("1120055", -999);
    NewStarAltarView* const view = open(17);
    server->sent = {};
    tap(view->activatedButton);
    EXPECT_FALSE(server->sent.has());

    context->get<TotemModel>()->getDataFromSever();
    server->reply(RemoteList::TOTEM_VIEW, R"({"star_lists": {"1": 151}})");
    server->sent = {};
    wait(0.5);
    tap(view->activatedButton);
    EXPECT_FALSE(server->sent.has());
}

}   // namespace
}   // namespace zenka
