#include "game/guild/guildmodel.h"

#include "game/chat/chatmodel.h"
#include "game/common/usermevent.h"
#include "game/guild/datetime.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "runtime/device/program.h"

#include <algorithm>

namespace zenka {

namespace {

std::string timeAgo(const Value& milliseconds) {
    return DateTime::formatFromSecond(Value(milliseconds.asNumber() / 1000).asUnsigned(),
                                      Value(program()->loop->times->wall()).asUnsigned());
}

void sortGuildMemberVOByPosition(std::vector<Ref<GuildMemberVO>>& members) {
    std::ranges::stable_sort(members, {},
                             [](const auto& member) { return std::pair(member->position(), -member->totalDevote); });
}

}   // namespace

// ---- Records

Ref<GuildMemberVO> GuildModel::memberOf(const Value& row) const {
    const auto member = make<GuildMemberVO>();
    member->userId = row["userId"].asInt();
    member->isMine = member->userId == userModel->userVo()->userId;
    member->userName = row["userNickName"].asText();
    member->level = row["expLevel"].asInt();
    member->setPosition(row["power"].asInt());
    member->jingjichangOrder = row["rank"].asInt();
    member->devateTime = row["userLoginTime"].asText();
    member->setSex(row["sex"].asInt() + 1);
    member->guildId = row["unionId"].asInt();
    member->todayDevote = row["contribution"].asInt();
    member->totalDevote = row["totalContribution"].asInt();
    return member;
}

Ref<GuildVO> GuildModel::guildOf(const Value& row) const {
    const auto guild = make<GuildVO>();
    guild->guildId = row["unionId"].asInt();
    guild->guildName = row["unionName"].asText();
    guild->leader = row["masterName"].asText();
    guild->setGuildLevel(row["level"].asInt());
    guild->currentExp = row["exp"].asInt();
    guild->currentRoles = row["count"].asInt();
    guild->maxRoles = row["total"].asInt();
    guild->desc = row["introduce"].asText();
    guild->noticeStr = row["comment"].asText();
    guild->jxNum = row["jx"].asText();
    guild->guildOrder = row["rank"].asInt();
    guild->isRequest = row["isRequest"] == 1;
    guild->transferTime = row["transferTime"].asNumber();
    guild->createTime = row["createTime"].asText();
    for (const Value& each : row["userUnionList"].list()) {
        const Ref<GuildMemberVO> member = guild->guildMembers.emplace_back(memberOf(each));
        if (member->isMine) guild->isMyGuild = true, guild->myPosition = member->position();
    }
    sortGuildMemberVOByPosition(guild->guildMembers);
    return guild;
}

GuildModel::Guilds GuildModel::guildsOf(const Value& rows) const {
    Guilds all;
    for (const Value& row : rows.list()) all.push_back(guildOf(row));
    std::ranges::stable_sort(all, {}, [](const auto& guild) { return guild->guildOrder; });
    return all;
}

Ref<GuildLogVO> GuildModel::logOf(const Value& row, bool isIncense) const {
    const auto log = make<GuildLogVO>();
    log->type = row["type"].asInt();
    log->userId = row["userId"].asInt();
    log->userName = row["userNickName"].asText();
    log->unionId = row["unionId"].asInt();
    log->col1 = row["col1"].asText(), log->col2 = row["col2"].asText();
    log->col3 = row["col3"].asText(), log->col4 = row["col4"].asText();
    log->sex = row["sex"].asInt();
    log->create_time = row["create_time"].asNumber();
    log->msg = parseLogMsg(*log, isIncense);
    log->timeStr = timeAgo(row["create_time"]);
    return log;
}

std::string GuildModel::parseLogMsg(const GuildLogVO& log, bool isIncense) const {
    const std::string name = HtmlText::plain(log.userName);
    const char* const mine = log.userId == userModel->userVo()->userId ? "_1_" : "_0_";
    const std::string who =
        "<a href=\"event:user_" + std::to_string(log.userId) + mine + name + "\">" +
        HtmlText::format("[" + name + "]", ChatModel::getSexColor(log.sex), 0, "", false, false, true) + "</a>";
    const int grade = Value(log.col1).asInt();
    const bool known = grade >= 1 && grade <= std::ssize(GuildType::Guild_Incense_Names);
    const std::string incense = known ? HtmlText::format(GuildType::Guild_Incense_Names[grade - 1],
                                                         GuildType::Guild_Incense_Names_Colors[grade - 1], 20)
                                      : "";
    if (isIncense || log.type == GuildLogVO::INCENSE)
        return _lang(isIncense ? "guild_log_module_0" : "guild_log_module_3",
                     {{"userName", who}, {"xiang", incense}, {"fame", log.col2}, {"gx", log.col3}});
    if (log.type == GuildLogVO::DEED)
        return _lang("guild_log_module_1", {{"userName", who}, {"fame", log.col1}, {"exp", log.col2}});
    if (log.type == GuildLogVO::LEVEL) return _lang("guild_log_module_2", {{"level1", log.col1}, {"level2", log.col2}});
    return "";
}

bool GuildModel::refused(const Value& reply) {
    if (judgeNetCallSuccess(reply)) return false;
    everywhere->raise(GuildEvent::Request_Guild_Data_Error, *refusal(reply));
    return true;
}

// ---- Guilds

GuildVO* GuildModel::listed(int guildId) const {
    const auto found = std::ranges::find(guilds, guildId, [](const auto& guild) { return guild->guildId; });
    return found == guilds.end() ? nullptr : found->get();
}

void GuildModel::updateGuildState(int guildId, bool isRequest) {
    if (GuildVO* const guild = listed(guildId)) guild->isRequest = isRequest;
}

GuildModel::Guilds GuildModel::getCurrentPageData(int page) const {
    const auto all = std::ssize(guilds), first = std::ptrdiff_t{page - 1} * GuildType::LineNum;
    if (page < 1 || first >= all) return {};
    return {guilds.begin() + first, guilds.begin() + std::min(first + GuildType::LineNum, all)};
}

void GuildModel::request_all_guild_data(int page, int size, int list) {
    netCall(RemoteList::GUILD_ALL_DATA, bind(&GuildModel::onGuilds),
            {{"pageNum", page}, {"pageSize", size}, {"requestList", list}});
}

void GuildModel::onGuilds(const Value& reply) {
    asked_ = !refused(reply);
    if (!asked_) return;
    if (reply["isEnter"] == 1) {
        enter(reply["unionInf"]);
    } else {
        if (myGuildData && !(reply["requestList"] == 1)) beWithoutGuild();   // the word that he is out was lost
        totalPageNum = reply["total"].asInt();
        leftRequestTimes = reply["leftRequestCount"].asInt();
        todayCanRequest = reply["canRequest"] == 1;
        guilds = guildsOf(reply["unionList"]);
    }
    everywhere->raise(GuildEvent::All_Guilds_Data_Back, reply["requestList"]);
}

// The login does not tell of the player's guild. Whoever needs to know it before the guild's window has asked, does.
void GuildModel::askOnce() {
    if (!std::exchange(asked_, true)) request_all_guild_data(0);
}

void GuildModel::enter(const Value& guild) {
    myGuildData = guildOf(guild);
    dispatchFactionStateChange(myGuildData->guildId);
    everywhere->raise(GuildEvent::My_Position_Change);
}

void GuildModel::beWithoutGuild() {
    forget();
    dispatchFactionStateChange(-1);
}

void GuildModel::dispatchFactionStateChange(int guildId) {
    userModel->setFaction(guildId);
    everywhere->raise(GuildEvent::Faction_State_Change);
}

void GuildModel::request_search_guild(const std::string& name, const std::string& leader) {
    netCall(RemoteList::GUILD_CONDITION_SEARCH, bind(&GuildModel::onFound),
            {{"unionName", name}, {"masterName", leader}});
}

void GuildModel::onFound(const Value& reply) {
    if (refused(reply)) return;
    guilds = guildsOf(reply["unionList"]);
    totalPageNum = std::max(1, (static_cast<int>(guilds.size()) + GuildType::LineNum - 1) / GuildType::LineNum);
    everywhere->raise(GuildEvent::Search_Guild_Data_Back);
}

void GuildModel::request_view_other_guild(int guildId) {
    netCall(RemoteList::GUILD_VIEW_OTHER, bind(&GuildModel::onOther), {{"unionId", guildId}});
}

void GuildModel::onOther(const Value& reply) {
    if (refused(reply)) return;
    const Ref<GuildVO> guild = guildOf(reply["unionInf"]);
    everywhere->raise(GuildEvent::View_Other_Guild_Data_Back, *guild);
}

void GuildModel::request_create_guild(const std::string& name) {
    netCall(RemoteList::GUILD_CREATE_REQUEST, bindToTheEnd(&GuildModel::onCreated), {{"unionName", name}});
}

void GuildModel::onCreated(const Value& reply) {
    if (refused(reply)) return;
    updateAsset(-reply["money"].asInt());
    enter(reply["unionInf"]);
    everywhere->raise(GuildEvent::Guild_Create_Success);
}

void GuildModel::request_enter_guild(int guildId) {
    netCall(RemoteList::GUILD_REQUEST_ENTER, bind(&GuildModel::onApplied), {{"unionId", guildId}});
}

void GuildModel::onApplied(const Value& reply) {
    if (refused(reply)) return;
    leftRequestTimes = std::max(0, leftRequestTimes - 1);
    const int guildId = reply["unionId"].asInt();
    updateGuildState(guildId, true);
    everywhere->raise(GuildEvent::Request_Enter_Guild_Success, guildId);
}

void GuildModel::request_cancel_enter_guild(int guildId) {
    netCall(RemoteList::GUILD_CANCEL_REQUEST_ENTER, bind(&GuildModel::onCancelled), {{"unionId", guildId}});
}

void GuildModel::onCancelled(const Value& reply) {
    if (refused(reply)) return;
    ++leftRequestTimes;
    const int guildId = reply["unionId"].asInt();
    updateGuildState(guildId, false);
    everywhere->raise(GuildEvent::Cancel_Request_Enter_Guild_Success, guildId);
}

void GuildModel::request_all_enter_guild_apply() {
    netCall(RemoteList::GUILD_GET_ALL_REQUEST_ENTER, bind(&GuildModel::onOwnRequests));
}

void GuildModel::onOwnRequests(const Value& reply) {
    if (refused(reply)) return;
    guilds = guildsOf(reply["requestList"]);
    for (const auto& guild : guilds) guild->isRequest = true;
    everywhere->raise(GuildEvent::All_Request_Enter_Guild_Data_Back);
}

void GuildModel::request_disband_guild(int guildId, int position) {
    netCall(RemoteList::GUILD_DISBAND, bindToTheEnd(&GuildModel::onDisbanded),
            {{"unionId", guildId}, {"power", position}});
}

void GuildModel::onDisbanded(const Value& reply) {
    if (refused(reply)) return;
    beWithoutGuild();
    everywhere->raise(GuildEvent::Disband_Guild_Data_Back);
}

void GuildModel::request_exit_guild(int guildId) {
    netCall(RemoteList::GUILD_EXIT, bindToTheEnd(&GuildModel::onLeft), {{"unionId", guildId}});
}

void GuildModel::onLeft(const Value& reply) {
    if (refused(reply)) return;
    beWithoutGuild();
    everywhere->raise(GuildEvent::Exit_Guild_Data_Back);
}

// ---- The player's guild

GuildMemberVO* GuildModel::getMemberByUserId(int userId) const {
    if (!myGuildData) return nullptr;
    const auto& members = myGuildData->guildMembers;
    const auto found = std::ranges::find(members, userId, [](const auto& member) { return member->userId; });
    return found == members.end() ? nullptr : found->get();
}

GuildMemberVO* GuildModel::me() const { return getMemberByUserId(static_cast<int>(userModel->userVo()->userId)); }

std::vector<GuildMemberVO*> GuildModel::getAllVicePresidentMembers() const {
    std::vector<GuildMemberVO*> found;
    if (!myGuildData) return found;
    for (const auto& member : myGuildData->guildMembers)
        if (member->position() == GuildType::Position_Vice_President) found.push_back(member.get());
    return found;
}

void GuildModel::askAgain() {
    if (myGuildData)
        netCall(RemoteList::GUILD_ALL_DATA, bind(&GuildModel::onGuilds),
                {{"pageNum", 0}, {"pageSize", GuildType::LineNum}, {"requestList", 0}}, {.ifModal = false});
}

// Who was slower than somebody else, or has lost his position, is shown how the guild stands now.
bool GuildModel::cameTooLate(const Value& reply) {
    const bool late = refused(reply);
    if (late) askAgain();
    return late;
}

void GuildModel::request_application_for_membership(int guildId) {
    netCall(RemoteList::GUILD_APPLICATION_FOR_MEMBERSHIP, bind(&GuildModel::onApplications), {{"unionId", guildId}});
}

void GuildModel::onApplications(const Value& reply) {
    if (refused(reply)) return;
    myGuildApplication.clear();
    for (const Value& row : reply["requestList"].list()) {
        const auto who = myGuildApplication.emplace_back(make<GuildApplicationVO>());
        who->userId = row["userId"].asInt();
        who->userName = row["userNickName"].asText();
        who->userLevel = row["userLevel"].asInt();
        who->jjcOrder = row["rank"].asInt();
        who->guildId = row["unionId"].asInt();
        who->applyTime = timeAgo(row["requestTime"]);
    }
    everywhere->raise(GuildEvent::Application_for_Membership_Data_Back);
}

void GuildModel::request_application_handler(int guildId, int userId, bool agree) {
    netCall(RemoteList::GUILD_APPLY_REQUEST_HANDLER, bind(&GuildModel::onHandled),
            {{"unionId", guildId}, {"requestUserId", userId}, {"agree", agree ? 1 : 0}});
}

void GuildModel::onHandled(const Value& reply) {
    if (cameTooLate(reply)) return;
    myGuildData = guildOf(reply["unionInf"]);
    const int userId = reply["requestUserId"].asInt();
    const auto who = std::ranges::find(myGuildApplication, userId, [](const auto& each) { return each->userId; });
    if (who != myGuildApplication.end()) myGuildApplication.erase(who);
    everywhere->raise(GuildEvent::Application_Handler_Result_Data_Back, userId, reply["agree"] == 1);
}

void GuildModel::request_change_guild_notice(int guildId, const std::string& jx, const std::string& notice,
                                             const std::string& desc) {
    netCall(RemoteList::GUILD_CHANGE_NOTICE, bind(&GuildModel::onNotice, jx, notice, desc),
            {{"jx", jx}, {"comment", notice}, {"introduce", desc}, {"unionId", guildId}});
}

void GuildModel::onNotice(const std::string& jx, const std::string& notice, const std::string& desc,
                          const Value& reply) {
    if (refused(reply)) return;
    if (myGuildData) myGuildData->jxNum = jx, myGuildData->noticeStr = notice, myGuildData->desc = desc;
    everywhere->raise(GuildEvent::Change_Guild_info_Back);
}

void GuildModel::request_transfer_guild(int userId) {
    netCall(RemoteList::GUILD_TRANSFER_TO_OTHER, bind(&GuildModel::onTransferred), {{"memberId", userId}});
}

void GuildModel::onTransferred(const Value& reply) {
    if (cameTooLate(reply)) return;
    myGuildData = guildOf(reply["unionInf"]);
    everywhere->raise(GuildEvent::Transfer_Guild_Data_Back);
}

void GuildModel::request_kick_member(int userId) {
    netCall(RemoteList::GUILD_KICKED_PERSON, bind(&GuildModel::onKicked), {{"memberId", userId}});
}

void GuildModel::onKicked(const Value& reply) {
    if (cameTooLate(reply)) return;
    if (const GuildMemberVO* const gone = getMemberByUserId(reply["memberId"].asInt())) {
        std::erase_if(myGuildData->guildMembers, [=](const auto& member) { return member.get() == gone; });
        --myGuildData->currentRoles;
    }
    everywhere->raise(GuildEvent::Kick_Member_Data_Back);
}

void GuildModel::request_change_member_position(int userId, int position) {
    netCall(RemoteList::GUILD_CHANGE_POSITION, bind(&GuildModel::onPosition),
            {{"memberId", userId}, {"power", position}});
}

void GuildModel::onPosition(const Value& reply) {
    if (cameTooLate(reply)) return;
    if (GuildMemberVO* const member = getMemberByUserId(reply["memberId"].asInt())) {
        member->setPosition(reply["power"].asInt());
        sortGuildMemberVOByPosition(myGuildData->guildMembers);
    }
    everywhere->raise(GuildEvent::Change_Position_Data_Back);
}

void GuildModel::request_guild_log_msg(int guildId) {
    netCall(RemoteList::GUILD_GET_LOG_MSG, bind(&GuildModel::onLog), {{"unionId", guildId}});
}

void GuildModel::onLog(const Value& reply) {
    if (refused(reply)) return;
    guildLogMsgs.clear();
    for (const Value& row : reply["unionLogList"].list()) guildLogMsgs.push_back(logOf(row, false));
    everywhere->raise(GuildEvent::Guild_Log_Msg_Data_Back);
}

}   // namespace zenka
