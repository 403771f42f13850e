// A stage from the town to its end: the battle's own session talks to the local server, over a field where nobody stands.
#include "game/battle/core/battleherodata.h"
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/field.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/wiring.h"
#include "game/battle/core/zenkabattle.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/common/wiringhelper.h"
#include "game/player/usermodel.h"
#include "game/shell/zenkamainmediator.h"
#include "tests/journeys/game/package.h"

namespace zenka::battle {

namespace {

class EmptyField : public BaseModel, public IGameMap, public IWaves, public ITowers {
public:
    EmptyField() { now = this; }
    static inline EmptyField* now = nullptr;
    std::map<int, Ref<BattleHeroDataVo>> towers;

private:
    void enterToMap(int) override {}
    void creatWaveByLevelIdAndWaveIdCopy(int, int) override {}
    void creatWaveByLevelIdAndWaveId(int, int) override {}
    void startWave() override {}
    void stopWave() override {}
    std::vector<int> buildPoints() const override { return {1, 2, 3}; }
    bool hasBuildPoint(int point) const override { return point <= 3; }
    void openBuildPoint(int) override {}
    BattleHeroDataVo* heroOn(int point) const override {
        const auto found = towers.find(point);
        return found == towers.end() ? nullptr : found->second.get();
    }
    void creatTower(int point, int, BattleHeroDataVo* hero, int) override { (towers[point] = hero)->setIsUsed(true); }
    void sellTower(int point) override { towers[point]->setIsUsed(false), towers.erase(point); }
    void setLeftTime(int, int) override {}
    void removeAllState() override {}
    void reset() override { towers.clear(), now = nullptr; }
};

void joinEmptyField(Wiring& battle) {
    battle.model<EmptyField>(Turn::GameMapModel);
    battle.answers<IGameMap, EmptyField>();
    battle.answers<IWaves, EmptyField>();
    battle.answers<ITowers, EmptyField>();
}

class Fight : public PackageJourney {
protected:
    Fight() {
        ZenkaBattle::joins = {joinCore, joinEmptyField};
        ZenkaMainMediator::makeBattle = [] { return Ref<Display>(make<ZenkaBattle>()); };
    }
    ~Fight() override {
        ZenkaBattle::joins = joins_;
        ZenkaMainMediator::makeBattle = makeBattle_;
    }

    void enterStage() {
        tap("zhandouButton");
        ASSERT_TRUE(until(
            [this] { return session() && session()->userDataVo() && session()->userDataVo()->lastWaveId > 0; }, 30));
        wait(4);   // its towers have come
    }
    UserDataModel* session() const { return EmptyField::now ? ofBattle<UserDataModel>() : nullptr; }
    void winWave() {
        everywhere()->raise(BattleMainUIEvent::BEGINBATTLE);
        session()->finishWave();
        wait(1);
    }
    static Object* everywhere() { return WiringHelper::getInstance()->getMediatorMap()->everywhere; }

private:
    const decltype(ZenkaBattle::joins) joins_ = ZenkaBattle::joins;
    const ZenkaMainMediator::MakeBattle makeBattle_ = ZenkaMainMediator::makeBattle;
};

}   // namespace

TEST_F(Fight, AStageIsWonWaveByWaveWithARestBetween) {
    comeHome();
    tap("CSM"), tap("mapBut3"), tap("point_3_4");
    enterStage();
    const UserVo& user = *model<UserModel>()->userVo();
    const double gold = user.userMenoy;
    const int stamina = user.physicalValue;
    EXPECT_EQ(session()->userDataVo()->waveId(), 1);
    session()->oneKeyAddAllTower();
    wait(0.5);
    EXPECT_EQ(EmptyField::now->towers.size(), 3u);
    winWave();
    EXPECT_EQ(user.userMenoy, gold + (500 + 50 * 51) / 3);
    EXPECT_EQ(user.physicalValue, stamina - 5);

    everywhere()->raise(UserMEvent::ExitBattleByError);   // he leaves, and comes back for the rest
    tap("point_3_4");
    enterStage();
    EXPECT_EQ(session()->userDataVo()->waveId(), 2);
    EXPECT_EQ(EmptyField::now->towers.size(), 3u) << "they stand where they stood";
    winWave();
    winWave();
    EXPECT_TRUE(session()->outSign()) << "the last one";
    EXPECT_EQ(model<HuntingGroundModel>()->userWave(), 51);

    everywhere()->raise(UserMEvent::ExitBattleByError);
    ASSERT_TRUE(reach("point_3_4"));
    restart();
    comeHome();
    EXPECT_EQ(model<HuntingGroundModel>()->userWave(), 51);
    EXPECT_EQ(model<UserModel>()->userVo()->userMenoy, gold + 3 * ((500 + 50 * 51) / 3));
}

// The server has paid, and says so once more when the player presses "again".
TEST_F(Fight, AWonWaveWhoseAnswerIsLostIsWonOnce) {
    comeHome();
    tap("CSM"), tap("mapBut3"), tap("point_3_4");
    enterStage();
    const UserVo& user = *model<UserModel>()->userVo();
    const double gold = user.userMenoy;
    const int stamina = user.physicalValue;
    server->trouble("battle!endBattle", server::Trouble::BREAK_OFF);
    winWave();
    EXPECT_EQ(session()->phase(), Phase::WAITING);
    EXPECT_EQ(user.userMenoy, gold);
    tap("btnOk");
    ASSERT_TRUE(until([this] { return session()->phase() == Phase::BUILDING; }, 10));
    EXPECT_EQ(user.userMenoy, gold + (500 + 50 * 51) / 3);
    EXPECT_EQ(user.physicalValue, stamina - 5);
    EXPECT_EQ(session()->userDataVo()->waveId(), 2);
}

}   // namespace zenka::battle
