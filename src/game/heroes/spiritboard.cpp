#include "game/heroes/spiritboard.h"

#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/zenkastage.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/moviehelper.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float SPIRIT_SNAPS = 37;   // units from the middle of a cell
constexpr unsigned GREY = 0xB8C4C4;
constexpr double STEPS_OUT = 0.35, IS_SEEN = 0.6, FLIES = 0.3, NEXT_ONE = 0.1;

std::string pictureOf(const FairyInfo& fairy) { return imageUrl("fairy/" + fairy.fairy_pic); }

std::string nameOf(const FairyInfo& fairy, int size) {
    return HtmlText::format(fairy.fairy_name, HeroQualityFlag::getColorByType(fairy.fairy_quality), size);
}
std::string levelOf(const FairyInfo& fairy, int size) {
    return HtmlText::format(" LV" + std::to_string(fairy.fairy_level), GREY, size);
}

Point middleOf(const Display& thing, const Display* space) {
    return thing.pointIn(space, {thing.width() / thing.scaleX() / 2, thing.height() / thing.scaleY() / 2});
}

}   // namespace

// ---- a cell

SpiritItem::SpiritItem(int type, int index) : type(type), index(index), pic_(make<MiniLoader>(SIZE, SIZE)) {
    constexpr float KIND = 46, AROUND = 7;
    const LayoutPictures pictures("new_battleformation_gpu");
    const bool ofHero = type == FairyModel::HERO;
    back_ = addChild(make<FrameClip>(pictures.textures(ofHero ? "spiritItemSlotBg" : "spiritItemDepotBg")));
    if (ofHero) {
        kind_ = addChild(make<Image>(pictures.texture(fairy_slot_id() ? "spiritShield" : "spiritSword")));
        kind_->moveTo((SIZE - KIND) / 2, (SIZE - KIND) / 2);
        kind_->setAlpha(0.45f);
    }
    name_ = addChild(make<Label>("", TextStyle{.size = 16, .align = Align::CENTER, .outline = 1}));
    name_->setLineWidth(SIZE + 2 * AROUND);
    name_->moveTo(-AROUND, ofHero ? SIZE - 18 : SIZE);
    name_->setTouchable(false);
    resetCell();
}

void SpiritItem::onDispose() { pic_->dispose(); }

void SpiritItem::setVo(FairyInfoVo* fairy) {
    vo_ = fairy;
    name_->setMarkup(fairy ? nameOf(*fairy->fairyInfo, 16) + levelOf(*fairy->fairyInfo, 16) : "");
    pic_->load(fairy ? pictureOf(*fairy->fairyInfo) : "");
}

void SpiritItem::setLock(bool isLock, int level) {
    isLock_ = isLock;
    kind_->setVisible(!isLock);
    if (!txtNeedLv_) {
        txtNeedLv_ = addChild(make<Label>("", TextStyle{.size = 20, .colour = GREY, .align = Align::CENTER}));
        txtNeedLv_->setLineWidth(50);
        txtNeedLv_->moveTo((SIZE - 50) / 2, 18);
    }
    txtNeedLv_->setText(isLock ? std::to_string(level) + "级开启" : "");
}

void SpiritItem::showEnableStatus(bool canTake) { back_->setFrame(canTake ? 1 : 0); }

void SpiritItem::resetCell() {
    addChild(pic_)->moveTo(0, 0);
    addChild(name_);   // stays on top
}

void SpiritItem::playEff(const Callback<>& then) {
    const auto light = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_effect_gpu", "spiritEff", false);
    if (!light) return then();
    light->rate = 36;
    light->setTouchable(false);
    MovieHelper::getInstance()->playMovie(light, this, (SIZE - light->width()) / 2, (SIZE - light->height()) / 2, then);
}

// He steps out of the lantern, large enough to be seen, and flies to his cell.
void SpiritItem::flyIn(const FairyInfoVo& fairy, Company company, const Callback<>& landed) {
    const Display* const from = dragon.get();
    if (!from) return playEff(landed);
    Display* const sky = from->parent();
    const Point lantern = middleOf(*from, sky);
    const auto flier = sky->addChild(make<Display>());
    flier->setTouchable(false);
    const auto look = flier->addChild(make<MiniLoader>(SIZE, SIZE));
    look->load(pictureOf(*fairy.fairyInfo));
    look->moveTo(-SIZE / 2, -SIZE / 2);
    const auto name = flier->addChild(make<Label>("", TextStyle{.size = 20, .align = Align::CENTER, .outline = 1}));
    name->setLineWidth(2 * SIZE);
    if (company == ALONE) name->setMarkup(nameOf(*fairy.fairyInfo, 20));
    name->moveTo(-SIZE, SIZE / 2);
    flier->moveTo(lantern.x, lantern.y);
    flier->setScale(0.2f);

    const auto light = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_effect_gpu", "spiritEff", false);
    if (light) {
        light->rate = 24;
        light->setScale(company == ALONE ? 3.f : 1.f);
        light->setTouchable(false);
        MovieHelper::getInstance()->playMovie(light, sky, lantern.x - light->width() / 2,
                                              lantern.y - light->height() / 2);
    }
    constexpr float RISES = 100, APART = 80;
    const float aside = company == ALONE ? lantern.x : lantern.x + APART * static_cast<float>(index % 5 - 2);
    gameClock()->tween(flier, STEPS_OUT, {toScale(1.6f), toX(aside), toY(lantern.y - RISES)}, {.ease = Ease::BACK_OUT});
    gameClock()->after(STEPS_OUT + IS_SEEN, bind(&SpiritItem::onAbove, flier, landed));
}

void SpiritItem::onAbove(Display* flier, const Callback<>& landed) {
    const Point home = pointIn(flier->parent(), {SIZE / 2, SIZE / 2});
    gameClock()->tween(flier, FLIES, {toX(home.x), toY(home.y), toScale(1)},
                       {.then = bind(&SpiritItem::onLanded, flier, landed)});
}

void SpiritItem::onLanded(Display* flier, const Callback<>& landed) {
    flier->dispose();
    playEff(landed);
}

// ---- the cells of a store

SpiritItem* SpiritCells::add(int type, int index, Point at) {
    SpiritItem* const cell = addChild(make<SpiritItem>(type, index));
    cell->moveTo(at.x, at.y);
    constexpr const char* NAMES[] = {"", "temp", "depot", "slot"};
    cell->name = NAMES[type] + std::to_string(index);
    return cell;
}

SpiritItem* SpiritCells::getNearestItem(const Touch& touch, const FairyInfoVo& dragged) const {
    for (const auto& child : children()) {
        auto* const cell = static_cast<SpiritItem*>(child.get());
        const Point finger = touch.in(cell);
        if (std::hypot(finger.x - SpiritItem::SIZE / 2, finger.y - SpiritItem::SIZE / 2) < SPIRIT_SNAPS &&
            takes(*cell, dragged))
            return cell;
    }
    return nullptr;
}

void SpiritCells::showEnableStatus(const FairyInfoVo& dragged) {
    for (const auto& child : children()) {
        auto& cell = static_cast<SpiritItem&>(*child);
        cell.showEnableStatus(takes(cell, dragged));
    }
}

void SpiritCells::hideEnableStatus() {
    for (const auto& child : children()) static_cast<SpiritItem&>(*child).showEnableStatus(false);
}

bool SlotCell::takes(const SpiritItem& cell, const FairyInfoVo& dragged) const {
    return !cell.isLock() && cell.fairy_slot_id() == dragged.fairyInfo->fairy_slot_id;
}

// ---- dragging

SpiritItem* SpiritBoard::add(SpiritCells* cells, int type, int index, Point at) {
    SpiritItem* const cell = cells->add(type, index, at);
    listen(cell, SpiritItem::ONMOUSECLICK, &SpiritBoard::onTap);
    listen(cell, SpiritItem::ONMOUSEMOVEFAR, &SpiritBoard::startDrag);
    listen(cell, SpiritItem::ONMOUSEMOVE, &SpiritBoard::track);
    listen(cell, SpiritItem::ONMOUSEUP, &SpiritBoard::drop);
    return cell;
}

void SpiritBoard::onTap(const Event& event) {
    auto& cell = static_cast<SpiritItem&>(event.source);
    if (cell.vo()) raise(CLICKSPIRITITEM, cell);
}

void SpiritBoard::startDrag(const Event& event) {
    auto& cell = static_cast<SpiritItem&>(event.source);
    if (!cell.vo()) return;
    selectedItem = &cell;
    Core::stage()->addChild(cell.picContainer());   // above everything
    for (SpiritCells* const cells : cells_) cells->showEnableStatus(*cell.vo());
    track();
}

void SpiritBoard::track() {
    if (!selectedItem) return;
    if (!selectedItem->vo()) return endDrag();   // he was on his way already, and has arrived
    findedItem = nullptr;
    for (const SpiritCells* const cells : cells_)
        if (!findedItem) findedItem = cells->getNearestItem(selectedItem->touch, *selectedItem->vo());
    Display* const pic = selectedItem->picContainer();
    const Point finger = selectedItem->touch.in(pic->parent());
    const Point at = findedItem ? findedItem->pointIn(pic->parent(), {0, 0})
                                : Point{finger.x - pic->width() / 2, finger.y - pic->height() / 2};
    pic->moveTo(at.x, at.y);
}

void SpiritBoard::endDrag() {
    if (!selectedItem) return;
    if (!selectedItem->disposed()) selectedItem->resetCell();
    for (SpiritCells* const cells : cells_) cells->hideEnableStatus();
    selectedItem = nullptr;
}

void SpiritBoard::drop() {
    track();   // somebody may have left or arrived since the finger has moved
    if (!selectedItem) return;
    const Ref<SpiritItem> from = selectedItem, to = std::exchange(findedItem, nullptr);
    endDrag();
    if (to && to != from && !from->touch.lost) raise(FINDSPIRITITEM, *from, *to);
}

// ---- merging

void SpiritBoard::showComfirm(FairyModel* model, SpiritItem& from, SpiritItem& to, HeroVo* hero) {
    const bool isFirst = FairyModel::devours(*from.vo(), *to.vo());
    const FairyInfoVo &best = isFirst ? *from.vo() : *to.vo(), &rest = isFirst ? *to.vo() : *from.vo();
    if (FairyModel::checkFairyIsMax(best)) return tell(_lang("SYS_ERROR_1111"));
    const std::string question = _lang(
        "fairy_txt_9",
        {{"curName", nameOf(*best.fairyInfo, 22)}, {"tarName", nameOf(*rest.fairyInfo, 22)}, {"exp", rest.curExp()}});
    AlertModule::getInstance()->showAlert(
        question, {.labels = {"确定", "取消"},
                   .onOk = bind(&SpiritBoard::onAgreed, Ref<FairyModel>(model), Ref<SpiritItem>(&from),
                                Ref<SpiritItem>(&to), Ref<HeroVo>(hero), best.fairyInfo->fairy_slot_id)});
}

void SpiritBoard::onAgreed(const Ref<FairyModel>& model, const Ref<SpiritItem>& from, const Ref<SpiritItem>& to,
                           const Ref<HeroVo>& hero, int kind) {
    if (to->type == FairyModel::HERO && kind != to->slotType) return tell(_lang("SYS_ERROR_1112"));
    send(*model, *from, *to, hero);
}

void SpiritBoard::send(FairyModel& model, const SpiritItem& from, const SpiritItem& to, HeroVo* hero) {
    switch (to.type) {
    case FairyModel::TEMPORARY: return model.fairyForTmp(from.type, from.index, to.index);
    case FairyModel::PERMANENT: return model.fairyForPmt(from.type, from.index, to.index, hero);
    case FairyModel::HERO: return model.fairyForSlot(from.type, from.index, to.index, hero);
    }
}

// ---- what is known about one

// clang-format off
const Layout SpiritItemDetail::LAYOUT{"base_ui2_gpu", {
    control<ItemIcon>({50, 60}).as(&SpiritItemDetail::icon_).untouchable(),
    label({150, 60, 320}, {.size = 22}).as(&SpiritItemDetail::name_),
    label({150, 100, 320}, {.size = 22}).as(&SpiritItemDetail::kind_),
    label({150, 140, 320}, {.size = 22}).as(&SpiritItemDetail::gain_),
    label({50, 200, 390}, {.size = 20, .colour = 0xE0D6B0}).named("words"),
}};
// clang-format on

SpiritItemDetail::SpiritItemDetail(const FairyInfoVo& fairy) {
    constexpr int SIZE = 22;
    const FairyInfo& row = *fairy.fairyInfo;
    build(LAYOUT);
    inTheMiddle();
    icon_->loadPic(pictureOf(row));
    name_->setMarkup(
        nameOf(row, SIZE) + levelOf(row, SIZE) +
        HtmlText::format(" （" + std::to_string(fairy.curExp()) + "/" + std::to_string(fairy.maxExp()) + "）", GREY,
                         SIZE));
    kind_->setText(_lang(row.fairy_slot_id == 0 ? "fairy_tip_4" : "fairy_tip_5"));
    gain_->setMarkup(
        row.fairy_attribute_name() +
        (row.add_value_1 > 0 ? HtmlText::format("+" + std::to_string(row.add_value_1), 0x68CD03, SIZE) : ""));
    static_cast<Label&>(*contentContainer->child("words")).setText(row.fairy_des);
}

// ---- a cell follows what happens to its spirit

SpiritItemMediator::SpiritItemMediator() {
    listen(everywhere, FairyEvent::CALL_FAIRY_SUCCESS, &SpiritItemMediator::onCalled);
    listen(everywhere, FairyEvent::EXCHANGE_FAIRY_SUCCESS, &SpiritItemMediator::onExchanged);
    listen(everywhere, FairyEvent::CALL_FAIRY_ALL_SUCCESS, &SpiritItemMediator::onCalledAll);
    listen(everywhere, FairyEvent::DEVOUR_FAIRY_ALL_SUCCESS, &SpiritItemMediator::onDevoured);
    listen(everywhere, FairyEvent::FAIRY_TMP_SUCCESS, &SpiritItemMediator::onMoved);
    listen(everywhere, FairyEvent::FAIRY_PMT_SUCCESS, &SpiritItemMediator::onMoved);
    listen(everywhere, FairyEvent::FAIRY_SLOT_SECCESS, &SpiritItemMediator::onMoved);
}

FairyInfoVo* SpiritItemMediator::entry() const {
    const auto cell = static_cast<std::size_t>(view->index) - 1;
    switch (view->type) {
    case FairyModel::TEMPORARY: return model->tmpBagData()[cell];
    case FairyModel::PERMANENT: return model->pmtBagData()[cell];
    default: return view->hero.get() ? view->hero.get()->heroFairyInfo[cell].get() : nullptr;
    }
}

void SpiritItemMediator::onCalled(const FairyGain& gain) {
    if (view->type == FairyModel::TEMPORARY && view->index == gain.index) appear(SpiritItem::ALONE);
}

void SpiritItemMediator::onExchanged(const FairyGain& gain) {
    if (view->type == FairyModel::TEMPORARY && view->index == gain.index)
        view->playEff(bind(&SpiritItemMediator::show));
}

// After a row of calls they come one after the other.
void SpiritItemMediator::onAll(bool fromDragon) {
    if (view->type != FairyModel::TEMPORARY) return;
    if (view->vo() || !entry()) return show();
    if (fromDragon)
        gameClock()->after(NEXT_ONE * view->index, bind(&SpiritItemMediator::appear, SpiritItem::AMONG_OTHERS));
    else view->playEff(bind(&SpiritItemMediator::show));
}

void SpiritItemMediator::appear(SpiritItem::Company company) {
    if (const FairyInfoVo* const fairy = entry()) view->flyIn(*fairy, company, bind(&SpiritItemMediator::show));
}

// A reply may come when the screen shows another hero already.
void SpiritItemMediator::onMoved(const FairyMove& move) {
    const auto isAt = [&](int type, int cell) {
        return view->type == type && view->index == cell &&
               (type != FairyModel::HERO || view->hero.get() == move.heroVo.get());
    };
    if (isAt(move.type, move.currentId) || isAt(move.store, move.targetId)) show();
}

}   // namespace zenka
