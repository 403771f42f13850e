// What shared checks and tasks ask of other features, and what rewards hand to these.
#pragma once

#include "game/common/answering.h"
#include "runtime/base/value.h"

#include <optional>

namespace zenka {

class ICampaign : public Answering<ICampaign> {
public:
    virtual int userWave() const = 0;                                       // the last stage passed
    virtual std::optional<std::string> levelMapName(int stage) const = 0;   // none if there is no such stage
};

class IBuildings : public Answering<IBuildings> {
public:
    virtual int buildLevel(int type) const = 0;
};

class IFriends : public Answering<IFriends> {
public:
    virtual int friendCount() const = 0;
};

class IMonsterPets : public Answering<IMonsterPets> {
public:
    virtual int monsterCount() const = 0;
};

class ITutorial : public Answering<ITutorial> {
public:
    virtual bool checkTakeEquip() const = 0;   // the player has learned to put on equipment
};

class IFairyChips : public Answering<IFairyChips> {
public:
    virtual void addChips(int count) = 0;
};

class IHeroPets : public Answering<IHeroPets> {
public:
    virtual void addUserPet(const Value& pets, bool withGrowth) = 0;   // the server's records
};

}   // namespace zenka
