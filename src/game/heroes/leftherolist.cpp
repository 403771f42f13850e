#include "game/heroes/leftherolist.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/heroes/formationevents.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/recruit/pubmodel.h"
#include "game/remote/remotelist.h"
#include "game/resources/soundmanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int PLACES_IN_COLUMN = 4;   // in each of the two columns
constexpr float COLUMN_PITCH = 125, PLACE_PITCH = 112;
constexpr Point ICON{8, 6};
constexpr float SNAPS = 50, LEAVES = 80;   // units from the middle of a place

float distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

}   // namespace

// ---- a place

// clang-format off
const Layout LeftHeroItemCell::LAYOUT{"base_ui2_gpu", {
    still("heroIconBackMC", {}).as(&LeftHeroItemCell::back_),
    text("等级低\n未开启", {19, 25, 64}, {.size = 20, .colour = 0x9A9A9A, .align = Align::CENTER}).as(&LeftHeroItemCell::lock_),
    image("addButton2", {51, 52}).as(&LeftHeroItemCell::addMark_),
    label({12, 10, 40}, {.size = 18, .outline = 1}).as(&LeftHeroItemCell::position_),
}};
// clang-format on

LeftHeroItemCell::LeftHeroItemCell(int number) : number(number) {
    LAYOUT.build(this);
    addMark_->setPivot(addMark_->width() / 2, addMark_->height() / 2);
    position_->setText((number <= PLACES_IN_COLUMN ? "前" : "后") +
                       std::to_string((number - 1) % PLACES_IN_COLUMN + 1));
    cell->setTouchable(false);
    resetCell();
    setTouchable(false);
    showHero();
    listen(gameClock(), Clock::FRAME, &LeftHeroItemCell::pulse);
}

void LeftHeroItemCell::initCondition(const FormationConditionVO& row, int playerLevel) {
    setTouchable(row.user_level <= playerLevel);
    lock_->setText(std::to_string(row.user_level) + "级\n开启");
    showHero();
}

void LeftHeroItemCell::importHeroVO(HeroCopyVO* hero) {
    if (!isOpen() || hero == hero_) return;
    hero_ = hero;
    showHero();
    if (!hero) return cell->changeHeroHead("");

    hero->fieldNum = number;
    showStars();
    cell->changeHeroHead(imageUrl(hero->heroVO->heroInfo()->icon_id));
}

void LeftHeroItemCell::showStars() {
    if (hero_) cell->setStarNum(toInt(hero_->heroVO->star_level()));
}

void LeftHeroItemCell::deleteHero() {
    if (hero_) hero_->fieldNum = 0;
    importHeroVO(nullptr);
}

void LeftHeroItemCell::showHero() {
    lock_->setVisible(!isOpen());
    addMark_->setVisible(isOpen() && !hero_);
    cell->setVisible(hero_);
    position_->setVisible(hero_);
}

void LeftHeroItemCell::changeCell(HeroQualityIcon* icon) {
    addChild(icon)->moveTo(ICON.x, ICON.y);
    addChild(position_);   // stays on top
}

void LeftHeroItemCell::changeCellConfirm(HeroQualityIcon* icon) {
    cell = icon;
    resetCell();
}

void LeftHeroItemCell::pulse() {
    if (!addMark_->visible() || !stage()) return;
    if (addMark_->scaleX() < 0.8f) pulseStep_ = 0.02f;
    if (addMark_->scaleX() > 1.2f) pulseStep_ = -0.02f;
    addMark_->setScale(addMark_->scaleX() + pulseStep_);
}

void LeftHeroItemCell::onMouseMoveFar() {
    if (hero_) raise(HEROMOVEDOUT, *this);
}

void LeftHeroItemCell::onMouseUp() {
    if (isMoved()) raise(HERODRAGEND);
}

void LeftHeroItemCell::onMouseClick() {
    if (hero_) raise(HEROSELECTED, *this);
    else raiseUp(ADDHEROCLICK, *this);
}

// ---- all of them

// clang-format off
const Layout LeftHeroList::LAYOUT{"new_battleformation_gpu", {
    image("leftBackImage", {}),
    group({20, 53}, {}).as(&LeftHeroList::grid_),
    image("shangzhenTipImage", {43, 500}).untouchable(),
}};
// clang-format on

LeftHeroList::LeftHeroList() {
    LAYOUT.build(this);
    for (int i = 0; i < PLACES; ++i) {
        LeftHeroItemCell* const cell = grid_->addChild(make<LeftHeroItemCell>(i + 1));
        cell->moveTo(static_cast<float>(i / PLACES_IN_COLUMN) * COLUMN_PITCH,
                     static_cast<float>(i % PLACES_IN_COLUMN) * PLACE_PITCH);
        cell->name = "place" + std::to_string(cell->number);
        cells_[static_cast<std::size_t>(i)] = cell;
        listen(cell, LeftHeroItemCell::HEROSELECTED, &LeftHeroList::onSelected);
        if (i == 0) continue;   // the lead stays where he is
        listen(cell, LeftHeroItemCell::HEROMOVEDOUT, &LeftHeroList::startDrag);
        listen(cell, LeftHeroItemCell::ONMOUSEMOVE, &LeftHeroList::track);
        listen(cell, LeftHeroItemCell::HERODRAGEND, &LeftHeroList::drop);
    }
}

void LeftHeroList::initCondition(const std::vector<Ref<const FormationConditionVO>>& rows, int playerLevel) {
    for (std::size_t i = 0; i < std::min(rows.size(), cells_.size()); ++i)
        cells_[i]->initCondition(*rows[i], playerLevel);
}

void LeftHeroList::initHeroList(const Heroes& heroes) {
    heroes_ = heroes;
    for (LeftHeroItemCell* cell : cells_) {
        const auto hero = std::ranges::find(heroes_, cell->number, &HeroCopyVO::fieldNum);
        cell->importHeroVO(hero == heroes_.end() ? nullptr : hero->get());
    }
    selectCell(cells_[0]);
}

void LeftHeroList::selectCell(LeftHeroItemCell* cell) {
    if (selected_) selected_->setBack(LeftHeroItemCell::PLAIN);
    selected_ = cell;
    cell->setBack(LeftHeroItemCell::SELECTED);
    raise(HEROSELECTED);
}

void LeftHeroList::addHero(LeftHeroItemCell* cell, HeroCopyVO* hero) {
    cell->importHeroVO(hero);
    raise(VIEWEVENTSAVEFORMATIONEVENT);
}

// ---- dragging

void LeftHeroList::startDrag(LeftHeroItemCell& cell) {
    dragged_ = &cell;
    Core::stage()->addChild(cell.icon());   // above everything
    for (std::size_t i = 1; i < cells_.size(); ++i)
        cells_[i]->setBack(cells_[i]->isOpen() ? LeftHeroItemCell::TARGET : LeftHeroItemCell::PLAIN);
    track();
}

LeftHeroItemCell* LeftHeroList::placeUnder(Point finger) const {
    const auto found = std::find_if(cells_.begin() + 1, cells_.end(), [&](const LeftHeroItemCell* cell) {
        return cell->isOpen() && cell != dragged_ && distance(cell->middle(), finger) <= SNAPS;
    });
    return found == cells_.end() ? nullptr : *found;
}

// Over another place, the two heroes are shown as if they had changed already.
void LeftHeroList::track() {
    if (!dragged_) return;
    const Point finger = dragged_->touch.in(grid_);
    if (LeftHeroItemCell* const place = placeUnder(finger); place != target_) {
        if (target_) {
            target_->setBack(LeftHeroItemCell::TARGET);
            target_->resetCell();
        }
        if (place) {
            place->setBack(LeftHeroItemCell::SELECTED);
            dragged_->changeCell(place->icon());
        }
        target_ = place;
    }
    drop_ = target_ ? Drop::MOVES : distance(dragged_->middle(), finger) >= LEAVES ? Drop::LEAVES : Drop::STAYS;
    dragged_->setBack(drop_ == Drop::LEAVES ? LeftHeroItemCell::PLAIN : LeftHeroItemCell::SELECTED);

    HeroQualityIcon* const icon = dragged_->icon();
    const Point at = dragged_->touch.in(icon->parent());
    icon->moveTo(at.x - icon->back->width() / 2, at.y - icon->back->height() / 2);
}

void LeftHeroList::drop() {
    if (!dragged_) return;
    for (std::size_t i = 1; i < cells_.size(); ++i) cells_[i]->setBack(LeftHeroItemCell::PLAIN);
    LeftHeroItemCell& cell = *std::exchange(dragged_, nullptr);
    LeftHeroItemCell* const target = std::exchange(target_, nullptr);
    const Drop drop = cell.touch.lost ? Drop::STAYS : drop_;   // a call came in between

    if (drop == Drop::MOVES) {
        exchange(cell, *target);
        selectCell(target);
    } else {
        if (target) target->resetCell();
        cell.resetCell();
        if (drop == Drop::STAYS) return selectCell(&cell);
        cell.deleteHero();
        selectCell(cells_[0]);
    }
    raise(VIEWEVENTSAVEFORMATIONEVENT);
    SoundManager::getInstance()->playSound("hero_formation");
}

void LeftHeroList::exchange(LeftHeroItemCell& from, LeftHeroItemCell& to) {
    const Ref<HeroQualityIcon> moved = from.icon(), other = to.icon();
    to.changeCellConfirm(moved);
    from.changeCellConfirm(other);
    const Ref<HeroCopyVO> hero = from.heroVO();
    from.importHeroVO(to.heroVO());
    to.importHeroVO(hero);
}

// ---- its mediator

LeftHeroListMediator::LeftHeroListMediator() {
    view->initCondition(StaticInfoManager::getInstance()->s_embattle_fieldDic, userModel->userVo()->userLv);
    listen(view, LeftHeroList::VIEWEVENTSAVEFORMATIONEVENT, &LeftHeroListMediator::save);
    listen(everywhere, PubEvent::HERO_EXCHANGE_OR_UPGRADE, &LeftHeroListMediator::showStars);
    showHeroes();
}

void LeftHeroListMediator::showHeroes() {
    LeftHeroList::Heroes heroes;
    for (const auto& hero : heroModel->starArr())
        if (hero->heroInfo()) heroes.push_back(make<HeroCopyVO>(hero.get()));
    std::ranges::stable_sort(heroes, std::greater(), [](const Ref<HeroCopyVO>& hero) {
        return std::pair<unsigned, int>(hero->heroVO->level, hero->heroVO->heroInfo()->type);
    });
    view->initHeroList(heroes);
}

void LeftHeroListMediator::showStars() {
    for (std::size_t i = 0; i < LeftHeroList::PLACES; ++i) view->getCellByIndex(i)->showStars();
}

void LeftHeroListMediator::save() {
    Value::List places;
    for (const auto& hero : view->heroList())
        if (hero->fieldNum) places.push_back({{"fieldNum", hero->fieldNum}, {"userHeroId", hero->heroVO->userHeroId}});
    const Value lineUp{{"userId", userModel->userVo()->userId}, {"embattle", places}};
    remote->load(RemoteList::SAVE_FORMATION, lineUp, bindToTheEnd(&LeftHeroListMediator::onSaved, lineUp));
}

void LeftHeroListMediator::onSaved(const Value& lineUp, const Value& reply) {
    if (!refusal(reply)) {
        heroModel->saveFomation(lineUp);
    } else {
        tell("保存失败");
        if (!view->disposed()) showHeroes();   // as they stood before
    }
    here->raise(FormationHandlerEvent::FORMATION_SAVE_END);
}

}   // namespace zenka
