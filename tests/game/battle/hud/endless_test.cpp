// What an endless battle adds to the HUD.
#include "game/battle/hud/crosswave.h"
#include "game/battle/hud/endless.h"
#include "game/battle/hud/endlessexit.h"
#include "game/ui/zenkacheckbox.h"
#include "tests/game/battle/hud/hud.h"

namespace zenka::battle {

class EndlessHud : public Hud {
protected:
    EndlessHud() {
        // The change runs before the heroes are placed and before the HUD is told of the battle,
        // so the panel is first filled from these values.
        open(MAP, 3, [](UserDataVo& battle) {
            battle.isEndless = true;
            battle.setZongJiSha(40);
            const auto buff = make<EndlessBuffVO>();
            buff->type = 1, buff->ratio = 0.125, buff->nextGold = 500, buff->nextOmoney = 17;
            model<UserDataModel>().endlessBuffVOList = {buff};
        });
        // The gold is chosen to cover both purchases below: 600 - 500 leaves 100, and 100 - 90
        // leaves 10.
        user->updateMenoy(600, UserModel::SET);
    }
    void TearDown() override {
        model<UserDataModel>().endlessBuffVOList.clear();
        Hud::TearDown();
    }
    EndLessGuWu& panel() { return *ui().endLessGuWu; }
    // Only the topmost child of the root is looked at. The answer is null when there is none or
    // when it is of another type.
    ConsumeMZenkaView* question() {
        return root->children().empty() ? nullptr : dynamic_cast<ConsumeMZenkaView*>(root->children().back().get());
    }
};

TEST_F(EndlessHud, EncouragementIsBoughtWithAQuestionThatCanBeSwitchedOff) {
    EXPECT_TRUE(panel().visible()) << "his heroes stand there already";
    EXPECT_EQ(panel().quanshuxing->text(), "全属性：+ 12.5%");
    press(panel().jinBiGuWu);
    ASSERT_TRUE(question());
    // The tick takes effect with this purchase: the next press asks nothing and goes straight to
    // the server.
    question()->noTS->setChecked(true);
    wait(0.4);
    // Emptied here so that the moneyType read below can only come from the confirmed purchase.
    server->sent = {};
    dynamic_cast<GpuReelButton&>(*question()->children()[1]->child("btnOk")).raise(GpuReelButton::MOUSE_CLICK);
    // The server is asked first; the ratio and the gold are checked only after its reply.
    EXPECT_EQ(server->sent["moneyType"], 1);
    // Type and hit come as strings here and as numbers in the second reply, and both forms must be
    // read. The ratio 0.2 replaces the old 0.125 and is not added to it.
    server->reply(
        RemoteList::ENDLESSBATTLEFIELD_GOLDBUFF,
        R"({"type": "1", "hit": "1", "level": 1, "nextGold": 90, "nextOmoney": 20, "ratio": 0.2, "costGold": 500})");
    EXPECT_EQ(panel().quanshuxing->text(), "全属性：+ 20%");
    EXPECT_EQ(model<UserDataModel>().getEndLessAddtionalRatio(1), 0.2);
    EXPECT_EQ(user->userVo()->userMenoy, 100);

    wait(0.4);
    press(panel().jinBiGuWu);   // at once
    EXPECT_FALSE(question());
    // A miss still costs its price, while the ratio stays at 20%.
    server->reply(RemoteList::ENDLESSBATTLEFIELD_GOLDBUFF, R"({"type": 1, "hit": 0, "costGold": 90})");
    EXPECT_EQ(panel().quanshuxing->text(), "全属性：+ 20%");
    EXPECT_EQ(user->userVo()->userMenoy, 10);
}

TEST_F(EndlessHud, WhoHasWonTheLastWaveIsAskedToTakeHisRewards) {
    model<UserDataModel>().beginWave();
    // The wave is moved to the last one between begin and finish, so that it is the last wave
    // which gets finished.
    session().setWaveId(session().lastWaveId);
    model<UserDataModel>().finishWave();
    server->reply(RemoteList::ENDLESSBATTLEFIELD_RESULT, "{}");
    EXPECT_TRUE(dynamic_cast<EndlessExitUIPanel*>(popUp()));
    model<UserDataModel>().beginWave();
    EXPECT_FALSE(model<UserDataModel>().isStart()) << "nobody else will come";
}

TEST_F(EndlessHud, ThePlayerIsAskedOnceWhetherToLeave) {
    press(ui().exitFunctionBar);
    wait(0.4);
    // The lost wave would open the same question, so the layer is counted to show that the one
    // already there was kept.
    context->everywhere->raise(UserDataEvent::FAILINWAVE, readJson("{}"));   // while he thinks
    wait(0.4);
    EXPECT_EQ(hud->layer_popUp->children().size(), 1u);
    tap(find(popUp(), "btn_exit_cancel"));
    EXPECT_EQ(popUp(), nullptr);
}

TEST_F(EndlessHud, TheLanternOnItsWayLeavesTheButtonsFree) {
    // Each rectangle is taken against the same null target, so they share one space and can be
    // intersected.
    const Rect lantern = ui().jinduBar->pointMC->bounds(nullptr);   // before the first wave, at its lowest
    for (const GpuReelButton* const button :
         {ui().waveLayer->btn_build, ui().waveLayer->btn_build1, ui().beginFunctionBar->btn_begin})
        EXPECT_TRUE(lantern.common(button->bounds(nullptr)).empty()) << button->name;
}

TEST_F(EndlessHud, ALostWaveAsksWhetherToLeave) {
    session().setHp(0);
    context->everywhere->raise(UserDataEvent::FAILINWAVE, readJson("{}"));
    // The lost wave fills the base up again from 0, before the player has answered.
    EXPECT_EQ(session().hp(), BASE);
    auto* const question = dynamic_cast<EndlessExitUIPanel*>(popUp());
    ASSERT_TRUE(question);
    wait(0.4);
    // Cleared so that whatever is found below was sent by the confirmation.
    server->sent = {};
    dynamic_cast<GpuReelButton&>(*question->children()[1]->child("btn_exit_post")).raise(GpuReelButton::MOUSE_CLICK);
    EXPECT_EQ(popUp(), nullptr);
    EXPECT_TRUE(server->sent.has());

    // Listening starts before the server's answer, so leaving is noted from here on. The reply
    // brings the rewards, and closing them is what leads out of the battle.
    ear->hear(current->here, BattleToModuleEvent::OUTFROMBATTLEFIELD, "left");
    server->reply(RemoteList::ENDLESSBATTLEFIELD_ENDBATTLE, R"({"money": 10})");
    auto* const rewards = dynamic_cast<CrossWaveUIView*>(popUp());
    ASSERT_TRUE(rewards);
    wait(1);
    press(rewards->btnClose);
    EXPECT_EQ(heard(), "left");
}

}   // namespace zenka::battle
