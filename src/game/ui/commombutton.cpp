#include "game/ui/commombutton.h"

#include "game/ui/layout.h"

namespace zenka {

namespace {
constexpr float BESIDE = 25, AROUND = 30;   // the text
constexpr float RAISED = 5;                 // the text stands this much above the middle
}   // namespace

CommomButton::CommomButton(const std::string& text) {
    const auto pictures = LayoutPictures("base_ui_gpu").textures("btn_commonback");
    const auto picture = [&](std::size_t number) { return pictures[std::min(number, pictures.size() - 1)]; };
    for (const Status status : {OVER, DOWN, DISABLED, UP}) {
        constexpr std::size_t PICTURES[] = {0, 1, 1, 2};
        skins_[status] = addChild(make<NineSlice>(picture(PICTURES[status])));
    }
    label_ = addChild(make<Label>());
    listen(this, Touch::EVENT, &CommomButton::onTouch);
    setLabel(text);
}

void CommomButton::setLabel(const std::string& text) {
    label_->setText(text);
    const float width = label_->textWidth() + 2 * BESIDE, height = label_->textHeight() + AROUND;
    for (NineSlice* skin : skins_) {
        skin->setWidth(width);
        skin->setHeight(height);
    }
    label_->moveTo(BESIDE, AROUND / 2 - RAISED);
    show(status_);
}

void CommomButton::setIsEnabled(bool enabled) { show(enabled ? UP : DISABLED); }

void CommomButton::show(Status status) {
    status_ = status;
    for (int i = 0; i < COUNT; ++i) skins_[static_cast<std::size_t>(i)]->setVisible(i == status);
}

void CommomButton::onTouch(const Touch& touch) {
    const bool clicked = tap_.follow(touch);
    if (!isEnabled()) return;

    switch (touch.phase) {
    case Touch::Phase::HOVER: return onMouseOver();
    case Touch::Phase::AWAY: return onMouseOut();
    case Touch::Phase::BEGAN: pressed_ = true; return onMouseDown();
    case Touch::Phase::ENDED:
        pressed_ = false;
        onMouseUp(clicked);
        if (clicked) raise(MOUSE_CLICK);
        return;
    default: return;
    }
}

}   // namespace zenka
