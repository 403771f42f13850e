#include "game/ui/alertmodule.h"
#include "game/ui/basefullscreenpopuppanel.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/popupmanager.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

namespace {

// A full-screen window whose resources come when the test says so.
template <int NUMBER> class Screen_ : public BaseFullScreenPopupPanelForOpenScreenNew {
public:
    void onClose() { showOut(); }
    const Value::List& params() const { return _params; }

protected:
    void $createChildren() override { build(LAYOUT); }

private:
    static const Layout LAYOUT;
};
template <int NUMBER>
const Layout Screen_<NUMBER>::LAYOUT{{layout::button("btnOk", {400, 300}).click(&Screen_::onClose)}};
using Mail = Screen_<1>;
using Bag = Screen_<2>;

class Panels : public UiScene {
protected:
    Panels() {
        popups->setCanvas(layer);
        ground->name = "ground";
        listenTo(ground);
        AlertModule::getInstance()->initStage(root);
    }
    void TearDown() override {
        layer = nullptr, ground = nullptr, ear = nullptr;
        UiScene::TearDown();
    }
    void listenTo(Display* display) { ear->hear(display, Touch::EVENT, "t"); }
    bool gameTakesTouches() {
        ear->heard.clear();
        tap({5, 5});
        return !ear->heard.empty();
    }
    template <class Panel> Weak<Panel> open(const TopPanelOptions& options = {.urgent = true}) {
        return popups->showTopPanel<Panel>(options);
    }
    template <class Panel> void load(const Weak<Panel>& panel) { panel.get()->onLoadComplete(), wait(1.2); }
    static Display* button(BaseFullScreenPopupPanelForOpenScreenNew* panel) {
        return panel->containerSprite->child("btnOk");
    }

    Ref<Quad> ground = root->addChild(make<Quad>(960.f, 640.f));
    Ref<Display> layer = root->addChild(make<Display>());
    Ref<Ear> ear = make<Ear>();
    PopupManager* const popups = PopupManager::getInstance();
};

}   // namespace

// Windows over windows, closed in every way there is.
TEST_F(Panels, TheGameTakesTouchesAgainHoweverWindowsClose) {
    const Weak<Mail> mail = open<Mail>();
    EXPECT_FALSE(gameTakesTouches());
    load(mail);
    ASSERT_TRUE(mail.get()->initialized());

    const Weak<Bag> bag = open<Bag>({.params = {4}, .urgent = true});
    wait(0.3);
    EXPECT_FALSE(mail.get()) << "it made room";
    EXPECT_FALSE(bag.get()->stage()) << "which takes a moment";
    wait(0.6);
    load(bag);
    EXPECT_EQ(bag.get()->params()[0].asInt(), 4);

    const Weak<AlertPanel> alert = AlertModule::getInstance()->showAlert("真的吗？", {.labels = {"确定", "取消"}});
    PointOutFloatFlash::getInstance()->move("金币不足\n元宝不足");
    wait(0.4);
    tap({5, 5});
    wait(0.4);
    EXPECT_FALSE(alert.get()) << "a tap beside the board";

    tap(button(bag.get())), tap(button(bag.get()));
    wait(1);
    EXPECT_FALSE(bag.get());
    EXPECT_TRUE(layer->children().empty());
    EXPECT_TRUE(gameTakesTouches());

    open<Mail>(), open<Bag>({});
    wait(0.1);
    EXPECT_FALSE(gameTakesTouches()) << "it is still loading";
    popups->hideAllPanel();
    wait(0.8);
    EXPECT_TRUE(layer->children().empty());
    EXPECT_TRUE(gameTakesTouches());
}

TEST_F(Panels, TopPanelsComeOneAfterTheOther) {
    struct Small : BasePopupPanel {};
    struct Other : BasePopupPanel {};
    const Weak<Small> first = popups->showTopPanel<Small>();
    const Weak<Other> waiting = popups->showTopPanel<Other>();
    const Weak<Small> urgent = popups->showTopPanel<Small>({.urgent = true});
    EXPECT_FALSE(first.get() && first.get()->parent());
    wait(0.5);
    EXPECT_FALSE(urgent.get()->parent());
    wait(0.2);
    EXPECT_TRUE(urgent.get()->parent());
    urgent.get()->showOut();
    wait(0.7);
    EXPECT_TRUE(waiting.get()->parent());
    EXPECT_EQ(layer->children().size(), 2u) << "the panel and its mask";
}

// A server's answer and a lesson of the guide may both want one.
TEST_F(Panels, TwoThatAreUrgentComeOneAfterTheOtherAndBothCanBeTouched) {
    struct Small : BasePopupPanel {};
    popups->showTopPanel<Small>();
    const Weak<Small> later = popups->showTopPanel<Small>({.urgent = true});
    const Weak<Small> sooner = popups->showTopPanel<Small>({.urgent = true});
    EXPECT_TRUE(input().touchesLocked()) << "they are on their way";
    wait(0.7);
    ASSERT_TRUE(sooner.get()->parent());
    EXPECT_FALSE(input().touchesLocked()) << "or nobody could close it";
    sooner.get()->showOut();
    wait(0.7);
    ASSERT_TRUE(later.get()->parent());
    EXPECT_FALSE(input().touchesLocked());
}

TEST_F(Panels, APanelClosesWithTheOneItWasOpenedFrom) {
    struct Small : BasePopupPanel {};
    const Weak<Small> parent = popups->showPanel<Small>({.modal = true});
    Display* const inside = parent.get()->addChild(make<Display>());
    const Weak<Small> child = popups->showPanel<Small>({.parent = inside});
    const Weak<Small> grandchild = popups->showPanel<Small>({.parent = child.get()});
    const Weak<Small> free = popups->showPanel<Small>({.parent = root});
    ear->hear(grandchild.get(), ViewEvent::SHOW_OUTED, "grandchild");
    ear->hear(child.get(), ViewEvent::SHOW_OUTED, "child");

    parent.get()->showOut();
    EXPECT_EQ(ear->heard, "grandchild child");
    EXPECT_EQ(layer->children(), std::vector{Ref<Display>(free.get())}) << "its mask is gone, too";
}

TEST_F(Panels, NoticesRiseAndPushTheOlderOnesUp) {
    const std::size_t before = root->children().size();
    PointOutFloatFlash::getInstance()->move("甲\n乙");
    wait(0.1);
    ASSERT_EQ(root->children().size(), before + 1) << "the second waits";
    const Weak<Display> first = root->children().back().get();
    EXPECT_TRUE(gameTakesTouches()) << "they take none";
    wait(0.9);
    const Weak<Display> second = root->children().back().get();
    ASSERT_NE(first.get(), second.get());
    EXPECT_FLOAT_EQ(first.get()->y(), 270);
    EXPECT_FLOAT_EQ(second.get()->y(), 320);
    wait(1.1);
    EXPECT_FALSE(first.get());
    EXPECT_TRUE(second.get());
    wait(0.5);
    EXPECT_EQ(root->children().size(), before);
}

// The main screen has a button for each feature from the first day on.
TEST_F(Panels, AWindowOfAnotherFeatureComesOnceThatHasAddedIt) {
    FeatureWindows* const windows = FeatureWindows::getInstance();
    windows->open<Mail>({4});
    EXPECT_TRUE(layer->children().empty());
    const auto* const notice = dynamic_cast<Label*>(root->children().back()->children().back().get());
    EXPECT_EQ(notice ? notice->text() : "", "功能暂未开放");

    windows->add<Mail>();
    windows->open<Mail>({4});
    const auto* const mail = dynamic_cast<Mail*>(layer->children().back().get());
    ASSERT_TRUE(mail);
    EXPECT_EQ(mail->params(), Value::List{4});
}

}   // namespace zenka
