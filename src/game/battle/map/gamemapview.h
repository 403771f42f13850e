// The battlefield as the player sees it: the map's picture, and on it four layers in the map's own pixels.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/battle/map/gamemapvo.h"

namespace zenka::battle {

class GameMapView : public BaseStalingVoView {
public:
    Display* const layer_background = addChild(make<Display>());         // the picture, and what lies on the ground
    Display* const layer_common = addChild(make<Display>());             // monsters, towers, bullets
    Display* const layer_bloodBar = addChild(make<Display>());           // health bars, big skills
    Display* const layer_fullScreenEffect = addChild(make<Display>());   // numbers, and what the player drags

    void setMapVo(GameMapVo* map) { setVo(map); }
    GameMapVo* getMapVo() const { return static_cast<GameMapVo*>(vo()); }

    void drawBackground();   // tells the map its size

private:
    void onDispose() override;

    std::string picture_;
};

}   // namespace zenka::battle
