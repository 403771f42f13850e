// The star altar: what its steps add up to, and how it rises.
#include "game/common/initevent.h"
#include "game/common/totemdataevent.h"
#include "game/companions/totemmodel.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Altar : public Account {
protected:
    Altar() {
        add([&] {
            store->totemInfoDic = {};
            fill(store->totemInfoDic, &TotemInfo::starupgrade_id,
                 "starupgrade_id,star_number,star_level,upgrade_value,is_level,star_stone,strength,life\n"
                 "1,1,1,0,0,0,0,0\n2,1,1,1,0,3,5,0\n3,1,1,2,1,3,-9,40\n4,1,2,1,2,3,6,0\n5,2,1,0,0,0,1,0\n6,2,1,1,2,50,"
                 "0,0\n");
        });
        written(store->heroInfoDic[1101]).star_number = 2;
        root->map<TotemModel>();
        model = root->get<TotemModel>();
        const EventName<>* const all[] = {&TotemDataEvent::allDataUpdate, &InitEvent::INIT_USER_LOGIN_COMPLETE,
                                          &TotemDataEvent::checkTotemCanClick, &TotemDataEvent::totemGradeUp};
        for (const auto* name : all) ear->hear(root->everywhere, *name, name->text);
        ear->hear(root->everywhere, TotemDataEvent::totemLvUp, "up");
        ear->hear(root->everywhere, TotemDataEvent::severReturn, "refused");
        ear->hear(root->here, TotemDataEvent::totemCanClick, "state");
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }
    void view(const char* reply) {
        model->getDataFromSever();
        server->reply(RemoteList::TOTEM_VIEW, reply);
    }
    std::string heard() { return std::exchange(ear->heard, {}); }

    TotemModel* model;
    Ref<Ear> ear = make<Ear>();
};

TEST_F(Altar, TheStartGoesOnWithTheViewAndTheHeroesAreStronger) {
    view(R"({"f": 1})");
    EXPECT_EQ(heard(), "");
    const int strength = heroes->getMainHeroVo()->strength();
    view(R"({"star_lists": {"1": 3, "2": 5}})");
    EXPECT_EQ(heard(), "alldataUpdate INIT_USER_LOGIN_COMPLETE checkTotemCanClick");
    EXPECT_EQ(heroes->getMainHeroVo()->strength(), strength + 5) << "what would weaken does not count";
    EXPECT_EQ(model->getTotemVoAttribute(1001, "life"), 40);
    EXPECT_EQ(model->getTotemVoAttribute(1101, "strength"), 0) << "the second altar counts once it has risen";
}

TEST_F(Altar, AStepCostsItsStonesUnlessTheServerRefuses) {
    view(R"({"star_lists": {"1": 2, "2": 5}})");
    bag->autoInsert(readJson(R"([{"userPackageId": 80, "itemId": "1120055", "itemType": 4, "itemCount": 10}])"));
    heard();

    const TotemVo& shield = *model->totemObj().at(1);
    const TotemInfo* const next = model->getNearTotemInfo(shield.id);
    model->sendStarUpgrade(shield, next->star_stone);
    EXPECT_EQ(server->sent["star_number"], 1);
    server->reply(RemoteList::TOTEM_UP, R"({"f": 1097})");
    EXPECT_EQ(heard(), "refused");
    EXPECT_EQ(count("1120055"), 10);

    model->sendStarUpgrade(shield, next->star_stone);
    server->reply(RemoteList::TOTEM_UP, R"({"starupgrade_id": 3})");
    EXPECT_EQ(heard(), "checkTotemCanClick up");
    EXPECT_EQ(count("1120055"), 7);
    EXPECT_EQ(model->reached(1), 3);

    const struct { int id, next; } steps[] = {{1, 2}, {2, 3}, {3, 4}, {4, 0}, {5, 6}, {6, 0}, {99, 0}};
    for (const auto& [id, following] : steps) {
        const TotemInfo* const step = model->getNearTotemInfo(id);
        EXPECT_EQ(step ? step->starupgrade_id : 0, following) << id;
    }
}

TEST_F(Altar, APointThatCanBeLitGoesBeforeANewGrade) {
    root->command<TotemCheckCanClick>(root->everywhere, TotemDataEvent::checkTotemCanClick);
    view(R"({"star_lists": {"1": 3, "2": 5}})");
    EXPECT_EQ(model->canClick, CheckModel::NOT_YET);
    const auto stones = [&](int count) {
        bag->autoInsert(readJson(R"([{"userPackageId": 80, "itemId": "1120055", "itemType": 4, "itemCount": )" +
                                 std::to_string(count) + "}]"));
        root->everywhere->raise(TotemDataEvent::checkTotemCanClick);
    };
    stones(3);
    EXPECT_EQ(model->canClick, CheckModel::GRADE);
    heard();
    stones(1);
    EXPECT_EQ(heard().find("state"), std::string::npos) << "nothing has changed";
    stones(50);
    EXPECT_EQ(model->canClick, CheckModel::POINT);
}

}   // namespace
}   // namespace zenka
