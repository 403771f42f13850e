#include "game/ui/displaygroup.h"
#include "game/ui/efficttool.h"
#include "game/ui/goesonmark.h"
#include "game/ui/itemicon.h"
#include "game/ui/processbar.h"
#include "runtime/render/picture_file.h"
#include "tests/game/ui/kit.h"

#include <filesystem>
#include <unistd.h>

namespace zenka {
namespace {

class Cells : public Kit {
protected:
    Cells() {
        cache("base_ui_gpu", {{"btnSmall", 100, 60, 4},
                              {"process0BarImage", 21, 26},
                              {"process1BackImage", 24, 26},
                              {"process3BarImage", 21, 26},
                              {"BagItemBackMovie", 84, 86, 3},
                              {"heroIcoMc", 89, 91, 7},
                              {"imag_xx", 22, 22},
                              {"equipListCellStarImage", 24, 24, 2}});
        cache("icon_connection_1", {{"sword.png", 60, 60}});
        std::filesystem::create_directories(folder);
        writePicture(folder + "/head.png", {40, 20, std::vector<std::uint8_t>(40 * 20 * 4, 255)});
    }
    void TearDown() override {
        std::filesystem::remove_all(folder);
        Kit::TearDown();
    }
    // Until nothing is read any more.
    void read() {
        do answers->deliver(0.01), turn();
        while (answers->awaited());
    }
    const std::string folder = testing::TempDir() + "cells" + std::to_string(getpid());
};

TEST_F(Cells, ABarShowsAShareAndNeverLessThanItsEnds) {
    const auto bar = make<ZenkaProcessBarComponent>(251.f, 100.f);
    const auto fill = [&] { return bar->processImage()->visible() ? bar->processImage()->width() : 0; };
    EXPECT_EQ(fill(), 247);
    for (const auto& [share, length] : {std::pair{0.01f, 10.f}, {0.5f, 123.5f}, {-1.f, 0.f}, {1.5f, 247.f}}) {
        bar->setPercent(share);
        EXPECT_EQ(fill(), length);
    }
    bar->setPercent(0.5f);
    bar->setBackWidth(304);
    bar->changeSkinByType(3);
    EXPECT_EQ(fill(), 150);
    EXPECT_EQ(bar->width(), 304);
    EXPECT_EQ(bar->processImage()->x(), 2);
}

// Two changes shortly after each other: the field is not left red, and the older text never comes back.
TEST_F(Cells, AChangedNumberBlinksAndEndsInItsOwnColour) {
    Label* const field = game->addChild(make<Label>("1", TextStyle{.colour = 0x00ff00}));
    EffictTool::textEffict(field, "2");
    EXPECT_EQ(field->text(), "2");
    EXPECT_EQ(field->colour(), 0x00ff00u);
    wait(0.15);
    EXPECT_EQ(field->colour(), 0xff0000u);
    EffictTool::textEffict1(field, "3");
    wait(0.3);   // the first blink is over, the second one isn't
    EXPECT_EQ(field->text(), "3");
    wait(0.7);
    EXPECT_EQ(field->colour(), 0x00ff00u);
    EXPECT_EQ(field->text(), "3");
}

TEST_F(Cells, ABlinkLeavesTheTextThatCameAfterItAlone) {
    Label* const field = game->addChild(make<Label>("1", TextStyle{.colour = 0x00ff00}));
    EffictTool::textEffict1(field, "2");
    field->setText("3");   // such as another hero's
    wait(1);
    EXPECT_EQ(field->text(), "3");
}

TEST_F(Cells, TheMarkAtTheEndOfALineHopsAsHighWhereverItIsMoved) {
    const Ref<Display> mark = make<GoesOnMark>();
    for (int line = 0; line < 5; ++line) {   // one speaks, then the other
        game->addChild(make<Display>())->addChild(mark);
        wait(0.3 + 0.1 * line);
    }
    const Display& arrow = *mark->children()[0];
    float highest = 0, lowest = -100;
    for (int frame = 0; frame < 60; ++frame) {
        turn();
        highest = std::min(highest, arrow.y()), lowest = std::max(lowest, arrow.y());
    }
    EXPECT_NEAR(highest, -8, 0.5);
    EXPECT_NEAR(lowest, 0, 0.5);
}

TEST_F(Cells, APictureComesFromTheIconsOrFromItsFileInTheSetSize) {
    struct Case {
        const char* url;
        float width, height, isWide, isHigh;
    };
    for (const Case& one : {Case{"/any/where/sword.png", 64, 64, 64, 64},
                            {"head.png", 64, 64, 64, 64},
                            {"head.png", 0, 40, 80, 40},
                            {"head.png", 0, 0, 40, 20}}) {
        MiniLoader* const loader = game->addChild(make<MiniLoader>(one.width, one.height));
        ear->heard.clear();
        ear->hear(loader, MiniLoader::COMPLETE, "complete");
        const std::string url = *one.url == '/' ? one.url : "file://" + folder + "/" + one.url;
        loader->load(url);
        loader->load(url);
        read();
        EXPECT_EQ(ear->heard, "complete");
        EXPECT_EQ(loader->width(), one.isWide);
        EXPECT_EQ(loader->height(), one.isHigh);
        loader->load("");
        EXPECT_TRUE(loader->children().empty() && loader->url().empty());
    }
}

TEST_F(Cells, AMissingPictureCanBeAskedForAgainAndNothingLeavesTheFolder) {
    MiniLoader* const loader = game->addChild(make<MiniLoader>());
    for (const char* name : {"/none.png", "/../cells/head.png"}) {
        loader->load(folder + name);
        read();
        EXPECT_TRUE(loader->loaded() && !loader->isLoading() && loader->url().empty() && loader->children().empty());
    }
    EXPECT_EQ(trace.size(), 2u);
    trace.clear();
    loader->load(folder + "/head.png");
    read();
    EXPECT_EQ(loader->width(), 40);
}

// Loaders that are cleared, sent elsewhere or closed while they wait or read hold nobody up.
TEST_F(Cells, PicturesWaitForTheirTurnAndEachMakesRoomOnce) {
    MiniLoader::loadNum = 1;
    MiniLoader* loaders[5];
    for (MiniLoader*& loader : loaders) {
        loader = game->addChild(make<MiniLoader>());
        loader->load(folder + "/head.png");
    }
    EXPECT_TRUE(loaders[0]->isLoading() && !loaders[1]->isLoading());
    loaders[0]->removeFromParent();
    loaders[1]->unload();
    loaders[2]->load("/icons/sword.png");
    turn();
    loaders[3]->load(folder + "/head.png");
    read();
    wait(0.5);
    read();
    EXPECT_EQ(loaders[1]->width(), 0);
    EXPECT_EQ(loaders[2]->width(), 60);
    EXPECT_EQ(loaders[3]->width(), 40);
    EXPECT_EQ(loaders[4]->width(), 40);
    MiniLoader::loadNum = 200000;
}

TEST_F(Cells, ACellShowsOnATapWhatItHolds) {
    ItemModule::getInstance()->initStage(root);
    ItemIcon* const icon = root->addChild(make<ItemIcon>());
    const auto windows = [&] { return root->children().size() - 1; };
    tap({40, 40});
    EXPECT_EQ(windows(), 0u);
    const auto item = make<BaseItemInfo>();
    item->item_name = "热汤面";
    icon->setBase(item);
    drag({40, 40}, {60, 40}, 0.1);
    lift({60, 40});
    EXPECT_EQ(windows(), 0u);
    tap({40, 40});
    ASSERT_EQ(windows(), 1u);
    const auto* const details = static_cast<ItemDetailsPanel*>(root->children().back().get());
    EXPECT_EQ(details->txtName->text(), "热汤面");
    EXPECT_FALSE(details->jumpButton->visible()) << "it would lead nowhere";
}

TEST_F(Cells, AHeroHasTheFrameOfHisStars) {
    const auto icon = make<HeroQualityIcon>();
    for (const auto& [stars, frame, seen] : {std::tuple{0, 0, 0}, {3, 2, 3}, {99, 5, 5}}) {
        icon->setStarNum(stars);
        EXPECT_EQ(icon->back->frame(), frame);
        EXPECT_EQ(
            std::ranges::count_if(icon->child("stars")->children(), [](const auto& star) { return star->visible(); }),
            seen);
    }
}

TEST_F(Cells, OneTabOfAGroupIsSelectedAndLeavesWithItsWindow) {
    struct Window : Display {
        Window() {
            for (float x : {0.f, 100.f, 200.f}) {
                GpuReelButton* const tab = addChild(make<GpuZenkaReelButton>("base_ui2_gpu", "btnSmall"));
                tab->setX(x);
                group->addItem(tab);
                group->addItem(tab);
            }
            group->onSwitch = bind(&Window::onSwitch);
        }
        void onSwitch(GpuReelButton* before, GpuReelButton* now) {
            heard += std::to_string(group->getIndexOf(before)) + std::to_string(group->getIndexOf(now)) + " ";
        }
        Ref<DisplayGroup> group = make<DisplayGroup>();
        std::string heard;
    };
    const auto window = make<Window>();
    game->addChild(window);
    EXPECT_EQ(window->group->numItems(), 3u);
    tap({50, 30});
    tap({250, 30});
    tap({250, 30});
    EXPECT_EQ(window->heard, "-10 02 ");
    EXPECT_EQ(window->group->selectedItemIndex(), 2);
    window->group->setSelectedItemByIndex(true, 3);
    window->group->setSelectedItem(true, window->group->itemsArray()[1]);
    EXPECT_EQ(window->heard, "-10 02 21 ");
    const Ref<GpuReelButton> tab = window->group->itemsArray()[1];
    window->removeFromParent();
    EXPECT_EQ(window->group->numItems(), 0u);
    EXPECT_FALSE(tab->selected());
}

}   // namespace
}   // namespace zenka
