#include "tests/journeys/game/books.h"

#include "game/campaign/heroicdungeonsmodel.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/topfightmodel.h"
#include "game/common/deeds.h"
#include "game/common/sys.h"
#include "game/common/wiringhelper.h"
#include "game/companions/beastmodel.h"
#include "game/companions/fairymodel.h"
#include "game/companions/heropetmodel.h"
#include "game/companions/totemmodel.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/fuzzletmodel.h"
#include "game/farm/plantmodel.h"
#include "game/fishing/fishingmodel.h"
#include "game/guild/guildmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/recruit/pubmodel.h"
#include "game/resources/paster.h"
#include "game/tables/lists.h"
#include "game/tables/tables.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/tasks/taskmodel.h"
#include "game/tasks/tasktype.h"
#include "game/town/buildmodel.h"
#include "game/town/mainscreen/avatarview.h"
#include "game/ui/purses.h"
#include "runtime/files/json.h"
#include "server/command.h"
#include "server/fights.h"
#include "server/guilds.h"
#include "server/room.h"

#include <map>

namespace zenka {

namespace {

template <class T> const T& model() { return *WiringHelper::getInstance()->getModel<T>(); }
const UserVo& user() { return *model<UserModel>().userVo(); }

std::string joined(const auto& numbers) {
    std::string text;
    for (const auto& each : numbers) text += (text.empty() ? "" : ",") + Value(each).asText();
    return text;
}

class Books {
public:
    // What the game login would tell now.
    Books(const server::Player& player, const std::set<std::string>& unknown)
        : player_(readJson(writeJson(player.state())), player.now(), &player.neighbours()),
          login_(readJson(writeJson(player.state()))), unknown_(unknown) {
        for (const server::LoginPart& part : server::AtLogin::all()) part(player_, login_);
    }

    std::vector<std::string> lines;

    void comparePurse() {
        const UserVo& vo = user();
        sameInfo("userMoney", double(vo.userMenoy));
        sameInfo("userZkMoney", int(vo.userZMenoy));
        sameInfo("userCoupons", int(vo.userScore));
        sameInfo("reputation", vo.userFame);
        sameInfo("expLevel", int(vo.userLv));
        sameInfo("expValue", double(vo.userExp));
        sameInfo("vipName", "VIP" + std::to_string(vo.vip));
        sameInfo("starSoulCount", vo.userBonusStar);
        sameInfo("gridCount", vo.bagGridCount);
        sameInfo("vipReward", vo.vipReward);
        sameInfo("shakeJarCount", model<HappyBreakJarModel>().breakJarTimes);
        sameInfo("huntInfo", model<HuntingGroundModel>().userWave());
    }

    void compareBag() {
        if (!known("UserPackageItemList")) return;
        const BackpackModel& bag = *BackpackModel::instance();
        const Value rows = player_.bag();
        std::size_t pieces = 0;
        for (const Value& row : rows.list()) {
            const std::string id = row["itemId"].asText(), place = row["userPackageId"].asText();
            if (row["itemType"] != int(ItemType::EQUIPMENT)) {
                same("item " + id, bag.getBagItemCountByItemId(id), row["itemCount"]);
                const BaseItemVo* const stack = bag.getBagItemVoByItemId(id);
                if (stack && row["itemCount"].asInt() > 0) same("place of item " + id, stack->itemSoleId, place);
                continue;
            }
            ++pieces;
            const std::string name = "piece " + place + " (" + id + ")";
            const auto* const piece = dynamic_cast<const EquipmentVo*>(BackpackModel::getBagItemVo(place));
            same(name, piece != nullptr, true);
            if (!piece) continue;
            same(name + "'s id", piece->itemStaticId(), id);
            same(name + "'s wearer", piece->userHeroId > 0 ? piece->userHeroId : -1, row["userHeroId"]);
            same(name + "'s gilding", piece->starlevel, row["ps"]["1003"].asInt());
            std::string gems;
            for (const auto& [hole, gem] : piece->equipHoleObj) gems += (gems.empty() ? "" : ";") + hole + "," + gem;
            same(name + "'s gems", gems, row["ps"]["1002"].asText());
        }
        same("pieces", bag.getEquipByType(0).size() + bag.getHeroEquipMent().size(), pieces);
    }

    void compareHeroes() {
        if (!known("HeroList")) return;
        const HeroModel& heroes = model<HeroModel>();
        const Value rows = player_.heroes();
        same("heroes", heroes.starArr().size(), rows.list().size());
        for (const Value& row : rows.list()) {
            const std::string name = "hero " + row["id"].asText() + " (" + row["heroId"].asText() + ")";
            const HeroVo* const hero = heroes.getHeroByUserHeroId(row["id"].asInt());
            same(name, hero != nullptr, true);
            if (!hero) continue;
            same(name + "'s id", hero->hero_id(), row["heroId"]);
            same(name + "'s level", unsigned(hero->level), row["level"]);
            same(name + "'s experience", unsigned(hero->exp), row["exp"]);
            same(name + "'s star", hero->star_level(), row["starLevel"]);
            same(name + "'s place", hero->fieldNum, row["fieldNum"]);
            if (hero->heroFightSoulInfo) same(name + "'s soul", hero->heroFightSoulInfo->soul_level, row["soulLevel"]);
            std::vector<int> trained = server::numbers(row["trainProperty"]);
            trained.resize(hero->addPoint.size());
            same(name + "'s training", joined(hero->addPoint), joined(trained));
            const Value medals = row["medal"], fairies = row["fairyLoad"];
            for (std::size_t type = 0; type < medals.list().size(); ++type)
                same(name + "'s medals of type " + std::to_string(type + 1), joined(hero->heroMedalStaticArr.at(type)),
                     joined(medals.list()[type].list()));
            std::array<std::string, HeroVo::FAIRY_SLOTS> spirits;
            for (const Value& fairy : fairies.list())
                spirits.at(fairy["id"].asUnsigned() - 1) = fairy["fairyId"].asText();
            for (std::size_t slot = 0; slot < spirits.size(); ++slot) {
                const auto& fairy = hero->heroFairyInfo[slot];
                same(name + "'s spirit " + std::to_string(slot + 1), fairy ? fairy->fairyInfo->fairy_id : "",
                     spirits[slot]);
            }
        }

        // Each piece is worn in one place, by the hero who it says.
        std::map<std::string, int> worn;
        for (const auto& hero : heroes.starArr())
            for (int slot = 0; slot < HeroVo::EQUIP_SLOTS; ++slot) {
                const std::string& id = hero->heroEquip[slot];
                if (id.empty()) continue;
                ++worn[id];
                const auto* const piece = dynamic_cast<const EquipmentVo*>(BackpackModel::getBagItemVo(id));
                const std::string name =
                    "slot " + std::to_string(slot + 1) + " of hero " + std::to_string(hero->userHeroId);
                same(name, piece ? piece->userHeroId : 0, hero->userHeroId);
                if (piece) same(name + "'s type", piece->equipType(), slot + 1);
            }
        for (const EquipmentVo* piece : BackpackModel::instance()->getHeroEquipMent())
            same("slots with piece " + piece->itemSoleId, worn[piece->itemSoleId], 1);
    }

    void compareCompanions() {
        const Value list = login_["petList"];
        if (known("pets"))
            for (const Value& row : list.list()) {
                const auto& pets = model<HeroPetModel>().userPetsData();
                const auto pet = std::ranges::find(pets, row["userPetId"].asInt(), &HeroPetVO::userPetId);
                const std::string name = "pet " + row["userPetId"].asText();
                same(name, pet != pets.end(), true);
                if (pet == pets.end()) continue;
                same(name + "'s level", (*pet)->pet_current_Lv(), row["petLevel"]);
                same(name + "'s experience", (*pet)->pet_current_Exp, row["petExp"]);
                same(name + "'s growth", (*pet)->currentGrowValue, row["growValue"]);
                same(name + "'s strength", (*pet)->strength, row["strength"]);
                same(name + "'s wearer", (*pet)->isWorn() ? (*pet)->userHeroId : -1, row["userHeroId"]);
            }
        if (known("beast")) same("beast", model<BeastModel>().petID, login_["beastId"]);
        if (const int reached = model<TotemModel>().reached(1); reached > 0 && known("altar"))
            same("star altar", reached, player_.part("altar")["reached"]);
    }

    void compareCounters() {
        if (known("campaign"))
            same("waves won", model<HuntingGroundModel>().curWaveId(), login_["userWave"]["curWaveId"]);
        if (known("endless")) same("best endless wave", user().infFightWaveId, login_["endlessPs"]["95"].asInt());
        const Value elite = login_["elitepoint"]["pointlist"];
        if (known("elite") && known("today"))
            for (const auto& [stage, state] : elite.map())
                if (const TopFightVO* at = model<TopFightModel>().getTopFightVO(std::atoi(stage.c_str()))) {
                    same("elite stage " + stage + " is won", at->v > 0, state["v"].asInt() > 0);
                    same("elite stage " + stage + " is done today", at->staticType == TopFightVO::CLEARED,
                         state["b"] == 1);
                }
        if (known("pets")) same("pets", model<HeroPetModel>().userPetsData().size(), login_["petList"].list().size());

        const Value buildings = login_["BuildingList"], fields = login_["plantInfo"]["plant"];
        for (const Value& row : buildings.list())
            if (known("town"))
                same("level of building " + row["type"].asText(), model<BuildModel>().buildLevel(row["type"].asInt()),
                     row["level"]);
        for (const Value& row : fields.list())
            if (const FieldVo* field = model<PlantModel>().getOneFieldByIndex(row["earthId"].asInt()); known("farm"))
                same("field " + row["earthId"].asText() + " is planted",
                     field && (field->style() == FieldVo::GROWING || field->style() == FieldVo::RIPE),
                     row["plantStatus"] == 1);

        if (!known("today") || !known("UserInfo.vipName")) return;
        same("stamina bought", user().buyPhisicalCount, login_["UserInfo"]["buyPhysicalCount"]);
        same("online box", user().onlineBoxTep, login_["onlineBox"]["stage"]);
        same("digs", model<LostTreasureModel>().exchangeTimes, login_["exchangeTimes"]["leftTimes"]);
        same("free digs", model<LostTreasureModel>().freeExchangeTimes, login_["exchangeTimes"]["leftFreeTimes"]);
        for (const auto& task : model<EveryDayTaskModel>().getTaskList()) {
            const std::string name = "daily task " + std::to_string(task->task_id()) + " " + task->task_name();
            const auto counted = server::numbers(login_["everydayTask"][std::to_string(task->task_id())]);
            if (counted.size() < 2) continue;
            same(name, std::min(task->progress(), task->operate_num()), std::min(counted[0], task->operate_num()));
            same(name + " is paid", task->completed, counted[1] != 0);
            if (task->isComplete && !task->completed) willDo("task!finishSingleDayTask", {{"taskId", task->task_id()}});
        }
    }

    // What he does is counted on both sides; what he has, the client looks at.
    void compareTasks() {
        const auto& tasks = model<TaskModel>().getAllTaskList();
        if (!known("tasks") || tasks.empty()) return;
        const Value open = player_.part("tasks")["open"];
        same("tasks", tasks.size(), open.map().size());
        for (const auto& task : tasks) {
            const bool isCounted =
                task->target_type == TaskType::USE_ITEM_TASK || std::ranges::any_of(DEEDS, [&](const Deed& deed) {
                    return deed.goal == Deed::TASK && deed.number == task->target_type;
                });
            if (isCounted)
                same("task " + task->task_id + " " + task->task_name, task->finishTargetNum, open[task->task_id]);
            if (task->ifCanComplete) willDo("task!finishTask", {{"taskId", task->task_id}});
        }
    }

    // What the windows have shown so far, against what they would be told now; and wherever he may fight, he is let in.
    void compareViews() {
        if (!unknown_.empty()) return;
        if (const FishingVo& pond = *model<FishingModel>().vo(); pond.countMax > 0)
            sameView("fishing!enterFishing", {{"count", pond.count()}});
        if (const auto& calls = model<FairyModel>().callData())
            sameView("fairy!viewFairy", {{"callLv", calls->callLv},
                                         {"leftFreeTimes", calls->leftFreeTimes},
                                         {"leftPropsTimes", calls->leftPropsTimes},
                                         {"fairyChip", calls->chips}});
        if (const FuzzletVo* const cat = model<FuzzletModel>().cachedData())
            sameView("fuzz!viewFuzzBeast", {{"feedCount", cat->feedCount}, {"curLevel", cat->curLevel()}});
        if (const auto& beast = model<BeastModel>().cachedObj(); beast.beastId != 0)
            sameView("beast!viewBeast", {{"curExp", beast.curExp},
                                         {"trainGTimes", beast.moneyTrainTimes},
                                         {"trainMTimes", beast.zenkaTrainTimes},
                                         {"trainHTimes", beast.extremeTrainTimes}});
        if (model<HuntingGroundModel>().nowMapID != 0)
            sameView("battle!enterHuntPlace", {{"forceImposeCount", model<HuntingGroundModel>().forceImposeCount}});
        const BugabooVO& pest = *model<BugabooModel>().vo();
        sameView("plant!viewPlantAreas",
                 {{"leftFreeTimes", pest.freeTimes}, {"leftTimes", pest.vipTimes}, {"devilLevel", pest.level}});
        for (int id = PubVo::GOLD; id <= PubVo::LEGEND; ++id)
            if (const PubVo* const pool = model<PubModel>().pool(id))
                same("free lamps " + std::to_string(id), pool->leftCountFree(),
                     server::numbers(ask("build!viewRecruit")["type" + std::to_string(id)])[0]);

        same("most stamina", int(user().physicalMax), server::mostStamina(player_));
        same("bag is full", BackpackModel::instance()->isFull(), server::bagIsFull(player_));
        same("shown fight value, counted there", model<HeroModel>().getDefenceValue(),
             server::lineUpOf(player_).fightValue());

        constexpr int ELITE_STAGE = 2, HERO_STAGE = 4, DEAREST = 10;   // kinds of battles; stamina
        if (user().physicalValue < DEAREST || server::bagIsFull(player_)) return;
        const auto mayFight = [&](int kind, int stage) {
            willDo("battle!enterBattlePoint", {{"pveType", kind}, {"battleType", 0}, {"pointId", stage}});
        };
        for (const auto& stage : tables().topFightVOVet)
            if (const TopFightVO* const own = model<TopFightModel>().getTopFightVO(stage->map_id))
                if (own->staticType == TopFightVO::OPEN && own->getParentOK()) mayFight(ELITE_STAGE, stage->map_id);
        for (const auto& stage : model<HeroicDungeonsModel>().getAllList())
            if (stage->isOpen && stage->count > 0) mayFight(HERO_STAGE, stage->point_id);
    }

    void compareGuild() {
        const Ref<GuildVO>& mine = model<GuildModel>().myGuildData;
        const Value guild = server::guildOf(player_);
        if (user().factionId != -1) same("guild", user().factionId, guild.has() ? guild["id"] : Value(-1));
        if (!mine || !guild.has()) return;
        const Value member = server::memberOf(guild, player_.id());
        const GuildMemberVO* const me = model<GuildModel>().me();
        same("position in the guild", me ? me->position() : 0, member["power"]);
        same("name of the guild", mine->guildName, guild["name"]);
        same("notice of the guild", mine->noticeStr, guild["comment"]);
    }

    // What the main screen shows of it
    void compareScreen(const Display& at) {
        if (const auto* panel = dynamic_cast<const AvatarView*>(&at)) {
            same("shown fight value", panel->ui->txtFight->text(), model<HeroModel>().getDefenceValue());
            same("shown level", panel->ui->txtLv->text(), int(user().userLv));
            sameInfo("physicalStrength", int(user().physicalValue));   // it comes back while this panel is there
        }
        if (const auto* purse = dynamic_cast<const JinBiListComponent*>(&at)) {
            same("shown gold", purse->jinbiLabel->text(), Paster::parseBigNumber(user().userMenoy));
            same("shown ingots", purse->yuanbaoLabel->text(), Paster::parseBigNumber(user().userZMenoy));
        }
        for (const auto& child : at.children()) compareScreen(*child);
    }

private:
    bool known(const std::string& part) const { return !unknown_.contains(part); }
    // A command for a copy of the player
    Value ask(const std::string& command, const Value& asked = Value::Map()) {
        server::Player player(readJson(writeJson(player_.state())), player_.now(), &player_.neighbours());
        return server::Commands::all().at(command)(player, asked);
    }
    // What the client offers, the server does.
    void willDo(const std::string& command, const Value& asked) {
        if (!unknown_.empty()) return;
        try {
            ask(command, asked);
        } catch (const server::Refused& refused) {
            lines.push_back(command + writeJson(asked) + " is offered, and refused with " +
                            std::to_string(refused.code));
        }
    }
    void sameView(const std::string& command, std::initializer_list<Value::Entry> seen) {
        const Value there = ask(command);
        for (const auto& [field, here] : seen) same(command + "'s " + std::string(field), here, there[field]);
    }
    void sameInfo(const std::string& field, const Value& here) {
        if (known("UserInfo." + field)) same(field, here, login_["UserInfo"][field]);
    }
    void same(const std::string& what, const Value& here, const Value& there) {
        if (!(here == there))
            lines.push_back(what + ": " + here.asText() + " in the client, " + there.asText() + " on the server");
    }

    server::Player player_;
    const Value login_;
    const std::set<std::string>& unknown_;   // to the client: what a test has changed on the server
};

}   // namespace

std::vector<std::string> differences(server::LocalServer& server, const Display& screen) {
    if (!SYS::apps || user().userId == 0) return {};
    const auto unknown = server.changedByHand();
    std::vector<std::string> lines;
    const auto compare = [&](server::Player& player) {   // the books have a copy of his state: looking changes nothing
        if (player.id() != user().userId) return;
        Books books(player, unknown);
        books.comparePurse();
        books.compareBag();
        books.compareHeroes();
        books.compareCompanions();
        books.compareCounters();
        books.compareTasks();
        books.compareViews();
        books.compareGuild();
        books.compareScreen(screen);
        lines = books.lines;
    };
    server.player(compare, toInt(user().userId));
    return lines;
}

}   // namespace zenka
