#include "game/common/stagemessageevent.h"
#include "game/mail/mailmodel.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Mail : public Account {
protected:
    Mail() {
        root->map<MailModel>();
        model = root->get<MailModel>();
        ear->hear(root->everywhere, MailDataEvent::MAIL_DATA_UPDATE, "list");
        ear->hear(root->everywhere, MailDataEvent::MAIL_PICK_COMPLETE, "taken");
        ear->hear(root->everywhere, MailDataEvent::MAIL_PICK_FAIL, "refused");
        ear->hear(root->everywhere, MailDataEvent::MAIL_DELETE_COMPLETE, "gone");
        ear->hear(root->everywhere, StageMessageEvent::SEND_MESSAGE, "notice");
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }
    std::string heard() { return std::exchange(ear->heard, {}); }
    std::string ids() const {
        std::string all;
        for (const auto& mail : model->mailList()) all += mail->id + (mail->read ? "r " : " ");
        return all;
    }
    void load(const char* reply) {
        model->updateFromServer();
        server->reply(RemoteList::MAIL_GET_DATA, reply);
    }

    Ref<Ear> ear = make<Ear>();
    MailModel* model = nullptr;
};

TEST_F(Mail, UnreadLettersComeFirstAndStayWhereTheyAreWhenTheyAreRead) {
    load(
        R"({"userMails": [{"userMailId": 1, "readStatus": 1}, {"userMailId": 2}, {"userMailId": "3", "readStatus": "1"}, {"userMailId": 4}]})");
    EXPECT_EQ(ids(), "2 4 1r 3r ");
    EXPECT_EQ(model->unReadList(), 2);
    model->read("4");
    server->reply(RemoteList::MAIL_READ, "{}");
    EXPECT_EQ(ids(), "2 4r 1r 3r ");
    load(R"({"f": -1})");
    EXPECT_EQ(ids(), "2 4r 1r 3r ") << "a list that does not come leaves the old one";
    EXPECT_EQ(heard(), "list list");
}

TEST_F(Mail, ALetterTellsWhatItHasAndWhatItLacks) {
    load(R"({"userMails": [
        {"userMailId": 9007199254740991, "sendTime": 1600000000000, "typeId": "0", "attachmentStatus": 0, "gold": 5, "items": {"1120001": 2, "77": 1}},
        {"userMailId": 2, "title": "a", "senderName": "b", "content": "c", "typeId": 1, "items": {}}]})");
    const MailVo &first = *model->mailList()[0], &second = *model->mailList()[1];
    EXPECT_EQ(first.id + " " + first.postName + " " + first.date, "9007199254740991 GM 2020-09-13 20:26:40");
    EXPECT_TRUE(first.isSystem && first.hasItem() && first.type == 0);
    ASSERT_EQ(first.itemList.size(), 2u) << "a thing that the tables lack is enclosed all the same";
    EXPECT_EQ(first.itemList[0]->itemName, "wood");
    EXPECT_EQ(second.title + second.postName + second.content, "abc");
    EXPECT_TRUE(!second.isSystem && second.hasGetted && second.type == 1);
}

TEST_F(Mail, WhatIsEnclosedIsBookedOnlyWhenTheServerGivesIt) {
    load(R"({"userMails": [{"userMailId": 1, "attachmentStatus": 0, "gold": 999}]})");
    heard();
    const double gold = user->userVo()->userMenoy;
    model->pickItem("1");
    server->reply(RemoteList::MAIL_PICK_ITEM, R"({"f": 1010})");
    EXPECT_EQ(heard(), "refused");
    EXPECT_TRUE(model->mailList()[0]->hasItem());

    model->pickItem("1");
    server->reply(
        RemoteList::MAIL_PICK_ITEM,
        R"({"gold": 50, "reputation": 0, "attachmentList": [{"itemType": 4, "itemId": 1120001, "itemCount": 3}]})");
    EXPECT_EQ(heard(), "taken");
    EXPECT_EQ(user->userVo()->userMenoy, gold + 50);
    EXPECT_EQ(root->get<BackpackModel>()->getBagItemCountByItemId("1120001"), 6u);
    EXPECT_FALSE(model->mailList()[0]->hasItem());
}

TEST_F(Mail, ALetterGoesOnlyWhenTheServerHasDeletedIt) {
    load(R"({"userMails": [{"userMailId": 1}, {"userMailId": 2}]})");
    heard();
    model->deleteMail("1");
    server->reply(RemoteList::MAIL_DELETE, R"({"f": -1})");
    EXPECT_EQ(heard() + " " + ids(), "notice 1 2 ");
    model->deleteMail("1");
    server->reply(RemoteList::MAIL_DELETE, "{}");
    EXPECT_EQ(heard() + " " + ids(), "gone list 2 ");
    model->deleteAll();
    EXPECT_EQ(server->sent["userMailIds"], "2");
    server->reply(RemoteList::MAIL_DELETE, "{}");
    EXPECT_EQ(ids(), "");
}

}   // namespace
}   // namespace zenka
