// What the guild builds up together: the altar, where five members seal a demon, and the statue, where incense burns.
#include "game/common/heroqualityflag.h"
#include "game/common/itemconsumetype.h"
#include "game/guild/guildmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr const char *PARTS = "51", *TYPE = "52", *LEVEL = "53", *EXP = "54";   // of a guild's record

std::string seatName(const std::string& name, bool isMine) {
    constexpr int MINE = 5, OTHERS = 1;
    return HtmlText::format(HtmlText::plain(name), HeroQualityFlag::COLCORARR[isMine ? MINE : OTHERS], 18);
}

}   // namespace

// ---- Buildings

GuildBuildVO* GuildModel::getActivityDataByType(int type) const {
    const auto found = std::ranges::find(guildActivityData, type, [](const auto& building) { return building->type; });
    return found == guildActivityData.end() ? nullptr : found->get();
}

void GuildModel::parseGuildActivityData(const Value& guild) {
    guildActivityData.clear();
    for (const Value& row : guild["ps"][PARTS].list()) {
        const int type = row[TYPE].asInt();
        if (type < GuildType::BUILDING_MONSER || type > GuildType::BUILDING_SHOP) continue;
        const Ref<GuildBuildVO> building =
            type == GuildType::BUILDING_BURNER ? Ref<GuildBuildVO>(make<GuildIncenseVO>()) : make<GuildBuildVO>();
        building->type = type;
        building->setLevel(row[LEVEL].asInt());
        building->currentExp = row[EXP].asInt();
        guildActivityData.push_back(building);
    }
}

void GuildModel::updateBuildData(int type, int exp, int level) {
    GuildBuildVO* const building = getActivityDataByType(type);
    if (!building) return;
    building->currentExp = exp;
    building->setLevel(level);
}

void GuildModel::request_guild_activity_data(int guildId) {
    netCall(RemoteList::GUILD_ACTIVITY_DATA, bind(&GuildModel::onActivities), {{"unionId", guildId}});
}

void GuildModel::onActivities(const Value& reply) {
    if (refused(reply)) return;
    parseGuildActivityData(reply["unionInf"]);
    everywhere->raise(GuildEvent::Guild_Activity_Data_Back);
}

void GuildModel::request_build_guild_building(int guildId, int type, Payment payment, int count) {
    const Value params{{"unionId", guildId}, {"type", type}};
    if (payment == GOLD) return sendBuild(params);
    useIngot(GuildType::Item_Build_Building, ItemConsumeType::buildGuildBuilding, params, bind(&GuildModel::sendBuild),
             count);
}

void GuildModel::sendBuild(const Value& params) {
    netCall(RemoteList::GUILD_BUILD_BUILDING, bindToTheEnd(&GuildModel::onBuilt), params);
}

void GuildModel::onBuilt(const Value& reply) {
    if (refused(reply)) return;
    const int type = reply["type"].asInt(), contribution = reply["contribution"].asInt();
    if (type == GuildType::BUILDING_BURNER) --shenxiangBuildCount;
    if (type == GuildType::BUILDING_MONSER) --fengmotaiBuildCount;
    userModel->updateFactionContribution(contribution);
    updateAsset(-reply["costGold"].asInt());
    takePayment(reply);
    userModel->updateUserFame(reply["reputation"].asInt());
    if (GuildMemberVO* const mine = me()) mine->todayDevote += contribution, mine->totalDevote += contribution;

    for (const Value& built : reply["buildExp"].list()) {
        if (built["type"] != GuildType::BUILDING_UNION) {
            updateBuildData(built["type"].asInt(), built["exp"].asInt(), built["level"].asInt());
        } else if (myGuildData) {
            myGuildData->currentExp = built["exp"].asInt();
            myGuildData->setGuildLevel(built["level"].asInt());
        }
    }
    everywhere->raise(GuildEvent::Guild_Build_Guild_Build_Back, contribution, type);
}

// ---- What is open today

GuildActivityStateVO* GuildModel::stateOf(int type) const {
    const auto found =
        std::ranges::find(guildActivitiesStateData, type, [](const auto& state) { return state->type(); });
    return found == guildActivitiesStateData.end() ? nullptr : found->get();
}

void GuildModel::request_all_activity_state(int guildId) {
    netCall(RemoteList::GUILD_ACTIVITY_STATE, bind(&GuildModel::onStates), {{"unionId", guildId}});
}

void GuildModel::onStates(const Value& reply) {
    guildActivitiesStateData.clear();
    if (refused(reply)) return;
    myGuildLevel = reply["unionLevel"].asInt();
    for (const Value& row : reply["activeList"].list()) {
        const auto state = guildActivitiesStateData.emplace_back(make<GuildActivityStateVO>());
        state->level = row["level"].asInt();
        state->setType(row["type"].asInt());
        state->state = row["state"].asInt();
    }
    checkActivitiesState();
    everywhere->raise(GuildEvent::Guild_Activity_State_Data_Back);
}

void GuildModel::changeActivityState(int type, int state) {
    if (GuildActivityStateVO* const activity = stateOf(type)) activity->state = state;
    checkActivitiesState();
}

void GuildModel::checkActivitiesState() {
    hasActivity_ = std::ranges::any_of(
        guildActivitiesStateData, [](const auto& activity) { return activity->state == GuildActivityStateVO::OPEN; });
    everywhere->raise(GuildEvent::Guild_Activity_No_All_Finish);
}

// ---- The altar

void GuildModel::request_demon_platform_data(int guildId) {
    netCall(RemoteList::GUILD_ENTER_DEMON_PLATFORM, bind(&GuildModel::onPlatform), {{"unionId", guildId}});
}

void GuildModel::onPlatform(const Value& reply) {
    if (refused(reply)) return;
    parseGuildActivityData(reply["unionInf"]);
    fengmotaiBuildCount = reply["remainingTimes"].asInt();
    isJoinInFengmo = false;
    demonMembers.clear();
    for (const Value& row : reply["userUnionList"].list()) {
        const auto member = demonMembers.emplace_back(memberOf(row));
        member->level = row["userLevel"].asInt();
        member->head_img_url = row["img"].asText();
        member->userName = seatName(member->userName, member->isMine);
        isJoinInFengmo = isJoinInFengmo || member->isMine;
    }
    everywhere->raise(GuildEvent::Enter_Demon_Platform_Data_Back);
}

void GuildModel::request_join_in_fengmo(int guildId) {
    netCall(RemoteList::GUILD_JOININ_DEMON_PLATFORM, bindToTheEnd(&GuildModel::onSealed), {{"unionId", guildId}});
}

void GuildModel::onSealed(const Value& reply) {
    if (refused(reply)) return;
    const UserVo& user = *userModel->userVo();
    updateAsset(-reply["costGold"].asInt());
    isJoinInFengmo = true;
    const auto mine = demonMembers.emplace_back(make<GuildMemberVO>());
    mine->userId = static_cast<int>(user.userId);
    mine->isMine = true;
    mine->userName = seatName(user.userName, true);
    mine->level = user.userLv;
    mine->setSex(user.sexHero + 1);
    mine->head_img_url = user.userPic;
    changeActivityState(GuildType::BUILDING_MONSER, GuildActivityStateVO::SEALED);
    everywhere->raise(GuildEvent::JoinIn_Fengmo_Data_Back, reply["clear"]);
}

void GuildModel::request_invite_members_fengmo(int guildId) {
    netCall(RemoteList::GUILD_INVITE_MEMBERS_FENGMO, bind(&GuildModel::onInvited), {{"unionId", guildId}});
}

void GuildModel::onInvited(const Value& reply) {
    if (!refused(reply)) everywhere->raise(GuildEvent::Guild_Fengmo_invite_Success);
}

// ---- The statue

void GuildModel::request_open_burn_incense() {
    netCall(RemoteList::GUILD_OPEN_BURN_INCENSE, bind(&GuildModel::onCenser));
}

void GuildModel::readIncenseLog(const Value& reply) {
    guildBurnIncenseLog.clear();
    for (const Value& row : reply["unionLogList"].list()) guildBurnIncenseLog.push_back(logOf(row, true));
}

void GuildModel::onCenser(const Value& reply) {
    if (refused(reply)) return;
    shenxiangBuildCount = reply["remainingTimes"].asInt();
    leftPrayCount = reply["leftPrayCount"].asInt();
    parseGuildActivityData(reply["unionInf"]);
    readIncenseLog(reply);
    everywhere->raise(GuildEvent::Guild_Open_Burn_Incense_Back);
}

void GuildModel::request_start_burn_incense(int grade, int amount, int count) {
    const Value params{{"type", grade}, {"omoney", amount}};
    if (grade <= 1) return sendIncense(params);
    useIngot(GuildType::Burn_Incense_Item_Id, ItemConsumeType::factionBurnIncense, params,
             bind(&GuildModel::sendIncense), count);
}

void GuildModel::sendIncense(const Value& params) {
    netCall(RemoteList::GUILD_START_BURN_INCENSE, bindToTheEnd(&GuildModel::onBurnt), params);
}

void GuildModel::onBurnt(const Value& reply) {
    if (refused(reply)) return;
    takePayment(reply);
    updateAsset(-reply["costGold"].asInt());
    leftPrayCount = reply["leftPrayCount"].asInt();
    const Value gains = Value::Map();
    for (const char* const gain : {"reputation", "contribution"})
        if (reply[gain].asNumber() > 0) gains.set(gain, reply[gain]);
    checkModel->insertItemToBag(gains);
    readIncenseLog(reply);
    changeActivityState(GuildType::BUILDING_BURNER, GuildActivityStateVO::PRAYED);
    everywhere->raise(GuildEvent::Guild_Burn_Incense_Success_Back);
}

}   // namespace zenka
