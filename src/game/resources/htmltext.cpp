#include "game/resources/htmltext.h"

#include <cstdio>

namespace zenka {

std::string HtmlText::format(std::string_view text, unsigned colour, int size, std::string_view face, bool bold,
                             bool italic, bool underline, std::string_view link, std::string_view align) {
    std::string markup(text);
    const auto wrap = [&](const char* tag, const std::string& attributes) {
        markup = std::string("<") + tag + attributes + ">" + markup + "</" + tag + ">";
    };
    const auto attribute = [](const char* name, std::string_view value) {
        return std::string(" ") + name + "=\"" + std::string(value) + "\"";
    };
    if (bold) wrap("b", "");
    if (italic) wrap("i", "");
    if (underline) wrap("u", "");

    char hexadecimal[12];
    std::snprintf(hexadecimal, sizeof hexadecimal, "#%x", colour);
    wrap("font", (face.empty() ? "" : attribute("face", face)) +
                     (size > 0 ? attribute("size", std::to_string(size)) : "") + attribute("color", hexadecimal));
    if (!link.empty()) wrap("a", attribute("href", link) + attribute("target", "_blank"));
    if (!align.empty()) wrap("p", attribute("align", align));
    return markup;
}

std::string HtmlText::plain(std::string_view text) {
    std::string markup;
    for (const char sign : text) {
        if (sign == '&') markup += "&amp;";
        else if (sign == '<') markup += "&lt;";
        else if (sign == '>') markup += "&gt;";
        else if (sign == '"') markup += "&quot;";
        else markup += sign;
    }
    return markup;
}

}   // namespace zenka
