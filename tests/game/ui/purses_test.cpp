#include "game/common/itemconsumeevent.h"
#include "game/common/timemanager.h"
#include "game/resources/languagemanager.h"
#include "game/tables/items.h"
#include "game/tables/shops.h"
#include "game/ui/pursemediators.h"
#include "tests/game/ui/kit.h"
#include "tests/support/tables.h"
#include "tests/support/written.h"

namespace zenka {
namespace {

struct Soup : protected Tables {
    Soup() {
        fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
             "item_id,item_name,item_type,item_effect_value,z_price\n1120032,soup,4,50,20\n");
        fill(store->vipInfoDic, &VipInfo::id, "id,vip0,vip1\n2,3,5\n");
    }
};

class Purses : Soup, public Kit {
protected:
    Purses() {
        LanguageManager::getInstance()->loadData("<language id='zh_cn'><text id='MAIN_LAN_20'>full</text>"
                                                 "<text id='MAIN_LAN_22'>no more</text></language>");
        cache("base_ui_gpu", {{"jinbiListBackImage", 78, 56},
                              {"jinbiIconImage", 44, 44},
                              {"yuanbaoIconImage", 46, 44},
                              {"tiliIconImage", 44, 44},
                              {"addButton", 50, 50, 4}});
        context->map<IRemote, NoServer>();
        context->map<TimeManager>();
        context->map<UserModel>();
        context->mediate<JinBiListComponentMediator>();
        context->mediate<TiLiListComponentMediator>();
        user = context->get<UserModel>();
        ear->hear(context->everywhere, UserMEvent::RECHARGE_INIT_START, "recharge");
        ear->hear(context->everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, "buys");
    }
    void TearDown() override {
        context->dispose();
        context = nullptr;
        Kit::TearDown();
    }

    struct NoServer : Model, IRemote {
        void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
    };
    Ref<Context> context = make<Context>(game.get());
    UserModel* user = nullptr;
};

TEST_F(Purses, GoldIsUpToDateAndBlinksOnlyWhenItChanges) {
    user->updateMenoy(123456, UserModel::SET);
    auto* const purse = root->addChild(make<JinBiListComponent>());
    EXPECT_EQ(purse->jinbiLabel->text(), "12.3万");
    wait(0.2);
    EXPECT_EQ(purse->jinbiLabel->colour(), WHITE);
    user->updateMenoy(20000, UserModel::SET);
    user->updateZMenoy(7, UserModel::SET);
    EXPECT_EQ(purse->jinbiLabel->text() + " " + purse->yuanbaoLabel->text(), "2万 7");
    wait(0.2);
    EXPECT_NE(purse->jinbiLabel->colour(), WHITE);
    wait(0.5);
    EXPECT_EQ(purse->jinbiLabel->colour(), WHITE);
    tap(purse->btnAdd);
    EXPECT_EQ(ear->heard, "recharge");
}

// Full comes before used up, and neither asks the player to pay.
TEST_F(Purses, StaminaIsBoughtWhileThereIsRoomAndThePlayersGradeAllowsIt) {
    auto* const purse = root->addChild(make<TiLiListComponent>());
    written(user->userVo()).physicalMax = 120;
    struct Case {
        int value, bought;
        const char* heard;
    };
    for (const Case& one : {Case{120, 9, ""}, {35, 3, ""}, {35, 2, "buys"}}) {
        written(user->userVo()).physicalValue = one.value;
        written(user->userVo()).buyPhisicalCount = one.bought;
        tap(purse->addButton);
        EXPECT_EQ(ear->heard, one.heard) << one.value;
    }
}

}   // namespace
}   // namespace zenka
