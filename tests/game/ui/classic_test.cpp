#include "game/ui/classictips.h"
#include "game/ui/slidebar.h"
#include "tests/game/ui/kit.h"

namespace zenka {
namespace {

using namespace classic;
using Clip = LibraryClip;

Ref<Clip> buttonSkin(std::initializer_list<const char*> labels = {"up", "down", "disabled", "selected"}) {
    const auto skin = make<Clip>();
    for (const char* label : labels) skin->addFrame(label)->addChild(make<Quad>(40.f, 20.f));
    return skin;
}

template <class T> T* put(Display* into, const char* name, const Ref<T>& part, Point at) {
    part->name = name;
    part->moveTo(at.x, at.y);
    return into->addChild(part);
}

// A bar with a trough of 200 between its arrows.
Ref<Clip> barSkin() {
    const auto skin = make<Clip>();
    Display* const all = skin->addFrame();
    put(all, "topBtn", buttonSkin(), {0, 0});
    put(all, "bottomBtn", buttonSkin(), {0, 220});
    put(all, "truck", make<Quad>(40.f, 200.f), {0, 20});
    put(all, "track", make<Quad>(40.f, 60.f), {0, 20});
    return skin;
}

class Classic : public Kit {};

TEST_F(Classic, AButtonShowsWhatItIsAndClicksWhereItWasPressed) {
    classic::Button* const button = overlay->addChild(make<classic::Button>(buttonSkin()));
    ear->hear(button, classic::Button::CLICK, "click");
    const auto shown = [&] { return static_cast<Clip*>(button->skin())->label(); };
    press({20, 10});
    EXPECT_EQ(shown(), "down");
    lift({300, 300});
    EXPECT_EQ(shown() + ear->heard, "up");
    tap({20, 10});
    EXPECT_EQ(ear->heard, "click");
    button->setSelect(true);
    press({20, 10});
    EXPECT_EQ(shown(), "selected");
    lift({20, 10});
    button->setEnabled(false);
    tap({20, 10});
    EXPECT_EQ(shown() + " " + ear->heard, "disabled click click");
    button->setSelect(false);
    button->setEnabled(true);
    EXPECT_EQ(shown(), "up");
}

// A part keeps its place in the skin, whatever it becomes; changes before a picture are one update.
TEST_F(Classic, ASkinsPartsBecomeFieldsAndManyChangesOneUpdate) {
    struct Panel : UIComponent {
        explicit Panel(const Ref<Display>& skin) : UIComponent(skin, 10.4f, 10.6f) {
            part("btn", button);
            part("bg", ground);
            part("none", none);
        }
        void updateDisplayList() override { ++updates; }
        classic::Button* button = nullptr;
        Display* ground = nullptr;
        Display* none = nullptr;
        int updates = 0;
    };
    const auto skin = make<Clip>();
    Display* const all = skin->addFrame();
    Display* const ground = put(all, "bg", make<Quad>(100.f, 100.f), {0, 0});
    put(all, "btn", buttonSkin(), {30, 40})->setScale(2);
    put(all, "top", make<Display>(), {0, 0});

    const auto panel = make<Panel>(skin);
    EXPECT_EQ(panel->x(), 10);
    EXPECT_EQ(panel->y(), 11);
    EXPECT_EQ(panel->ground, ground);
    EXPECT_EQ(panel->none, nullptr);
    ASSERT_TRUE(panel->button);
    EXPECT_EQ(all->indexOf(panel->button), 1u);
    EXPECT_EQ(panel->button->bounds(skin), (Rect{30, 40, 80, 40}));

    for (int i = 0; i < 5; ++i) panel->setData(i);
    turn();
    EXPECT_EQ(panel->updates, 0);
    overlay->addChild(panel);
    turn(), turn();
    EXPECT_EQ(panel->updates, 1);
    panel->setData(4);
    turn();
    EXPECT_EQ(panel->updates, 1);
}

TEST_F(Classic, ATextButtonMakesRoomForItsText) {
    const auto skin = make<Clip>();
    for (const char* label : {"up", "down"}) {
        Display* const frame = skin->addFrame(label);
        put(frame, "bg", make<Quad>(50.f, 30.f), {0, 0});
        put(frame, "txt", make<Label>(), {8, 4});
    }
    TextButton* const button = overlay->addChild(make<TextButton>("领取全部奖励", skin));
    button->autoSize = true;
    turn();
    EXPECT_EQ(button->bg()->width(), button->tf()->textWidth() + 16);
    press({20, 10});
    EXPECT_EQ(button->tf()->text(), "领取全部奖励") << "the text of another frame";
}

TEST_F(Classic, ASlideBarTellsWhereItsThumbIs) {
    struct Reader : Object {
        explicit Reader(SlideBar* bar) { listen(bar, UIEvent::SLIDEBARCHANGEDVALUE, &Reader::read); }
        void read(double percent) { values.push_back(std::lround(percent)); }
        std::vector<long> values;
    };
    SlideBar* const bar = overlay->addChild(make<SlideBar>(barSkin(), 50, 25));
    const auto reader = make<Reader>(bar);
    turn();
    tap({20, 230});
    drag({20, 100}, {20, 160}, 0.02);
    lift({20, 160});
    tap({20, 230});
    tap({20, 10});
    EXPECT_EQ(reader->values, (std::vector<long>{25, 85, 100, 75}));

    bar->setVisibleScale(80);   // the thumb grows and keeps its share of the way, or stops at its end
    turn();
    EXPECT_LE(bar->value(), 100);
    bar->setVisibleScale(150);
    turn();
    EXPECT_EQ(bar->visibleScale(), 100);
    EXPECT_FALSE(bar->visible());
}

TEST_F(Classic, ATipFollowsTheMouseAndStaysOnTheScreen) {
    auto* const tips = classic::ToolTip::getInstance();
    Display* const canvas = overlay->addChild(make<Display>());
    Display* const target = game->addChild(make<Quad>(960.f, 640.f));
    tips->setCanvas(canvas);
    EXPECT_THROW(tips->setCanvas(canvas), std::logic_error);
    tips->setTip(target, make<TextTip>("<b>镖车</b>"));
    input().move({100, 100}), turn();
    ASSERT_EQ(canvas->children().size(), 1u);
    EXPECT_EQ(canvas->children()[0]->x(), 115);
    input().move({955, 635}), turn();
    EXPECT_LT(canvas->children()[0]->bounds().right(), 960);
    EXPECT_LT(canvas->children()[0]->bounds().bottom(), 640);
    tap({100, 100});
    EXPECT_TRUE(canvas->children().empty());
}

}   // namespace
}   // namespace zenka
