#include "launcher/simpleloaderqueue.h"

#include "runtime/device/program.h"
#include "runtime/net/http.h"

namespace zenka::launcher {

Ref<Object> SimpleLoaderQueue::start(const std::string& entry) {
    const Ref<Fetch> fetch = program()->http->send({.url = entry}, bind(&SimpleLoaderQueue::onReply, entry));
    listen(fetch, Fetch::PROGRESS, &SimpleLoaderQueue::onProgress);
    return fetch;
}

void SimpleLoaderQueue::onReply(const std::string& entry, HttpReply& reply) {
    if (reply.error.empty()) loaded(entry, std::move(reply.body));
    else failed(entry);
}

void SimpleLoaderQueue::onProgress(std::int64_t loaded, std::int64_t all) {
    if (all > 0) tell(static_cast<double>(loaded) / static_cast<double>(all));
}

}   // namespace zenka::launcher
