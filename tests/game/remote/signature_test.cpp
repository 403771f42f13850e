#include "game/remote/sex.h"
#include "runtime/device/settings.h"

#include <gtest/gtest.h>

namespace zenka {

TEST(Signature, IsWhatTheServerWorksOut) {
    readSettings(ASSETS "/");
    changeSetting("signingKey", "k3y!\"~zZ");
    changeSetting("digestAlphabet", "fedcba9876543210");
    changeSetting("spliceOffset", 5);
    changeSetting("spliceStep", 7);
    const struct {
        const char* text;
        double token;
        const char* digest;
    } cases[] = {
        {"{\"userId\":7}", 0, "b30315958450965d5704cc8ef0682f8a"},
        {"{\"userId\":7}", 40, "4a8ddb5063bcd51606c0a851015346f1"},
        {"{}", 40, "81bf3041cc5f34001e9d29b5d4df2f77"},   // shorter than the place
        {"{\"name\":\"星垣😀\"}", 0, "1d0e8122eb0b9c347cd9feacc9c72d7b"},
        {"{\"name\":\"星垣😀奇谭\"}", 1600000012, "953756ba516cdc5f8d05b4283dfe4339"},
        {"{\"a\":\"😀\"}", 9, "9b57b9ddf36cd74f5aab8635ba6d954b"},   // in the middle of a character
    };
    for (const auto& [text, token, digest] : cases) EXPECT_EQ(Sex::hash(text, token), digest) << text << token;
}

}   // namespace zenka
