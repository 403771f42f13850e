// The monster handbook: the server hears of each new kind once.
#include "game/campaign/handbookmodel.h"
#include "tests/game/player/account.h"

namespace zenka {

TEST_F(Account, KindsThatAreMetDuringASaveGoOutTogether) {
    root->map<HandBookModel>();
    HandBookModel* const book = root->get<HandBookModel>();
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, HandBookEvent::ADD_HANDBOOK, "new");
    book->initData("");
    book->initData("101,102,101");
    EXPECT_EQ(ear->heard, "new new");

    for (const int kind : {101, 103, 104, 103, 105, 104}) book->findNewMonster(kind);
    EXPECT_EQ(writeJson(server->sent["monsterIds"]), "[103]");
    server->reply(RemoteList::SAVE_HANDBOOK, "{}");
    EXPECT_TRUE(book->isExists(103));
    EXPECT_EQ(writeJson(server->sent["monsterIds"]), "[104,103,105]") << "103 was met again before it was saved";

    book->findNewMonster(104);
    server->reply(RemoteList::SAVE_HANDBOOK, R"({"f": "-1"})");
    EXPECT_FALSE(book->isExists(104));
    EXPECT_EQ(writeJson(server->sent["monsterIds"]), "[104]") << "met again while the server refused it";
    book->findNewMonster(104);
    server->sent = {};
    server->reply(RemoteList::SAVE_HANDBOOK, "{}");
    EXPECT_TRUE(book->isExists(104));
    EXPECT_FALSE(server->sent.has()) << "there is nothing new to tell";
}

}   // namespace zenka
