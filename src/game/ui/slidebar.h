// The old scroll bar: a thumb in a trough between two arrows. Whoever has a list moves it by the percent that this tells.
#pragma once

#include "game/ui/classicbuttons.h"

namespace zenka::classic {

class SlideBar : public UIComponent {
public:
    enum Direction { DOWN, ACROSS };

    explicit SlideBar(const Ref<Display>& skin = {}, double visibleScale = 100, double moveCellScale = 1,
                      Direction direction = DOWN);

    double visibleScale() const { return visibleScale_; }   // how much of the list is in sight, in percent
    void setVisibleScale(double percent);
    double moveCellScale;   // how far an arrow moves the thumb, in percent of its way
    Direction direction() const { return direction_; }

    void scrollToPercent(double share);   // from 0 to 1
    void scrollToBottom() { scrollToPercent(1); }
    double value() const;   // in percent

protected:
    void skinComplete() override;
    void updateDisplayList() override;

private:
    float at(const Display* part) const { return direction_ == ACROSS ? part->x() : part->y(); }
    float length(const Display* part) const { return direction_ == ACROSS ? part->width() : part->height(); }
    float way() const { return length(truck_) - length(track_); }
    void place(float offset);
    void moveBy(float units);
    void onTopButton() { moveBy(static_cast<float>(-way() * moveCellScale / 100)); }
    void onBottomButton() { moveBy(static_cast<float>(way() * moveCellScale / 100)); }
    void onThumb(const Touch& touch);

    Button* topBtn_ = nullptr;
    Button* bottomBtn_ = nullptr;
    Display* truck_ = nullptr;   // the trough
    Display* track_ = nullptr;   // the thumb
    double visibleScale_;
    const Direction direction_;
    Point finger_;   // at the last step of a drag
};

}   // namespace zenka::classic
