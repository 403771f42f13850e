// The display tree without a window and without a GPU: what is drawn, where things are, whom a touch meets.
#include "runtime/controls/list.h"
#include "runtime/controls/scroller.h"
#include "runtime/display/drawing.h"
#include "runtime/display/image.h"
#include "runtime/display/libraryclip.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/label.h"
#include "tests/support/gamefonts.h"
#include "tests/support/scene.h"

#include <array>
#include <cstring>
#include <numbers>
#include <random>

namespace zenka {
namespace {

class Trees : public Scene {
protected:
    void TearDown() override {
        textures.clear();
        Scene::TearDown();
    }

    // Two regions of one page, one of another, one that lies on both.
    std::vector<Ref<Texture>> textures = [] {
        const Ref<Page> one = make<Page>(64, 64), other = make<Page>(64, 64);
        const Texture::Part left{one, {0, 0, 8, 8}, 0, 0, 8, 8}, trimmed{one, {2, 3, 4, 4}, 8, 0, 4, 4};
        const Texture::Part far{other, {8, 0, 8, 8}, 0, 0, 8, 8};
        return std::vector{make<Texture>(8, 8, std::vector{left}), make<Texture>(8, 8, std::vector{trimmed}),
                           make<Texture>(16, 8, std::vector{far}), make<Texture>(16, 8, std::vector{left, far})};
    }();
};

// Two equal trees live through the same. One is drawn anew each time, the other only where it has changed.
TEST_F(Trees, WhatHasChangedIsDrawnAsIfAllWereDrawnAnew) {
    struct Tree {
        Ref<Stage> stage;
        std::vector<Ref<Display>> objects;   // some of them are on the stage
    };
    const auto madeFrom = [&](std::size_t kind, Colour colour) -> Ref<Display> {
        switch (kind % 16) {
        case 1:
        case 5: return make<Quad>(5, 5, colour);
        case 2: return make<InputField>(40);
        case 3:
        case 11: return make<Label>("36");
        case 6: return make<NineSlice>(textures[0], Rect{2, 2, 4, 4});
        case 9: return make<HoleMask>(30, 30, colour);
        case 13: {
            const auto list = make<List>(1);
            for (int i = 0; i < 60; ++i) list->add(make<Quad>(9, 9, colour));
            const auto scroller = make<Scroller>(40, 40);
            scroller->setContent(list);
            return scroller;
        }
        default: return kind % 4 ? Ref<Display>(make<Image>(textures[kind / 4 % 4])) : make<Display>();
        }
    };
    const auto contentOf = [](const Drawing& drawing) {
        const auto& batches = drawing.batches();
        const std::size_t quads = batches.empty() ? 0 : batches.back().first + batches.back().count;
        return std::pair(batches,
                         std::string(reinterpret_cast<const char*>(drawing.quads()), quads * sizeof(Drawing::Quad)));
    };
    for (unsigned seed = 1; seed <= 60; ++seed) {
        std::mt19937 chance(seed);
        const auto pick = [&](std::size_t count) { return chance() % count; };
        Tree trees[] = {{make<Stage>(), {}}, {make<Stage>(), {}}};
        for (unsigned i = 0; i < 80; ++i)
            for (Tree& tree : trees) {
                tree.objects.push_back(madeFrom(i, 0x123456 * i));
                tree.stage->addChild(tree.objects.back());
            }

        auto seen = contentOf(trees[0].stage->draw());
        for (int turn = 0; turn < 200; ++turn) {
            for (std::size_t deeds = pick(4); deeds > 0; --deeds) {
                const std::size_t deed = pick(30), one = pick(80), other = pick(80), number = pick(5);
                const float value = static_cast<float>(number) / 4;
                const float away = std::array{0.f, 0.f, 30.f, -2000.f, 2000.f}[number];
                const char* const text = std::array{"", "36", "<u>3</u>", "720", "一行\n二行"}[number];
                for (Tree& tree : trees) {
                    Display* const object = tree.objects[one];
                    Display* const parent = tree.objects[other];
                    switch (deed) {
                    case 0:
                        if (!parent->isWithin(object)) parent->addChildAt(Ref<Display>(object), number);
                        break;
                    case 1: tree.stage->addChild(object); break;
                    case 2: object->removeFromParent(); break;
                    case 3: object->setVisible(number > 1); break;
                    case 4: object->setAlpha(number == 3 ? 0.9999f : value); break;
                    case 5: object->setGrey(number > 2); break;
                    case 6: object->setTint(number ? 0xff8000 : WHITE); break;
                    case 7: number > 2 ? object->clearClip() : object->setClip({0, 0, 50, 50 * value}); break;
                    case 8: number ? object->melt() : object->flatten(); break;
                    case 9:
                        if (auto* image = dynamic_cast<Image*>(object)) image->setTexture(textures[number % 4]);
                        break;
                    case 10: tree.stage->setX(value); break;
                    case 11:   // gone for good, with its changes and all that it holds
                        object->setX(value);
                        object->dispose();
                        for (Ref<Display>& each : tree.objects)
                            if (each->disposed())
                                each = parent->disposed() ? tree.stage->addChild(madeFrom(number, 0))
                                                          : parent->addChild(madeFrom(number, 0));
                        break;
                    case 12:
                        if (auto* label = dynamic_cast<Label*>(object)) label->setMarkup(text);
                        break;
                    case 13:
                        if (auto* label = dynamic_cast<Label*>(object)) label->setLineWidth(value * 40);
                        break;
                    case 14:
                        if (auto* field = dynamic_cast<InputField*>(object)) field->type(text);
                        break;
                    case 15:
                        if (auto* field = dynamic_cast<InputField*>(object)) field->setFocused(number > 1);
                        break;
                    case 16:
                        if (seed % 3 == 0) object->setBelow(static_cast<Display::Below>(number % 3));
                        break;
                    case 17:
                        if (auto* scroller = dynamic_cast<Scroller*>(object)) scroller->goTo(0, -100 * value, false);
                        break;
                    case 18: object->setWidth(40 * value), object->setHeight(20 * value); break;
                    case 19: object->setScale(value * 2 - 1); break;
                    case 20: tree.stage->setWindow(960 + 100 * static_cast<int>(number), 700); break;
                    case 21:
                    case 22:
                    case 23: object->setX(away); break;
                    default: object->moveTo(value * 100, 20), object->setRotation(value); break;
                    }
                }
            }
            freeReleased();
            trees[1].stage->setVisible(false);   // whatever is shown or hidden has all drawn anew
            trees[1].stage->setVisible(true);
            const unsigned changes = trees[0].stage->drawing().changes();
            const Drawing &now = trees[0].stage->draw(), &anew = trees[1].stage->draw();

            const auto where = [&] { return "seed " + std::to_string(seed) + ", turn " + std::to_string(turn); };
            ASSERT_EQ(now.batches().size(), anew.batches().size()) << where();
            for (std::size_t i = 0; i < now.batches().size(); ++i) {
                const Drawing::Batch &batch = now.batches()[i], &same = anew.batches()[i];
                const bool ownPicture = batch.page && same.page && batch.page->drawing() && same.page->drawing();
                ASSERT_TRUE(batch.letters.get() == same.letters.get());
                ASSERT_TRUE(batch.page.get() == same.page.get() || ownPicture) << where();
                ASSERT_TRUE(batch.count == same.count && batch.clip == same.clip && batch.marked >= same.marked &&
                            batch.seeThrough == same.seeThrough)
                    << where();
                const auto size = batch.count * sizeof(Drawing::Quad);
                ASSERT_EQ(std::memcmp(now.quads() + batch.first, anew.quads() + same.first, size), 0) << where();
            }
            auto before = std::exchange(seen, contentOf(now));
            ASSERT_TRUE(now.changes() != changes || seen == before) << where() << ": nobody would show it";
        }
        for (Tree& tree : trees) tree.stage->dispose();
    }
}

TEST_F(Trees, ARowOfOnePageIsOneDrawAndAStillStageIsNotDrawnAgain) {
    for (int i = 0; i < 300; ++i) {
        Display* box = stage->addChild(make<Display>());
        box->addChild(make<Quad>(5, 5, 0xff0000));
        box->addChild(make<Image>(textures[i % 2]))->setGrey(i % 3 == 0);
        box->setAlpha(i % 5 * 0.25f);
    }
    EXPECT_EQ(stage->draw().batches().size(), 1u);

    const unsigned before = stage->drawing().changes();
    stage->children()[7]->setX(stage->children()[7]->x());
    EXPECT_EQ(stage->draw().changes(), before);
}

TEST_F(Trees, ALongListThatSlidesIntoSightFindsRoom) {
    Display* const window = stage->addChild(make<Display>());
    window->setX(2000);
    Display* const list = window->addChild(make<Display>());
    list->setClip({0, 0, 400, 400});
    for (int i = 0; i < 300; ++i) list->addChild(make<Quad>(5, 5, 0xff0000));
    EXPECT_TRUE(stage->draw().batches().empty());
    window->setX(0);
    ASSERT_EQ(stage->draw().batches().size(), 1u);
    EXPECT_EQ(stage->drawing().batches()[0].count, 300u);
}

TEST_F(Trees, WhatIsHiddenIsNeitherDrawnNorArrangedAndIsRightWhenItIsSeenAgain) {
    const auto quads = [&] {
        const auto& batches = stage->draw().batches();
        return batches.empty() ? 0 : batches.back().first + batches.back().count;
    };
    Display* const town = stage->addChild(make<Display>());
    Image* const house = town->addChild(make<Image>(textures[0]));
    Display* const windows = stage->addChild(make<Display>());   // one layer holds them all, and the battle
    windows->addChild(make<Quad>(10, 10, 0x00ff00));
    Display* const battle = windows->addChild(make<Display>());
    battle->addChild(make<Quad>(960, 640, 0x0000ff));
    EXPECT_EQ(quads(), 3u);
    battle->setBelow(Display::Below::IS_HIDDEN);
    EXPECT_EQ(quads(), 1u);

    const unsigned seen = stage->drawing().changes();
    house->setX(50);
    house->setTexture(textures[2]);   // of another page
    town->addChild(make<Label>("36"))->dispose();
    town->addChild(make<Image>(textures[1]));
    freeReleased();
    EXPECT_EQ(stage->draw().changes(), seen);

    windows->setX(7);   // what holds the battle moves with it
    EXPECT_EQ(quads(), 1u);
    EXPECT_EQ(stage->drawing().quads()[0].corners[0].x, 7);
    battle->setAlpha(0.5f);
    EXPECT_EQ(quads(), 4u) << "it fades";
    EXPECT_EQ(stage->drawing().quads()[0].corners[0].x, 58) << "the house has moved meanwhile";
    battle->setAlpha(1);
    EXPECT_EQ(quads(), 1u);
    battle->dispose();
    EXPECT_EQ(quads(), 3u);
}

TEST_F(Trees, PlacesAndSizesHoldInAnySpace) {
    const auto rect = [](const Rect& r) {
        return std::vector{std::round(r.x), std::round(r.y), std::round(r.width), std::round(r.height)};
    };
    using Numbers = std::vector<float>;
    Display* window = stage->addChild(make<Display>());
    Display* box = window->addChild(make<Display>());
    window->moveTo(100, 50);
    box->moveTo(10, 10);
    box->addChild(make<Quad>(40, 20))->setAlpha(0);
    box->addChild(make<Quad>(10, 60))->setVisible(false);
    EXPECT_EQ(rect(box->bounds()), (Numbers{10, 10, 40, 60}));

    box->setScaleX(-1);   // mirrored, and so it stays
    box->setWidth(80);
    EXPECT_EQ(box->scaleX(), -2);
    EXPECT_EQ(rect(box->bounds(stage)), (Numbers{30, 60, 80, 60}));

    window->setRotation(std::numbers::pi_v<float> / 2);
    EXPECT_EQ(rect(box->bounds(stage)), (Numbers{30, -20, 60, 80}));
    const Point corner = stage->pointIn(box, {90, 60});
    EXPECT_EQ(rect({corner.x, corner.y, 0, 0}), (Numbers{0, 0, 0, 0}));

    window->setScale(0);   // a window that is about to open can be laid out
    EXPECT_EQ(rect(box->children()[0]->bounds(window)), (Numbers{-70, 10, 80, 20}));

    stage->setWindow(2020, 1280);   // twice as large, in the middle between two borders
    window->setScale(1);
    for (const auto& [pixel, own] : {std::pair{Point{250, 100}, Point{0, 0}}, {{250, 160}, {30, 0}}}) {
        const Point touch = window->fromWindow(pixel), shown = window->toWindow(own);
        EXPECT_EQ(rect({touch.x, touch.y, shown.x, shown.y}), (Numbers{own.x, own.y, pixel.x, pixel.y}));
    }

    const auto slices = make<NineSlice>(textures[0], Rect{2, 2, 4, 4});
    slices->setScale(2);
    slices->setWidth(100);
    EXPECT_EQ(slices->width(), 100);
    EXPECT_EQ(slices->scaleX(), 2);
}

TEST_F(Trees, ChildrenStandWhereTheyArePutAndAreFoundByName) {
    const auto box = make<Display>();
    const auto put = [&](const char* name, std::size_t index) {
        const auto child = make<Display>();
        child->name = name;
        return box->addChildAt(child, index);
    };
    const auto order = [&] {
        std::string names;
        for (const auto& child : box->children()) names += child->name;
        return names;
    };
    Display* const a = put("a", 0);
    Display* const c = put("c", 99);
    put("b", box->indexOf(c));
    EXPECT_EQ(order(), "abc");
    box->addChildAt(Ref<Display>(c), 0);
    box->addChild(a);
    EXPECT_EQ(order(), "cba");
    EXPECT_EQ(box->child("c"), c);
    EXPECT_EQ(box->child("d"), nullptr);
    EXPECT_THROW(a->addChild(box), std::logic_error);
}

TEST_F(Trees, WhatAnObjectTellsOfItselfChangesNeitherItsPictureNorItsTouches) {
    struct Modest : Quad {
        Modest() : Quad(50, 50, 0xff0000) {}
        float width() const override { return 1; }
        bool visible() const override { return false; }
    };
    Modest* const modest = stage->addChild(make<Modest>());
    EXPECT_EQ(modest->width(), 1);
    EXPECT_EQ(stage->under({40, 40}), modest);
    EXPECT_EQ(stage->draw().batches().size(), 1u);
    EXPECT_EQ(stage->width(), 50);
}

TEST_F(Trees, ALibraryClipIsMadeByItsNameAndKnowsItsFramesAndParts) {
    static const Library::Entry GATE{"gate", [] {
                                         const auto gate = make<LibraryClip>();
                                         for (const char* label : {"shut", "", "open"}) {
                                             Display* const bolt =
                                                 gate->addFrame(label)->addChild(make<Quad>(8.f, 8.f));
                                             bolt->name = "bolt";
                                         }
                                         return Ref<Object>(gate);
                                     }};
    EXPECT_FALSE(Library::make<LibraryClip>("no gate"));
    EXPECT_FALSE(Library::make<Image>("gate"));
    const Ref<LibraryClip> gate = Library::make<LibraryClip>("gate");
    ASSERT_TRUE(gate);
    EXPECT_NE(gate.get(), Library::make<LibraryClip>("gate").get());

    const auto ear = make<Ear>();
    gate->callAt("open", ear->call("opens"));
    ear->hear(gate, LibraryClip::END, "end");
    Quad* const bolt = gate->part<Quad>("bolt");
    ASSERT_TRUE(bolt);
    EXPECT_FALSE(gate->part<Image>("bolt"));
    gate->playOn(clock);
    clock->turn(Clock::STEP);
    EXPECT_EQ(gate->label() + ear->heard, "shut");
    EXPECT_NE(gate->part<Quad>("bolt"), bolt) << "that of another frame";
    clock->turn(Clock::STEP);
    EXPECT_EQ(gate->label() + " " + ear->heard, "open opens");
    clock->turn(Clock::STEP);
    EXPECT_EQ(gate->label() + " " + ear->heard, "shut opens end");
    gate->stop();
    clock->turn(1);
    EXPECT_EQ(gate->frame(), 0);
    EXPECT_FALSE(gate->setFrame("broken"));
    EXPECT_TRUE(gate->setFrame("open"));
    EXPECT_EQ(ear->heard, "opens end opens");
}

TEST_F(Trees, ATouchMeetsWhatIsOnTopAndTakesIt) {
    const auto add = [&](const char* name, float x) {
        Display* quad = stage->addChild(make<Quad>(20, 20));
        quad->name = name;
        quad->setX(x);
        return quad;
    };
    const auto ground = stage->addChild(make<Quad>(960, 640));
    ground->name = "ground";
    add("unseen", 0)->setAlpha(0);
    add("invisible", 20)->setVisible(false);
    add("untouchable", 40)->setTouchable(false);
    add("cut", 60)->setClip({0, 0, 10, 10});
    add("flat", 80)->setScaleY(0);
    add("turned", 120)->setRotation(std::numbers::pi_v<float> / 2);
    HoleMask* mask = stage->addChild(make<HoleMask>(960, 640));
    mask->name = "mask";
    mask->setHole({0, 0, 200, 100});

    const std::pair<Point, const char*> touches[] = {
        {{5, 5}, "unseen"},  {{25, 5}, "ground"},  {{45, 5}, "ground"},  {{65, 5}, "cut"},   {{75, 5}, "ground"},
        {{85, 0}, "ground"}, {{110, 5}, "turned"}, {{125, 5}, "ground"}, {{5, 105}, "mask"}, {{300, 5}, "mask"}};
    for (const auto& [point, name] : touches) EXPECT_EQ(stage->under(point)->name, name) << point.x << ", " << point.y;
    EXPECT_EQ(stage->under({-1, 5}), nullptr);
}

class Listener : public Object {
public:
    explicit Listener(FrameClip* clip) : clip(clip) {
        listen(clip, FrameClip::SHOWN, &Listener::shown);
        listen(clip, FrameClip::END, &Listener::end);
    }
    void shown(int frame) { heard += std::to_string(frame); }
    void end() {
        heard += "E";
        if (onEnd) onEnd();
    }
    FrameClip* const clip;
    std::string heard;
    std::function<void()> onEnd;
};

TEST_F(Trees, AClipReportsEveryFrameOnceAndItsEnd) {
    struct Case {
        const char* what;
        float rate;
        bool loop;
        int steps;
        std::string heard;
        std::function<void(FrameClip&, Clock&)> onEnd = {};
    };
    const Case cases[] = {
        {"looping", 24, true, 9, "123E0123E01"},
        {"once", 24, false, 9, "123E"},
        {"slow", 10, true, 24, "123E0123E012"},
        {"skipping", 60, false, 2, "123E"},
        {"played again at its end", 24, false, 6, "123E12",
         [](FrameClip& clip, Clock& clock) { clip.setFrame(0), clip.playOn(&clock); }},
        {"stopped at its end", 24, true, 9, "123E", [](FrameClip& clip, Clock&) { clip.stop(); }},
        {"faster from its end", 24, true, 6, "123E0123E0", [](FrameClip& clip, Clock&) { clip.rate = 48; }},
        {"one round, as it turns out", 24, true, 9, "123E", [](FrameClip& clip, Clock&) { clip.loop = false; }},
        {"ended at its end", 60, true, 9, "123E", [](FrameClip& clip, Clock&) { clip.dispose(); }},
    };
    for (const Case& now : cases) {
        const auto clip = make<FrameClip>(std::vector{textures[0], textures[1], textures[2], textures[3]}, now.loop);
        const auto listener = make<Listener>(clip);
        if (now.onEnd) listener->onEnd = [&] { now.onEnd(*clip, *clock); };
        clip->rate = now.rate;
        clip->playOn(clock);
        for (int step = 0; step < now.steps; ++step) clock->turn(Clock::STEP);
        EXPECT_EQ(listener->heard, now.heard) << now.what;
    }
}

}   // namespace
}   // namespace zenka
