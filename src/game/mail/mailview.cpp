#include "game/mail/mailview.h"

#include "game/common/zenkaconfig.h"
#include "game/resources/languagemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/fittext.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"
#include "runtime/text/utf8.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char *STAMINA = "tili_icon.png", *INGOTS = "money_yuanbao.png", *FAME = "money_reputation.png",
                     *GOLD = "money_gold.png", *NOTHING = "item_prop_rongyaotaben.png";
constexpr float PICTURE = 66, BUTTONS = 474, LEFT_BUTTON = 456, MIDDLE_BUTTON = 575, RIGHT_BUTTON = 694;
const TextStyle CAPTION{.size = 20, .colour = 0xffd890}, PLAIN{.size = 20};

std::string countText(int count) {
    return count < 10000 ? std::to_string(count) : std::to_string(count / 10000) + "万";
}

struct Amount {
    int count;
    const char* picture;
};
std::array<Amount, 5> amountsOf(const MailVo& mail) {
    return {{{mail.phystrength, STAMINA},
             {mail.zkOmoney, INGOTS},
             {mail.reputation, FAME},
             {mail.cprice, GOLD},
             {mail.money, GOLD}}};
}

}   // namespace

void RewardItemView::setData(int count, const std::string& picture, const BaseItemInfo* item) {
    icon_->setBase(item);
    icon_->setItemNum(countText(count));
    icon_->loadPic(imageUrl(picture));
}

// ---- A letter in the list

// clang-format off
const Layout MailItemView::LAYOUT{"new_mail_gpu", {
    still("ResMailItem", {}).as(&MailItemView::back_),
    still("BagItemBackMovie", {16, 17}),
    control<MiniLoader>({25, 25}, PICTURE, PICTURE).as(&MailItemView::picture_),
    label({16, 72, 77}, {.size = 18, .align = Align::RIGHT, .outline = 2}).as(&MailItemView::count_),
    image("ResMailGonggao", {112, 10}).as(&MailItemView::systemImage),
    label({114, 28, 210}, {.size = 22}).as(&MailItemView::txtName),
    label({114, 68, 210}, {.size = 17, .colour = 0xb8d0cc}).as(&MailItemView::date_),
    image("ResReaded", {262, 10}).as(&MailItemView::hasReadedImage),
}};
// clang-format on

MailItemView::MailItemView(MailVo* mail) : vo(mail) {
    LAYOUT.build(this);
    constexpr std::size_t LONGEST = 7;
    const bool whole = unitCount(mail->title) <= LONGEST;
    txtName->setText(whole ? mail->title : std::string(firstUnits(mail->title, LONGEST)) + "...");
    date_->setText(mail->date);
    systemImage->setVisible(mail->isSystem);
    if (mail->isSystem) txtName->setY(46), date_->setY(80);
    showEnclosed();
    change(*mail);
}

// The first of what is enclosed stands for all of it.
void MailItemView::showEnclosed() {
    for (const auto& [count, picture] : amountsOf(*vo)) {
        if (count <= 0) continue;
        picture_->load(imageUrl(picture));
        return count_->setText(countText(count));
    }
    const bool hasThing = vo->hasItem() && !vo->itemList.empty();
    picture_->load(imageUrl(hasThing ? vo->itemList.front()->itemPic : NOTHING));
    if (hasThing) count_->setText(countText(static_cast<int>(vo->itemList.front()->itemCount)));
}

// ---- The desk

// clang-format off
const Layout MailUI::LAYOUT{"new_mail_gpu", {
    control<ZenkaScroller>({14, 10}, 340.f, 538.f).as(&MailUI::list_),
    text("信箱是空的。", {14, 250, 340}, {.size = 20, .align = Align::CENTER}).as(&MailUI::nothing_).hidden(),
    text("发件人：", {394, 32}, CAPTION),
    label({478, 32, 400}, PLAIN).as(&MailUI::mailName),
    text("邮件标题：", {394, 64}, CAPTION),
    label({498, 64, 390}, PLAIN).as(&MailUI::mailTitle),
    label({396, 108, 490}, {.size = 20, .lineSpacing = 5}).as(&MailUI::content),
    control<ZenkaScroller>({396, 356}, 505.f, 100.f).as(&MailUI::enclosed_),
    image("tagGot", {770, 258}).as(&MailUI::taken_).untouchable().hidden(),
    button("ResGetBtn", {LEFT_BUTTON, BUTTONS}).as(&MailUI::getBtn).hidden(),
    button("ResDeleteBtn", {RIGHT_BUTTON, BUTTONS}).as(&MailUI::deleteBtn).hidden(),
}};
// clang-format on

MailUI::MailUI() {
    LAYOUT.build(this);
    list_->vPageSize = MailItemView::HEIGHT;
    enclosed_->vScrollEnabled = false;
    enclosed_->hScrollEnabled = true;
    enclosed_->hPageSize = RewardItemView::WIDTH;
}

void MailUI::maskMailList(const MailModel::Mails& mails) {
    const auto list = make<List>(MailItemView::HEIGHT);
    rows_.clear();
    for (const auto& mail : mails) list->add(rows_.emplace_back(make<MailItemView>(mail.get())));
    list_->setSrc(list);
    nothing_->setVisible(mails.empty());
}

void MailUI::setSeletedState(const std::string& id) {
    for (const auto& row : rows_) row->checkSelectedState(id);
}

void MailUI::showMailByVod(MailVo* mail) {
    current_ = mail;
    const auto orNone = [](const std::string& text) { return text.empty() ? "无" : text; };
    mailName->setText(mail ? orNone(mail->postName) : "");
    mailTitle->setText(mail ? orNone(mail->title) : "");
    fitText(mailTitle, 390, 30);
    content->setMarkup(mail ? mail->content : "");
    fitText(content, 490, 240);
    content->setClip({0, 0, 490 / content->scaleX(), 240 / content->scaleY()});

    const bool isEmpty = !mail || mail->type == 1;
    const bool canTake = !isEmpty && !mail->hasGetted;
    getBtn->setVisible(canTake);
    deleteBtn->setVisible(mail);
    deleteBtn->setX(canTake ? RIGHT_BUTTON : MIDDLE_BUTTON);
    taken_->setVisible(!isEmpty && mail->hasGetted);
    if (mail) showEnclosed(*mail);
    else enclosed_->setSrc(make<BaseScrollPanel>());
}

void MailUI::showEnclosed(const MailVo& mail) {
    const auto list = make<List>(List::Lines{.pitch = RewardItemView::WIDTH, .across = true});
    const auto add = [&](int count, const std::string& picture, const BaseItemInfo* item = nullptr) {
        const auto cell = make<RewardItemView>();
        cell->setData(count, picture, item);
        list->add(cell);
    };
    for (const auto& [count, picture] : amountsOf(mail))
        if (count > 0) add(count, picture);
    for (const auto& item : mail.itemList)
        add(static_cast<int>(item->itemCount), item->itemPic,
            StaticInfoManager::getInstance()->findBaseItemInfo(item->itemId));
    enclosed_->setSrc(list);
    enclosed_->goToHPage(0, false);
}

void MailView::$createChildren() { build({"new_mail_gpu", {clip("ResMailBg", {10, 10}), control<MailUI>({10, 10})}}); }

// ---- Between the window and the mailbox

MailItemMediator::MailItemMediator() {
    listen(view, Touch::EVENT, &MailItemMediator::onTouch);
    listen(everywhere, MailDataEvent::MAIL_STATUS_UPDATE, &MailItemMediator::onStatus);
}

void MailItemMediator::onTouch(const Touch& touch) {
    if (tap_.follow(touch)) here->raise(MailHandlerEvent::MAIL_SELECTED, *view->vo);
}

void MailItemMediator::onStatus(const MailVo& mail) {
    if (mail.id == view->vo->id) view->change(mail);
}

MailUIMediator::MailUIMediator() {
    listen(everywhere, MailDataEvent::MAIL_DATA_UPDATE, &MailUIMediator::showMails);
    listen(here, MailHandlerEvent::MAIL_SELECTED, &MailUIMediator::onSelected);
    listen(view->getBtn, GpuReelButton::MOUSE_CLICK, &MailUIMediator::onGet);
    listen(everywhere, MailDataEvent::MAIL_PICK_COMPLETE, &MailUIMediator::onGot);
    listen(everywhere, MailDataEvent::MAIL_PICK_FAIL, &MailUIMediator::onGetFailed);
    listen(view->deleteBtn, GpuReelButton::MOUSE_CLICK, &MailUIMediator::onDelete);
    listen(everywhere, MailDataEvent::MAIL_DELETE_COMPLETE, &MailUIMediator::onDeleted);
    mailModel->updateFromServer();
}

void MailUIMediator::showMails() {
    const auto& mails = mailModel->mailList();
    view->maskMailList(mails);
    MailVo* const first = mails.empty() ? nullptr : mails.front().get();
    view->showMailByVod(first);
    if (!first) return;
    view->setSeletedState(first->id);
    mailModel->read(first->id);
}

void MailUIMediator::onSelected(MailVo& mail) {
    if (view->currentVo() && view->currentVo()->id == mail.id) return;
    view->setSeletedState(mail.id);
    view->showMailByVod(&mail);
    if (!mail.read) mailModel->read(mail.id);
}

void MailUIMediator::onGet() {
    if (view->currentVo()) mailModel->pickItem(view->currentVo()->id);
}

void MailUIMediator::onGetFailed(const std::string& code) { tell(_lang("SYS_ERROR_" + code)); }

void MailUIMediator::onDelete() {
    if (!view->currentVo()) return;
    const char* const question =
        view->getBtn->visible() ? "里面的东西还没收，删了就没了。<br>确定删除邮件？" : "确定删除邮件？";
    AlertModule::getInstance()->showAlert(
        question, {.labels = {"确定", "取消"}, .onOk = bind(&MailUIMediator::deleteMail, view->currentVo())});
}

void MailUIMediator::onDeleted() { tell("删除成功"); }

void MailStartCommand::run() {
    FeatureWindows::getInstance()->add<MailView>();
    context->mediate<MailMediator>();
    context->mediate<MailUIMediator>();
    context->mediate<MailItemMediator>();
}

}   // namespace zenka
