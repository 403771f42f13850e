// A wave of the game's own battle, fought without a screen by a player's own heroes: a minute of his in some hundredths of
// a second. Needs the built resources.
#pragma once

#include "game/battle/core/battleherodata.h"
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/map/effects.h"
#include "game/battle/skills/aims.h"
#include "game/battle/towers/towerdata.h"
#include "game/common/zenkaconfig.h"
#include "game/player/battledatavo.h"
#include "game/player/herobonus.h"
#include "game/remote/remotelist.h"
#include "game/resources/zenkaresourceconfigloadhelper.h"
#include "game/spending/jsandas.h"
#include "runtime/files/xml.h"
#include "server/tables.h"
#include "tests/game/battle/map/field.h"
#include "tests/support/written.h"

#include <fstream>
#include <random>

namespace zenka::battle {

// Where a player's big skills go
enum class Aiming {
    LATE,       // at who is about to get through: until then he has forgotten them
    AT_PACKS,   // and at whoever comes first in a pack
    AT_MOST,    // as soon as they are ready, at the place where most are
    TAUGHT,     // at a boss, at any pack, and at who is about to get through
    AT_RANDOM   // now and then, at anybody
};

struct Hand {
    int spare;   // his heroes stand on any of the best places and so many more
    int casts;   // of each big skill in a wave
    Aiming aims;
    bool worst = false;   // they stand where they see least of the road
};

struct Outcome {
    int left;         // of the base; 0: lost
    double seconds;   // that the player has spent
};

// Nobody looks: all atlases share one empty page, as unpacking theirs takes longer than fighting. Sizes and clips are the
// real ones, since fights are timed by them.
constexpr const char PLAIN[] = RESOURCES "plain/";

inline const pugi::xml_document& plainArt() {
    static const pugi::xml_document art = [] {
        const auto list = readFile(RESOURCES "assets/asset_atf.xml");
        if (!list) throw std::runtime_error("make the resources first: tools/prepare play assets");
        const std::filesystem::path real = RESOURCES "image", plain = RESOURCES "plain/image", page = plain / "page";
        std::filesystem::create_directories(plain);
        std::string empty{"\x13\xAB\xA1\x5C\x0C\x0C\x01\x00\x04\x00\x00\x04\x00\x01\x00\x00", 16};   // 1024 x 1024
        empty.resize(empty.size() + 86 * 86 * 16);
        std::ofstream(page) << empty;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(real)) {
            const auto here = plain / entry.path().lexically_relative(real);
            if (entry.is_directory()) {
                std::filesystem::create_directory(here);
            } else if (here.extension() == ".xml") {
                pugi::xml_document regions = readXml(*readFile(entry.path().string()));
                for (pugi::xml_node region : regions.document_element().children()) region.remove_attribute("page");
                regions.save_file(here.c_str());
            } else {
                const auto& picture = here.extension() == ".atf" ? page : entry.path();
                std::error_code there;   // since the last time
                std::filesystem::create_symlink(picture.lexically_relative(here.parent_path()), here, there);
            }
        }
        return readXml(*list);
    }();
    return art;
}

class Fight : public Field {
public:
    // player: what the server knows of him; it is only read. entered: what it has said when he came
    Fight(int map, const Value& player, const Hand& hand, const Value& entered = {{"waveId", 1}})
        : Field({joinHud, joinTowers, joinSkills, [](Wiring& battle) { battle.context->map<IRemote, Referee>(); }}),
          hand_(hand), altar_(player["altar"]["reached"].asInt()) {
        welcome = entered;
        loadArt();
        becomePlayer(player);
        enter(map);
    }
    ~Fight() override {
        GuiderModel::setFlag(-1);
        TearDown();
    }

    // Each wave begins anew, whatever became of the last one. strength: of the monsters, beside what their table says
    Outcome fight(int wave, unsigned seed, double strength = 1) {
        while (model<UserDataModel>().phase() != Phase::BUILDING) picture();   // towards the dawn each wave is loaded
        const int map = session().levelId();
        const auto waves = BattleMapConfigData::getBattleMapConfigDataByConfigId(map)->waveDataConfigName;
        WaveUnitConfigData::importCSVString(map, *readFile(ASSETS "/waves/" + waves + ".csv"));   // as they are now
        for (const auto& unit : WaveUnitConfigData::getWaveUnitVectorByLevelIdAndWaveId(map, wave))
            unit->hpParameter *= strength;
        place(seed);
        whims_.seed(seed);
        session().setWaveId(wave);
        session().lastWaveId = wave + 1;   // the battle never ends
        model<Chance>().seed(seed);
        model<BattleMonsterUnitDataModel>().creatWaveByLevelIdAndWaveIdCopy(map, wave);
        model<UserDataModel>().beginWave();

        left = 0, lastCast_ = -BETWEEN_CASTS;
        skills_.clear();
        int frame = 0;
        for (UserDataModel& data = model<UserDataModel>(); data.isStart() && frame < LONGEST; ++frame) {
            frames();
            if (frame % LOOKS == 0) freeHeroes();
            if (frame >= FIRST_CAST && frame % LOOKS == 0) castOne(frame);
        }
        if (frame == LONGEST) throw std::runtime_error("map " + std::to_string(map) + " has a wave without an end");
        return {left, frame / 24.0};
    }

private:
    static constexpr int LONGEST = 900 * 24, LOOKS = 12, FIRST_CAST = 72, BETWEEN_CASTS = 30;   // frames
    static constexpr int UNTIL_FREED = 72;                                                      // frames until he taps
    static constexpr double PACK_SIZE = 90, LATE = 0.75;   // pixels around the first one; share of its way
    static constexpr int PACK = 3;

    static constexpr int DAWN_MAP = 2001;

    static inline int left;   // of the base, after the last wave
    static inline Value welcome;

    // Nobody stands on the field yet, and whatever happens there counts.
    class Referee : public Model, public IRemote {
    public:
        void load(std::string_view call, Value told, Callback<const Value&> answer, const CallOptions&) override {
            const bool begins =
                call == RemoteList::BATTLEFIELD_GETDATA || call == RemoteList::ENDLESSBATTLEFIELD_GETDATA;
            if (told["hpNow"].has()) left = told["hpNow"].asInt();
            answer(begins ? welcome : Value{{"s", 0}, {"money", 0}});
        }
    };
    class Altar : public ITotemBonus {
    public:
        explicit Altar(int reached) : reached_(reached) {}
        double getTotemVoAttribute(int, const std::string& attribute) const override {
            const auto [sum, isNew] = sums_.try_emplace(attribute);   // each hit of a big skill asks for all of them
            if (isNew)
                for (const Value& step : server::rows("s_starupgrade").list())
                    if (step["starupgrade_id"].asInt() <= reached_) sum->second += step[attribute].asNumber();
            return sum->second;
        }
        int reached(int) const override { return reached_; }

    private:
        const int reached_;
        mutable std::map<std::string, double> sums_;
    };

    void TestBody() override {}

    void loadArt() {
        ZenkaConfig::getInstance()->resourcePath = PLAIN;
        ZenkaTextureManager::getInstance()->clear();   // the tests' pictures
        TextureManager::getInstance()->clear();
        ZenkaResourceConfigLoadHelper::parseConfigAsset(plainArt().document_element());
        ResourceLoadHelper::loadByRelateObjectArr({"base_1", "battleprogram"});
        for (int i = 0; i < 10; ++i) picture();
    }

    void becomePlayer(const Value& player) {
        context->map<JsAndAs>();
        GuiderModel::setFlag(200);                          // he knows it all
        context->get<HuntingGroundModel>()->huntInfo = 0;   // a won wave leads to no other one
        UserVo& user = written(context->get<UserModel>()->userVo());
        user.userLv = player["UserInfo"]["expLevel"].asInt();
        user.physicalValue = user.physicalMax = 200;
        context->get<HeroModel>()->updateHeroData(player["HeroList"]);
        context->get<BackpackModel>()->updateDataToVo(player["UserPackageItemList"]);
    }

    void enter(int map) {
        const auto battle = make<BattleDataVo>();
        battle->mapId = map;
        battle->isEndless = map == DAWN_MAP;
        for (const auto& hero : context->get<HeroModel>()->starArr())
            if (hero->fieldNum > 0) battle->heroAry.push_back(hero);
        const auto session = model<UserDataModel>().creatUserDataVoByCreatObj(*battle);
        model<UserDataModel>().setUserDataVo(session);
        for (int i = 0; !model<GameMapModel>().nowMap(); ++i) {
            if (i == 2000) throw std::runtime_error("map " + std::to_string(map) + " can't be entered");
            picture();
        }
    }

    void place(unsigned seed) {
        ITowers& towers = *current->get<ITowers>();
        std::vector<int> places = towers.buildPoints();   // the best first
        for (const int point : places)
            if (towers.heroOn(point)) towers.sellTower(point);
        const auto& heroes = model<BattleHeroDataModel>().battleHeroDataObj();
        if (hand_.worst) std::ranges::reverse(places);
        places.resize(std::min(places.size(), heroes.size() + static_cast<std::size_t>(hand_.spare)));
        std::ranges::shuffle(places, std::mt19937(seed));
        for (std::size_t i = 0; i < std::min(places.size(), heroes.size()); ++i)
            towers.creatTower(places[i], heroes[i]->enabledTowerIdVector.front(), heroes[i], 1);
    }

    void picture() {
        while (answers->awaited()) answers->deliver(0.001);
        turn(1.0 / 20);
    }

    void freeHeroes() {
        for (const auto& tower : model<TowerDataModel>().towerDataVoVector())
            for (const auto& [id, state] : std::map(tower->stateMap()))
                if (state->buffVO->clickcount > 0 && state->countFrame >= UNTIL_FREED) tower->removeState(*state);
    }

    // At whoever has come furthest, or where most are, then he looks what it has done.
    void castOne(int frame) {
        if (frame < lastCast_ + BETWEEN_CASTS) return;
        std::vector<std::pair<double, Point>> alive;   // how far, and where
        for (const auto& one : monsters())
            if (one->monsterVo && one->monsterVo->monsterDataVo->hp() > 0)
                alive.emplace_back(static_cast<double>(one->currentPathIndex) /
                                       static_cast<double>(one->pathList.size()),
                                   one->myPointOnMap());
        if (alive.empty()) return;
        const auto packAt = [&](const auto& one) {
            return std::ranges::count_if(alive, [&](const auto& other) {
                return std::hypot(other.second.x - one.second.x, other.second.y - one.second.y) < PACK_SIZE;
            });
        };
        std::ranges::stable_sort(alive, std::ranges::greater(), [](const auto& one) { return one.first; });
        const auto& [furthest, first] = alive.front();
        const auto& most = *std::ranges::max_element(alive, {}, packAt);
        const auto boss = std::ranges::find_if(monsters(), [](const auto& one) {
            return one->monsterVo && one->monsterVo->monsterDataVo->hp() > 0 && one->monsterVo->row()->showblood;
        });
        Point aim = first;
        bool now = furthest >= LATE;
        switch (hand_.aims) {
        case Aiming::LATE: break;
        case Aiming::AT_PACKS: now = now || packAt(alive.front()) >= PACK; break;
        case Aiming::AT_MOST: now = true, aim = most.second; break;
        case Aiming::TAUGHT:
            if (boss != monsters().end()) now = true, aim = (*boss)->myPointOnMap();
            else if (packAt(most) >= PACK) now = true, aim = most.second;
            break;
        case Aiming::AT_RANDOM:
            now = whims_() % 8 == 0;   // every four seconds or so
            aim = alive[whims_() % alive.size()].second;
        }
        if (!now) return;

        for (const auto& skill : session().heroSkillList) {
            const Aim how = aimOf(skill->skill_id);
            const auto* const level = skill->getCurrentSkillLevelInfo();
            auto& [casts, ready] = skills_[skill->skill_id];
            if (how == Aim::NONE || how == Aim::PAINTED || !level || !skill->enabled || casts == hand_.casts ||
                frame < ready)
                continue;
            const auto target = make<BigEffectTargetVO>();
            target->bigeffectVO = skill;
            target->targetPoint = aim;
            target->pointList = {aim};
            if (how == Aim::TWO_POINTS) target->pointList = {{aim.x - 60, aim.y}, {aim.x + 60, aim.y}};
            context->everywhere->raise(BattleMainUIEvent::BALLET_BIG, *skill, target.get());
            ++casts, ready = frame + toInt(level->cd_time * 24), lastCast_ = frame;
            return;
        }
    }

    std::mt19937 whims_;
    const Hand hand_;
    const Altar altar_;
    int lastCast_ = -BETWEEN_CASTS;
    std::map<int, std::pair<int, int>> skills_;   // how often each was cast, and when it is ready again
};

}   // namespace zenka::battle
