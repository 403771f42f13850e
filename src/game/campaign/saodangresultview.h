// What a sweep has brought, battle by battle: they slide into sight by themselves, and after the last one comes the button
// that closes. Sweeps of the campaign, of elite chapters and of hero dungeons open it.
#pragma once

#include "game/campaign/shaodangvo.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class AwardHeroListCell : public Display {   // a hero, and what he has learned
public:
    AwardHeroListCell(const std::string& atlas, const HeroVo& hero, double exp);
};

class SaoDangResultList : public BaseScrollPanel {
public:
    static constexpr EventName<> SAODANGMOTIONCOMPLETE{"SAODANGMOTIONCOMPLETE"};   // all have been seen
    static constexpr EventName<> OK{"saoDangResultOk"};
    enum Shows { HEROES, ITEMS_ONLY };

    SaoDangResultList(const std::string& atlas, Shows shows) : atlas_(atlas), shows_(shows) {}
    void setBattles(const std::vector<ShaoDangVO>& battles);   // and begins to slide

private:
    void add(const ShaoDangVO& battle, int number);
    void addItems(const ShaoDangVO& battle);
    void put(const Ref<Display>& part, float x = 0);
    void next();
    void finish();
    void onMotionComplete();
    void onOk() { raise(OK); }

    const std::string atlas_;   // "ui_huntingGround_new1_gpu", "new_topFight_gpu" or "new_herofuben_gpu"
    const Shows shows_;
    Display* rows_ = nullptr;
    std::vector<float> stops_;   // where each battle begins
    std::size_t current_ = 0;
    float length_ = 0;
};

class SaoDangResultView : public MyWindowEffect {
public:
    explicit SaoDangResultView(const std::string& atlas, SaoDangResultList::Shows shows = SaoDangResultList::HEROES);
    void setBattles(const std::vector<ShaoDangVO>& battles) { list_->setBattles(battles); }

private:
    static const Layout LAYOUT;
    void onOk() { hideView(); }

    SaoDangResultList* list_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
};

}   // namespace zenka
