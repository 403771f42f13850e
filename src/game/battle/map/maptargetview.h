// The view of anything that has a place on the map. It stands there in the map's own pixels: the scene that holds it is
// scaled and scrolled.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/battle/map/maptarget.h"

namespace zenka::battle {

class MapTargetView : public BaseStalingVoView {
public:
    Display* const layer_cartoon = addChild(make<Display>());   // holds the figure

    void setMapTargetVo(MapTargetVo* target) { setVo(target); }
    MapTargetVo* getMapTargetVo() const { return static_cast<MapTargetVo*>(vo()); }

    virtual void changePosition() {   // with the next frame, however often it is called
        updatePositionSign_ = true;
        sendRender();
    }
    void updateView() override {
        if (std::exchange(updatePositionSign_, false)) updatePosition();
    }
    virtual void updatePosition() {
        const Point place = getMapTargetVo()->myPointOnMap();
        moveTo(place.x, place.y);
    }

private:
    bool updatePositionSign_ = true;
};

template <class View>   // a MapTargetView
class MapTargetMediator : public BaseStalingMediator<View> {
protected:
    void mapVoListener() override {
        BaseStalingMediator<View>::mapVoListener();
        this->listen(this->view->vo(), MapTargetEvent::CHANGED_COORDINATEX, &MapTargetMediator::onMoved);
        this->listen(this->view->vo(), MapTargetEvent::CHANGED_COORDINATEY, &MapTargetMediator::onMoved);
    }

private:
    void onMoved() { this->view->changePosition(); }
};

}   // namespace zenka::battle
