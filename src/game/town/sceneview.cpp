#include "game/town/sceneview.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"

namespace zenka {

namespace {
constexpr double UNTIL_REST = 0.05;   // seconds
}

SceneView::SceneView() { gameClock()->after(UNTIL_REST, bind(&SceneView::build)); }

void SceneView::build() {
    mainGroundView = addChild(make<MainGroundView>());
    avatarView = addChild(make<AvatarView>());
    bottomView = addChild(make<BottomActionView>());
    listen(bottomView, BottomActionView::BottomButtonCountChange, &SceneView::placeBars);
    rightView = addChild(make<RightActionView>());
    listen(rightView, MapEvent::ONE_KEY_HUNTING_CHANGE_HEIGHT, &SceneView::placeBars);
    jinbiList = addChild(make<JinBiListComponent>());
    tiliList = addChild(make<TiLiListComponent>());
    addChild(sysBtn);

    const float beside = static_cast<float>(Core::stage()->scaledWidth() - ZenkaStage::orgStageWidth) / 2;
    jinbiList->moveTo(340 + beside, 13);
    tiliList->moveTo(680 + beside, 13);
    placeBars();
}

// The right bar stands on the bottom one, which stands beside the button in the corner.
void SceneView::placeBars() {
    const auto right = screenWidth();
    const auto foot = screenHeight();
    const Rect button = sysBtn->bounds(sysBtn);   // it may be turned
    bottomView->moveTo(right - bottomView->reWidth - button.width - 10, foot - bottomView->reHeight - 10);
    rightView->moveTo(right - rightView->reWidth + 10, bottomView->y() - rightView->reHeight - 10);
    sysBtn->moveTo(right - button.width + 20, foot - button.height + 37);
    bottomView->showUI();
    rightView->showUI();
}

}   // namespace zenka
