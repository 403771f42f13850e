// What other features add to a hero. Without the model of a feature, it adds nothing.
#pragma once

#include "game/common/answering.h"
#include "game/player/herovo.h"

namespace zenka {

class IMedalBonus : public Answering<IMedalBonus> {
public:
    virtual int getMedalTypeValue(int type, const HeroVo::Medals& medals) const = 0;   // 1 to 5, a primary attribute
};

class ITotemBonus : public Answering<ITotemBonus> {   // the star altar
public:
    virtual double getTotemVoAttribute(int heroId, const std::string& attribute) const = 0;   // by its column
    virtual int reached(int starNumber) const = 0;   // the row at which that altar stands; 0: none yet
};

class IBeastBonus : public Answering<IBeastBonus> {   // of heroes in the line-up
public:
    virtual const BeastInfo* getPetInfo() const = 0;         // none without a beast
    virtual int getPetSecondAttribute(int type) const = 0;   // 1 to 13
};

class IPetBonus : public Answering<IPetBonus> {
public:
    // The value with what the hero's pet adds, or as it was.
    virtual int getPetPropertiesAddition(int userHeroId, int value, int attribute) const = 0;
};

class ITargetBag : public Answering<ITargetBag> {   // what the opponent's heroes wear
public:
    virtual BaseItemVo* getBagItemVo(const std::string& soleId) const = 0;
};

}   // namespace zenka
