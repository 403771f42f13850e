// Fetches a list of files, a few at a time, and keeps their bytes under the texts by which they were asked for.
#pragma once

#include "runtime/net/http.h"

#include <deque>
#include <map>

namespace zenka::launcher {

class SimpleLoaderQueue : public Object {
public:
    static constexpr EventName<> COMPLETE{"complete"};
    static constexpr EventName<std::string> ERROR{"error"};            // what the file's name begins
    static constexpr EventName<double, double> PROGRESS{"progress"};   // files that are there, and all

    explicit SimpleLoaderQueue(unsigned maxThread = 3) : maxThread(maxThread) {}

    const unsigned maxThread;

    void load(const std::vector<std::string>& list);
    void unload();
    const std::map<std::string, std::string>& content() const { return content_; }

private:
    void fill();
    void onLoaded(const std::string& entry, HttpReply& reply);
    void onProgress(std::int64_t loaded, std::int64_t all);

    std::deque<std::string> waiting_;
    std::map<std::string, Ref<Fetch>> active_;
    std::map<std::string, std::string> content_;
    std::size_t all_ = 0;
};

}   // namespace zenka::launcher
