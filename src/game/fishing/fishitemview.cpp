#include "game/fishing/fishitemview.h"

#include "game/common/gameclock.h"
#include "game/common/zenkaconfig.h"
#include "game/fishing/fishingviewevent.h"
#include "game/fishing/fishingvo.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/town.h"
#include "game/ui/gainfigure.h"
#include "game/ui/miniloader.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"

#include <random>

namespace zenka {

using namespace layout;

namespace {

constexpr int STAMINA = 10;   // what some fish bring
constexpr double RISES = 0.7;

}   // namespace

// clang-format off
const Layout FishItemView::LAYOUT{"new_fishing_gpu", {
    image("FishItemBG0000", {}),
    control<MiniLoader>({5, 5}, 67.f, 66.f).as(&FishItemView::icon_),
    label({5, 47, 68}, {.size = 20, .align = Align::RIGHT, .outline = 2}).as(&FishItemView::txtCount_),
    label({0, 86, 80}, {.size = 15, .align = Align::CENTER, .wraps = false}).as(&FishItemView::txtName_),
}};
// clang-format on

FishItemView::FishItemView() { LAYOUT.build(this); }

void FishItemView::importVo(FishVo* record) {
    vo = record;
    name = "fish" + std::to_string(record->id);
    if (const FishInfo* const row = record->info()) {
        icon_->load(imageUrl("fish/" + row->fish_pic));
        txtName_->setText(row->fish_name);
    }
    showCount();
}

void FishItemView::showCount() {
    const bool any = vo->count() > 0;
    txtCount_->setText(any ? std::to_string(vo->count()) : "");
    setGrey(!any);
    setTouchable(any);
}

void FishItemView::showNum(int gain) {
    constexpr float RISE = 140;
    const Ref<Display> figure = gainFigure(gain);
    figure->moveTo(25, 0);
    addChild(figure);
    gameClock()->tween(figure, RISES,
                       {toX(figure->x() - figure->width() / 2), toY(figure->y() - RISE), toScale(2), toAlpha(0.5f)},
                       {.ease = Ease::QUAD_BOTH, .then = bind(&FishItemView::onRisen, figure.get())});
}

void FishItemView::showNumLater(int gain) {
    static std::minstd_rand chance(std::random_device{}());
    gameClock()->after(std::uniform_real_distribution(1.2, 1.6)(chance), bind(&FishItemView::showNum, gain));
}

// ---- Between a slot and the fish

FishItemMediator::FishItemMediator() {
    listen(view, Touch::EVENT, &FishItemMediator::onTouch);
    listen(view->vo, FishDataEvent::FISHCOUNTCHANGE, &FishItemMediator::onCount);
}

void FishItemMediator::onCount(int more, bool isFirst) {
    view->showCount();
    if (more != 0 && !isFirst) view->showNumLater(more);
}

void FishItemMediator::onTouch(const Touch& touch) {
    if (!tap_.follow(touch) || view->vo->count() <= 0) return;

    const UserVo& user = *userModel->userVo();
    const FishInfo* const row = view->vo->info();
    if (row && row->rewardtype == STAMINA && user.physicalValue >= user.physicalMax)
        return tell(_lang("SYS_ERROR_1059"));
    here->raise(FishingViewEvent::USEFISH, view->vo->id);
}

}   // namespace zenka
