// The numbers and fixed texts of the chat.
#pragma once

namespace zenka {

struct ChatConfig {
    static constexpr int LOGON_CHAT = 0;       // the login and the server's answer to it
    static constexpr int SYSTEM_CHANNEL = 3;

    static constexpr const char* CHAT_SYSTEM_CLOSE = "聊天服务器已断开！";
};

} // namespace zenka
