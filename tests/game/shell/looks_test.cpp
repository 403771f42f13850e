// The main screen and its small windows as a player sees them, on small and on wide screens. Look at the pictures that this
// leaves in the build folder after any change to the bars or their art.
#include "game/town/mainscreen/sysbtnui.h"
#include "game/ui/pursemediators.h"
#include "tests/game/shell/mainscreen.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/screen.h"
#include "tests/support/written.h"

namespace zenka {
namespace {

class Looks : TownTables, public UiScene {
protected:
    Looks() {
        cacheDrawn({"base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu", "base_backImage_gpu", "base_backImage2_gpu",
                    "new_userLevelUp_gpu"});
    }

    void show(int width, int height) {
        turn();   // the last town has gone
        const auto stage = make<Stage>(width, height);
        ZenkaStage* const root = stage->addChild(make<ZenkaStage>());
        root->initScale();
        Core::setStage(root);
        Apps* const apps = SYS::apps = root->addChild(make<Apps>());
        const auto town = make<Town>(stage.get());
        town->context->mediate<JinBiListComponentMediator>();
        town->context->mediate<TiLiListComponentMediator>();
        UserVo& user = written(town->user->userVo());
        user.userName = "听雨眠";
        user.userLv = 35, user.userExp = 5820, user.vip = 4, user.onlineBoxCD = 900;
        user.userMenoy = 128560, user.userZMenoy = 2388, user.physicalValue = 86, user.physicalMax = 120;

        const auto right = static_cast<float>(root->scaledWidth()), foot = static_cast<float>(root->scaledHeight());
        Display* const layer = apps->LAYER_MAIN;
        layer->addChild(make<Image>(LayoutPictures("base_backImage2_gpu").texture("ZenkaMainGroundImage1")));
        layer->addChild(make<Image>(LayoutPictures("base_backImage2_gpu").texture("ZenkaMainGroundImage2")));
        layer->addChild(make<AvatarView>());
        BottomActionView* const bottom = layer->addChild(make<BottomActionView>());
        RightActionView* const column = layer->addChild(make<RightActionView>());
        layer->addChild(make<JinBiListComponent>())->moveTo(340 + (right - 960) / 2, 13);
        layer->addChild(make<TiLiListComponent>())->moveTo(680 + (right - 960) / 2, 13);
        SysBtnUI* const fold = layer->addChild(make<SysBtnUI>());
        bottom->moveTo(right - bottom->reWidth - fold->width() - 10, foot - bottom->reHeight - 10);
        column->moveTo(right - column->reWidth + 10, bottom->y() - column->reHeight - 10);
        fold->moveTo(right - fold->width() + 20, foot - fold->height() + 37);
        bottom->showUI(), column->showUI();
        town->context->everywhere->raise(TaskDataEvent::SHOW_TASK_FINISH_ICON, TaskDataEvent::MAIN);
        town->context->everywhere->raise(GiftCenterEvent::HAS_UNGET_GIFT);
        town->context->everywhere->raise(NewPubEvent::PUB_VIEW_NEW_HERO);
        wait(1.5);
        const std::string size = "-" + std::to_string(width);
        save(stage, "town" + size);

        bottom->changeStatus(false), column->changeStatus(false), fold->changeStatus(false);
        user.onlineBoxCD = 0;
        wait(1.2);
        save(stage, "town-folded" + size);

        bottom->changeStatus(true), column->changeStatus(true), fold->changeStatus(true);
        wait(1);
        SystemConfigView::open();
        wait(0.5);
        save(stage, "settings" + size);
        dynamic_cast<SystemConfigView*>(root->children().back().get())->hideView();
        wait(0.5);

        town->user->updateExp(120, 36, true);
        wait(0.6);
        save(stage, "levelup" + size);
        stage->dispose();
        town->dispose();
        SYS::apps = nullptr;
    }

    void save(Stage* stage, const std::string& name) {
        glyphPages().nextFrame();
        writePicture(std::string(PICTURES) + name + ".png",
                     screen.renderer->read({&stage->draw()}, stage->pixelWidth, stage->pixelHeight));
    }

    Screen screen;
};

TEST_F(Looks, TheMainScreenFitsSmallAndWideScreens) {
    show(960, 640);
    show(1280, 720);
}

}   // namespace
}   // namespace zenka
