#include "game/campaign/saodangselectorview.h"

#include "game/campaign/saodangresultview.h"
#include "game/campaign/topfightmodel.h"
#include "game/common/sys.h"
#include "game/common/topfightdataevent.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/languagemanager.h"
#include "game/ui/apps.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

namespace {
constexpr int ALL = -1;   // as many battles as there is stamina for

}   // namespace

using namespace layout;

// clang-format off
const Layout SaoDangSelectorView::LAYOUT{"ui_huntingGround_new1_gpu", {
    slice("fullscreenRedBackImage", {10, 10, WIDE - 20, HIGH - 20}),
    slice("fullscreenBorderImage", {0, 0, WIDE, HIGH}).untouchable(),
    image("saodangItemBack", {30, 66}),
    image("saoDangTitle", {95, 10}),
    control<ZenkaCheckBox>({60, 92}).as(&SaoDangSelectorView::xiaohaoQuanbuTiliCheck).named("xiaohaoQuanbuTiliCheck")
        .on(ZenkaBaseCheckBox::SELECT, &SaoDangSelectorView::onAllTicked),
    text("消耗完剩余体力", {110, 97}, {.outline = 1}).untouchable(),
    control<ZenkaCheckBox>({60, 144}).as(&SaoDangSelectorView::saoDangCheck).named("saoDangCheck")
        .on(ZenkaBaseCheckBox::SELECT, &SaoDangSelectorView::onCountTicked),
    text("扫荡", {110, 149}, {.outline = 1}).untouchable(),
    button("btnReduce", {176, 136}).click(&SaoDangSelectorView::onLess),
    label({220, 148, 60}, {.size = 22, .colour = 0xffe0a0, .align = Align::CENTER, .outline = 1})
        .as(&SaoDangSelectorView::saoDangNumText),
    button("btnAdd", {272, 136}).click(&SaoDangSelectorView::onMore),
    label({334, 151}, {.size = 18, .outline = 1}).as(&SaoDangSelectorView::stamina_),
    control<ZenkaCheckBox>({60, 196}).as(&SaoDangSelectorView::chuShouCheck).named("chuShouCheck"),
    text("自动出售扫荡物品", {110, 201}, {.outline = 1}).untouchable(),
    button("startSaoDangButton", {150, 274}).as(&SaoDangSelectorView::startSaoDangButton),
}};
// clang-format on

SaoDangSelectorView::SaoDangSelectorView() {
    build(LAYOUT);
    centre(WIDE, HIGH);
    saoDangCheck->setChecked(true);
    setSaoDangCount(1);
}

void SaoDangSelectorView::setSaoDangCount(double count) {
    saoDangCount_ = count;
    saoDangNumText->setText(std::to_string(toInt(count)));
    stamina_->setText("轮需" + std::to_string(toInt(count) * STAMINA) + "点体力");
}

void SaoDangSelectorView::onMore() {
    if (physicalValue >= STAMINA * (saoDangCount_ + 1)) setSaoDangCount(saoDangCount_ + 1);
    tickCount();
}

void SaoDangSelectorView::onLess() {
    if (saoDangCount_ > 1) setSaoDangCount(saoDangCount_ - 1);
    tickCount();
}

void SaoDangSelectorView::tickCount() {
    saoDangCheck->setChecked(true);
    onCountTicked();
}

SaoDangSelectorMediator::SaoDangSelectorMediator() {
    listen(everywhere, UserMEvent::UPDATE_USER_PHYSICAL, &SaoDangSelectorMediator::onStamina);
    onStamina();
    listen(view->startSaoDangButton, GpuReelButton::MOUSE_CLICK, &SaoDangSelectorMediator::onStart);
    listen(everywhere, TopFightDataEvent::TOPFIGHT_SHAODANG_DATA, &SaoDangSelectorMediator::onSwept);
}

void SaoDangSelectorMediator::onStamina() { view->physicalValue = userModel->userVo()->physicalValue; }

void SaoDangSelectorMediator::onStart() {
    if (backpackModel->isFull()) return tell("背包已满");
    topFightModel->sendHuntingShaoDangFun(view->huntingPointVo->id,
                                          view->sells() ? TopFightModel::SELL : TopFightModel::KEEP,
                                          view->usesAll() ? ALL : toInt(view->saoDangCount()));
}

void SaoDangSelectorMediator::onSwept(const Value& reply) {
    if (const Value* const code = refusal(reply)) return tell(_lang("shaodangErr_" + code->asText()));
    reply.set("POINT_NAME", view->huntingPointVo->fullMapName());
    SaoDangResultView* const results = SYS::apps->addChild(make<SaoDangResultView>("ui_huntingGround_new1_gpu"));
    results->showFromRight();
    results->setBattles(topFightModel->getHuntingShaoDangTSVet(reply));
    if (reply["full"] == 1) tell(_lang("topFight_shaodang_errts") + _lang("topFight_shaodang_backBig"));
}

}   // namespace zenka
