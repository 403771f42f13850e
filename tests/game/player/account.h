// A player past the login, with a few rows of each table, and a game server that answers when the test says so.
#pragma once

#include "game/common/backpackevents.h"
#include "game/common/heroevents.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/shops.h"
#include "tests/support/game.h"
#include "tests/support/tables.h"

#include "runtime/files/json.h"
#include "tests/support/written.h"

namespace zenka {

class AccountTables : protected Tables {
protected:
    AccountTables() {
        fill(store->heroInfoDic, &HeroInfo::hero_id,
             "hero_id,hero_name,type,lead_role,strength,strength_grow,agile,agile_grow,wisdom,wisdom_grow,"
             "brave,brave_grow,physique,physique_grow,attack_speed,attack_range,bigeffectId,item_id\n"
             "1001,lead,5,1,10,2.5,8,1,6,0.5,5,0.5,12,1.5,20,100,7,1150001\n"
             "1101,archer,3,0,20,1,20,1,20,1,20,1,20,1,30,200,8,1150002\n"
             "1102,knight,4,0,20,1,20,1,20,1,20,1,20,1,30,90,9,1150003\n");
        store->heroStarInfoDic =
            rows<HeroStarInfo>("hero_id,star_level,strength,attack,attack_speed\n1001,0,1.5,3,2\n");
        fill(store->expInfoDic, &ExpInfo::level, "level,hero_exp\n1,100\n2,200\n3,300\n4,400\n5,500\n");
        store->propertyQualityDic =
            rows<PropertyQualityVo>("id,min_value,max_value,strength,agile,wisdom,brave,physique\n1,10,30,4,4,4,4,4\n");
        fill(store->fightSoulInfoDic, &FightSoulVo::soul_level,
             "soul_level,strength,attack_speed\n1,1,0\n2,2,5\n3,9,9\n");
        fill(store->fairyInfoDic, &FairyInfo::fairy_id, "fairy_id,fairy_attribute_1,add_value_1\n501,1,9\n");

        fill(store->equipStaticInfoDic, &EquipmentStaticInfo::item_id,
             "item_id,item_name,item_type,equipment_type,strength,attack,quality_colour\n"
             "2101,sword,1,1,105,50,1\n2102,hat,1,2,0,0,0\n2103,coat,1,3,0,0,0\n2106,wings,1,6,0,0,0\n");
        fill(store->equipStarLevelInfoDic, &EquipStarLevelInfo::star_level,
             "star_level,strength_rate,attack_rate\n0,0,0\n3,15,10\n4,20,10\n");
        fill(store->gemStaticInfoDic, &GemStaticInfo::item_id,
             "item_id,item_name,item_type,strength,z_price\n1140001,ruby,2,7,5\n1140002,emerald,2,0,5\n");
        fill(store->seedInfoDic, &SeedInfo::item_id,
             "item_id,item_name,item_type,seed_type,seed_level,life_time\n"
             "1130001,rose,5,1,1,60\n1130002,lily,5,1,1,30\n");
        fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
             "item_id,item_name,item_type,item_effect_value,z_price\n"
             "1120032,stamina,4,50,20\n1120055,star stone,4,,\n1120001,wood,4,,\n1120002,chest,15,,\n");
        fill(store->totemInfoDic, &TotemInfo::starupgrade_id,
             "starupgrade_id,star_number,star_level,upgrade_value,is_level,star_stone,relate_star_number,"
             "relate_star_level,relate_upgrade_value\n"
             "1,1,1,0,0,0,0,0,0\n2,1,1,1,1,3,0,0,0\n3,1,2,0,2,3,2,1,1\n11,2,1,0,0,0,0,0,0\n12,2,1,1,0,0,0,0,0\n");
        fill(store->vipInfoDic, &VipInfo::id,
             "id,vip0,vip1,vip2,vip3,vip4,vip5,vip8,vip10\n3,0,20,20,40,40,80,120,130\n");
    }
};

// Keeps what is sent. Each call is answered by the next reply() with its key.
class ScriptedServer : public Model, public IRemote {
public:
    void load(std::string_view key, Value params, Callback<const Value&> callback, const CallOptions&) override {
        key_ = key, sent = params, callback_ = callback;
    }
    void reply(std::string_view key, const std::string& json) {
        EXPECT_EQ(key_, key);
        key_.clear();
        std::exchange(callback_, {})(readJson(json));   // a booking holds its model until then
    }
    Value sent;

private:
    std::string key_;
    Callback<const Value&> callback_;
};

// Whoever waits for an answer.
class Asker : public Object {
public:
    int answers = 0;
    Callback<const Value&> answer() { return bind(&Asker::note); }

private:
    void note() { ++answers; }
};

class Account : protected AccountTables, public Game {
protected:
    Account() {
        root->map<TimeManager>();
        root->map<UserModel>();
        root->map<HeroModel>();
        root->map<BackpackModel>();
        root->map<CheckModel>();
        root->map<IRemote, ScriptedServer>();
        server = root->get<ScriptedServer>();
        user = root->get<UserModel>();
        heroes = root->get<HeroModel>();
        bag = root->get<BackpackModel>();
        check = root->get<CheckModel>();

        user->updateName("小明", 7, "");
        written(user->userVo()).bagGridCount = 6;
        heroes->updateHeroData(readJson(R"([
            {"id": 21, "heroId": 1101, "starLevel": 0, "exp": 50, "level": 2, "fieldNum": 0},
            {"id": 11, "heroId": 1001, "starLevel": 0, "exp": 10, "level": 3, "fieldNum": 2, "medal": [[1, 0], [0, 2]],
             "trainProperty": "20,30,40,50,60", "fairyLoad": [{"id": 8, "fairyId": "501", "fairyExp": 4}, {"id": 7, "fairyId": "unknown"}], "soulLevel": 2},
            {"id": 22, "heroId": 1102, "starLevel": 0, "exp": 50, "level": 2, "fieldNum": 0}])"));
        bag->updateDataToVo(readJson(R"([
            {"userPackageId": 31, "itemId": "2101", "itemType": 1, "itemCount": 1, "userHeroId": 11,
             "ps": {"1002": "1,1140001;3,1140009", "1003": 3}},
            {"userPackageId": 32, "itemId": "2102", "itemType": 1, "itemCount": 1, "userHeroId": -1, "ps": {"1002": ""}},
            {"userPackageId": 33, "itemId": "1120001", "itemType": 4, "itemCount": 3, "userHeroId": -1},
            {"userPackageId": 34, "itemId": "1130001", "itemType": 5, "itemCount": 2, "userHeroId": -1},
            {"userPackageId": 35, "itemId": "1140001", "itemType": 2, "itemCount": 4, "userHeroId": -1}])"));
    }

    // Rows that a test adds stay with the store.
    void add(const std::function<void()>& rows) {
        freeReleased();
        const int others = Object::living();
        rows();
        freeReleased();
        before += Object::living() - others;
    }

    EquipmentVo& piece(const char* soleId) { return dynamic_cast<EquipmentVo&>(*bag->getBagItemVo(soleId)); }
    int count(const char* itemId) const { return static_cast<int>(bag->getBagItemCountByItemId(itemId)); }

    // The server refuses, and the player is told so.
    void expectRefusal(std::string_view key) {
        const auto ear = make<Ear>();
        ear->hear(root->everywhere, UserMEvent::ERROR_SERVER, "refused");
        server->reply(key, R"({"f": "1008"})");
        EXPECT_EQ(ear->heard, "refused");
    }

    ScriptedServer* server;
    UserModel* user;
    HeroModel* heroes;
    BackpackModel* bag;
    CheckModel* check;
};

}   // namespace zenka
