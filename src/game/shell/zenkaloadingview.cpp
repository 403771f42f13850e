#include "game/shell/zenkaloadingview.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/shell/embedassets.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

constexpr float BAR_INSET = 6, BAR_HEIGHT = 23, BAR_FULL = 536, BAR_WAY = 540;   // in the bar's own frame
constexpr float BAR_FROM_BOTTOM = 53, TEXT_WIDTH = 400, TEXT_HEIGHT = 30, TEXT_GAP = 3;
constexpr float ICONS_TOP = 60, ICON_OVERLAP = 14, LOGO_TOP = 250;
constexpr int FROM_BOTTOM_TO_TOP[] = {1, 5, 2, 4, 3};   // the middle one lies above its neighbours
constexpr float PHASE = 0.1f, SWING = 3;

Ref<Image> loadingImage(const std::string& name) {
    return ZenkaTextureManager::getInstance()->getImageByName(EmbedAssets::LOADING, name);
}

}   // namespace

ZenkaLoadingProcessBar::ZenkaLoadingProcessBar() {
    addChild(loadingImage("ProgressBarBG"));
    fill_ = addChild(make<Display>());
    fill_->moveTo(BAR_INSET, BAR_INSET - 1);
    fill_->addChild(loadingImage("ProgressBarMC0000"));
    fill_->setClip({0, 0, BAR_FULL, BAR_HEIGHT});
    addChild(loadingImage("ProgressBarFrantMC"));
    light_ = addChild(ZenkaTextureManager::getInstance()->getMCByPrefix1(EmbedAssets::LOADING, "LightEffectMC"));
    light_->setPivot(light_->width() / 2, light_->height() / 2);
    light_->moveTo(BAR_INSET + BAR_FULL, BAR_INSET + BAR_HEIGHT / 2);
    light_->playOn(gameClock());
}

void ZenkaLoadingProcessBar::setProgress(int percent) {
    const float end = BAR_WAY * static_cast<float>(percent) / 100;
    fill_->setClip({0, 0, end, BAR_HEIGHT});
    light_->setX(BAR_INSET + end);
}

ZenkaLoadingView::ZenkaLoadingView() {
    const auto width = screenWidth(), height = screenHeight();
    background = addChild(loadingImage("loadingBackImage"));

    std::vector<Ref<Image>> icons;
    float all = ICON_OVERLAP;
    for (int i = 1; i <= 5; ++i) {
        icons.push_back(loadingImage("HeroIcon000" + std::to_string(i) + ".png"));
        all += icons.back()->width() - ICON_OVERLAP;
    }
    const float middle = ICONS_TOP + icons[2]->height() / 2;
    for (float x = (width - all) / 2; const Ref<Image>& icon : icons) {
        icon->moveTo(x, middle - icon->height() / 2);
        icons_.push_back({icon, icon->y()});
        x += icon->width() - ICON_OVERLAP;
    }
    for (const int number : FROM_BOTTOM_TO_TOP) addChild(icons[static_cast<std::size_t>(number - 1)]);

    Image* const logo = addChild(loadingImage("GameLogo.png"));
    logo->moveTo((width - logo->width()) / 2, LOGO_TOP);
    bar_ = addChild(make<ZenkaLoadingProcessBar>());
    bar_->moveTo((width - ZenkaLoadingProcessBar::WIDTH) / 2 - BAR_INSET, height - BAR_FROM_BOTTOM);
    txt = addChild(make<StrokeLabel>(TextStyle{.size = 15, .align = Align::CENTER}, TEXT_WIDTH, TEXT_HEIGHT));
    txt->moveTo((width - TEXT_WIDTH) / 2, height - BAR_FROM_BOTTOM - TEXT_GAP - TEXT_HEIGHT);

    listen(gameClock(), Clock::FRAME, &ZenkaLoadingView::bob);
}

void ZenkaLoadingView::bob() {
    phase_ += PHASE;
    for (const auto& [image, y] : icons_) image->setY(std::trunc(y + SWING * std::cos(phase_)));
}

void ZenkaLoadingView::onDispose() {
    if (program()) ZenkaTextureManager::getInstance()->clearDisposeTextureCache(EmbedAssets::LOADING);
}

}   // namespace zenka
