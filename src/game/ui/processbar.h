// Bars that show a share of something: health, experience, progress.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class BaseProcessBarComponent : public Display {
public:
    enum Direct { ACROSS, UPRIGHT };

    BaseProcessBarComponent(const Ref<Display>& back, const Ref<Display>& fill, float length, float percent,
                            Direct direct = ACROSS);

    void changeSkin(const Ref<Display>& back, const Ref<Display>& fill);   // none: keeps the one it has
    virtual void setBackWidth(float length);
    virtual void setPercent(float share);   // from 0 to 1
    void setHGap(float gap);
    float hGap() const { return gap_; }
    float currentPercent() const { return share_; }
    Display* backImage() const { return back_; }
    Display* processImage() const { return fill_; }

    float minWidth = 10;   // of a fill that shows anything at all

private:
    void setLength(Display* part, float length) {
        direct_ == ACROSS ? part->setWidth(length) : part->setHeight(length);
    }
    void exchange(Display*& part, const Ref<Display>& other);
    void placeFill();

    const Direct direct_;
    Display* back_ = nullptr;
    Display* fill_ = nullptr;
    float length_;
    float share_;
    float gap_ = 0;   // between the ends of the back and the fill
};

// The bar of the windows.
class ZenkaProcessBarComponent : public BaseProcessBarComponent {
public:
    explicit ZenkaProcessBarComponent(float length, float percent = 0, const std::string& fill = "process0BarImage",
                                      const std::string& back = "process1BackImage");

    void changeSkinByType(int number = 0);   // 0 jade, 1 blue, 2 red, 3 purple, 4 gold
};

}   // namespace zenka
