#include "runtime/display/libraryclip.h"

namespace zenka {

Display* LibraryClip::addFrame(const std::string& label) {
    Display* const content = frames_.emplace_back(Frame{label, zenka::make<Display>()}).content;
    if (count() == 1) addChild(content);
    return content;
}

const std::string& LibraryClip::label() const {
    static const std::string NONE;
    for (int i = std::min(frame_, count() - 1); i >= 0; --i)
        if (const std::string& label = frames_[static_cast<std::size_t>(i)].label; !label.empty()) return label;
    return NONE;
}

int LibraryClip::find(const std::string& label) const {
    const auto found = std::ranges::find(frames_, label, &Frame::label);
    return label.empty() || found == frames_.end() ? -1 : static_cast<int>(found - frames_.begin());
}

void LibraryClip::setFrame(int frame) {
    frame = std::clamp(frame, 0, std::max(0, count() - 1));
    if (frame == frame_ || count() == 0) return;

    frames_[static_cast<std::size_t>(frame_)].content->removeFromParent();
    addChild(frames_[static_cast<std::size_t>(frame)].content);
    frame_ = frame;
    if (const auto call = calls_.find(frame); call != calls_.end()) Callback<>(call->second)();
}

bool LibraryClip::setFrame(const std::string& label) {
    const int frame = find(label);
    if (frame >= 0) setFrame(frame);
    return frame >= 0;
}

void LibraryClip::playOn(Clock* clock) {
    if (clock_.get() == clock) return;
    stop();
    clock_ = clock;
    listen(clock, Clock::FRAME, &LibraryClip::step);
}

void LibraryClip::stop() {
    if (clock_) unlisten(clock_, Clock::FRAME, &LibraryClip::step);
    clock_ = nullptr;
}

// Whoever hears the end may stop the clip or send it elsewhere.
void LibraryClip::step() {
    const int last = frame_;
    if (last + 1 < count()) return setFrame(last + 1);
    raise(END);
    if (clock_ && frame_ == last) setFrame(0);
}

std::map<std::string, Library::Maker>& Library::makers() {
    static std::map<std::string, Maker> all;
    return all;
}

}   // namespace zenka
