// Asks web servers, and reads files of this device, on a thread of its own. Many at once, up to a limit; the rest
// waits in the order in which it was asked. Certificates are checked.
#pragma once

#include "runtime/files/answers.h"

#include <optional>
#include <string>
#include <vector>

namespace zenka {

struct HttpRequest {
    std::string url;                         // or the path of a file of this device, plain or behind "file://"
    std::vector<std::string> headers = {};   // "Content-Type: text/xml", sent in this order
    std::optional<std::string> body = {};    // text or bytes; with a body it is a POST
    std::string file = {};                   // the reply goes there, and not into memory: a download
};

struct HttpReply {
    static constexpr const char* NO_ROOM = "the disk refuses the file";

    int status = 0;      // what the server said; 0 if there was none
    std::string body;    // text or bytes; empty for a download
    std::string error;   // empty if all went well; a status from 400 on is an error, too
};

// One request under way; dispose() cancels it.
class Fetch : public Question {
public:
    // Bytes that have come, and all there are: 0 as long as the server has not said.
    static constexpr EventName<std::int64_t, std::int64_t> PROGRESS{"fetch_progress"};

    Fetch(HttpRequest request, Callback<HttpReply&> answer);

private:
    friend class Http;
    class Transfer;

    ~Fetch() override;
    void onTurn() override;
    void answer() override { answer_(reply_); }

    const Callback<HttpReply&> answer_;   // may take the reply away
    HttpReply reply_;
    std::atomic<std::int64_t> loaded_ = 0;
    std::atomic<std::int64_t> total_ = 0;
    std::int64_t told_ = 0;
    std::unique_ptr<Transfer> transfer_;
};

struct HttpLimits {
    int atOnce = 6;
    double connecting = 10;   // seconds
    double silence = 20;      // seconds without a byte in either direction
};

class Http : public Object {
public:
    explicit Http(Answers* answers, HttpLimits limits = {});

    // A download that breaks off goes on where it was, now or when it is asked for again, unless the file has changed.
    // It gives up after four tries in a row that brought nothing, or four that had to begin at the beginning.
    Ref<Fetch> send(HttpRequest request, Callback<HttpReply&> answer);

private:
    class Loop;

    ~Http() override;

    const Ref<Answers> answers_;
    std::unique_ptr<Loop> loop_;
};

}   // namespace zenka
