/*
 * Shows two switches, for music and for effects, and keeps no state of its own about them. A click
 * changes the setting in SoundManager, then showSwitches reads both settings back and sets the
 * pictures, so the window shows what the manager holds. The start command registers the mediator
 * and tells FeatureWindows how to open the window.
 */
#include "game/town/mainscreen/systemconfigview.h"

#include "game/common/zenkastage.h"
#include "game/resources/soundmanager.h"
#include "game/ui/featurewindows.h"

namespace zenka {

using namespace layout;

namespace {

const TextStyle NAME{.size = 24};

// Only the place is given here; the caller adds name, click handler and member.
Part onOff(const Rect& place) {
    return control<ZenkaMouseInteractiveReel>(place, std::string("base_ui2_gpu"), std::string("kaiguanButton"));
}

}   // namespace

// clang-format off
const Layout SystemConfigView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {15.5, 13.5, WIDTH - 31, HEIGHT - 24}),
    image("popContentShadow", {30, 36, 460, 88}),
    image("popContentShadow", {30, 134, 460, 88}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
    text("背景音乐", {84, 64}, NAME),
    onOff({328, 55}).named("music").on(ZenkaMouseInteractiveReel::ONMOUSECLICK, &SystemConfigView::onMusic)
        .as(&SystemConfigView::music_),
    text("游戏音效", {84, 162}, NAME),
    onOff({328, 153}).named("effects").on(ZenkaMouseInteractiveReel::ONMOUSECLICK, &SystemConfigView::onEffects)
        .as(&SystemConfigView::effects_),
    image("line", {60, 240}),
    button("morenshezhiButton", {68, 268}).click(&SystemConfigView::onDefaults),
    button("fanhuiyouxiButton", {282, 268}).click(&SystemConfigView::onReturn),
}};
// clang-format on

SystemConfigView::SystemConfigView() {
    build(LAYOUT);
    centre(WIDTH, HEIGHT);
    // Needs the layout built first, because building it fills music_ and effects_.
    showSwitches();
}

void SystemConfigView::open() { Core::stage()->addChild(make<SystemConfigView>())->showFromRight(); }

void SystemConfigView::showSwitches() {
    const SoundManager& sounds = *SoundManager::getInstance();
    // The enum values are the frame numbers: ON is frame 0, OFF is frame 1.
    music_->setFrame(sounds.bgSoundEnable() ? ON : OFF);
    effects_->setFrame(sounds.soundEnable() ? ON : OFF);
}

void SystemConfigView::onMusic() {
    SoundManager* const sounds = SoundManager::getInstance();
    // Flips what the manager holds now, not what the picture shows.
    sounds->setBgSoundEnable(!sounds->bgSoundEnable());
    showSwitches();
    sounds->playSound("click_button");
}

void SystemConfigView::onEffects() {
    SoundManager* const sounds = SoundManager::getInstance();
    sounds->setSoundEnable(!sounds->soundEnable());
    showSwitches();
    sounds->playSound("click_button");   // so the player hears that there are effects again
}

// By default both are on. Setting them outright, without flipping, gives the same result however
// often it is pressed.
void SystemConfigView::onDefaults() {
    SoundManager::getInstance()->setBgSoundEnable(true);
    SoundManager::getInstance()->setSoundEnable(true);
    showSwitches();
}

void SystemConfigStartCommand::run() {
    context->mediate<SystemConfigViewMediator>();
    // The arguments that come with the request are ignored, as the window needs none.
    FeatureWindows::getInstance()->add<SystemConfigView>([](const Value::List&) { SystemConfigView::open(); });
}

}   // namespace zenka
