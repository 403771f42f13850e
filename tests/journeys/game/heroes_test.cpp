// An evening in the hero hall: who comes along, what he wears, how he grows.
#include "game/common/wiringhelper.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class HeroHall : public PackageJourney {
protected:
    using PackageJourney::PackageJourney;

    void enter() {
        startFromChannel();
        tap("EnterButton");
        ASSERT_TRUE(reach("newBtn_btnDeploy", 300));
        tap("newBtn_btnDeploy");
        ASSERT_TRUE(reach("heroUpdateButton"));
        wait(1.5);
    }
};

TEST_F(HeroHall, Look) {
    enter();
    picture("heroes");
    drag("place7", {0, 150}, 1);
    wait(1);
    tap("place7");
    wait(1);
    picture("picker");
    tap("芸娘");
    wait(1);
    picture("picked");
    tap("heroUpdateButton");
    wait(2);
    picture("pills");
    tap("useingButton");
    wait(0.3);
    picture("pill");
    wait(2);
    pressKey(0);
}

TEST_F(HeroHall, Look2) {
    enter();
    tap("resDetailBtn");
    wait(2);
    picture("detail");
    tap("btnHeroUpstar");
    wait(2);
    picture("star");
}

} // namespace zenka
