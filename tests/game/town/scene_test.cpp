// The main screen: where its pieces stand, and the button that folds the bars away.
#include "game/common/scenemoduleevent.h"
#include "game/town/scenemediator.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/screen.h"

namespace zenka {
namespace {

class MainScreen : public UiScene {
protected:
    MainScreen() {
        cacheDrawn({"base_backImage_gpu", "base_backImage2_gpu", "base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu"}, SIZES);
    }

    // On a screen of its own size, with nobody who fills the pieces.
    void show(int width, int height) {
        stage = make<Stage>(width, height);
        context = make<Context>(stage.get());
        context->mediate<SceneMediator>();
        root = stage->addChild(make<ZenkaStage>());
        root->initScale();
        Core::setStage(root);
        scene = root->addChild(make<SceneView>());
        wait(0.2);
    }
    void close() {
        context->dispose(), stage->dispose();
        context = nullptr, stage = nullptr;
    }

    Ref<Stage> stage;
    Ref<Context> context;
    SceneView* scene = nullptr;
};

}   // namespace

TEST_F(MainScreen, PursesKeepTheirPlacesInTheMiddleAndBarsTheirEdges) {
    const struct {
        int width, height;
        float gold, stamina, right;
    } cases[] = {{960, 640, 340, 680, 960}, {1136, 640, 428, 768, 1136}, {1280, 720, 428.9f, 768.9f, 1137.8f}};
    for (const auto& [width, height, gold, stamina, right] : cases) {
        show(width, height);
        EXPECT_NEAR(scene->jinbiList->x(), gold, 0.1);
        EXPECT_NEAR(scene->tiliList->x(), stamina, 0.1);
        EXPECT_NEAR(scene->rightView->x(), right - 100, 0.1);
        EXPECT_EQ(scene->children().front().get(), scene->mainGroundView);
        EXPECT_EQ(scene->children().back().get(), scene->sysBtn.get());
        close();
    }
}

TEST_F(MainScreen, OneButtonFoldsBothBarsAndBringsThemBack) {
    show(960, 640);
    scene->bottomView->showActionArrIcon();
    const auto places = [&] {
        return std::vector{scene->bottomView->ui->x(), scene->rightView->ui->y(), scene->sysBtn->rotation()};
    };
    const auto before = places();
    scene->sysBtn->raise(GpuReelButton::MOUSE_CLICK);
    wait(1);
    for (std::size_t i = 0; i < before.size(); ++i) EXPECT_GT(places()[i], before[i] + 1);

    scene->bottomView->raise(BottomActionView::BottomButtonCountChange);
    scene->sysBtn->raise(GpuReelButton::MOUSE_CLICK);
    wait(1);
    EXPECT_EQ(places(), before);
    close();
}

// Left in the build folder, to be looked at after any change to the town or its art.
TEST_F(MainScreen, FillsAWideScreen) {
    cacheDrawn({"base_backImage_gpu", "base_backImage2_gpu", "base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu"});
    show(1280, 720);
    scene->bottomView->showActionArrIcon();
    scene->mainGroundView->moveTo(480, 0);
    wait(3);
    glyphPages().nextFrame();
    Screen screen;
    writePicture(std::string(PICTURES) + "town-wide.png", screen.renderer->read({&stage->draw()}, 1280, 720));
    close();
}

}   // namespace zenka
