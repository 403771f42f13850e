#include "game/battle/skills/bigeffectbuttons.h"

#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/skills/aims.h"
#include "game/common/itemconsumetype.h"
#include "game/common/zenkaconfig.h"
#include "game/player/herovo.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/spending/jsandas.h"
#include "game/ui/alertmodule.h"

namespace zenka::battle {

namespace {

constexpr const char* ATLAS = "ui_fight_gpu";
enum BackFrame { LOCKED, CHOSEN, FREE };

// Of the row's panel; the buttons stand on it.
constexpr float ABOVE_THE_EDGE = 57, BELOW_THE_EDGE = 133;

Ref<Image> pictureOf(const char* name) { return ZenkaTextureManager::getInstance()->getImageByName(ATLAS, name); }
Ref<FrameClip> clipOf(const char* name) {
    return ZenkaTextureManager::getInstance()->getMCByPrefix1(ATLAS, name, false);
}

}   // namespace

// ---- a button

template <class Picture> Picture* BigEffectButtonCell::part(const Ref<Picture>& picture, Point place) {
    if (!picture) return nullptr;
    picture->moveTo(place.x, place.y);
    return addChild(picture);
}

BigEffectButtonCell::BigEffectButtonCell(int index, bool isActive)
    : index(index), isActive(isActive), tap_(this, taps::NEVER_LEFT) {
    name = "skill" + std::to_string(index + 1);
    back_ = part(clipOf("bigeffectEnabledStatusBack"));
    if (back_) back_->setFrame(isActive ? LOCKED : FREE);
    const float width = this->width(), height = this->height();
    icon_ = part(make<MiniLoader>(), {8, 8});
    part(pictureOf("boliImage"));
    border_ = part(pictureOf("bigeffectselectedBorder"));
    cover_ = part(pictureOf("bigEffectBorder"), {8, 8});

    const auto seconds = make<Label>("", TextStyle{.size = 20, .align = Align::CENTER});
    seconds->setLineWidth(width - 10);
    seconds_ = part(seconds, {5, height / 2 - 12});
    heroNameText_ =
        part(make<StrokeLabel>(TextStyle{.size = 20, .align = Align::CENTER}, width, 24.f), {0, height - 25});
    lock_ = part(pictureOf("bigeffectEnabledStatusBack"));
    for (Display* const hidden : std::initializer_list<Display*>{border_, cover_, lock_})
        if (hidden) hidden->setVisible(false);
    for (Display* const text : std::initializer_list<Display*>{seconds_, heroNameText_}) text->setTouchable(false);
    listen(this, Touch::EVENT, &BigEffectButtonCell::onTouch);
}

void BigEffectButtonCell::onTouch(const Touch& touch) {
    if (tap_.follow(touch)) raise(SELECT);
}

void BigEffectButtonCell::initData(UserSkillVO* skill) {
    skill_ = skill;
    setEnabled(skill ? skill->enabled : 0);
    icon_->load(skill ? imageUrl(skill->heroSkillInfo->skill_icon) : "");
    worksByItself_ = skill && aimOf(skill->skill_id) == Aim::NONE;
    icon_->setGrey(worksByItself_);
    showNoSeconds();
    setHeroName("");
    if (skill) raise(VO_COMPLETE);
}

void BigEffectButtonCell::setEnabled(int enabled) {
    if (std::exchange(enabled_, enabled) == enabled) return;
    if (skill_) skill_->enabled = enabled;
    if (lock_) lock_->setVisible(enabled == 0);
    if (enabled) clearCD();
}

void BigEffectButtonCell::useCD() {
    if (!enabled()) return;
    currentCDTime_ = 0;
    setCdIsOK(false);
    hideUseTip();
    TimerManager::getInstance()->addPerFrameCallBack(bind(&BigEffectButtonCell::countDown));
}

void BigEffectButtonCell::countDown() {
    const HeroSkillLevelInfo* const level = skill_->getCurrentSkillLevelInfo();
    const double left = (level ? level->cd_time * ZenkaTextureManager::FPS : 0) - ++currentCDTime_;
    if (left > 0) return seconds_->setText(std::to_string(toInt(left / ZenkaTextureManager::FPS)));
    stopCD();
    setCdIsOK(true);
}

void BigEffectButtonCell::showNoSeconds() { seconds_->setText(worksByItself_ ? "被动" : ""); }

void BigEffectButtonCell::stopCD() {
    showNoSeconds();
    TimerManager::getInstance()->removePerFrameCallBack(bind(&BigEffectButtonCell::countDown));
}

void BigEffectButtonCell::clearCD() {
    if (!isActive || !enabled()) return;
    stopCD();
    setCdIsOK(true);
    hideUseTip();
}

void BigEffectButtonCell::fillAllCD() {
    if (!enabled()) return;
    stopCD();
    setCdIsOK(false);
}

void BigEffectButtonCell::setCdIsOK(bool ready) {
    cdIsOK_ = ready;
    if (cover_) cover_->setVisible(!ready);
    if (ready) showCDOKEffect();
}

void BigEffectButtonCell::showCDOKEffect() {
    if (!stage()) return;
    if (!ready_) {
        ready_ = part(clipOf("bigeffectcdmovie"), {36, 43});
        if (!ready_) return;
        ready_->setPivot(77, 88);
        ready_->setTouchable(false);
        listen(ready_, FrameClip::END, &BigEffectButtonCell::onEffectOver);
    }
    ready_->setVisible(true);
    ready_->setFrame(0);
    ready_->playOn(stage()->clock);
}

void BigEffectButtonCell::onEffectOver() { ready_->setVisible(false); }

void BigEffectButtonCell::mark(bool chosen) {
    if (back_) back_->setFrame(chosen ? CHOSEN : FREE);
    if (border_) border_->setVisible(chosen);
}

// ---- what it leads to

BigEffectButtonMediator::BigEffectButtonMediator() {
    listen(view, BigEffectButtonCell::VO_COMPLETE, &BigEffectButtonMediator::onSkill);
    listen(view, BigEffectButtonCell::SELECT, &BigEffectButtonMediator::onSelect);
    listen(everywhere, UserDataEvent::YuanBaoBuyBigEffectOK, &BigEffectButtonMediator::onBought);
    if (view->bigEffectVO()) onSkill();
}

void BigEffectButtonMediator::onSkill() {
    const UserDataVo& battle = *userDataModel->userDataVo();
    if (battle.isEndless) return;
    const double hero = view->bigEffectVO()->heroSkillInfo->hero_ids;
    if (hero >= 1001 && hero <= 1004) return view->setHeroName("主角");
    const auto found = std::ranges::find_if(
        battle.sendInHeroArr, [=](const auto& one) { return TowerConfigData::firstFormOf(one->hero_id()) == hero; });
    view->setHeroName(found == battle.sendInHeroArr.end() ? "" : (*found)->hero_name());
}

void BigEffectButtonMediator::onSelect() {
    UserSkillVO* const skill = view->bigEffectVO();
    if (!view->isActive || !skill) return;
    if (!view->enabled()) offer();
    else if (view->cdIsOK()) here->raise(BattleMainUIEvent::BIGEFFECTCLICK, *skill);
}

// Holders of the badge see a lower price; whoever takes the money counts it off by himself.
void BigEffectButtonMediator::offer() {
    const UserDataVo& battle = *userDataModel->userDataVo();
    const EndlessBigSkillLockVO* const lock = battle.getEndlessBigSkillLockVo(view->bigEffectVO()->skill_id);
    if (!battle.isEndless || !lock) return;
    const int price = priceOf(*lock);
    AlertModule::getInstance()->showAlert(
        "确定花" + std::to_string(price) + "元宝激活大招【" + view->bigEffectVO()->heroSkillInfo->skill_name +
            "】吗？\n 激活后，当天有效",
        {.labels = {"确定", "取消"}, .onOk = bindToTheEnd(&BigEffectButtonMediator::buy, lock->type)});
}

int BigEffectButtonMediator::priceOf(const EndlessBigSkillLockVO& lock) const {
    return userModel->priceOf(lock.nextOmoney);
}

// The next wave may have begun meanwhile, with buttons of its own.
void BigEffectButtonMediator::buy(int type) {
    const UserDataVo* const battle = userDataModel->userDataVo();
    if (!battle) return;
    const EndlessBigSkillLockVO& lock =
        *battle->getEndlessBigSkillLockVo(EndlessBigSkillLockVO::getSkillIDByType(type));
    const UserVo& user = *userModel->userVo();
    if (priceOf(lock) > user.userZMenoy) return jsAndAs->AsToJsDeltaFun(priceOf(lock));
    constexpr int ZONE = 1, MONEY_TYPE = 3;
    jsAndAs->CousumerItemFun(ZONE, ItemConsumeType::endlessBuyBigEffect, lock.nextOmoney,
                             {{"userId", user.userId}, {"type", lock.type}, {"moneyType", MONEY_TYPE}},
                             bindToTheEnd(&BigEffectButtonMediator::onReply));
}

void BigEffectButtonMediator::onReply(const Value& reply) { userDataModel->goldBuyBigEffectOK(reply); }

void BigEffectButtonMediator::onBought(const Value& reply) {
    const UserSkillVO* const skill = view->bigEffectVO();
    if (!skill || skill->skill_id != EndlessBigSkillLockVO::getSkillIDByType(reply["type"].asInt())) return;
    if (refusal(reply)) AlertModule::getInstance()->showAlert("购买失败", {.labels = {"确定"}});
    else view->setEnabled(1);
}

// ---- the row

BigEffectButtonList::BigEffectButtonList()
    : holder_(addChild(make<Display>())), cells_(holder_->addChild(make<Display>())),
      back_(pictureOf("buttonListBack")),
      endlessBack_(ZenkaTextureManager::getInstance()->getImageByName("ui_fight_endless_gpu", "buttonListBack")) {
    constexpr float BELOW_THE_SCREEN = 1000;
    holder_->moveTo(16, BELOW_THE_SCREEN);
    cells_->setY(-51);
    if (back_) holder_->addChildAt(back_, 0);
}

void BigEffectButtonList::showEndlessUI() {
    if (!endlessBack_) return;
    if (back_) back_->removeFromParent();
    holder_->addChildAt(endlessBack_, 0);
}

void BigEffectButtonList::addBigEffect(int place, bool active) {
    constexpr float WIDTH = 93;
    const auto cell = make<BigEffectButtonCell>(place, active);
    cell->setX(WIDTH * static_cast<float>(cells_->children().size()));
    cells_->addChild(cell);
}

void BigEffectButtonList::clearBigEffectCell() {
    while (isHasBIgEffect()) cells_->children().back()->dispose();
}

void BigEffectButtonList::reInitBigEffect(UserSkillVO* skill) {
    BigEffectButtonCell* const cell = getBigEffectCellByIndex(skill->skill_fieldNum - 1);
    if (cell && cell->isActive) cell->initData(skill);
}

BigEffectButtonCell* BigEffectButtonList::cell(std::size_t number) const {
    return number < cells_->children().size() ? static_cast<BigEffectButtonCell*>(cells_->children()[number].get())
                                              : nullptr;
}

BigEffectButtonCell* BigEffectButtonList::getBigEffectCell(int skill) const {
    for (std::size_t i = 0; i < cells_->children().size(); ++i)
        if (cell(i)->bigEffectVO() && cell(i)->bigEffectVO()->skill_id == skill) return cell(i);
    return nullptr;
}

BigEffectButtonCell* BigEffectButtonList::getBigEffectCellByIndex(int place) const {
    for (std::size_t i = 0; i < cells_->children().size(); ++i)
        if (cell(i)->index == place) return cell(i);
    return nullptr;
}

UserSkillVO* BigEffectButtonList::skillAt(int place) const {
    const BigEffectButtonCell* const cell = getBigEffectCellByIndex(place);
    return cell ? cell->bigEffectVO() : nullptr;
}

void BigEffectButtonList::useCD(int skill) {
    if (CDIsOK(skill)) getBigEffectCell(skill)->useCD();
}

bool BigEffectButtonList::CDIsOK(int skill) const {
    const BigEffectButtonCell* const cell = getBigEffectCell(skill);
    return cell && cell->cdIsOK();
}

void BigEffectButtonList::showUseTip(int skill) {
    if (BigEffectButtonCell* const cell = getBigEffectCell(skill)) cell->showUseTip();
}

void BigEffectButtonList::hideUseTip(int skill) {
    if (BigEffectButtonCell* const cell = getBigEffectCell(skill)) cell->hideUseTip();
}

void BigEffectButtonList::clearAllCD() {
    for (std::size_t i = 0; i < cells_->children().size(); ++i) cell(i)->clearCD();
}

// It comes in at once, and all skills are ready a moment later.
void BigEffectButtonList::showAll() {
    if (!isHasBIgEffect() || !stage()) return;
    isHide_ = false;
    for (std::size_t i = 0; i < cells_->children().size(); ++i) cell(i)->fillAllCD();
    slideTo(mapHeight_ - ABOVE_THE_EDGE);
    stage()->clock->after(1, bind(&BigEffectButtonList::clearAllCD));
    listen(stage(), Input::KEY, &BigEffectButtonList::onKey);
}

void BigEffectButtonList::hideAll() {
    if (isHide_ || !isHasBIgEffect() || !stage()) return;
    isHide_ = true;
    unlisten(stage(), Input::KEY, &BigEffectButtonList::onKey);
    slideTo(mapHeight_ + BELOW_THE_EDGE);
}

void BigEffectButtonList::reSize(float stageHeight) {
    mapHeight_ = stageHeight;
    slideTo(isHide_ ? stageHeight + BELOW_THE_EDGE : stageHeight - ABOVE_THE_EDGE);
}

void BigEffectButtonList::slideTo(float y) {
    targetY_ = y;
    if (stage()) listen(stage()->clock, Clock::FRAME, &BigEffectButtonList::onFrame);
}

void BigEffectButtonList::onFrame() {
    constexpr float THERE = 2;
    const float left = targetY_ - holder_->y();
    holder_->setY(std::abs(left) <= THERE ? targetY_ : holder_->y() + left / 2);
    if (std::abs(left) <= THERE) unlisten(stage()->clock, Clock::FRAME, &BigEffectButtonList::onFrame);
}

void BigEffectButtonList::onKey(KeyPress& key) {
    if (key.code < '1' || key.code > '8') return;
    BigEffectButtonCell* const pressed = cell(static_cast<std::size_t>(key.code - '1'));
    if (pressed && pressed->cdIsOK()) pressed->raise(BigEffectButtonCell::SELECT);
}

}   // namespace zenka::battle
