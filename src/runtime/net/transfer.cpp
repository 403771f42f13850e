#include "runtime/net/transfer.h"

#include <algorithm>

namespace zenka {

namespace {
using Time = std::chrono::steady_clock;
constexpr int MOST_TRIES = 4;
constexpr curl_off_t MOST_AHEAD = 64 << 20;   // bytes; a server may tell any length
}   // namespace

CURL* Fetch::Transfer::open(const HttpLimits& limits) {
    curl_ = curl_easy_init();
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(curl_, option, value); };
    constexpr std::string_view FILE = "file://";   // a plain path follows, as everywhere in the game
    const std::size_t place = request_.url.starts_with(FILE) ? FILE.size() : 0;
    if (request_.url.substr(place).starts_with('/')) {
        char* path = curl_easy_escape(curl_, request_.url.c_str() + place + 1, 0);
        set(CURLOPT_URL, ("file:///" + std::string(path)).c_str());
        curl_free(path);
    } else {
        set(CURLOPT_URL, request_.url.c_str());
    }
    if (request_.url.starts_with("http://127.0.0.1")) set(CURLOPT_PROXY, "");   // it would look on its own machine
    set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);   // whoever leaves does not wait until a name has been looked up
    set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(limits.connecting * 1000));
    set(CURLOPT_MAXAGE_CONN, 15L);   // seconds; after a sleep, or on another net, nobody answers on an old connection
    set(CURLOPT_PRIVATE, &fetch_);

    headers_ = curl_slist_append(nullptr, "Expect:");   // or a long body waits for a word of the server
    for (const std::string& line : request_.headers) headers_ = curl_slist_append(headers_, line.c_str());
    if (!request_.file.empty()) openPart();
    set(CURLOPT_HTTPHEADER, headers_);
    if (request_.body) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body->size()));
        set(CURLOPT_POSTFIELDS, request_.body->c_str());
    }

    set(CURLOPT_WRITEFUNCTION, &onBytes);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_HEADERFUNCTION, &onHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, &onProgress);
    set(CURLOPT_XFERINFODATA, this);
    heard_ = Time::now();
    moved_ = 0;
    return curl_;
}

void Fetch::Transfer::close() {
    curl_easy_cleanup(curl_);
    curl_slist_free_all(headers_);
    curl_ = nullptr;
    headers_ = nullptr;
}

bool Fetch::Transfer::silentFor(double seconds) const {
    return Time::now() - heard_ > std::chrono::duration<double>(seconds);
}

int Fetch::Transfer::status() const {
    long status = 0;
    curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

std::string Fetch::Transfer::header(const char* name) const {
    curl_header* header = nullptr;
    return curl_easy_header(curl_, name, 0, CURLH_HEADER, -1, &header) == CURLHE_OK ? header->value : "";
}

// What tells one version of a file from the next. A weak tag stands for versions that differ in some bytes.
std::string Fetch::Transfer::version() const {
    const std::string tag = header("ETag");
    return tag.empty() || tag.starts_with("W/") ? header("Last-Modified") : tag;
}

std::size_t Fetch::Transfer::length() const {
    curl_off_t told = 0;
    curl_easy_getinfo(curl_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &told);
    return static_cast<std::size_t>(std::clamp<curl_off_t>(told, 0, MOST_AHEAD));
}

std::size_t Fetch::Transfer::onBytes(char* bytes, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    if (!transfer.part_) {
        std::string& body = transfer.fetch_.reply_.body;
        if (body.empty()) body.reserve(transfer.length());   // or a large one is moved again and again while it grows
        body.append(bytes, size);
        return size;
    }
    if (transfer.status() >= 400) return size;   // a page about the error is not the file
    if (!transfer.fits_) transfer.beginPart();
    if (!transfer.fits_) return 0;
    transfer.part_->append({bytes, size});
    return transfer.part_->refused() ? 0 : size;
}

std::size_t Fetch::Transfer::onHeader(char*, std::size_t, std::size_t size, void* self) {
    static_cast<Transfer*>(self)->heard_ = Time::now();
    return size;
}

int Fetch::Transfer::onProgress(void* self, curl_off_t total, curl_off_t loaded, curl_off_t, curl_off_t sent) {
    auto& transfer = *static_cast<Transfer*>(self);
    if (transfer.moved_ != loaded + sent) {
        transfer.moved_ = loaded + sent;
        transfer.heard_ = Time::now();
    }
    transfer.fetch_.total_ = total > 0 ? transfer.from_ + total : 0;
    transfer.fetch_.loaded_ = transfer.from_ + loaded;
    return 0;
}

void Fetch::Transfer::openPart() {
    if (!part_) part_.emplace(request_.file);
    fits_ = false;
    from_ = part_->version().empty() ? 0 : part_->size();
    if (from_ == 0) return;

    curl_easy_setopt(curl_, CURLOPT_RANGE, (std::to_string(from_) + "-").c_str());
    headers_ = curl_slist_append(headers_, ("If-Range: " + part_->version()).c_str());
}

// The first bytes of a try. A server may send another piece than it was asked for, or one of another version, or all.
void Fetch::Transfer::beginPart() {
    if (status() == 206) {
        fits_ = header("Content-Range").starts_with("bytes " + std::to_string(from_) + "-") &&
                (version().empty() || version() == part_->version());
        if (!fits_) part_->startOver("");
    } else {
        fits_ = true;
        from_ = 0;
        part_->startOver(version());
    }
}

bool Fetch::Transfer::whole(CURLcode code) {
    if (code != CURLE_OK) return false;
    if (!fits_) beginPart();   // an empty file brings no bytes
    return fits_ && (status() != 206 || header("Content-Range").ends_with("/" + std::to_string(part_->size())));
}

bool Fetch::Transfer::finish(CURLcode code, const std::string& error) {
    HttpReply& reply = fetch_.reply_;
    reply.status = status();
    reply.error = !error.empty() ? error : code != CURLE_OK ? curl_easy_strerror(code) : "";
    if (reply.status >= 400) reply.error = "the server answers " + std::to_string(reply.status);
    const bool outOfRange = part_ && reply.status == 416;   // what is there is no part of this file
    if (!part_ || (reply.status >= 400 && !outOfRange)) return true;

    const bool done = !outOfRange && whole(code);
    if (done) part_->finish();
    if (outOfRange) part_->startOver("");
    if (part_->refused()) reply.error = HttpReply::NO_ROOM;
    if (done || part_->refused()) return true;

    if (reply.error.empty()) reply.error = "the file comes in pieces that do not fit";
    if (from_ == 0) ++beginnings_;
    fruitless_ = part_->size() > from_ ? 0 : fruitless_ + 1;
    return std::max(beginnings_, fruitless_) == MOST_TRIES;
}

}   // namespace zenka
