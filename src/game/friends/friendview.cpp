#include "game/friends/friendview.h"

#include "game/chat/chatmodel.h"
#include "game/common/functiontype.h"
#include "game/common/sys.h"
#include "game/friends/friendsuggestview.h"
#include "game/player/openmanager.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/apps.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class ChatView;

using namespace layout;

namespace {

constexpr const char* ATLAS = "new_friend_gpu";
constexpr int MOST_FRIENDS = 30;
constexpr Rect LIST{14, 108, 913, 400};
constexpr float BUTTONS = 470;   // of a row begin here

}   // namespace

Masker::Masker(float width, bool upsideDown) {
    Image* const edge = addChild(make<Image>(LayoutPictures(ATLAS).texture("ResFriendMask")));
    edge->setWidth(width);
    edge->moveTo(-width / 2, -edge->height() / 2);
    if (upsideDown) setScaleY(-1);
    setTouchable(false);
}

// ---- A friend in the list

// clang-format off
const Layout FriendItemView::LAYOUT{ATLAS, {
    image("ResFriendItemBg", {3, 2}).as(&FriendItemView::back),
    label({118, 34, 200}, {.size = 23, .outline = 1}).as(&FriendItemView::txtName).untouchable(),
    label({324, 36, 110}, {.size = 21, .colour = 0xffe08a, .outline = 1}).as(&FriendItemView::txtLv).untouchable(),
    button("ResFriendItemDeleteBtn", {479, 23}).as(&FriendItemView::deleteBtn),
    button("ResFriendItemTrainBtn", {609, 23}).as(&FriendItemView::trainBtn),
    button("ResFriendItemInterestBtn", {759, 23}).as(&FriendItemView::interestBtn),
}};
// clang-format on

void FriendItemView::setData(FriendVo* who) {
    if (!txtName) LAYOUT.build(this);
    vo = who;
    txtName->setText(who->friendName);
    txtLv->setText(std::to_string(who->friendLevel));
    constexpr const std::vector<std::string>* NO_TASKS = nullptr;
    const std::string farm = std::to_string(FunctionType::KONG_ZHONG_HUA_YUAN);
    trainBtn->setEnabled(who->wei() && OpenManager::checkOpen(farm, NO_TASKS, who->friendWave));
    interestBtn->setEnabled(!who->hasSendPhy);
}

FriendItemMediator::FriendItemMediator() {
    listen(view->back, Touch::EVENT, &FriendItemMediator::onRow);
    listen(view->trainBtn, GpuReelButton::MOUSE_CLICK, &FriendItemMediator::askToFeed);
    listen(view->deleteBtn, GpuReelButton::MOUSE_CLICK, &FriendItemMediator::askToDelete);
    listen(view->interestBtn, GpuReelButton::MOUSE_CLICK, &FriendItemMediator::askToGive);
    listen(everywhere, FriendEvent::GIVE_PHYTHONG_SUCCESS, &FriendItemMediator::onGiven);
    listen(everywhere, FriendEvent::FEED_CAT_SUCCESS, &FriendItemMediator::onFed);
    listen(everywhere, FriendEvent::FEED_CAT_ERROR, &FriendItemMediator::onNotFed);
}

void FriendItemMediator::ask(const std::string& question, Callback<> onOk) {
    const std::string who = HtmlText::format(HtmlText::plain(view->vo->friendName), HtmlText::Glod, 20);
    AlertModule::getInstance()->showAlert(question + "<br>" + who, {.labels = {"确定", "取消"}, .onOk = onOk});
}

void FriendItemMediator::onRow(const Touch& touch) {
    if (!tap_.follow(touch) || touch.in(view).x > BUTTONS) return;   // a grey button lets the touch through
    constexpr int PRIVATE_TALK = 3;
    FeatureWindows::getInstance()->open<ChatView>();
    everywhere->raise(
        ZenkaChatEvent::ENTER_TO_SPECIAL_CHANNEL,
        {{"channelId", PRIVATE_TALK}, {"duifId", view->vo->friendID}, {"duifName", view->vo->friendName}});
}

void FriendItemMediator::onGiven(const std::string& id) {
    if (id != view->vo->friendID) return;
    tell("赠送体力成功，今日剩余赠送体力次数" + std::to_string(friendModel->getSendPhyLastTime()) + "次");
    view->setData(view->vo);
}

void FriendItemMediator::onFed(const Value& reply) {
    if (!(reply["friendId"] == view->vo->friendID)) return;
    tell("喂养成功");
    view->setData(view->vo);
}

void FriendItemMediator::onNotFed(const Value& reply) {
    if (!(reply["friendId"] == view->vo->friendID)) return;
    tell(_lang("SYS_ERROR_" + refusal(reply)->asText()));
    friendModel->freshFriendInfo();   // he may be a friend no more
}

// ---- The list and what stands above it

// clang-format off
const Layout FriendUI::LAYOUT{ATLAS, {
    label({34, 33, 250}, {.size = 21, .colour = 0xffe0a0}).as(&FriendUI::txtCount),
    control<InputField>({322, 40}, 220.f, TextStyle{.size = 20, .colour = 0xb8d0cc, .wraps = false}, InputRules{.limit = 8})
        .named("searchTxt").as(&FriendUI::searchTxt)
        .on(InputField::FOCUS_IN, &FriendUI::onFocus).on(InputField::FOCUS_OUT, &FriendUI::onFocusLeft),
    button("ResAddFriendBtn", {572, 21}).as(&FriendUI::addFriendBtn),
    button("ResAdviceFriendBtn", {746, 21}).as(&FriendUI::adviceFriendBtn),
    control<ZenkaScroller>({LIST.x, LIST.y}, LIST.width, LIST.height).as(&FriendUI::list_),
    label({LIST.x, LIST.y + 180, LIST.width}, {.size = 22, .colour = 0xb8d0cc, .align = Align::CENTER})
        .as(&FriendUI::nobody_).hidden(),
    control<Masker>({LIST.x + LIST.width / 2, LIST.y + 11}, LIST.width),
    control<Masker>({LIST.x + LIST.width / 2, LIST.y + LIST.height - 11}, LIST.width, true),
}};
// clang-format on

FriendUI::FriendUI() {
    LAYOUT.build(this);
    list_->vPageSize = FriendItemView::HEIGHT;
    clearName();
    createList({});
    nobody_->setVisible(false);   // nobody knows yet
    nobody_->setText("还没有好友。城里人多，点「认识新人」看看。");
}

void FriendUI::createList(const std::vector<Ref<FriendVo>>& friends) {
    const auto list = make<List>(FriendItemView::HEIGHT);
    for (const auto& who : friends) list->add(make<FriendItemView>(who.get()));
    list_->setSrc(list);
    nobody_->setVisible(friends.empty());
    txtCount->setText("当前好友：" + std::to_string(friends.size()) + "/" + std::to_string(MOST_FRIENDS));
}

// He may be writing on.
void FriendUI::clearName() { searchTxt->setText(searchTxt->focused() ? "" : HINT); }

void FriendUI::onFocus() {
    if (searchTxt->text() == HINT) searchTxt->setText("");
}

void FriendUI::onFocusLeft() {
    if (searchTxt->text().empty()) clearName();
}

FriendUIMediator::FriendUIMediator() {
    listen(view->addFriendBtn, GpuReelButton::MOUSE_CLICK, &FriendUIMediator::onAdd);
    listen(view->searchTxt, InputField::ENTER, &FriendUIMediator::onAdd);
    listen(view->adviceFriendBtn, GpuReelButton::MOUSE_CLICK, &FriendUIMediator::onAdvice);
    listen(everywhere, FriendEvent::UPDATE_FRIENDINFO, &FriendUIMediator::showFriends);
    listen(everywhere, FriendEvent::ADD_FRIEND_SUCCESS, &FriendUIMediator::onAdded);
    listen(everywhere, FriendEvent::DELETE_FRIEND_SUCCESS, &FriendUIMediator::onDeleted);
    listen(everywhere, FriendEvent::ERROR_SERVER, &FriendUIMediator::onRefused);
    friendModel->freshFriendInfo();
}

void FriendUIMediator::onAdd() {
    const std::string name = view->wantedName();
    if (name.empty()) return tell("请输入好友名字");
    if (friendModel->countFriends() >= MOST_FRIENDS) return tell("好友个数已满");
    friendModel->addFriend(FriendModel::BY_NAME, name);
}

void FriendUIMediator::onAdvice() { SYS::apps->addChild(make<FriendSuggestView>()); }

void FriendUIMediator::onAdded() {
    view->clearName();
    showFriends();
    if (FriendModel::isSendMsg) chatModel->sendWorldChannelMsg(_lang("friend_add_worldMsg"));
}

void FriendUIMediator::onDeleted() {
    tell("删除成功！");
    showFriends();
}

void FriendUIMediator::onRefused(const std::string& code) {
    tell(_lang("SYS_ERROR_" + code));
    friendModel->freshFriendInfo();   // the other one may have begun or ended it
}

// ---- The window

void FriendView::$createChildren() { build({ATLAS, {clip("ResFriendBg", {10, 10}), control<FriendUI>({10, 10})}}); }

void FriendStartCommand::run() {
    FeatureWindows::getInstance()->add<FriendView>();
    context->mediate<FriendMediator>();
    context->mediate<FriendUIMediator>();
    context->mediate<FriendItemMediator>();
    context->mediate<FriendSuggestMediator>();
    context->mediate<FriendSuggestItemMediator>();
}

}   // namespace zenka
