// Fetches a list of files from the web and from this device, as bytes.
#pragma once

#include "handover/loaderqueue.h"

namespace zenka {
struct HttpReply;
}

namespace zenka::launcher {

class SimpleLoaderQueue : public LoaderQueue<std::string> {
public:
    explicit SimpleLoaderQueue(unsigned maxThread = 3) : LoaderQueue(maxThread) {}

private:
    Ref<Object> start(const std::string& entry) override;
    void onReply(const std::string& entry, HttpReply& reply);
    void onProgress(std::int64_t loaded, std::int64_t all);
};

}   // namespace zenka::launcher
