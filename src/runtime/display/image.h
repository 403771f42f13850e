// The display objects that show something: pictures, coloured quads, stretched frames, hole masks and clips.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/display/display.h"
#include "runtime/display/texture.h"

namespace zenka {

class Image : public Display {
public:
    explicit Image(Ref<Texture> texture = nullptr) : texture_(std::move(texture)) {}

    Texture* texture() const { return texture_; }
    void setTexture(const Ref<Texture>& texture);   // keeps its scale

protected:
    void paint(Pen& pen) const override;
    Rect area() const override;

private:
    Ref<Texture> texture_;
};

class Quad : public Display {
public:
    Quad(float width, float height, Colour colour = 0) : size_{0, 0, width, height}, colour_(colour) {}
    void setSize(float width, float height) { set(size_, {0, 0, width, height}); }
    void setColour(Colour colour) { set(colour_, colour); }

protected:
    void paint(Pen& pen) const override;
    Rect area() const override { return size_; }

private:
    Rect size_;
    Colour colour_;
};

// A picture whose middle stretches while its corners keep their size. A middle as high or as wide as the picture
// makes it a three-slice. Setting its width and height leaves its scale alone.
class NineSlice : public Display {
public:
    NineSlice(const Ref<Texture>& texture, const Rect& middle);
    explicit NineSlice(const Ref<Texture>& texture) : NineSlice(texture, texture->middle) {}
    void setWidth(float width) override;
    void setHeight(float height) override;

protected:
    void paint(Pen& pen) const override;
    Rect area() const override { return size_; }

private:
    const Ref<Texture> texture_;
    const Rect middle_;
    Rect size_;
};

// A dark cover with a hole, through which touches go.
class HoleMask : public Display {
public:
    HoleMask(float width, float height, Colour colour = 0) : size_{0, 0, width, height}, colour_(colour) {}
    void setHole(const Rect& hole) { set(hole_, size_.common(hole)); }

protected:
    void paint(Pen& pen) const override;
    Rect area() const override { return size_; }
    bool holds(Point own) const override { return size_.contains(own) && !hole_.contains(own); }

private:
    const Rect size_;
    const Colour colour_;
    Rect hole_;
};

// Plays textures, one after the other, while it is on a clock.
class FrameClip : public Image {
public:
    static constexpr EventName<int> SHOWN{"frameShown"};   // once for each frame, those that were skipped, too
    static constexpr EventName<> END{"clipEnd"};           // its last frame is over; also when it loops

    explicit FrameClip(std::vector<Ref<Texture>> frames, bool loop = true);

    float rate = 24;   // frames a second
    bool loop;

    int count() const { return static_cast<int>(frames_.size()); }
    int frame() const { return frame_; }
    void setFrame(int frame);
    void playOn(Clock* clock);   // after the frame event's other listeners
    void stop();

private:
    void show(int frame);
    void step();

    const std::vector<Ref<Texture>> frames_;
    Ref<Clock> clock_;
    int frame_ = 0;
    float passed_ = 0;   // of the frame that is shown
};

}   // namespace zenka
