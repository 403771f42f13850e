// What happens while fishing. The records raise some of them on themselves, the model the others everywhere.
#pragma once

#include "game/common/myevent.h"
#include "runtime/base/value.h"

namespace zenka {

struct FishDataEvent : MyEvent {
    static constexpr EventName<> UPDATEALLDATA{"updateAllData"};                    // the day's data has come
    static constexpr EventName<int> FISHINGLEFTCOUNT{"fishLeftCountChange"};        // casts left; on the record, too
    static constexpr EventName<> FISHINGTIME1CHANGE{"fishingTime1Chage"};           // a wait begins
    static constexpr EventName<Value> FISHINGSUCCED{"fishingSucced"};               // the reply to a pull
    static constexpr EventName<Value> ONEKEYFISHINGSUCCED{"oneKeyFishingSucced"};   // to all casts at once
    static constexpr EventName<Value> USEFISHSUCCED{"useFishSucced"};               // one fish was changed ...
    static constexpr EventName<Value> USEALLFISHSUCCED{"useAllFishSucced"};         // ... or all of them
    static constexpr EventName<Value> SEVERERRO{"severErro"};                       // the error code

    // On the records
    static constexpr EventName<> FISHINGSTYLECHANGE{"fishingStyleChage"};
    static constexpr EventName<> FISHINGTIME2CHANGE{"fishingTime2Chage"};
    static constexpr EventName<> FISHINGTIME3CHANGE{"fishingTime3Chage"};
    static constexpr EventName<int, bool> FISHCOUNTCHANGE{
        "fishCountChage"};   // how many more; the record's first change
};

}   // namespace zenka
