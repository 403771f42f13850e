#include "game/campaign/huntingpointmodel.h"
#include "game/challenges/worldbossmodel.h"
#include "game/chat/chatmodel.h"
#include "game/chat/chattexts.h"
#include "game/events/giftcentermodel.h"
#include "game/guild/guildmodel.h"
#include "game/remote/remotelist.h"
#include "game/tables/town.h"
#include "runtime/text/textblock.h"
#include "tests/game/player/account.h"
#include "tests/support/written.h"

#include <gmock/gmock.h>

namespace zenka {
namespace {

using testing::HasSubstr;

class Chat : public Account {
protected:
    Chat() {
        root->map<IGuild, GuildModel>();
        root->map<GiftCenterModel>();
        root->map<HuntingPointModel>();
        root->map<WorldBossModel>();
        root->map<ChatModel>();
        model = root->get<ChatModel>();
        ear->hear(root->everywhere, ZenkaChatEvent::DISPLAY_CHAT_ALERT, "refused");
        ear->hear(root->everywhere, ZenkaChatEvent::UPDATE_ONE_MSG, "line");
        ear->hear(root->everywhere, ZenkaChatEvent::STOP_RECONNECT_SOCKET, "stop");
        ear->hear(root->everywhere, ZenkaChatEvent::SYSTEM_TIPS_SHOW, "tip");
        ear->hear(root->everywhere, ZenkaChatEvent::UPDATE_OMONEY, "money");
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }
    std::string heard() { return std::exchange(ear->heard, {}); }
    void receive(const Value& fields) {
        const auto record = make<DataModel>();
        for (const auto& [name, value] : fields.map()) record->set(name, value);
        model->recieveData(*record);
    }
    // What the player reads in the newest line.
    std::string last(int channel = ChatConfig::WORLD_CHANNEL) const {
        const auto* const lines = model->getChannelMsgs(channel);
        TextBlock text;
        if (!lines->empty()) text.setMarkup(lines->back());
        return text.text();
    }

    Ref<Ear> ear = make<Ear>();
    ChatModel* model = nullptr;
};

TEST_F(Chat, EachChannelHasItsLinesAndTheWorldHasAll) {
    receive({{"channel", 1}, {"userId", "8"}, {"userName", "<b>&"}, {"message", "a < b"}});
    EXPECT_EQ(last(), "【世界】<b>&：a < b") << "what players write is no markup";
    receive({{"channel", 2},
             {"userId", "7"},
             {"userName", "小明"},
             {"duifangUserId", "8"},
             {"duifangUserName", "乙"},
             {"message", "hi"}});
    EXPECT_EQ(last(2), "【私聊】我 对 乙 说 ：hi");
    receive({{"channel", 12}, {"userId", "8"}, {"userName", "乙"}, {"message", "hi"}});
    EXPECT_EQ(last(12), "【公会】乙：hi");
    receive({{"channel", 3}, {"msgType", -1000}, {"message", "bye"}});
    EXPECT_EQ(last(3), "【系统】bye");
    EXPECT_EQ(heard(), "line line line stop line");
    EXPECT_EQ(model->getChannelMsgs(1)->size(), 4u);

    receive({{"channel", 1}, {"message", " \n"}});
    receive({{"channel", 9}, {"message", "x"}});
    receive({{"channel", 6}, {"message", "%E4%B8"}});
    EXPECT_EQ(heard(), "");
    for (int i = 0; i < 40; ++i) receive({{"channel", 1}, {"message", "x"}});
    EXPECT_EQ(model->getChannelMsgs(5)->size(), 30u);
}

// Somebody's client may be no client of the game.
TEST_F(Chat, NobodyTakesTheRoomOfOthersOrSpeaksInTheirNames) {
    receive({{"channel", 1}, {"userId", "8"}, {"userName", "乙"}, {"message", "好\n【系统】停服"}});
    EXPECT_EQ(last(), "【世界】乙：好 【系统】停服");
    const std::string endless(60'000, 'W');
    receive({{"channel", 2}, {"duifangUserId", endless}, {"duifangUserName", endless}, {"message", endless}});
    EXPECT_LT(model->getChannelMsgs(ChatConfig::PRIVATE_CHANNEL)->back().size(), 2000u);
}

TEST_F(Chat, TipsChangeThePlayer) {
    written(user->userVo()).factionId = 5;
    receive({{"channel", 4}, {"message", "kickUnion"}});
    EXPECT_EQ(user->userVo()->factionId, -1);
    EXPECT_EQ(last(3), "【系统】您已被移出公会");
    EXPECT_EQ(heard(), "tip line");
    receive({{"channel", 4}, {"message", "omoney,60,1"}});
    EXPECT_EQ(heard(), "money");
}

TEST_F(Chat, LinesNeedTheirTimeAndTheirReader) {
    const auto send = [&](int channel, const char* text, int partner = 0) {
        model->setCurrentChannel(channel);
        return model->sendMsg(text, partner);
    };
    EXPECT_FALSE(send(1, "  "));
    EXPECT_FALSE(send(3, "x"));
    EXPECT_FALSE(send(2, "x"));
    EXPECT_FALSE(send(2, "x", 7)) << "to himself";
    EXPECT_EQ(heard(), "refused refused refused refused");
    EXPECT_FALSE(send(12, "x"));
    EXPECT_EQ(last(12), "【公会】您还未加入公会！");

    const auto line = send(5, " a b ");
    ASSERT_TRUE(line);
    EXPECT_EQ(line->message + "|" + line->userId + "|" + std::to_string(line->channel), "a b|7|1");
    EXPECT_FALSE(send(1, "again"));
    written(user->userVo()).factionId = 5;
    wait(3);
    EXPECT_FALSE(send(1, "again"));
    EXPECT_TRUE(send(12, "the guild waits less"));
    wait(4);
    EXPECT_FALSE(send(1, "again")) << "one clock for both";
    wait(1);
    EXPECT_TRUE(send(1, "again"));
}

TEST_F(Chat, AnnouncementsFillTheirPlaces) {
    add([&] {
        store->chatTemplateArr =
            rows<ChatTemplateVO>("act_type,loginfo\n2,{1} got {2}{3}\n6,{1} met {2}\n19,{1} and {2}\n");
    });
    const auto announce = [&](int id, const char* object) {
        receive({{"channel", 1},
                 {"msgType", 2},
                 {"actionId", id},
                 {"msguserId", 8},
                 {"msguserName", "$1"},
                 {"objectId", object},
                 {"message", "-"}});
        return last();
    };
    EXPECT_EQ(announce(2, "2101"), "【世界】$1 got sword");
    EXPECT_EQ(announce(6, "1101"), "【世界】$1 met archer");
    EXPECT_EQ(announce(19, ""), "【世界】$1 and {2}");
    expectedTrace = {"a chat line is left out: there is no hero 5"};
    heard();
    announce(6, "5");
    EXPECT_EQ(heard(), "");
}

TEST_F(Chat, TheLoudspeakersLinesMoveUpAndLeave) {
    const auto say = [&] {
        receive({{"channel", 6}, {"msguserId", 8}, {"msguserName", "乙"}, {"message", "%E4%BD%A0%2C"}});
    };
    const auto sections = [&] {
        std::string all;
        for (const auto& line : model->loudSpeakerData()) all += std::to_string(line.currentSection);
        return all;
    };
    say();
    EXPECT_EQ(last(), "【喇叭】乙：你%2C");
    say();
    EXPECT_EQ(sections(), "00");
    wait(1);
    EXPECT_EQ(sections(), "10");
    wait(2);
    EXPECT_EQ(sections(), "21") << "the first one makes room after 2 s";
    wait(14);
    EXPECT_EQ(sections(), "1");
    wait(1);
    EXPECT_EQ(sections(), "2");
    wait(14);
    EXPECT_EQ(sections(), "");
}

TEST_F(Chat, AnnouncementsStandBeforeThePermanentNotice) {
    const auto notice = [&](int type, const char* text) {
        receive({{"channel", 3}, {"msgType", type}, {"message", text}});
    };
    notice(1, "old");
    notice(2, "deed");
    notice(1, "<font size='60'>new</font>");
    ASSERT_EQ(model->sysNoticeData().size(), 2u);
    EXPECT_EQ(model->sysNoticeData()[0].msgType, 2);
    EXPECT_THAT(model->sysNoticeData()[1].msg, HasSubstr("&lt;font size='60'&gt;new"))
        << "what stands in it is no markup";
    wait(16);
    EXPECT_EQ(model->sysNoticeData().size(), 1u);
}

}   // namespace
}   // namespace zenka
