/*
 * Turns texts into notices that rise, rest and fade, at least 0.2 seconds apart and not while a
 * window is there that they wait for. move() cuts a text into lines; show() brings each up at once
 * or puts it into waiting_, which checkQueue() empties one by one on a timer. live_ holds the
 * notices that can still be pushed up or put back into the queue.
 */
#include "game/ui/pointoutfloatflash.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/ui/fittext.h"
#include "game/ui/layout.h"
#include "runtime/device/program.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {
constexpr double GAP = 0.2, CHECK = 0.1, RISE = 0.5, STAY = 1, FADE = 0.5;   // seconds
constexpr float BELOW = 100;   // where a notice starts, seen from where it rests
constexpr float LINE = 50;     // that each newer one pushes it up
constexpr float STRIP_HEIGHT = 50, NOTICE_TOP = 10, NOTICE_BESIDE = 40;   // of the strip, and around the text on it
}   // namespace

class PointOutFloatFlash::Notice : public Display {
public:
    explicit Notice(const std::string& text) : markup(text) {
        LAYOUT.build(this);
        text_->setMarkup(markup);
        text_->setX(NOTICE_BESIDE);
        fitText(text_, strip_->width() - 2 * NOTICE_BESIDE, STRIP_HEIGHT - NOTICE_TOP);
        setTouchable(false);
    }
    // Kept so that waitFor() can queue the same text again.
    const std::string markup;
    // Where it is rising to; its y lags behind during the tween.
    float goal = 0;

private:
    static const Layout LAYOUT;
    Image* strip_ = nullptr;
    Label* text_ = nullptr;
};

// clang-format off
const Layout PointOutFloatFlash::Notice::LAYOUT{{
    image("floatBg", {0, 0, 0, STRIP_HEIGHT}).alpha(0.7f).as(&Notice::strip_),
    label({0, NOTICE_TOP}, {.size = 25, .colour = 0xFFFF00, .align = Align::CENTER}).as(&Notice::text_),
}};
// clang-format on

PointOutFloatFlash::PointOutFloatFlash() : restingLine_(screenHeight() / 2), lastShown_(-GAP) {}

PointOutFloatFlash* PointOutFloatFlash::getInstance() { return program()->only<PointOutFloatFlash>(); }

// One kind of break for each text: if there is a newline in it, only newlines cut it. An empty
// piece still becomes a notice.
void PointOutFloatFlash::move(const std::string& markup) {
    const std::string cut = markup.find('\n') != std::string::npos ? "\n" : "<br>";
    std::size_t start = 0;
    for (std::size_t end; (end = markup.find(cut, start)) != std::string::npos; start = end + cut.size())
        show(markup.substr(start, end - start));
    show(markup.substr(start));
}

void PointOutFloatFlash::waitFor(Display* window) {
    windows_.push_back(window);
    // Goes from the newest to the oldest and puts each in front: A and B on screen come back as A,
    // B, ahead of those that waited already.
    while (!live_.empty()) {
        waiting_.push_front(live_.back()->markup);
        live_.back()->dispose();
        live_.pop_back();
    }
    if (!waiting_.empty()) gameClock()->every(CHECK, bind(&PointOutFloatFlash::checkQueue));
}

bool PointOutFloatFlash::isFree() {
    std::erase_if(windows_, [](const auto& window) { return !window.get(); });
    return windows_.empty();
}

void PointOutFloatFlash::show(const std::string& markup) {
    // Nothing may overtake the queue. Of three lines sent to an idle screen the first appears, the
    // second finds no time gone by and waits, and the third waits behind it.
    if (isFree() && waiting_.empty() && gameClock()->now() - lastShown_ >= GAP) return appear(markup);
    waiting_.push_back(markup);
    gameClock()->every(CHECK, bind(&PointOutFloatFlash::checkQueue));
}

void PointOutFloatFlash::checkQueue() {
    // The timer stays on, as the waiting texts need it once the window has gone.
    if (!isFree()) return;
    if (!waiting_.empty() && gameClock()->now() - lastShown_ > GAP) {
        const std::string next = waiting_.front();
        waiting_.pop_front();
        appear(next);
    }
    if (waiting_.empty()) gameClock()->cancel(bind(&PointOutFloatFlash::checkQueue));
}

void PointOutFloatFlash::appear(const std::string& markup) {
    lastShown_ = gameClock()->now();
    // Counted from the goal, not from y, which may be halfway: with the resting line at 320, the
    // older ones go to 270, 220 and so on, however quickly notices come.
    for (const Ref<Notice>& older : live_) rise(older, older->goal - LINE);

    const auto notice = make<Notice>(markup.empty() ? "Erorr!" : markup);
    notice->moveTo((screenWidth() - notice->width()) / 2, restingLine_ + BELOW);
    Core::stage()->addChild(notice);
    live_.push_back(notice);
    rise(notice, restingLine_);
    gameClock()->after(RISE + STAY, bind(&PointOutFloatFlash::fade, notice.get()));
}

void PointOutFloatFlash::rise(Notice* notice, float y) {
    notice->goal = y;
    gameClock()->tween(notice, RISE, {toY(y)}, {.takeOver = true});
}

void PointOutFloatFlash::fade(Notice* notice) {
    // From now on newer notices no longer push it, and waitFor() does not queue it again.
    std::erase(live_, notice);
    gameClock()->tween(notice, FADE, {toAlpha(0)}, {.then = bind(&PointOutFloatFlash::end, notice)});
}

void PointOutFloatFlash::end(Notice* notice) { notice->dispose(); }

void tell(const std::string& markup) { PointOutFloatFlash::getInstance()->move(markup); }

}   // namespace zenka
