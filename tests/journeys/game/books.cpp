#include "tests/journeys/game/books.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/common/sys.h"
#include "game/common/wiringhelper.h"
#include "game/companions/heropetmodel.h"
#include "game/events/activitymodel.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/farm/plantmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/resources/paster.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/mainscreen/avatarview.h"
#include "game/ui/purses.h"
#include "runtime/files/json.h"
#include "server/command.h"

#include <map>

namespace zenka {

namespace {

template <class T> const T& model() { return *WiringHelper::getInstance()->getModel<T>(); }
const UserVo& user() { return *model<UserModel>().userVo(); }

class Books {
public:
    // What the game login would tell now.
    explicit Books(server::Player& player) : player_(player), login_(readJson(writeJson(player.state()))) {
        for (const server::LoginPart part : server::AtLogin::all()) part(player, login_);
    }

    std::vector<std::string> lines;

    void comparePurse() {
        const UserVo& vo = user();
        const Value info = login_["UserInfo"];
        same("gold", double(vo.userMenoy), info["userMoney"]);
        same("ingots", int(vo.userZMenoy), info["userZkMoney"]);
        same("silver", int(vo.userScore), info["userCoupons"]);
        same("fame", vo.userFame, info["reputation"]);
        same("level", int(vo.userLv), info["expLevel"]);
        same("experience", double(vo.userExp), info["expValue"]);
        same("VIP", "VIP" + std::to_string(vo.vip), info["vipName"]);
        same("stamina", int(vo.physicalValue), info["physicalStrength"]);
        same("stamina bought today", vo.buyPhisicalCount, info["buyPhysicalCount"]);
        same("star souls", vo.userBonusStar, info["starSoulCount"]);
        same("cells of the bag", vo.bagGridCount, info["gridCount"]);
    }

    void compareBag() {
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
        }
        same("pieces", bag.getEquipByType(0).size() + bag.getHeroEquipMent().size(), pieces);
    }

    void compareHeroes() {
        const HeroModel& heroes = model<HeroModel>();
        const Value rows = player_.heroes();
        same("heroes", heroes.starArr().size(), rows.list().size());
        for (const Value& row : rows.list()) {
            const std::string name = "hero " + row["id"].asText() + " (" + row["heroId"].asText() + ")";
            const HeroVo* const hero = heroes.getHeroByUserHeroId(row["id"].asInt());
            same(name, hero != nullptr, true);
            if (!hero) continue;
            same(name + "'s id", hero->hero_id(), row["heroId"]);
            same(name + "'s level", hero->level, row["level"]);
            same(name + "'s experience", hero->exp, row["exp"]);
            same(name + "'s star", hero->star_level(), row["starLevel"]);
            same(name + "'s place", hero->fieldNum, row["fieldNum"]);
            if (hero->heroFightSoulInfo) same(name + "'s soul", hero->heroFightSoulInfo->soul_level, row["soulLevel"]);
        }

        // Each piece is worn in one place, by the hero who it says.
        std::map<std::string, int> worn;
        for (const auto& hero : heroes.starArr())
            for (int slot = 0; slot < HeroVo::EQUIP_SLOTS; ++slot) {
                const std::string& id = hero->heroEquip[slot];
                if (id.empty()) continue;
                ++worn[id];
                const auto* const piece = dynamic_cast<const EquipmentVo*>(BackpackModel::getBagItemVo(id));
                const std::string name = "slot " + std::to_string(slot + 1) + " of hero " + std::to_string(hero->userHeroId);
                same(name, piece ? piece->userHeroId : 0, hero->userHeroId);
                if (piece) same(name + "'s type", piece->equipType(), slot + 1);
            }
        for (const EquipmentVo* piece : BackpackModel::instance()->getHeroEquipMent())
            same("slots with piece " + piece->itemSoleId, worn[piece->itemSoleId], 1);
    }

    void compareCounters() {
        const HuntingGroundModel& campaign = model<HuntingGroundModel>();
        same("stages passed", campaign.userWave(), login_["UserInfo"]["huntInfo"]);
        same("waves won", campaign.curWaveId(), login_["userWave"]["curWaveId"]);
        same("best endless wave", user().infFightWaveId, login_["endlessPs"]["95"].asInt());
        same("online box", user().onlineBoxTep, login_["onlineBox"]["stage"]);
        same("VIP reward", user().vipReward, login_["UserInfo"]["vipReward"]);
        same("jars", model<HappyBreakJarModel>().breakJarTimes, login_["UserInfo"]["shakeJarCount"]);
        same("digs", model<LostTreasureModel>().exchangeTimes, login_["exchangeTimes"]["leftTimes"]);
        same("free digs", model<LostTreasureModel>().freeExchangeTimes, login_["exchangeTimes"]["leftFreeTimes"]);
        same("pets", model<HeroPetModel>().userPetsData().size(), login_["petList"].list().size());

        const Value buildings = login_["BuildingList"], fields = login_["plantInfo"]["plant"];
        for (const Value& row : buildings.list())
            same("level of building " + row["type"].asText(), model<BuildModel>().buildLevel(row["type"].asInt()),
                 row["level"]);
        for (const Value& row : fields.list())
            if (const FieldVo* field = model<PlantModel>().getOneFieldByIndex(row["earthId"].asInt()))
                same("field " + row["earthId"].asText() + " is planted",
                     field->style() == FieldVo::GROWING || field->style() == FieldVo::RIPE, row["plantStatus"] == 1);

        const Value activity = login_["activityInfo"];
        const ActivityModel& activities = model<ActivityModel>();
        same("activity", activities.userPoint(), activity["userActivityValue"]);
        same("activity's boxes", activities.gotBox(), activity["hasRewardId"]);
        for (const auto& each : activities.userActivityData()) {
            const std::string id = std::to_string(each->activity_id);
            same("activity " + id + " " + each->activity_name, each->progress,
                 std::min(each->activity_num, activity["allActivityIdCount"][id].asInt()));
        }
        for (const auto& task : model<EveryDayTaskModel>().getTaskList()) {
            const Value state = login_["everydayTask"][std::to_string(task->task_id())];
            const std::string name = "daily task " + std::to_string(task->task_id()) + " " + task->task_name();
            const auto counted = server::numbers(state);
            if (counted.size() < 2) continue;
            same(name, std::min(task->progress(), task->operate_num()), std::min(counted[0], task->operate_num()));
            same(name + " is paid", task->completed, counted[1] != 0);
        }
    }

    // What the main screen shows of it
    void compareScreen(const Display& at) {
        if (const auto* panel = dynamic_cast<const AvatarView*>(&at)) {
            same("shown fight value", panel->ui->txtFight->text(), model<HeroModel>().getDefenceValue());
            same("shown level", panel->ui->txtLv->text(), int(user().userLv));
        }
        if (const auto* purse = dynamic_cast<const JinBiListComponent*>(&at)) {
            same("shown gold", purse->jinbiLabel->text(), Paster::parseBigNumber(user().userMenoy));
            same("shown ingots", purse->yuanbaoLabel->text(), Paster::parseBigNumber(user().userZMenoy));
        }
        for (const auto& child : at.children()) compareScreen(*child);
    }

private:
    void same(const std::string& what, const Value& here, const Value& there) {
        if (!(here == there))
            lines.push_back(what + ": " + here.asText() + " in the client, " + there.asText() + " on the server");
    }

    server::Player& player_;
    const Value login_;
};

}   // namespace

std::vector<std::string> differences(server::LocalServer& server, const Display& screen) {
    if (!SYS::apps || user().userId == 0) return {};
    std::vector<std::string> lines;
    server.player([&](server::Player& player) {
        if (player.id() != user().userId) return;
        Books books(player);
        books.comparePurse();
        books.compareBag();
        books.compareHeroes();
        books.compareCounters();
        books.compareScreen(screen);
        lines = books.lines;
    });
    return lines;
}

}   // namespace zenka
