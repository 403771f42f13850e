// The two questions before something is paid for.
#include "game/common/itemconsumeevent.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/spending/consumemzenkaandcardview.h"
#include "game/spending/consumemzenkaview.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/zenkacheckbox.h"
#include "runtime/files/json.h"
#include "tests/game/ui/kit.h"
#include "tests/support/tables.h"

namespace zenka {
namespace {

struct Soup : protected Tables {
    Soup() {
        fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
             "item_id,item_name,item_type,z_price\n1120032,soup,4,20\n");
    }
};

class Seller : public Object {
public:
    std::string sent;
    Callback<const Value&> send() { return bind(&Seller::onSend); }

private:
    void onSend(const Value& params) { sent += writeJson(params); }
};

class Questions : protected Soup, public Kit {
protected:
    struct NoServer : Model, IRemote {
        void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
    };
    Questions() {
        LanguageManager::getInstance()->loadData("<language id='zh_cn'><text id='item_conusmer_ts'>never "
                                                 "again</text><text id='item_conusmer_ts1'>%ZMenoy% %name%</text>"
                                                 "<text id='item_conusmer_yuanbao'>ingots</text><text "
                                                 "id='item_conusmer_dianjuan'>coupons</text></language>");
        store->appID = StaticInfoManager::WEB_PORTAL;
        store->isConusemrTs = true;
        SYS::apps = root->addChild(make<Apps>());
        context->map<IRemote, NoServer>();
        context->map<TimeManager>();
        context->map<UserModel>();
        context->map<HeroModel>();
        context->map<BackpackModel>();
        context->map<ItemConusmerModel>();
        context->map<JsAndAs>();
        context->command<ItemConsumeStartCommand>(context->here, START);
        context->here->raise(START);
    }
    void TearDown() override {
        context->dispose();
        context = nullptr, seller = nullptr, SYS::apps = nullptr;
        Kit::TearDown();
    }

    // Buys one bowl with so many ingots; the question that follows, if one does.
    ConsumeMZenkaView* buy(int ingots, bool mustAsk = false) {
        context->get<UserModel>()->updateZMenoy(ingots, UserModel::SET);
        const auto request = make<ItemConusemrVO>();
        request->itemID = "1120032", request->itemCount = 1, request->ConusemrID = ItemConsumeType::Physical;
        request->ConusemrType = ItemConusemrVO::PREMIUM, request->backFun = seller->send(), request->isPass = mustAsk;
        seller->sent = "";
        context->everywhere->raise(ItemConsumeEvent::ITEMCONSUME_EVENT, *request);
        wait(0.5);
        return dynamic_cast<ConsumeMZenkaView*>(SYS::apps->children().back().get());
    }
    void answer(const Display* button) { tap(button), wait(0.5); }

    static constexpr EventName<> START{"start"};
    static constexpr const char* PAID = R"({"newMoneyType":"11","omoney":20})";
    Ref<Context> context = make<Context>(game.get());
    Ref<Seller> seller = make<Seller>();
};

TEST_F(Questions, OnlyOkPaysAndSwitchesTheQuestionOffOrOn) {
    ear->hear(context->everywhere, UserMEvent::SHOW_ALERT, "short");
    EXPECT_FALSE(buy(19));
    EXPECT_EQ(ear->heard, "short");

    ConsumeMZenkaView* question = buy(20);
    ASSERT_TRUE(question);
    tap(question->noTS);
    answer(question->children().back()->child("btnCancel"));
    EXPECT_EQ(seller->sent, "");
    EXPECT_TRUE(store->isConusemrTs) << "cancelled, so the box does not count";

    question = buy(20);
    ASSERT_TRUE(question);
    tap(question->noTS);
    answer(question->btnOk);
    EXPECT_EQ(seller->sent, PAID);

    EXPECT_FALSE(buy(20));
    EXPECT_EQ(seller->sent, PAID);

    question = buy(20, true);
    ASSERT_TRUE(question) << "some actions always ask";
    answer(question->btnOk);
    EXPECT_EQ(seller->sent, PAID);
    EXPECT_TRUE(store->isConusemrTs);
}

// No action of the game offers both prices yet.
TEST_F(Questions, WhoCanPayEitherWayChooses) {
    const struct {
        int ingots, coupons;
        bool other;   // he takes the other one
        const char* sent;
    } cases[] = {
        {20, 30, false, PAID}, {20, 30, true, "{}"}, {19, 30, false, "{}"}, {20, 29, true, PAID}, {19, 29, false, ""}};
    for (const auto& [ingots, coupons, other, sent] : cases) {
        const auto action = make<ConusmerMZenkaAndCardVO>();
        action->itemConusemrVO = make<ItemConusemrVO>();
        action->itemConusemrVO->itemCount = 1, action->itemConusemrVO->ConusemrID = ItemConsumeType::Physical;
        action->itemConusemrVO->backFun = seller->send();
        action->ZMoney = 20, action->dianjuanNum = 30, action->userZMenoy = ingots, action->userScore = coupons;
        seller->sent = "";

        const Ref<ConsumeMZenkaAndCardView> question = SYS::apps->addChild(make<ConsumeMZenkaAndCardView>());
        question->setData(action);
        question->showFromRight();
        wait(0.5);
        if (other) tap(question->dianjuanBut);
        answer(question->btnOk);
        EXPECT_EQ(seller->sent, sent) << ingots << " " << coupons;
        if (!question->disposed()) question->dispose();
    }
}

}   // namespace
}   // namespace zenka
