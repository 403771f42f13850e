// The tutorial: which row runs when, what the server keeps of it, and the making of a character.
#include "game/common/guiderevent.h"
#include "game/common/stagemessageevent.h"
#include "game/player/guidermodel.h"
#include "game/player/guiderstatus.h"
#include "game/tables/guide.h"
#include "tests/game/player/account.h"

namespace zenka {

namespace {

// Runs the tutorial on rows that each test writes itself and turns its events into words. The
// flag, the finished steps and the switch are static in GuiderModel, so a test has to set those it
// relies on.
class Guide : public Account {
protected:
    Guide() {
        root->map<GuiderModel>();
        guide = root->get<GuiderModel>();
        // The ear is a member with an initialiser, so it exists before this body runs, although it
        // is declared further down.
        for (const auto& [name, word] : HEARD) ear->hear(root->everywhere, *name, word);
        GuiderModel::ifRunGuider = true;
    }
    void TearDown() override {
        // As a member the ear would live until the destructor, which runs after TearDown. It is
        // let go here, before the base class cleans up.
        ear = nullptr;
        Account::TearDown();
    }
    // Columns: flag, step, code, parameters, name
    void rows(std::initializer_list<std::array<std::string_view, 5>> rows) {
        add([&] {
            for (const auto& [flag, step, code, parameters, name] : rows) {
                const auto row = make<GuiderInfo>();
                // Missing parameters become an empty object, so as_param is JSON in each row.
                row->importObj({{"flag", flag},
                                {"step", step},
                                {"guider_name", name},
                                {"as_code", code},
                                {"as_param", parameters.empty() ? "{}" : parameters}});
                store->guiderListInfoDic.put(flag, row);
            }
        });
    }
    // Hands over the words and forgets them, so each expectation covers only what happened since
    // the one before.
    std::string heard() { return std::exchange(ear->heard, ""); }
    // nextFlag only moves to the next row; checkGuiderPoint is what runs it. The order matters, or
    // the old row would run again.
    void next() { GuiderModel::nextFlag(), guide->checkGuiderPoint(); }

    static constexpr std::pair<const EventName<Value>*, const char*> HEARD[] = {
        {&GuiderEvent::ADD_MOVIE, "movie"},
        {&GuiderEvent::ADD_DIALOG, "dialog"},
        {&GuiderEvent::SHOW_HERO_SELECTING, "create"},
        {&GuiderEvent::STARTUP_HUALIZHANDOU, "battle"},
        {&GuiderEvent::CHECK_FUNCTION_OPEN, "check"},
        {&GuiderEvent::OPEN_NEW_FUNCTION, "open"},
        {&GuiderEvent::SELECTHEROSUCCED, "created"},
        {&GuiderEvent::ERROR, "refused"}};
    Ref<Ear> ear = make<Ear>();
    GuiderModel* guide;
};

}   // namespace

TEST_F(Guide, ANewPlayerIsLedFromTheCharacterThroughTheOpeningBattleToTheTown) {
    // The flag gives the order of the rows and the step is what the server keeps. Rows 2 to 4
    // share step 2, which is saved only when row 4 is reached. Row 200 lies off this path and must
    // not be run.
    rows({{"1", "1", "heroSelecting"},
          {"2", "2", "addMovie"},
          {"3", "2", "enterGame"},
          {"4", "2", "save"},
          {"5", "3", "addDialog"},
          {"6", "3", "save"},
          {"7", "4", "save"},
          {"8", "5", "stop"},
          {"200", "90", "open", "", "medals"}});
    // The login has brought heroes; without them the player counts as new and has yet to make a
    // character.
    heroes->updateHeroData(Value::List());
    guide->startGuider(check);
    EXPECT_EQ(heard(), "create");
    guide->heroSelecting(GuiderModel::GENERAL_NAN_1, "阿檐", {});
    // The agreement runs the next row before the character is announced, hence "movie" ahead of
    // "created".
    server->reply(RemoteList::SAVE_GUIDER_FLAG, R"({"returnValue": {}})");
    EXPECT_EQ(heard(), "movie created");
    // This runs row 3, the battle. The flag then moves on to the save of row 4, but the check that
    // follows sends nothing until the battle has been left.
    next();
    GuiderModel::nextFlag();
    guide->checkGuiderPoint();   // as the town does when it stands
    EXPECT_EQ(heard(), "battle") << "nothing shows over the opening battle";

    guide->activation(GuiderStatus::LEAVE_BATTLE);
    guide->checkGuiderPoint();
    EXPECT_EQ(server->sent["step"], 2);
    // An accepted save moves to the next row and runs it at once. So the answer for row 4 brings
    // the dialog, and the one for row 6 already sends the save of row 7.
    server->reply(RemoteList::SAVE_GUIDER_FLAG, "{}");
    EXPECT_EQ(heard(), "dialog");
    next();
    server->reply(RemoteList::SAVE_GUIDER_FLAG, "{}");
    EXPECT_EQ(server->sent["step"], 4) << "a save straight after another one is sent, too";
    server->reply(RemoteList::SAVE_GUIDER_FLAG, "{}");
    EXPECT_EQ(GuiderModel::getCurrentGuiderCode(), GuiderModel::PAUSE_GUIDER_CODE);
    EXPECT_EQ(heard(), "");
}

TEST_F(Guide, AStartContinuesWithTheFirstUnfinishedStepOfTheMainLine) {
    rows({{"1", "1", "addMovie"},
          {"2", "2", "addMovie"},
          {"3", "2", "stop"},
          {"4", "7", "open", "", "medals"},
          {"5", "3", "addDialog"},
          {"6", "4", "addMovie", "", "一"}});
    // The finished steps may stand in any order. After 1 and 2 comes row 5: row 4 is passed over
    // although its step 7 is in none of the lists. Row 6 has a name too and still runs, so a name
    // alone takes no row off the main line. When 1 to 4 are done, the flag rests on row 6 and
    // nothing runs.
    const struct {
        const char *finished, *runs;
        int flag;
    } cases[] = {{"", "movie", 1}, {"1", "movie", 2}, {"1,2", "dialog", 5}, {"3,1,2", "movie", 6}, {"1,2,3,4", "", 6}};
    for (const auto& [finished, runs, flag] : cases) {
        GuiderModel::setStepFinishArr(finished);
        guide->startGuider();
        EXPECT_EQ(heard(), runs) << finished;
        EXPECT_EQ(GuiderModel::flag(), flag) << finished;
    }
    GuiderModel::nextFlag();
    EXPECT_EQ(GuiderModel::flag(), 6) << "there is no row behind the last one";
    GuiderModel::setStep(2);
    EXPECT_EQ(GuiderModel::flag(), 6) << "nobody does a finished step again";
}

TEST_F(Guide, ARefusedSaveIsToldAndSentAgainAndALateOneMovesNobody) {
    rows({{"1", "1", "save"}, {"2", "2", "stop"}, {"3", "3", "addDialog"}});
    ear->hear(root->everywhere, StageMessageEvent::SEND_MESSAGE, "told");
    guide->startGuider();
    // The refusal leaves the flag where it was, so the next check sends the same save again.
    server->reply(RemoteList::SAVE_GUIDER_FLAG, R"({"f": -1})");
    EXPECT_EQ(heard(), "told");
    EXPECT_EQ(GuiderModel::flag(), 1);

    guide->checkGuiderPoint();
    GuiderModel::setFlag(3);   // a feature has opened its own guide meanwhile
    // The answer belongs to step 1, which is marked as finished. The flag is no longer on that
    // row, so it stays at 3, and the dialog there is not started by this answer.
    server->reply(RemoteList::SAVE_GUIDER_FLAG, "{}");
    EXPECT_EQ(GuiderModel::flag(), 3);
    EXPECT_TRUE(GuiderModel::isFinished(1));
    EXPECT_EQ(heard(), "");
}

TEST_F(Guide, ANewCharacterBearsThePlayersNameAndLeadsTheLineUp) {
    rows({{"1", "1", "heroSelecting"}, {"2", "2", "addMovie"}});
    heroes->updateHeroData(Value::List());
    guide->startGuider();
    heard();
    guide->heroSelecting(GuiderModel::GENERAL_NAN_1, "大墨", {});
    server->reply(RemoteList::SAVE_GUIDER_FLAG, R"({"f": "2010"})");
    // The refusal gets an event of its own and the flag stays on row 1, so the player can choose
    // another name.
    EXPECT_EQ(heard(), "refused");
    EXPECT_EQ(GuiderModel::flag(), 1);

    guide->heroSelecting(GuiderModel::GENERAL_NAN_1, "阿满", ear->call("done"));
    expectedTrace = {"a new player's line-up has a place that fits no hero"};
    // Each entry reads place, hero: 9 stands first and 8 second, although 8 is delivered first.
    // The last entry has a place but no hero; it is traced and skipped, and the rest holds.
    server->reply(RemoteList::SAVE_GUIDER_FLAG, R"({"userAvatarImageUrl": "1001", "returnValue": {
        "addHeroList": [{"heroId": "1101", "userHeroId": 8}, {"heroId": "1001", "userHeroId": 9}],
        "embattlePs": "1,9;2,8;3;"}})");
    // The next row runs first, then the caller's callback, then the event.
    EXPECT_EQ(heard(), "movie done created") << "a faulty place in the line-up loses nobody the character";
    EXPECT_EQ(user->userVo()->userName, "阿满");
    EXPECT_EQ(user->userVo()->sexHero, 1);
    // The leader is the one who takes the player's name, and that is whoever has place 1.
    EXPECT_EQ(heroes->getMainHeroVo()->hero_name(), "阿满");
    EXPECT_EQ(heroes->getMainHeroVo()->fieldNum, 1);
    EXPECT_EQ(heroes->getHeroByUserHeroId(8)->fieldNum, 2);
}

TEST_F(Guide, EquipmentCanBeSoldOnceThePlayerHasLearnedToWearIt) {
    rows({{"1", "1", "stop"}, {"2", "2", "openTakeEquip"}});
    // Selling depends on the step of the row whose code is openTakeEquip, here 2, and not on how
    // far the flag has come.
    const struct {
        const char* finished;
        bool sells;
    } cases[] = {{"1", false}, {"1,2", true}};
    for (const auto& [finished, sells] : cases) {
        GuiderModel::setStepFinishArr(finished);
        EXPECT_EQ(check->checkItemCanSell(*bag->getBagItemVo("32")), sells) << finished;
    }
}

TEST_F(Guide, ItsNamedPlacesCanBeReached) {
    rows({{"1", "1", "setValue", R"({"key": "colour", "value": "red"})"},
          {"2", "2", "addDialog"},
          {"7", "6", "checkOpen", R"({"functionId": "5000"})", "medals"},
          {"8", "7", "stop", "", "souls"}});
    // Task "0" means that no task opens function 5000, so level 9 decides, and the player has not
    // reached it.
    add([&] {
        const auto closed = make<OpenListInfo>();
        closed->importData({{"id", "5000"}, {"taskId", "0"}, {"levelId", 9}});
        store->openListInfoDic.put("5000", closed);
    });
    GuiderModel::setStepFinishArr("1");
    guide->startGuider(check);
    // Step 1 is already finished, yet the value that its row sets has to be there after the start.
    EXPECT_EQ(guide->getKey("colour"), "red");
    // The names are tried in turn: "nobody" has no row, "medals" is held back by its closed
    // function, and "souls" is the first that can be entered.
    EXPECT_EQ(guide->jumpStepByGuiderName({"nobody", "medals", "souls"}), "souls");
    EXPECT_EQ(GuiderModel::flag(), 8);
    heard();
    // Sending the event goes to the dialog row, whose flag and step are both 2. Once the event is
    // removed, sending it does nothing.
    guide->addEvent("talk", 2);
    guide->sendEvent("talk");
    EXPECT_EQ(heard(), "dialog");
    guide->removeEvent("talk");
    guide->sendEvent("talk");
    EXPECT_EQ(heard(), "");
}

}   // namespace zenka
