#include "game/battle/hud/handbook.h"

#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/ui/layout.h"
#include "game/ui/screendriver.h"
#include "runtime/display/motion.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr float CELL_PITCH = 105;
constexpr float WIDTH = 490, HEIGHT = 334;   // of the window's panel

// clang-format off
const Layout CELL{"ui_fight_gpu", {
    image("newMonsterIcon", {-45, -45}),
    control<MiniLoader>({-31, -31}, 62, 62).named("icon").untouchable(),
}};
// clang-format on

std::string iconOf(const MonsterInfoVo& monster) {
    return imageUrl("monstericon/" + monster.getMonsterConfigData()->linkName + "_icon.png");
}

}   // namespace

HandBookComponentListCell::HandBookComponentListCell(const HandBookMonsterVO& entry) : monster(entry.monsterVO) {
    CELL.build(this);
    if (monster) static_cast<MiniLoader*>(child("icon"))->load(iconOf(*monster));
}

void HandBookListComponent::add(const HandBookMonsterVO& entry) {
    const auto cell = cells_->addChild(make<HandBookComponentListCell>(entry));
    listen(cell, MouseIntractiveSprite::ONMOUSECLICK, &HandBookListComponent::onCell);
    arrange();
}

void HandBookListComponent::reSize(float width, float height) {
    height_ = height;
    setX((screenWidth() - width) / 2);
    arrange();
}

void HandBookListComponent::arrange() {
    if (!stage()) return;
    const auto count = static_cast<float>(cells_->children().size());
    for (std::size_t i = 0; i < cells_->children().size(); ++i)
        stage()->clock->tween(cells_->children()[i], 0.3,
                              {toY(static_cast<float>(i) * CELL_PITCH + height_ / 2 - count * CELL_PITCH / 2 + 45)},
                              {.takeOver = true});
}

void HandBookListComponent::onCell(const Event& event) {
    if (std::exchange(busy_, true)) return;
    auto& cell = static_cast<HandBookComponentListCell&>(event.source);
    selectedVO = cell.monster;
    stage()->clock->tween(&cell, 0.3, {toScale(0)},
                          {.ease = Ease::BACK_IN,
                           .takeOver = true,
                           .then = bind(&HandBookListComponent::onGone, static_cast<Display*>(&cell))});
}

void HandBookListComponent::onGone(Display* cell) {
    cell->dispose();
    busy_ = false;
    arrange();
    raise(SELECT);
}

// ---- the window. The game stands still behind it, so it moves on the overlay's clock.

// clang-format off
const Layout HandBookWindow::LAYOUT{{
    quad(0, {0, 0, 1, 1}).alpha(0).as(&HandBookWindow::back_),
    group({}, {
        slice("fullscreenRedBackImage", {15.5, 13.5, WIDTH - 31, HEIGHT - 24}),
        slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
        control<MiniLoader>({60, 110}, 96, 96).as(&HandBookWindow::icon),
        label({190, 84, 240}, {.size = 26, .colour = 0xffd97a}).as(&HandBookWindow::txtName),
        label({190, 130, 240}, {.size = 20}).as(&HandBookWindow::txtInfo),
        button("btnOk", {170, 244}),
    }).hidden().as(&HandBookWindow::panel_),
}};
// clang-format on

HandBookWindow::HandBookWindow() { LAYOUT.build(this); }

void HandBookWindow::changeMonster(const MonsterInfoVo* monster) {
    txtName->setText(monster->monsterName);
    txtInfo->setText(monster->monster_desc);
    icon->load(iconOf(*monster));
    onResize();
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &HandBookWindow::onResize);
    SYS::OSTAGE->clock->tween(back_, 0.5, {toAlpha(1)}, {.takeOver = true, .then = bind(&HandBookWindow::onBackShown)});
}

void HandBookWindow::onResize() {
    const auto width = screenWidth(), height = screenHeight();
    back_->setSize(width, height);
    panel_->moveTo((width - WIDTH) / 2, (height - HEIGHT) / 2);
}

void HandBookWindow::onBackShown() {
    panel_->setVisible(true);
    listen(this, Touch::EVENT, &HandBookWindow::onTouch);
}

void HandBookWindow::onTouch(const Touch& touch) {
    if (!tap_.follow(touch)) return;
    panel_->setVisible(false);
    unlisten(this, Touch::EVENT, &HandBookWindow::onTouch);
    unlisten(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &HandBookWindow::onResize);
    SYS::OSTAGE->clock->tween(back_, 0.5, {toAlpha(0)}, {.takeOver = true, .then = bind(&HandBookWindow::onClosed)});
}

void HandBookWindow::onClosed() { raise(HIDEOK); }

}   // namespace zenka::battle
