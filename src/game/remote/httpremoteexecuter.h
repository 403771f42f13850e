// One request to the game server, on its way from the moment it is made. It reports a reply or a failure, and has a
// time-out of its own, which also comes after a reply that nobody has accepted.
#pragma once

#include "runtime/net/http.h"

namespace zenka {

class HttpRemoteExecuter : public Object {
public:
    // The format is "text", "binary" or "variables", and says as what the body is sent.
    HttpRemoteExecuter(std::string body, const std::string& url, Callback<const std::string&> onReply,
                       Callback<const std::string&> onError = {}, const std::vector<std::string>& headers = {},
                       int timeoutMs = 20000, std::string_view format = "binary");

    void close();   // nothing is reported any more: the reply was good, or nobody wants it

private:
    void onAnswer(HttpReply& reply);
    void onTimeout();
    void fail(const std::string& reason);

    const std::string url_;
    Callback<const std::string&> onReply_, onError_;
    Ref<Fetch> fetch_;
};

}   // namespace zenka
