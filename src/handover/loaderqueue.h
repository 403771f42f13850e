// Loads a list of files, a few at a time, and keeps what they hold under the texts by which they were asked for.
// How one file is loaded is its subclass's business.
#pragma once

#include "runtime/base/object.h"

#include <deque>
#include <map>

namespace zenka {

template <class Content> class LoaderQueue : public Object {
public:
    static constexpr EventName<> COMPLETE{"complete"};
    static constexpr EventName<std::string> ERROR{"error"};            // what the file's name begins
    static constexpr EventName<double, double> PROGRESS{"progress"};   // files that are there, and all

    explicit LoaderQueue(unsigned maxThread) : maxThread(maxThread) {}

    const unsigned maxThread;

    void load(const std::vector<std::string>& list) {
        unload();
        waiting_.assign(list.begin(), list.end());
        all_ = list.size();
        fill();
    }
    void unload() {
        for (const auto& [entry, loader] : loading_) loader->dispose();
        loading_.clear();
        waiting_.clear();
        content_.clear();
        all_ = 0;
    }
    const std::map<std::string, Content>& content() const { return content_; }

protected:
    // Later it calls loaded() or failed(), unless what this returns is disposed before.
    virtual Ref<Object> start(const std::string& entry) = 0;

    void loaded(const std::string& entry, Content content) {
        loading_.erase(entry);
        content_[entry] = std::move(content);
        tell(0);
        if (content_.size() == all_) raise(COMPLETE);
        else fill();
    }
    void failed(const std::string& entry) {
        loading_.erase(entry);
        raise(ERROR, entry + "加载出错");   // whoever hears it may still read what has come
        unload();
    }
    void tell(double share) {   // of one that is still on its way
        raise(PROGRESS, static_cast<double>(content_.size()) + share, static_cast<double>(all_));
    }

private:
    void onDispose() override { unload(); }
    void fill() {
        while (!waiting_.empty() && loading_.size() < maxThread) {
            const std::string entry = waiting_.front();
            waiting_.pop_front();
            loading_[entry] = start(entry);
        }
    }

    std::deque<std::string> waiting_;
    std::map<std::string, Ref<Object>> loading_;
    std::map<std::string, Content> content_;
    std::size_t all_ = 0;
};

}   // namespace zenka
