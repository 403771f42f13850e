#include "game/fishing/fishingvo.h"

#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"

namespace zenka {

void FishingVo::setCount(int count) {
    count = std::min(count, countMax);
    if (std::exchange(count_, count) != count) raise(FishDataEvent::FISHINGLEFTCOUNT, count);
}

void FishingVo::setStyle(Style style) {
    if (std::exchange(style_, style) != style) raise(FishDataEvent::FISHINGSTYLECHANGE);
}

void FishingVo::setTime2(int seconds) {
    if (std::exchange(time2_, seconds) != seconds) raise(FishDataEvent::FISHINGTIME2CHANGE);
}

void FishingVo::setTime3(int seconds) {
    if (std::exchange(time3_, seconds) != seconds) raise(FishDataEvent::FISHINGTIME3CHANGE);
}

void FishingVo::updateData(const Value& reply) {
    setCount(reply["count"].asInt());
    if (style_ == RESTS) setStyle(READY);
}

void FishVo::updateVo(int count) {
    const int before = std::exchange(count_, count);
    if (before == count) return;
    const bool first = !std::exchange(changed_, true);
    raise(FishDataEvent::FISHCOUNTCHANGE, std::max(0, count - before), first);
}

const FishInfo* FishVo::info() const { return StaticInfoManager::getInstance()->fishInfoDic[id]; }

}   // namespace zenka
