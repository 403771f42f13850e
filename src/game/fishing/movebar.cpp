#include "game/fishing/movebar.h"

#include "game/common/gameclock.h"
#include "game/fishing/fishingvo.h"
#include "game/ui/layout.h"

#include <random>

namespace zenka {

using namespace layout;

namespace {

constexpr const char* ATLAS = "new_fishing_gpu";
constexpr float TRACK = 361, TRACK_LEFT = 59, TRACK_TOP = 46;
constexpr Point BALL{25.5f, 46};   // the point of the ball that lies on the track

}   // namespace

// ---- The ball

MoveBar::MoveBar() {
    addChild(make<Image>(LayoutPictures(ATLAS).texture("MoveBarBG0000")));
    top_ = addChild(make<Image>(LayoutPictures(ATLAS).texture("MoveBall0000")));
    top_->setPivot(BALL.x, BALL.y);
    top_->setY(TRACK_TOP);
    setTouchable(false);
    restart();
}

void MoveBar::setTopPosition(float place) {
    topPosition_ = place;
    top_->setX(TRACK_LEFT + place);
}

void MoveBar::restart() {
    stopMove();
    setTopPosition(TRACK / 2);
}

void MoveBar::startMove(bool anywhere) {
    static std::minstd_rand chance(std::random_device{}());
    if (anywhere) setTopPosition(std::uniform_real_distribution(0.f, TRACK)(chance));
    listen(gameClock(), Clock::SCREEN, &MoveBar::move);
}

void MoveBar::move(double seconds) {
    float step = v * static_cast<float>(seconds / Clock::STEP);
    const bool past = step > 0 ? topPosition_ + step > TRACK : topPosition_ + step < 0;
    if (past) {   // back from the end
        setTopPosition(step > 0 ? TRACK : 0);
        v = -v, step = -step;
    }
    setTopPosition(std::clamp(topPosition_ + step, 0.f, TRACK));
}

int MoveBar::stopMove() {
    unlisten(gameClock(), Clock::SCREEN, &MoveBar::move);
    return static_cast<int>(std::floor(topPosition_ / TRACK * 100 + 0.5f));
}

int MoveBar::gradeOf(int stop) {
    if (stop <= 10 || stop >= 91) return 1;
    return stop <= 40 || stop >= 61 ? 2 : 3;
}

// ---- The wait

TimeMoveBar::TimeMoveBar() {
    addChild(make<Image>(LayoutPictures(ATLAS).texture("ProgressBarBg0000")));
    bar_ = addChild(make<Image>(LayoutPictures(ATLAS).texture("ProgressBar0000")));
    bar_->moveTo(3, 2);
    bar_->setScaleY(0.9f);
    bar_->setScaleX(0);
    setTouchable(false);
}

void TimeMoveBar::startMove(const FishingVo& record) {
    stopMove();
    waitingTime_ = record.time1;
    timeBegin_ = gameClock()->now();
    listen(gameClock(), Clock::SCREEN, &TimeMoveBar::fill);
}

// Full when the bite is due, and empty again after the longest wait that most fish need.
void TimeMoveBar::fill() {
    const double elapsed = gameClock()->now() - timeBegin_;
    bar_->setScaleX(static_cast<float>(std::min(1.0, elapsed / waitingTime_)));
    if (elapsed < FishingConfig::TIMETOTEL) return;
    stopMove();
    raise(OVER);
}

void TimeMoveBar::stopMove() {
    bar_->setScaleX(0);
    unlisten(gameClock(), Clock::SCREEN, &TimeMoveBar::fill);
}

}   // namespace zenka
