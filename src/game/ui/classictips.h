// Tips that follow the mouse on the overlay. Their content brings the skin of its frame.
//   classic::ToolTip::getInstance()->setTip(target, make<classic::TextTip>("<b>镖车</b>"));
#pragma once

#include "runtime/display/touch.h"
#include "runtime/text/label.h"

namespace zenka::classic {

class BaseTipSprite : public Display {
public:
    static constexpr float minWidth = 50, minHeight = 20, marginWidth = 10, marginHeight = 10;

    float offsetX = 0, offsetY = 0;   // from the target, where the user fixes the place

    // The content is made when it is first added, or at once.
    explicit BaseTipSprite(const std::string& data = "", bool buildOnAdded = true)
        : data_(data), buildOnAdded_(buildOnAdded) {}

    void setBuildUiOnAdded(bool each);   // it is made anew each time it comes on stage
    float uiWidth() const { return width(); }
    float uiHeight() const { return height(); }
    virtual Ref<Display> makeSkin() const { return nullptr; }   // with a part "mc_bg", which is sized to the content

protected:
    virtual void buildUI(const std::string&) {}
    void onMade() final;

    std::string data_;

private:
    void build() { buildUI(data_); }

    const bool buildOnAdded_;
};

class TextTip : public BaseTipSprite {
public:
    enum Mode { LEFT, CENTRED };

    explicit TextTip(const std::string& markup = "", bool buildOnAdded = true, Mode mode = CENTRED)
        : BaseTipSprite(markup, buildOnAdded), mode_(mode) {}

    void updateUi(const std::string& markup);

protected:
    void buildUI(const std::string& markup) override;

private:
    const Mode mode_;
    Label* text_ = nullptr;
};

enum class TipSide { LEFT = 1, RIGHT, UP, DOWN, LEFT_FIX, RIGHT_FIX, UP_FIX, DOWN_FIX, USER_FIX = 10, RIGHT_MOUSE };

// A content in its frame.
class Tip : public Display {
public:
    explicit Tip(const Ref<BaseTipSprite>& content);

    // Beside the target; the sides that are not fixed give way to the other one where the screen ends.
    void updateSize(const Rect& target, TipSide side);
    void placeAt(Point pointer);   // or beside the pointer

private:
    const Ref<BaseTipSprite> content_;
    Display* ground_ = nullptr;
    float width_ = 0, height_ = 0;
};

class ToolTip : public Object {
public:
    static ToolTip* getInstance();

    void setCanvas(Display* canvas);   // once
    void setTip(Display* target, const Ref<BaseTipSprite>& content, TipSide side = TipSide::UP);
    void removeTip(Display* target);
    void removeAllTip();

private:
    struct Record {
        Weak<Display> target;
        Ref<BaseTipSprite> content;
        TipSide side;
    };

    void onTouch(const Touch& touch, const Event& event);
    void hide();

    Ref<Display> canvas_;
    std::vector<Record> records_;
};

}   // namespace zenka::classic
