#include "game/masters/mastermodel.h"

#include "game/common/itemconsumetype.h"
#include "game/common/usermevent.h"
#include "game/fishing/fishingmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/openmanager.h"
#include "game/player/progress.h"
#include "game/player/usermodel.h"
#include "game/resources/paster.h"
#include "game/tables/heroes.h"
#include "game/tables/tables.h"

namespace zenka {

namespace {

constexpr const char* RELATION_ITEM = ItemId::MASTERS_LETTER;
constexpr int MOST_DISCIPLES = 47;   // the VIP benefit

}   // namespace

double MasterVo::maxIntimacy() const { return tables().getMasterRelationMaxByValue(intimacy); }
int MasterVo::intimacyLv() const { return tables().getMasterLvByValue(intimacy); }

bool MasterModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(MasterEvent::ERROR_SERVER, code->asText());
    return code;
}

void MasterModel::initData() { netCall(RemoteList::MASTER_VIEW, bind(&MasterModel::onRelations)); }

void MasterModel::onRelations(const Value& reply) {
    if (refused(reply)) return;
    masters_.clear(), disciples_.clear();
    for (const auto& each : readList<MasterVo>(reply["masterDiscipleList"]))
        (each->type == MasterVo::MASTER ? masters_ : disciples_).push_back(each);
    discipleMaxNum_ = VipHelp::getCurVipGradeValue(MOST_DISCIPLES, userModel->userVo()->vip);
    everywhere->raise(MasterEvent::INIT_SUCCESS);
}

// ---- How two become master and disciple, and part again

void MasterModel::takeDisciple(int takeWay, int discipleId, const std::string& discipleName) {
    netCall(RemoteList::MASTER_TAKE_DISCIPLE, bind(&MasterModel::onInvited),
            {{"takeWay", takeWay}, {"discipleId", discipleId}, {"discipleName", discipleName}});
}

void MasterModel::onInvited(const Value& reply) {
    if (!refused(reply)) everywhere->raise(UserMEvent::SHOW_ALERT_2, "邀请发送成功");
}

void MasterModel::takeDiscipleConfirm(int masterId, const std::string& name) {
    netCall(RemoteList::MASTER_TAKE_DISCIPLE_CONFIRM, bind(&MasterModel::onConfirmed, name), {{"masterId", masterId}});
}

void MasterModel::onConfirmed(const std::string& name, const Value& reply) {
    if (!refused(reply)) everywhere->raise(UserMEvent::SHOW_ALERT_2, "恭喜，你成功拜" + name + "为师！");
}

void MasterModel::relieveRelation(int type, int otherId) {
    netCall(RemoteList::MASTER_RELIEVE_RELATION, bind(&MasterModel::onRelieved),
            {{"type", type}, {"otherId", otherId}});
}

void MasterModel::onRelieved(const Value& reply) {
    if (refused(reply)) return;
    std::string name;
    for (Relations* const all : {&masters_, &disciples_}) {
        const auto gone = std::ranges::find(*all, reply["removeId"].asInt(), &MasterVo::otherId);
        if (gone == all->end()) continue;
        name = (*gone)->name;
        all->erase(gone);
    }
    everywhere->raise(MasterEvent::RELIEVE_RELATION_SUCCESS, name);
}

void MasterModel::addRelation(int type, int otherId) {
    useIngot(RELATION_ITEM, ItemConsumeType::addRelation,
             {{"userId", userModel->userVo()->userId}, {"otherId", otherId}, {"type", type}},
             bind(&MasterModel::sendAddRelation));
}

void MasterModel::sendAddRelation(const Value& params) {
    netCall(RemoteList::MASTER_ADD_RELATION, bindToTheEnd(&MasterModel::onCloser), params);
}

void MasterModel::onCloser(const Value& reply) {
    if (refused(reply)) return;
    takePayment(reply);
    everywhere->raise(
        MasterEvent::ADD_RELATION_SUCCESS,
        {{"id", reply["targetId"]}, {"totalPoint", reply["intimacy"]}, {"addPoint", reply["increaseValue"]}});
}

// ---- What they have of each other

void MasterModel::getDiscipleGift(int discipleId) {
    netCall(RemoteList::MASTER_GET_DISCIPLE_GIFT, bindToTheEnd(&MasterModel::onGift), {{"discipleId", discipleId}});
}

void MasterModel::getMasterGift(int masterId) {
    netCall(RemoteList::MASTER_GET_MASTER_GIFT, bindToTheEnd(&MasterModel::onGift), {{"masterId", masterId}});
}

void MasterModel::onGift(const Value& reply) {
    if (refused(reply)) return;
    const std::string text = book(reply);
    const auto relation = make<MasterVo>();
    relation->fill(reply["masterDiscipleInfo"]);
    everywhere->raise(MasterEvent::GET_GIFT_SUCCESS, {relation, text});
}

// Gives the player what the reply brings, and says so: "金币*1.2万 声望*5 ".
std::string MasterModel::book(const Value& reply) {
    std::string text;
    const auto say = [&](const std::string& what, const std::string& amount) { text += what + "*" + amount + " "; };
    const auto amount = [&](const char* field) { return std::max(0, reply[field].asInt()); };

    if (const int gold = amount("money")) {
        userModel->updateMenoy(gold);
        say("金币", Paster::parseBigNumber(gold));
    }
    if (const int coupons = amount("coupons")) {
        userModel->updateScore(coupons);
        say("银锭", std::to_string(coupons));
    }
    if (const int fame = amount("reputation")) {
        userModel->updateUserFame(fame);
        say("声望", std::to_string(fame));
    }
    if (const int gained = amount("addExp")) {
        userModel->updateExp(reply["exp"].asNumber(), reply["level"].asInt());
        say("经验值", std::to_string(gained));
    }
    const int blue = amount("blueSoul"), purple = amount("purplesoul"), gold = amount("goldSoul");
    if (blue || purple || gold) userModel->updateStarSoul(blue, purple, gold);
    for (const auto& [what, count] : {std::pair("蓝魂", blue), {"紫魂", purple}, {"金魂", gold}})
        if (count) say(what, std::to_string(count));
    if (const int chips = amount("chip")) {
        if (IFairyChips* const fairies = IFairyChips::get()) fairies->addChips(chips);
        say("精灵碎片", std::to_string(chips));
    }
    if (reply["heroId"].has()) {
        if (const HeroInfo* const hero = tables().getHeroInfoByHeroId(reply["heroId"].asText())) {
            heroModel->addNewStar(hero, reply["userHeroId"].asInt());
            say(hero->hero_name, "1");
        }
    }
    if (const int stamina = amount("physicalVal")) {
        userModel->updatePhysical(stamina);
        say("体力", std::to_string(stamina));
    }
    if (const int ingots = amount("zkMoney")) {
        userModel->updateZMenoy(ingots);
        say("元宝", std::to_string(ingots));
    }
    if (reply["fishId"].has()) fishingModel->addFish(reply["fishId"].asInt(), reply["fishCount"].asInt());
    const Value pets = reply["userPet"];
    if (IHeroPets* const own = IHeroPets::get(); own && !pets.list().empty()) own->addUserPet(pets, true);
    for (const Value& row : reply["itembonus"].list()) {
        backpackModel->insetItemIntoBag(BackpackModel::makeReward(row));
        say(tables().itemName(row["itemId"].asText()), row["itemCount"].asText());
    }
    return text;
}

}   // namespace zenka
