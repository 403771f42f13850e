// The HUD as a player sees it, on small and on wide screens. Look at the pictures that this leaves in the build folder after
// any change to the bars or their art.
#include "game/battle/hud/crosswave.h"
#include "game/battle/hud/failurewave.h"
#include "game/battle/hud/towerfunction.h"
#include "tests/game/battle/hud/hud.h"
#include "tests/support/screen.h"

namespace zenka::battle {
namespace {

class HudLooks : public Hud {
protected:
    HudLooks() {
        cacheDrawn({"ui_fight_gpu", "ui_fight_endless_gpu", "towerIcon_gpu", "base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu",
                    "icon_connection_1", "icon_connection_2", "icon_connection_3"});
    }

    void save(const std::string& name) {
        wait(0.5);
        glyphPages().nextFrame();
        writePicture(std::string(PICTURES) + "hud-" + name + ".png",
                     screen.renderer->read({&game->draw(), &overlay->draw()}, game->pixelWidth, game->pixelHeight));
    }

    Screen screen;
};

TEST_F(HudLooks, FromTheHeroBarToTheResults) {
    open(MAP, 1);
    save("bar");
    press(ui().waveLayer->btn_build);
    save("closed");

    const auto reply = readJson(R"({"heroExpList": [{"userHeroId": 11, "level": 12}, {"userHeroId": 12, "level": 11}, {"userHeroId": 13, "level": 9}],
        "addHeroExp": 30, "addExp": 45, "money": 1200, "addPackageList": [{"itemId": 1120032, "itemCount": 2}]})");
    context->everywhere->raise(UserDataEvent::CROSSWAVE, reply);
    save("won");
    popUp()->dispose();
    context->everywhere->raise(UserDataEvent::HEROCROSSWAVE, readJson(R"({"addExp": 45, "gmoney": 1200, "pItemList": [{"itemId": 1120032, "itemCount": 2}]})"));
    save("won-dungeon");
    popUp()->dispose();
    context->everywhere->raise(UserDataEvent::FAILINWAVE, Value());
    save("lost");
}

} // namespace
} // namespace zenka::battle
