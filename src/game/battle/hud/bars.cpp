#include "game/battle/hud/bars.h"

#include "game/battle/hud/towerselect.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/ui/layout.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr const char *FIGHT = "ui_fight_gpu", *ENDLESS = "ui_fight_endless_gpu";
constexpr const char* ENDLESS_DIGIT = "endlessNum000";

const TextStyle TEXT{.size = 22};

// clang-format off
const Layout PLAYER{{
    control<FightWaveListComponent>({}).as(&PlayerMsgBar::fightWaveListComponent),
    control<TiLiListComponent>({414, 0}).as(&PlayerMsgBar::tiliList),
}};

const Layout PLAYER_ENDLESS{{
    control<JinBiListComponent>({}).as(&PlayerMsgBar::moneyUI),
    group({336, 0}, {
        slice("jinbiListBackImage", {0, 0, 420}),
        text("当前击杀：", {18, 14, 120}, TEXT),
        control<ArtNumberSprite>({124, 28}, ENDLESS, ENDLESS_DIGIT).as(&PlayerMsgBar::dangQianJiShaNumber),
        text("总击杀：", {222, 14, 100}, TEXT),
        control<ArtNumberSprite>({306, 28}, ENDLESS, ENDLESS_DIGIT).as(&PlayerMsgBar::zongJiShaNumber),
    }).as(&PlayerMsgBar::jishaUI),
}};

const Layout BEGIN{FIGHT, {
    image("buttonBack", {}).as(&BeginFunctionBar::back),
    button("btn_begin", {79, 6}).as(&BeginFunctionBar::btn_begin),
    button("btn_begin", {79, 6}).named("btn_jingong").as(&BeginFunctionBar::btn_jingong),
}};

const Layout BEGIN_ENDLESS{FIGHT, {
    button("btn_autoFight", {8, 10}).as(&BeginFunctionBar::btn_autoFight),
    button("btn_cancelFight", {8, 10}).hidden().as(&BeginFunctionBar::btn_cancelFight),
}};

const Layout WAVE{FIGHT, {
    button("btn_oneKeyAddTowers", {0, 50}).as(&WaveLayerBar::btn_oneKeyBuild),
    button("btn_build", {0, 104}).as(&WaveLayerBar::btn_build),
    button("btn_build1", {0, 74}).hidden().as(&WaveLayerBar::btn_build1),
}};

const Layout SELECT{FIGHT, {
    image("heroListBack", {0, 75}).untouchable().as(&SelectTowerBar::back),
    group({160, 80}, {}).as(&SelectTowerBar::layer_towerSelectView),
}};

const Layout AWARD{ENDLESS, {
    image("endLessAwardUI", {}),
    image("jinbiIconImage", {10, 7}),
    text("0", {60, 17, 84}, TEXT).as(&EndLessAwardBar::moneyText),
}};
// clang-format on

}   // namespace

void ArtNumberSprite::setNumber(int number, const std::string& lead) {
    removeChildren();
    if (!lead.empty()) add(lead);
    for (const char digit : std::to_string(number)) add({digit});
}

void ArtNumberSprite::add(const std::string& picture) {
    const Ref<Image> digit = ZenkaTextureManager::getInstance()->getImageByName(atlas_, prefix_ + picture);
    if (!digit) return;
    const float end = children().empty() ? 0 : children().back()->bounds().right();
    digit->moveTo(end, -digit->height() / 2);
    addChild(digit);
}

PlayerMsgBar::PlayerMsgBar() {
    PLAYER.build(this);
    tiliList->addButton->setVisible(false);
}

void PlayerMsgBar::showEndlessUI() {
    fightWaveListComponent->setVisible(false);
    tiliList->setVisible(false);
    PLAYER_ENDLESS.build(this);
    for (ArtNumberSprite* const number : {dangQianJiShaNumber, zongJiShaNumber}) {
        number->setScale(0.6f);
        number->setNumber(0);
    }
}

BeginFunctionBar::BeginFunctionBar() { BEGIN.build(this); }

void BeginFunctionBar::showEndlessUI() {
    BEGIN_ENDLESS.build(this);
    btn_begin->moveTo(btn_autoFight->x() + 110, btn_autoFight->y());
    back->setX(32);
}

WaveLayerBar::WaveLayerBar() { WAVE.build(this); }

void WaveLayerBar::setOpen(bool open) {
    btn_build->setVisible(open);
    btn_build1->setVisible(!open);
    if (btn_oneKeyBuild) btn_oneKeyBuild->setVisible(open);
}

void WaveLayerBar::removeOneKeyBuild() { std::exchange(btn_oneKeyBuild, nullptr)->dispose(); }

SelectTowerBar::SelectTowerBar() {
    SELECT.build(this);
    setBarWidth(screenWidth());
    setVisible(false);
}

void SelectTowerBar::importSelectTowerDataVoVector(const Entries& entries) {
    constexpr float PITCH = 100;
    const std::size_t count = std::min(entries.size(), MOST);
    while (layer_towerSelectView->children().size() > count) layer_towerSelectView->children().back()->dispose();
    for (std::size_t i = 0; i < count; ++i) {
        if (i == layer_towerSelectView->children().size())
            layer_towerSelectView->addChild(make<TowerSelectView>())->setX(PITCH * static_cast<float>(i));
        static_cast<TowerSelectView&>(*layer_towerSelectView->children()[i]).setSelectTowerDataVo(entries[i]);
    }
}

EndLessAwardBar::EndLessAwardBar() { AWARD.build(this); }

}   // namespace zenka::battle
