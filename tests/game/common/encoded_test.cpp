#include "game/common/encoded.h"

#include <gtest/gtest.h>

namespace zenka {

TEST(Encoded, ANumberComesBackAndCannotBeSeen) {
    for (const double number : {0.0, 7.0, -100.0, 2.5, 1234567890123.0}) {
        const std::string text = enCodeNumber(number);
        EXPECT_EQ(deCodeNumber(text), number);
        EXPECT_EQ(text.find_first_of("-."), text.npos);
    }

    Encoded<int> gold;
    EXPECT_EQ(gold, 0);
    gold = gold - 5;
    EXPECT_EQ(gold, -5);
}

}   // namespace zenka
