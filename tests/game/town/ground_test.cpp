// The town's ground with the game's own pictures: how it scrolls, and who gets a touch. Leaves pictures of it in the build
// folder; look at them after any change to the town or its art.
#include "game/town/maingroundview.h"
#include "game/town/onebuildingmediator.h"
#include "runtime/module/module.h"
#include "runtime/text/glyphpages.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/screen.h"

namespace zenka {
namespace {

class Ground : public UiScene {
protected:
    Ground() {
        cacheDrawn({"base_backImage_gpu", "base_backImage2_gpu", "base_ui_gpu"}, SIZES);
        context->mediate<OneBuildingMediator>();
        town = root->addChild(make<MainGroundView>());
        wait(0.2);
        for (const auto& [name, building] : names()) ear->hear(building, OneBuildingView::CLICK_EVENT, name);
    }
    void TearDown() override {
        context->dispose();
        context = nullptr, ear = nullptr;
        UiScene::TearDown();
    }

    std::vector<std::pair<const char*, OneBuildingView*>> names() const {
        return {{"tree", town->ui->mcSMZS},    {"pool", town->ui->mcXGC},    {"stars", town->ui->mcXZTT},
                {"altar", town->ui->mcADJG},   {"gate", town->ui->mcCSM},    {"farm", town->ui->mcplant},
                {"fairies", town->ui->mcLJGF}, {"beasts", town->ui->mcSSDD}, {"mine", town->ui->mcKD},
                {"guild", town->ui->mcGHDT}};
    }

    Ref<Context> context = make<Context>(game.get());
    Ref<Ear> ear = make<Ear>();
    MainGroundView* town = nullptr;
};

}   // namespace

TEST_F(Ground, ADragScrollsFromEndToEndAndTheHillsFollowSlowly) {
    const float end = 960 - town->ui->backImage->width(), begin = town->ui->x();
    drag({800, 300}, {700, 300}, 0.2);
    lift({700, 300});
    wait(0.6);
    EXPECT_FLOAT_EQ(town->ui->x(), begin - 100);
    EXPECT_FLOAT_EQ(town->children()[0]->x(), (begin - 100) * 0.3f);
    town->moveTo(5000, 300);
    wait(1);
    EXPECT_FLOAT_EQ(town->ui->x(), end);
    EXPECT_FLOAT_EQ(town->ui->y(), 0);
    drag({100, 300}, {950, 300}, 0.2);
    lift({950, 300});
    wait(1);
    drag({100, 300}, {950, 300}, 0.2);
    lift({950, 300});
    wait(1);
    EXPECT_FLOAT_EQ(town->ui->x(), 0);

    town->setAllowDrag(false);
    drag({800, 300}, {700, 300}, 0.2);
    lift({700, 300});
    wait(0.5);
    EXPECT_FLOAT_EQ(town->ui->x(), 0);
    EXPECT_EQ(ear->heard, "") << "a drag opens nothing";
}

TEST_F(Ground, TheUppermostFieldGetsTheTap) {
    const struct {
        Point at;
        const char* expected;
    } cases[] = {
        {{600, 400}, "altar"}, {{740, 345}, "gate"}, {{410, 416}, "stars"}, {{200, 500}, "pool"}, {{480, 620}, ""}};
    for (const auto& [at, expected] : cases) {
        ear->heard.clear();
        tap(at);
        EXPECT_EQ(ear->heard, expected) << at.x;
    }
    ear->heard.clear();
    press({200, 500});
    input().move({214, 514}, 1), turn();
    lift({214, 514});
    EXPECT_EQ(ear->heard, "pool") << "a finger trembles";
    press({200, 500});
    input().move({215, 500}, 1), turn();
    lift({200, 500});
    EXPECT_EQ(ear->heard, "pool");
}

TEST_F(Ground, LooksLikeAPlaceToTouch) {
    town->dispose();
    cacheDrawn({"base_backImage_gpu", "base_backImage2_gpu", "base_ui_gpu"});
    town = root->addChild(make<MainGroundView>());
    Screen screen;
    const auto save = [&](const std::string& name) {
        turn();
        glyphPages().nextFrame();
        writePicture(std::string(PICTURES) + "town-" + name + ".png", screen.renderer->read({&game->draw()}, 960, 640));
    };
    wait(8);
    save("left");
    town->moveTo(470, 0);
    wait(2);
    press({400, 250});
    save("middle");
    lift({400, 250});
    town->moveTo(1900, 0);
    wait(2);
    save("right");
}

}   // namespace zenka
