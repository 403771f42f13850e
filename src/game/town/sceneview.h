// The main screen: the town, and over it the player's panel, the bars of features, the purses and the button that folds
// the bars away. There is one, on LAYER_MAIN, from the login on.
#pragma once

#include "game/town/maingroundview.h"
#include "game/town/mainscreen/avatarview.h"
#include "game/town/mainscreen/bottomactionview.h"
#include "game/town/mainscreen/rightactionview.h"
#include "game/town/mainscreen/sysbtnui.h"
#include "game/ui/purses.h"

namespace zenka {

class SceneView : public Display {
public:
    SceneView();

    // From the bottom to the top; all but the last one come a moment later.
    MainGroundView* mainGroundView = nullptr;
    AvatarView* avatarView = nullptr;
    BottomActionView* bottomView = nullptr;
    RightActionView* rightView = nullptr;
    JinBiListComponent* jinbiList = nullptr;
    TiLiListComponent* tiliList = nullptr;
    const Ref<SysBtnUI> sysBtn = make<SysBtnUI>();

private:
    void build();
    void placeBars();
};

}   // namespace zenka
