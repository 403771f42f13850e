#include "game/vip/vipview.h"

#include "game/common/usermevent.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/events.h"
#include "game/tables/shops.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/gifticons.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/processbar.h"
#include "game/ui/zenkascroller.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr const char* ATLAS = "new_vip_gpu";
constexpr int GOLD = 1, DAILY_VIP_GIFT = 2;
constexpr float LINE = 22;

const auto& grades() { return StaticInfoManager::getInstance()->vipInfoArr; }
int highest() { return static_cast<int>(grades().size()) - 1; }
const VipVo& gradeAt(int level) { return *grades()[static_cast<std::size_t>(level)]; }

}   // namespace

using namespace layout;

// ---- A grade in the list

// clang-format off
const Layout VipItem::LAYOUT{ATLAS, {
    still("mcVipItemBg", {}).as(&VipItem::mcBg),
    image("vipItemBg1", {90, 14}),
    still("mcVipNum", {5, 8}).as(&VipItem::mcVipLv),
    control<GiftIcons>({101, 20}).as(&VipItem::list),
    button("btnGet", {332, 31}).as(&VipItem::btnGet),
    image("tagGot", {332, 24}).as(&VipItem::tagGot).untouchable(),
}};
// clang-format on

VipItem::VipItem(const VipVo* grade) : vo(grade) {
    constexpr float ICONS = 0.64f, BUTTON = 0.8f, ROOM = 222, ICON = 94, COUNT = 0.72f, COUNT_Y = 60;
    LAYOUT.build(this);
    name = "vip" + std::to_string(grade->vip_level);
    mcVipLv->setFrame(grade->vip_level);
    btnGet->setScale(BUTTON), tagGot->setScale(BUTTON);

    Gifts gifts;
    if (grade->money > 0) gifts.push_back(makeGift(GOLD, "0", grade->money));
    for (std::size_t i = 0; i < std::min(grade->itemArr.size(), grade->itemnumArr.size()); ++i)
        gifts.push_back(makeGift(GiftVo::ITEM, grade->itemArr[i], Value(grade->itemnumArr[i]).asNumber()));
    list->show(gifts);
    const float scale = std::min(ICONS, ROOM / (ICON * static_cast<float>(std::max<std::size_t>(1, gifts.size()))));
    list->setScale(scale);
    list->setY(list->y() + ICON * (ICONS - scale) / 2);
    for (const auto& icon : list->children()) {   // the counts stay readable, and stand below what they count
        StrokeLabel* const count = static_cast<ItemIcon*>(icon.get())->itemNumLabel;
        const float size = COUNT / scale, wide = count->lineWidth();
        count->setScale(size);
        count->moveTo((wide + count->textWidth() * size) / 2 - wide * size, COUNT_Y);
    }
}

void VipItem::checkGet(const UserVo& user) {
    const bool reached = user.vip >= vo->vip_level, claimed = vo->vip_level <= user.vipReward;
    btnGet->setVisible(reached && !claimed);
    tagGot->setVisible(reached && claimed);
}

// ---- The board

// clang-format off
const Layout VipUI::LAYOUT{ATLAS, {
    image("vipBg", {20, 20}),
    image("vipTitle", {91, 26}),
    text("点击对应VIP查看特权", {20, 78, 472}, {.size = 18, .align = Align::CENTER, .outline = 1}),
    control<ZenkaScroller>({34, 106}, 446.f, 4 * VipItem::PITCH).as(&VipUI::grades_),
    still("mcVipNum", {506, 20}).as(&VipUI::mcVipLv),
    control<ZenkaProcessBarComponent>({600, 28}, 280.f).as(&VipUI::expBar),
    label({600, 30, 280}, {.size = 17, .align = Align::CENTER, .outline = 1}).as(&VipUI::txtExp),
    label({600, 62, 330}, {.size = 17, .outline = 1}).as(&VipUI::txtChargeNext),
    button("btnBeVip", {770, 86}).as(&VipUI::btnBeVip),
    label({512, 118, 120}, {.size = 22, .colour = 0xffe6a8, .outline = 1}).as(&VipUI::txtCurVip),
    label({618, 122, 160}, {.size = 16, .outline = 1}).as(&VipUI::txtChargeTs),
    control<ZenkaScroller>({512, 150}, 410.f, 14 * LINE).as(&VipUI::privileges_),
    label({512, 460, 400}, {.size = 18, .colour = 0xffe6a8, .outline = 1}).as(&VipUI::txtRewardLv),
    control<GiftIcons>({512, 486}).as(&VipUI::listReward),
}};
// clang-format on

VipUI::VipUI() {
    LAYOUT.build(this);
    grades_->vPageSize = VipItem::PITCH;
    privileges_->vPageSize = LINE;
    grades_->elastic = privileges_->elastic = 0.5f;
    listReward->setScale(0.64f);
}

void VipUI::createList() {
    const auto list = make<List>(VipItem::PITCH);
    for (const auto& grade : grades())
        if (grade->vip_level > 0) list->add(make<VipItem>(grade.get()));
    grades_->setSrc(list);
}

void VipUI::showDetail(int level) {
    const VipVo& grade = gradeAt(level);
    const std::string title = "VIP" + std::to_string(level);
    txtCurVip->setText(title + "特权");
    txtRewardLv->setText(title + "每日可领取");
    txtChargeTs->setMarkup(_lang("vip_txt_ps", {{"num", grade.coin}}));

    const auto text = make<BaseScrollPanel>();
    Label* const txtDesc = text->addChild(make<Label>("", TextStyle{.size = 17, .lineSpacing = 3}));
    txtDesc->setLineWidth(400);
    txtDesc->setMarkup(grade.privilege);
    privileges_->setSrc(text);
    privileges_->goToVPage(0, false);

    const GiftPackVo* const pack =
        StaticInfoManager::getInstance()->getDailyGiftInfoByIdAndStage(DAILY_VIP_GIFT, level);
    listReward->show(pack ? pack->gifts() : Gifts());
}

void VipUI::showMyInfo(const UserVo& user) {
    const int vip = std::clamp<int>(user.vip, 0, highest());
    const double total = user.buyOZmoney, next = gradeAt(std::min(vip + 1, highest())).coin;
    mcVipLv->setFrame(vip);
    txtExp->setText(numberText(total) + "/" + numberText(next));
    expBar->setPercent(vip == highest() ? 1 : static_cast<float>(std::min(1.0, total / next)));
    txtChargeNext->setMarkup(vip == highest() ? _lang("vip_txt_nextLVOK")
                                              : _lang("vip_txt_nextLV", {{"num", next - total}, {"num2", vip + 1}}));
}

void VipView::$createChildren() { build({ATLAS, {control<VipUI>({}).as(&VipView::ui)}}); }

// ---- Between the window and the model

VipItemMediator::VipItemMediator() {
    listen(view, Touch::EVENT, &VipItemMediator::onTouch);
    listen(view->btnGet, GpuReelButton::MOUSE_CLICK, &VipItemMediator::onGet);
    listen(everywhere, VipEvent::VIP_ITEM_CLICK, &VipItemMediator::onSelected);
    listen(everywhere, VipEvent::VIP_GET_REWARD_SUCCESS, &VipItemMediator::show);
    listen(everywhere, UserMEvent::UPDATE_USER_buyOZmoney, &VipItemMediator::show);
    show();
    onSelected(model->curClickVip);
}

void VipItemMediator::onTouch(const Touch& touch) {
    const int level = view->vo->vip_level;
    if (!tap_.follow(touch) || model->curClickVip == level) return;
    model->curClickVip = level;
    everywhere->raise(VipEvent::VIP_ITEM_CLICK, level);
}

void VipItemMediator::onSelected(int level) { view->select(level == view->vo->vip_level); }
void VipItemMediator::show() { view->checkGet(*userModel->userVo()); }

void VipItemMediator::onGet() {
    const int level = view->vo->vip_level;
    if (level > userModel->userVo()->vipReward + 1) return tell("请根据VIP等级依次领取奖励！");
    model->getVipReward(level);
}

void VipMediator::onResourceLoaded() {
    listen(view->closeButton, GpuReelButton::MOUSE_CLICK, &VipMediator::onClosed);
    listen(view->ui->btnBeVip, GpuReelButton::MOUSE_CLICK, &VipMediator::onBeVip);
    listen(everywhere, VipEvent::VIP_ITEM_CLICK, &VipMediator::onSelected);
    listen(everywhere, VipEvent::VIP_GET_REWARD_SUCCESS, &VipMediator::onReward);
    listen(everywhere, UserMEvent::UPDATE_USER_buyOZmoney, &VipMediator::showMyInfo);

    const int vip = std::min<int>(userModel->userVo()->vip, highest());
    model->curClickVip = vip;   // the rows mark it when they appear
    view->ui->createList();
    view->ui->showDetail(std::max(1, vip));
    showMyInfo();
}

void VipMediator::onBeVip() { everywhere->raise(UserMEvent::RECHARGE_INIT_START); }
void VipMediator::onReward() { tell(_lang("vip_vipRewardcg_ts")); }
void VipMediator::showMyInfo() { view->ui->showMyInfo(*userModel->userVo()); }

void VipStartCommand::run() {
    FeatureWindows::getInstance()->add<VipView>();
    context->mediate<VipMediator>();
    context->mediate<VipItemMediator>();
}

}   // namespace zenka
