// What the equipment workshop has done. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class EquipmentVo;

struct FactoryDataEvent : MyEvent {
    static constexpr EventName<EquipmentVo&> qianghuaSucced{"qianghuaSucced"};   // strengthened
    static constexpr EventName<EquipmentVo&> shengjieSucced{"shengjieSucced"};   // a rank up
    static constexpr EventName<int, EquipmentVo&> dujinSucced{"dujinSucced"};    // gilded: its new gild level
    static constexpr EventName<EquipmentVo&, int> xiangqianSucced{
        "xiangqianSucced"};                                                       // a gem was set in this hole ...
    static constexpr EventName<EquipmentVo&, int> xiechuSucced{"xiechuSucced"};   // ... taken out ...
    static constexpr EventName<EquipmentVo&, int> gemShengjiSucced{"jjgemShengjiSucced"};   // ... made better
    static constexpr EventName<> severError{"severError"};

    static constexpr EventName<> checkEquipCanXiangQian{
        "checkEquipCanXiangQian"};   // look for a piece with room for a gem
    static constexpr EventName<EquipmentVo*> equipCanXiangQian{"equipCanXiangQian"};   // it, or none; in the workshop
};

}   // namespace zenka
