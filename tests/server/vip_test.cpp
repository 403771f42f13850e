// The rewards of the VIP grades, from the window's model to the server and back.
#include "game/vip/vipmodel.h"
#include "server/refusal.h"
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

// The windows offer it to nobody else either.
TEST_F(Playing, WhatAVipGradeOpensIsRefusedBelowIt) {
    const Value stage{{"pointId", 30001}, {"pveType", 4}, {"battleType", 0}};
    const struct {
        const char* what;
        std::string_view command;
        Value asked;
        int grade;   // that opens it
    } cases[] = {{"training with stones",
                  RemoteList::SYS_STARLIGHT_ADVANCE_TRAIN,
                  {{"userBuildingId", 9}, {"userHeroId", heroes->getMainHeroVo()->userHeroId}},
                  1},
                 {"more attempts at a hero stage", RemoteList::HERO_BUY_NUMBER, stage, 1},
                 {"sweeping a hero stage", RemoteList::HERO_SAODANG, stage, 2}};
    local->player([](Player& player) {
        player.part("heroStages").set("frontier", 30002);
        player.give(1120153, 5);
    });
    for (const auto& [what, command, asked, grade] : cases)
        for (const int own : {grade - 1, grade}) {
            local->player([&](Player& player) { player.info().set("vipName", "VIP" + std::to_string(own)); });
            EXPECT_EQ(call(command, asked)["f"].asInt(), own < grade ? int{server::VIP_TOO_LOW} : 0)
                << what << ", VIP" << own;
        }
}

}   // namespace
}   // namespace zenka
