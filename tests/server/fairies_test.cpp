// What the spirits' server allows, and what two of them become.
#include "game/companions/fairymodel.h"
#include "runtime/files/json.h"
#include "server/refusal.h"
#include "tests/server/playing.h"

namespace zenka {

namespace {

class Fairies : public Playing {
protected:
    static Value spirit(int cell, int id, int exp) {
        return {{"id", cell}, {"fairyId", std::to_string(id)}, {"fairyExp", exp}};
    }
    void depots(const Value::List& temporary, const Value::List& kept = {}) {
        local->player([&](Player& player) {
            player.part("fairies").set("temp", temporary), player.part("fairies").set("save", kept);
        });
    }
    Value ask(std::string_view command, const Value& params) {
        params.set("userId", user->userVo()->userId);
        return call(command, params);
    }
};

}   // namespace

TEST_F(Fairies, TheStrongerOneTakesInTheOtherAndRisesAsFarAsThatLeads) {
    const struct {
        const char* what;
        Value one, other;
        int id, exp;   // of whom they become
    } cases[] = {{"alike", spirit(1, 311001, 10), spirit(2, 311001, 10), 311002, 20},
                 {"a rarer one needs more", spirit(1, 311001, 10), spirit(2, 312101, 20), 312101, 30},
                 {"several levels at once", spirit(1, 311001, 10), spirit(2, 311007, 300), 311008, 310},
                 {"nobody goes beyond the last", spirit(1, 311011, 600), spirit(2, 311010, 500), 311012, 670}};
    for (const auto& [what, one, other, id, exp] : cases) {
        depots({one, other});
        const Value became =
            ask(RemoteList::FAIRY_FOR_TMP, {{"type", 1}, {"currentId", 1}, {"targetId", 2}})["fairyInfo"];
        EXPECT_EQ(writeJson(became), writeJson(Value{{"id", 2}, {"fairyId", std::to_string(id)}, {"fairyExp", exp}}))
            << what;
    }
    depots({spirit(1, 311001, 10), spirit(2, 311012, 670)});
    EXPECT_EQ(ask(RemoteList::FAIRY_FOR_TMP, {{"type", 1}, {"currentId", 1}, {"targetId", 2}})["f"],
              int{server::FAIRY_FULL});
}

TEST_F(Fairies, WhoTakesInAllOthersBeginsWithTheLeast) {
    depots({spirit(1, 315012, 3345), spirit(2, 315101, 50), spirit(3, 311001, 10)});   // the first one is full at 3350
    const Value left = ask(RemoteList::DEVOUR_FAIRY_ALL, Value::Map())["fairyInfo"];
    ASSERT_EQ(left.list().size(), 2u);
    EXPECT_EQ(left.list()[0]["fairyId"], 315101) << "the other golden one isn't needed";
}

TEST_F(Fairies, NothingIsHadThatTheWindowDoesNotOffer) {
    const int hero = heroes->getMainHeroVo()->userHeroId;
    depots({}, {spirit(1, 311001, 10), spirit(2, 311101, 10)});
    const struct {
        const char* what;
        std::string_view command;
        Value asked;
        int refusal;
    } cases[] = {
        {"a better call than is open",
         RemoteList::CALL_FAIRY,
         {{"callId", 5}, {"isProps", false}},
         server::CONDITION_NOT_MET},
        {"the bell without its grade", RemoteList::CALL_FAIRY, {{"callId", 6}, {"isProps", true}}, server::VIP_TOO_LOW},
        {"more than the chips buy", RemoteList::EXCHANGE_FAIRY, {{"fairyId", 313001}}, server::TOO_FEW_ITEMS},
        {"one that nobody sells", RemoteList::EXCHANGE_FAIRY, {{"fairyId", 311001}}, server::GONE},
        {"devouring with nobody there", RemoteList::DEVOUR_FAIRY_ALL, Value::Map(), server::CONDITION_NOT_MET},
        {"a guard in an attacker's place",
         RemoteList::FAIRY_FOR_SLOT,
         {{"type", 2}, {"currentId", 2}, {"targetId", 1}, {"userHeroId", hero}},
         server::FAIRY_OTHER_KIND},
        {"a place that the hero is too young for",
         RemoteList::FAIRY_FOR_SLOT,
         {{"type", 2}, {"currentId", 1}, {"targetId", 7}, {"userHeroId", hero}},
         server::LEVEL_TOO_LOW},
        {"a cell that isn't there",
         RemoteList::FAIRY_FOR_PMT,
         {{"type", 2}, {"currentId", 1}, {"targetId", 10}},
         server::GONE},
    };
    for (const auto& [what, command, asked, refusal] : cases) EXPECT_EQ(ask(command, asked)["f"], refusal) << what;
}

// Moves don't wait for each other, and what two meet in one cell become, nobody takes apart.
TEST_F(Fairies, TwoWhoAreMovedAtOnceDoNotMergeUnasked) {
    depots({spirit(1, 315001, 50), spirit(2, 315101, 50), spirit(3, 311001, 10)});
    root->map<FairyModel>();
    auto* const model = root->get<FairyModel>();
    model->viewFairy({});
    answered();
    for (const int cell : {1, 2}) model->fairyForPmt(FairyModel::TEMPORARY, cell, model->findEmptyIndexForPmt());
    model->fairyForPmt(FairyModel::TEMPORARY, 3, 1);   // dragged to a cell that still looks empty
    EXPECT_EQ(answered(), "");
    const auto idIn = [](const Ref<FairyInfoVo>& cell) { return cell ? cell->fairyInfo->fairy_id : ""; };
    EXPECT_EQ(idIn(model->pmtBagData()[0]), "315001");
    EXPECT_EQ(idIn(model->pmtBagData()[1]), "315101");
    EXPECT_EQ(idIn(model->tmpBagData()[2]), "311001");
    model->fairyForPmt(FairyModel::TEMPORARY, 3, 1);   // who has seen them there means it
    answered();
    EXPECT_EQ(model->getTmpBagCount(), 0);
}

TEST_F(Fairies, WhoHasJustPaidForTheBestCallHasItToday) {
    root->map<FairyModel>();
    auto* const model = root->get<FairyModel>();
    model->viewFairy({});
    answered();
    ASSERT_EQ(model->callData()->leftPropsTimes, 0);
    local->player([](Player& player) { player.info().set("vipName", "VIP4"); });
    user->updateVip(4);
    answered();
    EXPECT_EQ(model->callData()->leftPropsTimes, 1);
}

}   // namespace zenka
