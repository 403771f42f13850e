#include "game/common/bugbackevent.h"
#include "game/common/timemanager.h"
#include "game/player/usermodel.h"
#include "game/shell/bugbackmodel.h"
#include "runtime/render/picture_file.h"
#include "tests/support/game.h"
#include "tests/support/server.h"
#include "tests/support/tables.h"
#include "tests/support/written.h"

namespace zenka {
namespace {

class Reports : protected Tables, public Game {
protected:
    Reports() {
        root->map<IRemote, NoServer>();
        root->map<TimeManager>();
        root->map<UserModel>();
        root->map<BugBackModel>();
        written(root->get<UserModel>()->userVo()).userId = 4'000'000'007;
        store->bugBackBitmapURL = service.url("/picture");
        store->bugBackMsgURL = service.url("/words");
        store->appID = 2;
        service.serve([this](const Server::Request& request) {
            last = request;
            return Server::Reply{answer};
        });
        ear->hear(root->everywhere, BugBackEvent::BUGBACK_SENDBITMAP_OK, "picture");
        ear->hear(root->everywhere, BugBackEvent::BUGBACK_SENDDATA_OK, "words");
        ear->hear(root->everywhere, BugBackEvent::BUGBACK_SENDError, "lost");
    }
    void TearDown() override {
        ear = nullptr;
        Game::TearDown();
    }
    void report(const std::string& text) {
        root->get<BugBackModel>()->sendMsgData(3, text);
        arrive();
    }
    void sendPicture() {
        root->get<BugBackModel>()->sendBitMap({2, 2, std::vector<std::uint8_t>(16, 255)});
        arrive();
    }
    void arrive() {
        while (answers->awaited()) answers->deliver(0.01);
    }

    struct NoServer : Model, IRemote {
        void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
    };
    std::string answer;
    Server::Request last;
    Server service;
    Ref<Ear> ear = make<Ear>();
};

TEST_F(Reports, TheWordsNameTheLastPictureThatHasArrived) {
    answer = "<r><success>0</success><picpath>a/1.jpg</picpath></r>";
    report("\nA中😀");
    EXPECT_EQ(last.body, "<bean><userID>4000000007</userID><typeID>3</typeID><content>a-41-4e2d-d83d-de00</content>"
                         "<picpath>null</picpath><games>1</games><platformID>2</platformID></bean>");
    EXPECT_EQ(last.header("Content-Type"), "text/xml");

    sendPicture();
    EXPECT_EQ(unpackPicture(last.body).width, 2);
    for (const char* refusal : {"<r><success>1</success><picpath>b/2.jpg</picpath></r>", "out of order"}) {
        answer = refusal;
        sendPicture();
    }
    report("");
    EXPECT_NE(last.body.find("<content></content><picpath>a/1.jpg</picpath>"), std::string::npos) << last.body;
    EXPECT_EQ(ear->heard, "words picture lost lost lost");
}

}   // namespace
}   // namespace zenka
