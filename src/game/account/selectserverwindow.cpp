#include "game/account/selectserverwindow.h"

#include "game/account/gameloginmodel.h"
#include "game/account/res.h"

namespace zenka::account {

namespace {

constexpr Point PLAYED_HEADING{364, 55}, ALL_HEADING{396, 209}, PLAYED{74, 89}, NOWHERE{424, 115}, ALL{74, 259};
constexpr float COLUMN = 290, ROW = 75;
constexpr std::size_t COLUMNS = 3;

constexpr float BACK_X = 50, NAME_X = 60, NAME_Y = 15, NAME_EDGES = 20, MARK_EDGE = 3;

}   // namespace

ServerItem::ServerItem(ServerVO* server) {
    back_ = addChild(RES::image("ServerItemBG.png"));
    back_->setX(BACK_X);
    link_ = addChild(make<Image>());
    mark_ = addChild(make<Image>());
    name_ = addChild(
        make<Label>("", TextStyle{.font = "宋体", .size = 24, .align = Align::CENTER, .bold = true, .wraps = false}));
    name_->setLineWidth(back_->width() - NAME_EDGES);
    name_->moveTo(NAME_X, NAME_Y);
    listen(this, Touch::EVENT, &ServerItem::onTouch);
    update(server);
}

void ServerItem::update(ServerVO* server) {
    data = server;
    name_->setText(server->serverName);
    link_->setTexture(RES::image(server->isOpen ? "LinkState0001.png" : "LinkState0002.png")->texture());
    link_->setY((back_->height() - link_->height()) / 2);
    const bool marked = server->status == 1 || server->status == 2;
    mark_->setTexture(marked ? RES::image("NewHot000" + std::to_string(server->status) + ".png")->texture() : nullptr);
    mark_->moveTo(BACK_X + back_->width() - mark_->width() - MARK_EDGE, MARK_EDGE);
}

void ServerItem::onTouch(const Touch& touch) {
    if (tap_.follow(touch)) raiseUp(CHANGE, data.get());
}

SelectServerWindow::SelectServerWindow() {
    Image* const back = addChild(RES::image("SelectServerBG.png"));
    addChild(RES::image("OldLoginServerImageLabel.png"))->moveTo(PLAYED_HEADING.x, PLAYED_HEADING.y);
    addChild(RES::image("AllServerImageLabel.png"))->moveTo(ALL_HEADING.x, ALL_HEADING.y);
    items_ = addChild(make<Display>());
    Button* const close = addChild(make<Button>("CloseButton"));
    close->setX(back->width() - close->width());
    listen(close, Button::CLICK, &SelectServerWindow::onClose);
    listen(this, ServerItem::CHANGE, &SelectServerWindow::onChosen);
}

void SelectServerWindow::changeList() {
    items_->removeChildren();
    const LoginResultData& result = *GameLoginModel::GetInstance()->loginResultData;
    if (result.playedSid.empty())
        items_->addChild(make<Label>("还没去过。", TextStyle{.font = "宋体", .size = 24}))
            ->moveTo(NOWHERE.x, NOWHERE.y);
    float x = PLAYED.x;
    for (const int id : result.playedSid) {
        ServerVO* const server = result.findServerVO(id);
        if (!server) break;
        addItem(server, x, PLAYED.y);
        x += COLUMN;
    }
    for (std::size_t i = 0; i < result.serverList.size(); ++i)
        addItem(result.serverList[i], ALL.x + COLUMN * static_cast<float>(i % COLUMNS),
                ALL.y + ROW * static_cast<float>(i / COLUMNS));
}

void SelectServerWindow::addItem(ServerVO* server, float x, float y) {
    items_->addChild(make<ServerItem>(server))->moveTo(x, y);
}

void SelectServerWindow::onChosen(ServerVO* server) { raiseUp(GameLoginEvent::SELECTED_SERVER, server); }

void SelectServerWindow::onClose() {
    setVisible(false);
    onChosen(GameLoginModel::GetInstance()->loginResultData->selectServerVO);
}

}   // namespace zenka::account
