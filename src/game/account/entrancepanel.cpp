#include "game/account/entrancepanel.h"

#include "game/account/gameloginmodel.h"
#include "game/account/res.h"

namespace zenka::account {

namespace {

constexpr float LOGO_SCALE = 0.4f, BAR_Y = 430, BAR_EDGE = 5, NAME_EDGE = 10, ENTER_Y = 500;
constexpr Point SWITCH_FROM_ENTER{80, 50};
constexpr float SWITCH_WIDTH = 100, SWITCH_HEIGHT = 60;
constexpr Colour SWITCH_COLOUR = 0x00FF00;

// From back to front.
constexpr struct {
    const char* picture;
    float x, y;
} HEROES[] = {{"HeroIcon0005.png", 689, 140},
              {"HeroIcon0001.png", 0, 170},
              {"HeroIcon0004.png", 478, 87},
              {"HeroIcon0002.png", 174, 140},
              {"HeroIcon0003.png", 240, 19}};

}   // namespace

EntrancePanel::EntrancePanel(float width) {
    Image* const logo = addChild(RES::image("GameLogo.png"));
    logo->setScale(LOGO_SCALE);
    logo->setX(width - logo->width());
    for (const auto& hero : HEROES) {
        heroes_.push_back(addChild(RES::image(hero.picture)));
        heroes_.back()->moveTo(hero.x, hero.y);
    }
    addChild(RES::image("guang.png"))->setTouchable(false);

    Image* const bar = addChild(RES::image("SelectServerBGColor.png"));
    bar->moveTo((width - bar->width()) / 2, BAR_Y);
    Button* const choose = addChild(make<Button>("SelectServerButton"));
    choose->moveTo(bar->x() + bar->width() - choose->width() - BAR_EDGE,
                   BAR_Y + (bar->height() - choose->height()) / 2);
    serverName_ = addChild(getLabel("测试服务器"));
    serverName_->setStyle({.font = "宋体", .size = 26, .align = Align::CENTER, .bold = true, .wraps = false});
    serverName_->setLineWidth(bar->width() - choose->width() - BAR_EDGE - NAME_EDGE);
    serverName_->moveTo(bar->x() + NAME_EDGE, BAR_Y + (bar->height() - serverName_->height()) / 2);

    Button* const enter = addChild(make<Button>("EnterButton"));
    enter->moveTo((width - enter->width()) / 2, ENTER_Y);
    switchUser_ = addChild(make<Display>());
    switchUser_->name = "switchUser";
    switchUser_->moveTo(enter->x() + enter->width() + SWITCH_FROM_ENTER.x, ENTER_Y + SWITCH_FROM_ENTER.y);
    switchUser_->addChild(make<Quad>(SWITCH_WIDTH, SWITCH_HEIGHT))->setAlpha(0);
    Label* const words = switchUser_->addChild(getLabel("切换账号", SWITCH_COLOUR, 20));
    words->moveTo((SWITCH_WIDTH - words->width()) / 2, (SWITCH_HEIGHT - words->height()) / 2);

    listen(choose, Button::CLICK, &EntrancePanel::onSelectServer);
    listen(enter, Button::CLICK, &EntrancePanel::onEnter);
    listen(switchUser_, Touch::EVENT, &EntrancePanel::onSwitchUser);
    listen(this, ADDED, &EntrancePanel::onAdded);
}

void EntrancePanel::show() { changeData(GameLoginModel::GetInstance()->loginResultData->selectServerVO); }

void EntrancePanel::changeData(const ServerVO* server) {
    serverName_->setText(server ? server->serverName : "请选择服务器");
}

void EntrancePanel::onAdded() { listen(stage()->clock, Clock::FRAME, &EntrancePanel::bob); }

void EntrancePanel::bob() {
    constexpr float STEP = 0.1f, HEIGHT = 3;
    if (!visible()) return;
    angle_ += STEP;
    for (std::size_t i = 0; i < heroes_.size(); ++i)
        heroes_[i]->setY(std::trunc(HEROES[i].y + HEIGHT * std::cos(angle_)));
}

void EntrancePanel::onSelectServer() { raiseUp(GameLoginEvent::SELECT_SERVER); }
void EntrancePanel::onEnter() { raiseUp(GameLoginEvent::SERVER_LOGIN); }
void EntrancePanel::onSwitchUser(const Touch& touch) {
    if (switchTap_.follow(touch)) raiseUp(GameLoginEvent::SWITCH_USER);
}

}   // namespace zenka::account
