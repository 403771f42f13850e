#include "game/spending/consumemzenkaview.h"

#include "game/spending/jsandas.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/zenkacheckbox.h"

namespace zenka {

namespace {
constexpr Rect FIELD{38, 44, 414, 150};   // of the question
}   // namespace

using namespace layout;
// clang-format off
const Layout ConsumeMZenkaView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {15.5, 13.5, 459, 310}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
    slice("bgIn", FIELD),
    label({48, FIELD.y, 394}, {.size = 22, .align = Align::CENTER}).as(&ConsumeMZenkaView::tsTxt),
    control<ZenkaCheckBox>({160, 206}).named("noTS").as(&ConsumeMZenkaView::noTS),
    label({206, 213, 200}, {.size = 20}).as(&ConsumeMZenkaView::noTSTxt),
    button("btnOk", {70, 252}).as(&ConsumeMZenkaView::btnOk),
    button("btnCancel", {270, 252}).click(&ConsumeMZenkaView::hideView),
}};
// clang-format on

ConsumeMZenkaView::ConsumeMZenkaView() {
    build(LAYOUT);
    noTSTxt->setText("不再提示");
    centre(WIDTH, HEIGHT);
}

void ConsumeMZenkaView::setData(ConusmerMZenkaVO* action) {
    conusmerMZenkaVO = action;
    tsTxt->setMarkup(action->tsTxtStr);
    tsTxt->setY(FIELD.y + (FIELD.height - tsTxt->textHeight()) / 2);
    noTSTxt->setText(action->noTSStr);
}

}   // namespace zenka
