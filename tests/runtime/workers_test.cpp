#include "runtime/files/workers.h"

#include "tests/support/outside.h"

#include <algorithm>
#include <thread>

namespace zenka {

namespace {
class Reader : public Object {
public:
    template <class Work> Ref<Question> read(Workers* workers, Work work) {
        return workers->run(work, bind(&Reader::onText));
    }
    std::vector<std::string> texts;

private:
    void onText(std::string& text) { texts.push_back(std::move(text)); }
};
// Takes 2 ms for what it was given.
class SlowReader : public Object {
public:
    void read(Workers* workers) {
        workers->run([] { return 7; }, bind(&SlowReader::onNumber));
    }
    int numbers = 0;

private:
    void onNumber() {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        ++numbers;
    }
};

}   // namespace

using WorkersTest = Outside;

TEST_F(WorkersTest, AResultComesBetweenStepsToWhoeverStillWantsIt) {
    Ref<Workers> workers = make<Workers>(answers, 2);
    const Ref<Reader> reader = make<Reader>(), gone = make<Reader>();
    std::atomic<int> begun = 0, ended = 0;
    const auto untilCancelled = [&](const Work& work) {
        for (++begun; !work.cancelled();) std::this_thread::yield();
        ++ended;
        return std::string("too late");
    };

    const auto cancelled = reader->read(workers, untilCancelled);
    gone->read(workers, untilCancelled);
    while (begun < 2) std::this_thread::yield();
    cancelled->dispose();
    gone->dispose();
    reader->read(workers, [] { return std::string("town"); });
    reader->read(workers, []() -> std::string { throw std::runtime_error("this is no archive"); });

    EXPECT_TRUE(reader->texts.empty());
    ASSERT_TRUE(until([&] { return reader->texts.size() == 2 && ended == 2; }));
    EXPECT_TRUE(gone->texts.empty());
    std::ranges::sort(reader->texts);
    EXPECT_EQ(reader->texts, (std::vector<std::string>{"", "town"}));
    expectedTrace = {"Workers failed at work for another core: this is no archive"};

    reader->read(workers, untilCancelled);
    while (begun < 3) std::this_thread::yield();
    workers = nullptr;
    freeReleased();
    EXPECT_EQ(ended, 3) << "the end of the program does not wait for long work";
}

TEST_F(WorkersTest, ManyAnswersAtOnceDoNotHoldUpTheLoop) {
    Ref<Workers> workers = make<Workers>(answers, 2);
    const Ref<SlowReader> reader = make<SlowReader>();
    for (int i = 0; i < 20; ++i) reader->read(workers);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));   // all have come

    answers->deliver(1);
    EXPECT_LE(reader->numbers, 3);
    EXPECT_TRUE(until([&] { return reader->numbers == 20; }));
}

}   // namespace zenka
