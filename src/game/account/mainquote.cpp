/*
 * Shows short messages on one reusable line, which rises from the middle of the stage and is then
 * taken off. init() has to come before open(), and a message is dropped if the root is gone or not
 * on a stage.
 */
#include "game/account/mainquote.h"

#include "runtime/device/program.h"
#include "runtime/display/motion.h"

namespace zenka::account {

namespace {
constexpr TextStyle STYLE{.font = "宋体", .size = 25, .colour = 0x99FFFF, .wraps = false};
constexpr float HEIGHT = 40, EDGE = 24, GOAL = 100;
constexpr double SECONDS = 2;
}   // namespace

void MainQuote::init(Display* root) {
    auto* const quote = program()->only<MainQuote>();
    quote->root_ = root;
    quote->line_ = make<Display>();
    quote->line_->setTouchable(false);
    quote->plate_ = quote->line_->addChild(make<Quad>(0.f, HEIGHT, 0x0A1A24));
    quote->plate_->setAlpha(0.85f);
    quote->text_ = quote->line_->addChild(make<Label>("", STYLE));
}

void MainQuote::open(const std::string& text) { program()->only<MainQuote>()->show(text); }

void MainQuote::show(const std::string& text) {
    Stage* const stage = root_.get() ? root_.get()->stage() : nullptr;
    if (!stage) return;
    text_->setText(text);
    // The order matters: the text gives the plate its width, and the plate gives the line the
    // width by which it is centred. A text of 200 makes a plate of 248.
    plate_->setSize(text_->width() + 2 * EDGE, HEIGHT);
    text_->moveTo(EDGE, (HEIGHT - text_->height()) / 2);
    line_->moveTo((static_cast<float>(stage->pixelWidth) - line_->width()) / 2,
                  (static_cast<float>(stage->pixelHeight) - HEIGHT) / 2);
    stage->addChild(line_);
    // On a stage 720 high the line rises from 340 to 100. A message that comes meanwhile takes
    // over the motion, so the earlier one's end does not hide it.
    stage->clock->tween(line_, SECONDS, {toY(GOAL)},
                        {.ease = Ease::QUAD_OUT, .takeOver = true, .then = bind(&MainQuote::hide)});
}

// line_ still holds the display, ready for the next message.
void MainQuote::hide() { line_->removeFromParent(); }

}   // namespace zenka::account
