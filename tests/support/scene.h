// What tests start from.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/base/errors.h"
#include "runtime/module/module.h"

#include <gtest/gtest.h>

namespace zenka {

// At the end of each test nothing may be left over, and no error may have gone unnoticed.
class Tidy : public testing::Test {
protected:
    Tidy() {
        freeReleased();   // what earlier tests have let go
        before = Object::living();
        setTrace([this](const std::string& line) { trace.push_back(line); });
    }

    void TearDown() override {
        freeReleased();
        EXPECT_EQ(Object::living(), before) << "something holds itself";
        EXPECT_EQ(trace, expectedTrace);
    }

    int before = 0;
    std::vector<std::string> trace;
    std::vector<std::string> expectedTrace;
};

// The small scene: a stage, its root context and a clock turned by hand.
class Scene : public Tidy {
protected:
    void TearDown() override {
        if (stage) stage->dispose();
        if (root) root->dispose();
        stage = nullptr;
        root = nullptr;
        clock = nullptr;
        Tidy::TearDown();
    }

    Ref<Stage> stage = make<Stage>();
    Ref<Context> root = make<Context>(stage.get());
    Ref<Clock> clock = stage->clock;
};

// Writes down what it hears.
class Ear : public Object {
public:
    std::string heard;
    template <class... P> void hear(Object* source, const EventName<P...>& name, const char* word) {
        listenWith(source, name, boundFor<Passed<P>..., const Event&>(bind(&Ear::note, word)), false, {});
    }
    Callback<> call(const char* word) { return bind(&Ear::note, word); }

private:
    void note(const std::string& word) { heard += (heard.empty() ? "" : " ") + word; }
};

}   // namespace zenka
