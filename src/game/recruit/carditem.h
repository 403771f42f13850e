// The altar's cards, one a pool: the front tells what waits there, the back has the two ways to call.
#pragma once

#include "game/recruit/pubmodel.h"
#include "game/ui/layout.h"

namespace zenka {

// A price with the sign of its currency.
class PriceTag : public Display {
public:
    explicit PriceTag(float width);
    void show(const PubVo& pool, const std::string& price);

private:
    const float width_;
    FrameClip* sign_ = nullptr;
    Label* text_ = nullptr;
};

class CardItem : public Display {
public:
    static constexpr EventName<PubVo&> CLICK_CALL_ONE{"click_call_one"}, CLICK_CALL_TEN{"click_call_ten"};
    static constexpr EventName<> OPENED{"open"};   // the back has come up

    explicit CardItem(int index);
    void setData(PubVo* pool);
    void updateCdTime();
    void updateFreeCount();

    static std::string priceOfOne(const PubVo& pool);   // or how many are free
    static std::string priceOfTen(const PubVo& pool);

    GpuReelButton *btnCall = nullptr, *btnCallOne = nullptr;

private:
    void slide(bool toBack);
    void onBack() { raiseUp(OPENED); }
    void onRest() { faces_->setTouchable(true); }
    void callOne() {
        if (vo_) raise(CLICK_CALL_ONE, *vo_);
    }
    void callTen() {
        if (vo_) raise(CLICK_CALL_TEN, *vo_);
    }

    Ref<PubVo> vo_;
    Display* faces_ = nullptr;
    Label *txtLeftTime = nullptr, *txtLeftTime1 = nullptr, *txtCallTip = nullptr;
    PriceTag *price_ = nullptr, *priceOne_ = nullptr, *priceTen_ = nullptr;
};

}   // namespace zenka
