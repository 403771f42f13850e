#include "game/resources/loadingmodule.h"

#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/device/program.h"
#include "runtime/display/image.h"
#include "runtime/display/touch.h"

#include <random>

namespace zenka {

namespace {

constexpr double PICTURE_STAYS = 30;   // seconds

struct Piece {
    const char* clip;
    float x, y;
};   // from the middle of the screen
constexpr Piece PICTURE{"ProcessBarContentMC", -199, -211};
constexpr Piece BACK{"ProcessBarContentBackMC", -245, 7};
constexpr Piece MOVIE{"ProcessBarContentMovieMC", -34, 65};
constexpr Rect TEXT{-235, 28, 470, 30};

}   // namespace

class LoadingModule::AlertPanel : public Display {
public:
    AlertPanel() {
        name = "loading";
        middle_->name = "middle";
        text_->name = "text";
        mask_->setAlpha(0.6f);
        text_->setLineWidth(TEXT.width);
        text_->moveTo(TEXT.x, TEXT.y);
        picture_ = add(PICTURE);
        add(BACK);
        if (FrameClip* movie = add(MOVIE)) movie->playOn(program()->loop->overlay->clock);
        middle_->addChild(text_);   // on top
    }

    void fill(const std::string& text, bool modal) {
        setScale(static_cast<float>(Core::stage()->scale()));
        mask_->setSize(screenWidth(), screenHeight());
        if (modal) addChildAt(mask_, 0);
        else mask_->removeFromParent();
        middle_->moveTo(screenWidth() / 2, screenHeight() / 2);
        if (text_->text() != text) text_->setText(text);
    }
    void changePicture() {
        static std::minstd_rand chance{std::random_device{}()};
        if (picture_) picture_->setFrame(static_cast<int>(chance() % static_cast<unsigned>(picture_->count())));
    }

private:
    FrameClip* add(const Piece& piece) {
        const Ref<FrameClip> clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_ui_gpu", piece.clip);
        if (!clip) return nullptr;
        clip->moveTo(piece.x, piece.y);
        return middle_->addChild(clip);
    }

    const Ref<Quad> mask_ = make<Quad>(0, 0);
    Display* const middle_ = addChild(make<Display>());
    const Ref<Label> text_ = make<Label>("", TextStyle{.size = 20, .align = Align::CENTER, .outline = 1});
    FrameClip* picture_ = nullptr;
};

LoadingModule::LoadingModule() = default;
LoadingModule::~LoadingModule() = default;

LoadingModule* LoadingModule::getInstance() { return program()->only<LoadingModule>(); }

void LoadingModule::showLoading(const std::string& text, double percent, bool modal) {
    if (!panel_) {
        panel_ = make<AlertPanel>();
        listen(panel_, Touch::EVENT, &LoadingModule::onTouch);
    }
    const double now = program()->loop->times->wall();
    if (now - pictureSince_ > PICTURE_STAYS) {
        panel_->changePicture();
        pictureSince_ = now;
    }
    tapped_ = {};
    const double whole = percent > 0 && percent < 1 ? std::round(100 * percent) : percent;
    panel_->fill(percent < 0 ? text : text + " " + std::to_string(toInt(whole)) + "%", modal);
    program()->loop->overlay->addChildAt(panel_, 0);
}

bool LoadingModule::isShown() const { return panel_ && panel_->stage(); }

void LoadingModule::hideLoading() {
    tapped_ = {};
    if (panel_) panel_->removeFromParent();
}

void LoadingModule::onTouch(const Touch& touch) {
    if (touch.phase != Touch::Phase::ENDED || touch.lost) return;
    const Callback<> call = tapped_;
    call();
}

}   // namespace zenka
