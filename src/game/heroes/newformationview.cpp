/*
 * Runs the hero screen: the line-up on the left, the hero or one of his pages in the middle, his
 * equipment on the right. The line-up's selection drives the rest: HEROSELECTED leads to
 * setCurrentSelectedHeroVO, which hands the hero to each part. Pages and pickers are made at first
 * use and kept. The mediator loads pictures and resources, and renews the view when equipment,
 * pets or strength change. The commands at the end save the line-up with the server and register
 * the screen, its pages and its mediators, which has to be done before anyone can open them.
 */
#include "game/heroes/newformationview.h"

#include "game/campaign/jumpconnection.h"
#include "game/common/backpackevents.h"
#include "game/common/heroevents.h"
#include "game/common/heropetevent.h"
#include "game/common/usermevent.h"
#include "game/common/wiringhelper.h"
#include "game/heroes/formationevents.h"
#include "game/heroes/formationmiddlemc.h"
#include "game/heroes/herodetailwindow.h"
#include "game/heroes/heropoolview.h"
#include "game/heroes/heroselectwindow.h"
#include "game/heroes/herospiritview.h"
#include "game/heroes/heroupdatepanel.h"
#include "game/heroes/medalviews.h"
#include "game/heroes/rightequiplist.h"
#include "game/heroes/spiritcallview.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/heropetvo.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/soundmanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

// A declaration is enough, as the class is only named here, as the key under which FeatureWindows
// opens the window.
class EquipmentDetailWindow;

using namespace layout;

namespace {

// The pages stand here too, as they take the place of the middle panel.
constexpr Point MIDDLE{282, 24};

// The spare pieces for a slot, the best first.
std::vector<EquipmentVo*> getEquipByType(int type) {
    auto pieces = BackpackModel::instance()->getEquipByType(type);
    // Colour counts first, then stage and level in one number: stage 2 with level 3 gives 23 and
    // beats stage 1 with level 9, which gives 19. The sort is stable, so equal pieces keep the
    // order in which the bag gave them.
    std::ranges::stable_sort(pieces, std::greater(), [](const EquipmentVo* piece) {
        const EquipmentStaticInfo& row = *piece->itemInfo();
        return std::pair(row.quality_colour, row.stage_count * 10 + row.equipment_level);
    });
    return pieces;
}

}   // namespace

// clang-format off
const Layout NewFormationView::LAYOUT{{
    control<FormationMiddleMC>({MIDDLE.x, MIDDLE.y}).as(&NewFormationView::middle)
        .on(FormationMiddleMC::ICONCLICK, &NewFormationView::showHeroDetailWindow),
    control<RightEquipList>({692, 0}).as(&NewFormationView::equipment)
        .on(RightEquipCell::EQUIPSELECTED, &NewFormationView::onEquipment)
        .on(RightEquipCell::EQUIPHECHENGCLICK, &NewFormationView::onEquipment)
        .on(RightEquipCell::EQUIPSADDCLICK, &NewFormationView::onEmptySlot),
    control<LeftHeroList>({15, 13}).as(&NewFormationView::lineUp)
        .on(LeftHeroList::HEROSELECTED, &NewFormationView::onHeroSelected)
        .on(LeftHeroItemCell::ADDHEROCLICK, &NewFormationView::onEmptyPlace),
}};
// clang-format on

NewFormationView::NewFormationView() = default;
NewFormationView::~NewFormationView() = default;

// The line-up fills itself as it comes, and selects its first hero.
void NewFormationView::$createChildren() {
    // The pickers are added as children of this screen, so what is chosen in them is heard here
    // and not at each window.
    listen(this, HeroSelectListScrollCell::HERO_SELECTED, &NewFormationView::onHeroChosen);
    listen(this, ItemSelectListScrollCell::ITEM_SELECTED, &NewFormationView::onItemChosen);
    build(LAYOUT);
    const int page = _params.empty() ? HeroPages::INFO : _params.front().asInt();
    // INFO, or a number outside this range, leaves the screen as it was built.
    if (page >= HeroPages::POOL && page <= HeroPages::SOUL) showPage(static_cast<HeroPages::Number>(page));
}

// ---- the selected hero

void NewFormationView::onHeroSelected() {
    // An event comes for an empty place as well; then there is a cell but no hero in it, and the
    // screen is cleared with null.
    const HeroCopyVO* const hero = lineUp->selectedCell()->heroVO();
    setCurrentSelectedHeroVO(hero ? hero->heroVO.get() : nullptr);
}

// Null empties the equipment and the middle panel. The pages aren't told and keep the hero they
// had, so setHeroData may count on a real one. Calling this with the same hero is how the others
// make the whole screen read him anew.
void NewFormationView::setCurrentSelectedHeroVO(HeroVo* hero) {
    hero_ = hero;
    equipment->resetHeroInfo(hero);
    middle->resetHeroVO(hero);
    if (hero)
        for (const auto& [number, page] : pages_) page->setHeroData(hero);
}

// ---- pages

void NewFormationView::showPage(HeroPages::Number number) {
    if (number != HeroPages::INFO && !pages_.contains(number)) {
        const Ref<HeroPage> page = HeroPages::getInstance()->create(number);
        // Leaves before anything is changed, so the page that was open stays in view.
        if (!page) return tell("功能暂未开放");
        page->moveTo(MIDDLE.x, MIDDLE.y);
        pages_[number] = containerSprite->addChild(page);
    }
    shown_ = number;
    middle->setVisible(number == HeroPages::INFO);
    equipment->setVisible(number == HeroPages::INFO);
    for (const auto& [other, page] : pages_) page->setVisible(other == number);
    // A page made just now has missed the selection. This must follow addChild, since a page such
    // as HeroMedalView can't fill itself before its mediator has given it the model.
    setCurrentSelectedHeroVO(hero_);
}

// ---- windows over the screen: made when they are first needed, and kept

template <class Window> Window* NewFormationView::open(Ref<Window>& window) {
    if (!window) window = make<Window>();
    return addChild(window);
}

void NewFormationView::onEmptyPlace(LeftHeroItemCell& place) {
    // A fieldNum of 0 marks a hero outside the line-up; with none of those the picker would have
    // nobody to offer.
    if (std::ranges::none_of(lineUp->heroList(), [](const auto& hero) { return hero->fieldNum == 0; }))
        return tell("没有可用的英雄");
    // The picker's event names just the hero, so the place he is meant for is remembered here.
    place_ = &place;
    HeroSelectWindow* const picker = open(heroPicker_);
    picker->initHeroList(lineUp->heroList());
    picker->showFromRight();
}

void NewFormationView::onHeroChosen(HeroCopyVO& hero) {
    // Each opening of the picker is good for one choice. The place is cleared as it is read, and a
    // second event finds none and is dropped.
    LeftHeroItemCell* const place = std::exchange(place_, nullptr);
    if (!place) return;
    // The hero goes in before the cell is selected, because onHeroSelected reads him from the
    // cell; the other way round the screen would show an empty place.
    lineUp->addHero(place, &hero);
    lineUp->selectCell(place);
    SoundManager::getInstance()->playSound(hero.heroVO->heroInfo()->voice);
}

void NewFormationView::showHeroDetailWindow() {
    if (!hero_) return;
    HeroDetailWindow* const window = open(detail_);
    window->setHeroByHeroVO(hero_);
    window->showFromRight();
}

// ---- equipment: the workshop adds the window for what is worn, which gets the piece's place in the bag

void NewFormationView::onEquipment(RightEquipCell& slot) {
    if (slot.isChongWu()) return tell("功能暂未开放");
    FeatureWindows::getInstance()->open<EquipmentDetailWindow>({slot.equipVo->itemSoleId});
}

void NewFormationView::onEmptySlot(RightEquipCell& slot) {
    if (slot.isChongWu()) return tell("功能暂未开放");
    if (!hero_) return;
    const auto pieces = getEquipByType(slot.index);
    if (pieces.empty()) {
        const auto& heroes = lineUp->heroList();
        // Looks for a hero outside the line-up who wears something in this slot. Slots count from
        // 1 and heroEquip from 0, so slot 3 reads element 2.
        const auto lender = std::ranges::find_if(heroes, [&](const auto& hero) {
            return hero->fieldNum == 0 && !hero->heroVO->heroEquip[static_cast<std::size_t>(slot.index - 1)].empty();
        });
        // Checked before the jump below, so the player isn't sent off to win a piece that one of
        // his heroes already has.
        if (lender != heroes.end())
            return tell(HtmlText::plain((*lender)->heroVO->hero_name()) + "把它穿回家了，点「一键穿戴」就换过来。");
        tell("背包里没有这样的行头，先去挣一件。");   // where he can win some
        const std::string link = StaticInfoManager::getInstance()->getJumpByEquipHole(slot.index);
        JumpConnection::jump(link, JumpConnection::FROM_TASK);
        return;
    }
    ItemSelectWindow* const picker = open(itemPicker_);
    picker->initItemList(pieces);
    picker->showFromRight();
}

void NewFormationView::onItemChosen(ItemSelectListScrollCell& cell) {
    // A cell stands for a piece or a pet, and equipmentVo decides which; without it heroPetVO has
    // to be set.
    if (cell.equipmentVo) equipment->resetEquip(*cell.equipmentVo);
    else equipment->resetChongWu(*cell.heroPetVO);
}

// ---- its mediator

NewFormationMediator::NewFormationMediator() {
    listen(everywhere, HeroDataEvent::HREODATAISUPDATE, &NewFormationMediator::refresh);
    listen(everywhere, HeroDataEvent::HEROTAKEONEQUIP, &NewFormationMediator::refresh);
    listen(everywhere, HeroBoardEvent::TAKE_OFF_SUCCESS, &NewFormationMediator::refresh);
    listen(everywhere, HeroPetEvent::Pet_Take_On_Success, &NewFormationMediator::refresh);
    listen(everywhere, HeroPetEvent::Pet_Take_Off_Success, &NewFormationMediator::refresh);
    listen(everywhere, BackpackDataEvent::ONE_KEY_EXCHANGE_GEM_BACK, &NewFormationMediator::onOneKey);
    listen(everywhere, BackpackDataEvent::ONE_KEY_EXCHANGE_EQUIPMENT_BACK, &NewFormationMediator::onOneKey);
    listen(everywhere, UserMEvent::UPDATA_FIGHT_VALUE, &NewFormationMediator::showStrength);
    listen(view, NewFormationEventNames::HERO_UPDATE_BUTTON_CLICK, &NewFormationMediator::showLevels);
    // First step of a chain: the heroes' pictures, then the resources in onPictures, then the
    // close button in onResourceLoaded. The second callback closes the screen instead.
    HeroPicture::loadAll(heroModel->getChangZhangHeroArr(), bind(&NewFormationMediator::onPictures),
                         bind(&NewFormationMediator::close));
}

void NewFormationMediator::onPictures() {
    load({.group = "formation", .name = "参战阵形", .atlas = "new_battleformation_gpu"});
}

void NewFormationMediator::onResourceLoaded() {
    listen(view->closeButton, GpuReelButton::MOUSE_CLICK, &NewFormationMediator::onReturn);
}

void NewFormationMediator::refresh() {
    // Setting the same hero again is the point: equipment, middle panel and pages all read his
    // data once more.
    if (view->currentSelectedHeroVO()) view->setCurrentSelectedHeroVO(view->currentSelectedHeroVO());
}

// Better gems, a rank or a star: all that is said about him, but no page starts anew.
void NewFormationMediator::showStrength() {
    if (view->currentSelectedHeroVO()) view->middle->resetHeroVO(view->currentSelectedHeroVO());
}

void NewFormationMediator::onOneKey() {
    // Passes both one-key results on as a plain "taken on" for whoever listens to that. This
    // mediator doesn't, so it has to call refresh itself.
    everywhere->raise(HeroBoardEvent::TAKE_ON_SUCCESS);
    refresh();
}

void NewFormationMediator::showLevels() {
    if (!view->currentSelectedHeroVO()) return;
    // Made anew each time, unlike the view's own windows, and filled before it slides in.
    const auto panel = make<HeroUpdatePanel>();
    panel->update(view->currentSelectedHeroVO());
    SYS::apps->addChild(panel)->showFromRight();
}

// From the medals he goes back to the hero.
void NewFormationMediator::onReturn() {
    if (view->shows(HeroPages::MEDAL)) view->showHeroInfoView();
    else close();
}

void NewFormationMediator::onDispose() {
    // The pictures loaded in the constructor are given back here, so each loadAll has its
    // unloadAll.
    BaseModuleMediator::onDispose();
    HeroPicture::unloadAll();
}

// ---- commands

void NewSaveFormationCommand::run(const Value& lineUp) {
    // The line-up travels with the callback, so that onSaved stores exactly what was sent,
    // whatever has been moved since.
    remote->load(RemoteList::SAVE_FORMATION, lineUp, bindToTheEnd(&NewSaveFormationCommand::onSaved, lineUp));
}

void NewSaveFormationCommand::onSaved(const Value& lineUp, const Value& reply) {
    if (!refusal(reply)) {
        heroModel->saveFomation(lineUp);
        tell(_lang("save_formation_success_Tip"));
    }
    // Raised after a refusal too, so whoever waits for the end of the save isn't left waiting. The
    // model keeps its old line-up in that case.
    here->raise(FormationHandlerEvent::FORMATION_SAVE_END);
}

// The recruit altar shows heroes whom the player does not have, too.
// Who is led to a page that isn't there is told so, and sees no other one.
void NewFormationStartCommand::openScreen(const Value::List& params) {
    // Asked before the screen is opened. No parameter, or a number below POOL, needs no registered
    // page and passes.
    if (!params.empty() && params.front().asInt() >= HeroPages::POOL &&
        !HeroPages::getInstance()->has(params.front().asInt()))
        return tell("功能暂未开放");
    PopupManager::getInstance()->showTopPanel<NewFormationView>({.params = params, .urgent = true});
}

void NewFormationStartCommand::openDetails(const Value::List& params) {
    if (params.empty()) return;
    const HeroInfo* const info = StaticInfoManager::getInstance()->getHeroInfoByHeroId(params.front().asText());
    if (!info) return;
    HeroDetailWindow* const window = SYS::apps->addChild(make<HeroDetailWindow>(HeroDetailWindow::PUB));
    // The same parameter is read as text for the table row and as a number for the player's own
    // hero. The row is required, and without it no window opens.
    window->setHeroVO(info, WiringHelper::getInstance()->getModel<HeroModel>()->getHeroById(params.front().asInt()));
    window->showFromRight();
}

// Shows nothing yet: it ties the windows to their openers, the change event to the save command,
// and the views to their mediators. A new page needs both an entry in HeroPages, so that showPage
// can create it, and a mediator of its own if it depends on a model.
void NewFormationStartCommand::run() {
    FeatureWindows::getInstance()->add<NewFormationView>(&NewFormationStartCommand::openScreen);
    FeatureWindows::getInstance()->add<HeroDetailWindow>(&NewFormationStartCommand::openDetails);
    context->command<NewSaveFormationCommand>(here, NewFormationHandlerEvent::NEW_FORMATION_CHANGE);
    context->mediate<NewFormationMediator>();
    context->mediate<LeftHeroListMediator>();
    context->mediate<RightEquipListMediator>();
    context->mediate<HeroDetailWindowMediator>();
    HeroPages::getInstance()->add<HeroPoolView>(HeroPages::POOL);
    context->mediate<HeroPoolMediator>();
    HeroPages::getInstance()->add<HeroSpiritView>(HeroPages::SPIRIT);
    context->mediate<HeroSpiritMediator>();
    context->mediate<SpiritCallMediator>();
    context->mediate<SpiritItemMediator>();
    HeroPages::getInstance()->add<HeroMedalView>(HeroPages::MEDAL);
    context->mediate<HeroMedalMediator>();
    context->mediate<MedalActivateMediator>();
}

}   // namespace zenka
