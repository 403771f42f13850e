#include "game/bag/bagmediator.h"

#include "game/common/gameclock.h"
#include "game/common/itemconsumetype.h"
#include "game/common/usermevent.h"
#include "game/mail/mailmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/spending/jsandas.h"
#include "game/tables/tables.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/base/errors.h"

namespace zenka {

class NewFormationView;

namespace {

constexpr int CELLS_OF_EVERYBODY = 20, GAME = 1;   // the second: where something is paid
enum Key { NOTHING = 0, GOLD = 1, COUPONS = 2, INGOTS = 3, STAR_SOULS = 6, ITEMS = 7 };
const char *const OK = "确定", *const CANCEL = "取消";

int countOf(const BaseItemVo& item) {
    const auto* const stack = dynamic_cast<const BagItemVo*>(&item);
    return stack ? stack->itemCount() : 1;
}

void ask(const std::string& question, const Callback<>& yes, const Callback<>& no = {}) {
    AlertModule::getInstance()->showAlert(question, {.labels = {OK, CANCEL}, .onOk = yes, .onCancel = no});
}

}   // namespace

void BagMediator::onResourceLoaded() {
    listen(view->btnSellBatch, GpuReelButton::MOUSE_CLICK, &BagMediator::onSellBatch);
    listen(view->btnCancelSellBatch, GpuReelButton::MOUSE_CLICK, &BagMediator::onCancelSellBatch);
    listen(view->sellUI->btnSell, GpuReelButton::MOUSE_CLICK, &BagMediator::askSellHandler);
    listen(view->detailsUI, BagDetailsView::ITEM_USE, &BagMediator::onItemUse);
    listen(view->detailsUI, BagDetailsView::ITEM_SELL, &BagMediator::sellItemHandler);
    listen(view->detailsUI, BagDetailsView::ITEM_EQUIP, &BagMediator::showHeroes);
    listen(view->detailsUI, BagDetailsView::ITEM_XIANGQIAN, &BagMediator::showHeroes);
    listen(view->detailsUI, BagDetailsView::ITEM_HECHENG, &BagMediator::hechengHandler);
    listen(view->bagList, BagListComponent::ITEM_OPEN_BAG, &BagMediator::onExtend);
    listen(everywhere, BackpackEvent::HECHENG_SUCCESS, &BagMediator::onComposed);
    listen(everywhere, UserMEvent::ADD_PHYSICAL_DATABACK, &BagMediator::refill);   // he has eaten, by the purse above

    int most = userModel->userVo()->bagGridCount;
    while (tables().bagExtendStaticInfoDic[most - CELLS_OF_EVERYBODY + 1]) ++most;
    view->createList(userModel->userVo()->bagGridCount, most);
    refill();
    guiderModel->checkGuiderPoint();
}

void BagMediator::refill() { view->setListData(backpackModel->getBagItemsByType(BackpackModel::ALL)); }

void BagMediator::showHeroes(BaseItemVo&) {
    view->showOut();
    FeatureWindows::getInstance()->open<NewFormationView>();
}

// ---- Opening chests

void BagMediator::onItemUse(BaseItemVo& item) {
    if (item.type == ItemType::CHEST) onUse(item);
    else if (item.type == ItemType::HERO_CRYSTAL) showHeroes(item);
}

void BagMediator::onUse(BaseItemVo& chest) {
    _baoxiangId = chest.itemStaticId();
    const auto* const row = dynamic_cast<const MaterialStaticInfo*>(tables().findBaseItemInfo(_baoxiangId));
    _chestInfo = row ? tables().chestKeyDicInfo[Value(row->item_effect_value).asInt()] : nullptr;
    if (!_chestInfo) return tell("宝箱数据错误");

    const UserVo& user = *userModel->userVo();
    const int need = Value(_chestInfo->need_count).asInt();
    const char* hindrance = user.userLv < row->need_level ? "BAG_LAN_100" : "";
    std::string question;
    const auto costs = [&](const char* text, const char* name, double has, const char* tooLittle) {
        question = _lang(text, {{name, need}});
        if (has < need) hindrance = tooLittle;
    };
    switch (Value(_chestInfo->key_type).asInt()) {
    case NOTHING: return openChest(&chest, hindrance);
    case GOLD: costs("BAG_LAN_103", "money", user.userMenoy, "BAG_LAN_98"); break;
    case COUPONS: costs("BAG_LAN_104", "jifen", user.userScore, "BAG_LAN_99"); break;
    case INGOTS: costs("BAG_LAN_102", "oubi", user.userZMenoy, "BAG_LAN_97"); break;
    case STAR_SOULS: costs("BAG_LAN_96", "xinghun", user.userBonusStar, "BAG_LAN_95"); break;
    case ITEMS: {
        const std::string& key = _chestInfo->need_item_id;
        question = _lang("BAG_LAN_91", {{"item_name", tables().getBaseItemInfo(key)->item_name}, {"need_count", need}});
        if (static_cast<int>(backpackModel->getBagItemCountByItemId(key)) < need) hindrance = "BAG_LAN_94";
        break;
    }
    default: return;
    }
    ask(question, bind(&BagMediator::openChest, Ref<BaseItemVo>(&chest), std::string(hindrance)));
}

void BagMediator::openChest(const Ref<BaseItemVo>& chest, const std::string& hindrance) {
    if (!hindrance.empty()) return tell(_lang(hindrance));
    backpackModel->useBagItems(bindToTheEnd(&BagMediator::useItemCallBack), chest->itemSoleId);
}

void BagMediator::useItemCallBack(const Value& reply) {
    if (const Value* const code = refusal(reply)) return tell(_lang("SYS_ERROR_" + code->asText()));
    backpackModel->updateItemCountById(_baoxiangId, -1);
    payKey();
    if (reply["sendMail"] == 1) {
        tell(_lang("BAG_LAN_89"));
        everywhere->raise(MailDataEvent::MAIL_OTHER_MODULE_SEND_UPDATE);
    } else {
        take(reply);
    }
    if (!view->silent()) refill();
}

void BagMediator::payKey() {
    const int need = Value(_chestInfo->need_count).asInt();
    switch (Value(_chestInfo->key_type).asInt()) {
    case GOLD: return userModel->updateMenoy(-need);
    case COUPONS: return userModel->updateScore(-need);
    case INGOTS: return userModel->updateZMenoy(-need);
    case STAR_SOULS: return userModel->updateBonusStar(-need);
    case ITEMS: return backpackModel->updateItemCountById(_chestInfo->need_item_id, -need);
    }
}

void BagMediator::take(const Value& reply) {
    tell(_lang("BAG_LAN_90"));
    const auto tellGain = [](const std::string& name, const Value& count) {
        constexpr int SIZE = 22;
        tell(HtmlText::format("获得 ", 0x00CC00, SIZE) + HtmlText::format(name, 0xFFFFFF, SIZE) +
             HtmlText::format("+" + count.asText(), 0xFFFF00, SIZE));
    };
    const Value awards = reply["awardMap"];
    if (const Value* gold = awards.find("1")) {
        userModel->updateMenoy(gold->asNumber());
        tellGain("金币", *gold);
    }
    if (const Value* ingots = awards.find("3")) {
        userModel->updateZMenoy(ingots->asInt());
        tellGain("元宝", *ingots);
    }
    if (const Value* exp = awards.find("4")) {
        userModel->updateExp(exp->asNumber(), reply["level"].asInt());
        tellGain("经验值", *exp);
    }
    if (const Value* fame = awards.find("5")) {
        userModel->updateUserFame(fame->asInt());
        tellGain("声望", *fame);
    }
    if (!awards.find("7")) return;
    const Value rows = reply["addPackageList"];
    for (const Value& row : rows.list()) {
        const Ref<BaseItemVo> item = BackpackModel::makeReward(row);
        backpackModel->insetItemIntoBag(item);
        tellGain(tables().itemName(item->itemStaticId()), countOf(*item));
    }
}

// ---- Selling

void BagMediator::onSellBatch() {
    if (view->bagList->getHasCanSell()) view->showOrHideSellUI();
    else tell("没有可以出售的物品");
}

void BagMediator::sellItemHandler(BaseItemVo& item) {
    const BaseItemInfo* const row = tables().findBaseItemInfo(item.itemStaticId());
    if (!row || row->sell_price < 0) return tell("不可出售");
    isSingleSell = true;
    bagItemVec = {&item};
    askSale();
}

void BagMediator::askSellHandler() {
    isSingleSell = false;
    const auto chosen = view->sellUI->getSelledList();
    bagItemVec.assign(chosen.begin(), chosen.end());
    if (bagItemVec.empty()) return tell("请选择要出售的物品");
    askSale();
}

void BagMediator::askSale() {
    constexpr std::size_t NAMED = 4;   // as many have room in the question
    std::string things;
    std::size_t kinds = 0;
    double price = 0;
    for (const auto& item : bagItemVec) {
        const BaseItemInfo& row = *tables().getBaseItemInfo(item->itemStaticId());
        if (++kinds <= NAMED)
            things += (things.empty() ? "" : "、") + row.item_name + std::to_string(countOf(*item)) + "件";
        price += static_cast<double>(row.sell_price) * countOf(*item);
    }
    if (kinds > NAMED) things += "等" + std::to_string(kinds) + "样";
    ask(things + "<br>共" + numberText(price) + "金币<br>是否确定出售？", bind(&BagMediator::sendSale));
}

void BagMediator::sendSale() {
    std::string itemInfo;
    for (const auto& item : bagItemVec)
        itemInfo += (itemInfo.empty() ? "" : ";") + item->itemSoleId + "," + std::to_string(countOf(*item));
    backpackModel->sendSellBagItem(itemInfo, bindToTheEnd(&BagMediator::sellCallBack));
}

void BagMediator::sellCallBack(const Value& reply) {
    if (refusal(reply)) return tell("操作失败");
    userModel->updateMenoy(reply["tprice"].asNumber());
    for (const auto& item : std::exchange(bagItemVec, {})) {
        const auto* const stack = dynamic_cast<BagItemVo*>(item.get());
        backpackModel->updateItemCountById(stack ? item->itemStaticId() : item->itemSoleId,
                                           stack ? -stack->itemCount() : -1);
    }
    everywhere->raise(BackpackEvent::MORE_SELL_ITEM_SUCCESS);
    tell("出售成功");
    if (view->silent()) return;
    if (!isSingleSell) view->showOrHideSellUI();
    refill();
}

// ---- Gems

void BagMediator::hechengHandler(BaseItemVo& gem) {
    constexpr double IS_SEEN = 0.7;   // seconds since the panel may have gone on to these by itself
    const std::string& id = gem.itemStaticId();
    if (id != composing_ && gameClock()->now() - composed_ < IS_SEEN) return;
    composing_ = id;
    const HechengInfo* const row = tables().hechengInfoDic[id];
    if (!row) return tell("该宝石不能合成！");
    if (backpackModel->isFull()) return tell(_lang("BAG_LAN_FULL"));

    const int need = row->item_count, have = static_cast<int>(backpackModel->getBagItemCountByItemId(id));
    const Value params{{"userId", userModel->userVo()->userId},
                       {"packageId", gem.itemSoleId},
                       {"itemID", id},
                       {"useCount", std::min(need, have)}};
    if (have >= need) return backpackModel->sendGemHecheng(params);
    constexpr int LARGE = 2;   // nobody sells these
    const auto* const gemRow = dynamic_cast<const GemStaticInfo*>(tables().findBaseItemInfo(id));
    if (gemRow && gemRow->item_size == LARGE) return tell("合成材料不足");
    params.set("pay_item_count", need - have);
    backpackModel->sendGemHechengPay(params);
}

void BagMediator::onComposed() {
    composed_ = gameClock()->now();
    tell("合成成功！");
    refill();
}

// ---- More cells

void BagMediator::onExtend(int index) {
    bagIndex = index;
    const int first = userModel->userVo()->bagGridCount;
    int total = 0;
    const BagExtendInfo* row = nullptr;
    for (int i = first; i <= index; ++i) {
        row = tables().bagExtendStaticInfoDic[i - CELLS_OF_EVERYBODY + 1];
        if (!row) return view->bagList->hideOpenStatus();
        total += row->item_count;
    }
    if (!row) return;
    const int owned = static_cast<int>(backpackModel->getBagItemCountByItemId(row->item_id)), cells = index - first + 1,
              price = tables().getBaseItemInfo(row->item_id)->z_price * std::max(0, total - owned);
    ask(_lang("item_conusmer_ts18", {{"ZMenoy", price}, {"name", "元宝"}, {"count", cells}}),
        bind(&BagMediator::sendExtension, cells, price), bind(&BagMediator::onNotExtended));
}

void BagMediator::sendExtension(int cells, int price) {
    view->bagList->hideOpenStatus();
    jsAndAs->CousumerItemFun(GAME, ItemConsumeType::extendGrid, price,
                             {{"userId", userModel->userVo()->userId}, {"count", cells}},
                             bindToTheEnd(&BagMediator::expendHandler));
}

void BagMediator::expendHandler(const Value& reply) {
    if (const Value* const code = refusal(reply)) {
        constexpr std::pair<int, const char*> TEXTS[] = {{Refusal::TOO_FEW_ITEMS, "BAG_LAN_83"},
                                                         {Refusal::NOTHING_TO_OPEN, "BAG_LAN_82"},
                                                         {Refusal::IMPOSSIBLE, "BAG_LAN_81"}};
        for (const auto& [known, text] : TEXTS)
            if (*code == known) return tell(_lang(text));
        return tell(_lang("SYS_ERROR_" + code->asText()));
    }
    tell(_lang("BAG_LAN_84"));
    userModel->setBagCells(bagIndex + 1);
    userModel->takePayment(reply);
    if (view->silent()) return;
    view->extendsBagSuccess(bagIndex);
    refill();   // what had no cell until now
}

void BagStartCommand::run() {
    FeatureWindows::getInstance()->add<BagView>();
    context->mediate<BagMediator>();
}

}   // namespace zenka
