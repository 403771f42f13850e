#include "runtime/files/file.h"
#include "runtime/net/http.h"

#include "tests/support/outside.h"
#include "tests/support/server.h"

#include <openssl/err.h>
#include <openssl/ssl.h>

namespace zenka {

namespace {

// A window that loads something.
class Asker : public Object {
public:
    Fetch* ask(Http* http, HttpRequest request) {
        Ref<Fetch> fetch = http->send(std::move(request), bind(&Asker::onReply));
        listen(fetch, Fetch::PROGRESS, &Asker::onProgress);
        return fetch;
    }

    std::vector<HttpReply> replies;
    std::vector<std::pair<std::int64_t, std::int64_t>> progress;

private:
    void onReply(HttpReply& reply) { replies.push_back(std::move(reply)); }
    void onProgress(std::int64_t loaded, std::int64_t total) { progress.emplace_back(loaded, total); }
};

class HttpTest : public Outside {
protected:
    void TearDown() override {
        http = nullptr;
        asker = nullptr;
        Outside::TearDown();
    }

    static void SetUpTestSuite() { setenv("http_proxy", "http://127.0.0.1:1", 1); }   // as on many a machine

    HttpReply ask(HttpRequest request) {
        asker->replies.clear();
        asker->ask(http, std::move(request));
        EXPECT_TRUE(asker->replies.empty()) << "answered inside the call that asks";
        EXPECT_TRUE(until([&] { return !asker->replies.empty(); }));
        return asker->replies.empty() ? HttpReply{} : asker->replies.front();
    }

    Server server;
    Ref<Http> http = make<Http>(answers, HttpLimits{.atOnce = 4, .connecting = 0.3, .silence = 0.7});
    Ref<Asker> asker = make<Asker>();
};

}   // namespace

TEST_F(HttpTest, SendsWhatItIsGivenAndTellsHowFarItIs) {
    http = make<Http>(answers);                           // patient: so much takes its time on a busy machine
    const std::string body = randomBytes(2'000'000, 1);   // long enough for a server to be asked whether it wants it
    const HttpReply reply = ask({.url = server.url("/echo"),
                                 .headers = {"Content-Type: text/xml", "upstreamMd5: 0a1b", "upstream: 12345678_0a1b"},
                                 .body = body});
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.error, "");
    EXPECT_TRUE(reply.body.starts_with("POST /echo"));
    const std::string headers = "Content-Type: text/xml\r\nupstreamMd5: 0a1b\r\nupstream: 12345678_0a1b\r\n";
    EXPECT_NE(reply.body.find(headers), std::string::npos);
    EXPECT_TRUE(reply.body.ends_with("\r\n\r\n" + body));
    ASSERT_FALSE(asker->progress.empty());
    EXPECT_EQ(asker->progress.back(), std::pair(std::int64_t(reply.body.size()), std::int64_t(reply.body.size())));
}

TEST_F(HttpTest, ReadsFilesOfThisDevice) {
    const std::string path = folder + "50% 图#1?.txt";   // no address could be written like this
    std::ofstream(path) << "town";
    EXPECT_EQ(ask({.url = path}).body, "town");
    EXPECT_EQ(ask({.url = "file://" + path}).body, "town");
}

TEST_F(HttpTest, EveryFailureIsAnswered) {
    http = make<Http>(answers, HttpLimits{.connecting = 0.3, .silence = 3});   // on a busy machine both pass
    server.serve("/closes", "town", {Fault::CLOSES, Fault::CLOSES});
    server.serve("/half", "town", {Fault::HALF});
    server.serve("/silent", "town", {Fault::SILENT});
    asio::io_context line;
    asio::ip::tcp::acceptor busy(line, asio::ip::tcp::v4());
    busy.bind({asio::ip::address_v4::loopback(), 0});
    busy.listen(0);
    asio::ip::tcp::socket first(line);
    first.connect(busy.local_endpoint());   // and nobody else gets through

    const struct {
        std::string url, error;
    } cases[] = {
        {"http://127.0.0.1:" + std::to_string(busy.local_endpoint().port()), "Timeout"},
        {server.url("/missing"), "the server answers 404"},
        {server.url("/closes"), "Server returned nothing"},
        {server.url("/half"), "partial file"},
        {server.url("/silent"), "the server has fallen silent"},
        {"http://127.0.0.1:1/login?ps=lampoil", "connect"},
        {"ftp://127.0.0.1/", "protocol"},
        {"", "URL"},
        {folder + "missing", "read a file"},
    };
    for (const auto& [url, error] : cases) {
        const std::string told = ask({.url = url}).error;
        EXPECT_NE(told.find(error), std::string::npos) << url;
        EXPECT_EQ(told.find("lampoil"), std::string::npos) << "errors are traced, and no trace holds a password";
    }
}

TEST_F(HttpTest, NobodyHearsWhoIsGoneOrHasCancelled) {
    server.serve("/silent", "town", {Fault::SILENT, Fault::SILENT, Fault::SILENT, Fault::SILENT});
    server.serve("/town", "town");
    Ref<Asker> window = make<Asker>();
    for (int i = 0; i < 3; ++i) window->ask(http, {.url = server.url("/silent")});
    asker->ask(http, {.url = server.url("/silent")})->dispose();
    for (int i = 0; i < 20; ++i) window->ask(http, {.url = server.url("/town")});
    window->dispose();

    // Its places are free at once, so the next one does not wait for their silence.
    EXPECT_EQ(ask({.url = server.url("/town")}).body, "town");
    EXPECT_TRUE(until([&] { return !answers->awaited(); }));
    EXPECT_TRUE(window->replies.empty());
    EXPECT_EQ(asker->replies.size(), 1u);
    EXPECT_LE(server.mostAtOnce(), 4);

    server.serve("/news", "town");
    http->send({.url = server.url("/news")}, {});   // nobody wants to know, so nobody can be gone
    EXPECT_TRUE(until([&] { return !answers->awaited(); }));
    EXPECT_EQ(server.ranges("/news").size(), 1u);
}

// Every fault is followed by every other one.
TEST_F(HttpTest, AHundredDownloadsThroughABadServerAreWhole) {
    const Fault faults[] = {Fault::NONE,        Fault::CLOSES,  Fault::HALF,  Fault::SLOW,        Fault::SILENT,
                            Fault::CLAIMS_MORE, Fault::CHANGES, Fault::MIXES, Fault::OTHER_PIECE, Fault::NO_PIECES};
    for (unsigned i = 0; i < 100; ++i) {
        const std::string path = "/" + std::to_string(i);
        server.serve(path, randomBytes(i * i * 30, i), {Fault::HALF, faults[i % 10], faults[i / 10], Fault::HALF});
        asker->ask(http, {.url = server.url(path), .file = folder + "art" + path});
    }
    ASSERT_TRUE(until([&] { return asker->replies.size() == 100; }));

    for (const HttpReply& reply : asker->replies) EXPECT_EQ(reply.error, "");
    for (unsigned i = 0; i < 100; ++i) {
        const std::string path = "/" + std::to_string(i);
        EXPECT_TRUE(readFile(folder + "art" + path) == server.content(path)) << "file " << i;
    }
    const std::filesystem::directory_iterator files(folder + "art");
    EXPECT_EQ(std::distance(begin(files), end(files)), 100) << "something is left over";
}

TEST_F(HttpTest, ADownloadGoesOnAfterItWasCancelledAndAfterTheProgramHasEnded) {
    server.serve("/pack", randomBytes(1000, 5), {Fault::SILENT, Fault::SILENT});
    const HttpRequest request{.url = server.url("/pack"), .file = folder + "pack"};
    const auto hasCome = [&](std::int64_t bytes) {
        return !asker->progress.empty() && asker->progress.back().first == bytes;
    };

    const Ref<Fetch> cancelled = asker->ask(http, request);
    ASSERT_TRUE(until([&] { return hasCome(500); }));
    cancelled->dispose();
    asker->ask(http, request);
    ASSERT_TRUE(until([&] { return hasCome(750); }));
    http = nullptr;
    freeReleased();
    EXPECT_TRUE(until([&] { return !answers->awaited(); })) << "whoever still waits must be told";
    EXPECT_FALSE(std::filesystem::exists(request.file));

    http = make<Http>(answers);
    EXPECT_EQ(ask(request).error, "");
    EXPECT_TRUE(readFile(request.file) == server.content("/pack"));
    EXPECT_EQ(server.ranges("/pack"), (std::vector<std::string>{"", "bytes=500-", "bytes=750-"}));
}

TEST_F(HttpTest, ADownloadThatBringsNothingGivesUp) {
    server.serve("/art", "town", std::deque(100, Fault::CLAIMS_MORE));
    EXPECT_NE(ask({.url = server.url("/art"), .file = folder + "art"}).error, "");
    EXPECT_EQ(ask({.url = server.url("/art"), .file = "/proc/art"}).error, "the disk refuses the file");
    EXPECT_LT(server.ranges("/art").size(), 12u);
}

// A server that signs its own certificate: the client must leave before it has said anything.
TEST_F(HttpTest, ACertificateThatNobodyVouchesForIsRefused) {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    X509_gmtime_adj(X509_getm_notBefore(certificate), -1000);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 1000);
    X509_NAME* name = X509_get_subject_name(certificate);
    const auto* host = reinterpret_cast<const unsigned char*>("localhost");
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, host, -1, -1, 0);
    X509_set_issuer_name(certificate, name);
    X509_set_pubkey(certificate, key);
    X509_sign(certificate, key, EVP_sha256());
    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate(context, certificate);
    SSL_CTX_use_PrivateKey(context, key);

    asio::io_context line;
    asio::ip::tcp::acceptor acceptor(line, {asio::ip::address_v4::loopback(), 0});
    std::string heard;
    std::jthread server([&] {
        auto socket = acceptor.accept();
        SSL* ssl = SSL_new(context);
        SSL_set_fd(ssl, socket.native_handle());
        char byte;
        if (SSL_accept(ssl) <= 0 || SSL_read(ssl, &byte, 1) <= 0) heard = ERR_reason_error_string(ERR_get_error());
        SSL_free(ssl);
    });
    http = make<Http>(answers);   // more patient than the other tests': this takes its time on a busy machine
    const HttpReply reply = ask({.url = "https://localhost:" + std::to_string(acceptor.local_endpoint().port()) + "/"});
    server.join();

    EXPECT_NE(reply.error.find("certificate"), std::string::npos) << reply.error;
    EXPECT_NE(heard.find("unknown ca"), std::string::npos) << heard;
    SSL_CTX_free(context);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

}   // namespace zenka
