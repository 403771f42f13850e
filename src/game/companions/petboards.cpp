#include "game/companions/petboards.h"

#include "game/common/heroqualityflag.h"
#include "game/companions/heropetmodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/miniloader.h"
#include "game/ui/processbar.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* ATLAS = "base_ui2_gpu";
constexpr unsigned VALUE = 0xBFF54C, GROWN = 0xFFFF33, RED = 0xFF0000;
constexpr int ROWS = 4;

unsigned colourOf(int type) { return HeroQualityFlag::getColorByType(type + 1); }
std::string priceOf(const char* item) {
    const BaseItemInfo* const row = StaticInfoManager::getInstance()->findBaseItemInfo(item);
    return std::to_string(row ? row->z_price : 0);
}

}   // namespace

// ---- what all boards begin with

// clang-format off
const Layout NewHeroPetBaseBoard::HEAD{ATLAS, {
    control<ItemIcon>({34, 30}).as(&NewHeroPetBaseBoard::icon_).untouchable(),
    label({130, 32, 180}, {.size = 22}).as(&NewHeroPetBaseBoard::name_),
    label({312, 34, 90}, {.size = 20, .colour = 0xFFFF00}).as(&NewHeroPetBaseBoard::level_),
    image("UpgradeBg", {378, 30}).as(&NewHeroPetBaseBoard::growthBack_),
    label({388, 36, 180}, {.size = 18}).as(&NewHeroPetBaseBoard::growth_),
    image("UpgradeIcon", {580, 22}).as(&NewHeroPetBaseBoard::canGrow_),
    image("MAXIcon", {580, 31}).as(&NewHeroPetBaseBoard::isGrown_),
    control<ZenkaProcessBarComponent>({130, 70}, 251.f, 1.f).as(&NewHeroPetBaseBoard::exp_),
    label({130, 100, 540}, {.size = 18}).as(&NewHeroPetBaseBoard::attributes_),
}};
// clang-format on

NewHeroPetBaseBoard::NewHeroPetBaseBoard() { build(HEAD); }

void NewHeroPetBaseBoard::setData(HeroPetVO* pet) {
    if (!pet) return;
    pet_ = pet;
    update();
}

void NewHeroPetBaseBoard::update() {
    if (!pet_) return;
    const HeroPetVO& pet = *pet_;
    name_->setText(pet.pet_name);
    name_->setColour(colourOf(pet.type()));
    level_->setText("LV" + std::to_string(pet.pet_current_Lv()));
    icon_->loadPic(pet.pet_icon_url());
    std::string text;
    for (const auto& [name, value] : {std::pair{"力量 ", pet.strength},
                                      {"敏捷 ", pet.agile},
                                      {"幸运 ", pet.wisdom},
                                      {"体质 ", pet.physique},
                                      {"神勇 ", pet.brave}})
        text += name + HtmlText::format(std::to_string(value), VALUE, 18) + "   ";
    attributes_->setMarkup(text);
    exp_->setPercent(pet.pet_max_Exp > 0 ? static_cast<float>(pet.pet_current_Exp) / static_cast<float>(pet.pet_max_Exp)
                                         : 0);
    updateGrowthValue();
}

void NewHeroPetBaseBoard::updateGrowthValue() {
    const int now = pet_->currentGrowValue, most = pet_->maxGrowValue;
    const std::string text = "成长 " + _lang("pet_grow_props_value", {{"current", now}, {"max", most}});
    growth_->setText(most == 0 ? "" : text);
    growth_->setColour(now < most ? unsigned{HtmlText::White} : GROWN);
    growthBack_->setVisible(most != 0);
    canGrow_->setVisible(now < most);
    isGrown_->setVisible(most != 0 && now >= most);
}

std::string NewHeroPetBaseBoard::skillText(int row, int size) const {
    if (row > std::ssize(pet_->petSecondSkills)) return "";
    const PetSecondSkillStaticVo& skill = *pet_->petSecondSkills[static_cast<std::size_t>(row) - 1];
    const int best = StaticInfoManager::getInstance()->getMaxSecondSkillLevel(pet_->type());
    return HtmlText::format(skill.desc, colourOf(skill.type), size) + "  " +
           HtmlText::format(skill.type == best ? "(满)" : "(LV1-" + std::to_string(best) + ")", RED, 20);
}

bool NewHeroPetBaseBoard::canOpen(int row) const {
    return row > std::ssize(pet_->petSecondSkills) && row < pet_->type();
}

// ---- who it is

// clang-format off
const Layout NewHeroPetInfoBoard::LAYOUT{ATLAS, {
    image("tianfu_title1", {50, 136}),
    control<MiniLoader>({50, 178}, 51.f, 51.f).as(&NewHeroPetInfoBoard::extendIcon_),
    label({112, 176, 210}, {.size = 18, .colour = GROWN}).as(&NewHeroPetInfoBoard::extendName_),
    label({112, 200, 220}, {.size = 16}).as(&NewHeroPetInfoBoard::extendText_),
    image("tianfu_title2", {372, 136}),
    control<MiniLoader>({372, 178}, 51.f, 51.f).as(&NewHeroPetInfoBoard::raceIcon_),
    label({434, 176, 210}, {.size = 18, .colour = GROWN}).as(&NewHeroPetInfoBoard::raceName_),
    label({434, 200, 220}, {.size = 16}).as(&NewHeroPetInfoBoard::raceText_),
    image("jineng_title", {226, 252}),
    button("HeroPetExchange", {42, 446}).click(&NewHeroPetInfoBoard::onWish, PetWish::CHANGE),
    button("HeroPetXieChu", {166, 446}).click(&NewHeroPetInfoBoard::onWish, PetWish::DELETE),
    button("UpgradeButton", {290, 446}).click(&NewHeroPetInfoBoard::onWish, PetWish::SHOW_UPGRADE),
    button("Xilian_Btn", {414, 446}).click(&NewHeroPetInfoBoard::onWish, PetWish::SHOW_XILIAN),
    button("Growth_Btn", {538, 446}).click(&NewHeroPetInfoBoard::onWish, PetWish::SHOW_CHENGZHANG),
}};
// clang-format on

NewHeroPetInfoBoard::NewHeroPetInfoBoard() {
    constexpr float TOP = 294, LINE = 36, MIDDLE = 346;
    build(LAYOUT);
    const LayoutPictures pictures(ATLAS);
    for (int i = 0; i < ROWS; ++i) {
        const float y = TOP + LINE * static_cast<float>(i);
        Label* const skill = addChild(make<Label>("", TextStyle{.size = 18, .align = Align::CENTER}));
        skill->setLineWidth(2 * MIDDLE);
        skill->setY(y + 4);
        const auto picture = [&](const char* name) {
            Image* const image = addChild(make<Image>(pictures.texture(name)));
            image->moveTo(MIDDLE - image->width() / 2, y);
            image->setTouchable(false);
            return image;
        };
        rows_.push_back({skill, picture("HeroPetSkillFengyin"), picture("ClickJiHuoIcon")});
    }
}

void NewHeroPetInfoBoard::update() {
    NewHeroPetBaseBoard::update();
    if (!data()) return;
    const HeroPetVO& pet = *data();
    extendIcon_->load(pet.extend_icon_url());
    extendName_->setText(pet.extend_name());
    extendText_->setText(pet.extend_skill_desc());
    const bool hasRace = pet.race_skill() > 0;
    raceIcon_->load(hasRace ? pet.race_icon_url() : "");
    raceName_->setText(hasRace ? pet.race_name() : "");
    raceText_->setText(hasRace ? pet.race_skill_desc() : "");
    for (int i = 1; i <= ROWS; ++i) {
        const auto& [skill, sealed, closed] = rows_[static_cast<std::size_t>(i) - 1];
        const std::string text = skillText(i, 18);
        skill->setMarkup(text);
        closed->setVisible(canOpen(i));
        sealed->setVisible(text.empty() && !canOpen(i));
    }
}

// ---- how fast it grows

// clang-format off
const Layout NewHeroPetChengzhangBoard::LAYOUT{ATLAS, {
    text("当前成长值", {0, 190, 692}, {.size = 26, .align = Align::CENTER}),
    label({0, 240, 692}, {.size = 26, .colour = GROWN, .align = Align::CENTER}).as(&NewHeroPetChengzhangBoard::value_),
    text("消耗：", {258, 368}, {.size = 20}),
    image("yuanbaoIconImage", {318, 358}),
    label({370, 368, 100}, {.size = 20}).as(&NewHeroPetChengzhangBoard::cost_),
    button("bigFanhuiButton", {150, 436}).as(&NewHeroPetChengzhangBoard::returnBtn),
    button("BigXiliangBtn", {382, 436}).as(&NewHeroPetChengzhangBoard::xilianBtn),
}};
// clang-format on

NewHeroPetChengzhangBoard::NewHeroPetChengzhangBoard() { build(LAYOUT); }

void NewHeroPetChengzhangBoard::update() {
    NewHeroPetBaseBoard::update();
    if (!data()) return;
    const int now = data()->currentGrowValue, most = data()->maxGrowValue;
    value_->setText(std::to_string(now) + "(最大" + std::to_string(most) + ")");
    xilianBtn->setEnabled(now < most);
    cost_->setText(priceOf(HeroPetModel::Item_Id_Pet_XiLian));
}

// ---- whom it eats

SingleEatHeroPetItem::SingleEatHeroPetItem() {
    constexpr float PICTURE = 77;
    // clang-format off
    Layout{ATLAS, {
        still("heroIcoMc", {}),
        image("addButton20000", {22, 23}).named("add"),
        control<MiniLoader>({5, 5}, PICTURE, PICTURE).named("pet"),
    }}.build(this);
    // clang-format on
    picture_ = static_cast<MiniLoader*>(child("pet"));
}

void SingleEatHeroPetItem::setData(const HeroPetVO* pet) { picture_->load(pet ? pet->pet_icon_url() : ""); }

// clang-format off
const Layout NewHeroPetUpgradeBoard::LAYOUT{ATLAS, {
    text("获得经验：", {244, 344}, {.size = 20}),
    label({344, 344, 200}, {.size = 20, .colour = VALUE}).as(&NewHeroPetUpgradeBoard::costTxt),
    button("MiddleReturnBtn", {104, 440}).as(&NewHeroPetUpgradeBoard::returnBtn),
    button("MiddleAutoAddBtn", {276, 440}).as(&NewHeroPetUpgradeBoard::autoAddBtn),
    button("MiddleUpgradeBtn", {448, 440}).as(&NewHeroPetUpgradeBoard::upgradeBtn),
}};
// clang-format on

NewHeroPetUpgradeBoard::NewHeroPetUpgradeBoard() {
    constexpr float LEFT = 42, TOP = 206, PITCH = 104;
    build(LAYOUT);
    for (std::size_t i = 0; i < PLACES; ++i) {
        places[i] = addChild(make<SingleEatHeroPetItem>());
        places[i]->moveTo(LEFT + PITCH * static_cast<float>(i), TOP);
        places[i]->name = "eating" + std::to_string(i + 1);
    }
}

void NewHeroPetUpgradeBoard::setData(HeroPetVO* pet) {
    NewHeroPetBaseBoard::setData(pet);
    setEatingData({});
}

void NewHeroPetUpgradeBoard::setEatingData(const Pets& pets) {
    eatingData_ = pets;
    for (std::size_t i = 0; i < PLACES; ++i) places[i]->setData(i < pets.size() ? pets[i] : nullptr);
    costTxt->setText(Paster::parseBigNumber(getEatingExp()));
}

int NewHeroPetUpgradeBoard::getEatingExp() const {
    int sum = 0;
    for (const HeroPetVO* pet : eatingData_) sum += pet->eatingExp();
    return sum;
}

std::vector<int> NewHeroPetUpgradeBoard::getEatingHeroPetIds() const {
    std::vector<int> ids;
    for (const HeroPetVO* pet : eatingData_) ids.push_back(pet->userPetId);
    return ids;
}

// ---- which second skills are drawn anew

// clang-format off
const Layout SingleXiLianItem::SKILL_AREA{ATLAS, {
    image("HeroPetSkillBG", {}),
    label({0, 10, 390}, {.size = 20, .align = Align::CENTER}).as(&SingleXiLianItem::skill_),
    image("ClickJiHuoIcon", {139, 6}).as(&SingleXiLianItem::closed_),
    image("HeroPetSkillFengyin", {155, 6}).as(&SingleXiLianItem::sealed_),
}};
const Layout SingleXiLianItem::LOCK_AREA{ATLAS, {
    image("LockSkillBG", {}),
    group({}, {image("SmallLockIcon", {14, 7}), image("GouGouPic", {48, 7})}).as(&SingleXiLianItem::marks_),
}};
// clang-format on

SingleXiLianItem::SingleXiLianItem()
    : skillArea_(addChild(make<MouseIntractiveSprite>())), lockArea_(addChild(make<MouseIntractiveSprite>())) {
    SKILL_AREA.build(this, skillArea_);
    LOCK_AREA.build(this, lockArea_);
    skillArea_->name = "skill", lockArea_->name = "lock";
    lockArea_->setX(406);
    listen(skillArea_, MouseIntractiveSprite::ONMOUSECLICK, &SingleXiLianItem::onSkill);
    listen(lockArea_, MouseIntractiveSprite::ONMOUSECLICK, &SingleXiLianItem::onLock);
    show(SEALED);
    setLocked(false);
}

void SingleXiLianItem::show(State state, const std::string& skill) {
    state_ = state;
    skill_->setMarkup(skill);
    closed_->setVisible(state == CLOSED);
    sealed_->setVisible(state == SEALED);
    lockArea_->setVisible(state != SEALED);
}

void SingleXiLianItem::setLocked(bool locked) {
    isLocked_ = locked;
    marks_->setVisible(locked);
}

void SingleXiLianItem::onSkill() {
    if (state_ == CLOSED) raise(REQUEST_OPEN_SECOND_SKILL);
}

// clang-format off
const Layout NewHeroPetXiLianBoard::LAYOUT{ATLAS, {
    text("消耗：", {258, 388}, {.size = 20}),
    image("yuanbaoIconImage", {318, 378}),
    label({370, 388, 200}, {.size = 20}).as(&NewHeroPetXiLianBoard::costTxt),
    button("bigFanhuiButton", {150, 436}).as(&NewHeroPetXiLianBoard::returnBtn),
    button("BigXiliangBtn", {382, 436}).as(&NewHeroPetXiLianBoard::xilianBtn),
}};
// clang-format on

NewHeroPetXiLianBoard::NewHeroPetXiLianBoard() {
    constexpr float LEFT = 95, TOP = 146, PITCH = 56;
    build(LAYOUT);
    for (std::size_t i = 0; i < SKILLS; ++i) {
        skills[i] = addChild(make<SingleXiLianItem>());
        skills[i]->moveTo(LEFT, TOP + PITCH * static_cast<float>(i));
        skills[i]->name = "xilian" + std::to_string(i + 1);
        listen(skills[i], SingleXiLianItem::LOCK_IS_SELECTED, &NewHeroPetXiLianBoard::onLock);
        listen(skills[i], SingleXiLianItem::REQUEST_OPEN_SECOND_SKILL, &NewHeroPetXiLianBoard::onOpen);
    }
}

void NewHeroPetXiLianBoard::setData(HeroPetVO* pet) {
    reset();
    NewHeroPetBaseBoard::setData(pet);
}

void NewHeroPetXiLianBoard::reset() {
    for (SingleXiLianItem* skill : skills) skill->setLocked(false);
}

void NewHeroPetXiLianBoard::update() {
    NewHeroPetBaseBoard::update();
    if (!data()) return;
    for (int i = 1; i <= std::ssize(skills); ++i) {
        const std::string text = skillText(i, 20);
        skills[static_cast<std::size_t>(i) - 1]->show(!text.empty() ? SingleXiLianItem::SKILL
                                                      : canOpen(i)  ? SingleXiLianItem::CLOSED
                                                                    : SingleXiLianItem::SEALED,
                                                      text);
    }
    ask(PetWish::UPDATE_XILIAN_COST);
}

std::vector<int> NewHeroPetXiLianBoard::getLockSkillIndexs() const {
    std::vector<int> locked;
    for (std::size_t i = 0; i < SKILLS; ++i)
        if (skills[i]->isLocked()) locked.push_back(static_cast<int>(i));
    return locked;
}

// One skill always stays free, or there would be nothing to draw.
void NewHeroPetXiLianBoard::onLock(const Event& event) {
    auto& skill = static_cast<SingleXiLianItem&>(event.source);
    if (skill.state() == SingleXiLianItem::SEALED) return ask(PetWish::SHOW_XILIAN_ALERT_1);
    if (skill.state() == SingleXiLianItem::CLOSED) return ask(PetWish::SHOW_XILIAN_ALERT_2);
    if (!skill.isLocked() && std::ssize(getLockSkillIndexs()) >= std::ssize(data()->petSecondSkills) - 1)
        return ask(PetWish::SHOW_XILIAN_ALERT);
    skill.setLocked(!skill.isLocked());
    ask(PetWish::UPDATE_XILIAN_COST);
}

}   // namespace zenka
