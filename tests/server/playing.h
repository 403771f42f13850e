// A player who has signed in, with the game's own tables and models, and the local server at the other end of their calls.
// He agrees to every price.
#pragma once

#include "game/common/itemconsumeevent.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/spending/paidaction.h"
#include "tests/server/local.h"
#include "tests/support/tables.h"
#include "tests/support/written.h"

namespace zenka {

class Playing : protected FullTables, public Local {
protected:
    Playing() {
        root->map<TimeManager>();
        root->map<UserModel>();
        root->map<HeroModel>();
        root->map<BackpackModel>();
        root->map<CheckModel>();
        root->map<ItemConusmerModel>();
        root->map<JsAndAs>();
        root->command<ItemConsumeCommand>(root->everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT);
        store->appID = StaticInfoManager::WEB_PORTAL;
        store->isConusemrTs = false;
        user = root->get<UserModel>();
        heroes = root->get<HeroModel>();
        bag = root->get<BackpackModel>();
        ear->hear(root->everywhere, UserMEvent::ERROR_SERVER, "refused");

        login = enter();
        const Value info = login["UserInfo"];
        user->updateName(info["userNickName"].asText(), info["userId"].asNumber(), "");
        user->updateExp(info["expValue"].asNumber(), info["expLevel"].asInt());
        user->updateMenoy(info["userMoney"].asNumber(), UserModel::SET);
        user->updateZMenoy(info["userZkMoney"].asInt(), UserModel::SET);
        written(user->userVo()).bagGridCount = info["gridCount"].asInt();
        heroes->updateHeroData(login["HeroList"]);
        bag->updateDataToVo(login["UserPackageItemList"]);
    }
    void TearDown() override {
        EXPECT_TRUE(local->problems().empty()) << local->problems().front();
        ear = nullptr;
        Local::TearDown();
    }

    // Whatever has been asked for is answered and booked. What was heard meanwhile.
    std::string answered() {
        call(RemoteList::GET_GIFT_INFO);   // calls go one at a time, so this one is the last
        return std::exchange(ear->heard, {});
    }
    // The same amounts on both sides.
    void expectSameBalance() {
        local->player([&](Player& player) {
            EXPECT_EQ(player.info()["userMoney"].asNumber(), user->userVo()->userMenoy);
            EXPECT_EQ(player.info()["userZkMoney"].asNumber(), user->userVo()->userZMenoy);
            const Value rows = player.bag();
            for (const Value& row : rows.list()) {
                if (row["itemType"] == 1) continue;   // equipment
                const std::string id = row["itemId"].asText();
                EXPECT_EQ(row["itemCount"].asUnsigned(), bag->getBagItemCountByItemId(id)) << id;
            }
        });
    }

    Ref<Ear> ear = make<Ear>();
    Value login;
    UserModel* user;
    HeroModel* heroes;
    BackpackModel* bag;
};

}   // namespace zenka
