#include "game/events/losttreasureview.h"

#include "game/common/gameclock.h"
#include "game/common/usermevent.h"
#include "game/events/losttreasureevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"

namespace zenka {

namespace {

constexpr int BATCH_BENEFIT = 26;   // a VIP benefit

// A shake is a jump of the acceleration, in steps of so many g. The next one counts after a pause.
constexpr double STEPS = 5, SHAKE = 4, PAUSE = 1;

}   // namespace

using namespace layout;
// clang-format off
const Layout LostTreasureView::LAYOUT{"base_ui3_gpu", {
    image("lostTreasureBg0000", {30, 30}),
    label({0, 334, WIDE}, {.size = 22, .colour = 0x9bf0b0, .align = Align::CENTER, .outline = 1})
        .as(&LostTreasureView::txtFreeCount),
    label({0, 367, WIDE}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&LostTreasureView::txtPropsCount),
    label({0, 396, WIDE}, {.size = 18, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1})
        .as(&LostTreasureView::txtTotalCount),
    button("duihuanButton", {190, 424}).as(&LostTreasureView::btnExchange),
    button("plButton", {370, 424}).as(&LostTreasureView::btnBatchExchange),
    still("mcDropMoney", {170, 60}).from("base_effect3_gpu").as(&LostTreasureView::diaoqianAnimation).hidden().untouchable(),
}};
// clang-format on

LostTreasureView::LostTreasureView() {
    $bg->moveTo(10, 10);
    $bg->setWidth(WIDE - 20), $bg->setHeight(HIGH - 20);
    $kuang->setWidth(WIDE), $kuang->setHeight(HIGH);
    build(LAYOUT);
    contentContainer->addChild($kuang)->setTouchable(false);   // over the picture's edge
    centre(WIDE, HIGH);
    diaoqianAnimation->loop = false;
    listen(diaoqianAnimation, FrameClip::END, &LostTreasureView::onDropped);
}

void LostTreasureView::dropMoney() {
    if (diaoqianAnimation->visible()) return;
    diaoqianAnimation->setVisible(true);
    diaoqianAnimation->setFrame(0);
    diaoqianAnimation->playOn(gameClock());
}

void LostTreasureView::onDropped() {
    diaoqianAnimation->stop();
    diaoqianAnimation->setVisible(false);
}

LostTreasureMediator::LostTreasureMediator() {
    listen(view->btnExchange, GpuReelButton::MOUSE_CLICK, &LostTreasureMediator::exchange);
    listen(view->btnBatchExchange, GpuReelButton::MOUSE_CLICK, &LostTreasureMediator::batchExchange);
    listen(everywhere, LostTreasureEvent::EXCHANGE_SUCCESS, &LostTreasureMediator::onExchanged);
    listen(everywhere, LostTreasureEvent::REFRESH_EXCHANGE_COUNTS, &LostTreasureMediator::showUI);
    listen(everywhere, LostTreasureEvent::ERROR_SERVER, &LostTreasureMediator::onRefused, {.sameClass = true});
    if (MotionSensor* sensor = motionSensor()) listen(sensor, MotionSensor::UPDATE, &LostTreasureMediator::onMotion);
    showUI();
}

void LostTreasureMediator::showUI() {
    const int price = StaticInfoManager::getInstance()->getBaseItemInfo(LostTreasureModel::EXCHANGE_ITEM)->z_price;
    const int maps = model->freeExchangeTimes > 0 ? 0 : model->exchangeNeedProps;
    const int owned =
        std::min(maps, static_cast<int>(BackpackModel::getBagItemCount(LostTreasureModel::EXCHANGE_ITEM)));
    const bool bagPays = maps > 0 && owned == maps;
    const int cost = bagPays ? maps : userModel->priceOf((maps - owned) * price);

    const bool hasTimes = model->exchangeTimes > 0;
    view->txtFreeCount->setMarkup(_lang("LostTreasure_txt_1", {{"num", model->freeExchangeTimes}}));
    view->txtTotalCount->setMarkup(_lang("LostTreasure_txt_3", {{"num", model->exchangeTimes}}));
    view->txtPropsCount->setMarkup(hasTimes ? _lang(bagPays ? "LostTreasure_txt_maps" : "LostTreasure_txt_2",
                                                    {{"num", cost}, {"money", model->exchangeGainMoney}})
                                            : "");
    view->btnExchange->setEnabled(hasTimes);
    view->btnBatchExchange->setEnabled(hasTimes);
}

void LostTreasureMediator::exchange() {
    model->exchange();
    view->dropMoney();
}

void LostTreasureMediator::batchExchange() {
    if (model->exchangeTimes <= 0) return tell(_lang("LostTreasure_txt_4"));
    if (const int grade = VipHelp::needVipGrade(BATCH_BENEFIT); userModel->userVo()->vip < grade)
        return tell(_lang("LostTreasure_txt_8", {{"target", grade}}));
    model->batchExchange();
    view->dropMoney();
}

void LostTreasureMediator::onExchanged(double gold) { tell(_lang("LostTreasure_txt_5", {{"money", gold}})); }

void LostTreasureMediator::onRefused(const Value& code) { everywhere->raise(UserMEvent::ERROR_SERVER, code); }

// Not while he is asked about the one before, or waits for it.
bool LostTreasureMediator::canTap() const {
    const Display* const button = view->btnExchange;
    if (!view->btnExchange->enabled() || program()->loop->input->touchesLocked()) return false;
    Display* const stage = view->stage();
    const Display* met = stage->under(button->pointIn(stage, {button->width() / 2, button->height() / 2}));
    while (met && met != button) met = met->parent();
    return met;
}

void LostTreasureMediator::onMotion(const MotionSensor::Acceleration& now) {
    const double axes[] = {now.x, now.y, now.z};
    double jump = 0;
    for (std::size_t i = 0; i < felt_.size(); ++i) {
        const double rounded = std::round(axes[i] * STEPS) / STEPS;
        jump += std::abs(rounded - std::exchange(felt_[i], rounded));
    }
    const double time = program()->loop->times->steady();
    constexpr double BARELY = 1e-6;   // sums of fifths are not exact
    if (jump <= SHAKE + BARELY || (shaken_ && time - *shaken_ <= PAUSE) || !canTap()) return;
    shaken_ = time;
    exchange();
}

void LostTreasureStartCommand::run() {
    FeatureWindows::getInstance()->add<LostTreasureView>();
    context->mediate<LostTreasureMediator>();
}

}   // namespace zenka
