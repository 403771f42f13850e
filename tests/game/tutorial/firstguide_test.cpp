// What the guide's rows do: stories, features that open, and the way back from a battle. The rows are the game's own.
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/common/firstguiderevent.h"
#include "game/common/guiderevent.h"
#include "game/common/maingroundevent.h"
#include "game/common/taskevents.h"
#include "game/common/timemanager.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/plantmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tasks/taskmodel.h"
#include "game/tutorial/dragskillguide.h"
#include "game/tutorial/firstguidestartcommand.h"
#include "game/tutorial/gnewfuncopenedview.h"
#include "game/tutorial/gudialog.h"
#include "game/tutorial/wayfinger.h"
#include "game/ui/spokenline.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/tables.h"

namespace zenka {
namespace {

class NoServer : public Model, public IRemote {
public:
    void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
};

class FirstGuide : protected FullTables, public UiScene {
protected:
    FirstGuide() {
        cache("base_ui_gpu",
              {{"StoryTextBG", 960, 172}, {"OneFuncOpenIcon", 88, 88, 9}, {"NewFuncOpenName", 210, 52, 9}});
        cache("base_effect2_gpu", {{"OpenNewFunctionMC", 300, 300, 2}});
        cache("base_ui3_gpu", {{"NewFunctionOpenBG0000", 760, 210}});
        context->mapValue<Apps>(root->addChild(make<Apps>()));
        context->map<IRemote, NoServer>();
        context->map<UserModel>(), context->map<HeroModel>(), context->map<BackpackModel>(), context->map<CheckModel>();
        context->map<GuiderModel>(), context->map<TaskModel>(), context->map<HuntingPointModel>();
        context->map<TimeManager>(), context->map<ItemConusmerModel>(), context->map<HuntingGroundModel>();
        context->map<PlantModel>(), context->map<BugabooModel>(), context->map<WayFinger>();
        static constexpr EventName<> START{"start"};
        context->command<FirstGuideStartCommand>(context->here, START);
        context->here->raise(START);
        apps = context->get<Apps>();
        GuiderModel::setFlag(LAST_ROW - 1);
        ear->hear(context->here, GuiderEvent::DIALOG_COMPLETE, "told");
        ear->hear(context->everywhere, MainGroundEvent::MOVE_GROUND_POSITION, "scrolls");
        ear->hear(context->everywhere, MainGroundEvent::SHOW_FUNCTION_ICON_TO_BAR, "button");
    }
    void TearDown() override {
        do answers->deliver(0.01), turn();
        while (answers->awaited());
        std::erase_if(trace, [](const std::string& line) {
            return line.find("hero_mid_") != line.npos;
        });   // nobody has a face here
        context->dispose(), context = nullptr;
        ear = nullptr;
        UiScene::TearDown();
    }
    void tell(Value row) { context->everywhere->raise(GuiderEvent::ADD_DIALOG, std::move(row)); }
    GuDialog* story() const { return AddGuDialogCommand::PlayingGuDialog.get(); }
    GNewFuncOpenedView* banner() const { return AddOpenMovieCommand::openMovie.get(); }
    void tapAnywhere() { tap({480, 300}), wait(0.2); }

    static constexpr int LAST_ROW = 107;   // it waits for nothing
    Ref<Context> context = make<Context>(game.get());
    Ref<Ear> ear = make<Ear>();
    Apps* apps = nullptr;
};

}   // namespace

TEST_F(FirstGuide, NoLineOfAStoryTearsAWordApart) {
    for (const auto& [story, lines] : StaticInfoManager::getInstance()->dialogInfoDic)
        for (const auto& [step, line] : lines) {
            if (line->roleName.empty()) continue;   // the narrator's
            Label label("", {.size = 22});
            speak(&label, line->language, 446);
            const std::string text = label.text();
            EXPECT_EQ(label.lineCount(), 1u + static_cast<std::size_t>(std::ranges::count(text, '\n'))) << text;
            EXPECT_LE(label.lineCount(), 4u) << text;
        }
}

// The lines stand left and right by turns.
TEST_F(FirstGuide, NobodyJumpsToTheOtherSideBetweenTwoLines) {
    for (const auto& [story, lines] : StaticInfoManager::getInstance()->dialogInfoDic)
        for (std::string before; const auto& [step, line] : lines) {
            if (!line->roleName.empty()) EXPECT_NE(line->roleName, before) << line->language;
            before = line->roleName;
        }
}

TEST_F(FirstGuide, AStoryGoesOnWithEachTapAndThenLeadsTheGuideOn) {
    tell({{"dialogId", "104"}});
    ASSERT_TRUE(story());
    EXPECT_FALSE(apps->LAYER_GUIDER->visible());
    tell({{"dialogId", "18"}});   // a second one waits for nobody
    EXPECT_EQ(apps->LAYER_STORY->children().size(), 1u);

    press({480, 300});
    EXPECT_EQ(story()->stepId, 1) << "only a finger that is lifted turns the page";
    lift({480, 300});
    for (const int line : {2, 3, 4}) {
        ASSERT_TRUE(story());
        EXPECT_EQ(story()->stepId, line);
        tapAnywhere();
    }
    EXPECT_FALSE(story());
    EXPECT_EQ(ear->heard, "told");
    EXPECT_EQ(GuiderModel::flag(), LAST_ROW);
    EXPECT_TRUE(apps->LAYER_GUIDER->visible());

    GuiderModel::setFlag(1);
    tell({{"dialogId", "18"}, {"isRunGuider", false}, {"LAYER_GUIDER_VISIBLE", true}});
    EXPECT_TRUE(apps->LAYER_GUIDER->visible());
    tapAnywhere();
    EXPECT_EQ(GuiderModel::flag(), 1);
}

TEST_F(FirstGuide, ANewBuildingIsShownAndAnyOtherIconFliesToItsButton) {
    context->everywhere->raise(TaskEvent::FINISH_TASK_BUILD, "1005");   // the altar
    ASSERT_TRUE(banner());
    wait(1);
    context->everywhere->raise(TaskEvent::FINISH_TASK_BUILD, "1003");   // strengthening: one banner at a time
    EXPECT_EQ(apps->LAYER_GUIDER->children().size(), 1u);
    tapAnywhere();
    EXPECT_FALSE(banner());
    EXPECT_EQ(ear->heard, "button button scrolls");
    EXPECT_EQ(GuiderModel::flag(), LAST_ROW) << "each banner moves the guide on";

    context->everywhere->raise(TaskEvent::FINISH_TASK_BUILD, "1003");
    const std::size_t before = root->children().size();
    tapAnywhere();
    EXPECT_EQ(root->children().size(), before) << "no bar has the button";
}

TEST_F(FirstGuide, AHandCarriesTheSkillIntoItsSlotOverAndOver) {
    cache("ui_guide_gpu", {{"ClickTips", 146, 150, 8}, {"HandCursorDown", 146, 150, 4}, {"BattleTipMC", 120, 120, 4}});
    const auto guide = root->addChild(make<DragSkillGuide>());
    guide->startDragAnimation({100, 400, 80, 80}, {500, 200, 80, 80});
    const Display* const hand = guide->children()[1].get();
    int rounds = 0;
    float farthest = 0;
    for (bool held = false; game->clock->now() < 4.5; turn()) {
        if (hand->visible() && !held) ++rounds;
        held = hand->visible();
        farthest = std::max(farthest, hand->x());
    }
    EXPECT_EQ(rounds, 2);
    EXPECT_EQ(farthest, 500);
    EXPECT_TRUE(game->under({300, 100})->isWithin(guide)) << "beside the way nothing answers";
    const Display* const between = game->under({300, 300});
    EXPECT_FALSE(between && between->isWithin(guide));
}

TEST_F(FirstGuide, WhoHasPassedAStageThatOpensSomethingLandsInTheTown) {
    const auto back = [this](int stage) {
        const auto passed = make<HuntingPointVo>();
        passed->id = stage;
        if (stage) context->here->raise(HuntingGroundEvent::HUNTING_MAP_DATA_CHANGE, *passed);
        context->everywhere->raise(HuntingGroundEvent::HUNTING_BACK_TO_WORLDMAP);
        return std::exchange(GuiderModel::backToDesktop, false);
    };
    EXPECT_FALSE(back(0)) << "nothing was passed for the first time";
    EXPECT_FALSE(back(5)) << "it opens nothing";
    EXPECT_TRUE(back(8));
    ASSERT_TRUE(banner());
    EXPECT_EQ(banner()->data()->id, "4003");
    tapAnywhere();
    EXPECT_TRUE(back(1)) << "a feature without a window has no banner";
    EXPECT_FALSE(banner());
    EXPECT_FALSE(back(0));
}

}   // namespace zenka
