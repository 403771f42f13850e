#include "game/ui/screendriver.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

TEST_F(UiScene, ThingsKeepTheirEdgesOnAWideScreen) {
    const Ref<Stage> wide = make<Stage>(1280, 720);
    const Ref<ZenkaStage> all = wide->addChild(make<ZenkaStage>());
    all->initScale();
    Core::setStage(all);
    ScreenDriver* const screen = ScreenDriver::getInstance();
    const Ref<ScreenDisplay> anchors = make<ScreenDisplay>();
    const Ref<Display> corner = make<Display>(), middle = make<Display>(), still = make<Display>();
    corner->moveTo(900, 600), middle->moveTo(480, 320), still->moveTo(5, 6);
    EXPECT_THROW(anchors->addBR({corner}), std::logic_error) << "nobody would ever tell it of the screen";

    screen->init(wide, 216);
    anchors->addBR({corner}), anchors->addC({middle}), anchors->addTL({still});
    wide->setWindow(640, 360);
    anchors->updateSize();
    EXPECT_NEAR(screen->nowMaxScale(), 1.1852, 1e-4);
    EXPECT_NEAR(corner->x(), 1077.78, 0.01);
    EXPECT_EQ(corner->y(), 600);
    EXPECT_NEAR(middle->x(), 568.89, 0.01);
    EXPECT_EQ(still->x(), 5);

    device->dotsPerInch = 320;
    EXPECT_NEAR(screen->DPIScale(), 1.4815, 1e-4);
    EXPECT_EQ(screen->toPixelsByInches(0.5), 160);
    EXPECT_EQ(screen->toPixelByMm(10), 126);
    wide->dispose();
}

}   // namespace zenka
