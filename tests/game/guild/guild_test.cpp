// How long ago something was, and which button a member sees on another.
#include "game/guild/datetime.h"
#include "game/guild/partnerview.h"
#include "tests/game/ui/uiscene.h"

#include <gtest/gtest.h>

namespace zenka {
namespace {

TEST(TimeAgo, IsToldInAFewWords) {
    constexpr std::uint32_t MINUTE = 60, HOUR = 3600, DAY = 24 * HOUR, NOW = 1'600'000'000;
    const std::pair<std::uint32_t, const char*> cases[] = {
        {0, "1分钟前"},     {29 * MINUTE + 59, "29分钟前"}, {30 * MINUTE, "半小时前"},
        {HOUR, "1小时前"},  {DAY - 1, "23小时前"},          {2 * DAY - 1, "昨天"},
        {2 * DAY, "2天前"}, {31 * DAY - 1, "30天前"},       {31 * DAY, "1月前"}};
    for (const auto& [ago, text] : cases) EXPECT_EQ(DateTime::formatFromSecond(NOW - ago, NOW), text) << ago;
    EXPECT_EQ(DateTime::formatFromSecond(NOW + 10, NOW), "1分钟前") << "clocks differ";
    EXPECT_EQ(DateTime::formatFromSecond2(59), "00:59");
    EXPECT_EQ(DateTime::formatFromSecond2(100 * HOUR), "100:00:00");
}

// Whose buttons are there depends on the viewer; which of them work, on the member.
TEST_F(UiScene, RankAgainstRankDecidesWhatCanBeDoneWithAMember) {
    cache("new_conference_gpu", {{"addFriendBtn", 160, 60, 4},
                                 {"resUpBtn", 160, 60, 4},
                                 {"resDownBtn", 160, 60, 4},
                                 {"resGooutBtn", 160, 60, 4}});
    constexpr const char* CASES[4][4] = {// F friend, U up, D down, K kick; small letters: there, but off
                                         {"FUDK", "FuDK", "FUDK", "FUdK"},
                                         {"FK", "FK", "FK", "FK"},
                                         {"F", "F", "F", "F"},
                                         {"F", "F", "F", "F"}};
    for (int viewer = 1; viewer <= 4; ++viewer)
        for (int target = 1; target <= 4; ++target) {
            const auto member = make<GuildMemberVO>();
            member->setPosition(target);
            const auto window = make<PopupView>(member.get());
            window->setShowType(viewer);
            std::string seen;
            const std::pair<GpuReelButton*, char> buttons[] = {
                {window->addFriendBtn, 'F'}, {window->upBtn, 'U'}, {window->downBtn, 'D'}, {window->gooutBtn, 'K'}};
            for (const auto& [button, letter] : buttons)
                if (button->visible()) seen += button->enabled() ? letter : static_cast<char>(letter + 'a' - 'A');
            EXPECT_EQ(seen, CASES[viewer - 1][target - 1]) << viewer << " looks at " << target;
            window->dispose();
        }
}

}   // namespace
}   // namespace zenka
