#include "game/battle/hud/battlemainuiview.h"

#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/paster.h"
#include "game/resources/zenkatexturemanager.h"

namespace zenka::battle {

BattleMainUIView::BattleMainUIView() {
    ui->waveLayer->setVisible(false);
    setBigEffectBar(make<BigEffectBar>());
}

void BattleMainUIView::resetSelectTowerBar(bool checkEmpty) {
    _unUsedTowerVector.clear();
    std::ranges::copy_if(getUseDataVo()->selectTowerVector, std::back_inserter(_unUsedTowerVector),
                         [](const auto& entry) { return !entry->battleHeroDataVo->isUsed(); });
    page_ = 0;
    showPage();
    if (checkEmpty && _unUsedTowerVector.empty()) ui->hideBuildBar();
}

void BattleMainUIView::leftPage() {
    if (page_ == 0) return;
    --page_;
    showPage();
}

void BattleMainUIView::rightPage() {
    if ((page_ + 1) * SelectTowerBar::MOST >= _unUsedTowerVector.size()) return;
    ++page_;
    showPage();
}

void BattleMainUIView::showPage() {
    const auto first = _unUsedTowerVector.begin() + static_cast<std::ptrdiff_t>(page_ * SelectTowerBar::MOST);
    ui->selectTowerBar->importSelectTowerDataVoVector({first, _unUsedTowerVector.end()});
}

// The first three waves of a map have a clip each, and so has one that is the only one.
void BattleMainUIView::showMotion(int wave, int last) {
    constexpr const char* CLIPS[] = {"Daojishi1Reel", "Daojishi2Reel", "Daojishi3Reel"};
    const char* const name = wave == 1 && last == 1   ? "DaojishibossReel"
                             : wave >= 1 && wave <= 3 ? CLIPS[wave - 1]
                                                      : "";
    const Ref<FrameClip> clip = *name ? ZenkaTextureManager::getInstance()->creatMcByAtlasName(name) : nullptr;
    if (!clip) return raise(MOTION_COMPLETE);

    motion_ = SYS::OSTAGE->addChild(make<Display>());
    motion_->setScale(static_cast<float>(Core::stage()->scale()));
    motion_->setTouchable(false);
    motion_->addChild(clip)->setPivot(clip->width() / 2, clip->height() / 2);
    clip->moveTo(screenWidth() / 2, screenHeight() / 2);
    clip->playOn(SYS::OSTAGE->clock);
    listen(clip, FrameClip::END, &BattleMainUIView::onMotionOver);
}

void BattleMainUIView::onMotionOver() {
    std::exchange(motion_, nullptr)->dispose();
    raise(MOTION_COMPLETE);
}

void BattleMainUIView::setBigEffectBar(const Ref<BigEffectBar>& bar) {
    if (bigEffectButtonList) bigEffectButtonList->dispose();
    bigEffectButtonList = ui->addChild(bar);
}

void BattleMainUIView::initSlot(int count) {
    bigEffectButtonList->clearBigEffectCell();
    maxSlot = count;
    for (int place = 0; place < count; ++place) bigEffectButtonList->addBigEffect(place, true);
    bigEffectButtonList->reSize(screenHeight());
}

void BattleMainUIView::initBigEffectByHeroSkillList(const std::vector<Ref<UserSkillVO>>& skills) {
    initSlot(maxSlot);
    for (const auto& skill : skills) bigEffectButtonList->reInitBigEffect(skill);
}

void BattleMainUIView::reSize() {
    const auto width = screenWidth(), height = screenHeight();
    ui->resize(width, height);
    bigEffectButtonList->reSize(height);
    bossBloodListComponent->reSize(width, ui->playerMsgBar->x() + ui->playerMsgBar->width());
    handBookListComponent->reSize(width, height);
}

void BattleMainUIView::showEndlessUI() {
    ui->showEndlessUI();
    bigEffectButtonList->showEndlessUI();
}

void BattleMainUIView::setDangQianJiShaNumber(int killed) { ui->playerMsgBar->dangQianJiShaNumber->setNumber(killed); }
void BattleMainUIView::setZongJiShaNumber(int killed) { ui->playerMsgBar->zongJiShaNumber->setNumber(killed); }
void BattleMainUIView::setEndlessMoneyItem(double gold) {
    ui->endLessAwardBar->moneyText->setText(Paster::parseBigNumber(gold));
}
void BattleMainUIView::setEndlessRewardItem(double souls) { ui->endLessAwardBar->ironText->setText(numberText(souls)); }

void BattleMainUIView::onDispose() {
    if (motion_) motion_->dispose();
    BaseStalingVoView::onDispose();
}

}   // namespace zenka::battle
