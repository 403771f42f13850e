// A box that a tap ticks or clears.
#pragma once

#include "game/ui/mouseintractive.h"

namespace zenka {

class ZenkaBaseCheckBox : public MouseIntractiveSprite {
public:
    static constexpr EventName<> SELECT{"select"};   // the player has changed it

    ZenkaBaseCheckBox(const Ref<Image>& box, const Ref<Image>& tick);

    bool enabled = true;

    bool checked() const { return checked_; }
    void setChecked(bool checked);   // tells nobody, so that two boxes can switch each other

protected:
    virtual void updateView() { tick_->setVisible(checked_); }
    void onMouseClick() override;

private:
    Image* const tick_;
    bool checked_ = false;
};

class ZenkaCheckBox : public ZenkaBaseCheckBox {
public:
    explicit ZenkaCheckBox(const std::string& box = "DaGouBG", const std::string& tick = "GouGouPic");
};

}   // namespace zenka
