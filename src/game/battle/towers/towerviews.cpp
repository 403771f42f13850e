/*
 * Builds what the player sees of a tower and keeps it in step with the tower's data. The view
 * creates the labels, the energy bar and the layer for the range; its mediator fills them when the
 * data arrives and then follows the events for level, energy, range and buffs. A buff with clips
 * gets a view of its own, which goes through start, hold and end and disposes of itself after the
 * last. Clips run on the stage's clock, so they can start only while their view is on the stage.
 */
#include "game/battle/towers/towerviews.h"

#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/map/monsterconfig.h"
#include "game/battle/map/rangering.h"
#include "game/common/heroevents.h"
#include "game/common/heroqualityflag.h"
#include "game/player/heromodel.h"
#include "game/player/herovo.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"

namespace zenka::battle {

// ---- name and energy

namespace {
constexpr Colour DARK = 0x24160c;
}

HeroNameTextField::HeroNameTextField()
    : name_(addChild(make<Label>("", TextStyle{.size = 15, .outline = 2, .outlineColour = DARK}))),
      level_(addChild(make<Label>("", TextStyle{.size = 13, .outline = 2, .outlineColour = DARK}))) {}

// Its grade's colour, light enough for any ground.
void HeroNameTextField::setHeroColor(Colour colour) {
    // Moves one colour channel 9/20 of the way to 255, in whole numbers: 0x40 is 64, and 64 + 191
    // * 9 / 20 gives 149.
    const auto lighter = [=](int shift) {
        const unsigned part = colour >> shift & 0xff;
        return (part + (0xff - part) * 9 / 20) << shift;
    };
    name_->setColour(lighter(16) | lighter(8) | lighter(0));
}

void HeroNameTextField::setHeroName(const std::string& name) {
    name_->setText(name);
    arrange();
}

void HeroNameTextField::setHeroLevel(int level) {
    level_->setText(" Lv " + std::to_string(level));
    arrange();
}

// The level stands right behind the name, so its place has to be set anew whenever the name's
// width changes.
void HeroNameTextField::arrange() { level_->moveTo(std::trunc(name_->textWidth() + 1), 2); }

HeroEnergyBar::HeroEnergyBar(double maximum, double perAttack, const Art& art) : maximum_(maximum) {
    // A maximum of 100 with 30 for each attack takes 3.33 attacks, rounded up to 4, which picks
    // the picture "HeroEngerBar4". The limits keep the number between 2 and 5.
    const int steps = std::clamp(toInt(std::ceil(maximum / perAttack)), 2, 5);
    ZenkaTextureManager& textures = *ZenkaTextureManager::getInstance();
    if (const auto bar = textures.getMCByPrefix1(art.atlas, "HeroEngerBar" + std::to_string(steps), false))
        bar_ = addChild(bar);
    if (const auto light = textures.getMCByPrefix1(art.atlas, "HeroEngerLight", false)) {
        light->moveTo(art.light.x, art.light.y);
        light->setVisible(false);
        listen(light, FrameClip::END, &HeroEnergyBar::hideLight);
        light_ = addChild(light);
    }
}

void HeroEnergyBar::setEnergy(double energy) {
    // With 4 frames and 50 of 100 energy this is frame 2. Full energy would give 4, one past the
    // end, so it is held at 3.
    if (bar_) bar_->setFrame(std::clamp(toInt(bar_->count() * energy / maximum_), 0, bar_->count() - 1));
    // The light needs full energy and a clock to run on; it hides itself again when its clip ends.
    if (energy < maximum_ || !light_ || !stage()) return;
    light_->setVisible(true);
    light_->setFrame(1);
    light_->playOn(stage()->clock);
}

// ---- the tower

MapTowerView::MapTowerView() : layer_range(addChildAt(make<Display>(), 0)) {
    layer_range->setTouchable(false);
    layer_cartoon->setTouchable(false);
    constexpr float WIDTH = 60, HEIGHT = 100;
    // An invisible area of 60 by 100 that stands on the tower's foot point and takes the taps, as
    // the layers, the name and the bar are all untouchable.
    const auto clickArea = make<Quad>(WIDTH, HEIGHT);
    clickArea->setAlpha(0);
    clickArea->moveTo(-WIDTH / 2, -HEIGHT);
    addChild(clickArea);
}

void MapTowerView::setMapTowerVo(MapTowerVo* tower) {
    const TowerDataVo& data = *tower->towerVo->towerDataVo;
    // A hero without a row gets no bar; energyBar_ then stays null and setEnergy does nothing.
    if (const HeroInfo* const hero =
            StaticInfoManager::getInstance()->getHeroInfoByHeroId(data.battleHeroDataVo->configId)) {
        energyBar_ = addChild(make<HeroEnergyBar>(hero->maxEnergy, hero->addEnergy));
        energyBar_->moveTo(-34, -static_cast<float>(data.configData->height));
        energyBar_->setTouchable(false);
    }
    heroName_ = addChild(make<HeroNameTextField>());
    heroName_->setY(10);
    heroName_->setTouchable(false);
    // Comes last, because the mediator that receives the data writes to heroName_ without checking
    // it.
    setVo(tower);
}

void MapTowerView::centre() { heroName_->setX(-std::trunc(heroName_->width() / 2)); }

void MapTowerView::setHeroName(const std::string& name) {
    heroName_->setHeroName(name);
    centre();
}

void MapTowerView::setTowerLevel(int level) {
    heroName_->setHeroLevel(level);
    centre();
}

void MapTowerView::setHeroQuality(int quality) { heroName_->setHeroColor(HeroQualityFlag::getColorByType(quality)); }

void MapTowerView::showRange(float radius) {
    // The old ring goes first, so that two calls in a row don't leave two rings.
    hideRange();
    layer_range->addChild(rangeRing(radius));
}

void MapTowerView::hideRange() { layer_range->removeChildren(); }

void MapTowerView::showBigEffectReel() {
    // One reel at a time: a further call while it plays changes nothing.
    if (reel_ || !stage()) return;
    const auto clip =
        TextureManager::getInstance()->getSigleMcByResourceLinkName("common1", "heroBigeffectReel", false);
    if (!clip) return;
    clip->setPivot(130, 170);
    listen(clip, FrameClip::END, &MapTowerView::onReelOver);
    reel_ = addChildAt(clip, 0);
    clip->playOn(stage()->clock);
}

// Clears reel_ as well, or showBigEffectReel would refuse the next one.
void MapTowerView::onReelOver() { std::exchange(reel_, nullptr)->dispose(); }

void MapTowerMediator::onVoImport() {
    const TowerVo& tower = *view->getMapTowerVo()->towerVo;
    // Set ahead of the base class's import, since mapVoListener reads tower_.
    tower_ = tower.towerDataVo;
    MapTargetMediator::onVoImport();
    const auto figure = make<TowerCartoonView>();
    figure->setTowerCartoonVo(tower.towerCartoonVo);
    view->layer_cartoon->addChild(figure);
}

void MapTowerMediator::mapVoListener() {
    MapTargetMediator::mapVoListener();
    const BattleHeroDataVo& hero = *tower_->battleHeroDataVo;
    view->setHeroName(hero.heroName);
    view->setHeroQuality(hero.quality);
    onLevel();
    listen(tower_, TowerDataEvent::CHANGED_TOWERLV, &MapTowerMediator::onLevel);
    listen(tower_, TowerDataEvent::CHANGED_ENERGY, &MapTowerMediator::onEnergy);
    listen(tower_, TowerDataEvent::ADD_STATE, &MapTowerMediator::onState);
    listen(view->getMapTowerVo(), MapTargetEvent::CHANGED_SHOWRANGE, &MapTowerMediator::onRange);
    listen(everywhere, HeroDataEvent::HEROLEVELUP, &MapTowerMediator::onHeroLevelUp);
    listen(everywhere, BattleMainUIEvent::SHOWHEROBIGEFFECTREEL, &MapTowerMediator::onBigEffect);
    // Run once by hand, for a range that was switched on before anyone listened.
    onRange();
}

void MapTowerMediator::onLevel() { view->setTowerLevel(tower_->battleHeroDataVo->level); }
void MapTowerMediator::onEnergy() { view->setEnergy(tower_->energy()); }

void MapTowerMediator::onState(HeroStateDataVo& buff) { showHeroState(*view, buff); }

// Each time it is shown the player has tapped the tower, and enough taps shake off some buffs.
void MapTowerMediator::onRange() {
    // Hiding returns before clicked() is reached, so only showing counts as a tap. While isFirst
    // is set, there is neither a ring nor a counted tap.
    if (!view->getMapTowerVo()->showRange()) return view->hideRange();
    if (userDataModel->userDataVo()->isFirst) return;
    view->showRange(static_cast<float>(tower_->battleHeroDataVo->attRange));
    tower_->clicked(view->stage()->clock->now());
}

void MapTowerMediator::onHeroLevelUp(int heroId) {
    // The event reaches every tower and names only a hero id, so each looks up its own hero and
    // compares. The new level comes from the hero model, not from the battle's data.
    const HeroVo* const hero = heroModel->getHeroByUserHeroId(tower_->battleHeroDataVo->userHeroId);
    if (hero && hero->hero_id() == heroId) view->setHeroLevel(toInt(hero->level));
}

void MapTowerMediator::onBigEffect(double heroId) {
    // The tower's hero is traced back to his first form before comparing, so a later form answers
    // to that id too.
    if (TowerConfigData::firstFormOf(tower_->battleHeroDataVo->configId) == heroId) view->showBigEffectReel();
}

// ---- its buffs

void showHeroState(Display& tower, HeroStateDataVo& buff) {
    if (!buff.isHasCartoon()) return;
    const auto state = make<HeroStateView>();
    state->setHeroStateDataVo(&buff);
    tower.addChild(state);
}

void HeroStateMediator::onVoImport() {
    BaseStalingMediator::onVoImport();
    buff_ = view->getHeroStateDataVo();
    const std::string& start = buff_->buffVO->start_cartoon;
    // Without a start clip the buff goes straight to its hold clip; otherwise onStarted leads
    // there.
    if (start.empty()) hold();
    else if (FrameClip* const clip = play(start)) listen(clip, FrameClip::END, &HeroStateMediator::onStarted);
}

void HeroStateMediator::onStarted() {
    // The buff may have ended during its start clip. Going on to hold() would then replace the
    // closing clip.
    if (!buff_->disposed()) hold();
}

void HeroStateMediator::hold() {
    // The start clip goes even if no hold clip takes its place.
    if (clip_) std::exchange(clip_, nullptr)->dispose();
    if (!buff_->buffVO->hold_cartoon.empty()) play(buff_->buffVO->hold_cartoon, true);
}

void HeroStateMediator::voRelease() {
    const std::string& end = buff_->buffVO->end_cartoon;
    // The closing clip plays only while the tower exists. If there is none, or its picture is
    // missing, the view is disposed at once; otherwise onEnded does it.
    FrameClip* const clip = buff_->towerDataVo->disposed() || end.empty() ? nullptr : play(end);
    if (clip) listen(clip, FrameClip::END, &HeroStateMediator::onEnded);
    else view->dispose();
}

FrameClip* HeroStateMediator::play(const std::string& name, bool loop) {
    // The former clip is disposed before the new one is looked up, so a missing picture leaves
    // clip_ null and nothing playing.
    if (clip_) std::exchange(clip_, nullptr)->dispose();
    clip_ = TextureManager::getInstance()->getBuffMcByResourceLinkName(buff_->buffVO->linkName, name, loop);
    if (!clip_) {
        TextureManager::tellMissing(name);
        return nullptr;
    }
    const Point offset = buff_->towerDataVo->configData->getBuffoffsetPoint();
    clip_->setPivot(-MonsterConfig::CENTER_X, -MonsterConfig::CENTER_Y);
    clip_->moveTo(offset.x, offset.y);
    clip_->playOn(view->stage()->clock);
    return view->addChild(clip_);
}

}   // namespace zenka::battle
