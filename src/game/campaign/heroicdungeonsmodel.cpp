#include "game/campaign/heroicdungeonsmodel.h"

#include "game/campaign/heroicdungeonsevent.h"
#include "game/common/itemconsumetype.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/tables/lists.h"
#include "game/tables/tables.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

constexpr int HERO_BATTLE = 4, PRICES = 67;   // the kind of battle, and its row in the price lists

// How many of the invitations the next attempt costs: the list goes by those that were bought already.
int priceAfter(int bought) {
    constexpr int NO_LIMIT = 100'000;
    const Value& row = tables().payCSVInfoDic[PRICES];
    const auto limits = splitList(row["operate_nums"].asText()), costs = splitList(row["consume_counts"].asText());
    int nearest = NO_LIMIT, cost = 1;
    for (std::size_t i = 0; i < limits.size() && i < costs.size(); ++i) {
        const int limit = toInt(readNumber(limits[i]));
        if (bought < limit && limit < nearest) nearest = limit, cost = toInt(readNumber(costs[i]));
    }
    return cost;
}

}   // namespace

void HeroicDungeonsVO::update(const Value& row) {
    fill(row);
    raise(DATA_CHANGE);
}

HeroicDungeonsModel::HeroicDungeonsModel() {
    for (const auto& [id, row] : tables().heroicDungeonsInfo) {
        dungeons_.push_back(make<HeroicDungeonsVO>());
        dungeons_.back()->update(row);
    }
}

HeroicDungeonsVO* HeroicDungeonsModel::getVO(int pointId) const {
    const auto found = std::ranges::find(dungeons_, pointId, &HeroicDungeonsVO::point_id);
    return found == dungeons_.end() ? nullptr : found->get();
}

void HeroicDungeonsModel::heroDataInit() { everywhere->raise(HeroicDungeonsEvent::HEROIC_DUNGEONS_INITED); }
void HeroicDungeonsModel::eItemListFull() { everywhere->raise(HeroicDungeonsEvent::HEROIC_EITEMLIST_FULL); }

void HeroicDungeonsModel::init() { netCall(RemoteList::HERO_DUNGEONS_INIT, bind(&HeroicDungeonsModel::onState)); }

// With the third star the player first sees all three, and a second later the reward and the stars that begin anew.
void HeroicDungeonsModel::_initReturn(const Value& reply, StarReward reward) {
    constexpr double SEEN = 1;
    if (!judgeNetCallSuccess(reply)) return;
    const Value found = reply["eItemList"];
    const bool shown = reward != KEPT && found.has();
    if (shown && !found.list().empty()) {
        if (HeroicDungeonsVO* const last = getVO(currentDungeonsID)) last->currentStar = last->totalStar;
        eItemList = {};
        heroDataInit();
    }
    readStates(reply["soulBattle"]);
    eItemList = shown ? found : Value();
    if (shown) {
        if (reward != BOOKED) book(found);
        program()->loop->timers->after(SEEN, bind(&HeroicDungeonsModel::heroDataInit));
    } else {
        heroDataInit();
    }
    readStamina(reply["psVO"]);
}

void HeroicDungeonsModel::book(const Value& rewards) { backpackModel->autoInsert(rewards); }

void HeroicDungeonsModel::readStates(const Value& states) {
    if (!states.has()) return;
    for (const std::string& entry :
         splitList(states["3"].asText(), ';')) {   // dungeon, stars, attempts used and bought
        const auto numbers = splitList(entry);
        HeroicDungeonsVO* const dungeon = numbers.size() == 4 ? getVO(toInt(readNumber(numbers[0]))) : nullptr;
        if (!dungeon) continue;
        dungeon->currentStar = toInt(readNumber(numbers[1]));
        dungeon->buyTiaoZhan_num = toInt(readNumber(numbers[3]));
        dungeon->count = dungeon->totalCount - toInt(readNumber(numbers[2])) + dungeon->buyTiaoZhan_num;
    }
    const int frontier = states["1"].asInt();
    for (const auto& dungeon : dungeons_) {
        dungeon->isOpen |= dungeon->point_id <= frontier;
        dungeon->isSaoDangOpen |= dungeon->point_id < frontier;
    }
}

void HeroicDungeonsModel::readStamina(const Value& stamina) {
    if (!stamina.has()) return;
    userModel->updatePhysical(stamina["totalPs"].asInt(), UserModel::SET);
    userModel->setNextStamina(stamina["psCd"].asNumber());
}

void HeroicDungeonsModel::buyNum(int pointId, int bought) {
    const int price = priceAfter(bought);   // in invitations
    const Value params{{"userId", userModel->userVo()->userId},
                       {"newMoneyType", "11"},
                       {"omoney", getIngotItemPrice(GOLD_NUM, false) * price},
                       {"pointId", pointId}};
    useIngot(GOLD_NUM, ItemConsumeType::buyBattleNum, params, bind(&HeroicDungeonsModel::sendBuy), price);
}

void HeroicDungeonsModel::sendBuy(const Value& params) {
    netCall(RemoteList::HERO_BUY_NUMBER, bindToTheEnd(&HeroicDungeonsModel::onBought), params);
}

void HeroicDungeonsModel::onBought(const Value& reply) {
    if (!refusal(reply)) takePayment(reply);
    _initReturn(reply);
}

void HeroicDungeonsModel::heroSaoDang(int pointId) {
    netCall(RemoteList::HERO_SAODANG, bindToTheEnd(&HeroicDungeonsModel::heroSaoDangReturn),
            {{"pointId", pointId}, {"pveType", HERO_BATTLE}, {"battleType", 0}});
}

void HeroicDungeonsModel::heroSaoDangReturn(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    if (reply["exp"].has()) userModel->updateExp(reply["exp"].asNumber(), reply["level"].asInt(), reply["levelUpObj"]);
    _initReturn(reply, KEPT);

    fought_.clear();
    const Value battles = reply["battleArr"];
    for (const Value& each : battles.list()) {
        ShaoDangVO& battle = fought_.emplace_back();
        battle.AddexpTxt = each["exp"].asText();
        battle.Addmoney = each["gmoney"].asInt();
        userModel->updateMenoy(each["gmoney"].asInt());
        if (each["itemId"].has())
            battle.awardItemList.push_back(
                {tables().findBaseItemInfo(each["itemId"].asText()), each["itemCount"].asInt()});
    }
    eItemList = reply["eItemList"];
    backpackModel->autoInsert(eItemList);
    backpackModel->autoInsert(reply["pItemList"]);
    everywhere->raise(HeroicDungeonsEvent::HERO_SAODANG_DATA, reply);
}

}   // namespace zenka
