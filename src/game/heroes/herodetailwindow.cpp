#include "game/heroes/herodetailwindow.h"

#include "game/campaign/jumpconnection.h"
#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/heroes/attributevaluepanel.h"
#include "game/heroes/heroupgradestareffect.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/imageguidermodel.h"
#include "game/recruit/pubmodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/soundmanager.h"
#include "game/tables/shops.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/itemmodule.h"
#include "game/ui/miniloader.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/starbar.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int MOST_STARS = 5, STAR_PLACES = 9;
constexpr float STAR_GAP = 1, STARS_MIDDLE = 247;   // of the hero's half
constexpr double PICTURE_COMES = 0.4;               // seconds, when the window has opened

}   // namespace

// clang-format off
const Layout HeroDetailWindow::LAYOUT{{
    image("heroBg1", {}),
    control<MiniLoader>({77, 64}, 340.f, 370.f).as(&HeroDetailWindow::picture_),
    label({127, 28, 240}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&HeroDetailWindow::name_),
    control<StarBar>({0, 56}, STAR_PLACES, STAR_GAP).as(&HeroDetailWindow::stars_),
    button("btnHeroCall", {172, 422}).as(&HeroDetailWindow::btnExchange),
    button("btnHeroUpstar", {172, 422}).as(&HeroDetailWindow::btnUpgrade),
    control<AttributeValuePanel>({510, 30}).as(&HeroDetailWindow::sheet_),
}};
// clang-format on

HeroDetailWindow::HeroDetailWindow(Source source) : source_(source) {
    build(LAYOUT);
    centre(860, 500);
}

void HeroDetailWindow::setHeroVO(const HeroInfo* info, HeroVo* hero) {
    heroInfo = info;
    heroVo = hero;
    update();
    if (!info->voice.empty()) SoundManager::getInstance()->playSound(info->voice);
}

void HeroDetailWindow::update() {
    const int level = heroVo ? static_cast<int>(heroVo->level) : 1, stars = heroVo ? toInt(heroVo->star_level()) : 0;
    const Colour quality = HeroQualityFlag::getColorByType(heroInfo->type);
    name_->setMarkup(
        HtmlText::format("LV" + std::to_string(level) + " ", 0xFFFCA2, 20) +
        HtmlText::format(HtmlText::plain(heroVo ? heroVo->hero_name() : heroInfo->hero_name), quality, 20));
    stars_->setProgress(stars);
    stars_->setX(STARS_MIDDLE - static_cast<float>(stars) * (19 + STAR_GAP) / 2);
    btnExchange->setVisible(!heroVo);
    btnUpgrade->setVisible(heroVo);
    sheet_->update(heroVo, *heroInfo);

    if (picture_->url() == imageUrl(heroInfo->pic_mid_id)) return;
    picture_->unload();
    gameClock()->after(PICTURE_COMES, bind(&HeroDetailWindow::loadPicture));
}

void HeroDetailWindow::loadPicture() { picture_->load(imageUrl(heroInfo->pic_mid_id)); }

void HeroDetailWindow::hideView() {
    if (heroInfo && !heroInfo->voice.empty()) SoundManager::getInstance()->stopSound(heroInfo->voice);
    MyWindowEffect::hideView();
}

// ---- its mediator

HeroDetailWindowMediator::HeroDetailWindowMediator() {
    listen(view->btnUpgrade, GpuReelButton::MOUSE_CLICK, &HeroDetailWindowMediator::onUpgrade);
    listen(view->btnExchange, GpuReelButton::MOUSE_CLICK, &HeroDetailWindowMediator::onExchange);
    listen(everywhere, PubEvent::PUB_UP_STAR_SUCCESS, &HeroDetailWindowMediator::onStarRaised);
    listen(everywhere, PubEvent::PUB_EXCHANGE_HERO_SUCCESS, &HeroDetailWindowMediator::onExchanged);
    imageGuiderModel->startGuider(view->imageGuiderID());
}

void HeroDetailWindowMediator::onUpgrade() {
    if (view->heroVo->star_level() >= MOST_STARS) return tell(_lang("hero_upgrade_max_star_error"));
    if (hasSouls(view->heroVo->heroStarInfo())) pubModel->upStar(view->heroVo->userHeroId);
}

void HeroDetailWindowMediator::onExchange() {
    if (hasSouls(view->heroInfo->heroStarInfo())) pubModel->exchangeHero(view->heroInfo->hero_id);
}

bool HeroDetailWindowMediator::hasSouls(const HeroStarInfo* price) {
    const RecruitSoulVo* const soul = view->heroInfo->recruitSoulVo;
    if (!price || !soul) return false;   // he cannot be had for souls
    if (view->heroInfo->soulCount() >= price->up_soul_count) return true;
    ItemModule::getInstance()->showItem(StaticInfoManager::getInstance()->getBaseItemInfo(soul->soul_id),
                                        bind(&HeroDetailWindowMediator::onGoGet));
    tell(_lang("hero_upgrade_star_error",
               {{"need", toInt(price->up_soul_count)}, {"have", toInt(view->heroInfo->soulCount())}}));
    return false;
}

void HeroDetailWindowMediator::onGoGet(const BaseItemInfo* item, bool& closes) {
    closes = true;
    if (!item->jump_guide.empty() && JumpConnection::jump(item->jump_guide)) view->removeFromParent();
}

void HeroDetailWindowMediator::paySouls(const HeroStarInfo* price) {
    bagModel->updateItemCountById(view->heroInfo->recruitSoulVo->soul_id, -toInt(price->up_soul_count));
}

// The price is that of the star before, so it is paid before he gets the new one.
void HeroDetailWindowMediator::onStarRaised() {
    if (!view->heroVo) return;
    tell("英雄升星成功");
    paySouls(view->heroVo->heroStarInfo());
    HeroUpgradeStarEffect* const effect = view->addChild(make<HeroUpgradeStarEffect>());
    effect->setVo(view->heroVo);
    effect->showFromRight();
    view->update();
    everywhere->raise(PubEvent::HERO_EXCHANGE_OR_UPGRADE);
}

void HeroDetailWindowMediator::onExchanged() {
    tell("英雄兑换成功");
    paySouls(view->heroInfo->heroStarInfo());
    view->heroVo = heroModel->getHeroById(toInt(readNumber(view->heroInfo->hero_id)));
    view->update();
    everywhere->raise(PubEvent::HERO_EXCHANGE_OR_UPGRADE);
}

}   // namespace zenka
