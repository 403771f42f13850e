// The player's guild, as the chat sees it, which hears first what happens to a member.
#pragma once

namespace zenka {

class IGuild {
public:
    virtual void askOnce() = 0;                                 // whether he is in one; the login doesn't say
    virtual bool isMember() const = 0;                          // its record is here
    virtual void askAgain() = 0;                                // how it stands: somebody has changed it
    virtual void forget() = 0;                                  // its record
    virtual void dispatchFactionStateChange(int guildId) = 0;   // -1: none
    virtual void updateBuildData(int type, int exp, int level) = 0;

protected:
    ~IGuild() = default;
};

}   // namespace zenka
