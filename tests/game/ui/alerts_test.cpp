#include "game/shell/exitmodule.h"
#include "game/ui/alertmodule.h"
#include "game/ui/guirdstarbutton.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

namespace {

class Asker : public Object {
public:
    std::string heard;
    AlertAnswers answers(std::vector<std::string> labels) {
        return {std::move(labels), bind(&Asker::note, "ok"), bind(&Asker::note, "cancel"), bind(&Asker::onButton)};
    }
    Callback<> call(const char* word) { return bind(&Asker::note, word); }

private:
    void note(const std::string& word) { heard += word + " "; }
    void onButton(int index) { heard += std::to_string(index) + " "; }
};

class Alerts : public UiScene {
protected:
    void TearDown() override {
        asker = nullptr;
        UiScene::TearDown();
    }
    Ref<Asker> asker = make<Asker>();
};

}   // namespace

TEST_F(Alerts, TheAnswerGoesByTheButtonsPlace) {
    EXPECT_FALSE(AlertModule::getInstance()->showAlert("太早"));
    expectedTrace = {"请设置父容器"};
    AlertModule::getInstance()->initStage(root);

    struct Case {
        std::vector<std::string> labels;
        Point tapped;
        const char* heard;
    };
    // The board is at (235, 153), its buttons at y 227.4; two of them begin at x 50 and 290.
    const Case cases[] = {
        {{"确定", "取消"}, {300, 400}, "0 ok "},
        {{"确认", "取消"}, {560, 400}, "1 cancel "},
        {{"确定"}, {480, 400}, "0 ok "},
        {{"确定", "取消"}, {20, 20}, "cancel "},
        {{}, {20, 20}, "cancel "},
        {{"确定", "取消"}, {300, 200}, ""},
    };
    for (const auto& [labels, tapped, heard] : cases) {
        asker->heard.clear();
        const Weak<AlertPanel> alert = AlertModule::getInstance()->showAlert("花费 50 元宝？", asker->answers(labels));
        tap(tapped);
        EXPECT_EQ(asker->heard, "") << "it is still coming";
        wait(0.4);
        tap(tapped), tap(tapped);
        EXPECT_EQ(asker->heard, heard);
        if (*heard == 0) alert.get()->hideView1();
        wait(0.4);
        EXPECT_FALSE(alert.get());
    }
}

TEST_F(Alerts, TheDialogAboveEverythingAnswersEvenWhenTheGameTakesNoTouches) {
    const Ref<ExitModule> module = make<ExitModule>();
    input().lockTouches(root);
    module->showPanel("", {}, asker->call("ok"), asker->call("cancel"));
    module->showPanel("另一个", {"确定"}, asker->call("other"));
    ASSERT_EQ(overlay->children().size(), 1u);
    Display* const board = overlay->children()[0]->children()[1];
    EXPECT_EQ(dynamic_cast<Label&>(*board->children()[1]).text(), "是否退出游戏？");
    tap(board->child("btnCancel"));
    EXPECT_EQ(asker->heard, "cancel ");
    EXPECT_TRUE(overlay->children().empty());

    module->showPanel("网络无法连接，是否重试？", {"确定"}, asker->call("retry"));
    Display* const next = overlay->children()[0]->children()[1];
    EXPECT_FALSE(next->child("btnCancel"));
    EXPECT_FALSE(loop->game->running()) << "a fight waits, too";
    tap(next->child("btnOk"));
    EXPECT_EQ(asker->heard, "cancel retry ");
    EXPECT_TRUE(loop->game->running());
    EXPECT_TRUE(overlay->children().empty());
}

TEST_F(Alerts, TheGuidesFingerLetsOnlyItsTargetBeTouched) {
    const Ref<Quad> target = make<Quad>(50.f, 40.f), other = make<Quad>(50.f, 40.f);
    const Ref<BaseGuiderSprite> view = root->addChild(make<BaseGuiderSprite>());
    view->moveTo(100, 100);
    view->addChild(target), view->addChild(other)->moveTo(300, 0);
    const Ref<Ear> ear = make<Ear>();
    ear->hear(target, Touch::EVENT, "target"), ear->hear(other, Touch::EVENT, "other");

    view->addGuiderMc(other), view->addGuiderMc(target);
    tap({95, 110});
    EXPECT_EQ(ear->heard, "") << "the hole is wider to the left, the target is not";
    tap({125, 110});
    EXPECT_EQ(ear->heard, "target target");
    const std::size_t before = root->children().size();
    tap({420, 110});
    EXPECT_EQ(ear->heard, "target target");
    EXPECT_EQ(root->children().size(), before + 1) << "a notice";

    view->removeFromParent();
    root->addChild(other)->moveTo(400, 100);
    tap({420, 110});
    EXPECT_EQ(ear->heard, "target target other other") << "the cover went with its host";
}

}   // namespace zenka
