// The loading overlay: comes while a window's resources are on their way, and never locks the player in.
#include "game/resources/loadingmodule.h"
#include "game/resources/moduleresourceloader.h"
#include "tests/game/resources/shelf.h"
#include "tests/support/gamefonts.h"

namespace zenka {
namespace {

class Overlay : public Shelf {
protected:
    Overlay() {
        ZenkaStage* const root = loop->game->addChild(make<ZenkaStage>());
        root->initScale();
        Core::setStage(root);
        times->slow = true;   // time goes on while files are read
    }
    void TearDown() override {
        Core::setStage(nullptr);
        ModuleResourceLoader::HL_PB_RUNING = false;
        Shelf::TearDown();
    }
    bool isShown() const { return LoadingModule::getInstance()->isShown(); }
    std::string text() const {
        const Display* const panel = loop->overlay->child("loading");
        const auto* const label = panel ? dynamic_cast<Label*>(panel->child("middle")->child("text")) : nullptr;
        return label ? label->text() : "";
    }
    void tap() {
        loop->input->press({480, 320}, 1), turn();
        loop->input->lift({480, 320}, 1), turn();
    }
};

TEST_F(Overlay, ComesWhileTheGroupLoadsAndGoesBeforeTheWindowIsBuilt) {
    write("a", "a");
    add("a", "txt", {"mail"});
    ModuleResourceLoader::loadByModule("mail", ear->call("built"), "邮件");
    EXPECT_FALSE(isShown());
    times->turn(0.02), loop->turn();
    EXPECT_TRUE(isShown() || ear->heard == "built");
    ASSERT_TRUE(until([&] { return ear->heard == "built"; }));
    EXPECT_FALSE(isShown());

    ModuleResourceLoader::loadByModule("mail", ear->call("again"));   // at once
    EXPECT_EQ(ear->heard, "built again");
}

TEST_F(Overlay, GoesWhenWhatItWaitsForIsUnloaded) {
    write("a", "a");
    add("a", "txt", {"mail"});
    ModuleResourceLoader::loadByModule("mail", ear->call("built"), "邮件");
    ModuleResourceLoader::unloadByModule("mail");
    for (int i = 0; i < 60; ++i) times->turn(0.02), loop->turn();
    EXPECT_FALSE(isShown());
    ModuleResourceLoader::loadByModule("mail", ear->call("again"), "邮件");
    EXPECT_TRUE(until([&] { return ear->heard == "again"; }));
    EXPECT_FALSE(isShown());
}

TEST_F(Overlay, AFailureCanBeTappedAwayAndTriedAgain) {
    add("gone", "txt", {"mail"});
    loop->input->lockTouches(ear);   // as a window does that is about to come
    ModuleResourceLoader::loadByModule("mail", ear->call("built"), "邮件", true, ear->call("closed"));
    ASSERT_TRUE(until([&] { return text() == "资源加载失败：+gone"; }));
    tap();
    EXPECT_FALSE(isShown());
    EXPECT_EQ(ear->heard, "closed");

    write("gone", "found");
    ModuleResourceLoader::loadByModule("mail", ear->call("built"), "邮件");
    EXPECT_TRUE(until([&] { return ear->heard == "closed built"; }));
}

// A battle loads two groups at once, and there is but one overlay.
TEST_F(Overlay, OneTapAnswersForAllThatHaveFailed) {
    add("gone", "txt", {"mail", "bag"});
    write("there", "there");
    add("there", "txt", {"town"});
    ModuleResourceLoader::loadByModule("mail", {}, "邮件", true, ear->call("mail"));
    ModuleResourceLoader::loadByModule("bag", {}, "背包", true, ear->call("bag"));
    ASSERT_TRUE(until([&] { return text() == "资源加载失败：+gone"; }));
    ModuleResourceLoader::loadByModule("town", ear->call("town"));
    ASSERT_TRUE(until([&] { return ear->heard == "town"; }));
    EXPECT_EQ(text(), "资源加载失败：+gone") << "nobody has read it yet";
    tap();
    EXPECT_EQ(ear->heard, "town mail bag");
    EXPECT_FALSE(isShown());
}

TEST_F(Overlay, WhatAPackageDidNotBringIsAskedForAgain) {
    ResourceMap::getInstance()->addResourceVO("letter", "txt", "", {"mail"}, -1, "all");
    add("all", "pag", {});
    ModuleResourceLoader::loadByModule("mail", {}, "邮件", true, ear->call("closed"));
    ASSERT_TRUE(until([&] { return text() == "资源加载失败：+all"; }));
    tap();
    ModuleResourceLoader::loadByModule("mail", {}, "邮件", true, ear->call("again"));
    ASSERT_TRUE(until([&] { return text() == "资源加载失败：+all"; }));
    tap();
    EXPECT_EQ(ear->heard, "closed again");
}

TEST_F(Overlay, TheGuidesFilmIsNotCoveredButAFailureIsTold) {
    add("gone", "txt", {"mail"});
    ModuleResourceLoader::HL_PB_RUNING = true;
    ModuleResourceLoader::loadByModule("mail");
    times->turn(0.2), loop->turn();
    EXPECT_FALSE(text().starts_with("正在加载"));
    EXPECT_TRUE(until([&] { return text() == "资源加载失败：+gone"; }));
}

TEST_F(Overlay, TellsSharesAndPercentsAlike) {
    for (const auto& [percent, told] :
         {std::pair{-1.0, "进城"}, {0, "进城 0%"}, {0.29, "进城 29%"}, {64, "进城 64%"}}) {
        LoadingModule::getInstance()->showLoading("进城", percent);
        EXPECT_EQ(text(), told);
    }
}

TEST_F(Overlay, WithoutItsMaskTouchesGoThrough) {
    LoadingModule::getInstance()->showLoading("", -1, false);
    EXPECT_EQ(loop->overlay->under({10, 10}), nullptr);
    LoadingModule::getInstance()->showLoading();
    EXPECT_NE(loop->overlay->under({10, 10}), nullptr);
    LoadingModule::getInstance()->hideLoading();
    EXPECT_EQ(loop->overlay->under({10, 10}), nullptr);
}

}   // namespace
}   // namespace zenka
