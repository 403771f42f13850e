// What the server tells one player, on the screen.
#include "game/challenges/worldbossmodel.h"
#include "game/chat/bubbletips.h"
#include "game/common/chatevents.h"
#include "game/common/timemanager.h"
#include "game/fishing/fishingmodel.h"
#include "game/guild/guildmodel.h"
#include "game/masters/mastermodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/staticinfomanager.h"
#include "tests/game/ui/windowscene.h"

namespace zenka {
namespace {

class Tips : public WindowScene {
protected:
    Tips() {
        context->map<FishingModel>();
        context->map<ItemConusmerModel>();
        context->map<IGuild, GuildModel>();
        context->map<MasterModel>();
        context->map<WorldBossModel>();
        context->mediate<BubbleTipsViewMediator>();
        context->mediate<ChatWorldBossTipsViewMediator>();
    }
    void TearDown() override {
        StaticInfoManager::close();
        WindowScene::TearDown();
    }
};

TEST_F(Tips, ASealedDemonPaysWithoutABoard) {
    auto* const board = root->addChild(make<BubbleTipsView>());
    const UserVo& user = *context->get<UserModel>()->userVo();
    context->everywhere->raise(ZenkaChatEvent::SYSTEM_TIPS_SHOW, "sealDemon,30,5,0,0,0,0");
    context->everywhere->raise(ZenkaChatEvent::SYSTEM_TIPS_SHOW, "sealDemon,0");
    EXPECT_EQ(user.userFame, 30);
    EXPECT_EQ(user.factionContribution, 5u);
    EXPECT_FALSE(board->ui);
}

TEST_F(Tips, TheWorldBossComesAndGoesWithHisHour) {
    auto* const tip = root->addChild(make<ChatWorldBossTipsView>());
    context->everywhere->raise(ZenkaChatEvent::WORLD_BOSS_IS_READY, {{"bossName", "大魔王"}, {"activityId", 3}});
    wait(0.6);
    EXPECT_EQ(tip->alpha(), 1);
    EXPECT_EQ(tip->ui->_Name->text(), "大魔王");
    context->everywhere->raise(WorldBossBattleEvent::Use_Doll_Success_Data_Back, 3);
    wait(0.6);
    EXPECT_TRUE(tip->visible()) << "he is still there, and can be fought again";
    EXPECT_EQ(tip->alpha(), 0);
    context->everywhere->raise(ZenkaChatEvent::WORLD_BOSS_IS_READY, {{"bossEnd", 1}});
    wait(0.6);
    EXPECT_FALSE(tip->visible());
}

}   // namespace
}   // namespace zenka
