#include "game/farm/onefieldview.h"

#include "game/farm/farmreward.h"
#include "game/farm/plantboardevent.h"
#include "game/resources/languagemanager.h"
#include "game/resources/soundmanager.h"
#include "game/resources/timeformat.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int NORMAL_FIELDS = 10;
enum Plot { OPEN, LOCKED };     // frames of a plot
constexpr Point FOOT{45, 60};   // of the clips that tell of a success

// Each kind of plant has a picture for when it grows, and one behind it for when it is ripe.
int frameOf(const std::string& seedId) {
    const auto* const seed = dynamic_cast<const SeedInfo*>(StaticInfoManager::getInstance()->findBaseItemInfo(seedId));
    const int type = seed ? seed->seed_type : 0;
    return type == 1 ? 2 : type == 2 || type == 3 ? 4 : 0;
}

std::string nameOf(const Value& reward) {
    switch (reward.asInt()) {
    case FarmReward::GOLD: return _lang("SYS_COMMON_MONEY");
    case FarmReward::COUPONS: return _lang("SYS_COMMON_SCORE");
    case FarmReward::INGOTS: return _lang("BAG_LAN_88");
    default: return StaticInfoManager::getInstance()->itemName(reward.asText());
    }
}

}   // namespace

// clang-format off
const Layout OneFieldView::LAYOUT{"ui_plant_gpu", {
    group({}, {still("NormalPlantPlace", {}).as(&OneFieldView::normalPlace_),
               still("VipPlantPlace", {}).as(&OneFieldView::vipPlace_)}).as(&OneFieldView::placeSp).untouchable(),
    group({2, 5.6f}, {still("YindingPlantMC", {}).as(&OneFieldView::plant_)}).as(&OneFieldView::ico).untouchable(),
    label({-30, 50, 150}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&OneFieldView::time_).untouchable(),
    image("PlantRipeIcon", {24, -62}).as(&OneFieldView::ripeIcon_).untouchable().hidden(),
    quad(0, {0, 0, 97, 50}).alpha(0).named("ground"),
}};
// clang-format on

OneFieldView::OneFieldView() { LAYOUT.build(this); }

void OneFieldView::importVo(FieldVo* field) {
    if (vo_) unlisten(vo_, FieldEvent::ONEFIELDUPDATE, &OneFieldView::showUI);
    vo_ = field;
    name = "field" + std::to_string(field->index);
    listen(vo_, FieldEvent::ONEFIELDUPDATE, &OneFieldView::showUI);
    showUI();
}

void OneFieldView::showUI() {
    const bool isVip = vo_->index > NORMAL_FIELDS;
    normalPlace_->setVisible(!isVip);
    vipPlace_->setVisible(isVip);
    (isVip ? vipPlace_ : normalPlace_)->setFrame(vo_->style() == FieldVo::LOCKED ? LOCKED : OPEN);

    plant_->setVisible(false);
    if (vo_->style() == FieldVo::GROWING) showPlant(frameOf(std::to_string(vo_->seedId)), 18);
    if (vo_->style() == FieldVo::RIPE) showPlant(frameOf(std::to_string(vo_->seedId)) + 1, 21);
    showTime();
}

void OneFieldView::showPlant(int frame, float foot) {
    plant_->setVisible(true);
    plant_->setFrame(frame);
    plant_->moveTo(45 - plant_->width() / 2, foot + 30 - plant_->height());
}

void OneFieldView::showTime() {
    const int style = vo_ ? vo_->style() : FieldVo::LOCKED;
    ripeIcon_->setVisible(style == FieldVo::RIPE);
    const int seconds = style == FieldVo::GROWING ? toInt(vo_->timeMature()) : -1;
    time_->setText(seconds < 0 ? "" : TimeConversion::msToNormativeString(TimeConversion::secToMs(seconds)));
}

void OneFieldView::playOnce(const char* name, const Callback<>& then) {
    const auto clip = make<FrameClip>(LayoutPictures("ui_plant_gpu").textures(name), false);
    clip->moveTo(FOOT.x - clip->width() / 2, FOOT.y - clip->height());
    clip->setTouchable(false);
    addChild(clip);
    listenWith(clip, FrameClip::END, boundFor<const Event&>(bind(&OneFieldView::onPlayed, then)), false,
               {.once = true});
    clip->playOn(stage()->clock);
}

void OneFieldView::onPlayed(const Callback<>& then, const Event& end) {
    removeChild(static_cast<Display*>(&end.source));
    then();
}

// ---- Between the field and the farm

OneFieldMediator::OneFieldMediator() {
    listen(view, OneFieldView::ONMOUSECLICK, &OneFieldMediator::onClick);
    listen(everywhere, PlantDataEvent::OPENFIELDSUCCED, &OneFieldMediator::onOpened);
    listen(everywhere, PlantDataEvent::PLANTSUCCED, &OneFieldMediator::onPlanted);
    listen(everywhere, PlantDataEvent::FERTILIZESUCCED, &OneFieldMediator::onFertilized);
    listen(everywhere, PlantDataEvent::GAINSUCCED, &OneFieldMediator::onGained);
    listen(everywhere, PlantDataEvent::MATURE_STATE_CHANGE_1, &OneFieldMediator::onSecond);
}

void OneFieldMediator::onClick() {
    if (!view->vo() || plantModel->isFriendHome) return;
    const int index = view->vo()->index;
    switch (view->vo()->style()) {
    case FieldVo::LOCKED: return here->raise(PlantBoardEvent::CLICKLOCKFIELD, index);
    case FieldVo::EMPTY: return here->raise(PlantBoardEvent::CLICKEMPTYFIELD, index);
    case FieldVo::GROWING: return here->raise(PlantBoardEvent::CLICKGROWTHFIELD, index);
    case FieldVo::RIPE: return here->raise(PlantBoardEvent::CLICKMATUREFIELD, index);
    }
}

void OneFieldMediator::onOpened(int index) {
    if (isMine(index)) view->playOnce("CloudReel", bind(&OneFieldMediator::tellOpened));
}
void OneFieldMediator::tellOpened() { tell(_lang("plant_txt9")); }

void OneFieldMediator::onPlanted(int index) {
    if (!isMine(index)) return;
    SoundManager::getInstance()->playSound("planting_plant");
    view->ico->setVisible(false);
    view->ico->setAlpha(0.1f);
    view->playOnce("PlantReel", bind(&OneFieldMediator::showPlanted));
}
void OneFieldMediator::showPlanted() {
    view->ico->setVisible(true);
    view->stage()->clock->tween(view->ico, 0.2, {toAlpha(1)});
}

void OneFieldMediator::onFertilized(int index) {
    if (isMine(index)) tell(_lang("plant_txt11"));
}

void OneFieldMediator::onGained(int index, const Value& reply) {
    if (!isMine(index)) return;
    tell(_lang("plant_txt12") + nameOf(reply["rewardId"]) + "+" + reply["itemCount"].asText());
}

}   // namespace zenka
