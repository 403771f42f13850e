#include "game/heroes/spiritcallview.h"

#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/initevent.h"
#include "game/common/sys.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/apps.h"
#include "game/ui/efficttool.h"
#include "game/ui/moviehelper.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* SPIRIT_ATLAS = "new_battleformation_gpu";
constexpr int FIRST_CALL = 1, TOP_CALL = 6;
constexpr int TOP_CALLS = 38, ONE_KEY_CALLS = 40;   // VIP benefits

constexpr int CELLS_A_SIDE = 8, CELLS_A_ROW = 2;
constexpr Point CELLS{40, 34}, CELL_PITCH{107.5f, 106};
constexpr float OTHER_SIDE = 674.5f;

constexpr Point CHIP{350, 418};
constexpr float STROKE = 150, DRAGON = 0.95f;
constexpr double FADES = 0.3;

}   // namespace

// ---- the dragon

Dalong::Dalong() : picture_(addChild(make<Image>())) {
    picture_->setAlpha(0);
    picture_->setScale(DRAGON);
    listen(this, Touch::EVENT, &Dalong::onTouch);
}

void Dalong::changeSkin(int level) {
    if (level == level_ || level < FIRST_CALL || level > TOP_CALL) return;
    level_ = level;
    busy_ = true;
    gameClock()->tween(picture_, FADES, {toAlpha(0)}, {.takeOver = true, .then = bind(&Dalong::onFaded)});
}

void Dalong::onFaded() {
    picture_->setTexture(LayoutPictures(SPIRIT_ATLAS).texture("spiritDalong" + std::to_string(level_)));
    gameClock()->tween(picture_, FADES, {toAlpha(1)}, {.takeOver = true, .then = bind(&Dalong::onShown)});
}

void Dalong::onTouch(const Touch& touch) {
    if (touch.phase != Touch::Phase::ENDED || touch.lost || busy_ || std::abs(touch.way(this).x) <= STROKE) return;
    busy_ = true;
    const auto finger = make<FrameClip>(LayoutPictures(SPIRIT_ATLAS).textures("spiritMcFinger"));
    finger->loop = false;
    finger->setTouchable(false);
    MovieHelper::getInstance()->playMovie(finger, this, 103.4f, 117.8f, bind(&Dalong::onStroked));
}

void Dalong::onStroked() {
    busy_ = false;
    raise(TOUCH_DALONG);
}

// ---- the spirits that have come

void SpiritTempBoard::createList(const FairyModel::Cells& entries, Display* dragon) {
    for (int i = 0; i < std::ssize(entries); ++i) {
        const int place = i % CELLS_A_SIDE;
        const Point at{CELLS.x + CELL_PITCH.x * static_cast<float>(place % CELLS_A_ROW) +
                           OTHER_SIDE * static_cast<float>(i / CELLS_A_SIDE),
                       CELLS.y + CELL_PITCH.y * static_cast<float>(place / CELLS_A_ROW)};
        SpiritItem* const cell = add(tempCell, FairyModel::TEMPORARY, i + 1, at);
        cell->setVo(entries[static_cast<std::size_t>(i)]);
        cell->dragon = dragon;
    }
}

// ---- the screen

// clang-format off
const Layout SpiritCallView::LAYOUT{"base_ui2_gpu", {
    control<Dalong>({258, 56}).as(&SpiritCallView::dalong).named("dragon"),
    text("划动大龙获得精灵，点击精灵放入背包", {258, 32, 444}, {.size = 18, .colour = 0xB8C4C4, .align = Align::CENTER}).untouchable(),
    text("精灵碎片：", {254, 428}, {.size = 20, .outline = 1}),
    image("spiritStone", {CHIP.x, CHIP.y}).from(SPIRIT_ATLAS).as(&SpiritCallView::icoChip),
    label({396, 428, 90}, {.size = 20, .outline = 1}).as(&SpiritCallView::txtChip),
    group({490, 428}, {
        text("本次消耗：", {}, {.size = 20, .outline = 1}),
        image("jinbiIconImage", {98, -9}),
        label({142, 0, 90}, {.size = 20, .outline = 1}).as(&SpiritCallView::txtCostMoney),
    }).as(&SpiritCallView::cost_),
    label({490, 428, 220}, {.size = 20, .colour = 0x68CD03, .outline = 1}).as(&SpiritCallView::txtLeftCount),
    button("btnSpiritExchange", {128, 474}).as(&SpiritCallView::btnExchange),
    button("btnSpiritDevour", {310, 474}).as(&SpiritCallView::btnOneKeyDevour),
    button("btnSpiritOneKey", {492, 474}).as(&SpiritCallView::btnOneKeyCall),
    button("btnSpiritTop", {674, 474}).as(&SpiritCallView::btnTopCall),
    label({774, 470, 56}, {.size = 18, .colour = 0xFFFF66, .align = Align::RIGHT, .outline = 1}).as(&SpiritCallView::tip).named("tip").untouchable(),
    control<SpiritTempBoard>({}).as(&SpiritCallView::tempCell),
}};
// clang-format on

void SpiritCallView::$createChildren() { build(LAYOUT); }

void SpiritCallView::changeBtnCall(const CallData& callData) {
    const FairyCallInfo* const call = StaticInfoManager::getInstance()->getCallInfoByid(callData.callLv);
    dalong->changeSkin(callData.callLv);
    cost_->setVisible(callData.leftFreeTimes <= 0);
    txtCostMoney->setText(std::to_string(call ? call->call_gold : 0));
    txtLeftCount->setVisible(callData.leftFreeTimes > 0);
    txtLeftCount->setText("剩余免费" + std::to_string(callData.leftFreeTimes) + "次");
}

void SpiritCallView::chipsCome(int chips) {
    constexpr float LEAP = 10, LARGER = 1.5f;
    gameClock()->tween(icoChip, 0.2, {toX(CHIP.x - LEAP), toY(CHIP.y - LEAP), toScale(LARGER)},
                       {.ease = Ease::BOUNCE, .takeOver = true, .then = bind(&SpiritCallView::onChipsUp, chips)});
}

void SpiritCallView::onChipsUp(int chips) {
    gameClock()->tween(icoChip, 0.2, {toX(CHIP.x), toY(CHIP.y), toScale(1)}, {.takeOver = true});
    EffictTool::textEffict1(txtChip, std::to_string(chips));
}

// ---- the shop

// clang-format off
const Layout SpiritShopItem::LAYOUT{"base_ui2_gpu", {
    label({16, 28, 170}, {.size = 22, .outline = 1}).as(&SpiritShopItem::name_),
    label({186, 30, 150}, {.size = 20}).as(&SpiritShopItem::gain_),
    image("spiritStone", {330, 20}).from(SPIRIT_ATLAS),
    label({376, 30, 80}, {.size = 20, .outline = 1}).as(&SpiritShopItem::price_),
    button("btnSpiritExchange", {436, 12}).as(&SpiritShopItem::btnExchange),
    label({430, 30, 170}, {.size = 18, .colour = 0xFF0000, .align = Align::CENTER}).as(&SpiritShopItem::need_).untouchable(),
    slice("line", {4, 80, 592}),
}};
// clang-format on

SpiritShopItem::SpiritShopItem(const FairyShopVo& offer) {
    const FairyInfo& fairy = *offer.fairyInfo;
    LAYOUT.build(this);
    name_->setText("【" + fairy.fairy_name + "】");
    name_->setColour(HeroQualityFlag::getColorByType(fairy.fairy_quality));
    gain_->setMarkup(
        fairy.fairy_attribute_name() +
        (fairy.add_value_1 > 0 ? HtmlText::format("+" + std::to_string(fairy.add_value_1), 0x68CD03, 20) : ""));
    price_->setText(std::to_string(offer.price));
    btnExchange->setVisible(!offer.isLock);
    btnExchange->name = "exchange" + fairy.fairy_id;
    need_->setText(offer.isLock ? "需要战队等级" + std::to_string(offer.needLv) + "级" : "");
}

// clang-format off
const Layout SpiritShopView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {10, 10, 650, 466}),
    control<ZenkaScroller>({30, 34}, 610.f, 420.f).as(&SpiritShopView::scroller_),
    slice("fullscreenBorderImage", {0, 0, 670, 486}).untouchable(),
}};
// clang-format on

SpiritShopView::SpiritShopView(int level) {
    constexpr float ROW = 84, GAP = 6.5f;
    build(LAYOUT);
    centre(670, 486);
    scroller_->vPageSize = ROW;
    scroller_->vScrollVisible = true;
    auto offers = StaticInfoManager::getInstance()->getFairyShopListByLv(level);
    std::ranges::stable_sort(
        offers, {}, [](const Ref<FairyShopVo>& offer) { return std::pair(offer->needLv, offer->fairyInfo->exp()); });
    const auto list = make<List>(ROW + GAP);
    for (const auto& offer : offers) {
        const auto row = make<SpiritShopItem>(*offer);
        listenWith(row->btnExchange, GpuReelButton::MOUSE_CLICK,
                   boundFor<>(bind(&SpiritShopView::onExchange, offer->fairyInfo->fairy_id, offer->price)), false, {});
        list->add(row);
    }
    scroller_->setSrc(list);
}

// ---- between the screen and the spirits

void SpiritCallMediator::onResourceLoaded() {
    listen(view, ViewEvent::COMPLETE, &SpiritCallMediator::onArrived);
    listen(view->btnExchange, GpuReelButton::MOUSE_CLICK, &SpiritCallMediator::onShop);
    listen(view->btnOneKeyDevour, GpuReelButton::MOUSE_CLICK, &SpiritCallMediator::onDevour);
    listen(view->btnOneKeyCall, GpuReelButton::MOUSE_CLICK, &SpiritCallMediator::onOneKeyCall);
    listen(view->btnTopCall, GpuReelButton::MOUSE_CLICK, &SpiritCallMediator::onTopCall);
    listen(view->dalong, Dalong::TOUCH_DALONG, &SpiritCallMediator::onStroked);
    listen(view->tempCell, SpiritBoard::CLICKSPIRITITEM, &SpiritCallMediator::onTapped);
    listen(view->tempCell, SpiritBoard::FINDSPIRITITEM, &SpiritCallMediator::onDropped);
    listen(everywhere, FairyEvent::CALL_FAIRY_SUCCESS, &SpiritCallMediator::onCalled);
    listen(everywhere, FairyEvent::CALL_FAIRY_ALL_SUCCESS, &SpiritCallMediator::onCalled);
    listen(everywhere, FairyEvent::EXCHANGE_FAIRY_SUCCESS, &SpiritCallMediator::onExchanged);
    listen(everywhere, InitEvent::NEW_DAY, &SpiritCallMediator::showCalls);   // some are free again

    view->showChips(fairyModel->callData()->chips);
    view->tempCell->createList(fairyModel->tmpBagData(), view->dalong);
    showCalls();
}

void SpiritCallMediator::showCalls() {
    const CallData& calls = *fairyModel->callData();
    view->changeBtnCall(calls);
    if (userModel->userVo()->vip >= VipHelp::needVipGrade(TOP_CALLS))
        view->tip->setText(std::to_string(calls.leftPropsTimes));
}

void SpiritCallMediator::onStroked() {
    const CallData& calls = *fairyModel->callData();
    const FairyCallInfo* const call = StaticInfoManager::getInstance()->getCallInfoByid(calls.callLv);
    if (isFull()) return tell("精灵空间已满");
    if (calls.leftFreeTimes <= 0 && userModel->userVo()->userMenoy < (call ? call->call_gold : 0))
        return tell("金币不足");
    fairyModel->callFairy(calls.callLv, FairyModel::GOLD);
}

void SpiritCallMediator::onOneKeyCall() {
    const UserVo& user = *userModel->userVo();
    const int level = VipHelp::levelRequirements(ONE_KEY_CALLS), grade = VipHelp::needVipGrade(ONE_KEY_CALLS);
    const FairyCallInfo* const first = StaticInfoManager::getInstance()->getCallInfoByid(FIRST_CALL);
    if (user.vip < grade && user.userLv < level)
        return tell("需要等级达到" + std::to_string(level) + "级或VIP" + std::to_string(grade));
    if (first && user.userMenoy < first->call_gold) return tell("金币不足");
    if (isFull()) return tell("精灵空间已满");
    fairyModel->callFairyAll();
}

void SpiritCallMediator::onTopCall() {
    const int grade = VipHelp::needVipGrade(TOP_CALLS);
    if (userModel->userVo()->vip < grade) return tell("VIP" + std::to_string(grade) + "开启");
    if (fairyModel->callData()->leftPropsTimes <= 0) return tell("剩余次数不足");
    if (isFull()) return tell("精灵空间已满");
    fairyModel->callFairy(TOP_CALL, FairyModel::BELL);
}

void SpiritCallMediator::onCalled(const FairyGain& gain) {
    const CallData& calls = *fairyModel->callData();
    view->changeBtnCall(calls);
    view->tip->setText(std::to_string(calls.leftPropsTimes));
    if (gain.chip <= 0) return;
    view->chipsCome(calls.chips);
    tell("精灵碎片+" + std::to_string(gain.chip));
}

// ---- what the player does with those who came

void SpiritCallMediator::onTapped(SpiritItem& cell) {
    const int free = fairyModel->findEmptyIndexForPmt();
    if (free == 0) return tell("精灵背包已满");
    fairyModel->fairyForPmt(cell.type, cell.index, free);
}

void SpiritCallMediator::onDropped(SpiritItem& from, SpiritItem& to) {
    view->tempCell->showComfirm(fairyModel, from, to);
}

void SpiritCallMediator::onDevour() {
    constexpr int FEWEST = 2;
    if (fairyModel->getTmpBagCount() < FEWEST) return tell(_lang("fairy_txt_4"));
    AlertModule::getInstance()->showAlert(_lang("fairy_txt_10"),
                                          {.labels = {"确定", "取消"}, .onOk = bind(&SpiritCallMediator::devour)});
}

// ---- chips

void SpiritCallMediator::onShop() {
    SpiritShopView* const shop = SYS::apps->addChild(make<SpiritShopView>(userModel->userVo()->userLv));
    listen(shop, SpiritShopView::SHOP_CLICK_EXCHANGE, &SpiritCallMediator::onExchange);
    shop->showFromRight();
}

void SpiritCallMediator::onExchange(const std::string& fairyId, int price) {
    if (exchange_.isSecond()) return;
    if (isFull()) return tell(_lang("fairy_txt_5"));
    if (fairyModel->callData()->chips < price) return tell(_lang("fairy_txt_6"));
    fairyModel->exchangeFairy(fairyId);
}

void SpiritCallMediator::onExchanged() {
    tell(_lang("fairy_txt_7"));
    EffictTool::textEffict(view->txtChip, std::to_string(fairyModel->callData()->chips));
}

}   // namespace zenka
