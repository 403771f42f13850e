// The clocks outside the game: the steady one, the wall clock and the game server's. Game code asks them here and
// never the system, so that tests can turn them by hand.
#pragma once

#include "runtime/files/answers.h"

#include <ctime>

namespace zenka {

class Times : public Object {
public:
    virtual double steady() const;                // seconds; never jumps, and goes on while the device sleeps
    virtual double wall() const;                  // seconds since 1970; the player may set it to anything
    virtual std::tm date(double seconds) const;   // of such a moment, in the device's zone

    // Seconds since 1970 as the game server counts them: what it told last, carried on by the steady clock.
    double server() const { return (serverKnown_ ? serverAhead_ + steady() : wall()); }
    void setServer(double seconds) { serverAhead_ = seconds - steady(), serverKnown_ = true; }
    // The server has told its time at some moment since then, which is one of steady(). An answer may be old.
    void setServerSince(double asked, double seconds);

private:
    double serverAhead_ = 0;
    bool serverKnown_ = false;
};

// All clocks, turned by a test. They stand still while an answer is awaited.
class HandTimes : public Times {
public:
    static constexpr double START = 1'600'000'000;   // 13 September 2020, 12:26:40 in Greenwich

    explicit HandTimes(const Ref<Answers>& answers) : answers_(answers) {}

    bool slow = false;        // a test about slowness: time goes on all the same
    double zone = 8 * 3600;   // seconds ahead of Greenwich

    void turn(double seconds) {
        if (slow || !answers_->awaited()) passed_ += seconds;
    }
    double steady() const override { return passed_; }
    double wall() const override { return START + passed_; }
    std::tm date(double seconds) const override;

private:
    const Ref<Answers> answers_;
    double passed_ = 0;
};

}   // namespace zenka
