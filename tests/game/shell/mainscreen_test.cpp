#include "game/common/initevent.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/soundmanager.h"
#include "game/tables/items.h"
#include "game/town/mainscreen/leftactionview.h"
#include "game/town/mainscreen/topactionview.h"
#include "game/ui/pointoutfloatflash.h"
#include "tests/game/shell/mainscreen.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/written.h"

#include <set>
#include <unistd.h>

namespace zenka {
namespace {

class MainScreen : protected TownTables, public UiScene {
protected:
    MainScreen() {
        cacheDrawn({"base_ui_gpu", "base_ui2_gpu", "new_userLevelUp_gpu"}, SIZES);
        SYS::apps = root->addChild(make<Apps>());
        std::filesystem::create_directories(folder);
        device->dataFolder = folder;
    }
    void TearDown() override {
        town->dispose();
        town = nullptr, SYS::apps = nullptr;
        std::filesystem::remove_all(folder);
        UiScene::TearDown();
    }
    template <class View> View* show() { return SYS::apps->LAYER_MAIN->addChild(make<View>()); }
    UserVo& user() { return written(town->user->userVo()); }
    std::string notice() const {   // the last one that floats
        const Display* const top = root->children().back();
        const auto* const text = dynamic_cast<const Label*>(top->children().back().get());
        return text ? text->text() : "";
    }

    const std::string folder = testing::TempDir() + "mainscreen" + std::to_string(getpid()) + "/";
    Ref<Town> town = make<Town>(game.get());
};

// The gifts close up when one of them is gone.
TEST_F(MainScreen, TheOnlineBoxCountsDownAndIsClaimed) {
    user().onlineBoxCD = 2;
    const AvatarUI& ui = *show<AvatarView>()->ui;
    const auto* const time = dynamic_cast<const Label*>(ui.newBtn_btnOnline->children()[1].get());
    wait(1.1);
    EXPECT_EQ(time->text(), "00:02");
    tap(ui.newBtn_btnOnline);
    EXPECT_EQ(notice(), "礼包冷却中");
    wait(1);
    EXPECT_EQ(time->text(), "");
    EXPECT_TRUE(ui.newBtn_btnOnline->child("newTip"));

    tap(ui.newBtn_btnOnline);
    EXPECT_EQ(town->server->asked, "60010 ");
    town->server->answer({{"onlineBox", {{"giveMoney", 500}, {"cdTime", 300}, {"stage", 2}}}});
    EXPECT_EQ(user().userMenoy, 500);
    wait(1);
    EXPECT_EQ(time->text(), "04:59");

    town->server->answer({{"onlineBox", {{"cdTime", -1}}}});
    wait(1);
    EXPECT_FALSE(ui.newBtn_btnOnline->visible());
    EXPECT_EQ(ui.newBtn_btnSevenGift->x(), AvatarUI::DX[1]);
    user().userLoginTime += 24 * 3600 * 1000.0;
    town->context->everywhere->raise(InitEvent::NEW_DAY);
    wait(1);
    EXPECT_TRUE(ui.newBtn_btnOnline->visible()) << "a new day has boxes again";
    EXPECT_EQ(ui.newBtn_btnSevenGift->x(), AvatarUI::DX[2]);
}

TEST_F(MainScreen, StaminaComesBackUntilItIsFull) {
    show<AvatarView>();
    user().physicalMax = 100;
    struct Case {
        int value, leftTime, after;
        const char* why;
    };
    for (const Case& one : {Case{50, 1500, 55, "due"},
                            {98, 1500, 100, "no more than there is room for"},
                            {100, 1500, 100, "full"},
                            {50, 0, 50, "nothing runs"},
                            {50, 60'000, 50, "not yet"}}) {
        user().physicalValue = one.value, user().physicalLeftTime = one.leftTime;
        user().physicalPointTime = times->server() * 1000;
        wait(5);
        EXPECT_EQ(user().physicalValue, one.after) << one.why;
    }
}

TEST_F(MainScreen, ANewLevelIsShownAndATapAnywhereClosesThat) {
    AvatarView* const avatar = show<AvatarView>();
    user().userLv = 9, user().physicalValue = 87;
    town->user->updateExp(1500, 10, true);
    EXPECT_EQ(avatar->ui->txtLv->text(), "10");
    EXPECT_EQ(avatar->ui->expBar->txtExp->text(), "1200 / 1200");

    const Weak<Display> window = SYS::apps->children().back().get();
    std::string rows;
    const std::function<void(const Display&)> read = [&](const Display& display) {
        if (const auto* const label = dynamic_cast<const Label*>(&display)) rows += label->text() + " ";
        for (const auto& child : display.children()) read(*child);
    };
    read(*window.get());
    EXPECT_EQ(rows, "点一下，继续  战队等级： 9 10  当前体力： 87 87  装备强化上限： 14 15  英雄等级上限： 9 10 ");

    tap({480, 320});
    wait(0.4);
    EXPECT_TRUE(window.get()) << "it was still appearing";
    drag({480, 320}, {520, 320}, 0.1), lift({520, 320});
    wait(0.4);
    EXPECT_TRUE(window.get());
    tap({480, 320});
    wait(0.4);
    EXPECT_FALSE(window.get());
}

TEST_F(MainScreen, WhatCameWithANewLevelIsReadAfterItsWindow) {
    show<AvatarView>();
    tell("获得 金币+50");
    town->user->updateExp(1500, 10, true);
    tell("获得 元宝+30");
    wait(3);
    EXPECT_EQ(notice(), "");
    tap({480, 320});
    wait(0.5);
    EXPECT_EQ(notice(), "获得 金币+50");
    wait(0.5);
    EXPECT_EQ(notice(), "获得 元宝+30");
    tell("金币不足");
    wait(0.3);
    EXPECT_EQ(notice(), "金币不足");
}

// The window has switched all touches off until it has appeared.
TEST_F(MainScreen, WithoutItsPicturesANewLevelLocksNobodyOut) {
    ResourceMap::getInstance()->addResourceVO("gone", "txt", device->dataFolder + "gone", {"userLevelUp"});
    show<AvatarView>();
    BottomActionView* const bar = show<BottomActionView>();
    town->user->updateExp(1500, 10, true);
    const Weak<Display> window = SYS::apps->children().back().get();
    for (int i = 0; i < 10'000 && window.get(); ++i) {
        answers->deliver(answers->awaited() ? 0.001 : 0);
        tap({480, 320});   // the message goes, and the window with it
    }
    ASSERT_FALSE(window.get());
    tap(bar->ui->newBtn_btnYoujian);
    EXPECT_EQ(notice(), "功能暂未开放");
}

TEST_F(MainScreen, TheBottomBarHasTheFeaturesThatAreOpen) {
    const std::set<int> closed{4002, 4003, 4005, 4004};
    for (const int feature : closed) close(feature);
    BottomActionView* const bar = show<BottomActionView>();
    float width = 0;   // of those that are open, side by side
    for (const auto& [id, button] : bar->list) {
        EXPECT_EQ(button->visible(), !closed.contains(id)) << id;
        if (!button->visible()) continue;
        EXPECT_EQ(button->x(), width) << id;
        width += 76;
    }
    EXPECT_EQ(bar->reWidth, width);

    bar->changeStatus(false);
    wait(0.6);
    EXPECT_EQ(bar->ui->x(), width);
    bar->changeStatus(true);
    wait(0.6);

    tap(bar->ui->newBtn_btnYoujian);
    EXPECT_EQ(notice(), "功能暂未开放") << "its window is still to come";
}

TEST_F(MainScreen, AButtonThatOpensNothingYetSaysWhy) {
    close("3013");
    tap(show<RightActionView>()->ui->newBtn_btnJingjichang);
    EXPECT_EQ(notice(), "功能未开放");
    wait(1);
    tap(show<BottomActionView>()->ui->newBtn_btnQianghua);
    EXPECT_EQ(notice(), "您没有任何装备");
}

// What can be claimed counts more than what is left, whichever of the two lists it is on.
TEST_F(MainScreen, TheTaskButtonTellsHowTheTasksStand) {
    const RightActionUI& column = *show<RightActionView>()->ui;
    const auto mark = [&] {
        return column.newBtn_btnTask->child("newTaskFinishTip") ? "claim"
               : column.newBtn_btnTask->child("newTaskTip")     ? "open"
                                                                : "";
    };
    using enum TaskDataEvent::Tasks;
    const struct {
        const EventName<TaskDataEvent::Tasks>& event;
        TaskDataEvent::Tasks tasks;
        const char* mark;
    } steps[] = {{TaskDataEvent::SHOW_TASK_NO_FINISH_ICON, MAIN, "open"},
                 {TaskDataEvent::SHOW_TASK_FINISH_ICON, DAILY, "claim"},
                 {TaskDataEvent::HIDE_TASK_ALERT_ICON, MAIN, "claim"},
                 {TaskDataEvent::SHOW_TASK_NO_FINISH_ICON, DAILY, "open"},
                 {TaskDataEvent::HIDE_TASK_ALERT_ICON, DAILY, ""}};
    EXPECT_STREQ(mark(), "");
    for (const auto& step : steps) {
        town->context->everywhere->raise(step.event, step.tasks);
        EXPECT_STREQ(mark(), step.mark);
    }
}

TEST_F(MainScreen, SettingsAreAppliedAtOnceAndTheirDefaultsComeBack) {
    SoundManager* const sounds = SoundManager::getInstance();
    sounds->setBgSoundEnable(false);
    SystemConfigView::open();
    const Weak<Display> window = root->children().back().get();
    wait(0.4);
    Display* const board = window.get()->children().back();
    const auto frame = [&](const char* name) { return dynamic_cast<FrameClip*>(board->child(name))->frame(); };
    EXPECT_EQ(std::pair(frame("music"), frame("effects")), std::pair(1, 0));

    tap(board->child("effects"));
    EXPECT_FALSE(sounds->soundEnable());
    EXPECT_EQ(frame("effects"), 1);
    tap(board->child("morenshezhiButton"));
    EXPECT_TRUE(sounds->bgSoundEnable() && sounds->soundEnable());
    EXPECT_EQ(std::pair(frame("music"), frame("effects")), std::pair(0, 0));

    tap(board->child("fanhuiyouxiButton"));
    wait(0.4);
    EXPECT_FALSE(window.get());
}

TEST_F(MainScreen, TheTopBarPacksItsOpenIconsToTheLeft) {
    close("3001");
    town->context->mediate<TopActionMediator>();
    const auto bar = make<TopActionView>();
    for (const char* id : {"3001", "3004"}) bar->list[id] = make<Quad>(80.f, 80.f);
    SYS::apps->addChild(bar);
    EXPECT_EQ(bar->icoViewCount, 1);
    EXPECT_EQ(bar->list["3004"]->x(), -90);
    EXPECT_EQ(bar->lastIcoPoint.x, -180);
}

}   // namespace
}   // namespace zenka
