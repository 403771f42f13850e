// Every control in all its states, with the game's own pictures, on small and on wide screens. Look at the pictures that
// this leaves in the build folder after any change to the controls or their art.
#include "game/ui/alertmodule.h"
#include "game/ui/commombutton.h"
#include "game/ui/itemicon.h"
#include "game/ui/layout.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/processbar.h"
#include "game/ui/purses.h"
#include "game/ui/tooltip.h"
#include "game/ui/ultimateeditionbaseview.h"
#include "game/ui/zenkacheckbox.h"
#include "game/ui/zenkascroller.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/screen.h"

namespace zenka {
namespace {

using namespace layout;

const TextStyle HEAD{.size = 16, .colour = 0x9cc0bd};

// clang-format off
const Layout BOARD{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {6, 6, 948, 628}),
    slice("fullscreenBorderImage", {0, 0, 960, 640}),
    text("按钮：常态 / 按下 / 禁用 / 选中", {40, 30, 400}, HEAD),
    text("圆钮", {40, 124, 100}, HEAD),
    text("文字按钮", {40, 222, 200}, HEAD),
    text("勾选与开关", {40, 318, 200}, HEAD),
    text("描边文字", {40, 396, 200}, HEAD),
    text("进度条", {40, 480, 200}, HEAD),
    text("物品列表：拖动中", {500, 30, 300}, HEAD),
    text("英雄", {500, 396, 200}, HEAD),
    text("钱袋", {500, 520, 200}, HEAD),
}};
// clang-format on

class Gallery : public UiScene {
protected:
    Gallery() { cacheDrawn({"base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu", "icon_connection_1"}); }

    void addButtons() {
        for (int state = GpuReelButton::UP; state <= GpuReelButton::SELECTED; ++state)
            for (const auto& [name, y, step] : {std::tuple{"btnOk", 56.f, 112.f}, {"returnButton", 146.f, 80.f}}) {
                GpuReelButton* const button = board->addChild(make<GpuZenkaReelButton>("base_ui2_gpu", name));
                button->moveTo(40 + static_cast<float>(state) * step, y);
                if (step == 112) button->setScale(0.7f);
                if (state == GpuReelButton::DISABLED) button->setEnabled(false);
                if (state == GpuReelButton::SELECTED) button->setSelected(true);
                if (state == GpuReelButton::DOWN && step == 112) pressed = button;
            }
        float x = 40;
        for (const char* label : {"领取", "全部领取", "已领完"}) {
            CommomButton* const button = board->addChild(make<CommomButton>(label));
            button->moveTo(x, 248);
            button->setIsEnabled(label != std::string("已领完"));
            x += button->width() + 12;
        }
        for (int i = 0; i < 2; ++i) {
            ZenkaCheckBox* const box = board->addChild(make<ZenkaCheckBox>());
            box->moveTo(40 + 60 * static_cast<float>(i), 344);
            box->setChecked(i == 1);
            auto* const change = board->addChild(make<ZenkaMouseInteractiveReel>("base_ui2_gpu", "kaiguanButton"));
            change->moveTo(180 + 124 * static_cast<float>(i), 338);
            change->setFrame(i);
        }
    }

    void addTextsAndBars() {
        float x = 40;
        for (const Colour colour : {WHITE, 0x93ff6du, 0x00d8ffu, 0xcc00ffu, 0xfffd46u, 0xff1b2au}) {
            StrokeLabel* const label =
                board->addChild(make<StrokeLabel>(TextStyle{.size = 22, .colour = colour}, 70, 30));
            label->setText("星垣城");
            label->moveTo(x, 424);
            x += 72;
        }
        for (int i = 0; i < 5; ++i) {
            ZenkaProcessBarComponent* const bar =
                board->addChild(make<ZenkaProcessBarComponent>(200, 0.25f * static_cast<float>(i)));
            bar->changeSkinByType(i);
            bar->moveTo(40 + 215 * static_cast<float>(i % 2), 508 + 34 * static_cast<float>(i / 2));
        }
        board->addChild(make<EquipStarListComponent>(7, 4))->moveTo(255, 578);
    }

    void addCells() {
        const auto list = make<List>(List::Lines{.pitch = 88, .cells = 4, .cellPitch = 92});
        for (int i = 0; i < 60; ++i) {
            const auto icon = make<ItemIcon>();
            icon->backMovie->setFrame(i == 13 ? 1 : i > 50 ? 2 : 0);
            icon->loadPic(icons[static_cast<std::size_t>(i) % icons.size()]);
            icon->setItemNum(std::to_string(i * i + 1));
            list->add(icon);
        }
        scroller = board->addChild(make<ZenkaScroller>(400, 320));
        scroller->moveTo(500, 60);
        scroller->setSrc(list);
        for (int stars = 1; stars <= 5; ++stars) {
            HeroQualityIcon* const hero = board->addChild(make<HeroQualityIcon>());
            hero->moveTo(406 + 87 * static_cast<float>(stars), 422);
            hero->setStarNum(stars);
            hero->changeHeroHead(std::string(PICTURES) + "img/" + heads[static_cast<std::size_t>(stars) - 1]);
            hero->levelLabel->setText("LV" + std::to_string(stars * 12));
        }
        JinBiListComponent* const gold = board->addChild(make<JinBiListComponent>());
        gold->moveTo(500, 548);
        gold->setJinBiValue(123456);
        gold->setYuanBaoValue(2388);
    }

    void save(const std::string& name, int width, int height) {
        game->setWindow(width, height);
        turn();
        glyphPages().nextFrame();
        writePicture(std::string(PICTURES) + "controls-" + name + ".png",
                     screen.renderer->read({&game->draw()}, width, height));
    }

    // A full-screen window, and what comes over it.
    void showWindows(int width, int height) {
        const auto stage = make<Stage>(width, height);
        ZenkaStage* const all = stage->addChild(make<ZenkaStage>());
        all->initScale();
        Core::setStage(all);
        auto picture = [&, last = 0]() mutable {
            glyphPages().nextFrame();
            const std::string file = "windows-" + std::to_string(width) + "-" + std::to_string(++last) + ".png";
            writePicture(PICTURES + file, screen.renderer->read({&stage->draw()}, width, height));
        };
        UltimateEditionBaseView* const window = all->addChild(make<UltimateEditionBaseView>());
        window->onLoadComplete();
        wait(1.5);

        const auto board = [&](MyWindowEffect* one) { all->addChild(one)->showFromRight(), wait(0.6); };
        const auto ask = make<AlertPanel>("花<font color='#fffd46'>20元宝</font>买碗热汤面吗？<br>喝下去就有力气了。",
                                          AlertAnswers{.labels = {"确定", "取消"}});
        board(ask);
        picture();
        ask->dispose();

        std::string trouble =
            "资源加载失败：new_activeCenter_gpu_p \nsrc:/home/player/.local/share/game/resources/image/texture/"
            "activeCenter/new_activeCenter_gpu.atf\n detail:";
        for (int i = 0; i < 4; ++i)
            trouble += "[ResourceErrorEvent type=load_error vo=([ResourceVO]name:new_activeCenter_gpu_p ";
        const auto error = make<AlertPanel>(trouble, AlertAnswers{.labels = {"确定"}});
        board(error);
        picture();
        error->dispose();

        const auto item = make<BaseItemInfo>();
        item->item_name = "热汤面", item->item_pic = icons[0], item->quality_colour = 3;
        item->item_des = "巷口老周家的面。喝完这一碗，体力就回来50点，再走一趟夜路也不怕。";
        const auto gem = make<GemoDetailPanel>(Callback<>());
        gem->setData(item);
        board(gem);
        PointOutFloatFlash::getInstance()->move(
            "金币不足\n这位小友今天已经帮过你三次忙了，让他歇一歇，明天天亮以后再来敲他的门吧");
        wait(1);
        picture();
        stage->dispose();
        wait(3);
        Core::setStage(root);
    }

    const std::vector<std::string> icons = {"item_1120032.png", "item_1900000.png", "item_1120149.png",
                                            "item_1120006.png", "item_1120050.png", "item_1120122.png",
                                            "item_1080001.png", "item_1090010.png", "item_1120031.png",
                                            "item_1120143.png", "item_1120124.png"};
    const std::vector<std::string> heads = {"hero_nanzhujue.png", "hero_nvzhujue.png", "hero_zhiyuan.png",
                                            "hero_zhaoniang.png", "hero_eqi.png"};
    Screen screen;
    Display* board = root->addChild(make<Display>());
    GpuReelButton* pressed = nullptr;
    ZenkaScroller* scroller = nullptr;
};

TEST_F(Gallery, ShowsEveryControlInAllItsStates) {
    BOARD.build(board);
    addButtons();
    addTextsAndBars();
    addCells();
    while (answers->awaited()) answers->deliver(0.01), turn();
    wait(1);

    drag({700, 300}, {700, 170}, 0.3);
    save("dragged", 960, 640);
    game->setWindow(960, 640);
    lift({700, 170});
    wait(1);
    press({200, 75});
    wait(0.2);
    save("pressed", 1280, 720);
    game->setWindow(960, 640);
    lift({200, 75});

    ToolTip::getInstance()->setTip<GpuHtmlTootip>(
        board->children().back(),
        {.tooltip = "<b>钱袋</b><br>铜钱买<font color='#93ff6d'>萝卜</font>，元宝买一切来不及种的东西。",
         .width = 300});
    tap({600, 570});
    save("tip", 960, 640);
}

TEST_F(Gallery, ShowsTheWindowsOnSmallAndWideScreens) {
    showWindows(960, 640);
    showWindows(1280, 720);
}

}   // namespace
}   // namespace zenka
