// The stages with which a player begins, fought by the battle itself: with the heroes that he has by then, and the weapons
// that his first task has brought them, on the places that see most of the road. Nobody uses a big skill.
#include "runtime/files/json.h"
#include "tests/game/battle/towers/guard.h"

namespace zenka::battle {

namespace {

class FirstStages : public Guard {
protected:
    FirstStages() {
        for (const int hero : {5, 4}) {
            const std::string& link = TowerConfigData::getTowerConfigDataByConfigId(hero)->linkName;
            show("heroCartoon_" + link, "hero/" + link + "/" + link, SIZES);
            show("heroCartoon_EffectCartoon_Attack_" + link, "hero/" + link + "/EffectCartoon_Attack_" + link, SIZES);
        }
        context->get<HeroModel>()->updateHeroData(readJson(R"([{"id": 11, "heroId": 1001, "level": 1, "fieldNum": 1},
            {"id": 12, "heroId": 5, "level": 1, "fieldNum": 2}, {"id": 13, "heroId": 4, "level": 1, "fieldNum": 3},
            {"id": 14, "heroId": 10, "level": 1, "fieldNum": 4}])"));
    }
    int livesLost(int map, unsigned level, unsigned seed) {
        for (const auto& view : std::vector(current->get<BattleMainAppView>()->children()))
            if (dynamic_cast<GameMapView*>(view.get())) view->dispose();   // of the map before
        enter(map);
        model<Chance>().seed(seed);
        const auto places = towers().buildPoints();
        std::size_t place = 0;
        for (const auto& hero : context->get<HeroModel>()->starArr()) {
            if (place == (level < 3 ? 3 : 4)) break;
            hero->level = level;
            BattleHeroDataVo* const fighter = model<BattleHeroDataModel>().creatHeroDataVoByHeroVo(*hero);
            constexpr int WEAPON = 8;
            if (map > 1) fighter->attValue += WEAPON;
            static_cast<ITowers&>(towers()).creatTower(places[place++], fighter->enabledTowerIdVector.front(), fighter);
        }
        frames(24);
        ear->heard.clear();
        ear->hear(&session(), UserDataEvent::CHANGED_HP, "x");
        begin();
        for (int second = 0; second < 300 && model<UserDataModel>().isStart(); ++second) frames(24);
        EXPECT_FALSE(model<UserDataModel>().isStart());
        const auto changes = static_cast<int>(std::ranges::count(ear->heard, 'x'));
        for (const int point : places) towers().sellTower(point);
        frames();
        return std::max(0, changes - 1);   // the last one makes the base whole again
    }
};

}   // namespace

TEST_F(FirstStages, AreWonByABeginnerAndAskMoreOfHimInTheEnd) {
    std::vector<int> lost;   // lives, in four fights each
    for (const auto& [map, level] : {std::pair{1, 1u}, {2, 1u}, {3, 2u}, {4, 2u}, {5, 3u}}) {
        lost.push_back(0);
        for (const unsigned seed : {1u, 2u, 3u, 4u}) lost.back() += livesLost(map, level, seed);
        EXPECT_LT(lost.back(), 3 * BASE) << "stage " << map;
    }
    EXPECT_EQ(lost.front(), 0);
    EXPECT_GT(lost.back(), *std::max_element(lost.begin(), lost.end() - 1));
}

}   // namespace zenka::battle
