// What the running game knows about itself: where its resources are, who plays on which server, the values of
// "config.xml", a few switches. One for the whole run; its fields are filled on the way from the start to the town.
#pragma once

#include "runtime/base/record.h"

namespace zenka {

class ZenkaConfig : public Record {
public:
    static ZenkaConfig* getInstance();

    // The account server's key: "userId=7&time=...". Each pair fills the field of its name.
    void loginKey(std::string_view key);

    // These two say from where files are loaded, so they stand in no list of fields and no key can change them.
    std::string resourcePath;   // the unpacked resource folder; ends in "/"
    std::string CONFIG_NAME = "config.xml";

    std::string defaultUserName;
    std::string defaultFontName = "方正准圆简体";

    // From "config.xml"
    std::string chenmiURL;
    std::string norvikPayURL;          // with %gid% and %serverId%
    std::string norvikActiveCodeURL;   // with %id% and %serverId%
    int quanPingOpen = 0;              // the player's levels at which these open
    int RogerMadeHecheng = 0;
    int RogerMadeXianQian = 0;
    int medalOpen = 0;

    // From the account login and the chosen server
    std::string SOCKET_HOST = "localhost";
    int SOCKET_PORT = 7208;
    std::string userId;   // the account's; from the game login on the player's
    std::string time;
    std::string serverId;
    std::string pf;
    std::string sign;
    int loginServerId = 0;
    std::string userName;
    std::string serverName;

    // From the game login
    std::string loginSession;   // empty until then; goes with every call afterwards
    int norvik_gid = 0;
    std::string qid;
    std::string norvik_serverId;

    bool isInLocal = false;          // loose files instead of packed ones
    bool showPositionQuad = false;   // the battle's effects show where they are
    int huntWaveId = 0;              // the current wave of the campaign stage in progress
    double touchWucha = 15;          // a touch that moves this far on either axis is no tap
    int returnToMapID = -1;          // the region to open after a battle; -1: none

    std::string CONFIG_URL() const { return resourcePath + "assets/"; }
    std::string IMAGE_URL() const { return resourcePath + "image/"; }
    std::string IMAGE_XML_URL() const { return IMAGE_URL(); }
    std::string IMAGE_FOLDER() const { return IMAGE_URL() + "img/"; }
    std::string IconUrl() const { return IMAGE_FOLDER(); }
    std::string IMAGE_PET_FOLDER() const { return IMAGE_FOLDER() + "peticon/"; }
    std::string MONEY_GOLD() const { return IMAGE_FOLDER() + "money_gold.png"; }
    std::string EXP() const { return IMAGE_FOLDER() + "exp.png"; }

    bool isInWdComputer() const { return false; }   // a developer's machine, on which no tutorial runs

    FIELDS(ZenkaConfig, Record, defaultUserName, defaultFontName, chenmiURL, norvikPayURL, norvikActiveCodeURL,
           quanPingOpen, RogerMadeHecheng, RogerMadeXianQian, medalOpen, SOCKET_HOST, SOCKET_PORT, userId, time,
           serverId, pf, sign, loginServerId, userName, serverName, loginSession, norvik_gid, qid, norvik_serverId,
           isInLocal, showPositionQuad, huntWaveId, touchWucha, returnToMapID)
};

inline std::string imageUrl(const std::string& file) { return ZenkaConfig::getInstance()->IMAGE_FOLDER() + file; }

// Of a battle's ground: its picture, and what stands where on it.
inline std::string battleMapUrl(const std::string& file) {
    return ZenkaConfig::getInstance()->IMAGE_URL() + "fight/fightMap/" + file;
}

}   // namespace zenka
