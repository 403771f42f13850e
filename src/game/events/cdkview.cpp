#include "game/events/cdkview.h"

#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

// The model

void ExchangeModel::exchangeCDK(const std::string& code) {
    netCall(RemoteList::CDK_EXCHANGE, bindToTheEnd(&ExchangeModel::onExchanged), {{"code", code}});
}

void ExchangeModel::onExchanged(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    checkModel->insertItemToBag(reply);
    everywhere->raise(ExchangeEvent::CDK_EXCHANGE_SUCCESS);
}

void ExchangeModel::request_new_player_awards(const std::string& code) {
    netCall(RemoteList::Exchange_New_Player_Awarad, bindToTheEnd(&ExchangeModel::onNewPlayer), {{"code", code}});
}

void ExchangeModel::onNewPlayer(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    std::string last;
    for (const Value& row : reply["itembonus"].list()) {
        bagModel->insetItemIntoBag(BackpackModel::makeReward(row));
        last = StaticInfoManager::getInstance()->itemName(row["itemId"].asText());
    }
    userModel->setNewCardStatus(1);
    everywhere->raise(ExchangeEvent::NEW_PLAYER_EXCHANGE_AWARD_SUCCESS, last);
}

// The window

namespace {

// Letters, digits and Chinese characters
class CodeField : public InputField {
public:
    CodeField() : InputField(340, {.size = 22, .wraps = false}, {.limit = 32, .allowed = "一-龥0-9a-zA-Z"}) {}
};

}   // namespace

using namespace layout;

// clang-format off
const Layout CdkView::LAYOUT{"base_ui3_gpu", {
    image("cdkBg", {}),
    image("cdkTxtExchange", {95, 14}),
    image("cdkBg1", {30, 92}),
    image("cdkTxtBg", {55, 121}),
    control<CodeField>({75, 133}).named("txtCode").as(&CdkView::txtCode)
        .on(InputField::FOCUS_IN, &CdkView::onFocus).on(InputField::FOCUS_OUT, &CdkView::onFocusLeft),
    button("duihuanButton", {175, 218}).as(&CdkView::btnExchange),
}};
// clang-format on

CdkView::CdkView() {
    build(LAYOUT);
    clear();
    centre(490, 300);
}

// He may be writing on.
void CdkView::clear() { txtCode->setText(txtCode->focused() ? "" : HINT); }

std::string CdkView::code() const { return txtCode->text() == HINT ? "" : txtCode->text(); }

void CdkView::onFocus() {
    if (code().empty()) txtCode->setText("");
}

void CdkView::onFocusLeft() {
    if (txtCode->text().empty()) clear();
}

CdkMediator::CdkMediator() {
    listen(view->btnExchange, GpuReelButton::MOUSE_CLICK, &CdkMediator::exchange);
    listen(view->txtCode, InputField::ENTER, &CdkMediator::exchange);
    listen(everywhere, ExchangeEvent::CDK_EXCHANGE_SUCCESS, &CdkMediator::onExchanged);
}

void CdkMediator::exchange() {
    const std::string code = view->code();
    if (code.empty()) tell(CdkView::HINT);
    else model->exchangeCDK(code);
}

void CdkMediator::onExchanged() {
    tell("兑换成功");
    view->clear();
}

}   // namespace zenka
