// The rewards of the VIP grades, from the window's model to the server and back.
#include "game/vip/vipmodel.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

TEST_F(Playing, VipRewardsAreClaimedOnceAndInOrder) {
    root->map<VipModel>();
    auto* const model = root->get<VipModel>();
    ear->hear(root->everywhere, VipEvent::VIP_GET_REWARD_SUCCESS, "got");
    local->player([](Player& player) { player.info().set("vipName", "VIP2"); });
    const struct {
        int grade;
        const char* heard;
        int claimed;
    } claims[] = {{2, "refused", 0}, {1, "got", 1}, {1, "refused", 1}, {2, "got", 2}, {3, "refused", 2}};
    for (const auto& [grade, heard, claimed] : claims) {
        model->getVipReward(grade);
        EXPECT_EQ(answered(), heard) << grade;
        EXPECT_EQ(user->userVo()->vipReward, claimed);
    }
    expectSameBalance();
}

}   // namespace
}   // namespace zenka
