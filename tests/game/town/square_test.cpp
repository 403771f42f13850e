// What the town's buildings open, the merchant's words, and the server's new day.
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/campaign/topfightmodel.h"
#include "game/common/initevent.h"
#include "game/common/scenemoduleevent.h"
#include "game/common/timemanager.h"
#include "game/companions/beastmodel.h"
#include "game/events/activitymodel.h"
#include "game/events/giftcentermodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/openservermodel.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/plantmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/tables/guide.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "game/town/maingroundmediator.h"
#include "game/town/onebuildingmediator.h"
#include "game/ui/featurewindows.h"
#include "runtime/files/json.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/tables.h"

#include <filesystem>

namespace zenka {

class NewFormationView;
class NewPlantView;
class PrestigeMerchantView;
class WorldMapViewNew;

namespace {

class Nobody : public Model, public IRemote {
public:
    void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
};

class SquareTables : protected Tables {
protected:
    SquareTables() {
        for (const auto& [id, stage] : {std::pair{"1009", 0}, {"1100", 900}}) {
            const auto row = make<OpenListInfo>();
            row->id = id, row->levelId = stage, row->taskId = "0";
            store->openListInfoDic.put(id, row);
        }
    }
};

class Square : protected SquareTables, public UiScene {
protected:
    Square() {
        cacheDrawn({"base_backImage_gpu", "base_backImage2_gpu", "base_ui_gpu"}, SIZES);
        device->dataFolder = folder;
        std::filesystem::create_directories(folder);
        context->map<IRemote, Nobody>();
        context->map<TimeManager>(), context->map<UserModel>(), context->map<HeroModel>(),
            context->map<BackpackModel>();
        context->map<CheckModel>(), context->map<JsAndAs>(), context->map<ItemConusmerModel>();
        context->map<BuildModel>(), context->map<BuildQueueModel>(), context->map<BeastModel>();
        context->map<BugabooModel>(), context->map<PlantModel>();
        context->map<ActivityModel>(), context->map<GiftCenterModel>(), context->map<LostTreasureModel>();
        context->map<OpenServerModel>(), context->map<TopFightModel>();
        context->map<HuntingGroundModel>(), context->map<HuntingPointModel>();
        context->mediate<OneBuildingMediator>();
        context->mediate<MainGroundMediator>();

        FeatureWindows* const windows = FeatureWindows::getInstance();
        const auto note = [this](const char* window) {
            return [this, window](const Value::List& params) { opened += window + writeJson(params); };
        };
        windows->add<NewFormationView>(note("heroes"));
        windows->add<NewPlantView>(note("farm"));
        windows->add<PrestigeMerchantView>(note("merchant"));
        windows->add<WorldMapViewNew>(note("map"));
        ear->hear(context->everywhere, SceneModuleEvent::ACTION_NOT_OPEN, "not open");
        town = root->addChild(make<MainGroundView>());
        wait(0.2);
    }
    void TearDown() override {
        context->dispose();
        context = nullptr, ear = nullptr;
        std::filesystem::remove_all(folder);
        UiScene::TearDown();
    }

    const std::string folder = testing::TempDir() + "square" + std::to_string(getpid()) + "/";
    Ref<Context> context = make<Context>(game.get());
    Ref<Ear> ear = make<Ear>();
    MainGroundView* town = nullptr;
    std::string opened;
};

}   // namespace

TEST_F(Square, EachDoorLeadsToItsFeatureOnceThatIsOpen) {
    const struct {
        OneBuildingView* building;
        const char *opens, *says;
    } cases[] = {{town->ui->mcXGC, "heroes[4]", ""}, {town->ui->mcCSM, "map[]", ""},   {town->ui->mcplant, "", ""},
                 {town->ui->mcSSDD, "", "not open"}, {town->ui->mcKD, "", "not open"}, {town->ui->mcSMZS, "", ""}};
    for (const auto& [building, opens, says] : cases) {
        opened.clear(), ear->heard.clear();
        building->dispatchClickEvent();
        EXPECT_EQ(opened, opens) << building->buildingName();
        EXPECT_EQ(ear->heard, says) << building->buildingName();
    }
}

TEST_F(Square, TheMerchantSpeaksNowAndThenAndSellsAlways) {
    const Display* const bubble = town->ui->child("smsrTip");
    wait(29);
    EXPECT_EQ(bubble->alpha(), 0);
    wait(2);
    EXPECT_EQ(bubble->alpha(), 1);
    wait(4);
    EXPECT_EQ(bubble->alpha(), 0);
    tap(town->ui->child("mcSMSR"));
    EXPECT_EQ(opened, "merchant[]");
}

TEST_F(Square, ASignHangsOverTheFarmWhileSomethingIsRipe) {
    EXPECT_FALSE(town->ui->icon_shouhuo->visible());
    PlantModel* const farm = context->get<PlantModel>();
    farm->getDataOver(readJson(R"({"plant": [{"earthId": 1, "plantStatus": 1, "plantEndTime": 2, "seedId": 1}]})"));
    EXPECT_FALSE(town->ui->icon_shouhuo->visible());
    wait(3);
    EXPECT_TRUE(town->ui->icon_shouhuo->visible());
}

TEST_F(Square, TheGroundShowsAnOpenedBuilding) {
    const auto row = make<OpenListInfo>();
    row->id = "1100";
    context->everywhere->raise(MainGroundEvent::MOVE_GROUND_POSITION, {.openListInfo = row.get()});
    wait(1);
    EXPECT_EQ(town->ui->x(), 960 - 1900) << "as far as the ground reaches";
    row->id = "3001";
    context->everywhere->raise(MainGroundEvent::MOVE_GROUND_POSITION, {.openListInfo = row.get()});
    wait(1);
    EXPECT_EQ(town->ui->x(), 0) << "that one has no building";
}

TEST_F(Square, ANewDayBeginsForAllCounters) {
    context->get<BuildQueueModel>()->vo()->clearCount = 4;
    context->get<OpenServerModel>();
    context->get<UserModel>()->updateDailyChargeOmoney(60);
    context->everywhere->raise(InitEvent::NEW_DAY);
    EXPECT_EQ(context->get<BuildQueueModel>()->vo()->clearCount, 0);
    EXPECT_EQ(context->get<UserModel>()->userVo()->dailyChargeOmoney, 0);
}

}   // namespace zenka
