// What a call has brought: the lamp is lit, things fly out one by one, and each hero introduces himself.
#pragma once

#include "game/recruit/pubmodel.h"
#include "game/ui/mouseintractive.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {

class MiniLoader;
class PriceTag;

// One hero, large. A tap ends it, once he has fully appeared.
class ShowNewHeroPanel : public MouseIntractiveSprite {
public:
    static constexpr EventName<> CLOSED{"closed"};

    ShowNewHeroPanel(const HeroInfo* hero, const std::string& exchange);   // what he comes as, if he is there already

protected:
    void onMouseClick() override;

private:
    void appear();
    void appeared() { appearing_ = false; }
    void onFrame();
    void onGone();

    const Ref<const HeroInfo> hero_;
    bool appearing_ = true;
    Display *rays_ = nullptr, *picture_ = nullptr, *words_ = nullptr;
};

class CardXuankuView : public MyWindowEffect {
public:
    static constexpr EventName<> ALL_SHOWED{"AllItemShowedOK"};

    void showZhaoMuView(const std::vector<PubShow>& shows, PubVo* pool, bool isOne);
    void enZhaoMuView();

    GpuReelButton *BigSureButton = nullptr, *btnCallAgain = nullptr;

private:
    void onBackClick() override {}   // only the buttons end it
    void onFrame();
    void toTop();
    void showNext();
    void reveal();
    void fly(Display* icon, const std::string& name, int quality);
    void showHero(const std::string& heroId, const std::string& exchange);
    void onHeroClosed();
    void finish();

    std::vector<PubShow> shows_;
    std::size_t next_ = 0;
    Display *lamp_ = nullptr, *rays_ = nullptr, *icons_ = nullptr;
    PriceTag* price_ = nullptr;
    Ref<Display> hero_, cover_;
};

}   // namespace zenka
