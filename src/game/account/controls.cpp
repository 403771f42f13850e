#include "game/account/controls.h"

#include "game/account/res.h"

#include <algorithm>

namespace zenka::account {

Button::Button(const std::string& background, const std::string& label) : zenka::Button(make<Display>()) {
    name = label.empty() ? background : label;
    for (const std::string& family : {background, label})
        if (!family.empty()) faces_.push_back({RES::frames(family), skin()->addChild(make<Image>())});
    showFrame(1);
    Image *const back = faces_.front().image, *const front = faces_.back().image;
    if (front != back) front->moveTo((back->width() - front->width()) / 2, (back->height() - front->height()) / 2);
}

void Button::showFrame(std::size_t number) {
    for (const Face& face : faces_)
        if (number <= face.frames.size()) face.image->setTexture(face.frames[number - 1]);
}

CheckBox::CheckBox() {
    constexpr float EDGE = 16;
    const Ref<Image> box = RES::image("TextBAG.png");
    if (Texture* const picture = box->texture()) {
        const auto frame =
            addChild(make<NineSlice>(picture, Rect{EDGE, EDGE, picture->width - 2 * EDGE, picture->height - 2 * EDGE}));
        frame->setWidth(SIZE), frame->setHeight(SIZE);
    }
    hook_ = addChild(RES::image("CheckButtonHook.png"));
    hook_->moveTo((SIZE - hook_->width()) / 2, (SIZE - hook_->height()) / 2);
    hook_->setVisible(false);
    listen(this, Touch::EVENT, &CheckBox::onTouch);
}

void CheckBox::setSelected(bool selected) {
    if (selected == this->selected()) return;
    hook_->setVisible(selected);
    raise(CHANGE);
}

void CheckBox::onTouch(const Touch& touch) {
    if (tap_.follow(touch)) setSelected(!selected());
}

namespace {

TextStyle styleOf(Colour colour, int size) {
    return {.font = "宋体", .size = size, .colour = colour, .bold = true, .wraps = false};
}

}   // namespace

Ref<Label> getLabel(const std::string& text, Colour colour, int size) {
    return make<Label>(text, styleOf(colour, size));
}

Ref<InputField> getTextField(const std::string& text, float width, const InputRules& rules) {
    const Ref<InputField> field = make<InputField>(width, styleOf(WHITE, 26), rules);
    field->setText(text);
    return field;
}

}   // namespace zenka::account
