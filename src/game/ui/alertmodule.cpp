#include "game/ui/alertmodule.h"

#include "game/ui/fittext.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"

namespace zenka {

using namespace layout;

namespace {
constexpr float BUTTON_GAP = 90, MARGIN = 32;   // the frame is broad
constexpr float MESSAGE_Y = 84.5f, BUTTONS_Y = 227.4f;
}   // namespace

// clang-format off
const Layout AlertPanel::LAYOUT{{
    image("alertBg", {}).as(&AlertPanel::board_),
    label({MARGIN, MESSAGE_Y}, {.size = 20, .align = Align::CENTER}).as(&AlertPanel::message_),
    group({0, BUTTONS_Y}, {}).as(&AlertPanel::buttons_),
}};
// clang-format on

AlertPanel::AlertPanel(const std::string& text, const AlertAnswers& answers) : answers_(answers) {
    build(LAYOUT);
    message_->setMarkup(text);
    fitText(message_, board_->width() - 2 * MARGIN, BUTTONS_Y - MESSAGE_Y);
    addButtons();
    buttons_->setX((board_->width() - buttons_->width()) / 2);
    centre(board_->width(), board_->height());
}

void AlertPanel::addButtons() {
    for (int index = 0; const std::string& label : answers_.labels) {
        const bool cancels = label == "取消";
        const float x = index == 0 ? 0 : buttons_->width() + BUTTON_GAP;
        const Layout one{{button(cancels ? "btnCancel" : "btnOk", {x, 0}).click(&AlertPanel::onButton, index++)}};
        one.build(this, buttons_);

        auto* const made = static_cast<GpuReelButton*>(buttons_->children().back().get());
        if (cancels) cancelBtn = made;
        if (label == "确定") okBtn = made;
    }
}

void AlertPanel::onButton(int index) {
    const AlertAnswers answers = std::exchange(answers_, {});   // it is answered once
    answers.onButton(index);
    if (index == 0) answers.onOk();
    if (index == 1) answers.onCancel();
    hideView1();
}

void AlertPanel::hideView() {
    std::exchange(answers_, {}).onCancel();
    hideView1();
}

void AlertPanel::hideView1() {
    answers_ = {};
    contentContainer->setVisible(false);
    MyWindowEffect::hideView();
}

AlertModule* AlertModule::getInstance() { return program()->only<AlertModule>(); }

void AlertModule::initStage(Display* container) {
    if (!container_) container_ = container;
}

AlertPanel* AlertModule::showAlert(const std::string& text, const AlertAnswers& answers) {
    if (!container_) {
        writeTrace("请设置父容器");
        return nullptr;
    }
    AlertPanel* const alert = container_->addChild(make<AlertPanel>(text, answers));
    alert->showFromRight();
    return alert;
}

}   // namespace zenka
