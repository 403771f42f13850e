#include "game/ui/processbar.h"

#include "game/ui/layout.h"

namespace zenka {

BaseProcessBarComponent::BaseProcessBarComponent(const Ref<Display>& back, const Ref<Display>& fill, float length,
                                                 float percent, Direct direct)
    : direct_(direct), length_(length), share_(percent) {
    changeSkin(back, fill);
}

void BaseProcessBarComponent::changeSkin(const Ref<Display>& back, const Ref<Display>& fill) {
    exchange(back_, back);
    exchange(fill_, fill);
    setBackWidth(length_);
    placeFill();
}

void BaseProcessBarComponent::exchange(Display*& part, const Ref<Display>& other) {
    if (other && part) removeChild(part);
    if (other) part = other;
    addChild(part);   // the fill comes last, and so lies on the back
}

void BaseProcessBarComponent::placeFill() {
    if (direct_ == ACROSS) fill_->moveTo(gap_, (back_->height() - fill_->height()) / 2);
    else fill_->moveTo((back_->width() - fill_->width()) / 2, gap_);
}

void BaseProcessBarComponent::setHGap(float gap) {
    gap_ = gap;
    placeFill();
    setPercent(share_);
}

void BaseProcessBarComponent::setBackWidth(float length) {
    length_ = length;
    setLength(back_, length);
    setPercent(share_);
}

void BaseProcessBarComponent::setPercent(float share) {
    share_ = std::clamp(share, 0.f, 1.f);
    const float length = (length_ - 2 * gap_) * share_;
    fill_->setVisible(length > 0);
    if (length > 0) setLength(fill_, std::max(length, minWidth));
}

namespace {
Ref<NineSlice> bar(const std::string& name) { return make<NineSlice>(LayoutPictures("base_ui2_gpu").texture(name)); }
}   // namespace

ZenkaProcessBarComponent::ZenkaProcessBarComponent(float length, float percent, const std::string& fill,
                                                   const std::string& back)
    : BaseProcessBarComponent(bar(back), bar(fill), length, percent) {
    setHGap(2);
}

void ZenkaProcessBarComponent::changeSkinByType(int number) {
    changeSkin(nullptr, bar("process" + std::to_string(number) + "BarImage"));
}

}   // namespace zenka
