// What the chat tells, and what its window asks for.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

// Raised everywhere.
struct ZenkaChatEvent : MyEvent {
    static constexpr EventName<> SHOW_CHAT_CONTENT{"show_chat_content"};        // the lines have changed as a whole
    static constexpr EventName<std::string> UPDATE_ONE_MSG{"UPDATE_ONE_MSG"};   // a new line
    static constexpr EventName<> REQUEST_UPDATE_SYS_NOTICE{"request_update_sys_notice"};
    static constexpr EventName<> REQUEST_UPDATE_LOUD_SPEAKER{"request_update_loud_speaker"};
    static constexpr EventName<std::string> SEND_LUND_SPEAKER_ERROR{
        "send_lund_speaker_error"};   // the server's error code
    static constexpr EventName<std::string> SEND_LOUD_SPEAKER{
        "send_loud_speaker"};   // a line waits for its loudspeaker
    static constexpr EventName<std::string> DISPLAY_CHAT_ALERT{"display_chat_alert"};   // why a line was not sent
    static constexpr EventName<bool> CLEAR_CHAT_INPUT_TEXTFIELD{
        "CLEAR_CHAT_INPUT_TEXTFIELD"};   // false: what was typed stays
    static constexpr EventName<> CLEAR_ALL{"clear_all"};
    static constexpr EventName<Value> ENTER_TO_SPECIAL_CHANNEL{
        "enter_to_special_channel"};   // channelId, duifId, duifName
    static constexpr EventName<> STOP_RECONNECT_SOCKET{"stop_reconnect_socket"};
    static constexpr EventName<std::string> SYSTEM_TIPS_SHOW{
        "system_tips_show"};                                            // a kind and its fields, as they came
    static constexpr EventName<Value> UPDATE_OMONEY{"update_omoney"};   // count, vip
    static constexpr EventName<Value> WORLD_BOSS_IS_READY{
        "WORLD_BOSS_IS_READY"};   // bossName and activityId, or bossEnd
};

// Within the main module.
struct ChatEvent : MyEvent {
    static constexpr EventName<Value> SEND_MASSAGE{"send_message"};   // content, duifangId, duifangName
    static constexpr EventName<int> CHANGE_CHAT_CHANNEL{"change_chat_channel"};
    static constexpr EventName<> CURRENT_CHANNEL_CHANGED{"current_channel_changed"};
};

}   // namespace zenka
