// The settings of the device that the whole game shares: what sounds, and who signed in last.
#pragma once

#include <string>

namespace zenka {

struct System {
    static bool getEffectSondEnabed();
    static void setEffectSondEnabed(bool enabled);
    static bool getBackGroundSondEnabed();
    static void setBackGroundSondEnabed(bool enabled);

    static std::string getUserName();
    static void setUserName(const std::string& name);
    static bool isChange(const std::string& name) { return getUserName() != name; }
    static bool isVoluntarilyLanding();   // signs in by itself
    static void setVoluntarilyLanding(bool enabled);

    // A login code lies in the protected store.
    static std::string getCode();
    static void setCode(const std::string& code);
    static void setUserNameAdCode(const std::string& name, const std::string& code) {
        setUserName(name), setCode(code);
    }
};

}   // namespace zenka
