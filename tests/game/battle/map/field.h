// A whole battle on a map of the game, without a screen: its real roads, waves and monsters, on a clock turned by hand.
// The server never answers, and towers stand only where a test puts them.
#pragma once

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/battle/core/wiring.h"
#include "game/battle/core/zenkabattle.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/battlemonsterunitdata.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/gamemap.h"
#include "game/battle/map/gamemapmediator.h"
#include "game/battle/map/monstermodel.h"
#include "game/campaign/handbookmodel.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/common/timemanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/resources/resourcefacade.h"
#include "game/spending/itemconusmermodel.h"
#include "game/ui/alertmodule.h"
#include "runtime/files/file.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/tables.h"

#include <chrono>
#include <filesystem>

namespace zenka::battle {

class NoTowers : public BaseModel, public ITowers {
public:
    std::vector<int> buildPoints() const override { return {}; }
    bool hasBuildPoint(int) const override { return false; }
    void openBuildPoint(int) override {}
    BattleHeroDataVo* heroOn(int point) const override {
        const auto hero = heroes.find(point);
        return hero == heroes.end() ? nullptr : hero->second.get();
    }
    void creatTower(int, int, BattleHeroDataVo*, int) override {}
    void sellTower(int) override {}
    void setLeftTime(int, int) override {}
    void removeAllState() override {}

    std::map<int, Ref<BattleHeroDataVo>> heroes;

private:
    void reset() override { heroes.clear(); }
};

struct BattleTables : protected FullTables {
    BattleTables() { importBattleTables(); }
};

class NoServer : public Model, public IRemote {
public:
    void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
};

class Field : protected BattleTables, public UiScene {
protected:
    static constexpr int MAP = 7, BASE = 5;   // the first stage; what its base can take

    // Others than the session and the map join by themselves.
    explicit Field(std::vector<void (*)(Wiring&)> others = {[](Wiring& battle) {
                       battle.model<NoTowers>(Turn::TowerModel);
                       battle.answers<ITowers, NoTowers>();
                   }}) {
        std::filesystem::create_directories(folder);
        context->map<TimeManager>();
        context->map<UserModel>();
        context->map<HeroModel>();
        context->map<BackpackModel>();
        context->map<CheckModel>();
        context->map<ItemConusmerModel>();
        context->map<HuntingPointModel>();
        context->map<HuntingGroundModel>();
        context->map<HandBookModel>();
        context->map<GuiderModel>();
        context->map<IRemote, NoServer>();

        others.insert(others.begin(), {joinCore, joinMap, [](Wiring& battle) { current = battle.context; }});
        joins = std::exchange(ZenkaBattle::joins, others);
        AlertModule::getInstance()->initStage(root);
        game->addChildAt(field, 0);
        frames();   // the battle reads its tables
        drawMonsters();
    }
    void TearDown() override {
        field->dispose();
        field = nullptr, ear = nullptr;
        ZenkaBattle::joins = joins;
        context->dispose();
        context = nullptr;
        WaveUnitConfigData::waveUnitConfigDataMap() = {};
        std::filesystem::remove_all(folder);
        UiScene::TearDown();
    }

    template <class M> static M& model() { return *current->get<M>(); }

    // The player stands before the first wave of this map.
    void enter(int map = MAP) {
        const auto row = BattleMapConfigData::getBattleMapConfigDataByConfigId(map);
        load(row->mapDataConfigName, ResourceType::TXT, *readFile(ASSETS "/maps/" + row->mapDataConfigName + ".xml"));
        load(row->backgroundPicName, ResourceType::IMG, background);
        WaveUnitConfigData::importCSVString(map, *readFile(ASSETS "/waves/" + row->waveDataConfigName + ".csv"));
        model<Chance>().seed(1);

        const auto session = make<UserDataVo>();
        session->setLevelId(map);
        session->lastWaveId = WaveUnitConfigData::getLastWaveID(map);
        session->setWaveId(1);
        session->hpMax = BASE;
        session->setHp(BASE);
        model<UserDataModel>().setUserDataVo(session);
        model<GameMapModel>().enterToMap(map);
    }
    void prepare(int wave) {
        drawMonsters();   // they are freed after each wave
        model<BattleMonsterUnitDataModel>().creatWaveByLevelIdAndWaveIdCopy(session().levelId(), wave);
    }

    // It comes whatever became of the last one, of which nobody answers.
    void begin(int wave = 1) {
        session().setWaveId(wave);
        model<UserDataModel>().setUserDataVo(&session());
        prepare(wave);
        model<UserDataModel>().beginWave();
    }

    void frames(int count = 1) {
        for (; count > 0; --count) game->clock->turn(Clock::STEP);
    }
    UserDataVo& session() { return *model<UserDataModel>().userDataVo(); }
    const MapMonsterModel::Monsters& monsters() { return model<MapMonsterModel>().mapMonsterVoVector(); }

    // Where everybody is and how he does.
    std::string picture() {
        std::string all;
        for (const auto& monster : monsters())
            if (monster->monsterVo)
                all += numberText(monster->coordinateX()) + "," + numberText(monster->coordinateY()) + " " +
                       monster->monsterVo->monsterCartoonVo->cartoonName() + " " +
                       std::to_string(monster->monsterVo->monsterDataVo->hp()) + "; ";
        return all;
    }

    static inline Context* current = nullptr;
    static std::string groundOf(int width, int height) {
        return packJpeg(Pixels{width, height, std::vector<std::uint8_t>(4UL * width * height, 90)}, 50);
    }
    static inline const std::string USUAL_GROUND = groundOf(960, 640);
    std::string background = USUAL_GROUND;
    const std::string folder = testing::TempDir() + "field" + std::to_string(getpid()) + "/";
    Ref<Context> context = make<Context>(game.get());
    Ref<ZenkaBattle> field = make<ZenkaBattle>();
    Ref<Ear> ear = make<Ear>();

private:
    // Their pictures are their sizes alone.
    static void drawMonsters() {
        for (const auto& [id, monster] : MonsterConfigData::monsterConfigDataMap()) {
            const std::string atlas = "MonsterCartoon_" + monster->linkName;
            std::string list;
            for (const char* clip : {"_Move_Left", "_Move_Up", "_Move_Down", "_Cast_Down", "_Die"})
                for (const char* frame : {"0", "1", "2", "3", "4", "5"})
                    list += "<SubTexture name='" + atlas + clip + frame + "' x='0' y='0' width='250' height='250'/>";
            TextureManager::getInstance()->cacheTextureByNameAndAltas(
                atlas,
                make<Atlas>("<TextureAtlas>" + list + "</TextureAtlas>", [](int) { return make<Page>(250, 250); }));
        }
    }
    void load(const std::string& name, const char* type, const std::string& content) {
        ASSERT_TRUE(replaceFile(folder + name, content));
        ResourceVO* const record = ResourceMap::getInstance()->addResourceVO(name, type, folder + name);
        ResourcePool::getInstance()->load({record});
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!ResourceFacade::getData(name) && std::chrono::steady_clock::now() < end)
            answers->deliver(0.001), turn(0);
        ASSERT_TRUE(ResourceFacade::getData(name));
    }

    std::vector<void (*)(Wiring&)> joins;
};

}   // namespace zenka::battle
