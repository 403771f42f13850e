// Neighbours become friends, talk, share their soup, and part.
#include "game/friends/friendsuggestview.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/keyboard.h"
#include "server/command.h"
#include "server/friends.h"
#include "tests/journeys/game/package.h"

namespace zenka {
namespace {

class FriendsOfATown : public PackageJourney {
protected:
    void confirm(std::string_view question) {
        ASSERT_TRUE(reach(question));
        wait(0.5);
        tap("btnOk");
    }
};

TEST_F(FriendsOfATown, AreFoundByNameAndAmongTheSuggestionsTalkGiveAndPart) {
    comeHome();
    tap("newBtn_btnFriend");
    ASSERT_TRUE(reach("ResAddFriendBtn"));
    wait(1);
    tap("ResAddFriendBtn");
    EXPECT_TRUE(reach("请输入好友名字"));
    write("searchTxt", "老铁");
    pressKey('\r');
    ASSERT_TRUE(reach("当前好友：1/30"));
    tap("searchTxt");
    loop->input->type({.text = "半桶"}), turn();
    EXPECT_EQ(loop->keyboard->focused()->text(), "半桶") << "he writes the next one";

    tap("ResAdviceFriendBtn");
    ASSERT_TRUE(reach("ResAddBtn"));
    wait(0.5);
    picture("suggestions");
    const Rect last = find("ResAddBtn")->bounds();
    const Point above = find("ResAddBtn")->parent()->toWindow({last.x + 10, last.y + 10 - FriendSuggestItem::HEIGHT});
    press(above);
    ASSERT_TRUE(reach("添加好友成功"));
    wait(0.3);
    press(above);   // a quick finger: the next one has moved up
    wait(1);
    tap("closeButtonNew");
    EXPECT_TRUE(reach("当前好友：2/30"));
    wait(3);
    picture("friends");

    tap("老铁");
    ASSERT_TRUE(reach("txtMessage"));
    wait(0.5);
    write("txtMessage", "在吗");
    tap("btnSend");
    EXPECT_TRUE(until([&] { return shows("老铁 对") || shows("没问题") || shows("拿来") || shows("成。"); }))
        << "he answers";
    picture("talk");
    tap(BESIDE);
    ASSERT_TRUE(until([&] { return !shows("txtMessage"); }));
    wait(0.5);

    tap("ResFriendItemInterestBtn");
    confirm("确定给好友赠送体力？");
    EXPECT_TRUE(reach("今日剩余赠送体力次数9次"));
    tap("ResFriendItemTrainBtn");
    confirm("确定给好友宠物喂食？");
    EXPECT_TRUE(reach("喂养成功"));
    tap("ResFriendItemDeleteBtn");
    confirm("确定删除好友？");
    EXPECT_TRUE(reach("当前好友：1/30"));
    EXPECT_TRUE(reach("删除成功！"));
    tap("returnButton");
    ASSERT_TRUE(until([&] { return !shows("ResAddFriendBtn"); }));

    wait(1);
    tap("newBtn_btnYoujian");
    EXPECT_TRUE(reach("热汤一碗")) << "the stamina that came back";
    wait(1);
    picture("letters");
}

TEST_F(FriendsOfATown, WhoWasQuickerIsShownAndWhoHasLeftIsNot) {
    comeHome();
    tap("newBtn_btnFriend");
    ASSERT_TRUE(reach("当前好友：0/30"));
    wait(1);
    server->player([](server::Player& player) {   // of both, when the other one asks
        server::Commands::all().at("friend!addFriend")(player, {{"friendName", "老铁"}});
    });
    write("searchTxt", "老铁");
    tap("ResAddFriendBtn");
    EXPECT_TRUE(reach("你们已经是好友了"));
    EXPECT_TRUE(reach("当前好友：1/30"));

    tap("ResFriendItemInterestBtn");
    confirm("确定给好友赠送体力？");
    ASSERT_TRUE(reach("今日剩余赠送体力次数9次"));
    wait(1);
    const Display* const given = find("ResFriendItemInterestBtn");
    press(given->toWindow({given->width() / 2, given->height() / 2}), {}, 0);
    wait(1);
    EXPECT_FALSE(shows("txtMessage")) << "a grey button isn't its row";

    server->player([](server::Player& player) {
        server::Commands::all().at("friend!deleteFriend")(player, {{"friendId", server::friendsOf(player).front()}});
    });
    tap("ResFriendItemTrainBtn");
    confirm("确定给好友宠物喂食？");
    EXPECT_TRUE(reach("你们已经不是好友了"));
    EXPECT_TRUE(reach("当前好友：0/30"));
}

// What the server tells comes up one after the other.
TEST_F(FriendsOfATown, TipsComeOneAfterTheOtherAndDoWhatTheirButtonSays) {
    comeHome();
    for (const char* tip : {"jiebiao,老铁,1200,5", "yaoqing,1,红绡,0", "takeDisciple,-201,算盘响,1"})
        server->say([=] { return Value{{"channel", 4}, {"message", tip}}; });
    ASSERT_TRUE(reach("你护送的"));
    wait(1.2);
    picture("tip");
    tap("cancel");
    ASSERT_TRUE(reach("想请你护送神龙"));
    wait(1.2);
    tap("sure");
    ASSERT_TRUE(reach("想收你当徒弟"));
    wait(1.2);
    picture("master");
    tap("sure");
    EXPECT_TRUE(reach("你成功拜算盘响为师"));
    wait(1.5);
    EXPECT_FALSE(shows("接受"));
}

}   // namespace
}   // namespace zenka
