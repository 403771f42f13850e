// An evening in the hero hall: who comes along, what he wears, how he grows.
#include "game/common/wiringhelper.h"
#include "game/heroes/newformationview.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/ui/featurewindows.h"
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
    tap("半壶先生");
    wait(1);
    picture("picked");
    tap("heroUpdateButton");
    wait(2);
    picture("pills");
    tap("useingButton");
    wait(0.3);
    picture("pill");
}

TEST_F(HeroHall, Pool) {
    startFromChannel();
    tap("EnterButton");
    ASSERT_TRUE(reach("newBtn_btnDeploy", 300));
    wait(1);
    FeatureWindows::getInstance()->open<NewFormationView>({4});
    ASSERT_TRUE(reach("btnBaseTrain"));
    wait(2);
    picture("pool");
    tap("btnBaseTrain");
    wait(0.4);
    picture("trained");
    tap("ball1");
    wait(1);
    tap("btnAdvanceTrain");
    wait(1);
    picture("advance");
}

TEST_F(HeroHall, Medals) {
    enter();
    NewFormationView* view = nullptr;
    const std::function<void(Display*)> look = [&](Display* at) {
        if (auto* one = dynamic_cast<NewFormationView*>(at)) view = one;
        for (const auto& child : at->children()) look(child);
    };
    look(SYS::STAGE);
    view->showHeroMedalView();
    wait(1);
    picture("medals");
    tap("medal3");
    wait(1.5);
    picture("medal");
    tap("btnActivate");
    wait(0.6);
    picture("lit");
    wait(3);
    picture("after");
}

TEST_F(HeroHall, Look3) {
    enter();
    tap("place7");
    wait(1);
    tap("slot1");
    wait(1);
    picture("slot1");
    tap("slot6");
    wait(1);
    picture("slot6");
}

TEST_F(HeroHall, Look2) {
    enter();
    tap("resDetailBtn");
    wait(2);
    picture("detail");
    tap("btnHeroUpstar");
    wait(2);
    picture("star");
    drag("英雄描述", {0, -800});
}

} // namespace zenka
