#include "game/remote/httpremoteexecuter.h"

#include "runtime/device/program.h"

namespace zenka {

namespace {

const char* contentType(std::string_view format) {
    if (format == "text") return "Content-Type: text/xml";
    if (format == "binary") return "Content-Type: application/octet-stream";
    return "Content-Type: x-www-form-urlencoded";
}

}   // namespace

HttpRemoteExecuter::HttpRemoteExecuter(std::string body, const std::string& url, Callback<const std::string&> onReply,
                                       Callback<const std::string&> onError, const std::vector<std::string>& headers,
                                       int timeoutMs, std::string_view format)
    : url_(url), onReply_(std::move(onReply)), onError_(std::move(onError)) {
    HttpRequest request{.url = url, .headers = {contentType(format)}, .body = std::move(body)};
    request.headers.insert(request.headers.end(), headers.begin(), headers.end());
    fetch_ = program()->http->send(std::move(request), bind(&HttpRemoteExecuter::onAnswer));
    program()->loop->timers->after(timeoutMs / 1000.0, bindToTheEnd(&HttpRemoteExecuter::onTimeout));
}

void HttpRemoteExecuter::onAnswer(HttpReply& reply) {
    if (reply.error.empty()) std::exchange(onReply_, {})(reply.body);
    else fail(reply.error);
}

void HttpRemoteExecuter::onTimeout() { fail("请求超时！url:" + url_); }

void HttpRemoteExecuter::fail(const std::string& reason) {
    const auto tell = onError_;
    close();
    tell(reason);
}

void HttpRemoteExecuter::close() {
    if (fetch_) fetch_->dispose();
    fetch_ = nullptr;
    onReply_ = onError_ = {};
    program()->loop->timers->cancel(bind(&HttpRemoteExecuter::onTimeout));
}

}   // namespace zenka
