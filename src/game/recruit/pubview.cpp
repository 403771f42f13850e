#include "game/recruit/pubview.h"

#include "game/common/guiderevent.h"
#include "game/common/newpubevent.h"
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/player/backpackmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/imageguidermodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

class HeroDetailWindow;

using namespace layout;

namespace {

// What the tutorial calls the controls
constexpr const char *CARD = "PubUI.card2", *CALL_ONE = "CardDetailsView.btnCallOne", *CLOSE = "PubUI.btnClose",
                     *HERO = "PubHeroListPanel.HeroItem", *SURE = "CardDetailsView.BigSureButton";

}   // namespace

void PubView::$createChildren() {
    // clang-format off
    build({"base_ui2_gpu", {
        group({10, 6}, {
            control<CardItem>({20, 20}, 1), control<CardItem>({320, 20}, 2), control<CardItem>({620, 20}, 3),
            button("btnViewHero", {30, 490}).as(&PubView::btnCheckHero),
            text("结晶是英雄升星的材料", {500, 510, 410}, {.size = 20, .align = Align::RIGHT, .outline = 1}),
        }).as(&PubView::cardPage_),
        control<ZenkaScroller>({50, 36}, 865.f, 490.f).as(&PubView::scroller_),
    }});
    // clang-format on
    for (std::size_t i = 0; i < cards.size(); ++i) cards[i] = static_cast<CardItem*>(cardPage_->children()[i].get());
    scroller_->vScrollVisible = true;
    const auto list = make<PubHeroListPanel>();
    heroList = list.get();
    scroller_->setSrc(list);
    changeView(isHeroModel() ? HEROES : CARDS);
}

void PubView::changeView(Page page) {
    tag_ = page;
    cardPage_->setVisible(page == CARDS);
    scroller_->setVisible(page == HEROES);
}

void PubView::createList(const std::vector<PubListHeroVO>& entries) { heroList->createList(entries); }

// ---- Between the altar and its model

void PubMediator::onResourceLoaded() {
    listen(view, ViewEvent::COMPLETE, &PubMediator::onArrived);
    listen(everywhere, GuiderEvent::ADD_TIP_CLICK, &PubMediator::pointAtControl);
    listen(view->closeButton, GpuReelButton::MOUSE_CLICK, &PubMediator::onReturn);
    listen(view->btnCheckHero, GpuReelButton::MOUSE_CLICK, &PubMediator::onCheckHero);
    for (CardItem* card : view->cards) {
        listen(card, CardItem::CLICK_CALL_ONE, &PubMediator::onCallOne);
        listen(card, CardItem::CLICK_CALL_TEN, &PubMediator::onCallTen);
    }
    listen(view->heroList, PubHeroListPanel::HERO_SELECTED, &PubMediator::onHero);
    listen(everywhere, PubEvent::PUB_INIT_SUCCESS, &PubMediator::onPools);
    listen(everywhere, PubEvent::PUB_CALL_HERO_SUCCESS, &PubMediator::onCalled);
    listen(everywhere, PubEvent::HERO_EXCHANGE_OR_UPGRADE, &PubMediator::showList);
    pubModel->init();
    showList();
}

void PubMediator::onArrived() {
    pointAtControl();
    if (view->isHeroModel()) imageGuiderModel->startGuider(view->imageGuiderID());
}

void PubMediator::onReturn() {
    wasPointedAt(CLOSE);
    if (!view->isHeroModel() && view->tag() == PubView::HEROES) return view->changeView(PubView::CARDS);
    view->showOut();
    if (!view->isHeroModel()) guiderModel->checkGuiderPoint();
}

void PubMediator::onPools() {
    for (std::size_t i = 0; i < view->cards.size(); ++i) {
        PubVo* const pool = pubModel->pool(static_cast<int>(i) + 1);
        view->cards[i]->setData(pool);
        listen(pool, PubEvent::PUB_UPDATE_CD_TIME, &PubMediator::onSecond);
        listen(pool, PubEvent::PUB_UPDATE_FREE_COUNT, &PubMediator::onFreeCount);
    }
}

void PubMediator::onSecond() {
    for (CardItem* card : view->cards) card->updateCdTime();
}
void PubMediator::onFreeCount() {
    for (CardItem* card : view->cards) card->updateFreeCount();
}

void PubMediator::onCallOne(PubVo& pool) {
    tempVo = &pool;
    if (backpackModel->isKongNum() < 1) return tell("背包没有足够的空间");
    isOne = true;
    pubModel->callHero(pool, pool.leftCountFree() > 0 ? PubModel::FREE : PubModel::ONE);
}

void PubMediator::onCallTen(PubVo& pool) {
    constexpr int TEN = 10;
    tempVo = &pool;
    if (backpackModel->isKongNum() < TEN) return tell("背包没有足够的空间，请至少预留10个背包栏位");
    isOne = false;
    pubModel->callHero(pool, PubModel::TEN);
}

void PubMediator::onCalled(const PubCall& call) {
    wasPointedAt(CALL_ONE);
    if (!call.hero.empty()) {
        everywhere->raise(NewPubEvent::PUB_VIEW_NEW_HERO);
        everywhere->raise(PubEvent::PUB_HERO_RECRUIT_SUCCESS, call.hero.front()->hero_id);
    }
    if (show_) endShow();
    show_ = SYS::STAGE->addChild(make<CardXuankuView>());
    show_->showFromRight();
    show_->showZhaoMuView(call.shows, pubModel->pool(call.index), isOne);
    listen(show_->BigSureButton, GpuReelButton::MOUSE_CLICK, &PubMediator::onSure);
    listen(show_->btnCallAgain, GpuReelButton::MOUSE_CLICK, &PubMediator::onCallAgain);
    showList();
}

void PubMediator::endShow() { std::exchange(show_, nullptr)->enZhaoMuView(); }

void PubMediator::onSure() {
    wasPointedAt(SURE);
    endShow();
}

void PubMediator::onCallAgain() {
    wasPointedAt(SURE);
    const Ref<PubVo> pool = tempVo;
    endShow();
    isOne ? onCallOne(*pool) : onCallTen(*pool);
}

// The player's own character first, then the best.
void PubMediator::showList() {
    std::vector<const HeroInfo*> all = StaticInfoManager::getInstance()->getFirstPhaseHeroInfoList();
    std::ranges::stable_sort(all, std::greater(), &HeroInfo::type);
    std::vector<PubListHeroVO> entries;
    if (HeroVo* const lead = heroModel->getMainHeroVo()) entries.push_back({lead->heroInfo(), lead});
    for (const HeroInfo* const info : all) {
        HeroVo* const own = heroModel->getHeroRecruitedAs(*info);
        if (info->lead_role != 1) entries.push_back({own ? own->heroInfo() : info, own});
    }
    view->createList(entries);
}

void PubMediator::onHero(const PubListHeroVO& entry) {
    wasPointedAt(HERO);
    FeatureWindows::getInstance()->open<HeroDetailWindow>({entry.heroInfo->hero_id});
}

// ---- The tutorial

void PubMediator::pointAtControl() {
    if (!view->initialized()) return;
    const std::pair<const char*, Display*> controls[] = {{CARD, view->cards[1]->btnCall},
                                                         {CALL_ONE, view->cards[1]->btnCallOne},
                                                         {CLOSE, view->closeButton},
                                                         {HERO, view->heroList->getHeroItemByIndex(0)}};
    for (const auto& [name, control] : controls) {
        if (!control || !guiderModel->checkCurrentGuiderCode(name)) continue;
        if (control == view->cards[1]->btnCall)
            listen(view, CardItem::OPENED, &PubMediator::onCardOpen, {.once = true});
        return view->addGuiderMc(control);
    }
}

void PubMediator::onCardOpen() { wasPointedAt(CARD); }

void PubMediator::wasPointedAt(std::string_view control) {
    if (!guiderModel->checkCurrentGuiderCode(control)) return;
    GuiderModel::nextFlag();
    view->removeGuiderMC();
    guiderModel->checkGuiderPoint();
}

void PubStartCommand::run() {
    FeatureWindows::getInstance()->add<PubView>();
    context->mediate<PubMediator>();
}

}   // namespace zenka
