/*
 * Stacks the buttons of the right column and folds the column away by sliding ui down inside the
 * view. A height change reported by the task button leads to restacking, a new reHeight and the
 * same event raised on the view for whoever placed it.
 */
#include "game/town/mainscreen/rightactionview.h"

#include "game/common/gameclock.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

// clang-format off
const Layout RightActionUI::LAYOUT{"base_ui_gpu", {
    control<OneKeyTaskButton>({0, 0}).named("newBtn_btnTask").as(&RightActionUI::newBtn_btnTask),
    button("newBtn_btnActive", {0, 0}).as(&RightActionUI::newBtn_btnActive),
    button("newBtn_btnFuben", {0, 0}).as(&RightActionUI::newBtn_btnFuben),
    button("newBtn_btnJingjichang", {0, 0}).as(&RightActionUI::newBtn_btnJingjichang),
}};
// clang-format on

RightActionUI::RightActionUI() {
    LAYOUT.build(this);
    stack();
}

void RightActionUI::stack() {
    // The first button below the tasks starts at 80 + 10 = 90; each further one adds the height of
    // the button before it and DIS.
    float y = newBtn_btnTask->currentHeight + DIS;
    for (GpuReelButton* button : {newBtn_btnActive, newBtn_btnFuben, newBtn_btnJingjichang}) {
        button->setY(y);
        y += button->height() + DIS;
    }
}

RightActionView::RightActionView() : ui(addChild(make<RightActionUI>())), reHeight(ui->height()) {
    listen(ui->newBtn_btnTask, MapEvent::ONE_KEY_HUNTING_CHANGE_HEIGHT, &RightActionView::onTaskButtonHeight);
}

void RightActionView::showUI() { setClip({-20, -10, 140, 400}); }

void RightActionView::changeStatus(bool open) {
    // takeOver lets a new fold or unfold replace one still running.
    gameClock()->tween(ui, 0.5, {toY(open ? 0 : reHeight + 50)}, {.takeOver = true});
}

void RightActionView::onTaskButtonHeight() {
    ui->stack();
    // Measured after stacking, since changeStatus takes its folding distance from it.
    reHeight = ui->height();
    raise(MapEvent::ONE_KEY_HUNTING_CHANGE_HEIGHT);
}

}   // namespace zenka
