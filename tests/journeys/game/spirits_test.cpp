// Spirits are called, merged, bought and given to heroes; both sides hold the same after each step, and after a restart.
#include "game/companions/fairymodel.h"
#include "game/heroes/newformationview.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/ui/featurewindows.h"
#include "server/fights.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class Spirits : public PackageJourney {
protected:
    void enter() {
        comeHome();
        FeatureWindows::getInstance()->open<NewFormationView>({NewFormationView::NEWFORMATIONSTATUS_CALLSPIRIT});
        ASSERT_TRUE(reach("btnCallSpirit"));
        ASSERT_TRUE(reach("depot9"));
        wait(1);
    }
    void openCall() {
        tap("btnCallSpirit");
        ASSERT_TRUE(reach("btnSpiritOneKey"));
        wait(1.5);
    }
    void stroke() {
        const std::size_t before = server->calls("fairy!fairyCall").size();
        drag("dragon", {220, 0}, 0.1);
        EXPECT_TRUE(until([&] { return server->calls("fairy!fairyCall").size() == before + 1; }, 5));
    }
    // "1:311001+10 2:..." of a depot or a hero's places, as this side and the other have it
    template <class Cells> static std::string here(const Cells& cells) {
        std::string all;
        for (std::size_t i = 0; i < cells.size(); ++i)
            if (cells[i])
                all += std::to_string(i + 1) + ":" + cells[i]->fairyInfo->fairy_id + "+" +
                       std::to_string(cells[i]->curExp()) + " ";
        return all;
    }
    static std::string there(const Value& cells) {
        std::map<int, std::string> sorted;
        for (const Value& each : cells.list())
            sorted[each["id"].asInt()] = each["fairyId"].asText() + "+" + each["fairyExp"].asText();
        std::string all;
        for (const auto& [cell, fairy] : sorted) all += std::to_string(cell) + ":" + fairy + " ";
        return all;
    }
    void expectTheSame(const char* when) {
        server->player([&](const server::Player& player) {
            const Value own = player.part("fairies"), heroes = player.heroes();
            const FairyModel& fairies = *model<FairyModel>();
            EXPECT_EQ(here(fairies.tmpBagData()), there(own["temp"])) << when;
            EXPECT_EQ(here(fairies.pmtBagData()), there(own["save"])) << when;
            EXPECT_EQ(fairies.callData()->chips, own["chip"].asInt()) << when;
            EXPECT_EQ(model<HeroModel>()->getDefenceValue(), server::lineUpOf(player).fightValue()) << when;
            EXPECT_EQ(model<UserModel>()->userVo()->userMenoy, player.info()["userMoney"].asNumber()) << when;
            for (const Value& hero : heroes.list())
                EXPECT_EQ(here(model<HeroModel>()->getHeroByUserHeroId(hero["id"].asInt())->heroFairyInfo),
                          there(hero["fairyLoad"]))
                    << when;
        });
    }
};

}   // namespace

TEST_F(Spirits, AreCalledKeptAndGivenToAHero) {
    enter();
    picture("page");
    openCall();
    picture("dragon");
    stroke();
    for (int i = 1; i <= 8; ++i) wait(0.15), picture("comes" + std::to_string(i));
    wait(1);
    expectTheSame("one came for nothing");
    stroke(), wait(2);
    expectTheSame("one was paid for");
    tap("btnSpiritOneKey");
    for (int i = 1; i <= 6; ++i) wait(0.5), picture("many" + std::to_string(i));
    wait(2);
    expectTheSame("all cells are full");
    EXPECT_EQ(model<FairyModel>()->getTmpBagCount(), 16);

    tap("temp1");
    EXPECT_TRUE(until([] { return bool(model<FairyModel>()->pmtBagData()[0]); }, 5));
    wait(0.5);
    expectTheSame("one is kept");
    tap("btnSpiritDevour");
    ASSERT_TRUE(reach("btnOk"));
    wait(0.5);
    picture("devour");
    tap("btnOk");
    EXPECT_TRUE(until([] { return model<FairyModel>()->getTmpBagCount() == 1; }, 5));
    wait(1);
    picture("devoured");
    expectTheSame("all others became one");
    turn(24 * 3600);
    EXPECT_TRUE(reach("剩余免费1次")) << "it is the next day";
}

TEST_F(Spirits, SetOffOnceForADoubleTap) {
    enter();
    openCall();
    tap("btnSpiritOneKey");
    ASSERT_TRUE(until([] { return model<FairyModel>()->getTmpBagCount() > 1; }));
    wait(8);
    server->setDelay(0.2);
    const Point first = spot("temp1").value(), second = spot("temp2").value();
    press(first), press(first);
    loop->input->press(second), turn();   // another one is held over his cell as he leaves it
    loop->input->move(first), turn();
    wait(1);
    loop->input->lift(first), turn();
    EXPECT_EQ(server->calls("fairy!fairyForSaveDepot").size(), 1u);
    expectTheSame("both sides");
}

TEST_F(Spirits, MakeTheirHeroStronger) {
    comeHome();
    server->player([](const server::Player& player) {
        const auto spirit = [](int cell, int id) {
            return Value{{"id", cell}, {"fairyId", id}, {"fairyExp", id == 777 ? 1 : 10}};
        };
        player.part("fairies").set(
            "save", Value::List{spirit(1, 311001), spirit(2, 311001), spirit(3, 311101), spirit(4, 777)});
        player.part("fairies").set("chip", 130);
    });
    expectedTrace = {"the tables lack fairy 777", "the tables lack fairy 777"};   // its cell stays empty
    restart();
    enter();
    const HeroVo& lead = *model<HeroModel>()->getMainHeroVo();
    const int before = model<HeroModel>()->getDefenceValue();
    dragTo("depot1", "slot1");
    ASSERT_TRUE(lead.heroFairyInfo[0]);
    EXPECT_GT(model<HeroModel>()->getDefenceValue(), before);
    dragTo("depot3", "slot1");   // a guard among the attackers
    EXPECT_FALSE(shows("btnOk"));
    dragTo("depot3", "slot2");
    EXPECT_TRUE(lead.heroFairyInfo[1]);
    dragTo("depot2", "slot1");
    ASSERT_TRUE(reach("btnOk"));
    wait(0.5);
    picture("merge");
    tap("btnOk");
    EXPECT_TRUE(until([&] { return lead.heroFairyInfo[0]->fairyInfo->fairy_id == "311002"; }, 5));
    wait(0.5);
    picture("worn");
    tap("slot1");
    wait(0.5);
    picture("detail");
    tap(BESIDE);
    wait(0.5);

    server->setDelay(1);   // the answer comes when another hero is shown
    dragTo("slot2", "slot4");
    tap("place2");
    EXPECT_TRUE(until([&] { return bool(lead.heroFairyInfo[3]); }, 5));
    wait(0.5);
    EXPECT_FALSE(shows("露水珠"));
    tap("place1");
    EXPECT_TRUE(reach("露水珠"));

    const Point from = spot("slot4").value(), to = spot("slot2").value();
    press(from, {to.x - from.x, to.y - from.y}, 0.2);
    loop->input->press(from), turn();   // ... or when the same one is held again
    loop->input->move(to), turn();
    EXPECT_TRUE(until([&] { return bool(lead.heroFairyInfo[1]); }, 5));
    loop->input->move(from), turn();
    loop->input->lift(from), turn();
    server->setDelay(0);

    openCall();
    tap("btnSpiritExchange");
    wait(1);
    picture("shop");
    tap("exchange313001"), tap("exchange313001");   // a double tap buys one
    EXPECT_TRUE(until([] { return model<FairyModel>()->getTmpBagCount() == 1; }, 5));
    EXPECT_EQ(model<FairyModel>()->callData()->chips, 70);
    wait(1);

    restart();
    enter();
    const HeroVo& again = *model<HeroModel>()->getMainHeroVo();
    EXPECT_EQ(here(again.heroFairyInfo), "1:311002+20 2:311101+10 ");
    EXPECT_EQ(here(model<FairyModel>()->tmpBagData()), "1:313001+30 ");
}

}   // namespace zenka
