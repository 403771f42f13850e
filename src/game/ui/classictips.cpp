#include "game/ui/classictips.h"

#include "runtime/device/program.h"
#include "runtime/display/input.h"

#include <algorithm>
#include <stdexcept>

namespace zenka::classic {

void BaseTipSprite::onMade() {
    if (buildOnAdded_) listen(this, ADDED, &BaseTipSprite::build, {.once = true});
    else build();
}

void BaseTipSprite::setBuildUiOnAdded(bool each) {
    unlisten(this, ADDED, &BaseTipSprite::build);
    if (each) listen(this, ADDED, &BaseTipSprite::build);
}

void TextTip::buildUI(const std::string& markup) {
    if (!text_) text_ = addChild(make<Label>("", TextStyle{.align = mode_ == CENTRED ? Align::CENTER : Align::LEFT}));
    updateUi(markup);
}

// A short text stands in the middle of the least width.
void TextTip::updateUi(const std::string& markup) {
    data_ = markup;
    if (!text_) return;
    text_->setMarkup(markup);
    text_->setX(std::max(0.f, (minWidth - text_->width()) / 2));
}

Tip::Tip(const Ref<BaseTipSprite>& content) : content_(content) {
    setTouchable(false);
    if (const Ref<Display> skin = content->makeSkin()) ground_ = addChild(skin)->child("mc_bg");
    addChild(content);
}

void Tip::updateSize(const Rect& target, TipSide side) {
    constexpr float ACROSS = BaseTipSprite::marginWidth, DOWN = BaseTipSprite::marginHeight;
    width_ = content_->uiWidth() + 2 * ACROSS, height_ = content_->uiHeight() + 2 * DOWN;
    if (width_ < BaseTipSprite::minWidth) width_ = BaseTipSprite::minWidth + 2 * ACROSS;
    if (height_ < BaseTipSprite::minHeight) height_ = BaseTipSprite::minHeight + 2 * DOWN;
    content_->moveTo(ACROSS, DOWN);
    if (ground_) ground_->setWidth(width_), ground_->setHeight(height_);

    const Stage* const stage = this->stage();
    const float right = stage ? static_cast<float>(stage->pixelWidth) : width_;
    const float bottom = stage ? static_cast<float>(stage->pixelHeight) : height_;
    const float above = target.y - height_, before = target.x - width_;
    const float middleX = target.x + (target.width - width_) / 2, middleY = target.y + (target.height - height_) / 2;
    switch (side) {
    case TipSide::UP: return moveTo(middleX, above < 0 ? target.bottom() : above);
    case TipSide::DOWN: return moveTo(middleX, target.bottom() + height_ > bottom ? above : target.bottom());
    case TipSide::LEFT: return moveTo(before < 0 ? target.right() : before, middleY);
    case TipSide::RIGHT: return moveTo(target.right() + width_ > right ? before : target.right(), middleY);
    case TipSide::UP_FIX: return moveTo(middleX, above);
    case TipSide::DOWN_FIX: return moveTo(middleX, target.bottom());
    case TipSide::LEFT_FIX: return moveTo(before, middleY);
    case TipSide::RIGHT_FIX: return moveTo(target.right(), middleY);
    case TipSide::USER_FIX: return moveTo(target.x + content_->offsetX, target.y + content_->offsetY);
    case TipSide::RIGHT_MOUSE: return placeAt(parent()->fromWindow(program()->loop->input->pointer()));
    }
}

void Tip::placeAt(Point pointer) {
    constexpr float AWAY = 15;
    const auto along = [](float at, float length, float end) {
        return at + AWAY + length > end ? std::max(0.f, at - length) : at + AWAY;
    };
    moveTo(along(pointer.x, width_, static_cast<float>(stage()->pixelWidth)),
           along(pointer.y, height_, static_cast<float>(stage()->pixelHeight)));
}

ToolTip* ToolTip::getInstance() { return program()->only<ToolTip>(); }

void ToolTip::setCanvas(Display* canvas) {
    if (canvas_) throw std::logic_error("不能重复设置画布（容器）!");
    canvas_ = canvas;
}

void ToolTip::setTip(Display* target, const Ref<BaseTipSprite>& content, TipSide side) {
    removeTip(target);
    records_.push_back({target, content, side});
    listen(target, Touch::EVENT, &ToolTip::onTouch);
    listen(target, Display::REMOVED, &ToolTip::hide);
}

void ToolTip::removeTip(Display* target) {
    std::erase_if(records_,
                  [&](const Record& record) { return !record.target.get() || record.target.get() == target; });
    unlisten(target, Touch::EVENT, &ToolTip::onTouch);
    unlisten(target, Display::REMOVED, &ToolTip::hide);
}

void ToolTip::removeAllTip() {
    if (canvas_) canvas_->removeChildren();
}

void ToolTip::hide() {
    if (Display* const tip = canvas_ ? canvas_->child("tip") : nullptr) canvas_->removeChild(tip);
}

// The mouse comes, moves on, leaves or clicks.
void ToolTip::onTouch(const Touch& touch, const Event& event) {
    if (!canvas_) return;
    if (touch.phase != Touch::Phase::HOVER) return hide();

    auto* tip = static_cast<Tip*>(canvas_->child("tip"));
    const auto record =
        std::ranges::find_if(records_, [&](const Record& one) { return one.target.get() == &event.source; });
    if (!tip && record != records_.end()) {
        tip = canvas_->addChild(make<Tip>(record->content));
        tip->name = "tip";
        tip->updateSize(record->target.get()->bounds(canvas_), record->side);
    }
    if (tip) tip->placeAt(touch.in(canvas_));
}

}   // namespace zenka::classic
