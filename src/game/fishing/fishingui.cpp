#include "game/fishing/fishingui.h"

#include "game/common/imageguiderevent.h"
#include "game/fishing/fishingmodel.h"
#include "game/fishing/fishirode.h"
#include "game/fishing/fishitemview.h"
#include "game/fishing/movebar.h"
#include "game/player/imageguidermodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/town.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/tooltip.h"

#include <algorithm>

namespace zenka {

using namespace layout;

namespace {

constexpr float POND_LEFT = 15, POND_WIDTH = 792, POND_HEIGHT = 426;
constexpr Point FIRST_SLOT{43, 430};
constexpr float SLOT = 88;
constexpr int GOLD_GRADE = 3;   // from which VIP grade on gold may be fished for
constexpr int MIDDLE_SLOT = 5;

// What fish bring, by the numbers of their rows.
constexpr std::pair<const char*, const char*> KINDS[] = {{"1", "fish_gold"},
                                                         {"2", "SYS_COMMON_SCORE"},
                                                         {"5", "fish_shengwang"},
                                                         {"10", "fish_tili"},
                                                         {"11", "fish_yuanbao"}};

// Takes casts and pulls; the picture lies behind it.
class Pond : public Display {
protected:
    Rect area() const override { return {0, 0, POND_WIDTH, POND_HEIGHT}; }
};

std::string nameOf(const std::string& kind) {
    for (const auto& [number, text] : KINDS)
        if (kind == number) return _lang(text);
    return "";
}

}   // namespace

// ---- The seconds, and what has happened

FishingNumber::FishingNumber() {
    constexpr int COUNT = 16, TWO_FIGURES = 10;
    const LayoutPictures pictures("new_fishing_gpu");
    for (int number = 0; number < COUNT; ++number) {
        Display* const picture = addChild(make<Image>(
            pictures.texture("mcNumber00" + std::string(number < TWO_FIGURES ? "0" : "") + std::to_string(number))));
        if (number >= TWO_FIGURES) picture->setX(-30);
        numbers_.push_back(picture);
    }
    setTouchable(false);
    gotoAndStop(1);
}

void FishingNumber::gotoAndStop(int frame) {
    for (int number = 0; Display* const picture : numbers_) picture->setVisible(++number == frame);
}

FishRecord::FishRecord() {
    txt_ = addChild(make<Label>("", TextStyle{.size = 16, .outline = 2}));
    txt_->setLineWidth(160);   // beside the bars
    setTouchable(false);
}

void FishRecord::show(const std::vector<std::string>& lines) {
    std::string all;
    for (const std::string& line : lines) all += line + (line.ends_with(' ') ? "" : " ");
    std::ranges::replace(all, ' ', '\n');   // in a sum, each amount has a line
    txt_->setMarkup(all);
    txt_->setY(-txt_->textHeight());
}

// ---- The board

// clang-format off
const Layout FishingUI::LAYOUT{"new_fishing_gpu", {
    control<FishiRode>({}).as(&FishingUI::mcRod),
    image("McTipToFish0000", {150, 62}).as(&FishingUI::mcTipToFish).untouchable(),
    image("McTipHarvest0000", {150, 62}).as(&FishingUI::mcTipHarvest).untouchable(),
    image("ResFishingTimeOut0000", {190, 160, 462, 129}).named("noCasts").as(&FishingUI::fishTimeOutImage).untouchable(),
    label({180, 268, 480}, {.size = 22, .align = Align::CENTER, .outline = 2}).as(&FishingUI::harvestTip).untouchable(),
    control<Pond>({POND_LEFT, 0}).named("pond").as(&FishingUI::mcRodClick),
    button("GoldFishButton", {816, 18}).as(&FishingUI::goldFishButton),
    button("autoFishButton", {816, 142}).as(&FishingUI::autoFishButton),
    button("autoHarvestButton", {816, 266}).as(&FishingUI::autoHarvestButton),
    button("ResAoyiButton", {26, 14}).as(&FishingUI::btnTip),
    label({120, 34, 300}, {.size = 24, .wraps = false, .outline = 2}).as(&FishingUI::txtCount).untouchable(),
    control<MoveBar>({180, 300}).named("moveBar").as(&FishingUI::moveBar),
    control<FishRecord>({30, 400}).as(&FishingUI::record),
    control<FishingNumber>({690, 290}).as(&FishingUI::mcNumber),
    control<TimeMoveBar>({270, 376}).as(&FishingUI::timeMoveBar),
}};
// clang-format on

FishingUI::FishingUI() {
    LAYOUT.build(this);
    gainMc = make<GainAnimation>();
    harvestTip->setText(_lang("fish_getFish_tip"));
}

int FishingUI::imageGuiderID() const { return ImageGuiderModuleConst::DIAO_YU; }

void FishingUI::importFish(const std::vector<Ref<FishVo>>& fish) {
    for (std::size_t i = 0; i < fish.size(); ++i) {
        if (i < slots_.size()) {
            slots_[i]->importVo(fish[i]);
            continue;
        }
        const auto slot = make<FishItemView>();
        slot->importVo(fish[i]);   // its mediator looks for it
        slot->moveTo(FIRST_SLOT.x + SLOT * static_cast<float>(i), FIRST_SLOT.y);
        slots_.push_back(addChild(slot));
    }
    addChild(gainMc);   // over the slots
}

void FishingUI::showUi() {
    showFishingCount();
    setBtnOneKeyFishing();
}

void FishingUI::showFishingCount() {
    if (vo->countMax > 0)   // the server has answered
        txtCount->setText(_lang("fish_last") + std::to_string(std::max(0, vo->count())) + "/" +
                          std::to_string(vo->countMax));
}

void FishingUI::showStyle(FishingVo::Style style) {
    for (Display* const part : std::initializer_list<Display*>{mcTipToFish, mcTipHarvest, fishTimeOutImage, harvestTip,
                                                               moveBar, mcNumber, timeMoveBar, mcRod})
        part->setVisible(false);
    mcRodClick->setTouchable(false);
    goldFishButton->setEnabled(false), autoFishButton->setEnabled(false);
    if (style != FishingVo::BITES) mcRod->reset();

    switch (style) {
    case FishingVo::RESTS: return showNoCasts();
    case FishingVo::READY:
        if (vo->count() <= 0) return showNoCasts();
        mcRodClick->setTouchable(true);
        mcTipToFish->setVisible(true);
        moveBar->stopMove();
        return setBtnOneKeyFishing();
    case FishingVo::WAITS:
        moveBar->restart();
        moveBar->setVisible(true), mcRod->setVisible(true);
        mcTipHarvest->setVisible(true), timeMoveBar->setVisible(true);
        return;
    case FishingVo::BITES:
        moveBar->startMove();
        mcRod->startMoveRode();
        moveBar->setVisible(true), mcRod->setVisible(true);
        mcNumber->setVisible(true), harvestTip->setVisible(true);
        showTime2();   // its seconds may run already
        mcRodClick->setTouchable(true);
        return;
    case FishingVo::BY_ITSELF:
        moveBar->restart();
        mcRod->setVisible(true);
        return;
    }
}

void FishingUI::showNoCasts() {
    moveBar->stopMove();
    fishTimeOutImage->setVisible(vo->countMax > 0);   // until then nobody knows
    setBtnOneKeyFishing();
}

void FishingUI::setBtnOneKeyFishing() {
    if (vo->style() != FishingVo::RESTS && vo->style() != FishingVo::READY) return;
    const bool can = vo->canOneKeyFishing && vo->count() > 0;
    autoFishButton->setEnabled(can);
    goldFishButton->setEnabled(can && mayFishForGold);
}

void FishingUI::cacheRodePlace(Point inPond) {
    mcRod->setRodePlace({std::clamp(inPond.x, 70.f, 870.f) + POND_LEFT, std::clamp(inPond.y, 190.f, 280.f)});
}

void FishingUI::showFishAnim(int slot) {
    constexpr float HALF_SLOT = 42;
    gainMc->playTo({FIRST_SLOT.x + HALF_SLOT + SLOT * static_cast<float>(slot - 1), FIRST_SLOT.y});
}

// ---- Between the board and the model

FishingUIMediator::FishingUIMediator() {
    refresh();

    listen(everywhere, FishDataEvent::UPDATEALLDATA, &FishingUIMediator::refresh);
    listen(everywhere, FishDataEvent::FISHINGTIME1CHANGE, &FishingUIMediator::onWait);
    listen(everywhere, FishDataEvent::FISHINGSUCCED, &FishingUIMediator::onCaught);
    listen(everywhere, FishDataEvent::ONEKEYFISHINGSUCCED, &FishingUIMediator::onAllCast);
    listen(everywhere, FishDataEvent::USEFISHSUCCED, &FishingUIMediator::onUsed);
    listen(everywhere, FishDataEvent::USEALLFISHSUCCED, &FishingUIMediator::onAllUsed);
    listen(everywhere, FishDataEvent::SEVERERRO, &FishingUIMediator::onRefused);
    listen(view->vo, FishDataEvent::FISHINGSTYLECHANGE, &FishingUIMediator::onStyle);
    listen(view->vo, FishDataEvent::FISHINGLEFTCOUNT, &FishingUIMediator::onCount);
    listen(view->vo, FishDataEvent::FISHINGTIME2CHANGE, &FishingUIMediator::onSecond);
    listen(view->mcRodClick, Touch::EVENT, &FishingUIMediator::onPond);
    listen(view->autoHarvestButton, GpuReelButton::MOUSE_CLICK, &FishingUIMediator::onHarvest);
    listen(view->autoFishButton, GpuReelButton::MOUSE_CLICK, &FishingUIMediator::onAuto);
    listen(view->goldFishButton, GpuReelButton::MOUSE_CLICK, &FishingUIMediator::onGold);

    const Value grade{{"x", VipHelp::needVipGrade(FishingModel::ALL_AT_ONCE)}, {"gold", GOLD_GRADE}};
    ToolTip::getInstance()->setTip<GpuHtmlTootip>(view->btnTip, {.tooltip = _lang("fish_aoyi", grade), .width = 400});
    view->record->show(fishingModel->recordArray());
    if (view->vo->style() == FishingVo::WAITS) onWait();   // the line was left in the water
    fishingModel->getDataFromSever();
    imageGuiderModel->startGuider(view->imageGuiderID());
}

void FishingUIMediator::refresh() {
    view->mayFishForGold = userModel->userVo()->vip >= GOLD_GRADE;
    view->vo = fishingModel->vo();
    view->importFish(fishingModel->fishVect());
    view->showUi();
    onStyle();
}

void FishingUIMediator::onStyle() {
    const FishingVo::Style style = view->vo->style();
    if (style == FishingVo::BITES) pulled_ = false;
    view->showStyle(style);
    showHarvest();
    if (style == FishingVo::WAITS || style == FishingVo::BITES) view->autoHarvestButton->setEnabled(false);
}

void FishingUIMediator::showHarvest() {
    view->autoHarvestButton->setEnabled(std::ranges::any_of(fishingModel->fishVect(), &FishVo::count));
}

// What the player does

void FishingUIMediator::onPond(const Touch& touch) {
    if (touch.phase != Touch::Phase::ENDED || touch.lost) return;
    if (view->vo->style() == FishingVo::BITES) return pull();
    if (view->vo->style() != FishingVo::READY || view->vo->count() <= 0) return;
    view->cacheRodePlace(touch.in(view->mcRodClick));
    here->raise(FishingViewEvent::BEGINFISHING);
    view->mcRod->throwLine();
}

void FishingUIMediator::pull() {
    const int stop = view->moveBar->stopMove();
    if (!std::exchange(pulled_, true)) here->raise(FishingViewEvent::GETFISH, MoveBar::gradeOf(stop));
}

void FishingUIMediator::onHarvest() { here->raise(FishingViewEvent::GAINALLFISH); }

// What becomes of it

void FishingUIMediator::onWait() { view->timeMoveBar->startMove(*view->vo); }

void FishingUIMediator::onSecond() {
    if (view->vo->style() != FishingVo::BITES) return;
    if (view->vo->time2() == 0) pull();   // the game pulls for a player who hesitates
    else view->showTime2();
}

void FishingUIMediator::onCount(int count) {
    if (count <= 0) {
        tell(_lang("fish_get_tip7"));
        view->showStyle(FishingVo::RESTS);
        showHarvest();
    }
    view->showFishingCount();
}

void FishingUIMediator::say(const std::string& text) {
    fishingModel->addRecord(text);
    view->record->show(fishingModel->recordArray());
}

void FishingUIMediator::onCaught(const Value& reply) {
    const int id = reply["fishId"].asInt();
    showHarvest();
    const FishVo* const fish = fishingModel->getFishVoBy(id);
    if (!fish) return say(_lang("fish_get_tip2"));
    say(_lang("fish_get_tip3") + (fish->info() ? fish->info()->fish_name : ""));
    view->showFishAnim(id);
}

void FishingUIMediator::onAllCast() {
    view->autoFishButton->setEnabled(false), view->goldFishButton->setEnabled(false);
    showHarvest();
    view->showFishAnim(MIDDLE_SLOT);
}

void FishingUIMediator::onUsed(const Value& reply) {
    showHarvest();
    say(_lang("fish_get") + nameOf(reply["type"].asText()) + "*" + reply["rewardCount"].asText());
}

void FishingUIMediator::onAllUsed(const Value& reply) {
    showHarvest();
    if (!reply["allFish"].map().empty()) say(_lang("fish_error_tiliman"));
    std::string all;
    for (const auto& [kind, text] : KINDS)
        if (const Value* const amount = reply["reward"].find(kind)) all += _lang(text) + "*" + amount->asText() + " ";
    if (!all.empty()) say(_lang("fish_get2") + all);
}

void FishingUIMediator::onRefused(const Value& code) { tell(_lang("SYS_ERROR_" + code.asText())); }

}   // namespace zenka
