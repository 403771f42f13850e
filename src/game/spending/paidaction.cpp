#include "game/spending/paidaction.h"

#include "game/common/mallevent.h"
#include "game/common/pageparameters.h"
#include "game/common/sys.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/spending/consumemzenkaandcardview.h"
#include "game/spending/consumemzenkaview.h"
#include "game/spending/jsandas.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/zenkacheckbox.h"

namespace zenka {

// The window's OK.
class ConsumeMZenkaMediator : public Mediator<ConsumeMZenkaView> {
public:
    ConsumeMZenkaMediator() { listen(view->btnOk, GpuReelButton::MOUSE_CLICK, &ConsumeMZenkaMediator::ok); }

private:
    void ok() {
        StaticInfoManager::getInstance()->isConusemrTs = !view->noTS->checked();
        pay(*view->conusmerMZenkaVO, *jsAndAs);
        view->hideView();
    }

    Inject<JsAndAs> jsAndAs;
};

class ConsumeMZenkaAndCardMediator : public Mediator<ConsumeMZenkaAndCardView> {
public:
    ConsumeMZenkaAndCardMediator() {
        listen(view->btnOk, GpuReelButton::MOUSE_CLICK, &ConsumeMZenkaAndCardMediator::ok);
    }

private:
    void ok() {
        const ConusmerMZenkaAndCardVO& action = *view->conusmerMZenkaAndCardVO;
        if (view->paysWithCoupons()) action.itemConusemrVO->backFun(action.itemConusemrVO->payparam);
        else pay(action, *jsAndAs);
        view->hideView();
    }

    Inject<JsAndAs> jsAndAs;
};

void ItemConsumeStartCommand::run() {
    context->mediate<ConsumeMZenkaMediator>();
    context->mediate<ConsumeMZenkaAndCardMediator>();
    context->command<ItemConsumeCommand>(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT);
    context->command<BuyItemConsumeCommand>(everywhere, ItemConsumeEvent::BUY_ITEMCONSUME_EVENT);
}

void pay(const ConusmerMZenkaVO& action, JsAndAs& jsAndAs) {
    const ItemConusemrVO& request = *action.itemConusemrVO;
    const StaticInfoManager* const store = StaticInfoManager::getInstance();
    if (store->isPalvane() && action.ZMoney != 0)
        jsAndAs.CousumerItemFun(request.zoneid, request.ConusemrID, action.ZMoney, request.payparam);
    else if (store->isNorvik()) jsAndAs.norvikYuanBaoPay(request.payparam, action.ZMoney, request.backFun);
    else request.backFun(request.payparam);
}

void SpendCommand::spend(ItemConusemrVO& request, int price, int count, Value texts) {
    const double cost = static_cast<double>(price) * count;
    if (cost > userModel->userVo()->userZMenoy) return jsAndAs->AsToJsDeltaFun(cost);

    const auto action = make<ConusmerMZenkaVO>();
    action->itemConusemrVO = &request;
    action->ZMoney = toInt(cost);
    if (count == 0 || !(request.isPass || StaticInfoManager::getInstance()->isConusemrTs))
        return pay(*action, *jsAndAs);

    texts.set("ZMenoy", cost);
    texts.set("name", _lang("item_conusmer_yuanbao"));
    action->noTSStr = _lang("item_conusmer_ts");
    action->tsTxtStr = _lang("item_conusmer_ts" + std::to_string(request.ConusemrID), texts);
    if (texts["owned"].asInt() > 0) action->tsTxtStr += "<br>" + _lang("item_conusmer_owned", texts);
    const auto window = make<ConsumeMZenkaView>();
    window->setData(action);
    SYS::apps->addChild(window);
    window->showFromRight();
}

void ItemConsumeCommand::run(ItemConusemrVO& request) {
    const StaticInfoManager* const store = StaticInfoManager::getInstance();
    if (PageParameters::ifInServer()) request.payparam.set("app_zk", store->isNorvik() ? 1 : 0);

    const BaseItemInfo* const item = store->getBaseItemInfo(request.itemID);
    const int owned = store->bagItemCount ? toInt(store->bagItemCount(request.itemID)) : 0,
              missing = std::max(0, request.itemCount - owned);
    switch (request.ConusemrType) {
    case ItemConusemrVO::BOTH_PRICES:
    case ItemConusemrVO::PREMIUM:
        return spend(request, item->z_price, missing,
                     {{"owned", owned}, {"itemname", item->item_name}, {"times", request.times}});
    case ItemConusemrVO::BAG_ITEMS:
        if (missing == 0) request.backFun(request.payparam);
        else here->raise(MallEvent::MALL_START_ORDER, request.itemID);
    }
}

void BuyItemConsumeCommand::run(BuyItemVO& request) {
    const BaseItemInfo* const item = StaticInfoManager::getInstance()->getBaseItemInfo(request.itemID);
    spend(request, request.oprice, request.itemCount, {{"itemnum", request.itemCount}, {"itemname", item->item_name}});
}

}   // namespace zenka
