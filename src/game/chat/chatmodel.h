// The chat: makes coloured lines of what the server sends and keeps the last ones of each channel, says what the player
// may send, and times the notices and the loudspeaker's lines. The window shows them.
#pragma once

#include "game/common/chatconfig.h"
#include "game/common/chatevents.h"
#include "game/common/timemanager.h"
#include "game/remote/datamodel.h"

namespace zenka {

class BackpackModel;
class GiftCenterModel;
class HuntingPointModel;
class IGuild;
class IRemote;
class UserModel;
class WorldBossModel;

struct SysNoticeVO {
    enum Type { PERMANENT = 1, ANNOUNCEMENT = 2 };

    std::string msg;
    int msgType;
    int remainingSec;   // of an announcement
};

struct LoudSpeakerVO {
    enum Section { WAITING, LOWER, UPPER, OVER };

    int id;
    std::string msg;
    int remainingSec;   // in this section
    int currentSection = WAITING;
    bool isPopped = false;   // others wait behind it
};

class ChatModel : public Model {
public:
    using Lines = std::vector<std::string>;   // markup, the oldest first
    static constexpr const char* LABA_ID = "1120113";

    // Receiving
    void recieveData(const DataModel& record);
    const Lines* getChannelMsgs(int channel) const;   // none: the channel keeps no lines
    const Lines* getCurrentChannelMsgs() const { return getChannelMsgs(currentChannel_); }
    void clearAllData();
    static unsigned getSexColor(int gender = 1) { return gender == 0 ? 0xF26DAF : 0x00B0F0; }

    int currentChannel() const { return currentChannel_; }
    int oldCurrentChannel() const { return oldCurrentChannel_; }
    void setCurrentChannel(int channel) { oldCurrentChannel_ = std::exchange(currentChannel_, channel); }

    // Sending
    Ref<DataModel> sendMsg(const std::string& text, int partnerId = 0,
                           const std::string& partnerName = "");   // none: not now
    void sendWorldChannelMsg(const std::string& text);
    void requestSendLoudSpeaker(const std::string& itemId);

    // What floats over the chat
    const std::vector<SysNoticeVO>& sysNoticeData() const { return notices_; }   // the first one is shown
    const std::vector<LoudSpeakerVO>& loudSpeakerData() const { return speakers_; }

private:
    std::string lineOf(const DataModel& record);
    std::string worldLine(const DataModel& record);
    std::string privateLine(const DataModel& record);
    std::string systemLine(const DataModel& record);
    std::string guildLine(const DataModel& record);
    std::string loudspeakerLine(const DataModel& record);
    std::string tipLine(const std::string& message);
    void notice(const DataModel& record);
    void worldBossEnds(const DataModel& record);

    std::string announcement(const DataModel& record) const;
    void followGuild(const DataModel& record);   // if it announces that the player's own has changed
    std::string nameLink(const std::string& id, const std::string& name, int gender,
                         std::optional<unsigned> colour = {}) const;
    bool isMe(const std::string& userId) const;

    Ref<DataModel> refuse(const std::string& why);
    Ref<DataModel> recordOf(const std::string& text, int channel) const;
    void onLoudSpeaker(const Value& reply);

    void queueNotice(SysNoticeVO notice);
    void queueSpeaker(const std::string& line);
    void startTiming();
    void countNotices();
    void stepSpeakers();

    static void append(Lines& lines, const std::string& line);

    Lines allContentArr, privateContentArr, sysContentArr, factionContentArr;
    int currentChannel_ = 0, oldCurrentChannel_ = 0;

    double sysSendTime = 0, loudSendTime = 0;   // milliseconds
    std::optional<std::string> lundData;        // waits for its loudspeaker

    std::vector<SysNoticeVO> notices_;
    std::vector<LoudSpeakerVO> speakers_;
    int lastSpeaker_ = 0;

    Inject<BackpackModel> bagModel;
    Inject<GiftCenterModel> giftCenterModel;
    Inject<HuntingPointModel> huntingPointModel;
    Inject<IGuild> guild;
    Inject<IRemote> remote;
    Inject<TimeManager> timeManager;
    Inject<UserModel> userModel;
    Inject<WorldBossModel> worldBossModel;
};

// Puts the values in the places of {1}, {2} and so on.
std::string fillPlaces(std::string text, const std::vector<std::string>& values);

}   // namespace zenka
