#include "runtime/display/image.h"

#include "runtime/display/drawing.h"

#include <array>
#include <climits>

namespace zenka {

void Image::setTexture(const Ref<Texture>& texture) {
    if (texture_.get() == texture.get()) return;
    const bool fits = texture && texture->fitsFor(texture_);
    texture_ = texture;
    fits ? changed() : rearranged();
}

void Image::paint(Pen& pen) const {
    if (!texture_) return;
    for (const Texture::Part& part : texture_->parts) pen.picture(part);
}

Rect Image::area() const { return texture_ ? Rect{0, 0, texture_->width, texture_->height} : Rect{}; }

void Quad::paint(Pen& pen) const { pen.plain(size_, colour_); }

NineSlice::NineSlice(const Ref<Texture>& texture, const Rect& middle)
    : texture_(texture), middle_(middle), size_{0, 0, texture->width, texture->height} {}

void NineSlice::setWidth(float width) {
    set(size_, {0, 0, scaleX() == 0 ? width : width / std::abs(scaleX()), size_.height});
}

void NineSlice::setHeight(float height) {
    set(size_, {0, 0, size_.width, scaleY() == 0 ? height : height / std::abs(scaleY())});
}

// Cuts each part at the edges of the middle, and says where these cuts lie when the picture is stretched.
void NineSlice::paint(Pen& pen) const {
    struct Cuts {
        std::array<int, 4> from;
        std::array<float, 4> to;
    };
    const auto cut = [](float start, float length, float middle, float middleEnd, float whole, float size) {
        const float corners = whole - (middleEnd - middle);
        const float squeeze = corners > size ? size / corners : 1;   // smaller than its corners
        const float stretch = middleEnd > middle ? std::max(0.f, size - corners) / (middleEnd - middle) : 0;
        Cuts cuts;
        for (int i = 0; const float edge : {start, middle, middleEnd, start + length}) {
            const float at = std::clamp(edge, start, start + length);
            const float inMiddle = std::clamp(at, middle, middleEnd) - middle;
            cuts.from[i] = static_cast<int>(at - start);
            cuts.to[i++] = (at - inMiddle) * squeeze + inMiddle * stretch;
        }
        return cuts;
    };
    for (const Texture::Part& part : texture_->parts) {
        const Rect& place = part.place;
        const Cuts across = cut(place.x, place.width, middle_.x, middle_.right(), texture_->width, size_.width);
        const Cuts down = cut(place.y, place.height, middle_.y, middle_.bottom(), texture_->height, size_.height);
        for (int row = 0; row < 3; ++row) {
            const int height = down.from[row + 1] - down.from[row];
            if (height == 0) continue;   // above the middle of a three-slice, or below it
            for (int column = 0; column < 3; ++column)
                if (const int width = across.from[column + 1] - across.from[column])
                    pen.picture(part,
                                {across.to[column], down.to[row], across.to[column + 1] - across.to[column],
                                 down.to[row + 1] - down.to[row]},
                                part.x + across.from[column], part.y + down.from[row], width, height);
        }
    }
}

void HoleMask::paint(Pen& pen) const {
    pen.plain({0, 0, size_.width, hole_.y}, colour_);
    pen.plain({0, hole_.y, hole_.x, hole_.height}, colour_);
    pen.plain({hole_.right(), hole_.y, size_.width - hole_.right(), hole_.height}, colour_);
    pen.plain({0, hole_.bottom(), size_.width, size_.height - hole_.bottom()}, colour_);
}

FrameClip::FrameClip(std::vector<Ref<Texture>> frames, bool loop)
    : Image(frames.empty() ? nullptr : frames[0]), loop(loop), frames_(std::move(frames)) {}

void FrameClip::setFrame(int frame) {
    passed_ = 0;
    show(std::clamp(frame, 0, std::max(0, count() - 1)));
}

void FrameClip::show(int frame) {
    frame_ = frame;
    if (frame < count()) setTexture(frames_[static_cast<std::size_t>(frame)]);
}

void FrameClip::playOn(Clock* clock) {
    if (clock_.get() == clock) return;
    stop();
    clock_ = clock;
    listen(clock, Clock::FRAME, &FrameClip::step, {.priority = INT_MIN});
}

void FrameClip::stop() {
    if (clock_) unlisten(clock_, Clock::FRAME, &FrameClip::step);
    clock_ = nullptr;
}

// Whoever hears a frame or the end may stop the clip, play it on, send it to another frame or dispose it.
void FrameClip::step() {
    constexpr float ROUNDING = 1e-4f;   // so that 24 steps are a second at any rate
    passed_ += rate * static_cast<float>(Clock::STEP);
    while (passed_ >= 1 - ROUNDING && clock_ && !silent()) {
        passed_ = std::max(0.f, passed_ - 1);
        const int last = frame_;
        if (last + 1 >= count()) {
            const bool looped = loop;
            if (!looped) stop();
            raise(END);
            if (looped && !loop && frame_ == last) stop();   // whoever heard that wants no further round
            if (!clock_ || !loop || frame_ != last) continue;
            show(0);
        } else {
            show(last + 1);
        }
        raise(SHOWN, frame_);
    }
}

}   // namespace zenka
