// What the player does at the pond. Raised within the main module; short commands hand it on to the model.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct FishingViewEvent : MyEvent {
    static constexpr EventName<> BEGINFISHING{"beginFishing"};
    static constexpr EventName<int> GETFISH{"improtVoFinish"};   // the grade of the pull, 1 to 3
    static constexpr EventName<int> USEFISH{"useFish"};          // its id
    static constexpr EventName<> GAINALLFISH{"gainAllFish"};
    static constexpr EventName<> ONEKEYFISHING{"oneKeyFishingStart"};
    static constexpr EventName<> GOLD_FISH{"goldFish"};
    static constexpr EventName<> RESTART{"reStart"};   // nobody raises it yet
};

}   // namespace zenka
