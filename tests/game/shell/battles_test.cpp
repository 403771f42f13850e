// How the shell hosts a battle, whatever battle it is: here it is a skirmish without monsters.
#include "game/common/battletomoduleevent.h"
#include "game/common/huntinggroundevent.h"
#include "game/player/battledatavo.h"
#include "game/player/guidermodel.h"
#include "game/shell/zenkamainmediator.h"
#include "game/ui/featurewindows.h"
#include "tests/game/shell/shell.h"

namespace zenka {

class WorldMapViewNew;

namespace {

// Keeps the rules of a battle's module: builds itself with the root's models, reports its field a frame later, and starts
// when it is told what the battle is about.
template <class Events> class Skirmish : public ModuleEntry {
public:
    Skirmish() { running = this; }
    static inline Skirmish* running = nullptr;
    static inline std::string heard;

    void build(Context& root) override {
        module = make<Context>(this, &root);
        listen(module->everywhere, Events::ENTER, &Skirmish::enter);
        listen(stage()->clock, Clock::FRAME, &Skirmish::report, {.once = true});
    }
    void exit() { raise(Events::LEFT); }

private:
    void report() { raise(Events::CREATED); }
    void enter() {
        heard += "entered ";
        module->everywhere->raise(Events::LOADED);
    }
    void onDispose() override {
        ModuleEntry::onDispose();
        running = nullptr;
    }
};

struct Battle {
    static constexpr auto& ENTER = BattleToModuleEvent::ENTERTOBATTLEFIELD;
    static constexpr auto& CREATED = BattleToModuleEvent::BATTLEFIELDCREATOVER;
    static constexpr auto& LEFT = BattleToModuleEvent::OUTFROMBATTLEFIELD;
    static constexpr auto& LOADED = HuntingGroundEvent::RESOURCE_LOADED_BATTLE;
};
struct Replay {
    static constexpr auto& ENTER = BattlePVPToModuleEvent::ENTERTOBATTLEPVPFIELD;
    static constexpr auto& CREATED = BattlePVPToModuleEvent::BATTLEPVPFIELDCREATOVER;
    static constexpr auto& LEFT = BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD;
    static constexpr auto& LOADED = HuntingGroundEvent::RESOURCE_LOADED_BATTLE_PVP;
};

class Battles : public Shell {
protected:
    void SetUp() override {
        ZenkaMainMediator::makeBattle = [] { return Ref<Display>(make<Skirmish<Battle>>()); };
        ZenkaMainMediator::makeReplay = [] { return Ref<Display>(make<Skirmish<Replay>>()); };
        start(R"({"s": "0", "UserInfo": {"userId": 7, "expLevel": 1, "guideStep": ""}})");
        FeatureWindows::getInstance()->add<WorldMapViewNew>(
            [this](const Value::List& params) { map += "map " + params[0].asText(); });
        ear->heard.clear();
        ear->hear(context->everywhere, HuntingGroundEvent::HUNTING_BACK_TO_WORLDMAP, "back");
        ear->hear(context->everywhere, HuntingGroundEvent::END_BATTLE_PVP, "replayed");
    }
    void TearDown() override {
        ZenkaMainMediator::makeBattle = ZenkaMainMediator::makeReplay = nullptr;
        ZenkaConfig::getInstance()->returnToMapID = -1;
        Shell::TearDown();
    }

    void fight() {
        context->everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *make<BattleDataVo>());
        ASSERT_TRUE(until([this] { return !barsShown(); }));
    }
    bool barsShown() const { return SYS::apps->LAYER_OPRATE->visible(); }

    std::string map;
};

}   // namespace

TEST_F(Battles, ABattleCoversTheTownUntilThePlayerLeaves) {
    fight();
    auto* const battle = Skirmish<Battle>::running;
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->parent(), SYS::apps->LAYER_POP);
    EXPECT_TRUE(SYS::apps->LAYER_MAIN->visible());

    // A second one is not let in.
    context->everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *make<BattleDataVo>());
    EXPECT_EQ(Skirmish<Battle>::running, battle);
    EXPECT_EQ(std::exchange(trace, {}).size(), 1);

    battle->exit();
    EXPECT_FALSE(Skirmish<Battle>::running);
    EXPECT_TRUE(barsShown());
    EXPECT_EQ(ear->heard, "back");
    fight();
    Skirmish<Battle>::running->exit();
    EXPECT_EQ(ear->heard, "back back");
}

TEST_F(Battles, TheMapOpensAgainWhereThePlayerCameFrom) {
    const struct {
        int region, guideRow;
        bool toTown;
        const char* opens;
        bool toTownAfterwards;
    } cases[] = {{3, 30, false, "map 3", false}, {-1, 30, false, "", false}, {-1, 30, true, "", true},
                 {3, 30, true, "", false},       {3, 20, true, "", true},    {3, 102, false, "", false}};
    for (const auto& [region, guideRow, toTown, opens, toTownAfterwards] : cases) {
        SCOPED_TRACE(testing::Message() << region << " at row " << guideRow << (toTown ? " to the town" : ""));
        map.clear();
        fight();
        ZenkaConfig::getInstance()->returnToMapID = region;
        GuiderModel::setFlag(guideRow);
        GuiderModel::backToDesktop = toTown;
        Skirmish<Battle>::running->exit();
        EXPECT_EQ(map, opens);
        EXPECT_EQ(GuiderModel::backToDesktop, toTownAfterwards);
    }
    GuiderModel::backToDesktop = false;
}

TEST_F(Battles, AReplayLiesAboveEverythingAndLeadsBackToItsWindow) {
    ZenkaConfig::getInstance()->returnToMapID = 3;
    context->everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE_PVP, Value{{"win", 1}});
    ASSERT_TRUE(until([this] { return !barsShown(); }));
    EXPECT_EQ(SYS::apps->children().back(), Skirmish<Replay>::running);
    Skirmish<Replay>::running->exit();
    EXPECT_EQ(ear->heard, "replayed");
    EXPECT_EQ(map, "");
    EXPECT_TRUE(barsShown());
}

}   // namespace zenka
