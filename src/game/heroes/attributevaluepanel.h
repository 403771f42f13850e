// All that is known about a hero, on a long sheet: what he is good at, who he is, his skills and his attributes.
#pragma once

#include "game/player/herovo.h"
#include "game/ui/layout.h"

namespace zenka {

class BaseScrollPanel;
class ZenkaProcessBarComponent;

class AttributeValuePanel : public Display {
public:
    AttributeValuePanel();
    void update(const HeroVo* hero, const HeroInfo& info);   // no hero: one whom the player does not have

private:
    static const Layout LAYOUT, SHEET;

    Ref<BaseScrollPanel> sheet_;
    ZenkaProcessBarComponent *single_ = nullptr, *group_ = nullptr, *control_ = nullptr;
    Label *remark_ = nullptr, *charged_ = nullptr, *big_ = nullptr;
    std::vector<Label*> values_;   // one for each row
};

}   // namespace zenka
