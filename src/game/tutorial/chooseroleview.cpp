#include "game/tutorial/chooseroleview.h"

#include "game/common/guiderevent.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/resources/moduleresourceloader.h"
#include "game/resources/soundmanager.h"
#include "game/resources/stringutil.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/layout.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"
#include "runtime/text/utf8.h"

#include <random>

namespace zenka {

using namespace layout;

namespace {

constexpr const char *ATLAS = "choose_role_gpu", *LEADS = "choose_role_female";
constexpr float FORM_FROM_EDGE = 40, LEADS_UP = 8, LEADS_RATE = 12;
constexpr double CHANGE = 0.3, TO_DEFAULT = 0.5;   // seconds
constexpr double LOUD = 0.9;

// The first and the last one come half as often as the others.
std::string drawn(const std::vector<std::string>& names) {
    if (names.empty()) return {};
    static std::minstd_rand chance(std::random_device{}());
    const double share = std::uniform_real_distribution(0.0, 1.0)(chance);
    return names[static_cast<std::size_t>(std::floor(static_cast<double>(names.size() - 1) * share + 0.5))];
}

}   // namespace

// ---- the form

// clang-format off
const Layout ChooseRoleSexMC::LAYOUT{ATLAS, {
    still("HeadIcon", {}).as(&ChooseRoleSexMC::frame_),
    image("FemaleHeadIcon", {8, 8}).as(&ChooseRoleSexMC::she_),
    image("MaleHeadIcon", {8, 8}).as(&ChooseRoleSexMC::he_),
}};

const Layout ChooseRoleUI::LAYOUT{ATLAS, {
    image("Role_Desc_BG0000", {}),
    control<ChooseRoleSexMC>({28, 84}, 2).named("female").as(&ChooseRoleUI::female),
    control<ChooseRoleSexMC>({174, 84}, 1).named("male").as(&ChooseRoleUI::male),
    control<InputField>({52, 273}, 170.f, TextStyle{.size = 22},
                        InputRules{.limit = MAX_NAME_LENGTH, .allowed = "一-龥0-9a-zA-Z"})
        .named("txtName").as(&ChooseRoleUI::txtName),
    button("Random_Name_Btn", {246, 257}).as(&ChooseRoleUI::btnRandom),
    button("Enter_Game_Btn", {45, 326}).as(&ChooseRoleUI::btnEnter),
}};
// clang-format on

ChooseRoleSexMC::ChooseRoleSexMC(int sex) {
    LAYOUT.build(this);
    setSex(sex);
}

void ChooseRoleSexMC::setSelected(bool selected) { frame_->setFrame(selected ? SELECTED : NORMAL); }

void ChooseRoleSexMC::setSex(int sex) {
    sex_ = sex == 1 ? 1 : 2;
    he_->setVisible(sex_ == 1);
    she_->setVisible(sex_ != 1);
}

ChooseRoleUI::ChooseRoleUI() { LAYOUT.build(this); }

// ---- the panel

// clang-format off
const Layout ChooseRoleView::LAYOUT{ATLAS, {
    image("Choose_Role_Main_BG", {}).as(&ChooseRoleView::back_),
    clip("ChooseRoleFemale", {}).from(LEADS).alpha(0).untouchable().as(&ChooseRoleView::she_),
    clip("ChooseRoleMale", {}).from(LEADS).alpha(0).untouchable().as(&ChooseRoleView::he_),
    control<ChooseRoleUI>({}).as(&ChooseRoleView::ui),
    slice("fullscreenBorderImage", {}).untouchable().as(&ChooseRoleView::frame_),
}};
// clang-format on

void ChooseRoleView::onResouseLoaded() {
    name = "ChooseRoleView";
    LAYOUT.build(this);
    she_->rate = he_->rate = LEADS_RATE;
    onResize();
}

void ChooseRoleView::onResize() {
    BasePopupPanelForOpenScreen::onResize();
    if (!ui) return;
    const float width = screenWidth(), height = screenHeight();
    back_->setScale(1);
    back_->setScale(std::max(width / back_->width(), height / back_->height()));
    back_->moveTo((width - back_->width()) / 2, (height - back_->height()) / 2);
    for (FrameClip* lead : {she_, he_})
        lead->moveTo((width - lead->width()) / 2, (height - lead->height()) / 2 - LEADS_UP);
    ui->moveTo(width - ui->width() - FORM_FROM_EDGE, (height - ui->height()) / 2);
    frame_->setWidth(width), frame_->setHeight(height);
}

void ChooseRoleView::playFLV(int sex) {
    if (std::exchange(sex_, sex) == sex) return;
    const bool isShe = sex == SHE;
    Clock& clock = *Core::stage()->stage()->clock;
    clock.tween(isShe ? he_ : she_, CHANGE, {toAlpha(0)}, {.takeOver = true});
    clock.tween(isShe ? she_ : he_, CHANGE, {toAlpha(1)}, {.takeOver = true});
    SoundManager* const sounds = SoundManager::getInstance();
    sounds->stopSound(isShe ? "hero_nanzhujue" : "hero_nvzhujue");
    sounds->playSound(isShe ? "hero_nvzhujue" : "hero_nanzhujue", LOUD, 0, 1);
}

float ChooseRoleView::getViewWidth() const { return screenWidth(); }
float ChooseRoleView::getViewHeight() const { return screenHeight(); }

// ---- what the player does

ChooseRoleMediator::ChooseRoleMediator() { load(); }

// Nobody can play without it, so what cannot be loaded is tried again.
void ChooseRoleMediator::load() {
    ModuleResourceLoader::loadByModule("choose_role", bind(&ChooseRoleMediator::onLoaded), "选择角色", true,
                                       bind(&ChooseRoleMediator::load));
}

void ChooseRoleMediator::onLoaded() {
    view->onResouseLoaded();
    listen(view->ui->female, Touch::EVENT, &ChooseRoleMediator::onShe);
    listen(view->ui->male, Touch::EVENT, &ChooseRoleMediator::onHe);
    listen(view->ui->btnRandom, GpuReelButton::MOUSE_CLICK, &ChooseRoleMediator::getRandomName);
    listen(view->ui->btnEnter, GpuReelButton::MOUSE_CLICK, &ChooseRoleMediator::onEnter);
    listen(everywhere, GuiderEvent::ERROR, &ChooseRoleMediator::onRefused);
    listen(everywhere, GuiderEvent::SELECTHEROSUCCED, &ChooseRoleMediator::onCreated);
    getRandomName();
    view->stage()->clock->after(TO_DEFAULT, bind(&ChooseRoleMediator::chooseDefault));
    SoundManager::getInstance()->playBgSound("main_scene", LOUD, 0, 1);
}

void ChooseRoleMediator::chooseDefault() {
    sex_ = ChooseRoleView::NOBODY;
    choose(ChooseRoleView::SHE);
}

void ChooseRoleMediator::onShe(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED) choose(ChooseRoleView::SHE);
}
void ChooseRoleMediator::onHe(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED) choose(ChooseRoleView::HE);
}

void ChooseRoleMediator::choose(int sex) {
    const bool isShe = sex == ChooseRoleView::SHE;
    view->ui->female->setSelected(isShe);
    view->ui->male->setSelected(!isShe);
    heroId_ = isShe ? GuiderModel::GENERAL_NV_1 : GuiderModel::GENERAL_NAN_1;
    if (std::exchange(sex_, sex) == sex) return;   // who has typed a name keeps it
    getRandomName();
    view->playFLV(sex);
}

void ChooseRoleMediator::getRandomName() {
    const StaticInfoManager& tables = *StaticInfoManager::getInstance();
    view->ui->txtName->setText(drawn(tables.randomFamilyInfoArr) + drawn(sex_ == ChooseRoleView::HE
                                                                             ? tables.randomManNameInfoArr
                                                                             : tables.randomWomanNameInfoArr));
}

bool ChooseRoleMediator::checkKeyword(const std::string& name) {
    return std::ranges::none_of(StaticInfoManager::getInstance()->keywordsArr, [&](const Value& refused) {
        const std::string word = refused["name"].asText();
        return !word.empty() && name.find(word) != std::string::npos;
    });
}

void ChooseRoleMediator::onEnter() {
    if (heroId_.empty()) return;   // the first half second
    const std::string name = StringUtil::trim(view->ui->txtName->text());
    if (name.empty()) return tell("请输入名字！");
    if (unitCount(name) < ChooseRoleUI::MIN_NAME_LENGTH) return tell("名字过短，请输入至少四个字符！");
    if (!checkKeyword(name)) return tell("名字非法，请重新输入！");
    guiderModel->heroSelecting(heroId_, name, {});
}

void ChooseRoleMediator::onRefused(const Value& reply) {
    if (refusedFor(reply, Refusal::NAME_TAKEN)) tell("角色名已被使用，换个名字试试吧");
}

void ChooseRoleMediator::onCreated() {
    SoundManager::getInstance()->stopBgSound();
    view->showOut();
}

void ChooseRoleMediator::onDispose() {
    for (const char* atlas : {ATLAS, LEADS}) ZenkaTextureManager::getInstance()->clearDisposeTextureCache(atlas);
}

}   // namespace zenka
