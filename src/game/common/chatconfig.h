// The numbers and fixed texts of the chat.
#pragma once

namespace zenka {

struct ChatConfig {
    // Channels
    static constexpr int LOGON_CHAT = 0;   // the login and the server's answer to it
    static constexpr int WORLD_CHANNEL = 1;
    static constexpr int PRIVATE_CHANNEL = 2;
    static constexpr int SYSTEM_CHANNEL = 3;
    static constexpr int SYSTEM_TIPS_CHANNEL = 4;   // a kind and its fields, separated by commas
    static constexpr int ALL_MESSAGE_CHANNEL = 5;   // only a view; what is written there goes to the world
    static constexpr int LOUDSPEAKER_CHANNEL = 6;
    static constexpr int FACTION_CHANNEL = 12;

    // What lines begin with, by channel; the guild's is the fifth.
    static constexpr const char* CHANNEL_NAMES[] = {"【系统】", "【世界】", "【私聊】", "【系统】",
                                                    "【公会】", "【世界】", "【喇叭】"};

    static constexpr int Max_Lines = 30;   // of a channel

    // Milliseconds between two lines of the player
    static constexpr int WORLD_CHANNEL_INTERVAL = 5000;
    static constexpr int FACTION_CHANNEL_INTERVAL = 3000;
    static constexpr int LOUND_SPEAKER_CHANNEL_INTERVAL = 3000;

    static constexpr const char* PROMPT_TITLE = "【提示】";
    static constexpr const char* NOTIC_TITLE = "【公告】";
    static constexpr const char* CHAT_SYSTEM_LOGON = "连接聊天服务器成功！";
    static constexpr const char* CHAT_SYSTEM_CLOSE = "聊天服务器已断开！";
    static constexpr const char* SYSTEM_CHANNEL_PROHIBIT = "系统频道禁止发言";
    static constexpr const char* EMPTY_CONTENT_NOT_ALLOWED = "无法发送空数据";
    static constexpr const char* NEED_OTHER_SIDE = "请选择私聊对象";
    static constexpr const char* SYSTEM_CHANNEL_COOL_TIME = "妈妈说：说话太急会被噎着的，请5秒后再说！";
    static constexpr const char* FACTION_CHANNEL_COOL_TIME = "妈妈说：说话太急会被噎着的，请5秒后再说！";
    static constexpr const char* LOUD_CHANNEL_COOL_TIME = "两次发送需要间隔3秒，请稍后发送！";
    static constexpr const char* CHAT_WITH_SELF = "你很寂寞吗，需要和自己聊天？";

    // The end of a world boss
    static constexpr const char* WB_AWARD_TIPS_1 = "本次击退Boss{1}伤害最高前三名:";
    static constexpr const char* WB_AWARD_TIPS_2 = "<br>第{1}名:{2} 伤害{3}%";
    static constexpr const char* WB_RANK_AWARD_TIPS = "<br>{1}在本次活动中表现英勇，获得【排名奖】一份";
    static constexpr const char* WB_AWARD_KILLER_TIPS = "<br>{1}成功击杀{2}获得{3}金币";
};

}   // namespace zenka
