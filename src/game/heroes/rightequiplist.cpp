/*
 * Shows the six equipment slots and the pet slot of one hero and carries changes between them and
 * the models. The column fills its slots from the ids of what the hero wears and from the pet
 * model. A tap on a slot goes up as an event, and the column keeps that slot as the one being
 * edited. A piece or pet to put on arrives through the view's own events, which the mediator turns
 * into calls to the models. News of a replaced or removed piece changes just the remembered slot,
 * while a rise in rank or a change of pet fills the whole column again.
 */
#include "game/heroes/rightequiplist.h"

#include "game/common/factorydataevent.h"
#include "game/common/gameclock.h"
#include "game/common/heroevents.h"
#include "game/common/heropetevent.h"
#include "game/companions/heropetmodel.h"
#include "game/heroes/formationevents.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/resources/soundmanager.h"

namespace zenka {

using namespace layout;

// ---- a slot

// clang-format off
const Layout RightEquipCell::LAYOUT{"base_ui2_gpu", {
    control<ItemIcon>({}).as(&RightEquipCell::icon).on(ItemIcon::ONMOUSECLICK, &RightEquipCell::onIcon),
    image("addButton2", {20, 12}).as(&RightEquipCell::addButton2).untouchable(),
    still("equipTipMC", {0, 52}).from("new_battleformation_gpu").as(&RightEquipCell::equipTipMC).untouchable(),
    image("bagItemLockImage", {22, 20}).as(&RightEquipCell::lockIcon).untouchable(),
    clip("HeroEffectMC", {-9, -10}).from("base_effect_gpu").as(&RightEquipCell::specialMC).untouchable(),
    control<MouseIntractiveSprite>({0, 55}).named("hechengButton").as(&RightEquipCell::hechengButton)
        .on(MouseIntractiveSprite::ONMOUSECLICK, &RightEquipCell::onBadge),
}};
// clang-format on

RightEquipCell::RightEquipCell(int index) : index(index) {
    // Has to come first: the layout sets the pointers that the lines below and show() use.
    LAYOUT.build(this);
    icon->setItemNumLabelY(3);
    specialMC->setScale(0.8f);
    // Slots count from 1 and frames from 0, so slot 1 asks for frame 0. The pet's slot never shows
    // this hint.
    equipTipMC->setFrame(index - 1);
    hechengButton->addChild(make<Image>(LayoutPictures("base_ui2_gpu").texture("keshenjieImage")));
    // Puts the slot into its empty state: plus and hint for a piece, lock for the pet.
    resetEquip(nullptr);
}

// Drops the pet first, so that a slot holds at most one of the two. A piece without a table row
// still counts as worn, but gets no picture, level or badge. An upstage_id that is empty or "0"
// means that the piece can't rise.
void RightEquipCell::resetEquip(EquipmentVo* equipment) {
    heroPetVO = nullptr;
    equipVo = equipment;
    const EquipmentStaticInfo* const row = equipment ? equipment->itemInfo() : nullptr;
    if (!row) return show("", 0, false);
    show(imageUrl(row->item_pic), row->equipment_level, !row->upstage_id.empty() && row->upstage_id != "0");
}

void RightEquipCell::resetPet(HeroPetVO* pet) {
    equipVo = nullptr;
    heroPetVO = pet;
    show(pet ? pet->pet_icon_url() : "", 0, false);
}

// Call it after equipVo and heroPetVO are set, since hasEquip() decides what is visible. Level 3
// reads "+3"; level 0 leaves the number blank.
void RightEquipCell::show(const std::string& picture, int level, bool canRise) {
    icon->loadPic(picture);
    icon->setItemNum(level > 0 ? "+" + std::to_string(level) : "");
    addButton2->setVisible(!hasEquip() && !isChongWu());
    equipTipMC->setVisible(!hasEquip() && !isChongWu());
    lockIcon->setVisible(!hasEquip() && isChongWu());
    hechengButton->setVisible(canRise);
    specialMC->setVisible(canRise);
    // The effect runs on the game clock, so it is stopped as well as hidden.
    if (canRise) specialMC->playOn(gameClock());
    else specialMC->stop();
}

// The pet's slot sends the same two events, so a listener has to ask isChongWu() to tell which
// kind is wanted.
void RightEquipCell::onIcon() { raiseUp(hasEquip() ? EQUIPSELECTED : EQUIPSADDCLICK, *this); }

// ---- the column

namespace {
constexpr float PITCH = 105;
constexpr int LEFT_ONES = 3;
}   // namespace

// clang-format off
const Layout RightEquipList::LAYOUT{"new_battleformation_gpu", {
    image("rightBackImage", {-4, 24}),
    button("yijianchuandaiButton", {46, 472}).as(&RightEquipList::yijianchuandaiButton),
}};
// clang-format on

RightEquipList::RightEquipList() {
    LAYOUT.build(this);
    // Three slots stand on the left and four on the right, which starts higher. The third is at
    // (30, 320), the fourth at (140, 50), and the last, number 7 for the pet, at (140, 365).
    for (int i = 0; i < RightEquipCell::PET; ++i) {
        const Point at = i < LEFT_ONES ? Point{30, 110 + static_cast<float>(i) * PITCH}
                                       : Point{140, 50 + static_cast<float>(i - LEFT_ONES) * PITCH};
        RightEquipCell* const cell = addChild(make<RightEquipCell>(i + 1));
        cell->moveTo(at.x, at.y);
        cell->name = "slot" + std::to_string(cell->index);
        cells_[static_cast<std::size_t>(i)] = cell;
    }
    // All three taps do the same here: they set currentEditEquip, on which the mediator's
    // onReplaced and onTakenOff rely.
    listen(this, RightEquipCell::EQUIPSELECTED, &RightEquipList::onCell);
    listen(this, RightEquipCell::EQUIPSADDCLICK, &RightEquipList::onCell);
    listen(this, RightEquipCell::EQUIPHECHENGCLICK, &RightEquipList::onCell);
}

// Without a hero all seven slots are emptied. The remembered slot stays the same, so a refresh
// doesn't disturb an edit that is under way.
void RightEquipList::resetHeroInfo(HeroVo* hero) {
    heroVO = hero;
    for (RightEquipCell* cell : cells_) {
        if (cell->isChongWu()) {
            cell->resetPet(hero && pets ? pets->getPetDataByUserHeroId(hero->userHeroId) : nullptr);
        } else {
            // heroEquip counts from 0, so slot 6 reads entry 5. An empty id, an item that isn't
            // found and one that isn't equipment all end as an empty slot, because the cast then
            // gives null.
            const std::string worn = hero ? hero->heroEquip[static_cast<std::size_t>(cell->index - 1)] : "";
            cell->resetEquip(worn.empty() ? nullptr : dynamic_cast<EquipmentVo*>(BackpackModel::getBagItemVo(worn)));
        }
    }
}

// ---- its mediator

RightEquipListMediator::RightEquipListMediator() {
    // Until this is set, resetHeroInfo shows the pet's slot as empty.
    view->pets = petModel;
    listen(view, RightEquipList::VIEWEVENTTAKEONEQUIPMENTEVENT, &RightEquipListMediator::takeOn);
    listen(view, RightEquipList::VIEWEVENTTAKEONPETEVENT, &RightEquipListMediator::takeOnPet);
    listen(view->yijianchuandaiButton, GpuReelButton::MOUSE_CLICK, &RightEquipListMediator::takeOnBest);
    listen(here, NewFormationHandlerEvent::TIHUAN_EQUIPMENT_SUCESS, &RightEquipListMediator::onReplaced);
    listen(everywhere, HeroBoardEvent::TAKE_OFF_SUCCESS, &RightEquipListMediator::onTakenOff);
    listen(everywhere, FactoryDataEvent::shengjieSucced, &RightEquipListMediator::refresh);
    listen(everywhere, HeroPetEvent::Pet_Take_On_Success, &RightEquipListMediator::refresh);
    listen(everywhere, HeroPetEvent::Pet_Take_Off_Success, &RightEquipListMediator::refresh);
}

// The piece needs its table row, since the type that is sent along is read from there.
void RightEquipListMediator::takeOn(EquipmentVo& equipment) {
    if (!view->heroVO) return;
    SoundManager::getInstance()->playSound("equip_dress");
    heroModel->takeOnEquip(view->heroVO->userHeroId, toInt(readNumber(equipment.itemStaticId())), equipment.itemSoleId,
                           bind(&RightEquipListMediator::onTakenOn), equipment.itemInfo()->equipment_type);
}

void RightEquipListMediator::onTakenOn() { SoundManager::getInstance()->playSound("equip_dress"); }

void RightEquipListMediator::takeOnPet(HeroPetVO& pet) {
    if (view->heroVO) petModel->take_on_pet(view->heroVO, &pet);
}

void RightEquipListMediator::takeOnBest() {
    if (view->heroVO) bagModel->oneKeyExchangeEquipment(view->heroVO->userHeroId);
}

// Without a tap beforehand there is no slot to change and the news is passed over.
void RightEquipListMediator::onReplaced(EquipmentVo& equipment) {
    if (view->currentEditEquip) view->currentEditEquip->resetEquip(&equipment);
}

void RightEquipListMediator::onTakenOff() {
    if (view->currentEditEquip) view->currentEditEquip->resetEquip(nullptr);
}

}   // namespace zenka
