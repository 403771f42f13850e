#include "game/companions/petwindows.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkastage.h"
#include "game/player/heromodel.h"
#include "game/resources/languagemanager.h"
#include "game/ui/holemaskback.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float ROW = 128, BEYOND = -700;

}   // namespace

// ---- a pet in a list

// clang-format off
const Layout SingleHeroPetUI::LAYOUT{"base_ui2_gpu", {
    still("equipListCellBackMovie", {}).from("base_ui3_gpu").as(&SingleHeroPetUI::back_),
    control<ItemIcon>({16, 18}).as(&SingleHeroPetUI::icon_).untouchable(),
    label({116, 16, 190}, {.size = 22, .bold = true}).as(&SingleHeroPetUI::name_),
    label({308, 18, 90}, {.size = 20, .colour = 0xFFFF00}).as(&SingleHeroPetUI::level_),
    image("property_Bg", {108, 76}).from("new_hero_pet_gpu"),
    label({120, 81, 200}, {.size = 18}).as(&SingleHeroPetUI::growth_),
    label({116, 46, 190}, {.size = 18, .bold = true}).as(&SingleHeroPetUI::owner_),
    image("zhuangbei_Yu_BG0000", {320, 48}).as(&SingleHeroPetUI::isWorn_),
    image("zhuangbei_WeiZB_BG", {320, 48}).as(&SingleHeroPetUI::isFree_),
    image("DaGouBG", {354, 70}).as(&SingleHeroPetUI::box_),
    image("GouGouPic", {355, 72}).as(&SingleHeroPetUI::tick_),
}};
// clang-format on

SingleHeroPetUI::SingleHeroPetUI(HeroPetVO* pet, bool canSelect) : data(pet) {
    LAYOUT.build(this);
    name = "pet" + std::to_string(pet->userPetId);
    name_->setText(pet->pet_name);
    name_->setColour(HeroQualityFlag::getColorByType(pet->type() + 1));
    level_->setText("LV" + std::to_string(pet->pet_current_Lv()));
    icon_->loadPic(pet->pet_icon_url());
    growth_->setText("成长 " +
                     _lang("pet_grow_props_value", {{"current", pet->currentGrowValue}, {"max", pet->maxGrowValue}}));
    box_->setVisible(canSelect);
    isWorn_->setVisible(!canSelect && pet->isWorn());
    isFree_->setVisible(!canSelect && !pet->isWorn());
    setSelected(false);
    const HeroVo* const owner = canSelect ? nullptr : HeroModel::getUserHeroVOByHeroId(pet->userHeroId);
    if (!owner) return;
    owner_->setText(owner->hero_name());
    owner_->setColour(HeroQualityFlag::getColorByType(owner->heroInfo()->type));
}

void SingleHeroPetUI::setSelected(bool selected) {
    back_->setFrame(selected ? 1 : 0);
    tick_->setVisible(selected && box_->visible());
}

// ---- the list that food is chosen from

// clang-format off
const Layout NewSelectHeroPetWin::LAYOUT{"base_ui2_gpu", {
    control<HoleMaskBack>({}).named("mask"),
    group({0, 60}, {
        slice("popWindowBackImage", {10, 10, 458, 500}),
        control<ZenkaScroller>({31, 30}, 415.f, 3 * ROW).as(&NewSelectHeroPetWin::scroller_),
        button("BigSureButton", {149, 426}).as(&NewSelectHeroPetWin::sureBtn),
        slice("fullscreenBorderImage", {0, 0, 478, 520}).untouchable(),
    }).as(&NewSelectHeroPetWin::content_),
}};
// clang-format on

NewSelectHeroPetWin::NewSelectHeroPetWin() {
    LAYOUT.build(this);
    auto* const mask = static_cast<HoleMaskBack*>(child("mask"));
    mask->reSizeMaskBack(screenWidth(), screenHeight());
    scroller_->vPageSize = ROW;
    listen(this, SingleHeroPetUI::ITEM_SELECTED, &NewSelectHeroPetWin::onSelected);
    slides(mask, content_, (screenWidth() - 478) / 2, BEYOND);
}

void NewSelectHeroPetWin::showHeroPetList(const Pets& pets, const Pets& selected) {
    const auto list = make<List>(ROW);
    rows_.clear();
    for (HeroPetVO* pet : pets) {
        const auto& row = rows_.emplace_back(make<SingleHeroPetUI>(pet, true));
        row->setSelected(std::ranges::count(selected, pet));
        list->add(row);
    }
    scroller_->setSrc(list);
    scroller_->goToVPage(0, false);
}

NewSelectHeroPetWin::Pets NewSelectHeroPetWin::getSelectedDatas() const {
    Pets pets;
    for (const auto& row : rows_)
        if (row->isSelected()) pets.push_back(row->data);
    return pets;
}

// ---- the window

// clang-format off
const Layout NewHeroPetOperateWin::LAYOUT{"base_ui2_gpu", {
    slice("popWindowAlphaMaskImage", {}).as(&NewHeroPetOperateWin::mask_),
    group({0, 58}, {
        slice("fullscreenRedBackImage", {10, 10, 672, 503}),
        image("equipInfoBack2", {10, 421}).from("base_ui3_gpu"),
        control<NewHeroPetInfoBoard>({}).as(&NewHeroPetOperateWin::informationBoard),
        control<NewHeroPetXiLianBoard>({}).as(&NewHeroPetOperateWin::xilianBoard),
        control<NewHeroPetUpgradeBoard>({}).as(&NewHeroPetOperateWin::upgradeBoard),
        control<NewHeroPetChengzhangBoard>({}).as(&NewHeroPetOperateWin::chengzhangBoard),
        slice("fullscreenBorderImage", {0, 0, 692, 523}).untouchable(),
        button("closeButtonNew", {640, -8}).click(&NewHeroPetOperateWin::hideView),
    }).as(&NewHeroPetOperateWin::content_),
}};
// clang-format on

NewHeroPetOperateWin::NewHeroPetOperateWin() {
    LAYOUT.build(this);
    mask_->setWidth(screenWidth()), mask_->setHeight(screenHeight());
    informationBoard->setOperateCallback(bind(&NewHeroPetOperateWin::onWish));
    xilianBoard->setOperateCallback(bind(&NewHeroPetOperateWin::onWish));
    for (GpuReelButton* button : {xilianBoard->returnBtn, upgradeBoard->returnBtn, chengzhangBoard->returnBtn})
        listen(button, GpuReelButton::MOUSE_CLICK, &NewHeroPetOperateWin::onReturn);
    for (SingleEatHeroPetItem* place : upgradeBoard->places)
        listen(place, SingleEatHeroPetItem::ONMOUSECLICK, &NewHeroPetOperateWin::onPlace);
    for (const auto& [button, wish] : {std::pair{xilianBoard->xilianBtn, PetWish::START_XILIAN},
                                       {chengzhangBoard->xilianBtn, PetWish::REFRESH_CHENGZHANG},
                                       {upgradeBoard->autoAddBtn, PetWish::AUTO_EATING},
                                       {upgradeBoard->upgradeBtn, PetWish::START_EATING}})
        listenWith(button, GpuReelButton::MOUSE_CLICK, boundFor<>(bind(&NewHeroPetOperateWin::onWish, wish)), false,
                   {});
    setBoardType(NONE);
    slides(mask_, content_, (screenWidth() - 692) / 2, BEYOND);
}

NewHeroPetBaseBoard* NewHeroPetOperateWin::shown() const {
    switch (board_) {
    case INFORMATION_BOARD: return informationBoard;
    case XILIAN_BOARD: return xilianBoard;
    case UPGRADE_BOARD: return upgradeBoard;
    case CHENGZHANG_BOARD: return chengzhangBoard;
    case NONE: break;
    }
    return nullptr;
}

void NewHeroPetOperateWin::setBoardType(Board board) {
    board_ = board;
    for (NewHeroPetBaseBoard* each :
         std::initializer_list<NewHeroPetBaseBoard*>{informationBoard, xilianBoard, upgradeBoard, chengzhangBoard})
        each->setVisible(each == shown());
    setData(pet_);
}

void NewHeroPetOperateWin::setData(HeroPetVO* pet) {
    if (!pet) return;
    pet_ = pet;
    if (NewHeroPetBaseBoard* const board = shown()) board->setData(pet);
}

void NewHeroPetOperateWin::onWish(PetWish wish) {
    switch (wish) {
    case PetWish::SHOW_UPGRADE: return setBoardType(UPGRADE_BOARD);
    case PetWish::SHOW_XILIAN: return setBoardType(XILIAN_BOARD);
    case PetWish::SHOW_CHENGZHANG: return setBoardType(CHENGZHANG_BOARD);
    case PetWish::CHANGE: return raise(DISPLAY_CHANGE_HERO_PET_BOARD);
    case PetWish::DELETE: return raise(DELETE_RELATIONSHIP_PET);
    case PetWish::UPDATE_XILIAN_COST: return raise(UPDATE_XILIAN_COST);
    case PetWish::SHOW_XILIAN_ALERT: return raise(SHOW_XILIAN_ALERT);
    case PetWish::REQUEST_OPEN_SECOND_SKILL: return raise(REQUEST_OPEN_SECOND_SKILL);
    case PetWish::SHOW_XILIAN_ALERT_1: return raise(SHOW_XILIAN_ALERT_1);
    case PetWish::SHOW_XILIAN_ALERT_2: return raise(SHOW_XILIAN_ALERT_2);
    case PetWish::START_XILIAN: return raise(START_XILIAN_SKILL);
    case PetWish::REFRESH_CHENGZHANG: return raise(REFRESH_PET_CHENG_ZHANG_VALUE);
    case PetWish::AUTO_EATING: return raise(GET_AUTO_EATING_DATA);
    case PetWish::START_EATING: return raise(START_EATING_PET);
    }
}

void NewHeroPetOperateWin::onReturn() {
    if (returnType == TO_INFORMATION) setBoardType(INFORMATION_BOARD);
    else hideView();
}

void NewHeroPetOperateWin::hideView() {
    if (!isOpen()) return;
    pet_ = nullptr;
    returnType = CLOSES;
    setBoardType(NONE);
    MyDisplayObjectEffect::hideView();
}

// Whoever opened the window fills the list.
void NewHeroPetOperateWin::onPlace() {
    if (!selectHeroPetWin) selectHeroPetWin = make<NewSelectHeroPetWin>();
    selectHeroPetWin->data = upgradeBoard->data();
    addChild(selectHeroPetWin)->showFromRight();
    raise(SELECT_EATING_PET);
}

}   // namespace zenka
