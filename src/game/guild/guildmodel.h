// All that the client knows of guilds: those that can be joined, the player's own with its members, and what it builds.
// It asks the server and tells everybody of the answers by a GuildEvent. Who may do what, and for how much, the server
// decides. The guild's windows, opened from the guild hall, show it.
#pragma once

#include "game/chat/iguild.h"
#include "game/common/guildevent.h"
#include "game/guild/guildvo.h"
#include "game/player/basemodel.h"

namespace zenka {

class CheckModel;

class GuildModel : public BaseModel, public IGuild {
public:
    using Guilds = std::vector<Ref<GuildVO>>;

    // Guilds
    Guilds guilds;              // those listed last, the highest rank first
    Ref<GuildVO> myGuildData;   // none: the player is in no guild, or nobody has asked yet
    int totalPageNum = 0;
    int leftRequestTimes = 0;         // so often the player may still apply
    bool todayCanRequest = false;     // not on the day on which he has disbanded one
    bool isFromViewConList = false;   // the next window shows the list, though he is in a guild

    void request_all_guild_data(int page, int size = GuildType::LineNum, int list = 0);
    void request_search_guild(const std::string& name, const std::string& leader);
    void request_view_other_guild(int guildId);
    void request_create_guild(const std::string& name);
    void request_enter_guild(int guildId);
    void request_cancel_enter_guild(int guildId);
    void request_all_enter_guild_apply();                    // those to which he has applied
    void request_disband_guild(int guildId, int position);   // his own when he was asked: it ends with its president
    void request_exit_guild(int guildId);
    Guilds getCurrentPageData(int page) const;   // from 1 on
    void updateGuildState(int guildId, bool isRequest);

    // The player's guild
    std::vector<Ref<GuildApplicationVO>> myGuildApplication;   // who waits to be let in
    std::vector<Ref<GuildLogVO>> guildLogMsgs;

    GuildMemberVO* getMemberByUserId(int userId) const;   // none if he is no member
    GuildMemberVO* me() const;
    std::vector<GuildMemberVO*> getAllVicePresidentMembers() const;
    void request_application_for_membership(int guildId);
    void request_application_handler(int guildId, int userId, bool agree);
    void request_change_guild_notice(int guildId, const std::string& jx, const std::string& notice,
                                     const std::string& desc);
    void request_transfer_guild(int userId);
    void request_kick_member(int userId);
    void request_change_member_position(int userId, int position);
    void request_guild_log_msg(int guildId);

    // Its buildings (guildactivities.cpp)
    std::vector<Ref<GuildBuildVO>> guildActivityData;
    std::vector<Ref<GuildActivityStateVO>> guildActivitiesStateData;
    int myGuildLevel = 0;
    std::vector<Ref<GuildMemberVO>> demonMembers;   // at the altar, in the order of their seats
    bool isJoinInFengmo = false;                    // the player is among them
    int fengmotaiBuildCount = 0, shenxiangBuildCount = 0, leftPrayCount = 0;   // left today
    std::vector<Ref<GuildLogVO>> guildBurnIncenseLog;

    enum Payment { GOLD, INGOTS };
    void request_all_activity_state(int guildId);
    void request_guild_activity_data(int guildId);
    void request_demon_platform_data(int guildId);
    void request_join_in_fengmo(int guildId);
    void request_invite_members_fengmo(int guildId);
    void request_build_guild_building(int guildId, int type, Payment payment = GOLD, int count = 1);
    void request_open_burn_incense();
    void request_start_burn_incense(int grade, int amount, int count);
    GuildBuildVO* getActivityDataByType(int type) const;
    GuildActivityStateVO* stateOf(int type) const;
    bool hasActivity() const { return hasActivity_; }   // something is still open today

    // For the chat, which hears first what happens to a member
    bool isMember() const override { return myGuildData != nullptr; }
    void askAgain() override;
    void forget() override { myGuildData = nullptr, asked_ = false; }   // it may be an old word, and he in another one
    void dispatchFactionStateChange(int guildId) override;
    void askOnce() override;
    void updateBuildData(int type, int exp, int level) override;

private:
    Ref<GuildVO> guildOf(const Value& row) const;
    Ref<GuildMemberVO> memberOf(const Value& row) const;
    Guilds guildsOf(const Value& rows) const;
    Ref<GuildLogVO> logOf(const Value& row, bool isIncense) const;
    std::string parseLogMsg(const GuildLogVO& log, bool isIncense) const;
    GuildVO* listed(int guildId) const;
    bool refused(const Value& reply);
    bool cameTooLate(const Value& reply);
    void enter(const Value& guild);
    void beWithoutGuild();

    void onGuilds(const Value& reply);
    void onFound(const Value& reply);
    void onOther(const Value& reply);
    void onCreated(const Value& reply);
    void onApplied(const Value& reply);
    void onCancelled(const Value& reply);
    void onOwnRequests(const Value& reply);
    void onDisbanded(const Value& reply);
    void onLeft(const Value& reply);
    void onApplications(const Value& reply);
    void onHandled(const Value& reply);
    void onNotice(const std::string& jx, const std::string& notice, const std::string& desc, const Value& reply);
    void onTransferred(const Value& reply);
    void onKicked(const Value& reply);
    void onPosition(const Value& reply);
    void onLog(const Value& reply);

    void parseGuildActivityData(const Value& guild);
    void changeActivityState(int type, int state);
    void checkActivitiesState();
    void readIncenseLog(const Value& reply);
    void onStates(const Value& reply);
    void onActivities(const Value& reply);
    void onPlatform(const Value& reply);
    void onSealed(const Value& reply);
    void onInvited(const Value& reply);
    void sendBuild(const Value& params);
    void onBuilt(const Value& reply);
    void onCenser(const Value& reply);
    void sendIncense(const Value& params);
    void onBurnt(const Value& reply);

    bool asked_ = false;   // whether the player is in a guild
    bool hasActivity_ = false;

    Inject<CheckModel> checkModel;
};

}   // namespace zenka
