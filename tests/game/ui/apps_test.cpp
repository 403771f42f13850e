#include "game/common/zenkastage.h"
#include "game/ui/apps.h"
#include "tests/support/player.h"

namespace zenka {

using Layers = Player;

TEST_F(Layers, HidingTheGameLeavesTheBarsAndTheGuide) {
    Apps* const apps = game->addChild(make<Apps>());
    apps->hideAll(apps->LAYER_POP);
    EXPECT_FALSE(apps->visible());
    EXPECT_FALSE(apps->LAYER_MAIN->visible());
    EXPECT_TRUE(apps->LAYER_POP->visible());
    EXPECT_TRUE(apps->LAYER_OPRATE->visible() && apps->LAYER_STORY->visible());
    apps->showAll();
    EXPECT_TRUE(apps->visible() && apps->LAYER_MAIN->visible());
    EXPECT_EQ(LayerManager::getInstance()->getLAYER_POP(), apps->LAYER_POP);
}

TEST_F(Layers, TipsLetTouchesThrough) {
    Apps* const apps = game->addChild(make<Apps>());
    Button* const button = apps->LAYER_POP->addChild(make<Button>(make<Quad>(100, 100)));
    apps->LAYER_TIP->addChild(make<Quad>(960, 640));
    const auto ear = make<Ear>();
    ear->hear(button, Button::CLICK, "tapped");
    tap({50, 50});
    EXPECT_EQ(ear->heard, "tapped");
}

TEST_F(Layers, TheDesignSpaceFillsTheScreenAlongOneAxis) {
    const struct {
        int width, height;
        double scale, scaledWidth, scaledHeight;
    } screens[] = {{960, 640, 1, 960, 640}, {1280, 720, 1.125, 1137.78, 640}, {1024, 768, 1.0667, 960, 720}};
    for (const auto& screen : screens) {
        const auto display = make<Stage>(screen.width, screen.height);
        ZenkaStage* const root = display->addChild(make<ZenkaStage>());
        root->initScale();
        EXPECT_NEAR(root->scale(), screen.scale, 0.001);
        EXPECT_NEAR(root->scaledWidth(), screen.scaledWidth, 0.01);
        EXPECT_NEAR(root->scaledHeight(), screen.scaledHeight, 0.01);
        EXPECT_THROW(root->initScale(), std::logic_error);
        display->dispose();
    }
}

}   // namespace zenka
