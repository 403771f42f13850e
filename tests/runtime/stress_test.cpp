// Everything at once: objects are added, moved, released and disposed in the middle of each other's events.
// The sanitizers watch the memory; the test watches that nothing dead hears and no mediator is lost or left over.
#include "tests/support/scene.h"

#include <random>

namespace zenka {
namespace {

constexpr EventName<int&> STIR{"stir"};

class Leaf;
struct World {
    std::mt19937 chance;
    Ref<Stage> stage;
    Ref<Context> root;
    Ref<Clock> clock;
    Ref<Context> guest;            // a second module on the same stage, which comes and goes
    std::vector<Ref<Leaf>> kept;   // some are on stage, some only here
    int deeds = 0;                 // left in this step; each one may cause many others
    int mediators = 0;
    int heard = 0;

    int pick(std::size_t count) { return static_cast<int>(chance() % count); }
    Leaf* any() { return kept.empty() ? nullptr : kept[static_cast<std::size_t>(pick(kept.size()))].get(); }
    void stir();
};
World* world;

class Leaf : public Display {
public:
    Leaf() {
        listen(this, ADDED, &Leaf::added);
        listen(this, REMOVED, &Leaf::hear);
        listen(this, STIR, &Leaf::hearStir);
    }
    void listenTo(Object* source) {
        listen(source, STIR, &Leaf::hearStir, {.priority = world->pick(3), .once = world->pick(4) == 0});
    }
    void stopListening(Object* source) { unlisten(source, STIR, &Leaf::hearStir); }
    void startClocks() {
        listen(world->clock, Clock::FRAME, &Leaf::hear);
        world->clock->every(0.1, bind(&Leaf::hear));
        world->clock->after(0.1, bind(&Leaf::hear));
    }

private:
    void hearStir(int& count) {
        ++count;
        hear();
    }
    void added() {
        EXPECT_NE(visit(), 0u);
        hear();
    }
    void hear() {
        EXPECT_FALSE(disposed());
        ++world->heard;
        world->stir();
    }
    void onDispose() override { world->stir(); }
};

class LeafMediator : public Mediator<Leaf> {
public:
    LeafMediator() {
        ++world->mediators;
        listen(view, STIR, &LeafMediator::hear);
        world->stir();
    }
    ~LeafMediator() override { EXPECT_TRUE(disposed()); }

private:
    void hear() { world->stir(); }
    void onDispose() override { --world->mediators; }
};

void World::stir() {
    if (deeds <= 0) return;
    --deeds;
    Leaf* const one = any();
    Leaf* const other = any();
    int count = 0;
    switch (pick(15)) {
    case 0:
    case 1: kept.push_back(make<Leaf>()); break;
    case 2:
    case 3:
        if (one) stage->addChild(one);
        break;
    case 4:
    case 5:
        if (one && !other->isWithin(one)) other->addChildAt(Ref<Leaf>(one), static_cast<std::size_t>(pick(3)));
        break;
    case 6:
        if (one) one->removeFromParent();
        break;
    case 7:
        if (one) one->dispose();
        break;
    case 8:
    case 9:
        if (one) kept.erase(kept.begin() + pick(kept.size()));
        break;
    case 10:
        if (one) one->listenTo(pick(2) ? static_cast<Object*>(other) : root->here.get());
        break;
    case 11:
        if (one) one->stopListening(pick(2) ? static_cast<Object*>(other) : root->here.get());
        break;
    case 12:
        if (one) one->raiseUp(STIR, count);
        break;
    case 13: root->here->raise(STIR, count); break;
    case 14:
        if (one) one->startClocks();
        break;
    }
    if (pick(200) == 0) {
        if (guest) guest->dispose();
        guest = make<Context>(stage.get(), root.get());
        guest->mediate<LeafMediator>();
    }
    freeReleased();   // must do nothing in the middle of an event
}

int leavesUnder(const Display& top) {
    int count = dynamic_cast<const Leaf*>(&top) ? 1 : 0;
    for (const auto& child : top.children()) count += leavesUnder(*child);
    return count;
}

class Stress : public Scene {};

TEST_F(Stress, NothingDeadHearsAndEveryViewHasItsMediators) {
    int heard = 0;
    for (unsigned seed = 1; seed <= 40; ++seed) {
        World now{std::mt19937(seed), stage, root, clock, nullptr, {}};
        world = &now;
        if (seed == 1) root->mediate<LeafMediator>();

        for (int step = 0; step < 300; ++step) {
            now.deeds = 50;
            now.stir();
            clock->turn(1.0 / 24);
        }
        heard += now.heard;

        // With the second module gone, there is one mediator for every leaf on stage.
        now.deeds = 0;
        if (now.guest) now.guest->dispose();
        EXPECT_EQ(now.mediators, leavesUnder(*stage)) << "seed " << seed;

        now.kept.clear();
        stage->removeChildren();
        clock->turn(1);
        EXPECT_EQ(now.mediators, 0) << "seed " << seed;
        now.guest = nullptr;
        freeReleased();
    }
    EXPECT_GT(heard, 100'000);
}

}   // namespace
}   // namespace zenka
