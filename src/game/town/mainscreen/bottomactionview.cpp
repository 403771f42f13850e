#include "game/town/mainscreen/bottomactionview.h"

#include "game/common/functiontype.h"
#include "game/common/gameclock.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

// clang-format off
const Layout BottomActionUI::LAYOUT{"base_ui_gpu", {
    button("newBtn_btnDeploy", {0, 0}).as(&BottomActionUI::newBtn_btnDeploy),
    button("newBtn_btnFriend", {76, 0}).as(&BottomActionUI::newBtn_btnFriend),
    button("newBtn_btnYoujian", {152, 0}).as(&BottomActionUI::newBtn_btnYoujian),
    button("newBtn_btnBag", {228, 0}).as(&BottomActionUI::newBtn_btnBag),
    button("newBtn_btnHero", {304, 0}).as(&BottomActionUI::newBtn_btnHero),
    button("newBtn_btnQianghua", {380, 0}).as(&BottomActionUI::newBtn_btnQianghua),
    button("newBtn_btnSystem", {456, 0}).as(&BottomActionUI::newBtn_btnSystem),
}};
// clang-format on

BottomActionUI::BottomActionUI() : newBtn_btnSoul(make<GpuZenkaReelButton>("base_ui_gpu", "newBtn_btnSoul")) {
    LAYOUT.build(this);
}

BottomActionView::BottomActionView()
    : ui(addChild(make<BottomActionUI>())), list{{FunctionType::YING_XIONG, ui->newBtn_btnDeploy},
                                                 {FunctionType::HAO_YOU, ui->newBtn_btnFriend},
                                                 {FunctionType::YOU_JIAN, ui->newBtn_btnYoujian},
                                                 {FunctionType::BEI_BAO, ui->newBtn_btnBag},
                                                 {FunctionType::JIE_JING, ui->newBtn_btnHero},
                                                 {FunctionType::QIANG_HUA, ui->newBtn_btnQianghua},
                                                 {FunctionType::SHE_ZHI, ui->newBtn_btnSystem}},
      reHeight(ui->height()) {}

GpuReelButton* BottomActionView::findBtn(int id) const {
    const auto found = std::ranges::find(list, id, &Entry::id);
    return found == list.end() ? nullptr : found->button;
}

// It ends with the last button, or a short row would come out again on the other side of the round one.
void BottomActionView::showUI() { setClip({-14, -20, reWidth + 17, 145}); }

void BottomActionView::hideAllIcon() {
    for (const Entry& entry : list) entry.button->setVisible(false);
}

void BottomActionView::showActionArrIcon() {
    int count = 0;
    for (const Entry& entry : list) {
        if (!entry.button->visible()) continue;
        entry.button->moveTo(icoWidth * static_cast<float>(count % widthNum),
                             icoHeigt * static_cast<float>(count / widthNum));
        ++count;
    }
    reWidth = icoWidth * static_cast<float>(count % widthNum);
    if (!isOpen_) ui->setX(reWidth);   // or the first button would come out of the folded bar
    raise(BottomButtonCountChange);
}

void BottomActionView::changeStatus(bool open) {
    isOpen_ = open;
    gameClock()->tween(ui, 0.5, {toX(open ? 0 : reWidth)}, {.takeOver = true});
}

}   // namespace zenka
