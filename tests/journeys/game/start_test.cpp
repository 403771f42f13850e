#include "tests/journeys/game/package.h"

namespace zenka {

using Start = PackageJourney;

TEST_F(Start, ShowsTheGamesName) {
    start();
    EXPECT_TRUE(reach("星垣奇谭"));
    picture("title");
}

} // namespace zenka
