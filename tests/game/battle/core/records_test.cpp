#include "game/battle/frame/basestaling.h"
#include "tests/game/battle/core/battlefield.h"

namespace zenka::battle {

namespace {

struct Rock : BaseVo {
    std::string colour = "grey";
};

template <int> struct Quarry : BaseModel {   // several kinds of the same
    static inline std::string heard;
    void registerVo(BaseVo& vo) override {
        heard += "new" + std::to_string(vo.voId()) + (dynamic_cast<Rock*>(&vo) ? " " : "? ");
    }
    void reset() override { heard += "reset "; }
};

// Takes another one with it.
struct Avalanche : Object {
    Ref<Rock> next;
    void start(BaseVo* first, Rock* then) {
        next = then;
        listen(first, BaseEvent::VOISRELEASE, &Avalanche::go);
    }
    void go() { next->dispose(); }
};

struct RockView : BaseStalingVoView {
    int drawn = 0;
    void setRock(Rock* rock) { setVo(rock); }
    void updateView() override { ++drawn; }
    void ask() { sendRender(); }
};
struct RockMediator : BaseStalingMediator<RockView> {};

class Records : public Battlefield {
protected:
    Records() { root->mediate<RockMediator>(); }
    void TearDown() override {
        ear = nullptr;
        Battlefield::TearDown();
    }
    Ref<Ear> ear = make<Ear>();
};

}   // namespace

TEST_F(Records, EveryModelIsShownWhatIsMadeAfterIt) {
    const auto early = make<Rock>();
    join<Quarry<1>>();
    const auto late = make<Rock>();
    EXPECT_EQ(late->voId(), 2);
    late->dispose();
    EXPECT_EQ(make<Rock>()->voId(), 3);
    LogicManager::close();
    EXPECT_EQ((std::exchange(Quarry<1>::heard, {})), "new2 new3 reset ");

    LogicManager::open();
    EXPECT_EQ(make<Rock>()->voId(), 1);
}

TEST_F(Records, ARecordSaysOnceThatItEndsAndIsStillThereMeanwhile) {
    struct Witness : Object {
        void watch(BaseVo* vo) { listen(vo, BaseEvent::VOISRELEASE, &Witness::see); }
        void see(const Event& event) {
            auto& vo = static_cast<BaseVo&>(event.source);
            ++seen;
            known = !vo.disposed() && LogicManager::getInstance()->getVoById(vo.voId()) == &vo;
            vo.dispose();
        }
        int seen = 0;
        bool known = false;
    };
    const auto rock = make<Rock>();
    const auto witness = make<Witness>();
    witness->watch(rock);
    rock->dispose();
    rock->dispose();
    EXPECT_EQ(witness->seen, 1);
    EXPECT_TRUE(witness->known);
    EXPECT_EQ(LogicManager::getInstance()->getVoById(rock->voId()), nullptr);
}

TEST_F(Records, TheEndOfABattleReachesAllOnce) {
    const auto avalanche = make<Avalanche>();
    const auto first = make<Rock>(), second = make<Rock>(), third = make<Rock>();
    avalanche->start(first, third);
    for (const auto& rock : {first, second, third})
        ear->hear(rock, BaseEvent::VOISRELEASE, rock == first ? "first" : rock == third ? "third" : "second");
    LogicManager::close();
    EXPECT_EQ(ear->heard, "third first second");
}

TEST_F(Records, ARecordThatOutlivesItsBattleLeavesTheNextOneAlone) {
    const Ref<Rock> old = make<Rock>();
    struct Keeper : Object {
        Ref<Rock> made;
        void wait(BaseVo* vo) { listen(vo, BaseEvent::VOISRELEASE, &Keeper::go); }
        void go() { made = make<Rock>(); }
    };
    const auto keeper = make<Keeper>();
    keeper->wait(old);
    LogicManager::close();   // number 2 is made while it closes
    LogicManager::open();
    const auto first = make<Rock>(), second = make<Rock>();
    keeper->made->dispose();
    EXPECT_EQ(LogicManager::getInstance()->getVoById(2), second);
}

TEST_F(Records, AViewIsDrawnOnceItHasItsRecordAndGoesWithIt) {
    for (const bool recordFirst : {true, false}) {
        const auto rock = make<Rock>();
        const auto view = make<RockView>();
        if (recordFirst) view->setRock(rock);
        stage->addChild(view);
        EXPECT_EQ(view->drawn, recordFirst ? 1 : 0);
        if (!recordFirst) view->setRock(rock);
        EXPECT_EQ(view->drawn, 1);
        rock->dispose();
        EXPECT_TRUE(view->disposed());
        EXPECT_EQ(view->parent(), nullptr);
        EXPECT_EQ(view->vo(), nullptr);
    }
}

TEST_F(Records, AskedSeveralTimesAViewIsDrawnOnceInTheNextFrame) {
    const auto view = make<RockView>();
    view->ask();
    stage->addChild(view);
    frames();
    EXPECT_EQ(view->drawn, 0);
    for (int i = 0; i < 3; ++i) view->ask();
    EXPECT_EQ(view->drawn, 0);
    frames(3);
    EXPECT_EQ(view->drawn, 1);
}

}   // namespace zenka::battle
