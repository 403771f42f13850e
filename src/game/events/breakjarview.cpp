#include "game/events/breakjarview.h"

#include "game/common/gameclock.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/events/happybreakjarevent.h"
#include "game/player/backpackmodel.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/featurewindows.h"
#include "game/ui/moviehelper.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr float WIDE = 640, HIGH = 540;
constexpr float JAR_X = 225, JAR_Y = 160;
constexpr float CELL = 84, CELL_X = (WIDE - CELL) / 2, CELL_Y = 150, APART = 62;
constexpr double SHAKING = 3, ROLL = 0.1, FADE = 0.5;   // seconds
constexpr float CLIP_RATE = 8;
constexpr unsigned FREE_CELLS = 2, SHOWN_PRIZES = 8;

// How much of the wish bar is seen before each of the six draws.
constexpr float WISHES[] = {1, 54, 108, 168, 221, 265};
constexpr float WISH_HEIGHT = 23;

std::span<const Ref<const BreakJarAwardVO>> prizes() {
    const auto& all = StaticInfoManager::getInstance()->breakJarAwardItems;
    return std::span(all).first(std::min<std::size_t>(all.size(), SHOWN_PRIZES));
}

std::string coloured(const BreakJarAwardVO& prize) {
    return prize.color.empty() ? prize.itemName() : "<font color='" + prize.color + "'>" + prize.itemName() + "</font>";
}

}   // namespace

using namespace layout;

// clang-format off
const Layout BreakJarRewardItem::LAYOUT{{
    control<ItemIcon>({}).as(&BreakJarRewardItem::icon),
    label({-18, 90, CELL + 36}, {.size = 18, .align = Align::CENTER, .outline = 1}).as(&BreakJarRewardItem::name_),
}};
// clang-format on

BreakJarRewardItem::BreakJarRewardItem() { LAYOUT.build(this); }

void BreakJarRewardItem::setData(const BreakJarAwardVO& prize, double count) {
    icon->loadPic(imageUrl(prize.itemIcon()));
    icon->setItemNum(Paster::parseBigNumber(count));
    icon->setBase(prize.itemid == "0" ? nullptr : StaticInfoManager::getInstance()->getBaseItemInfo(prize.itemid));
    name_->setMarkup(coloured(prize));
}

BreakJarShows::BreakJarShows(std::span<const Ref<const BreakJarAwardVO>> prizes) {
    constexpr int IN_A_LINE = 4;
    constexpr float LEFT = 40, TOP = 46, ACROSS = 109, DOWN = 130;
    for (std::size_t i = 0; i < prizes.size(); ++i) {
        auto* const cell = contentContainer->addChild(make<BreakJarRewardItem>());
        cell->moveTo(LEFT + ACROSS * static_cast<float>(i % IN_A_LINE), TOP + DOWN * static_cast<float>(i / IN_A_LINE));
        cell->setData(*prizes[i], prizes[i]->awardItemCount());
    }
}

// clang-format off
const Layout BreakJarView::LAYOUT{"base_ui3_gpu", {
    text("快乐罐罐", {0, 29, WIDE}, {.size = 26, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1}),
    image("breakJarBg", {40, 108}),
    text("罐子祝福", {60, 71, 100}, {.size = 20, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1}),
    image("breakJarProgress1", {170, 66}),
    image("breakJarProgress2", {174, 70}).as(&BreakJarView::wish),
    image("breakJarProgress3", {170, 66}),
    text("奖励x2", {170, 116, 300}, {.size = 20, .colour = 0xffd76a, .align = Align::CENTER, .outline = 1})
        .as(&BreakJarView::worshipX2),
    Part({JAR_X, JAR_Y}, [](const LayoutPictures& all) { return make<Button>(make<Image>(all.texture("jar_Pic"))); }, "jar_Pic")
        .as(&BreakJarView::jar),
    control<BreakJarRewardItem>({CELL_X, CELL_Y}).as(&BreakJarView::first).hidden(),
    control<BreakJarRewardItem>({CELL_X + APART, CELL_Y}).as(&BreakJarView::second).hidden(),
    group({145, 472}, {
        image("breakJarTime2", {5, 5}).as(&BreakJarView::timeFill),
        image("breakJarTime3", {}),
    }).as(&BreakJarView::time),
    text("点击罐子摇奖", {0, 444, WIDE}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&BreakJarView::tip),
    label({0, 444, WIDE}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&BreakJarView::awardItemName),
    button("BigSureButton", {230, 448}).as(&BreakJarView::btnOk).hidden(),
    button("btnViewReward", {434, 374}).as(&BreakJarView::btnViewReward),
}};
// clang-format on

BreakJarView::BreakJarView() {
    $bg->moveTo(10, 10);
    $bg->setWidth(WIDE - 20), $bg->setHeight(HIGH - 20);
    $kuang->setWidth(WIDE), $kuang->setHeight(HIGH);
    build(LAYOUT);
    centre(WIDE, HIGH);
}

void BreakJarView::setWorshipTimes(int draws) {
    wish->setClip({0, 0, WISHES[std::max(0, draws) % HappyBreakJarModel::DOUBLE_EACH], WISH_HEIGHT});
}

void BreakJarView::wait(int draws) {
    setWorshipTimes(draws);
    worshipX2->setVisible(draws % HappyBreakJarModel::DOUBLE_EACH == HappyBreakJarModel::DOUBLE_EACH - 1);
    for (Display* shown : {static_cast<Display*>(jar), time, tip}) shown->setVisible(true);
    for (Display* hidden : {static_cast<Display*>(btnOk), static_cast<Display*>(first), static_cast<Display*>(second)})
        hidden->setVisible(false);
}

void BreakJarView::shake(const Callback<>& done) {
    for (Display* hidden : {worshipX2, static_cast<Display*>(jar), tip}) hidden->setVisible(false);
    awardItemName->setVisible(true);
    timeFill->setScaleX(0);
    gameClock()->tween(timeFill, SHAKING, {toScaleX(1)});

    const auto clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_effect3_gpu", "mcJar", false);
    if (!clip) return done();
    program()->loop->input->lockTouches(this);
    clip->rate = CLIP_RATE;
    const float x = JAR_X + (jar->width() - clip->width()) / 2, y = JAR_Y + (jar->height() - clip->height()) / 2;
    MovieHelper::getInstance()->playMovie(clip, contentContainer, x, y, done);
}

void BreakJarView::setPrize(const BreakJarAwardVO& prize, bool isDouble) {
    cells_ = isDouble ? 2 : 1;
    const double count = prize.awardItemCount() / cells_;
    first->setData(prize, count);
    second->setData(prize, count);
    first->setX(isDouble ? CELL_X - APART : CELL_X);
}

void BreakJarView::reveal(int draws) {
    program()->loop->input->unlockTouches(this);
    BreakJarRewardItem* const all[] = {first, second};
    for (BreakJarRewardItem* cell : std::span(all).first(static_cast<std::size_t>(std::exchange(cells_, 0)))) {
        cell->setVisible(true);
        cell->setAlpha(0);
        gameClock()->tween(cell, FADE, {toAlpha(1)});
    }
    awardItemName->setVisible(false);
    time->setVisible(false);
    gameClock()->stopTweens(timeFill);
    timeFill->setScaleX(0);
    btnOk->setVisible(true);
    setWorshipTimes(draws);
}

BreakJarMediator::BreakJarMediator() {
    for (const auto& prize : prizes()) names_.push_back(coloured(*prize));
    listen(view->jar, Button::CLICK, &BreakJarMediator::draw);
    listen(view->btnOk, GpuReelButton::MOUSE_CLICK, &BreakJarMediator::onOk);
    listen(view->btnViewReward, GpuReelButton::MOUSE_CLICK, &BreakJarMediator::showPrizes);
    listen(everywhere, HappyBreakJarEvent::START_BREAK_JAR, &BreakJarMediator::onStart);
    listen(everywhere, HappyBreakJarEvent::START_BREAK_JAR_DATA_BACK, &BreakJarMediator::onPrize);
    view->wait(model->breakJarTimes);
}

void BreakJarMediator::draw() {
    if (bagModel->isKongNum() < static_cast<int>(FREE_CELLS)) return tell(_lang("happy_break_jar_bag_full"));
    model->start_break_jar();
}

void BreakJarMediator::onStart() {
    notice_.clear();
    rolled_ = 0;
    gameClock()->every(ROLL, bind(&BreakJarMediator::roll));
    view->shake(bind(&BreakJarMediator::onShaken));
}

void BreakJarMediator::roll() {
    if (!names_.empty()) view->setRollingName(names_[rolled_++ % names_.size()]);
}

void BreakJarMediator::onPrize() {
    if (!model->awardItemData) return;
    const BreakJarAwardVO& prize = *model->awardItemData;
    const int halves = model->isDouble() ? 2 : 1;
    view->setPrize(prize, model->isDouble());
    const std::string line = prize.itemName() + " +" + Paster::parseBigNumber(prize.awardItemCount() / halves);
    notice_ = halves == 2 ? line + "<br>" + line : line;
}

void BreakJarMediator::onShaken() {
    gameClock()->cancel(bind(&BreakJarMediator::roll));
    view->reveal(model->breakJarTimes);
    if (!notice_.empty()) tell(notice_);
}

void BreakJarMediator::showPrizes() { SYS::apps->addChild(make<BreakJarShows>(prizes()))->showFromRight(); }

void BreakJarStartCommand::run() {
    FeatureWindows::getInstance()->add<BreakJarView>();
    context->mediate<BreakJarMediator>();
}

}   // namespace zenka
