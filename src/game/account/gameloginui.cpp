/*
 * Stacks the account's screens on one background picture and makes sure that a screen is shown
 * only after the others are hidden. Each show method starts with hideAll, then makes one screen
 * visible and lets it prepare itself. The pictures of RES have to be loaded before this is built,
 * since the layout reads their sizes.
 */
#include "game/account/gameloginui.h"

#include "game/account/entrancepanel.h"
#include "game/account/gameloginmodel.h"
#include "game/account/loginandregisterpanel.h"
#include "game/account/res.h"
#include "game/account/selectserverwindow.h"

namespace zenka::account {

GameLoginUI::GameLoginUI() {
    back_ = addChild(RES::image("LoginBG.jpg"));
    form_ = addChild(make<LoginAndRegisterPanel>());
    entrance_ = addChild(make<EntrancePanel>(back_->width()));
    servers_ = addChild(make<SelectServerWindow>());
    hideAll();
    listen(GameLoginModel::GetInstance(), GameLoginDataEvent::PLATFROM_LOGIN_COMPLETE, &GameLoginUI::changeList);
    // The stage has a size to fit to only once this display has been added to it.
    listen(this, ADDED, &GameLoginUI::fit, {.once = true});
}

// The screens are laid out over the background picture, which fills the stage.
void GameLoginUI::fit() {
    const auto width = static_cast<float>(stage()->pixelWidth), height = static_cast<float>(stage()->pixelHeight);
    const float x = width / back_->width(), y = height / back_->height();
    for (Display* screen : std::initializer_list<Display*>{back_, form_, entrance_, servers_})
        screen->setScaleX(x), screen->setScaleY(y);
    // Bounds are taken after scaling. Subtracting place.x centres what is seen, not the origin:
    // 900 wide from -50 on a stage of 1920 moves to 560, so its left edge lies at 510.
    for (Display* screen : std::initializer_list<Display*>{form_, servers_}) {
        const Rect place = screen->bounds();
        screen->moveTo((width - place.width) / 2 - place.x, (height - place.height) / 2 - place.y);
    }
}

void GameLoginUI::changeList() { servers_->changeList(); }

void GameLoginUI::hideAll() {
    for (Display* screen : std::initializer_list<Display*>{form_, entrance_, servers_}) screen->setVisible(false);
}

// After a refusal LoginZenka asks this, because an automatic sign-in runs with all three screens
// hidden.
bool GameLoginUI::showsNothing() const { return !form_->visible() && !entrance_->visible() && !servers_->visible(); }

void GameLoginUI::showLoginAndRegister(bool toLogin) {
    const auto* const model = GameLoginModel::GetInstance();
    hideAll();
    form_->setVisible(true);
    form_->show(!toLogin, model->rememberUserName(), model->autoLogin());
    const std::string userName = model->loginResultData->userName();
    // With no saved name the field keeps what it holds, such as the hint.
    if (model->rememberUserName() && !userName.empty()) form_->setUserName(userName);
}

void GameLoginUI::waitingEnterPanel() {
    hideAll();
    entrance_->setVisible(true);
    entrance_->show();
}

void GameLoginUI::showSelectServerWindow() {
    hideAll();
    servers_->setVisible(true);
}

}   // namespace zenka::account
