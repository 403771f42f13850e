/*
 * Turns touches on a building into its pressed look and its click, and passes the end of its
 * animation on as functionOpenOver.
 */
#include "game/town/onebuildingmediator.h"

#include "game/common/actionviewevent.h"

namespace zenka {

OneBuildingMediator::OneBuildingMediator() {
    // A building without a name has not been created yet, so its touch area is asked for only
    // after CREATED.
    if (view->buildingName().empty()) listen(view, OneBuildingView::CREATED, &OneBuildingMediator::onCreated);
    else onCreated();
    listen(view, OneBuildingView::ANIMATION_OVER, &OneBuildingMediator::onAnimationOver);
}

void OneBuildingMediator::onCreated() { listen(view->clickUi(), Touch::EVENT, &OneBuildingMediator::onTouch); }

void OneBuildingMediator::onTouch(const Touch& touch) {
    // Followed before anything else, because dragging() below depends on this touch. A drag drops
    // the pressed look at once.
    const bool tapped = tap_.follow(touch);
    if (touch.phase == Touch::Phase::BEGAN) view->showOverUI();
    else if (tap_.dragging() || touch.phase == Touch::Phase::ENDED || touch.phase == Touch::Phase::AWAY)
        view->showDefaultUI();
    if (tapped) view->dispatchClickEvent();
}

void OneBuildingMediator::onAnimationOver(const Value& what) { here->raise(ActionViewEvent::functionOpenOver, what); }

}   // namespace zenka
