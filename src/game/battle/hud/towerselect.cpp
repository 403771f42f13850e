#include "game/battle/hud/towerselect.h"

#include "game/common/zenkaconfig.h"
#include "game/player/heromodel.h"
#include "game/ui/fittext.h"
#include "game/ui/itemicon.h"
#include "game/ui/layout.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr float NAME_WIDTH = 85, NAME_HEIGHT = 24;   // one line, above the screen's edge

// clang-format off
const Layout HERO_IN_BAR{"ui_fight_gpu", {
    image("touxiangKuang", {}),
    control<HeroQualityIcon>({2, 2}).named("head").untouchable(),
    label({2, 85, NAME_WIDTH}, {.size = 15, .align = Align::CENTER, .outline = 1}).named("name").untouchable(),
}};
// clang-format on

}   // namespace

TowerSelectView::TowerSelectView() {
    HERO_IN_BAR.build(this);
    head_ = static_cast<HeroQualityIcon*>(child("head"));
    name_ = static_cast<Label*>(child("name"));
    listen(this, Touch::EVENT, &TowerSelectView::onTouch);
}

// A cell that shows another hero from now on is drawn anew.
void TowerSelectView::setSelectTowerDataVo(SelectTowerDataVo* entry) {
    const bool bound = vo();
    setVo(entry);
    if (bound) updateView();
}

void TowerSelectView::updateView() {
    const BattleHeroDataVo& hero = *getSelectTowerDataVo()->battleHeroDataVo;
    head_->changeHeroHead(imageUrl(hero.heroPic));
    head_->levelLabel->setText("LV" + std::to_string(hero.level));
    name_->setText(hero.heroName);
    fitText(name_, NAME_WIDTH, NAME_HEIGHT);
    const HeroVo* const own = HeroModel::getUserHeroVOByHeroId(hero.userHeroId);
    head_->setStarNum(own ? static_cast<int>(own->star_level()) : 1);
}

void TowerSelectView::onTouch(const Touch& touch) {
    if (touch.phase == Touch::Phase::BEGAN) dragged_ = false;
    if (touch.phase != Touch::Phase::MOVED || dragged_ || !taps::STRAIGHT_10.isDrag(touch, this)) return;
    dragged_ = true;
    if (vo()) raise(TowerSelectEvent::ONADDTOWERDRAGOUT, *getSelectTowerDataVo());
}

void TowerSelectMediator::mapVoListener() {
    BaseStalingMediator::mapVoListener();
    listen(view, TowerSelectEvent::ONADDTOWERDRAGOUT, &TowerSelectMediator::onDragOut);
}

}   // namespace zenka::battle
