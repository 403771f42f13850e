// The player's guild, as the chat sees it.
#pragma once

#include "game/player/usermodel.h"

namespace zenka {

class IGuild {
public:
    virtual bool isMember() const = 0;                          // its record is here
    virtual void setMyPosition(int position) = 0;               // 1 to 4, the leader is 1
    virtual void forget() = 0;                                  // its record
    virtual void dispatchFactionStateChange(int guildId) = 0;   // -1: none

protected:
    ~IGuild() = default;
};

// Of a player without one.
class NoGuild : public Model, public IGuild {
public:
    bool isMember() const override { return false; }
    void setMyPosition(int) override {}
    void forget() override {}
    void dispatchFactionStateChange(int guildId) override { userModel->setFaction(guildId); }

private:
    Inject<UserModel> userModel;
};

}   // namespace zenka
