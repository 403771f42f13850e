// The chat on the screen: the last lines of the world, of private talks and of the guild, and a line to write.
// Opened by the town's speech bubble. Notices float above it, the loudspeaker's lines below.
#pragma once

#include "game/chat/chatmodel.h"
#include "game/ui/displaygroup.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkascroller.h"
#include "runtime/text/inputfield.h"

#include <map>

namespace zenka {

class IGuild;
class IZenkaSocketService;

class ChatRecord : public Display {
public:
    static constexpr float ONE_HEIGHT = 22.5f, MAX_HEIGHT = 11 * ONE_HEIGHT;
    static constexpr std::size_t MOST_LINES = 2 * ChatConfig::Max_Lines;   // the oldest make room

    ChatRecord();
    void clear();
    void init(const ChatModel::Lines& lines);
    void addOneRecord(const std::string& line);

private:
    void show(bool glides);
    void showEnd(bool glides);

    ChatModel::Lines recordArray_;
    Label* txt_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
};

// A line of text on a dark strip.
class SysNoticeMC : public Display {
public:
    static constexpr float WIDTH = 620, HEIGHT = 50;

    SysNoticeMC();
    Label* txt = nullptr;

private:
    static const Layout LAYOUT;
};

// Two lines, which move up from one to the other.
class SysLoudSpeakMC : public SysNoticeMC {
public:
    SysLoudSpeakMC() { setClip({0, 0, WIDTH, HEIGHT}); }
    void show(const std::vector<LoudSpeakerVO>& lines);

private:
    void drop(Label* line) { line->dispose(); }

    std::map<int, Ref<Label>> lines_;
};

class ChatView : public MyWindowEffect {
public:
    ChatView();

    void changeCurrentChannelLink(int channel, const std::string& partnerName = "");
    void showChannelMsg(const ChatModel::Lines* lines);   // none: those shown stay
    void addOneMsg(const std::string& line) { chatRecord->addOneRecord(line); }
    std::string sendContentText() const;
    void clearInput() { txtMessage->setText(""); }
    void showNotice(const SysNoticeVO* notice);
    void showLoudSpeaker(const std::vector<LoudSpeakerVO>& lines);

    InputField* txtMessage = nullptr;
    GpuReelButton *btnWorld = nullptr, *btnPerson = nullptr, *btnTeam = nullptr, *btnSend = nullptr;
    const Ref<DisplayGroup> btnGroup = make<DisplayGroup>();

private:
    static const Layout LAYOUT;
    void onFocus();
    void onFocusLeft();
    void fade(Display* strip, bool in);

    ChatRecord* chatRecord = nullptr;
    Label* txtTarget = nullptr;
    SysNoticeMC* sysNoticeMC = nullptr;
    SysLoudSpeakMC* loudSpeakMC = nullptr;
};

class ChatMediator : public Mediator<ChatView> {
public:
    ChatMediator();

private:
    void enter(int channel) { here->raise(ChatEvent::CHANGE_CHAT_CHANNEL, channel); }
    void onTab(GpuReelButton*, GpuReelButton* now) { enter(now->data.asInt()); }
    void showChannel();
    void showContent() { view->showChannelMsg(chatModel->getCurrentChannelMsgs()); }
    void onLine(const std::string& line) { view->addOneMsg(line); }
    void onSend();
    void onSent(bool clears);
    void onRefused(const std::string& why);
    void onPartner(const Value& asked);
    void showNotice();
    void showLoudSpeaker() { view->showLoudSpeaker(chatModel->loudSpeakerData()); }

    int duifangId_ = 0;
    std::string duifangName_;
    Inject<ChatModel> chatModel;
};

// ---- Between the window, the model and the chat server

class ChatCommand : public Command {
public:
    void run(const Value& asked);

private:
    Inject<ChatModel> chatModel;
};

class ChangeChatChannelCommand : public Command {
public:
    void run(int channel);

private:
    Inject<ChatModel> chatModel;
    Inject<IGuild> guild;
};

class StartSocketCommand : public Command {
public:
    void run();

private:
    Inject<IZenkaSocketService> socket;
    Inject<UserModel> userModel;
};

class SendSocketCommand : public Command {
public:
    void run(DataModel& record);

private:
    Inject<IZenkaSocketService> socket;
};

class SocketDataBackCommand : public Command {
public:
    void run(DataModel& record) { chatModel->recieveData(record); }

private:
    Inject<ChatModel> chatModel;
};

// A recharge has arrived.
class UpdateOmoneyCommand : public Command {
public:
    void run(const Value& recharge);   // count, vip

private:
    Inject<UserModel> userModel;
};

class StopReconnectCommmand : public Command {
public:
    void run();

private:
    Inject<IZenkaSocketService> socket;
};

class ClearAllCommand : public Command {
public:
    void run() { chatModel->clearAllData(); }

private:
    Inject<ChatModel> chatModel;
};

// Runs once when the main module starts.
class ChatStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
