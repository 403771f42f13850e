#include "game/escort/worshipview.h"

#include "game/ui/pointoutfloatflash.h"
#include "game/ui/processbar.h"
#include "game/ui/strokelabel.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float WIDTH = 680, HEIGHT = 480, BAR = 251;

struct Offering {
    const char* name;
    Colour colour;
    const char *fame, *cost;
};
constexpr Offering OFFERINGS[] = {{"龙珠祭礼", WHITE, "声望+10", "需要消耗10000金币"},
                                  {"龙灵祭礼", 0x66CC33, "声望+100", "需要消耗10元宝"},
                                  {"龙魂祭礼", 0xFFCC00, "声望+1000", "需要消耗100元宝"}};
constexpr TextStyle MIDDLE{.size = 18, .align = Align::CENTER};

}   // namespace

// clang-format off
const Layout WorshipItem::LAYOUT{"new_escort_gpu", {
    still("mcDragonBall", {48, 0}).as(&WorshipItem::mcBall),
    label({0, 104, 200}, MIDDLE).as(&WorshipItem::txtName),
    label({0, 126, 100}, {.size = 16, .align = Align::CENTER}).as(&WorshipItem::txtAddition),
    label({100, 126, 100}, {.size = 16, .align = Align::CENTER}).as(&WorshipItem::txtAddExp),
    button("btnWorship", {35, 148}).as(&WorshipItem::btnWorship),
    label({0, 204, 200}, {.size = 15, .colour = 0xFFFF99, .align = Align::CENTER}).as(&WorshipItem::txtCost),
}};

const Layout WorshipView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {10, 10, WIDTH - 20, HEIGHT - 20}),
    image("bg3", {20, 20}).from("new_escort_gpu"),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}).untouchable(),
    still("dragon4", {72, 62}).from("new_escort_gpu"),
    text("神龙", {250, 40, 100}, {.size = 18, .colour = 0x86FF4B}),
    label({350, 40, 250}, {.size = 18}).as(&WorshipView::txtLevel),
    label({250, 70, 350}, {.size = 18}).as(&WorshipView::txtExp),
    label({250, 100, 350}, {.size = 18}).as(&WorshipView::txtAddition),
    control<ZenkaProcessBarComponent>({250, 138}, BAR).as(&WorshipView::expBar),
    control<StrokeLabel>({250, 141}, TextStyle{.size = 18, .align = Align::CENTER}, BAR, 24)
        .as(&WorshipView::txtExpBar).untouchable(),
    label({250, 172, 350}, {.size = 16, .colour = 0xFFFF99}).as(&WorshipView::txtTimes),
    control<WorshipItem>({34, 218}, 1).as(&WorshipView::ball1),
    control<WorshipItem>({240, 218}, 2).as(&WorshipView::ball2),
    control<WorshipItem>({445, 218}, 3).as(&WorshipView::ball3),
}};
// clang-format on

WorshipItem::WorshipItem(int index) {
    LAYOUT.build(this);
    const auto place = static_cast<std::size_t>(index) - 1;
    const Offering& offering = OFFERINGS[place];
    mcBall->setFrame(index - 1);
    txtName->setText(offering.name);
    txtName->setColour(offering.colour);
    txtAddition->setText(offering.fame);
    txtAddExp->setText("经验+" + std::to_string(EXPS[place]));
    txtCost->setText(offering.cost);
    btnWorship->data = index;
}

WorshipView::WorshipView() {
    build(LAYOUT);
    centre(WIDTH, HEIGHT);
}

void WorshipView::updateExpBar(int current, int maximum) {
    const int shown = std::min(current, maximum);
    txtExpBar->setText(std::to_string(shown) + "/" + std::to_string(maximum));
    expBar->setPercent(maximum > 0 ? static_cast<float>(shown) / static_cast<float>(maximum) : 0);
}

WorshipMediator::WorshipMediator() {
    for (const WorshipItem* const item : {view->ball1, view->ball2, view->ball3})
        listen(item->btnWorship, GpuReelButton::MOUSE_CLICK, &WorshipMediator::onWorship);
    listen(everywhere, TakeBibleEvent::DRAGON_DATA_CALLBACK, &WorshipMediator::render);
    listen(everywhere, TakeBibleEvent::OPEN_TAKE_BIBLE_ROAD, &WorshipMediator::render);   // the day's counts
    listen(everywhere, TakeBibleEvent::WORSHIP_DRAGON_GOD_DATA_BACK, &WorshipMediator::onWorshipped);
    model->get_dragon_god_info();
}

void WorshipMediator::render() {
    const DragonVO& dragon = model->dragonData;
    view->txtLevel->setText("等级：" + std::to_string(dragon.level));
    view->txtExp->setText("经验：" + std::to_string(dragon.currentExp) + "/" + std::to_string(dragon.maxExp));
    view->txtAddition->setText("收益加成：" + std::to_string(dragon.addition) + "%");
    view->txtTimes->setText(model->worshipTimes > 0 ? "今天还能献上" + std::to_string(model->worshipTimes) + "份祭礼"
                                                    : "今天已经献过，明天再来");
    for (const WorshipItem* const item : {view->ball1, view->ball2, view->ball3})
        item->btnWorship->setEnabled(model->worshipTimes > 0);
    view->updateExpBar(dragon.currentExp, dragon.maxExp);
}

void WorshipMediator::onWorship(const Event& event) {
    type_ = static_cast<GpuReelButton&>(event.source).data.asInt();
    model->worship_dragon_god(type_);
}

void WorshipMediator::onWorshipped(int fame) {
    tell("祝福成功！声望+" + std::to_string(fame) + " 神龙经验+" +
         std::to_string(WorshipItem::EXPS[static_cast<std::size_t>(type_) - 1]));
    render();
}

}   // namespace zenka
