#include "game/farm/plantoperateboard.h"

#include "game/common/mallevent.h"
#include "game/common/zenkaconfig.h"
#include "game/farm/bugabooevent.h"
#include "game/farm/plantdataevent.h"
#include "game/player/backpackmodel.h"
#include "game/resources/languagemanager.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float UP = 348, DOWN = 498, WIDTH = 940, HEIGHT = 560;   // where it lies; and what is seen of the farm
constexpr float PICTURE = 50;

}   // namespace

// clang-format off
const Layout OneSeedView::LAYOUT{"ui_plant_gpu", {
    still("PlantSeedBG", {32, 0}),
    control<MiniLoader>({45, 8}, PICTURE, PICTURE).as(&OneSeedView::ico),
    label({50, 44, 55}, {.size = 15, .align = Align::RIGHT, .outline = 1}).as(&OneSeedView::countTxt),
    label({0, 62, 72}, {.size = 15, .align = Align::RIGHT}).as(&OneSeedView::nameTxt),
    label({76, 62, 64}, {.size = 15, .colour = 0xffd890}).as(&OneSeedView::timeLabel),
}};
// clang-format on

OneSeedView::OneSeedView(BagItemVo* stack) : data(stack) {
    name = "seed" + stack->itemStaticId();
    LAYOUT.build(this);
    const auto* const seed = dynamic_cast<const SeedInfo*>(stack->baseItemInfo());
    if (!seed) return;
    countTxt->setText(std::to_string(stack->itemCount()));
    nameTxt->setText(seed->item_name);
    timeLabel->setText(std::to_string(seed->life_time) + _lang("plant_txt15"));
    ico->load(imageUrl("seed/" + seed->item_pic));
}

// clang-format off
const Layout PlantOperateBoardView::LAYOUT{"ui_plant_gpu", {
    group({0, DOWN}, {
        quad(0xe8b860, {-5, 105, 950, 3}),   // below the front row of the fields and the time that is left there
        quad(0x2c0c16, {-5, 108, 950, 84}).alpha(0.82f),
        image("lineBG0000", {-5, 148}),
        button("_ShowOrHideMC", {395, 2}).as(&PlantOperateBoardView::_ShowOrHideMC),
        control<ZenkaScroller>({0, 109}, 6.45f * OneSeedView::WIDTH, 83.f).as(&PlantOperateBoardView::list_),
    }).as(&PlantOperateBoardView::inside_),
}};
// clang-format on

PlantOperateBoardView::PlantOperateBoardView() {
    LAYOUT.build(this);
    setClip({0, 0, WIDTH, HEIGHT});
    list_->vScrollEnabled = false;
    list_->hScrollEnabled = true;
    list_->hPageSize = OneSeedView::WIDTH;
}

void PlantOperateBoardView::importData(const std::vector<BaseItemVo*>& seeds) {
    const auto row = make<List>(List::Lines{.pitch = OneSeedView::WIDTH, .across = true});
    for (BaseItemVo* const seed : seeds)
        if (auto* const stack = dynamic_cast<BagItemVo*>(seed)) row->add(make<OneSeedView>(stack));
    list_->setSrc(row);
}

void PlantOperateBoardView::rollUp() {
    if (isShow_ || rolls_) return;
    _ShowOrHideMC->setVisible(false);
    roll(UP);
}

void PlantOperateBoardView::rollDown() {
    if (!isShow_ || rolls_) return;
    _ShowOrHideMC->setVisible(true);
    roll(DOWN);
}

void PlantOperateBoardView::roll(float to) {
    target_ = to;
    rolls_ = true;
    listen(stage()->clock, Clock::FRAME, &PlantOperateBoardView::onFrame);
}

void PlantOperateBoardView::onFrame() {
    constexpr float SHARE = 0.4f, NEAR = 2;
    const float left = target_ - inside_->y();
    if (std::abs(left) > NEAR) return inside_->setY(inside_->y() + SHARE * left);
    inside_->setY(target_);
    isShow_ = !isShow_;
    rolls_ = false;
    unlisten(stage()->clock, Clock::FRAME, &PlantOperateBoardView::onFrame);
}

// ---- Between the shelf and the bag

OneSeedMediator::OneSeedMediator() { listen(view, Touch::EVENT, &OneSeedMediator::onTouch); }

void OneSeedMediator::onTouch(const Touch& touch) {
    if (!tap_.follow(touch)) return;
    here->raise(view->type == OneSeedView::SEED ? PlantOperateEvent::CLICKSEED : PlantOperateEvent::CLICKFERTILIZEITEM,
                view->data->itemStaticId());
}

PlantOperateBoardMediator::PlantOperateBoardMediator() {
    listen(view->_ShowOrHideMC, GpuReelButton::MOUSE_CLICK, &PlantOperateBoardMediator::onToggle);
    listen(here, PlantBoardEvent::CLICKEMPTYFIELD, &PlantOperateBoardMediator::onField);
    listen(here, PlantBoardEvent::CLICKMATUREFIELD, &PlantOperateBoardMediator::onField);
    listen(here, PlantBoardEvent::GETSEED, &PlantOperateBoardMediator::fill);
    listen(everywhere, PlantDataEvent::PLANTSUCCED, &PlantOperateBoardMediator::onPlanted);
    listen(everywhere, PlantDataEvent::CLICK_OTHER, &PlantOperateBoardMediator::onOther);
    listen(everywhere, BugabooEvent::BUGABOO_UPDATE, &PlantOperateBoardMediator::fill);
    listen(everywhere, MallEvent::MALL_BUY_COMPELTE, &PlantOperateBoardMediator::onBought);
    fill();
}

void PlantOperateBoardMediator::fill() { view->importData(backpackModel->getSeedData()); }

void PlantOperateBoardMediator::onToggle() { view->isShow() ? view->rollDown() : view->rollUp(); }

}   // namespace zenka
