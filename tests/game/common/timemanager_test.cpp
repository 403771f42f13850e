#include "game/common/timemanager.h"
#include "tests/support/game.h"

namespace zenka {

class Countdown : public Object {
public:
    Countdown(TimeManager* times, int left) : left(left), times_(times) {
        times->addSecFun(bind(&Countdown::tick));
        times->addSecFun(bind(&Countdown::tick));
    }
    int left;

private:
    void tick() {
        if (--left == 0) times_->deleteSecFun(bind(&Countdown::tick));
    }

    TimeManager* const times_;
};

TEST_F(Game, CountdownsTickOnceASecondAndMayTakeThemselvesOff) {
    root->map<TimeManager>();
    TimeManager* const manager = root->get<TimeManager>();
    const auto first = make<Countdown>(manager, 1), second = make<Countdown>(manager, 5);

    wait(2);
    EXPECT_EQ(first->left, 0);
    EXPECT_EQ(second->left, 3) << "it is called although the one before it has gone";

    second->dispose();
    wait(1);
    EXPECT_EQ(second->left, 3);
}

TEST_F(Game, SecondsInWhichTheDeviceSleptAreMadeUpForAtOnce) {
    root->map<TimeManager>();
    const auto countdown = make<Countdown>(root->get<TimeManager>(), 3600);
    wait(10);
    turn(3000);
    EXPECT_EQ(countdown->left, 590) << "before any answer can come that knows of the sleep";
    turn(7 * 24 * 3600);
    EXPECT_EQ(countdown->left, 0);

    const auto next = make<Countdown>(root->get<TimeManager>(), 3600);
    wait(1);
    EXPECT_EQ(next->left, 3599) << "nothing of the sleep is left for those who come later";
}

}   // namespace zenka
