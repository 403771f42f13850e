// What the client knows of guilds, their members, buildings and logs.
#pragma once

#include "game/guild/guildtype.h"
#include "game/tables/town.h"
#include "runtime/base/object.h"

#include <array>

namespace zenka {

class GuildMemberVO : public Object {
public:
    int guildId = 0;
    bool isMine = false;   // this is the player
    int userId = 0;
    std::string userName;   // at the altar: markup
    int level = 0;
    int todayDevote = 0, totalDevote = 0;   // contributions
    std::string devateTime;                 // when he was here last, in the server's words
    int jingjichangOrder = 0;               // rank in the arena
    std::string head_img_url;               // below the folder of pictures

    int position() const { return position_; }   // 1 to 4, the president is 1
    void setPosition(int position);
    std::string career;      // the position's name
    unsigned my_color = 0;   // of the name

    int sex() const { return sex_; }   // 1 or 2; 0 until it is set
    void setSex(int sex) { sex_ = sex < 1 ? 1 : sex > 2 ? 2 : sex; }

private:
    int position_ = 0, sex_ = 0;
};

class GuildVO : public Object {
public:
    int guildId = 0;
    int guildOrder = 0;   // rank among all guilds
    std::string guildName, leader;
    int currentExp = 0, updateRequestExp = 0;   // within the level, and what it takes
    int currentRoles = 0, maxRoles = 0;         // members
    int myPosition = GuildType::Position_VIP;
    bool isMyGuild = false;
    std::string noticeStr;   // for members
    std::string desc;        // for everybody
    std::string jxNum;       // of its group elsewhere
    std::vector<Ref<GuildMemberVO>> guildMembers;
    std::string createTime;
    bool isRequest = false;   // the player has applied
    double transferTime = 0;

    int guildLevel() const { return guildLevel_; }
    void setGuildLevel(int level);   // and what the next one takes, if the tables know it

private:
    int guildLevel_ = 0;
};

// Somebody who wants to join the player's guild.
class GuildApplicationVO : public Object {
public:
    int userId = 0, userLevel = 0, guildId = 0;
    int jjcOrder = 0;   // rank in the arena
    std::string userName;
    std::string applyTime;   // how long ago
};

class GuildLogVO : public Object {
public:
    enum Type { INCENSE = 0, DEED = 1, LEVEL = 2 };

    int type = INCENSE, userId = 0, unionId = 0, sex = 0;
    std::string userName, col1, col2, col3, col4;   // the values of the line
    double create_time = 0;                         // milliseconds since 1970
    std::string msg, timeStr;                       // the finished line as markup, and how long ago
};

class GuildBuildVO : public Object {
public:
    int type = 0;
    int currentExp = 0, updateExp = 0;
    const GuildBuildingStaticVO* buildStaticVo = nullptr;   // its row; none if the tables lack it

    int level() const { return level_; }
    virtual void setLevel(int level);   // after the type

private:
    int level_ = 0;
};

// The statue's censer, with what incense of each grade costs.
class GuildIncenseVO : public GuildBuildVO {
public:
    std::array<const GuildIncenseStatcVO*, 3> incenseData{};   // of the level, by grade; none where there is no row

    void setLevel(int level) override;
    const GuildIncenseStatcVO* getIncenseStaticVoByType(int grade) const;
    int getIncensePrice(int grade) const;   // 0 without a row
};

// How far today's activity at a building has come for the player.
class GuildActivityStateVO : public Object {
public:
    enum State { OPEN = 0, SEALED = 1, PRAYED = 2 };

    int state = OPEN, level = 0;
    const GuildBuildingStaticVO* buildStaticVo = nullptr;

    int type() const { return type_; }
    void setType(int type);   // after the level

private:
    int type_ = 0;
};

}   // namespace zenka
