#include "tests/game/remote/road.h"

#include "runtime/files/zlib.h"

#include <random>

namespace zenka {

namespace {

const Server::Reply DONE{R"({"s":"0"})"};

class Calls : public Road {
protected:
    Calls() {
        server->serve([this](const Server::Request& request) {
            requests.push_back(request);
            ++asked;
            if (next.empty()) return DONE;
            const Server::Reply reply = next.front();
            next.pop_front();
            return reply;
        });
    }
    Value body(std::size_t request) const { return readJson(requests.at(request).body); }
    std::string paths() const {
        std::string all;
        for (const auto& request : requests) all += request.path + " ";
        return all;
    }

    std::deque<Server::Reply> next;   // the server's thread reads these only while a call is under way
    std::vector<Server::Request> requests;
    std::atomic<int> asked = 0;
};

}   // namespace

TEST_F(Calls, GoOutOneAtATimeAndEachIsAnsweredToWhoeverAsked) {
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, NetMEvent::SYS_NET_REMOTE, "starts");
    ear->hear(root->everywhere, NetMEvent::SYS_NET_REMOTE_OVER, "over");
    ear->hear(root->everywhere, NetMEvent::SYS_STATUS_ERROR, "status");
    next = {{R"({"s":0,"f":"1012","l":1})"}, DONE, DONE};
    caller->then = [&](int id) {
        if (id == 1) caller->call("notice!cry", 3);
    };
    caller->call(RemoteList::SIGN_IN, 1);
    caller->call(RemoteList::MAIL_READ, 2);
    EXPECT_THROW(caller->call("11006", 4), std::runtime_error);
    ASSERT_TRUE(until([&] { return caller->answered.size() == 3; }));

    EXPECT_EQ(caller->answered, (std::vector{1, 2, 3}));
    EXPECT_EQ(paths(), "/sign!signIn.action /mail!readMail.action /notice!cry.action ");
    EXPECT_EQ(caller->replies[0]["f"], "1012") << "a refusal is an answer, too";
    EXPECT_EQ(ear->heard, "starts status over starts over starts over");
    EXPECT_EQ(requests[0].body, R"({"id":1,"userId":7})");
    EXPECT_EQ(requests[0].header("Content-Type"), "text/xml");
}

TEST_F(Calls, CarryTheSessionAndSomeOfThemACounter) {
    next = {{R"({"s":"0","zkToken":"1000"})"}};
    std::vector<double> tokens;
    struct Watch : Object {
        explicit Watch(Object* everywhere, std::vector<double>& tokens) : tokens(tokens) {
            listen(everywhere, NetMEvent::SYS_NET_REMOTE, &Watch::starts);
        }
        void starts(ActionVo& action) { tokens.push_back(action.token); }
        std::vector<double>& tokens;
    };
    const auto watch = make<Watch>(root->everywhere.get(), tokens);
    const double step = setting("tokenStep").asNumber();

    caller->then = [](int id) {
        if (id == 0) ZenkaConfig::getInstance()->loginSession = "s1";
    };
    caller->call(RemoteList::USER_LOGIN, 0);
    caller->call(RemoteList::BATTLEFIELD_RESULT, 1);
    caller->call(RemoteList::SIGN_IN, 2);
    caller->call(RemoteList::FISHING_GETFISH, 3);
    caller->call(RemoteList::USER_LOGIN, 4);   // its reply brings no counter
    caller->call(RemoteList::BATTLEFIELD_RESULT, 5);
    ASSERT_TRUE(until([&] { return caller->answered.size() == 6; }));
    EXPECT_EQ(tokens, (std::vector<double>{0, 1000 + step, 0, 1000 + 2 * step, 1000 + 3 * step, 0}));
    EXPECT_FALSE(body(0)["loginSession"].has());
    EXPECT_EQ(body(1)["loginSession"], "s1");
}

TEST_F(Calls, NothingOvertakesOneThatGotNoReply) {
    next = {{"", Fault::CLOSES}, {"", Fault::CLOSES}, {"", Fault::CLOSES}};
    caller->call(RemoteList::MAIL_READ, 1);
    caller->call(RemoteList::BATTLEFIELD_RESULT, 2);
    ASSERT_TRUE(until([&] { return caller->failures == 1; }));
    for (int i = 0; i < 5; ++i) turn();
    EXPECT_EQ(requests.size(), 1u) << "it doesn't go again by itself";
    service->retryAction();
    ASSERT_TRUE(until([&] { return caller->failures == 2; }));
    caller->call(RemoteList::SIGN_IN, 3);
    ASSERT_TRUE(until([&] { return caller->failures == 3; }));
    caller->call(RemoteList::SIGN_IN, 4);   // a fight has ended behind the question, and there is a net again
    ASSERT_TRUE(until([&] { return caller->answered.size() == 4; }));
    EXPECT_EQ(caller->answered, (std::vector{1, 2, 3, 4}));
    service->retryAction();   // now he says so
    for (int i = 0; i < 5; ++i) turn();
    EXPECT_EQ(requests.size(), 7u);
}

TEST_F(Calls, ASecondTryIsTheSameToTheByteAndASecondPurchaseIsNot) {
    next = {{R"({"s":"0","zkToken":"1000"})"}, {R"({"s":"0"})", Fault::HALF}};
    caller->call(RemoteList::USER_LOGIN, 0);
    caller->call(RemoteList::BATTLEFIELD_RESULT, 1);
    ASSERT_TRUE(until([&] { return caller->failures == 1; }));
    caller->call(RemoteList::BATTLEFIELD_RESULT, 1);
    service->retryAction();
    ASSERT_TRUE(until([&] { return caller->answered.size() == 3; }));

    const auto sent = [&](std::size_t request) {
        std::string all = requests.at(request).path + requests[request].body;
        for (const char* header : {"upstreamMd5", "upstream", "Idempotency-Key"})
            all += requests[request].header(header);
        return all;
    };
    EXPECT_EQ(sent(2), sent(1));
    EXPECT_EQ(requests[3].body, requests[1].body);
    EXPECT_NE(requests[3].header("Idempotency-Key"), requests[1].header("Idempotency-Key"));
}

TEST_F(Calls, AReplyThatIsNoneEndsWithTheTimeOut) {
    const std::string place = server->url("/sign!signIn.action");
    next = {{""}, {"<html>busy</html>"}, {R"({"s":"1"})"}, {R"({"f":"7"})"}, {R"({"s":"0"})", Fault::SILENT}};
    caller->call(RemoteList::SIGN_IN, 1, {.overTime = 3000});
    for (int failures = 1; failures <= 5; ++failures) {
        const double began = times->steady();
        ASSERT_TRUE(until([&] { return asked == failures; }));
        times->slow = failures == 5;   // the silent server: time goes on while we wait for it
        ASSERT_TRUE(until([&] { return caller->failures == failures; }));
        EXPECT_NEAR(times->steady() - began, 3, 0.2);
        times->slow = false;
        service->retryAction();
    }
    ASSERT_TRUE(until([&] { return !caller->answered.empty(); }));

    ASSERT_EQ(trace.size(), 4u);
    EXPECT_TRUE(trace[0].ends_with("返回值为空:" + place)) << trace[0];
    EXPECT_TRUE(trace[2].ends_with("返回值s错误 s:1 " + place)) << trace[2];
    EXPECT_TRUE(trace[3].ends_with("返回值s错误 s:undefined " + place)) << trace[3];
    trace.clear();
}

TEST_F(Calls, AnAnsweredCallIsOverEvenIfItsReceiverFails) {
    caller->then = [](int id) {
        if (id == 1) throw std::runtime_error("no such hero");
    };
    caller->call(RemoteList::MALL_BUY, 1);
    caller->call(RemoteList::SIGN_IN, 2);
    ASSERT_TRUE(until([&] { return caller->answered.size() == 2; }));
    for (int i = 0; i < 700; ++i) turn();   // beyond any time-out
    EXPECT_EQ(caller->failures, 0);
    EXPECT_EQ(requests.size(), 2u);
    ASSERT_EQ(trace.size(), 1u);
    EXPECT_TRUE(trace[0].ends_with("no such hero"));
    trace.clear();
}

TEST_F(Calls, AfterAStopCodeNoMoreGoOut) {
    for (const char* reply : {R"({"s":"0","f":"-2"})", R"({"s":"0","f":-4})"}) {
        const auto other = make<Context>(loop->game.get());   // each in a game of its own
        other->map<RemoteService>();
        const auto player = make<Caller>(other->get<RemoteService>());
        loop->game->addChild(make<ZenkaNet>());
        const auto ear = make<Ear>();
        ear->hear(other->everywhere, NetMEvent::SYS_NET_REMOTE_LOST, "lost");
        ear->hear(other->everywhere, NetMEvent::SYS_NET_REMOTE_OVER, "over");
        requests.clear();
        next = {{reply}};
        player->call(RemoteList::SIGN_IN, 1);
        ASSERT_TRUE(until([&] { return !ear->heard.empty(); }));
        player->call(RemoteList::SIGN_IN, 2);
        for (int i = 0; i < 700; ++i) turn();
        EXPECT_EQ(ear->heard, "lost");
        EXPECT_EQ(requests.size(), 1u);
        EXPECT_TRUE(player->answered.empty());
        other->dispose();
    }
}

TEST_F(Calls, MayBePacked) {
    next = {{pack(R"({"s":"0","name":"星垣"})")}};
    caller->call(RemoteList::SIGN_IN, 1, {.format = "binary"});
    ASSERT_TRUE(until([&] { return !caller->answered.empty(); }));
    EXPECT_EQ(caller->replies[0]["name"], "星垣");
    EXPECT_EQ(unpack(requests[0].body), R"({"id":1,"userId":7})");
    EXPECT_EQ(requests[0].header("Content-Type"), "application/octet-stream");
}

// The two promises: a call whose valid reply has arrived is never sent again, and any other is answered in the end.
TEST_F(Calls, AThousandThroughABadServerAreEachAnsweredOnce) {
    constexpr int COUNT = 1000;
    std::minstd_rand random(7);
    std::atomic<bool> silent = false;
    std::vector<int> asked, done(COUNT + 1);   // only the server's thread writes them
    server->serve([&](const Server::Request& request) -> Server::Reply {
        const int id = readJson(request.body)["id"].asInt();
        asked.push_back(id);
        EXPECT_EQ(done[id], 0) << id << " was answered and came again";
        switch (random() % 20) {
        case 0: return {R"({"s":"0"})", Fault::CLOSES};
        case 1: return {R"({"s":"0"})", Fault::HALF};
        case 2: silent = true; return {R"({"s":"0"})", Fault::SILENT};
        case 3: return {""};
        case 4: return {R"({"s":"0","fish":)"};
        case 5: return {R"({"s":"3"})"};
        case 6: std::this_thread::sleep_for(std::chrono::milliseconds(3)); break;
        }
        done[id] = 1;
        return {R"({"s":"0","id":)" + std::to_string(id) + "}"};
    });

    int sent = 0, failed = 0, retried = 0;
    step = 0.2;   // there are hundreds of time-outs
    ASSERT_TRUE(until([&] {
        if (caller->failures > failed) silent = false;   // it has been given up
        failed = caller->failures;
        times->slow = silent;   // nothing else lets time pass while the server is asked
        if (sent < COUNT && random() % 3 == 0) caller->call(RemoteList::FISHING_GETFISH, ++sent);
        if (failed > retried && random() % 4 == 0) {   // the player takes a moment to press OK
            retried = failed;
            service->retryAction();
        }
        return caller->answered.size() >= COUNT;
    }));
    std::ranges::sort(caller->answered);
    for (int i = 0; i < COUNT; ++i) ASSERT_EQ(caller->answered[i], i + 1);
    EXPECT_GT(retried, 100);
    trace.clear();   // what was no reply has been noted
}

}   // namespace zenka
