// Asks before premium currency is spent. It may be told not to ask again, until the game is closed.
#pragma once

#include "game/spending/paidaction.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {

class ZenkaCheckBox;

class ConsumeMZenkaView : public MyWindowEffect {
public:
    ConsumeMZenkaView();

    void setData(ConusmerMZenkaVO* action);

    Ref<ConusmerMZenkaVO> conusmerMZenkaVO;
    ZenkaCheckBox* noTS = nullptr;
    GpuReelButton* btnOk = nullptr;

private:
    static constexpr float WIDTH = 490, HEIGHT = 334;
    static const Layout LAYOUT;

    Label* tsTxt = nullptr;
    Label* noTSTxt = nullptr;
};

}   // namespace zenka
