// Work for the other cores: unpacking, hashing, decoding. It may touch nothing of the game but what it takes along.
#pragma once

#include "runtime/files/answers.h"

#include <exception>

namespace asio {
class thread_pool;
}

namespace zenka {

class Work : public Question {
public:
    // Nobody waits for it any more. Long work looks now and then.
    bool cancelled() const { return Question::cancelled() || *ending_; }

protected:
    using Question::Question;

private:
    friend class Workers;
    virtual void run() = 0;        // on another core
    virtual void handOver() = 0;   // the result, to the one who asked
    void answer() final;

    const std::atomic<bool>* ending_ = nullptr;   // of the workers
    std::exception_ptr error_;
};

class Workers : public Object {
public:
    explicit Workers(Answers* answers, int cores = 0);   // 0: all but the game's own

    // Calls work() on another core, then answers with what it returned: an empty result after an error, which
    // leaves a trace line. The function may take a const Work&, to ask whether it is cancelled.
    template <class Function, class Answer> Ref<Question> run(Function work, const Answer& answer);

private:
    ~Workers() override;
    void start(Work* work);

    const Ref<Answers> answers_;
    std::atomic<bool> ending_ = false;
    std::unique_ptr<asio::thread_pool> cores_;
};

namespace detail {

template <class Function> auto callWork(Function& function, const Work& work) {
    if constexpr (std::is_invocable_v<Function&, const Work&>) return function(work);
    else return function();
}

template <class Function> class WorkWith : public Work {
    using Result = decltype(callWork(std::declval<Function&>(), std::declval<const Work&>()));

public:
    WorkWith(Function function, const Callback<Result&>& answer)
        : Work(answer), function_(std::move(function)), answer_(answer) {}

private:
    void run() override { result_ = callWork(function_, *this); }
    void handOver() override { answer_(result_); }

    Function function_;
    Result result_{};
    const Callback<Result&> answer_;   // may take the result away
};

}   // namespace detail

template <class Function, class Answer> Ref<Question> Workers::run(Function work, const Answer& answer) {
    const auto question = make<detail::WorkWith<Function>>(std::move(work), answer);
    start(question);
    return question;
}

}   // namespace zenka
