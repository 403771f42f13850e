// How the chat's markup is written.
#pragma once

#include "game/resources/htmltext.h"

#include <optional>

namespace zenka::chat {

inline std::string run(std::string_view markup, unsigned colour, bool underlined = false, std::string_view link = "") {
    return HtmlText::format(markup, colour, 20, "", false, false, underlined, link);
}
inline std::string escaped(std::string_view text) { return HtmlText::plain(text); }
std::string said(std::string_view words);            // by a player: one line, however much his client has sent
std::string withoutBlanks(std::string_view typed);   // a line with a sign such as "/3" keeps them
std::optional<std::string>
decodeUri(std::string_view text);   // characters with a meaning in addresses stay; none: not readable

}   // namespace zenka::chat
