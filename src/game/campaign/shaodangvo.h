// One battle of a sweep, for the lists that show what it brought.
#pragma once

#include "game/player/herovo.h"

namespace zenka {

class BaseItemInfo;

struct ShaoDangItemVO {
    const BaseItemInfo* awardItem = nullptr;   // none if the tables lack it
    int itemCount = 0;
};

struct ShaoDangVO {
    std::string pointNameTxt;
    std::string AddexpTxt;               // of a hero dungeon
    std::vector<Ref<HeroVo>> myHerArr;   // each of them gained ...
    double addHeroExp = 0;               // ... this
    double Addmoney = 0;
    std::vector<ShaoDangItemVO> awardItemList;
};

}   // namespace zenka
