#include "runtime/files/answers.h"

#include "runtime/files/rouse.h"

#include <algorithm>
#include <asio/io_context.hpp>
#include <asio/post.hpp>
#include <chrono>
#include <cmath>

namespace zenka {

namespace {
using Time = std::chrono::steady_clock;
constexpr auto MOST = std::chrono::milliseconds(4);   // a turn; what is left waits for the next one

class Soon : public Question {
public:
    explicit Soon(Callback<> call) : Question(call), call_(std::move(call)) {}

private:
    void answer() override { call_(); }
    const Callback<> call_;
};
}   // namespace

Answers::Answers() : context_(std::make_unique<asio::io_context>()) {
    context_->get_executor().on_work_started();   // it has never run out of work, so it can always be asked for more
}

// A name that is being looked up cannot be given up, and whoever leaves does not wait for it.
Answers::~Answers() {
    if (lookUps_.use_count() > 1) (void)context_.release();
}

void Answers::deliver(double wait) {
    for (std::size_t i = 0; i < open_.size(); ++i) {   // those who hear of progress may ask for more
        const Ref<Question> question = open_[i];
        if (question->abandoned()) question->dispose();
        if (!question->disposed()) question->onTurn();
    }
    if (wait > 0) context_->run_one_for(std::chrono::microseconds(std::llround(wait * 1e6)));
    for (const auto end = Time::now() + MOST; context_->poll_one() > 0 && Time::now() < end;) {}
}

bool Answers::awaited() const {
    return others_.use_count() > 1 || std::ranges::any_of(open_, [](Question* open) { return !open->disposed(); });
}

void Answers::soon(Callback<> call) {
    const auto question = make<Soon>(std::move(call));
    expect(question);
    giveBack(question);
}

void Answers::giveBack(Question* question) {
    asio::post(*context_, [this, question] { finish(question); });
    if (void (*const call)() = rouse) call();
}

void Answers::finish(Question* question) {
    const Ref<Question> hold = question;
    std::erase(open_, hold);
    if (question->disposed()) return;

    question->onTurn();
    if (!question->disposed()) question->answer();
}

}   // namespace zenka
