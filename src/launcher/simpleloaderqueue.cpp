#include "launcher/simpleloaderqueue.h"

#include "runtime/device/program.h"

namespace zenka::launcher {

void SimpleLoaderQueue::load(const std::vector<std::string>& list) {
    unload();
    waiting_.assign(list.begin(), list.end());
    all_ = list.size();
    fill();
}

void SimpleLoaderQueue::unload() {
    for (const auto& [entry, fetch] : active_) fetch->dispose();
    active_.clear();
    waiting_.clear();
    content_.clear();
    all_ = 0;
}

void SimpleLoaderQueue::fill() {
    while (!waiting_.empty() && active_.size() < maxThread) {
        const std::string entry = waiting_.front();
        waiting_.pop_front();
        const Ref<Fetch> fetch = program()->http->send({.url = entry}, bind(&SimpleLoaderQueue::onLoaded, entry));
        listen(fetch, Fetch::PROGRESS, &SimpleLoaderQueue::onProgress);
        active_[entry] = fetch;
    }
}

void SimpleLoaderQueue::onLoaded(const std::string& entry, HttpReply& reply) {
    active_.erase(entry);
    if (!reply.error.empty()) {
        raise(ERROR, entry + "加载出错");   // whoever hears it may still read what has come
        unload();
        return;
    }
    content_[entry] = std::move(reply.body);
    raise(PROGRESS, static_cast<double>(content_.size()), static_cast<double>(all_));
    if (content_.size() == all_) raise(COMPLETE);
    else fill();
}

void SimpleLoaderQueue::onProgress(std::int64_t loaded, std::int64_t all) {
    const double share = all > 0 ? static_cast<double>(loaded) / static_cast<double>(all) : 0;
    raise(PROGRESS, static_cast<double>(content_.size()) + share, static_cast<double>(all_));
}

}   // namespace zenka::launcher
