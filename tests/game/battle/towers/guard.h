// A battle on the first map with towers that fight, and with the game's own figures and effects.
#pragma once

#include "game/battle/map/fieldviews.h"
#include "game/battle/towers/bullets.h"
#include "game/battle/towers/damage.h"
#include "game/battle/towers/tower.h"
#include "game/player/herovo.h"
#include "runtime/base/errors.h"
#include "tests/game/battle/map/field.h"

namespace zenka::battle {

class Guard : public Field {
protected:
    static constexpr int LEAD = 1001, HAMMER = 2, UMBRELLA = 8, KITE = 10;   // strikes, throws, shoots, calls lightning

    explicit Guard(std::vector<void (*)(Wiring&)> others = {joinTowers}, Pictures pictures = SIZES)
        : Field(std::move(others)) {
        for (const char* hero : {"nanzhujue", "shishouyan", "qingsan", "zhiyuan"}) {
            const std::string folder = std::string("hero/") + hero + "/";
            show(std::string("heroCartoon_") + hero, folder + hero, pictures);
            show(std::string("heroCartoon_EffectCartoon_Attack_") + hero, folder + "EffectCartoon_Attack_" + hero,
                 pictures);
        }
        show("common_common1", "common/common1", pictures);
        show("common_buff_1", "common/buff_1", pictures);
    }

    static Ref<Atlas> atlasOf(const std::string& file, Pictures pictures) {
        const auto list = readFile(file + ".xml");
        if (!list) throw std::runtime_error(file + " has not been drawn");
        const auto plain = make<Page>(2048, 2048);
        return make<Atlas>(*list, [&](int page) {
            return pictures == SIZES ? plain : pageFrom(file + (page ? "_" + std::to_string(page + 1) : "") + ".png");
        });
    }
    static void show(const std::string& atlas, const std::string& file, Pictures pictures) {
        TextureManager::getInstance()->cacheTextureByNameAndAltas(
            atlas, atlasOf(std::string(PICTURES) + "battle/" + file, pictures));
    }
    static void showMonsters() {   // of the first waves
        for (const char* monster : {"yezhu", "lanyanlang"})
            show(std::string("MonsterCartoon_") + monster,
                 std::string("monster/") + monster + "/MonsterCartoon_" + monster, DRAWN);
    }

    static Ref<BattleHeroDataVo> hero(int id, int attack = 100, int critical = 0) {
        auto hero = make<BattleHeroDataVo>();
        hero->configId = id;
        hero->heroName = TowerConfigData::getTowerConfigDataByConfigId(id)->name;
        hero->quality = 3;
        hero->level = 12;
        hero->damType = 3;   // no armour helps against it
        hero->attRange = 170;
        hero->attValue = attack;
        hero->atr_hit = 1000;
        hero->atr_critical = critical;
        hero->normalSpeed = 100;
        hero->setAttSpeed(100);
        hero->setGongjisudu(100);
        return hero;
    }
    TowerVo* build(int point, int heroId, int attack = 100, int critical = 0) {
        return towers().creatTower(*model<MapBuildPointModel>().getMapBuildPointVoByConfigId(point), heroId,
                                   *hero(heroId, attack, critical));
    }
    static TowerModel& towers() { return model<TowerModel>(); }

    // One that stands still, so far from a tower.
    MonsterVo* target(const TowerVo& tower, double x = 60, double y = 0, int life = 100000) {
        const Ref<MonsterInfoVo> row = StaticInfoManager::getInstance()->getMonsterInfoVoByMonsterID(1)->clone();
        row->base_id = 1;
        row->life = life;
        row->move_speed = row->dodge = row->toughness = row->parry = 0;
        const auto begin = make<MapRoadPointVo>();
        begin->setCoordinateX(0), begin->setCoordinateY(0);
        MonsterVo* const monster = model<MonsterModel>().creatMonsterByMonsterConfigData(*row, *begin);
        monster->mapMonsterVo->pathList = {{0, 0}, {900, 900}};
        monster->mapMonsterVo->coordinateXY(tower.mapTowerVo->coordinateX() + x, tower.mapTowerVo->coordinateY() + y);
        return monster;
    }
};

}   // namespace zenka::battle
