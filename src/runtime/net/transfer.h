// What the net's thread does for one request, from the first try to the last. Nobody else touches it.
#pragma once

#include "runtime/net/http.h"
#include "runtime/net/partfile.h"

#include <chrono>
#include <curl/curl.h>

namespace zenka {

class Fetch::Transfer {
public:
    Transfer(Fetch& fetch, HttpRequest request) : fetch_(fetch), request_(std::move(request)) {}
    ~Transfer() { close(); }

    const std::string& file() const { return request_.file; }
    bool silentFor(double seconds) const;

    CURL* open(const HttpLimits& limits);                   // begins a try
    bool finish(CURLcode code, const std::string& error);   // the try has ended; false if another one is to follow
    void close();

private:
    static std::size_t onBytes(char* bytes, std::size_t, std::size_t size, void* self);
    static std::size_t onHeader(char*, std::size_t, std::size_t size, void* self);
    static int onProgress(void* self, curl_off_t total, curl_off_t loaded, curl_off_t, curl_off_t sent);

    int status() const;
    std::size_t length() const;   // of the reply, as far as it is told
    std::string header(const char* name) const;
    std::string version() const;
    void openPart();
    void beginPart();
    bool whole(CURLcode code);

    Fetch& fetch_;
    const HttpRequest request_;
    CURL* curl_ = nullptr;
    curl_slist* headers_ = nullptr;
    std::chrono::steady_clock::time_point heard_;
    curl_off_t moved_ = 0;   // bytes in both directions

    // A download
    std::optional<PartFile> part_;
    std::int64_t from_ = 0;   // where this try goes on
    bool fits_ = false;       // what this try brings belongs there
    int beginnings_ = 0;      // tries that began at the beginning
    int fruitless_ = 0;       // tries in a row that brought nothing
};

}   // namespace zenka
