#include "game/events/giftlistwindow.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float WIDTH = 740, HEIGHT = 560;
constexpr Rect ROWS{24, 66, 692, 4 * GiftRow::PITCH};
constexpr float RIGHT = 668;   // of the buttons
constexpr Rect GIFTS{148, 19, 378, 86};

}   // namespace

GiftListWindow::GiftListWindow(const std::string& title) {
    // clang-format off
    build({{
        slice("fullscreenRedBackImage", {10, 10, WIDTH - 20, HEIGHT - 20}),
        text(title, {0, 32, WIDTH}, {.size = 27, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1}),
        control<ZenkaScroller>({ROWS.x, ROWS.y}, ROWS.width, ROWS.height).named("rows"),
        slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}).untouchable(),
    }});
    // clang-format on
    scroller_ = static_cast<ZenkaScroller*>(contentContainer->child("rows"));
    scroller_->vPageSize = GiftRow::PITCH;
    clearRows();
    centre(WIDTH, HEIGHT);
}

void GiftListWindow::clearRows() {
    rows_ = make<List>(GiftRow::PITCH);
    scroller_->setSrc(rows_);
}

GiftRow::GiftRow() {
    // clang-format off
    Layout{"base_ui2_gpu", {
        slice("bgIn", {4, 4, 676, 114}),
        control<GiftIcons>({GIFTS.x, GIFTS.y}).as(&GiftRow::list),
        image("tagGot", {540, 24}).as(&GiftRow::tagGot).hidden(),
        button("btnGet", {0, 33}).as(&GiftRow::btnGet),
    }}.build(this);
    // clang-format on
    btnGet->setX(RIGHT - btnGet->width());
}

void GiftRow::show(const Gifts& gifts, GiftIcons::Style style, float scale) {
    list->setScale(1);
    list->show(gifts, style);
    scale = std::min(scale, GIFTS.width / std::max(1.f, list->width()));
    list->setScale(scale);
    list->setY(GIFTS.y + GIFTS.height * (1 - scale) / 2);
}

void GiftRow::setState(State state) {
    tagGot->setVisible(state == CLAIMED);
    btnGet->setVisible(state != CLAIMED);
    btnGet->setEnabled(state == WAITS);
}

}   // namespace zenka
