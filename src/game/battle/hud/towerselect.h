// A hero in the HUD's hero bar. Who drags him out of it carries him onto the field (showtower.h).
#pragma once

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/frame/basestaling.h"
#include "runtime/display/touch.h"
#include "runtime/text/label.h"

namespace zenka {
class HeroQualityIcon;
}

namespace zenka::battle {

struct TowerSelectEvent : BaseEvent {
    static constexpr EventName<SelectTowerDataVo&> ONADDTOWERDRAGOUT{"ONADDTOWERDRAGOUT"};   // on the cell
    static constexpr EventName<SelectTowerDataVo&> ADDSHOWTOWER{"addShowTower"};             // everywhere
};

class TowerSelectView : public BaseStalingVoView {
public:
    TowerSelectView();

    void setSelectTowerDataVo(SelectTowerDataVo* entry);
    SelectTowerDataVo* getSelectTowerDataVo() const { return static_cast<SelectTowerDataVo*>(vo()); }
    void updateView() override;

private:
    void onTouch(const Touch& touch);

    HeroQualityIcon* head_ = nullptr;
    Label* name_ = nullptr;
    bool dragged_ = false;   // by this touch
};

class TowerSelectMediator : public BaseStalingMediator<TowerSelectView> {
    void mapVoListener() override;
    void onDragOut(SelectTowerDataVo& hero) { everywhere->raise(TowerSelectEvent::ADDSHOWTOWER, hero); }
};

}   // namespace zenka::battle
