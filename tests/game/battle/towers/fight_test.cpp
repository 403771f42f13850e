// Towers against whole waves of the first map. Leaves pictures of it in the build folder; look at them after any change to
// how the field looks.
#include "game/battle/map/gamemapview.h"
#include "game/battle/towers/towerviews.h"
#include "tests/game/battle/towers/guard.h"
#include "tests/support/screen.h"

namespace zenka::battle {

namespace {

class Fight : public Guard {
protected:
    explicit Fight(Pictures pictures = SIZES) : Guard({joinTowers}, pictures) {}

    void begin(int wave, unsigned seed = 1) {
        model<Chance>().seed(seed);
        for (const auto& [point, who] : {std::pair{2, LEAD}, {5, UMBRELLA}, {8, HAMMER}, {10, KITE}})
            build(point, who, 160, 200);
        frames(24);
        Guard::begin(wave);
    }
};

class FightPictures : public Fight {
protected:
    FightPictures() : Fight(DRAWN) {}
};

}   // namespace

TEST_F(Fight, FourTowersHoldTheFirstWaveAndTheSameSeedGivesTheSameFight) {
    enter();
    const auto fight = [this](unsigned seed) {
        begin(1, seed);
        std::string course;
        for (int second = 0; second < 200 && model<UserDataModel>().isStart(); ++second) {
            frames(24);
            course += picture() + "\n";
        }
        EXPECT_FALSE(model<UserDataModel>().isStart());
        EXPECT_EQ(session().hp(), BASE);
        for (const int point : towers().buildPoints()) towers().sellTower(point);
        frames();
        return course;
    };
    const std::string first = fight(5);
    EXPECT_EQ(fight(5), first);
    EXPECT_NE(fight(6), first);
}

TEST_F(FightPictures, LookLikeABattle) {
    Screen screen;
    const auto save = [&](const std::string& name) {
        glyphPages().nextFrame();
        writePicture(std::string(PICTURES) + "battle-" + name + ".png",
                     screen.renderer->read({&game->draw()}, 960, 640));
    };
    const std::string file = std::string(PICTURES) + "battle/interface/ui_fight_gpu";
    ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas("ui_fight_gpu", atlasOf(file, DRAWN));
    enter();
    begin(1);
    showMonsters();
    auto& scene = static_cast<GameMapView&>(*static_cast<Display&>(*field->children()[0]).children()[0]);
    static_cast<Image&>(*scene.layer_background->children()[0])
        .setTexture(make<Texture>(pageFrom(std::string(PICTURES) + "map1_01.png")));
    model<MapTowerModel>().mapTowerVoArr().front()->setShowRange(true);
    for (int i = 1; i <= 5; ++i) {
        frames(60);
        while (scene.layer_fullScreenEffect->children().empty() && model<UserDataModel>().isStart()) frames();
        frames(5);   // numbers have popped up
        save("towers" + std::to_string(i));
    }
}

}   // namespace zenka::battle
