// What a hosting web page passes to the game. On a phone or a desktop there is none, and everything reads as empty.
#pragma once

#include "runtime/base/value.h"

namespace zenka {

struct PageParameters {
    static inline Value page{Value::Map()};

    static std::string getParameter(std::string_view name) {
        const std::string value = page[name].asText();
        return value == "undefined" ? "" : value;
    }
    static bool ifInServer() {
        const std::string value = getParameter("ifInServer");
        return !value.empty() && value != "false";
    }
    static std::string userId() { return getParameter("userId"); }
    static std::string sessionId() { return getParameter("sessionId"); }
    static std::string configxmlURL() { return getParameter("configxmlURL"); }
    static std::string getServerID() { return getParameter("server_id"); }
};

}   // namespace zenka
