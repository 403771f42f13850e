#include "game/replay/towerviews.h"

#include "game/common/heroqualityflag.h"
#include "game/replay/playback.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/processbar.h"

namespace zenka::replay {

HeroBloodBar::HeroBloodBar(double maximum) : maximum_(maximum) {
    constexpr float LENGTH = 70;
    const auto stretched = [](const char* name, float middle) -> Ref<Display> {
        const Ref<Texture> picture =
            ZenkaTextureManager::getInstance()->getTextureByName(battle::HeroEnergyBar::REPLAY.atlas, name);
        if (!picture) return nullptr;
        return make<NineSlice>(picture, Rect{1, 0, middle, picture->height});
    };
    const auto back = stretched("heroBloodBarBack", 6), fill = stretched("heroBloodBar", 2);
    if (back && fill) bar_ = addChild(make<BaseProcessBarComponent>(back, fill, LENGTH, 1));
    setHP(maximum);
}

void HeroBloodBar::setHP(double hp) {
    if (bar_) bar_->setPercent(maximum_ > 0 ? static_cast<float>(std::clamp(hp / maximum_, 0., 1.)) : 0);
}

void MapTowerView::setMapTowerVo(MapTowerVo* tower, Point corner) {
    const TowerDataVo& data = *tower->towerVo->towerDataVo;
    const BattleHeroDataVo& hero = *data.battleHeroDataVo;
    const Point place = tower->myPointOnMap();
    const float above = std::max(-static_cast<float>(data.configData->height), corner.y - place.y);

    const auto label = addChild(make<battle::HeroNameTextField>());
    label->setHeroName(hero.heroName);
    label->setHeroLevel(hero.level);
    label->setHeroColor(HeroQualityFlag::getColorByType(hero.quality));
    label->moveTo(std::max(-std::trunc(label->width() / 2), corner.x - place.x), 10);

    if (const HeroInfo* const row = StaticInfoManager::getInstance()->getHeroInfoByHeroId(hero.configId)) {
        energyBar =
            addChild(make<battle::HeroEnergyBar>(row->maxEnergy, row->addEnergy, battle::HeroEnergyBar::REPLAY));
        energyBar->moveTo(-36, above);
    }
    bloodBar = addChild(make<HeroBloodBar>(hero.HP()));
    bloodBar->moveTo(-35, above + 12);
    setVo(tower);
}

void MapTowerMediator::onVoImport() {
    MapTargetMediator::onVoImport();
    const TowerVo& tower = *view->getMapTowerVo()->towerVo;
    tower_ = tower.towerDataVo;
    listen(tower_, TowerDataEvent::CHANGED_ENERGY, &MapTowerMediator::onEnergy);
    listen(tower_, TowerDataEvent::ADD_STATE, &MapTowerMediator::onState);
    listen(tower_->battleHeroDataVo, BattleHeroDataEvent::CHANGED_HEROHP, &MapTowerMediator::onHP);
    const auto figure = make<battle::TowerCartoonView>();
    figure->setTowerCartoonVo(tower.towerCartoonVo);
    view->layer_cartoon->addChild(figure);
}

void MapTowerMediator::onEnergy() {
    if (view->energyBar) view->energyBar->setEnergy(tower_->energy());
}

void MapTowerMediator::onHP() { view->bloodBar->setHP(tower_->battleHeroDataVo->HP()); }
void MapTowerMediator::onState(battle::HeroStateDataVo& buff) { battle::showHeroState(*view, buff); }

}   // namespace zenka::replay
