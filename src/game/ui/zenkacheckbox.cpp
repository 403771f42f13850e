#include "game/ui/zenkacheckbox.h"

#include "game/ui/layout.h"

namespace zenka {

ZenkaMouseInteractiveReel::ZenkaMouseInteractiveReel(const std::string& atlas, const std::string& prefix)
    : MouseIntractiveReel(LayoutPictures(atlas).textures(prefix)) {
    name = prefix;
}

ZenkaBaseCheckBox::ZenkaBaseCheckBox(const Ref<Image>& box, const Ref<Image>& tick) : tick_(tick) {
    addChild(box);
    addChild(tick);
    tick->setVisible(false);
}

void ZenkaBaseCheckBox::setChecked(bool checked) {
    checked_ = checked;
    updateView();
}

void ZenkaBaseCheckBox::onMouseClick() {
    if (!enabled) return;
    setChecked(!checked_);
    raise(SELECT);
    MouseIntractiveSprite::onMouseClick();
}

ZenkaCheckBox::ZenkaCheckBox(const std::string& box, const std::string& tick)
    : ZenkaBaseCheckBox(make<Image>(LayoutPictures("base_ui2_gpu").texture(box)),
                        make<Image>(LayoutPictures("base_ui2_gpu").texture(tick))) {
    children()[1]->moveTo(2, 5);
}

}   // namespace zenka
