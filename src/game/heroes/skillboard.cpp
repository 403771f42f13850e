/*
 * Runs the board on which skills are selected and dragged between a scrolling list and a row of
 * places. showSlotCell and showDepotCell fill the two, and cells of both kinds report taps and
 * drags to the same handlers. During a drag the cell's picture hangs on the stage and follows the
 * finger or snaps to a place. On release it goes home, the skills of the two cells change over,
 * and DELETE_ITEM tells the owner to read the row with getCurrentHeroList.
 */
#include "game/heroes/skillboard.h"

#include "game/common/zenkastage.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/layout.h"
#include "game/ui/miniloader.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* SKILL_ATLAS = "ui_skill_gpu";
constexpr float SKILL_SIDE = 64, HOME = 10;
constexpr float LINE = 96, SKILL_COLUMN = 105;   // of the list
constexpr float SKILL_SNAPS = 37;                // units from the middle of a place

}   // namespace

// ---- a picture

SkillItemLoader::SkillItemLoader(float size)
    : picture_(addChild(make<MiniLoader>(size, size))),
      mcSkillQuality(addChild(make<FrameClip>(LayoutPictures(SKILL_ATLAS).textures("mcSkillQuality")))) {
    // Cancels the offset HOME at which a cell puts the picture, so the seal starts at the cell's
    // own corner.
    mcSkillQuality->moveTo(-HOME, -HOME);
}

void SkillItemLoader::show(const HeroSkillInfo* skill, bool isOpen) {
    picture_->load(skill ? imageUrl(skill->skill_icon) : "");
    picture_->setGrey(!isOpen);
    mcSkillQuality->setVisible(skill && skill->skill_quality > 0);
    // The clamp keeps the frame within the clip: with 5 frames a quality of 7 shows the last one,
    // frame 4. Quality 0 would give frame 0, but is hidden above.
    if (skill) mcSkillQuality->setFrame(std::clamp(skill->skill_quality, 1, mcSkillQuality->count()) - 1);
}

// ---- a cell

SkillItem::SkillItem(int index)
    : index(index), back_(addChild(make<FrameClip>(
                        LayoutPictures(SKILL_ATLAS).textures(index == DEPOT ? "skillIconBg1" : "skillIconBg2")))),
      pic_(make<SkillItemLoader>(SKILL_SIDE)) {
    if (index == DEPOT) back_->moveTo(4, 4);
    // Adds the picture after the back, so that it lies on top of it.
    resetCell();
    setVo(nullptr);
}

void SkillItem::setVo(UserSkillVO* skill) {
    vo_ = skill;
    setTouchable(skill);
    pic_->show(skill ? skill->heroSkillInfo.get() : nullptr, skill && skill->isOpen);
}

// Adds a label that nothing takes off again, so call it once for a cell. The board then neither
// fills the cell nor lets a skill be dropped on it.
void SkillItem::lock(int level) {
    isLock_ = true;
    constexpr TextStyle STYLE{.size = 20, .colour = 0x9AB0B0, .align = Align::CENTER};
    Label* const text = addChild(make<Label>(std::to_string(level) + "级开启", STYLE));
    text->setLineWidth(50);
    text->moveTo(17, 18);
}

// Also takes the picture back from the stage after a drag, since adding it here gives it a new
// parent.
void SkillItem::resetCell() { addChild(pic_)->moveTo(HOME, HOME); }

// A cell that is empty or locked, or whose skill isn't open, can't start a drag. A tap on a skill
// that isn't open still selects it.
void SkillItem::onMouseMoveFar() {
    if (vo_ && vo_->isOpen && !isLock_) raise(DRAGGED, *this);
}

// ---- the board

// clang-format off
const Layout SkillBigSprite::LAYOUT{{
    control<ZenkaScroller>({-10, 0}, 220.f, 470.f, ZenkaScroller::BACK_ONLY).as(&SkillBigSprite::zenkaScroll),
    group({214, 382}, {}).as(&SkillBigSprite::row_),
}};
// clang-format on

SkillBigSprite::SkillBigSprite(int maxSlot) {
    LAYOUT.build(this);
    zenkaScroll->vPageSize = LINE;
    for (int i = 0; i < PLACES; ++i) {
        SkillItem* const cell = row_->addChild(make<SkillItem>(i + 1));
        cell->setX(static_cast<float>(i) * 84);
        cell->name = "skill" + std::to_string(cell->index);
        slotCell[static_cast<std::size_t>(i)] = cell;
        listenTo(cell);
        // With maxSlot 5 the places 6, 7 and 8 are locked, each with the level from its table row,
        // or 0 if there is no row.
        if (cell->index <= maxSlot) continue;
        const HeroSkillSlotInfo* const slot =
            StaticInfoManager::getInstance()->getHeroSkillSlotInfoBySlotId(cell->index);
        cell->lock(slot ? slot->user_level : 0);
    }
}

void SkillBigSprite::listenTo(SkillItem* cell) {
    listen(cell, SkillItem::ONMOUSECLICK, &SkillBigSprite::onTap);
    listen(cell, SkillItem::DRAGGED, &SkillBigSprite::startDrag);
    listen(cell, SkillItem::ONMOUSEMOVE, &SkillBigSprite::track);
    listen(cell, SkillItem::ONMOUSEUP, &SkillBigSprite::drop);
}

// Matches a skill's skill_fieldNum with the number of the place. A place without a match is
// emptied, and if two skills claim one place, the first in the list gets it.
void SkillBigSprite::showSlotCell(const Skills& skills) {
    for (SkillItem* cell : slotCell) {
        if (cell->isLock()) continue;
        const auto skill =
            std::ranges::find(skills, cell->index, [](const auto& each) { return each->skill_fieldNum; });
        cell->setVo(skill == skills.end() ? nullptr : skill->get());
    }
}

void SkillBigSprite::showDepotCell(const Skills& skills) {
    const auto list = make<List>(List::Lines{.pitch = LINE, .cells = 2, .cellPitch = SKILL_COLUMN});
    // Cells are used again: going from 12 skills to 9 drops three, and going to 11 after that
    // makes two. Only new cells are listened to, or a tap would be handled twice. The selected
    // cell may be among the dropped ones; currentItem keeps it alive.
    depotCell.resize(std::min(depotCell.size(), skills.size()));
    for (std::size_t i = 0; i < skills.size(); ++i) {
        if (i == depotCell.size()) {
            depotCell.push_back(make<SkillItem>(SkillItem::DEPOT));
            depotCell.back()->name = "depot" + std::to_string(i + 1);
            listenTo(depotCell.back());
        }
        depotCell[i]->setVo(skills[i]);
        list->add(depotCell[i]);
    }
    zenkaScroll->setSrc(list);
    // A later filling keeps the selection. After unSelectCell the first skill is chosen anew.
    if (!currentItem) selectFirstCell();
}

// Empty places are left out: skills in places 1 and 3 give two entries, with fieldNum 1 and 3.
Value SkillBigSprite::getCurrentHeroList() const {
    Value::List row;
    for (const SkillItem* cell : slotCell)
        if (cell->vo()) row.push_back({{"fieldNum", cell->index}, {"skillId", cell->vo()->skill_id}});
    return row;
}

// ---- what is selected

void SkillBigSprite::selectedSlotCell(SkillItem* cell) {
    // The old mark goes first, because the same cell may be selected again. A cell without a skill
    // is remembered, but neither marked nor announced.
    if (currentItem) currentItem->setBack(SkillItem::PLAIN);
    currentItem = cell;
    if (!cell || !cell->vo()) return;
    cell->setBack(SkillItem::SELECTED);
    raise(CLICK_ITEM, *cell->vo());
}

SkillItem* SkillBigSprite::firstPlaceWithSkill() const {
    const auto found = std::ranges::find_if(slotCell, [](const SkillItem* cell) { return cell->vo(); });
    return found == slotCell.end() ? nullptr : *found;
}

// A skill in the row comes before the list. With neither, nothing is selected.
void SkillBigSprite::selectFirstCell() {
    SkillItem* const place = firstPlaceWithSkill();
    if (place || !depotCell.empty()) selectedSlotCell(place ? place : depotCell.front().get());
}

// ---- dragging

SkillItem* SkillBigSprite::getNearestItem(Point finger) const {
    // The finger must be in the row's coordinates; (42, 43) is the middle of a place. Places are
    // 84 apart and the reach is 37, so two never compete and the first hit is the only one.
    const auto found = std::ranges::find_if(slotCell, [&](const SkillItem* cell) {
        return !cell->isLock() && std::hypot(finger.x - cell->x() - 42, finger.y - cell->y() - 43) < SKILL_SNAPS;
    });
    return found == slotCell.end() ? nullptr : *found;
}

void SkillBigSprite::startDrag(SkillItem& cell) {
    selectedItem = &cell;
    // On the stage the picture isn't bound to the list or the row. track() then has to place it at
    // once, as its position still belongs to the cell.
    Core::stage()->addChild(cell.pic());
    for (SkillItem* place : slotCell)
        if (!place->isLock()) place->setBack(SkillItem::TARGET);
    track();
}

void SkillBigSprite::track() {
    // Moves also arrive when nothing is being dragged.
    if (!selectedItem) return;
    findedItem = getNearestItem(selectedItem->touch.in(row_));
    SkillItemLoader* const pic = selectedItem->pic();
    const Point finger = selectedItem->touch.in(pic->parent());
    // Over a place the picture lies just as it would at home in it. Elsewhere it is centred on the
    // finger: (200, 150) puts its corner at (168, 118).
    const Point at = findedItem ? findedItem->pointIn(pic->parent(), {HOME, HOME})
                                : Point{finger.x - SKILL_SIDE / 2, finger.y - SKILL_SIDE / 2};
    pic->moveTo(at.x, at.y);
}

// A skill that was pushed out of its place stays in the list until that is filled anew.
void SkillBigSprite::drop() {
    if (!selectedItem) return;
    for (SkillItem* place : slotCell)
        if (!place->isLock()) place->setBack(SkillItem::PLAIN);
    // Cleared before anything is raised, so that later moves find no drag. The local reference
    // keeps the cell alive even if a listener fills the list anew.
    const Ref<SkillItem> from = std::exchange(selectedItem, nullptr);
    SkillItem* const to = std::exchange(findedItem, nullptr);
    from->resetCell();
    // A lost touch, a drop on the cell's own place and a skill from the list dropped beside the
    // row change nothing and save nothing.
    if (from->touch.lost || to == from.get() || (!to && from->index == SkillItem::DEPOT)) return selectedSlotCell(from);

    // Held here because the next line replaces it in its cell. If place 2 with A is dropped on
    // place 5 with B, 5 gets A and 2 gets B. Off the row there is no target, and the place is just
    // emptied.
    const Ref<UserSkillVO> skill = from->vo();
    from->setVo(to ? to->vo() : nullptr);
    if (to) to->setVo(skill);
    selectedSlotCell(to ? to : firstPlaceWithSkill());
    // Comes last, since the owner reads the row while handling it.
    raise(DELETE_ITEM);
}

}   // namespace zenka
