// A hero's medals: a page of the hero screen with one tile a kind, and the window in which they are lit.
#pragma once

#include "game/heroes/medalmodel.h"
#include "game/ui/heropage.h"
#include "game/ui/itemicon.h"
#include "runtime/module/module.h"

namespace zenka {

class MedalItem : public MouseIntractiveSprite {   // a kind of medal
public:
    explicit MedalItem(int type);
    void setData(const std::vector<const MedalStaticVo*>& stages, const HeroVo::Medals& medals);

    const int type;

private:
    Label* progress_;
};

class HeroMedalView : public HeroPage {
public:
    static constexpr EventName<int> OPEN{"medalOpen"};   // this kind

    HeroMedalView();
    void setHeroData(HeroVo* hero) override;
    void updateProps();

    // None until a hero has been set; the mediator opens no window without one.
    Ref<HeroVo> heroVo;
    // Set by the mediator. While it is null, setHeroData just keeps the hero, and has to be called
    // again later to fill the page.
    MedalModel* medalModel = nullptr;

private:
    static const Layout LAYOUT;
    // Listens to the page's own tiles alone, which makes the cast valid.
    void onItem(const Event& event) { raise(OPEN, static_cast<MedalItem&>(event.source).type); }

    std::array<Label*, MedalModel::TYPES> gains_{};
    std::array<MedalItem*, MedalModel::TYPES> items_{};
};

class HeroMedalMediator : public Mediator<HeroMedalView> {
public:
    HeroMedalMediator();

private:
    void open(int type);
    void onLit() { view->updateProps(); }

    Inject<MedalModel> medalModel;
};

// ---- the window

class MedalStarItem : public MouseIntractiveSprite {   // a stage
public:
    MedalStarItem(const MedalStaticVo* stage, int lit);
    void setProgress(int lit);

    // The row from the model's tables, not a copy: its address is how the window finds the stage
    // again.
    const Ref<const MedalStaticVo> stage;
    bool isFull() const { return lit_ == stage->max_count; }
    // Keeps the index within the stage: with max_count 4, a count of 2 gives 2, the next to be
    // lit, and a full count of 4 gives 3, the last.
    int current() const { return std::min(lit_, stage->max_count - 1); }   // the medal that is shown

private:
    int lit_ = 0;
    Label* progress_ = nullptr;
    Display* full_ = nullptr;
};

class MedalActivateView : public MyWindowEffect {
public:
    static constexpr EventName<const MedalStaticVo&> ACTIVATE{"medalActivate"};

    MedalActivateView(HeroVo* hero, const std::vector<const MedalStaticVo*>& stages);
    void light(const MedalStaticVo& stage);   // one of its medals

    // The window keeps its own hero, so a new selection on the screen behind doesn't change whose
    // medals are lit here.
    const Ref<HeroVo> hero;

private:
    static const Layout LAYOUT;
    void showItems(MedalStarItem* stage);
    void onStage(const Event& event) { showItems(static_cast<MedalStarItem*>(&event.source)); }
    void onActivate() { raise(ACTIVATE, *focused_->stage); }
    void onLit(MedalStarItem* stage);

    std::vector<MedalStarItem*> stages_;
    // The constructor sets it through showItems; onActivate relies on that and doesn't check for
    // null.
    MedalStarItem* focused_ = nullptr;
    Display *focus_ = nullptr, *items_ = nullptr;
    Label *need_ = nullptr, *star_ = nullptr;
    GpuReelButton* btnActivate = nullptr;
};

class MedalActivateMediator : public Mediator<MedalActivateView> {
public:
    MedalActivateMediator();

private:
    // Hands on the address of the row, which comes back with UPDATA_MEDAL after the server's yes.
    void activate(const MedalStaticVo& stage) { medalModel->getOpenMedal(view->hero, &stage); }
    void onLit(const MedalStaticVo& stage, int value);

    Inject<MedalModel> medalModel;
};

}   // namespace zenka
