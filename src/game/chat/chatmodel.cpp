#include "game/chat/chatmodel.h"

#include "game/challenges/worldbossmodel.h"
#include "game/chat/chattexts.h"
#include "game/chat/iguild.h"
#include "game/common/announced.h"
#include "game/common/iremote.h"
#include "game/events/giftcentermodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/remote/izenkasocketservice.h"
#include "game/remote/remotelist.h"
#include "game/resources/languagemanager.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/base/errors.h"
#include "runtime/base/number.h"
#include "runtime/device/program.h"
#include "runtime/files/json.h"

#include <algorithm>

namespace zenka {

using namespace chat;

namespace {

constexpr unsigned TITLE = 0xFFFF00, WHITE_TEXT = 0xFFFFFF, PRIVATE = 0x02FE02, GUILD = 0x57B35E, LOUD = 0xFFE428,
                   REFUSED = 0xE43A6D;
constexpr int ANNOUNCES = 2, WITHOUT_NAMES = 3, STOPS_RECONNECTING = -1000;
constexpr const char* POSITIONS[] = {"会长", "副会长", "精英会员", "会员"};

std::string prefix(int channel) { return ChatConfig::CHANNEL_NAMES[channel]; }
std::string guildTitle(unsigned colour = GUILD) { return run(prefix(4), colour); }
double now() { return program()->loop->times->server() * 1000; }

}   // namespace

void ChatModel::append(Lines& lines, const std::string& line) {
    if (line.empty()) return;
    if (lines.size() >= ChatConfig::Max_Lines) lines.erase(lines.begin());
    lines.push_back(line);
}

const ChatModel::Lines* ChatModel::getChannelMsgs(int channel) const {
    switch (channel) {
    case ChatConfig::WORLD_CHANNEL:
    case ChatConfig::ALL_MESSAGE_CHANNEL: return &allContentArr;
    case ChatConfig::PRIVATE_CHANNEL: return &privateContentArr;
    case ChatConfig::SYSTEM_CHANNEL: return &sysContentArr;
    case ChatConfig::FACTION_CHANNEL: return &factionContentArr;
    default: return nullptr;
    }
}

void ChatModel::clearAllData() {
    for (Lines* const lines : {&allContentArr, &privateContentArr, &sysContentArr, &factionContentArr}) lines->clear();
}

// ---- Receiving

void ChatModel::recieveData(const DataModel& record) {
    if (trim(record.message).empty()) return;
    if (record.msgType == ANNOUNCES) followGuild(record);
    try {
        const std::string line = lineOf(record);
        append(allContentArr, line);
        if (!line.empty()) everywhere->raise(ZenkaChatEvent::UPDATE_ONE_MSG, line);
    } catch (const std::runtime_error& fault) {   // it speaks of something that the tables lack
        writeTrace(std::string("a chat line is left out: ") + fault.what());
    }
}

std::string ChatModel::lineOf(const DataModel& record) {
    switch (record.channel) {
    case ChatConfig::LOGON_CHAT: {
        const std::string connected = run(prefix(0) + ChatConfig::CHAT_SYSTEM_LOGON, TITLE);
        for (Lines* const lines : {&allContentArr, &privateContentArr, &sysContentArr, &factionContentArr})
            lines->push_back(connected);
        const std::string line = run(prefix(0) + escaped(record.message), TITLE);
        append(sysContentArr, line);
        return line;
    }
    case ChatConfig::WORLD_CHANNEL: return worldLine(record);
    case ChatConfig::PRIVATE_CHANNEL: return privateLine(record);
    case ChatConfig::SYSTEM_CHANNEL: return systemLine(record);
    case ChatConfig::SYSTEM_TIPS_CHANNEL: return tipLine(record.message);
    case ChatConfig::LOUDSPEAKER_CHANNEL: return loudspeakerLine(record);
    case ChatConfig::FACTION_CHANNEL: return guildLine(record);
    default: return "";
    }
}

std::string ChatModel::worldLine(const DataModel& record) {
    std::string text = prefix(1);
    if (record.msgType == ANNOUNCES) return run(text + announcement(record), WHITE_TEXT);
    if (!record.userId.empty() && !record.userName.empty())
        text += nameLink(record.userId, record.userName, record.genderType) + "：";
    return run(text + said(record.message), WHITE_TEXT);
}

std::string ChatModel::privateLine(const DataModel& record) {
    std::string line = run(prefix(2), PRIVATE);
    if (record.msgType != WITHOUT_NAMES) {
        if (!record.userId.empty() && !record.userName.empty())
            line += nameLink(record.userId, record.userName, record.genderType);
        if (!record.duifangUserId.empty() && !record.duifangUserName.empty())
            line +=
                " 对 " + nameLink(record.duifangUserId, record.duifangUserName, record.duifangGenderType) + " 说 ：";
    }
    line += run(said(record.message), WHITE_TEXT);
    append(privateContentArr, line);
    return line;
}

std::string ChatModel::systemLine(const DataModel& record) {
    if (record.msgType == SysNoticeVO::PERMANENT || record.msgType == SysNoticeVO::ANNOUNCEMENT) {
        notice(record);
        return "";
    }
    const std::string line = run(run(prefix(3) + escaped(record.message), TITLE), WHITE_TEXT);
    append(sysContentArr, line);
    if (record.msgType == STOPS_RECONNECTING) everywhere->raise(ZenkaChatEvent::STOP_RECONNECT_SOCKET);
    return line;
}

std::string ChatModel::guildLine(const DataModel& record) {
    const std::string text = record.msgType == ANNOUNCES ? announcement(record)
                                                         : nameLink(record.userId, record.userName, record.genderType) +
                                                               "：" + said(record.message);
    const std::string line = run(guildTitle() + text, WHITE_TEXT);
    append(factionContentArr, line);
    return line;
}

std::string ChatModel::loudspeakerLine(const DataModel& record) {
    const std::optional<std::string> text = decodeUri(record.message);
    if (!text) return "";
    const std::string line =
        run(prefix(6) +
                nameLink(std::to_string(record.msguserId), record.msguserName.value_or(""), record.duifangGenderType) +
                "：" + said(*text),
            LOUD);
    queueSpeaker(line);
    return line;
}

// The server tells the player of something that has happened to him.
std::string ChatModel::tipLine(const std::string& message) {
    const std::vector<std::string> fields = splitList(message);
    const auto field = [&](std::size_t number) { return number <= fields.size() ? fields[number - 1] : ""; };
    const std::string kind = field(1);
    std::string line;
    if (kind == "omoney") {
        everywhere->raise(ZenkaChatEvent::UPDATE_OMONEY, {{"count", field(2)}, {"vip", field(3)}});
        return "";
    }
    if (kind == "rejectUnion") {
        line = guildTitle() + run(escaped(field(2)), LOUD) + "拒绝了您的加入公会申请";
        append(factionContentArr, line);
    } else if (kind == "kickUnion") {
        guild->forget();
        guild->dispatchFactionStateChange(-1);
        line = run(prefix(3), GUILD) + "您已被移出公会";
        append(sysContentArr, line);
    } else if (kind == "downPower" && guild->isMember()) {
        const int position = Value(field(2)).asInt();
        guild->askAgain();
        const bool known = position >= 1 && position <= std::ssize(POSITIONS);
        line = guildTitle() + "您已被降职为" + run(known ? POSITIONS[position - 1] : "", WHITE_TEXT);
        append(factionContentArr, line);
    }
    everywhere->raise(ZenkaChatEvent::SYSTEM_TIPS_SHOW, message);
    return line;
}

void ChatModel::notice(const DataModel& record) {
    constexpr int FOREVER = 9999, BRIEFLY = 15;
    const bool announces = record.msgType == SysNoticeVO::ANNOUNCEMENT;
    const std::string text =
        run(ChatConfig::NOTIC_TITLE, TITLE) + ":" + (announces ? announcement(record) : escaped(record.message));
    queueNotice({"<b>" + run(text, WHITE_TEXT) + "</b>", record.msgType, announces ? BRIEFLY : FOREVER});

    const int activity = Value(record.objectId.value_or("")).asInt();
    if (record.actionId == Announced::BOSS_COMES) {
        everywhere->raise(ZenkaChatEvent::WORLD_BOSS_IS_READY,
                          {{"bossName", record.objectName.value_or("")}, {"activityId", record.objectId.value_or("")}});
        worldBossModel->addActivityIdToArr(activity);
    }
    if (record.actionId == Announced::BOSS_FELLED || record.actionId == Announced::BOSS_LEAVES) {
        everywhere->raise(ZenkaChatEvent::WORLD_BOSS_IS_READY, {{"bossEnd", 1}});
        worldBossModel->removeActivityIdFromArr(activity);
        worldBossEnds(record);
    }
}

// Who has hit it hardest, and who has felled it.
void ChatModel::worldBossEnds(const DataModel& record) {
    const std::size_t begin = record.message.find('{');
    if (begin == std::string::npos) return;
    Value result;
    try {
        result = readJson(std::string_view(record.message).substr(begin));
    } catch (const DataError&) {
        return;
    }
    const auto link = [&](const Value& who) {
        return nameLink(who["userId"].asText(), who["userName"].asText(), who["sex"].asInt());
    };
    const std::string boss = run(escaped(record.objectName.value_or("")), TITLE);
    std::string line = run(ChatConfig::NOTIC_TITLE, TITLE) + ":" + fillPlaces(ChatConfig::WB_AWARD_TIPS_1, {boss});

    constexpr const char* RANKS[] = {"一", "二", "三"};
    std::string best;
    for (const Value& who : result["top3"].list()) {
        const int rank = who["rankId"].asInt();
        line +=
            fillPlaces(ChatConfig::WB_AWARD_TIPS_2, {rank >= 1 && rank <= 3 ? RANKS[rank - 1] : std::to_string(rank),
                                                     link(who), escaped(who["percent"].asText())});
        best += (best.empty() ? "" : "、") + link(who);
    }
    for (const char* const rewarded : {"top10", "doller"})
        for (const Value& id : result[rewarded].list())
            if (isMe(id.asText())) giftCenterModel->getInfo();
    if (!best.empty()) line += fillPlaces(ChatConfig::WB_RANK_AWARD_TIPS, {best});
    if (const Value killer = result["killer"]; killer.has())
        line += fillPlaces(ChatConfig::WB_AWARD_KILLER_TIPS, {link(killer), boss, escaped(killer["reward"].asText())});
    append(allContentArr, line);
    everywhere->raise(ZenkaChatEvent::SHOW_CHAT_CONTENT);
    if (!isMe(result["killer"]["userId"].asText()))
        everywhere->raise(record.actionId == Announced::BOSS_FELLED ? WorldBossBattleEvent::BOSS_KILLED_SOCKET_DATA
                                                                    : WorldBossBattleEvent::WORLD_BOSS_TIME_OUT);
}

bool ChatModel::isMe(const std::string& userId) const {
    return Value(userId).asNumber() == userModel->userVo()->userId;
}

std::string ChatModel::nameLink(const std::string& id, const std::string& name, int gender,
                                std::optional<unsigned> colour) const {
    const bool me = isMe(id);
    const std::string shown = me ? "我" : said(name);
    return "<a href=\"event:user_" + said(id) + "_" + shown + (me ? "_1" : "_0") + "\">" +
           HtmlText::format(shown, colour.value_or(getSexColor(gender)), 0, "", false, false, true) + "</a>";
}

// ---- Sending

Ref<DataModel> ChatModel::refuse(const std::string& why) {
    everywhere->raise(ZenkaChatEvent::DISPLAY_CHAT_ALERT, ChatConfig::PROMPT_TITLE + why);
    everywhere->raise(ZenkaChatEvent::SHOW_CHAT_CONTENT);
    return nullptr;
}

Ref<DataModel> ChatModel::recordOf(const std::string& text, int channel) const {
    const UserVo& user = *userModel->userVo();
    const auto record = make<DataModel>();
    record->userId = Value(user.userId).asText();
    record->userName = user.userName;
    record->genderType = user.sexHero;
    record->message = text;
    record->channel = channel;
    return record;
}

// The world and the guild share one clock.
Ref<DataModel> ChatModel::sendMsg(const std::string& typed, int partnerId, const std::string& partnerName) {
    const std::string text(trim(typed));
    if (text.empty()) return refuse(ChatConfig::EMPTY_CONTENT_NOT_ALLOWED);
    const UserVo& user = *userModel->userVo();
    const int channel =
        currentChannel_ == ChatConfig::ALL_MESSAGE_CHANNEL ? ChatConfig::WORLD_CHANNEL : currentChannel_;

    switch (channel) {
    case ChatConfig::FACTION_CHANNEL:
        if (now() - sysSendTime < ChatConfig::FACTION_CHANNEL_INTERVAL)
            return refuse(ChatConfig::FACTION_CHANNEL_COOL_TIME);
        if (user.factionId >= 1) break;
        append(factionContentArr, run(prefix(4) + "您还未加入公会！", REFUSED));
        everywhere->raise(ZenkaChatEvent::SHOW_CHAT_CONTENT);
        return nullptr;
    case ChatConfig::WORLD_CHANNEL:
        if (now() - sysSendTime < ChatConfig::WORLD_CHANNEL_INTERVAL)
            return refuse(ChatConfig::SYSTEM_CHANNEL_COOL_TIME);
        break;
    case ChatConfig::SYSTEM_CHANNEL: return refuse(ChatConfig::SYSTEM_CHANNEL_PROHIBIT);
    case ChatConfig::LOUDSPEAKER_CHANNEL:
        if (now() - loudSendTime < ChatConfig::LOUND_SPEAKER_CHANNEL_INTERVAL) {
            refuse(ChatConfig::LOUD_CHANNEL_COOL_TIME);
            return make<DataModel>();   // tells the command that what was typed stays
        }
        loudSendTime = now();
        lundData = typed;
        return nullptr;
    case ChatConfig::PRIVATE_CHANNEL:
        if (!partnerId && partnerName.empty()) return refuse(ChatConfig::NEED_OTHER_SIDE);
        if (partnerId == user.userId) return refuse(ChatConfig::CHAT_WITH_SELF);
        break;
    default: break;
    }

    const auto record = recordOf(text, channel);
    record->duifangUserId = std::to_string(partnerId);
    record->duifangUserName = partnerName;
    if (channel == ChatConfig::FACTION_CHANNEL) {
        record->msgType = WITHOUT_NAMES;
        record->objectId = std::to_string(user.factionId);
    }
    if (channel != ChatConfig::PRIVATE_CHANNEL) sysSendTime = now();
    return record;
}

void ChatModel::sendWorldChannelMsg(const std::string& text) {
    everywhere->raise(NetSocketEvent::REQUEST_SOCKET_DATA, *recordOf(text, ChatConfig::WORLD_CHANNEL));
}

void ChatModel::requestSendLoudSpeaker(const std::string& itemId) {
    if (const auto text = std::exchange(lundData, {}))
        remote->load(RemoteList::CHAT_LOUND_SPEAKER_MSG,
                     {{"userId", userModel->userVo()->userId}, {"itemId", itemId}, {"msg", *text}},
                     bind(&ChatModel::onLoudSpeaker));
}

void ChatModel::onLoudSpeaker(const Value& reply) {
    if (const Value* const code = refusal(reply)) {
        everywhere->raise(ZenkaChatEvent::CLEAR_CHAT_INPUT_TEXTFIELD, false);
        return everywhere->raise(ZenkaChatEvent::SEND_LUND_SPEAKER_ERROR, code->asText());
    }
    bagModel->updateItemCountById(LABA_ID, -1);
    const Value left{{"name", StaticInfoManager::getInstance()->getBaseItemInfo(LABA_ID)->item_name},
                     {"num", bagModel->getBagItemCountByItemId(LABA_ID)}};
    everywhere->raise(ZenkaChatEvent::CLEAR_CHAT_INPUT_TEXTFIELD, true);
    append(allContentArr, HtmlText::white(ChatConfig::PROMPT_TITLE + _lang("loudspeaker_item_num", left)));
    everywhere->raise(ZenkaChatEvent::SHOW_CHAT_CONTENT);
}

// ---- What floats over the chat

// Announcements stand before the permanent notice, of which there is one.
void ChatModel::queueNotice(SysNoticeVO notice) {
    if (notice.msgType == SysNoticeVO::PERMANENT)
        std::erase_if(notices_, [](const SysNoticeVO& old) { return old.msgType == SysNoticeVO::PERMANENT; });
    notices_.push_back(std::move(notice));
    std::ranges::stable_sort(notices_, {}, &SysNoticeVO::remainingSec);
    startTiming();
    everywhere->raise(ZenkaChatEvent::REQUEST_UPDATE_SYS_NOTICE);
}

void ChatModel::countNotices() {
    const std::size_t gone = std::erase_if(notices_, [](SysNoticeVO& notice) {
        return notice.msgType == SysNoticeVO::ANNOUNCEMENT && --notice.remainingSec <= 0;
    });
    if (gone) everywhere->raise(ZenkaChatEvent::REQUEST_UPDATE_SYS_NOTICE);
}

namespace {
constexpr int LINE_SECONDS = 15, LAST_SECONDS = 14, POPPED_SECONDS = 2;
}

void ChatModel::queueSpeaker(const std::string& line) {
    for (LoudSpeakerVO& earlier : speakers_)
        if (earlier.remainingSec > POPPED_SECONDS) earlier.remainingSec = POPPED_SECONDS, earlier.isPopped = true;
    speakers_.push_back({++lastSpeaker_, line, LINE_SECONDS});
    startTiming();
    everywhere->raise(ZenkaChatEvent::REQUEST_UPDATE_LOUD_SPEAKER);
}

// Each line enters below, moves up when its time is over, and leaves; at most two are seen.
void ChatModel::stepSpeakers() {
    const auto shown = [](const LoudSpeakerVO& line) {
        return line.currentSection == LoudSpeakerVO::LOWER || line.currentSection == LoudSpeakerVO::UPPER;
    };
    const std::size_t count = speakers_.size();
    bool changed = false, left = false;
    for (std::size_t i = 0; i < count; ++i) {
        LoudSpeakerVO& line = speakers_[i];
        if (shown(line) && --line.remainingSec <= 0) {
            changed = true;
            if (line.currentSection == LoudSpeakerVO::UPPER) {
                line.currentSection = LoudSpeakerVO::OVER;
                left = true;
                continue;
            }
            line.currentSection = LoudSpeakerVO::UPPER;
            line.remainingSec = i + 3 > count ? LAST_SECONDS : line.isPopped ? POPPED_SECONDS : LINE_SECONDS;
            if (i + 1 < count && !shown(speakers_[i + 1]) && std::ranges::count_if(speakers_, shown) < 2) {
                speakers_[i + 1].currentSection = LoudSpeakerVO::LOWER;
                break;
            }
        }
        if (shown(line)) continue;
        const auto seen = std::ranges::find_if(speakers_, shown);
        const bool none = seen == speakers_.end();
        const bool roomBelow =
            !none && std::ranges::count_if(speakers_, shown) == 1 && seen->currentSection == LoudSpeakerVO::UPPER;
        if ((none && !left) || roomBelow) {
            line.currentSection = LoudSpeakerVO::LOWER;
            changed = true;
        }
    }
    std::erase_if(speakers_, [](const LoudSpeakerVO& line) { return line.currentSection == LoudSpeakerVO::OVER; });
    if (changed) everywhere->raise(ZenkaChatEvent::REQUEST_UPDATE_LOUD_SPEAKER);
}

void ChatModel::startTiming() {
    timeManager->addSecFun(bind(&ChatModel::countNotices));
    timeManager->addSecFun(bind(&ChatModel::stepSpeakers));
}

}   // namespace zenka
