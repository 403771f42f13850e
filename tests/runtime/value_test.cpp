// Numbers, texts and what they become; lists and maps that several hold.
#include "runtime/base/value.h"

#include <bit>
#include <cmath>
#include <gtest/gtest.h>
#include <random>

namespace zenka {
namespace {

TEST(Values, ANumberAndItsTextAreTheSame) {
    const std::pair<double, const char*> cases[] = {
        {0, "0"},
        {-7, "-7"},
        {100000, "100000"},
        {2110100, "2110100"},
        {0.1, "0.1"},
        {1e-6, "0.000001"},
        {1e20, "100000000000000000000"},
        {1e21, "1e+21"},
        {1.5e-7, "1.5e-7"},
        {-6.76e101, "-6.76e+101"},
        {9007199254740993.0, "9007199254740992"},
    };
    for (const auto& [number, text] : cases) {
        EXPECT_EQ(Value(number).asText(), text);
        EXPECT_EQ(Value(text).asNumber(), number);
        EXPECT_EQ(Value(text), number);
    }

    std::mt19937_64 bits(7);
    for (int i = 0; i < 100000; ++i) {
        const auto number = std::bit_cast<double>(bits());
        if (!std::isfinite(number)) continue;
        EXPECT_EQ(readNumber(numberText(number)), number);
    }
}

TEST(Values, WholeNumbersAreCutAndWrapped) {
    struct {
        Value value;
        std::int32_t whole;
        std::uint32_t without;
    } cases[] = {
        {7.9, 7, 7},
        {"-7.9", -7, 4294967289},
        {-0.5, 0, 0},
        {2147483648.0, -2147483648, 2147483648},
        {"4294967303.9", 7, 7},
        {-1e300, 0, 0},
        {"1e999", 0, 0},
        {std::nan(""), 0, 0},
        {"12a", 0, 0},
        {{}, 0, 0},
    };
    for (const auto& [value, whole, without] : cases) {
        EXPECT_EQ(value.asInt(), whole) << value.asText();
        EXPECT_EQ(value.asUnsigned(), without) << value.asText();
    }
}

// A loop over the list of a value that nobody keeps would walk through freed memory, so it does not compile.
template <class V>
concept Listable = requires(V value) {
    std::forward<V>(value).list();
};
static_assert(Listable<const Value&> && !Listable<Value>);

TEST(Values, WhoeverWritesIntoAMapChangesItForAllWhoHaveIt) {
    const Value reply({{"gold", 5}, {"user", Value({{"id", "7"}})}, {"gold", 6}, {"empty", {}}});
    const Value travelling = reply;
    reply["user"].set("isUpgrade", true);
    reply.remove("gold");

    EXPECT_TRUE(travelling["user"]["isUpgrade"].asFlag());
    EXPECT_EQ(travelling.map().size(), 2);
    EXPECT_TRUE(travelling.find("empty"));   // there, but nothing
    EXPECT_FALSE(travelling["empty"].has());
    EXPECT_THROW(travelling["lost"].set("id", 1), std::logic_error);
}

}   // namespace
}   // namespace zenka
