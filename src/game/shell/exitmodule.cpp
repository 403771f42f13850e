#include "game/shell/exitmodule.h"

#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/shell/embedassets.h"
#include "game/ui/gpureelbutton.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/text/label.h"

namespace zenka {

namespace {

constexpr float WIDTH = 490, HEIGHT = 334, MARGIN = 35, MESSAGE_Y = 96, BUTTONS_Y = 228, OK_X = 70, CANCEL_X = 270;

// It may have to show before the base atlases are there.
std::vector<Ref<Texture>> pictureOf(const char* atlas, const char* name) {
    auto pictures = ZenkaTextureManager::getInstance()->getTexturesByName(atlas, name);
    return pictures.empty() ? ZenkaTextureManager::getInstance()->getTexturesByName(EmbedAssets::DIALOGS, name)
                            : pictures;
}

}   // namespace

class ExitPanel : public Display {
public:
    ExitPanel(const std::string& message, bool okAlone) {
        const auto width = screenWidth(), height = screenHeight();
        addChild(make<Quad>(width, height))->setAlpha(0.9f);

        Display* const board = addChild(make<Display>());
        board->moveTo((width - WIDTH) / 2, (height - HEIGHT) / 2);
        board->addChild(make<Image>(pictureOf("base_ui3_gpu", "alertBg").front()));
        txtMsg = board->addChild(make<Label>(message, TextStyle{.size = 22, .align = Align::CENTER, .lineSpacing = 4}));
        txtMsg->setLineWidth(WIDTH - 2 * MARGIN);
        txtMsg->moveTo(MARGIN, MESSAGE_Y);

        btnOk = board->addChild(make<GpuReelButton>(pictureOf("base_ui2_gpu", "btnOk")));
        btnOk->name = "btnOk";
        btnOk->moveTo(okAlone ? (WIDTH - btnOk->width()) / 2 : OK_X, BUTTONS_Y);
        if (okAlone) return;
        btnCancel = board->addChild(make<GpuReelButton>(pictureOf("base_ui2_gpu", "btnCancel")));
        btnCancel->name = "btnCancel";
        btnCancel->moveTo(CANCEL_X, BUTTONS_Y);
    }

    Label* txtMsg = nullptr;
    GpuReelButton* btnOk = nullptr;
    GpuReelButton* btnCancel = nullptr;
};

ExitModule::ExitModule() = default;
ExitModule::~ExitModule() = default;

void ExitModule::showPanel(const std::string& message, const std::vector<std::string>& labels, const Callback<>& onOk,
                           const Callback<>& onCancel) {
    if (panel_) return;
    onOk_ = onOk, onCancel_ = onCancel;
    const bool okAlone = labels == std::vector<std::string>{"确定"};
    panel_ = make<ExitPanel>(message.empty() ? "是否退出游戏？" : message, okAlone);
    listen(panel_->btnOk, GpuReelButton::MOUSE_CLICK, &ExitModule::onOk);
    if (panel_->btnCancel) listen(panel_->btnCancel, GpuReelButton::MOUSE_CLICK, &ExitModule::onCancel);

    panel_->setScale(static_cast<float>(SYS::STAGE->scale()));
    program()->loop->input->lockTouches(panel_);
    program()->loop->game->stop(panel_);   // or a fight would be lost behind the question
    SYS::OSTAGE->addChild(panel_);
}

// The callback comes first, and may already ask for the next question; that one is ignored.
void ExitModule::answer(const Callback<>& call) {
    const Callback<> answered = call;
    answered();
    std::exchange(panel_, nullptr)->dispose();
}

void ExitModule::onDispose() {
    if (panel_) panel_->dispose();
}

}   // namespace zenka
