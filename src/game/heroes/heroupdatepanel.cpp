#include "game/heroes/heroupdatepanel.h"

#include "game/campaign/jumpconnection.h"
#include "game/common/gameclock.h"
#include "game/common/heroevents.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/moviehelper.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/processbar.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* PILLS[] = {"1900000", "1900001", "1900002"};
constexpr double NEXT_PILL = 1;   // seconds until the button can be used again
constexpr TextStyle PLAIN{.size = 24, .colour = 0xFFFF99};

}   // namespace

// ---- a pill

// clang-format off
const Layout ItemView::LAYOUT{"base_ui2_gpu", {
    control<ItemIcon>({13, 0}).as(&ItemView::itemIcon),
    button("useingButton", {0, 96}).as(&ItemView::useingButton).click(&ItemView::onUse),
}};
// clang-format on

ItemView::ItemView() {
    LAYOUT.build(this);
    useingButton->setEnabled(false);
}

void ItemView::update(const BaseItemInfo* info, BagItemVo* vo) {
    vo_ = vo;
    itemIcon->setBase(info);
    itemIcon->loadPic(imageUrl(info->item_pic));
    itemIcon->setItemNum(std::to_string(vo ? vo->itemCount() : 0));
    gameClock()->after(NEXT_PILL, bind(&ItemView::testButton));
}

void ItemView::onUse() {
    if (!vo_) return;
    useingButton->setEnabled(false);
    gameClock()->after(NEXT_PILL, bind(&ItemView::testButton));
    raiseUp(HeroUpdateEvent::TAKE_THE_MEDICINE, vo_->itemStaticId());
}

// ---- the panel

// clang-format off
const Layout HeroUpdatePanel::LAYOUT{"base_ui2_gpu", {
    still("heroIconBackMC", {52, 24}),
    control<HeroQualityIcon>({59, 30}).as(&HeroUpdatePanel::head_),
    label({178, 36}, PLAIN).as(&HeroUpdatePanel::name_),
    label({338, 36, 80}, {.size = 24, .colour = 0xFFFF99, .align = Align::RIGHT}).as(&HeroUpdatePanel::level_),
    control<ZenkaProcessBarComponent>({178, 82}, 240.f).as(&HeroUpdatePanel::bar_),
    label({178, 84, 240}, {.size = 18, .align = Align::CENTER, .outline = 1}).as(&HeroUpdatePanel::exp_),
    slice("innerBg", {24, 136, 442, 174}),
}};
// clang-format on

HeroUpdatePanel::HeroUpdatePanel() {
    build(LAYOUT);
    for (int i = 0; i < KINDS; ++i) {
        ItemView* const item = contentContainer->addChild(make<ItemView>());
        item->moveTo(49 + static_cast<float>(i) * 142, 148);
        items_[static_cast<std::size_t>(i)] = item;
    }
    contentContainer->addChild($kuang);   // the frame stays on top
    $kuang->setTouchable(false);
}

void HeroUpdatePanel::update(HeroVo* hero) {
    currentHero = hero;
    const unsigned exp = hero->exp, next = hero->exp_next_level();
    head_->changeHeroHead(imageUrl(hero->heroInfo()->icon_id));
    head_->setStarNum(toInt(hero->star_level()));
    name_->setText(hero->hero_name());
    level_->setText("LV" + std::to_string(hero->level));
    bar_->setPercent(static_cast<float>(exp) / static_cast<float>(next));
    exp_->setText(std::to_string(exp) + "/" + std::to_string(next));
}

void HeroUpdatePanel::playHeroEffect(const std::string& atlas, const std::string& name) {
    const bool isLevel = name == "keyaoEff";
    if (effect_) effect_->removeFromParent();
    effect_ = ZenkaTextureManager::getInstance()->getMCByPrefix1(atlas, name, false);
    if (!effect_) return;
    effect_->rate = isLevel ? 10 : 24;
    effect_->setWidth(isLevel ? 300 : 128);
    effect_->setHeight(isLevel ? 180 : 129);
    effect_->setTouchable(false);
    MovieHelper::getInstance()->playMovie(effect_, contentContainer, isLevel ? -46 : 41, isLevel ? -10 : 12);
}

// ---- its mediator

HeroUpdatePanelMadiater::HeroUpdatePanelMadiater() {
    listen(view, HeroUpdateEvent::TAKE_THE_MEDICINE, &HeroUpdatePanelMadiater::onTake);
    listen(view, ViewEvent::COMPLETE, &HeroUpdatePanelMadiater::onShown);
    listen(view, Display::REMOVED, &HeroUpdatePanelMadiater::onLeaving);
    for (int i = 0; i < HeroUpdatePanel::KINDS; ++i)
        view->getItem(i)->itemIcon->onItemDetailsInfoClickHandler = bind(&HeroUpdatePanelMadiater::onGoGet);
    showPills();
}

// The weakest first.
void HeroUpdatePanelMadiater::showPills() {
    std::vector<const BaseItemInfo*> kinds;
    for (const char* id : PILLS) kinds.push_back(StaticInfoManager::getInstance()->getBaseItemInfo(id));
    std::ranges::stable_sort(kinds, {}, &BaseItemInfo::quality_colour);

    const auto own = bagModel->getBagItemsByType(BackpackModel::HERO_POTIONS);
    for (int i = 0; const BaseItemInfo* kind : kinds) {
        const auto found = std::ranges::find(own, kind->item_id, &BaseItemVo::itemStaticId);
        view->getItem(i++)->update(kind, found == own.end() ? nullptr : static_cast<BagItemVo*>(*found));
    }
}

void HeroUpdatePanelMadiater::onTake(const std::string& itemId) {
    HeroVo* const hero = view->currentHero;
    heroModel->takeMedicine(hero->userHeroId, itemId, bindToTheEnd(&HeroUpdatePanelMadiater::onTaken, itemId, hero));
}

void HeroUpdatePanelMadiater::onTaken(const std::string& itemId, HeroVo* hero, const Value& reply) {
    bagModel->updateItemCountById(itemId, -1);   // tasks count what is used

    const Value now = reply["addHeroExp"];
    const int levels = now["level"].asInt() - static_cast<int>(hero->level);
    const int gained = now["exp"].asInt() - static_cast<int>(hero->exp);   // within its level
    heroModel->heroGetExp(hero->hero_id(), now["exp"].asUnsigned(), now["level"].asUnsigned());

    const auto tellRise = [](const std::string& text, int number) { tell(text + "+" + std::to_string(number)); };
    if (levels > 0) {
        tellRise(HtmlText::format(HtmlText::plain(hero->hero_name()) + " ", HtmlText::White, 0) + _lang("tip_static1"),
                 levels);
        everywhere->raise(HeroDataEvent::HREODATAISUPDATE);
    }
    if (gained > 0) tellRise(_lang("BAG_LAN_113"), gained);
    if (hero->exp >= hero->exp_next_level()) tell(_lang("SYS_ERROR_1060"));   // the next pill would be refused
    if (view->disposed()) return;

    if (levels > 0) view->playHeroEffect("base_effect2_gpu", "keyaoEff");
    else if (gained > 0) view->playHeroEffect("base_effect_gpu", "qianghuaEff");
    view->update(hero);
    showPills();
}

void HeroUpdatePanelMadiater::onGoGet(const BaseItemInfo* item, bool& closes) {
    if (item->jump_guide.empty()) return;
    closes = true;
    if (JumpConnection::jump(item->jump_guide)) view->hideView();
}

void HeroUpdatePanelMadiater::onLeaving() { everywhere->raise(HeroDataEvent::HREODATAISUPDATE); }

}   // namespace zenka
