#include "game/chat/chatview.h"

#include "game/chat/bubbletips.h"
#include "game/chat/chattexts.h"
#include "game/chat/iguild.h"
#include "game/common/gameclock.h"
#include "game/common/initevent.h"
#include "game/player/usermodel.h"
#include "game/remote/izenkasocketservice.h"
#include "game/resources/htmltext.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/fittext.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/base/number.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float WIDTH = 680, HEIGHT = 450, STRIP_LEFT = (WIDTH - SysNoticeMC::WIDTH) / 2;
constexpr const char* HINT = "点击输入";

}   // namespace

// ---- The lines

ChatRecord::ChatRecord() {
    constexpr float LINE_WIDTH = 562;
    setTouchable(false);
    scroller_ = addChild(make<ZenkaScroller>(LINE_WIDTH + 10, MAX_HEIGHT));
    const auto panel = make<BaseScrollPanel>();
    txt_ = panel->addChild(make<Label>());
    txt_->setLineWidth(LINE_WIDTH);
    scroller_->setSrc(panel);
}

void ChatRecord::clear() {
    recordArray_.clear();
    txt_->setText("");
}

void ChatRecord::init(const ChatModel::Lines& lines) {
    recordArray_ = lines;
    show(false);
}

void ChatRecord::addOneRecord(const std::string& line) {
    const bool isFull = recordArray_.size() >= MOST_LINES;
    if (isFull) recordArray_.erase(recordArray_.begin());
    recordArray_.push_back(line);
    show(!isFull);
}

void ChatRecord::show(bool glides) {
    std::string all;
    for (const std::string& line : recordArray_) all += line + "<br>";
    txt_->setMarkup(all);
    showEnd(glides);
}

void ChatRecord::showEnd(bool glides) { scroller_->goTo(0, std::min(0.f, MAX_HEIGHT - txt_->textHeight()), glides); }

// ---- The strips

// clang-format off
const Layout SysNoticeMC::LAYOUT{"base_ui3_gpu", {
    image("floatBg", {0, 0, WIDTH, HEIGHT}).alpha(0.7f),
    label({0, 12, WIDTH}, {.size = 20, .colour = 0xFFFF00, .align = Align::CENTER}).as(&SysNoticeMC::txt),
}};
// clang-format on

SysNoticeMC::SysNoticeMC() {
    LAYOUT.build(this);
    setTouchable(false);
}

void SysLoudSpeakMC::show(const std::vector<LoudSpeakerVO>& lines) {
    constexpr float BELOW = 50, LOWER = 25, UPPER = 1, ABOVE = -26;
    std::map<int, Ref<Label>> before = std::exchange(lines_, {});
    for (const LoudSpeakerVO& line : lines) {
        if (line.currentSection == LoudSpeakerVO::WAITING) continue;
        Ref<Label> label = before[line.id];
        before.erase(line.id);
        if (!label) {
            label = addChild(make<Label>("", TextStyle{.size = 18, .align = Align::CENTER}));
            label->setMarkup(line.msg);
            fitText(label.get(), WIDTH, 26);
            label->setY(BELOW);
        }
        gameClock()->tween(label.get(), 1, {toY(line.currentSection == LoudSpeakerVO::LOWER ? LOWER : UPPER)},
                           {.takeOver = true});
        lines_[line.id] = label;
    }
    for (const auto& [id, label] : before)
        gameClock()->tween(label.get(), 0.5, {toY(ABOVE)},
                           {.takeOver = true, .then = bind(&SysLoudSpeakMC::drop, label.get())});
}

// ---- The window

// clang-format off
const Layout ChatView::LAYOUT{"base_ui3_gpu", {
    slice("fullscreenRedBackImage", {15, 13, WIDTH - 30, HEIGHT - 26}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
    button("btnWorld", {44, 32}).as(&ChatView::btnWorld),
    button("btnPerson", {184, 32}).as(&ChatView::btnPerson),
    button("btnTeam", {324, 32}).as(&ChatView::btnTeam),
    label({470, 46, 170}, {.size = 20, .wraps = false}).as(&ChatView::txtTarget),
    image("DarklyBackgroud", {40, 88, 600, 264}),
    image("line", {40, 86, 600}),
    image("line", {40, 350, 600}),
    control<ChatRecord>({54, 96}).as(&ChatView::chatRecord),
    image("chatInputBg", {40, 372}),
    control<InputField>({58, 384}, 430.f, TextStyle{.size = 20, .wraps = false}, InputRules{.limit = 30}).named("txtMessage").as(&ChatView::txtMessage)
        .on(InputField::FOCUS_IN, &ChatView::onFocus).on(InputField::FOCUS_OUT, &ChatView::onFocusLeft),
    button("btnSend", {520, 367}).as(&ChatView::btnSend),
    control<SysNoticeMC>({STRIP_LEFT, -60}).alpha(0).as(&ChatView::sysNoticeMC),
    control<SysLoudSpeakMC>({STRIP_LEFT, HEIGHT + 10}).alpha(0).as(&ChatView::loudSpeakMC),
}};
// clang-format on

ChatView::ChatView() {
    build(LAYOUT);
    centre(WIDTH, HEIGHT);
    btnWorld->data = ChatConfig::WORLD_CHANNEL;
    btnPerson->data = ChatConfig::PRIVATE_CHANNEL;
    btnTeam->data = ChatConfig::FACTION_CHANNEL;
    btnGroup->addItems({btnWorld, btnPerson, btnTeam});
}

void ChatView::changeCurrentChannelLink(int channel, const std::string& partnerName) {
    txtTarget->setVisible(channel == ChatConfig::PRIVATE_CHANNEL);
    txtTarget->setText(partnerName);
}

void ChatView::showChannelMsg(const ChatModel::Lines* lines) {
    if (!lines) return;
    chatRecord->clear();
    chatRecord->init(*lines);
}

std::string ChatView::sendContentText() const {
    return txtMessage->text() == HINT ? "" : chat::withoutBlanks(txtMessage->text());
}

void ChatView::onFocus() {
    if (txtMessage->text() == HINT) clearInput();
}

void ChatView::onFocusLeft() {
    if (trim(txtMessage->text()).empty()) txtMessage->setText(HINT);
}

void ChatView::fade(Display* strip, bool in) {
    gameClock()->tween(strip, 0.5, {toAlpha(in ? 1 : 0)}, {.takeOver = true});
}

void ChatView::showNotice(const SysNoticeVO* notice) {
    if (notice) {
        sysNoticeMC->txt->setMarkup(notice->msg);
        fitText(sysNoticeMC->txt, SysNoticeMC::WIDTH, 38);
    }
    fade(sysNoticeMC, notice);
}

void ChatView::showLoudSpeaker(const std::vector<LoudSpeakerVO>& lines) {
    loudSpeakMC->show(lines);
    fade(loudSpeakMC, !lines.empty());
}

// ---- Between the window and the model

ChatMediator::ChatMediator() {
    listen(everywhere, ZenkaChatEvent::SHOW_CHAT_CONTENT, &ChatMediator::showContent);
    listen(everywhere, ZenkaChatEvent::UPDATE_ONE_MSG, &ChatMediator::onLine);
    listen(everywhere, ZenkaChatEvent::CLEAR_CHAT_INPUT_TEXTFIELD, &ChatMediator::onSent);
    listen(everywhere, ZenkaChatEvent::DISPLAY_CHAT_ALERT, &ChatMediator::onRefused);
    listen(everywhere, ZenkaChatEvent::ENTER_TO_SPECIAL_CHANNEL, &ChatMediator::onPartner);
    listen(everywhere, ZenkaChatEvent::REQUEST_UPDATE_SYS_NOTICE, &ChatMediator::showNotice);
    listen(everywhere, ZenkaChatEvent::REQUEST_UPDATE_LOUD_SPEAKER, &ChatMediator::showLoudSpeaker);
    listen(here, ChatEvent::CURRENT_CHANNEL_CHANGED, &ChatMediator::showChannel);
    listen(view->btnSend, GpuReelButton::MOUSE_CLICK, &ChatMediator::onSend);
    listen(view->txtMessage, InputField::ENTER, &ChatMediator::onSend);
    view->btnGroup->onSwitch = bind(&ChatMediator::onTab);
    view->btnGroup->setSelectedItemByIndex(true, 0);
    enter(ChatConfig::WORLD_CHANNEL);
    showNotice();
    showLoudSpeaker();
}

void ChatMediator::showChannel() {
    view->changeCurrentChannelLink(chatModel->currentChannel(), duifangName_);
    showContent();
}

void ChatMediator::onSend() {
    const std::string text = view->sendContentText();
    if (trim(text).empty()) return;
    here->raise(ChatEvent::SEND_MASSAGE, {{"content", text}, {"duifangId", duifangId_}, {"duifangName", duifangName_}});
}

void ChatMediator::onSent(bool clears) {
    if (clears) view->clearInput();
}

void ChatMediator::onRefused(const std::string& why) { tell(why); }

void ChatMediator::onPartner(const Value& asked) {
    constexpr int PRIVATE_TALK = 3;
    if (!(asked["channelId"] == PRIVATE_TALK)) return;
    duifangId_ = asked["duifId"].asInt();
    duifangName_ = asked["duifName"].asText();
    view->btnGroup->setSelectedItem(true, view->btnPerson);
    showChannel();
}

void ChatMediator::showNotice() {
    const auto& notices = chatModel->sysNoticeData();
    view->showNotice(notices.empty() ? nullptr : &notices.front());
}

// ---- Commands

void ChatCommand::run(const Value& asked) {
    const std::string text = asked["content"].asText();
    const auto record = chatModel->sendMsg(text, asked["duifangId"].asInt(), asked["duifangName"].asText());
    if (chatModel->currentChannel() == ChatConfig::LOUDSPEAKER_CHANNEL) {
        if (text.empty()) return everywhere->raise(ZenkaChatEvent::CLEAR_CHAT_INPUT_TEXTFIELD, true);
        if (record) everywhere->raise(ZenkaChatEvent::CLEAR_CHAT_INPUT_TEXTFIELD, false);
        return everywhere->raise(ZenkaChatEvent::SEND_LOUD_SPEAKER, text);
    }
    if (record) everywhere->raise(NetSocketEvent::REQUEST_SOCKET_DATA, *record);
    everywhere->raise(ZenkaChatEvent::CLEAR_CHAT_INPUT_TEXTFIELD, record.get() != nullptr);
}

void ChangeChatChannelCommand::run(int channel) {
    if (channel == ChatConfig::FACTION_CHANNEL) guild->askOnce();
    chatModel->setCurrentChannel(channel);
    here->raise(ChatEvent::CURRENT_CHANNEL_CHANGED);
}

void StartSocketCommand::run() {
    if (socket->connecting()) return;
    const UserVo& user = *userModel->userVo();
    const auto login = make<DataModel>();
    login->userId = Value(user.userId).asText();
    login->userName = user.userName;
    login->genderType = user.sexHero;
    login->unionId = std::to_string(user.factionId);
    login->channel = ChatConfig::LOGON_CHAT;
    socket->loginMode(login);
    socket->startConnect();
}

void SendSocketCommand::run(DataModel& record) { socket->netCall(record); }
void StopReconnectCommmand::run() { socket->stopConnect(); }

void UpdateOmoneyCommand::run(const Value& recharge) {
    const double bought = readNumber(recharge["count"].asText());
    const int grade = recharge["vip"].asInt();
    std::string text;
    if (bought > 0) {
        userModel->updateZMenoy(toInt(bought));
        text = "你通过充值系统增加了" + numberText(bought) + "元宝";
    }
    if (userModel->userVo()->vip < grade) {
        userModel->updateVip(grade);
        text += (text.empty() ? "," : ",<br>") + ("VIP等级达到了" + std::to_string(grade));   // on a line of its own
    }
    if (bought > 0) userModel->updateBuyOZmoney(userModel->userVo()->buyOZmoney + bought);   // shown with the new grade
    if (!text.empty()) AlertModule::getInstance()->showAlert(text, {.labels = {"确定"}});
}

void ChatStartCommand::run() {
    FeatureWindows::getInstance()->add<ChatView>();
    context->mediate<ChatMediator>();
    context->command<ChatCommand>(here, ChatEvent::SEND_MASSAGE);
    context->command<ChangeChatChannelCommand>(here, ChatEvent::CHANGE_CHAT_CHANNEL);
    context->command<StartSocketCommand>(everywhere, InitEvent::INIT_USER_LOGIN_COMPLETE);
    context->command<SendSocketCommand>(everywhere, NetSocketEvent::REQUEST_SOCKET_DATA);
    context->command<SocketDataBackCommand>(everywhere, NetSocketEvent::RESPONSE_SOCKET_DATA);
    context->command<StopReconnectCommmand>(everywhere, ZenkaChatEvent::STOP_RECONNECT_SOCKET);
    context->mediate<BubbleTipsViewMediator>();
    context->mediate<ChatWorldBossTipsViewMediator>();
    context->command<ShowTipsCommand>(everywhere, InitEvent::INIT_LOGIN_OK, {.once = true});
    context->command<ClearAllCommand>(everywhere, ZenkaChatEvent::CLEAR_ALL);
    context->command<UpdateOmoneyCommand>(everywhere, ZenkaChatEvent::UPDATE_OMONEY);
}

}   // namespace zenka
