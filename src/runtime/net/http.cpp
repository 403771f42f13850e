#include "runtime/net/http.h"

#include "runtime/net/transfer.h"

#include <algorithm>
#include <deque>
#include <mutex>
#include <thread>

namespace zenka {

namespace {
constexpr int LOOK_AGAIN = 50;   // milliseconds, for what was cancelled and who has fallen silent
constexpr int LONG = 60'000;     // milliseconds; whoever asks wakes the thread
}   // namespace

Fetch::Fetch(HttpRequest request, Callback<HttpReply&> answer)
    : Question(answer), answer_(std::move(answer)), transfer_(std::make_unique<Transfer>(*this, std::move(request))) {}

Fetch::~Fetch() = default;

void Fetch::onTurn() {
    const std::int64_t loaded = loaded_;
    if (loaded == told_) return;
    told_ = loaded;
    raise(PROGRESS, loaded, total_.load());
}

// The net's thread and what it works on.
class Http::Loop {
public:
    Loop(Answers& answers, HttpLimits limits);
    ~Loop();

    void add(Fetch* fetch);

private:
    void run(const std::stop_token& stop);
    void takeAsked();
    void start();
    void dropCancelledAndSilent();
    void finishDone();
    void end(Fetch* fetch, CURLcode code, const std::string& error = {});
    void giveBack(Fetch* fetch, const std::string& error);

    Answers& answers_;
    const HttpLimits limits_;
    CURLM* const multi_;

    std::mutex mutex_;
    std::vector<Fetch*> asked_;   // guarded by the mutex; all below belongs to the thread
    std::deque<Fetch*> waiting_;
    std::vector<std::pair<Fetch*, CURL*>> running_;
    std::jthread thread_;
};

Http::Loop::Loop(Answers& answers, HttpLimits limits) : answers_(answers), limits_(limits), multi_(curl_multi_init()) {
    curl_multi_setopt(multi_, CURLMOPT_MAXCONNECTS, static_cast<long>(limits.atOnce));
    thread_ = std::jthread([this](const std::stop_token& stop) { run(stop); });
}

Http::Loop::~Loop() {
    thread_.request_stop();
    curl_multi_wakeup(multi_);
    thread_.join();
    curl_multi_cleanup(multi_);
}

void Http::Loop::add(Fetch* fetch) {
    const std::lock_guard lock(mutex_);
    asked_.push_back(fetch);
    if (asked_.size() == 1) curl_multi_wakeup(multi_);
}

void Http::Loop::run(const std::stop_token& stop) {
    while (!stop.stop_requested()) {
        int count = 0;
        curl_multi_perform(multi_, &count);
        finishDone();
        takeAsked();
        dropCancelledAndSilent();
        start();
        curl_multi_poll(multi_, nullptr, 0, running_.empty() ? LONG : LOOK_AGAIN, nullptr);   // at once after a start
    }
    takeAsked();
    for (const auto& [fetch, curl] : running_) {
        curl_multi_remove_handle(multi_, curl);
        waiting_.push_back(fetch);
    }
    for (Fetch* fetch : waiting_) giveBack(fetch, "the net is closed");
}

void Http::Loop::takeAsked() {
    const std::lock_guard lock(mutex_);
    waiting_.insert(waiting_.end(), asked_.begin(), asked_.end());
    asked_.clear();
}

void Http::Loop::dropCancelledAndSilent() {
    for (const auto& [fetch, curl] : std::vector(running_))
        if (fetch->cancelled() || fetch->transfer_->silentFor(limits_.silence))
            end(fetch, CURLE_OPERATION_TIMEDOUT, "the server has fallen silent");
    std::erase_if(waiting_, [this](Fetch* fetch) {
        if (!fetch->cancelled()) return false;
        giveBack(fetch, "cancelled");
        return true;
    });
}

// Two downloads into one file follow each other.
void Http::Loop::start() {
    const auto free = [this](Fetch* fetch) {
        const std::string& file = fetch->transfer_->file();
        const auto same = [&](const auto& other) { return other.first->transfer_->file() == file; };
        return file.empty() || std::ranges::none_of(running_, same);
    };
    while (running_.size() < static_cast<std::size_t>(limits_.atOnce)) {
        const auto next = std::ranges::find_if(waiting_, free);
        if (next == waiting_.end()) return;

        Fetch* fetch = *next;
        waiting_.erase(next);
        CURL* curl = fetch->transfer_->open(limits_);
        curl_multi_add_handle(multi_, curl);
        running_.emplace_back(fetch, curl);
    }
}

void Http::Loop::finishDone() {
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        Fetch* fetch = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &fetch);
        end(fetch, message->data.result);
    }
}

void Http::Loop::end(Fetch* fetch, CURLcode code, const std::string& error) {
    const auto place = std::ranges::find(running_, fetch, &std::pair<Fetch*, CURL*>::first);
    curl_multi_remove_handle(multi_, place->second);
    running_.erase(place);
    const bool over = fetch->cancelled() || fetch->transfer_->finish(code, error);
    fetch->transfer_->close();
    if (over) giveBack(fetch, fetch->reply_.error);
    else waiting_.push_front(fetch);
}

// Its file is closed first: the next request may be about the same one.
void Http::Loop::giveBack(Fetch* fetch, const std::string& error) {
    fetch->reply_.error = error;
    fetch->transfer_ = nullptr;
    answers_.giveBack(fetch);
}

Http::Http(Answers* answers, HttpLimits limits) : answers_(answers) {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    loop_ = std::make_unique<Loop>(*answers, limits);
}

Http::~Http() = default;

Ref<Fetch> Http::send(HttpRequest request, Callback<HttpReply&> answer) {
    const auto fetch = make<Fetch>(std::move(request), std::move(answer));
    answers_->expect(fetch);
    loop_->add(fetch);
    return fetch;
}

}   // namespace zenka
