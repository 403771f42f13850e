// A hero's spirits, a page of the hero screen: his places, the depot, and the way to the dragon who brings new ones.
#pragma once

#include "game/heroes/spiritboard.h"
#include "game/ui/gpureelbutton.h"
#include "game/ui/heropage.h"

namespace zenka {

class HeroPicture;

class BigSprite : public SpiritBoard {
public:
    BigSprite();
    void showDepotCell(const FairyModel::Cells& depot);
    void showSlotCell(HeroVo* hero);

private:
    SlotCell* slotCell;
    DepotCell* depotCell;
};

class HeroSpiritView : public HeroPage {
public:
    HeroSpiritView();
    void setHeroData(HeroVo* hero) override;
    void showPower();   // and that it has changed

    Ref<HeroVo> heroVo;   // none as long as nobody stands in the line-up
    BigSprite* bigCell = nullptr;
    GpuReelButton* btnCallSpirit = nullptr;

private:
    static const Layout LAYOUT;
    std::string power() const;

    HeroPicture* pic = nullptr;
    Label *name_ = nullptr, *txtPower = nullptr;
};

class HeroSpiritMediator : public Mediator<HeroSpiritView> {
public:
    HeroSpiritMediator();

private:
    void onReady() { view->bigCell->showDepotCell(fairyModel->pmtBagData()); }
    void onTapped(SpiritItem& cell);
    void onCallSpirit();
    void onLate();
    void openCall();
    void onDropped(SpiritItem& from, SpiritItem& to);
    void onMoved() { view->showPower(); }

    Inject<FairyModel> fairyModel;
};

}   // namespace zenka
