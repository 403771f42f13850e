#include "game/ui/selectbutton.h"

#include "game/ui/layout.h"

namespace zenka {

SelectButton::SelectButton(const std::string& atlas, const std::string& prefix)
    : skin_(addChild(make<FrameClip>(LayoutPictures(atlas).textures(prefix)))) {
    name = prefix;
    setSeleted(false);
    listen(this, Touch::EVENT, &SelectButton::onTouch);
}

// Wherever the finger is lifted.
void SelectButton::onTouch(const Touch& touch) {
    if (touch.phase != Touch::Phase::ENDED || touch.lost || seleted()) return;
    setSeleted(true);
    raise(MOUSE_CLICK);
}

}   // namespace zenka
