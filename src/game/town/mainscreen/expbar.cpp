#include "game/town/mainscreen/expbar.h"

namespace zenka {

ExpBar::ExpBar()
    : ZenkaProcessBarComponent(LENGTH),
      txtExp(addChild(make<StrokeLabel>(TextStyle{.size = 18, .align = Align::CENTER}, LENGTH, 28.f))) {
    txtExp->setY(2);
}

void ExpBar::setBackWidth(float length) {
    ZenkaProcessBarComponent::setBackWidth(length);
    txtExp->setLineWidth(backImage()->width());
}

}   // namespace zenka
