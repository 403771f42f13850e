// A full-screen window with the row that most of them have above the board: a return button, gold and stamina.
#pragma once

#include "game/ui/basefullscreenpopuppanel.h"

namespace zenka {

class JinBiListComponent;
class TiLiListComponent;

class UltimateEditionBaseView : public BaseFullScreenPopupPanelForOpenScreenNew {
public:
    void onLoadComplete() override;

    GpuReelButton* closeButton = nullptr;

protected:
    JinBiListComponent* jinbiList = nullptr;
    TiLiListComponent* tiliList = nullptr;

private:
    static const Layout TOP_ROW;
};

}   // namespace zenka
