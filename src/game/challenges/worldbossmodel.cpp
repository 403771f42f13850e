#include "game/challenges/worldbossmodel.h"

#include "game/common/chatevents.h"
#include "game/common/itemconsumetype.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"

#include <random>

namespace zenka {

namespace {

constexpr int NAME_SIZE = 13;
constexpr int MAP_WIDTH = 1200, MAP_HEIGHT = 680, COLUMNS = 48, ROWS = 27, FIRST_ROW = 11, LAST_ROW = 26;
constexpr Point BOSS{300, 350};
constexpr Rect PLAYERS{620, 300, 475, 250};   // anywhere there
constexpr int PLAYER_SPEED = 100;
constexpr int WAITING = 1, ATTACKED = 4;   // states of the boss
constexpr int PAID_WITH_INGOTS = 11;
constexpr Colour OWN_NAME = 0xFBC404;

double anywhere(double from, double length) {
    static std::minstd_rand random{std::random_device{}()};
    return std::floor(from + std::uniform_real_distribution<double>(0, length)(random));
}

Ref<MapInfo> field() {
    const auto map = make<MapInfo>();
    map->mapW = MAP_WIDTH, map->mapH = MAP_HEIGHT;
    map->gridW = COLUMNS, map->gridH = ROWS;
    map->urlMap = "worldbossbattle.png";
    std::vector<int> way(COLUMNS, 1);
    way.front() = way.back() = 0;
    map->barriers.resize(ROWS + 1);
    for (int row = FIRST_ROW; row <= LAST_ROW; ++row) map->barriers[static_cast<std::size_t>(row)] = way;
    return map;
}

}   // namespace

std::string MonsterInfo::nameHtml() const { return HtmlText::format(HtmlText::plain(name), color, NAME_SIZE); }

std::string BaseRoleInfo::htmlName() {
    if (isMine) nameColour_ = OWN_NAME;
    return HtmlText::format(HtmlText::plain(name), nameColour_);
}
std::string PlayerInfo::nameHtml() const { return HtmlText::format(HtmlText::plain(name), nameColour_, NAME_SIZE); }

bool WorldBossModel::accepted(const Value& reply) {
    if (judgeNetCallSuccess(reply)) return true;
    everywhere->raise(WorldBossBattleEvent::Request_World_Boss_Data_Error, *refusal(reply));
    return false;
}

// Which ones are open

void WorldBossModel::setHasActivity(bool has) {
    hasActivity_ = has;
    everywhere->raise(WorldBossBattleEvent::Has_Daily_Activity_Open);
}

void WorldBossModel::addActivityIdToArr(int activityId) {
    open_.push_back(activityId);
    setHasActivity(true);
}

void WorldBossModel::removeActivityIdFromArr(int activityId) {
    const auto first = std::ranges::find(open_, activityId);
    if (first != open_.end()) open_.erase(first);
    setHasActivity(!open_.empty());
}

void WorldBossModel::request_wboss_check() { netCall(RemoteList::WORLD_BOSS_CHECK, bind(&WorldBossModel::onChecked)); }

void WorldBossModel::onChecked(const Value& reply) {
    if (!accepted(reply)) return;
    open_.clear();
    for (const Value& activity : reply["activity"].list()) open_.push_back(activity["activityId"].asInt());
    for (const Value& activity : reply["activity"].list())
        if (userModel->userVo()->userLv >= activity["requireLv"].asInt())
            everywhere->raise(ZenkaChatEvent::WORLD_BOSS_IS_READY,
                              {{"bossName", activity["bossName"]}, {"activityId", activity["activityId"]}});
    setHasActivity(!open_.empty());
}

void WorldBossModel::request_daily_activity_data() {
    netCall(RemoteList::WORLD_BOSS_OPEN_PANEL, bind(&WorldBossModel::onActivities));
}

void WorldBossModel::onActivities(const Value& reply) {
    if (!accepted(reply)) return;
    dailyActivityDatas.clear();
    for (const Value& row : reply["activityInfo"].list()) {
        const auto activity = make<DailyActivityVO>();
        activity->activityId = row["activityId"].asInt();
        activity->bossName = row["bossName"].asText();
        activity->bossLv = row["bossLv"].asInt();
        activity->status = row["status"].asInt();
        activity->openTime = row["openTime"], activity->closeTime = row["closeTime"];
        activity->desc = row["desc"].asText();
        activity->isDoll = row["isDoll"].asInt();
        activity->requireLv = row["requireLv"].asInt();
        dailyActivityDatas.push_back(activity);
    }
    everywhere->raise(WorldBossBattleEvent::Open_Daily_Activity_Data_Back);
}

// On the field

void WorldBossModel::enter_world_boss(int activityId) {
    currentActivityId = activityId;
    netCall(RemoteList::WORLD_BOSS_ENTER_BATTLE, bind(&WorldBossModel::onJoined), {{"activityId", activityId}});
}

void WorldBossModel::onJoined(const Value& reply) {
    if (!accepted(reply)) return;

    attackCD = reply["attackcd"].asInt();
    activityReadyCountDown = reply["countDown"].asInt();
    activityCountDown = reply["closeCountDown"].asInt();
    encourage(reply);

    placePlayers(reply["joiners"]);
    playerInfo->warState = reply["rebirthTime"].asInt();
    playerInfo->isDead = reply["isDead"].asInt();
    if (activityReadyCountDown > 0) playerInfo->readyCD = activityReadyCountDown;

    mapData = field();
    bossInfo = make<BossInfo>();
    bossInfo->bossId = bossInfo->id = reply["bossId"].asInt();
    bossInfo->sign = reply["bossId"].asText();
    bossInfo->x = toInt(BOSS.x), bossInfo->y = toInt(BOSS.y);
    bossInfo->life = reply["nowHp"].asNumber();
    bossInfo->lifeMax = reply["maxHp"].asNumber();
    bossInfo->level = reply["level"].asInt();
    rank(reply);
    everywhere->raise(WorldBossBattleEvent::Enter_World_Boss_Data_Back);
}

void WorldBossModel::placePlayers(const Value& joiners) {
    const UserVo& own = *userModel->userVo();
    otherPlayersInfo.clear();
    playerInfo = nullptr;
    const auto place = [](int id, int gender, const std::string& name) {
        const auto player = make<PlayerInfo>();
        player->x = toInt(anywhere(PLAYERS.x, PLAYERS.width));
        player->y = toInt(anywhere(PLAYERS.y, PLAYERS.height));
        player->id = id, player->sign = gender, player->name = name;
        return player;
    };
    for (const Value& joiner : joiners.list()) {
        const auto player = place(joiner["userId"].asInt(), joiner["gender"].asInt(), joiner["name"].asText());
        if (joiner["userId"] == own.userId) playerInfo = player;
        else otherPlayersInfo.push_back(player);
    }
    if (!playerInfo) playerInfo = place(toInt(own.userId), own.sexHero ? 1 : 0, own.userName);
    playerInfo->speed = PLAYER_SPEED;
    playerInfo->isMine = true;
}

void WorldBossModel::rank(const Value& reply) {
    attackRankDatas.clear();
    for (const Value& row : reply["outputRank"].list()) {
        const auto place = make<AttackRankVO>();
        place->userId = row["userId"].asInt();
        place->rankId = row["rankId"].asInt();
        place->name = row["name"].asText();
        place->output = row["output"].asText();
        place->outputPrecent = row["outputPrecent"].asNumber();
        attackRankDatas.push_back(place);
    }
    if (!myAttackRank) myAttackRank = make<AttackRankVO>();
    myAttackRank->userId = toInt(userModel->userVo()->userId);
    myAttackRank->name = userModel->userVo()->userName;
    myAttackRank->output = reply["output"].asText();
    myAttackRank->outputPrecent = reply["outputPercent"].asNumber();
    myAttackRank->rankId = 0;
}

// Attacks, and back to life

void WorldBossModel::request_enter_battle() {
    netCall(RemoteList::WORLD_BOSS_ATTACK, bind(&WorldBossModel::onAttacked), {{"activityId", currentActivityId}});
}

void WorldBossModel::onAttacked(const Value& reply) {
    if (!accepted(reply)) return;
    onBattleData = reply;
    if (playerInfo) playerInfo->warState = playerInfo->rebirthCD = reply["rebirthTime"].asInt();
    if (bossInfo) {
        bossInfo->life = reply["nowHp"].asNumber();
        bossInfo->state = ATTACKED;
    }
    attackCD = DailyActivityType::Attack_CD_Time;
    everywhere->raise(WorldBossBattleEvent::Enter_Battle_Success_Data_Back);
}

void WorldBossModel::battleEndHandler() {
    const Value attack = std::exchange(onBattleData, {});   // each counts once
    if (!attack.has()) return;
    updateAsset(attack["addMoney"].asInt());
    updateFame(attack["addReputation"].asInt());
    rank(attack);
}

void WorldBossModel::request_rebirth_hero(int rebirthType) {
    const Value params{{"activityId", currentActivityId}, {"rebirthType", rebirthType}};
    switch (rebirthType) {
    case DailyActivityType::Rebirth_Type_No_Need_Money: return sendRebirth(params);
    case DailyActivityType::Rebirth_Type_Normal:
        return useIngot(DailyActivityType::Item_Id_World_Boss_Rebirth, ItemConsumeType::wbHerorebirth, params,
                        bind(&WorldBossModel::sendRebirth));
    case DailyActivityType::Rebirth_Type_Super:
        return useIngot(DailyActivityType::Item_Id_World_Boss_Super_Rebirth, ItemConsumeType::wbHeroSuperRebirth,
                        params, bind(&WorldBossModel::sendRebirth));
    }
}
void WorldBossModel::sendRebirth(const Value& params) {
    netCall(RemoteList::WORLD_BOSS_REBIRTH, bindToTheEnd(&WorldBossModel::onReborn), params);
}

void WorldBossModel::onReborn(const Value& reply) {
    if (!accepted(reply)) return;
    takePayment(reply);
    if (bossInfo) bossInfo->state = WAITING;
    if (playerInfo) playerInfo->warState = playerInfo->isDead = 0;
    const int type = reply["rebirthType"].asInt();
    if (type == DailyActivityType::Rebirth_Type_Super) return request_enter_battle();
    everywhere->raise(WorldBossBattleEvent::Rebirth_Success_Data_Back, type);
}

// Cheers

void WorldBossModel::request_encourage_hero(int moneyType, int price) {
    const Value params{{"activityId", currentActivityId}, {"moneyType", moneyType}, {"omoney", price}};
    if (moneyType == DailyActivityType::Money_type_Ingot) params.set("newMoneyType", PAID_WITH_INGOTS);
    netCall(RemoteList::WORLD_BOSS_ENCOURAGE, bindToTheEnd(&WorldBossModel::onEncouraged), params);
}

void WorldBossModel::onEncouraged(const Value& reply) {
    if (!accepted(reply)) return;
    encourage(reply);
    takePayment(reply);
    updateAsset(-reply["costGold"].asInt());
    everywhere->raise(WorldBossBattleEvent::Encourage_Success_Data_Back);
}

void WorldBossModel::encourage(const Value& reply) {
    if (!wbEncourageData) wbEncourageData = make<WBossEncourageVO>();
    wbEncourageData->isMax = reply["isMax"].asInt();
    wbEncourageData->level = reply["encourageLv"].asInt();
    if (reply["buffAdd"].has()) wbEncourageData->ratio = reply["buffAdd"].asNumber() * 100;
    wbEncourageData->hit = reply["hit"].has() ? reply["hit"].asInt() : 1;
    wbEncourageData->nextGold = reply["nextGold"].asInt();
    wbEncourageData->nextOmoney = reply["nextOmoney"].asInt();
    wbEncourageData->nextRatio = reply["nextRatio"].asInt();
}

// A doll goes in the player's place

void WorldBossModel::request_use_doll(int activityId) {
    useIngot(DailyActivityType::Item_Id_World_Boss_Use_Doll, ItemConsumeType::wbUseDoll, {{"activityId", activityId}},
             bind(&WorldBossModel::sendDoll));
}
void WorldBossModel::sendDoll(const Value& params) {
    netCall(RemoteList::WORLD_BOSS_USE_DOLL, bindToTheEnd(&WorldBossModel::onDoll), params);
}

void WorldBossModel::onDoll(const Value& reply) {
    if (!accepted(reply)) return;
    takePayment(reply);
    everywhere->raise(WorldBossBattleEvent::Use_Doll_Success_Data_Back, reply["activityId"].asInt());
}

}   // namespace zenka
