// A press on a stage becomes a click or a drag, and the highest offer gets it.
#include "game/battle/frame/mouseeventmanager.h"
#include "tests/game/battle/core/battlefield.h"

namespace zenka::battle {
namespace {

struct Offer {
    char who;
    int click, drag;   // priorities; 0: he offers nothing of that kind
};

struct Press {
    const char* what;
    std::vector<Offer> offers;
    int frames;
    std::string heard;   // who got the click, or the drag: begin, move, end
};

class Fingers : public Object {
public:
    // A priority of 0 is never passed on, so the manager sees only real offers. The name is bound
    // into each text, which lets one listener tell all the offers apart.
    void offer(const Offer& offer) {
        const std::string who(1, offer.who);
        if (offer.click) MouseEventManager::addClickFunc(bind(&Fingers::note, who + " clicked "), offer.click);
        if (offer.drag)
            MouseEventManager::addDragFunc(bind(&Fingers::note, who + " began "), bind(&Fingers::note, who + " moved "),
                                           bind(&Fingers::note, who + " ended "), offer.drag);
    }
    void note(const std::string& text) { heard += text; }
    void onNobody() { heard += "the stage clicked "; }
    // This event is heard like the offers' callbacks, so a click that nobody wanted lands in the
    // same string.
    void hear(Stage* stage) { listen(stage, MouseEventManager::MOUSECLICKONSTAGE, &Fingers::onNobody); }
    std::string heard;
};

class Pressing : public Battlefield {
protected:
    void touch(Touch::Phase phase) { stage->raise(Touch::EVENT, Touch{.phase = phase, .stage = stage}); }
    // The manager closes first, while the listener its callbacks point to and the stage it was
    // opened on still exist.
    void TearDown() override {
        MouseEventManager::close();
        fingers = nullptr;
        Battlefield::TearDown();
    }
    Ref<Fingers> fingers = make<Fingers>();
};

}   // namespace

TEST_F(Pressing, AHeldPressIsADragAndTheHighestOfferGetsIt) {
    MouseEventManager::open(stage);
    fingers->hear(stage);
    // Three frames still make a click and five make a drag. A held press that finds no drag offer
    // stays silent: it falls back neither to the click offer nor to the stage. In the row with
    // three offers, the drag priority of 9 does not help c, because the press is short and only
    // the click priorities 1, 3 and 2 are compared.
    const Press presses[] = {
        {"nobody offers", {}, 2, "the stage clicked "},
        {"a short one", {{'a', 2, 3}}, 3, "a clicked "},
        {"a held one", {{'a', 2, 3}}, 5, "a began a moved a ended "},
        {"held, and only a click is offered", {{'a', 1, 0}}, 6, ""},
        {"the first of equals stays", {{'a', 1, 0}, {'b', 1, 0}}, 1, "a clicked "},
        {"a higher one wins", {{'a', 1, 1}, {'b', 3, 2}, {'c', 2, 9}}, 1, "b clicked "},
        {"a lock holds", {{'a', 1, 0}, {'b', MouseEventManager::LOCKS, 0}, {'c', 100, 0}}, 1, "b clicked "},
        {"nothing is left of the last press", {}, 5, ""}};
    // One manager serves all the rows, so offers that outlived their press would show up in the
    // next row's text.
    for (const Press& press : presses) {
        for (const Offer& offer : press.offers) fingers->offer(offer);
        touch(Touch::Phase::BEGAN);
        frames(press.frames);
        // Moving alone does not make a drag: the short presses move too and still end as clicks.
        touch(Touch::Phase::MOVED);
        touch(Touch::Phase::ENDED);
        // One more frame runs before the words are read, so anything put off until then still
        // counts for this press.
        frames();
        EXPECT_EQ(std::exchange(fingers->heard, {}), press.heard) << press.what;
    }
}

TEST_F(Pressing, WhileItIsDisabledAPressStandsStill) {
    MouseEventManager::open(stage);
    fingers->offer({'a', 1, 1});
    touch(Touch::Phase::BEGAN);
    frames(3);
    MouseEventManager::getInstance()->disabled = true;
    // These nine frames would be ample for a drag, but they do not count. The three before and the
    // two after add up to the five that begin one.
    frames(9);
    EXPECT_EQ(fingers->heard, "");
    MouseEventManager::getInstance()->disabled = false;
    frames(2);
    EXPECT_EQ(fingers->heard, "a began ");
}

}   // namespace zenka::battle
