// A new player's first hour, from the account to the fifth stage, with taps alone: he follows the finger.
#include "game/campaign/huntinggroundmodel.h"
#include "game/common/wiringhelper.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class FirstHour : public PackageJourney {
protected:
    FirstHour() { setSettled(false); }

    void begin() {
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
    }
};

TEST_F(FirstHour, ANewPlayerMakesHisCharacterAndFightsInADream) {
    begin();
    ASSERT_TRUE(reach("Enter_Game_Btn", 300));
    wait(1.5);
    picture("form");
    tap("male");
    wait(1);
    picture("he");
    write("txtName", "灯");
    tap("Enter_Game_Btn");
    ASSERT_TRUE(reach("名字过短"));
    write("txtName", "小满");
    tap("Enter_Game_Btn");
    ASSERT_TRUE(reach("AsideMovie"));
    wait(8);
    picture("narrator");
    for (int i = 0; i < 12; ++i) {
        wait(5);
        picture("battle" + std::to_string(i));
    }
}

}   // namespace zenka
