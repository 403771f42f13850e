#include "game/recruit/pubmodel.h"

#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/shops.h"
#include "game/tables/staticinfomanager.h"

#include <sstream>

namespace zenka {

namespace {

constexpr int INGOTS = 2;   // as the kind of money of a paid call

struct Way {
    std::string_view command;
    const char* item;   // none: the server takes gold, and nobody is asked
    int consumeType;
};
constexpr Way WAYS[] = {{RemoteList::PUB_CALL_HERO_YX, nullptr, 0},
                        {RemoteList::PUB_CALL_HERO_SS, PubModel::SHISHI_ITEM, ItemConsumeType::pubRecruitSS},
                        {RemoteList::PUB_CALL_HERO_CS, PubModel::CHUANQI_ITEM, ItemConsumeType::pubRecruitCS}};
const Way& wayOf(int pool) { return WAYS[pool - 1]; }

}   // namespace

// ---- A pool

const RecruitVo* PubVo::row() const { return StaticInfoManager::getInstance()->getRecruitInfoById(id); }

void PubVo::read(const std::string& status) {
    std::istringstream fields(status);
    std::array<std::string, 4> values;
    for (std::string& value : values) std::getline(fields, value, ',');
    setLeftCountFree(Value(values[0]).asInt());
    setCdTime(Value(values[3]).asNumber());
}

void PubVo::setLeftCountFree(int count) {
    leftCountFree_ = count;
    raise(PubEvent::PUB_UPDATE_FREE_COUNT);
}

void PubVo::setCdTime(double seconds) {
    cdTime_ = seconds;
    if (const RecruitVo* pool = row(); pool && !(seconds > 0)) {
        cdTime_ = pool->cd_time;
        if (!isFull()) setLeftCountFree(leftCountFree_ + 1);
    }
    raise(PubEvent::PUB_UPDATE_CD_TIME);
}

bool PubVo::isFull() const { return !row() || leftCountFree_ >= row()->max_amass_count; }
int PubVo::costMoneyOne() const { return row() && row()->money > 0 ? toInt(row()->money) : 0; }
int PubVo::costOmoneyOne() const { return row() && row()->omoney > 0 ? toInt(row()->omoney) : 0; }

// ---- Calling

void PubModel::init() { netCall(RemoteList::PUB_VIEW_DATA, bind(&PubModel::onPools)); }

void PubModel::onPools(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    for (int id = PubVo::GOLD; id <= PubVo::LEGEND; ++id) {
        const auto pool = make<PubVo>(id);
        pool->read(reply["type" + std::to_string(id)].asText());
        pools_[static_cast<std::size_t>(id - 1)] = pool;
    }
    timeManager->addSecFun(bind(&PubModel::secondFunc));
    everywhere->raise(PubEvent::PUB_INIT_SUCCESS);
}

void PubModel::secondFunc() {
    for (const auto& pool : pools_)
        if (pool->cdTime() > 0) pool->setCdTime(pool->cdTime() - 1);
}

void PubModel::callHero(const PubVo& pool, Call call) {
    const Value params{{"userId", userModel->userVo()->userId}, {"type", int(call)}};
    const Way& way = wayOf(pool.id);
    if (!way.item || call == FREE) return sendFun(pool.id, params);
    params.set("newMoneyType", INGOTS);
    params.set("omoney", call == TEN ? pool.costOmoneyTen() : pool.costOmoneyOne());
    useIngot(way.item, way.consumeType, params, bind(&PubModel::sendFun, pool.id), call == TEN ? PubVo::TEN : 1);
}

void PubModel::sendFun(int pool, const Value& params) {
    remote->load(wayOf(pool).command, params, bindToTheEnd(&PubModel::onCalled, pool));
}

void PubModel::onCalled(int pool, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    if (PubVo* const called = this->pool(pool)) called->read(reply["type" + std::to_string(pool)].asText());

    PubCall call{.items = reply["addPackageList"], .index = pool};
    const Value heroes = reply["addHeroList"], shows = reply["rewardVoList"];
    for (const Value& hero : heroes.list()) {
        const HeroInfo* const info = StaticInfoManager::getInstance()->getHeroInfoByHeroId(hero["heroId"].asText());
        heroModel->addNewStar(info, hero["userHeroId"].asInt(), hero["starLevel"].asNumber());
        if (info) call.hero.push_back(info);
    }
    backpackModel->autoInsert(call.items);
    heroModel->addSkillToHasSkillList(reply["addSkillList"]);
    for (const Value& show : shows.list())
        call.shows.push_back({show["type"].asInt(), show["soulId"].asText(), show["heroId"].asText(),
                              show["soulCount"].asInt(), show["starLevel"].asInt()});
    if (const int gold = reply["needMoney"].asInt(); gold > 0) userModel->updateMenoy(-gold);
    everywhere->raise(PubEvent::PUB_CALL_HERO_SUCCESS, call);
    takePayment(reply);   // the lamp covers what was told before it
}

// ---- Souls

void PubModel::exchangeHero(const std::string& heroId) {
    netCall(RemoteList::PUB_EXCHANGE_HERO, bindToTheEnd(&PubModel::onExchanged), {{"heroId", heroId}});
}

void PubModel::onExchanged(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const Value hero = reply["addHero"];
    heroModel->addNewStar(StaticInfoManager::getInstance()->getHeroInfoByHeroId(hero["heroId"].asText()),
                          hero["userHeroId"].asInt(), hero["starLevel"].asNumber());
    heroModel->addSkillToHasSkillList(reply["addSkillList"]);
    everywhere->raise(PubEvent::PUB_EXCHANGE_HERO_SUCCESS);
}

void PubModel::upStar(int userHeroId) {
    netCall(RemoteList::PUB_HERO_UP_STAR, bindToTheEnd(&PubModel::onStarRaised),
            {{"uHeroId", std::to_string(userHeroId)}});
}

void PubModel::onStarRaised(const Value& reply) {
    if (judgeNetCallSuccess(reply)) everywhere->raise(PubEvent::PUB_UP_STAR_SUCCESS);
}

}   // namespace zenka
