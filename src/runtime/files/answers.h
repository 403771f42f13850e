// Where answers from outside wait: replies of servers, results of other cores. The main loop hands them over at the
// beginning of each turn, so none comes inside the call that asked, or in the middle of a step.
#pragma once

#include "runtime/base/object.h"

#include <atomic>
#include <memory>
#include <vector>

namespace asio {
class io_context;
}

namespace zenka {

// Something that was asked and is not answered yet. Whoever may want to cancel it keeps it: dispose() does that.
// When the one who asked is gone, it is cancelled by itself; without an asker it runs to its end.
class Question : public Object {
public:
    bool cancelled() const { return cancelled_; }   // any thread may look

protected:
    explicit Question(Bound asker) : asker_(std::move(asker)) {}
    void onDispose() override { cancelled_ = true; }

private:
    friend class Answers;
    bool abandoned() const { return asker_.over() && !(asker_ == Bound()); }
    virtual void onTurn() {}     // once a turn, as long as it is under way
    virtual void answer() = 0;   // calls the one who asked

    const Bound asker_;
    std::atomic<bool> cancelled_ = false;
};

class Answers : public Object {
public:
    Answers();

    // The main loop calls this first in every turn. A test may wait some seconds for the next answer.
    void deliver(double wait = 0);

    // Something is under way; a test's clock stands still meanwhile. Whoever asks no question keeps an underWay().
    bool awaited() const;
    std::shared_ptr<void> underWay() { return others_; }

    // Calls before the next step, and never inside the call that asks.
    void soon(Callback<> call);

    // Other threads know a question by its plain pointer. It stays until they give it back, cancelled or not.
    void expect(Question* question) { open_.emplace_back(question); }
    void giveBack(Question* question);   // from any thread

    std::shared_ptr<void> lookingUp() { return lookUps_; }   // to be kept until a name is known

    asio::io_context& context() { return *context_; }   // what is posted here runs in deliver()

private:
    ~Answers() override;
    void finish(Question* question);

    std::vector<Ref<Question>> open_;
    std::shared_ptr<void> others_ = std::make_shared<char>(), lookUps_ = std::make_shared<char>();
    std::unique_ptr<asio::io_context> context_;
};

}   // namespace zenka
