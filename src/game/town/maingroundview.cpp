#include "game/town/maingroundview.h"

#include "game/common/functiontype.h"
#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/ui/layout.h"

namespace zenka {

namespace {

constexpr float SLOWER = 0.3f;       // the hills
constexpr float SHARE = 0.5f;        // of the way that is left, each frame step
constexpr float LEAST_STEP = 3;      // so the ground arrives instead of creeping
constexpr float FIRST_SEEN = 1006;   // of the town, and of the buttons beside it: as far as the merchant

}   // namespace

MainGroundView::MainGroundView() {
    far_ = addChild(make<Image>(LayoutPictures("base_backImage2_gpu").texture("ZenkaMainGroundImage1")));
    ui = addChild(make<MainGroundUI>());
    ui->createBuildings();
    list_ = {{FunctionType::SHENG_MING_ZHI_SHU, ui->mcSMZS},   {FunctionType::XING_GUANG_CHI, ui->mcXGC},
             {FunctionType::XING_XIANG_JI_TAN, ui->mcXZTT},    {FunctionType::YING_LING_JI_TAN, ui->mcADJG},
             {FunctionType::KONG_ZHONG_HUA_YUAN, ui->mcplant}, {FunctionType::JING_LING_DA_TING, ui->mcLJGF},
             {FunctionType::SHEN_SHOU_DA_DIAN, ui->mcSSDD},    {FunctionType::AI_REN_KUANG_DONG, ui->mcKD},
             {FunctionType::GONG_HUI_DA_TING, ui->mcGHDT}};
    setScale(static_cast<float>(Core::stage()->scaledHeight() / ZenkaStage::orgStageHeight));
    // A screen that is narrower begins further right, or its buttons would cover him, and even the gate.
    const float screen = screenWidth() / scaleX();
    target_ = std::min(0.f, screen - FIRST_SEEN);
    ui->setX(target_), far_->setX(target_ * SLOWER);
    listen(this, Touch::EVENT, &MainGroundView::onTouch);
}

OneBuildingView* MainGroundView::findBuild(int functionId) const {
    const auto found = list_.find(functionId);
    return found == list_.end() ? nullptr : found->second;
}

// Hears the touches of the buildings, too.
void MainGroundView::onTouch(const Touch& touch) {
    const float finger = touch.in(this).x;
    if (touch.phase == Touch::Phase::BEGAN) {
        target_ = groundAtTouch_ = ui->x();
        fingerAtTouch_ = finger;
    } else if (touch.phase == Touch::Phase::MOVED && allowDrag_) {
        scrollTo(groundAtTouch_ + finger - fingerAtTouch_);
    }
}

void MainGroundView::moveTo(float x, float) { scrollTo(-x); }

void MainGroundView::scrollTo(float x) {
    const float screen = screenWidth() / scaleX();
    target_ = std::min(0.f, std::max(x, screen - ui->backImage->width()));
    listen(gameClock(), Clock::SCREEN, &MainGroundView::glide);
}

void MainGroundView::glide(double seconds) {
    const float way = target_ - ui->x();
    const float least = LEAST_STEP * static_cast<float>(seconds / Clock::STEP);
    const float step = std::max(std::abs(way) * Clock::share(SHARE, seconds), least);
    const bool arrives = step >= std::abs(way);
    ui->setX(arrives ? target_ : ui->x() + std::copysign(step, way));
    far_->setX(ui->x() * SLOWER);
    if (arrives) unlisten(gameClock(), Clock::SCREEN, &MainGroundView::glide);
}

}   // namespace zenka
