// Builds the markup that labels read.
#pragma once

#include <string>
#include <string_view>

namespace zenka {

struct HtmlText {
    static constexpr unsigned Yellow = 0xFFFF00, Red = 0xFF0000, White = 0xFFFFFF, Green = 0x00FF00, Blue = 0x0000FF,
                              Orange = 0xF7941D, Purple = 0xFF00FF, Gray = 0x666666, Glod = 0xF39A02;
    static constexpr const char *Align_Left = "left", *Align_Center = "center", *Align_Right = "right";

    static std::string format(std::string_view text, unsigned colour, int size = 12, std::string_view face = "",
                              bool bold = false, bool italic = false, bool underline = false,
                              std::string_view link = "", std::string_view align = "");

    // What a player or a server has written, for markup that shows it as it is, links included.
    static std::string plain(std::string_view text);

    static std::string yellow(std::string_view text) { return format(text, Yellow); }
    static std::string red(std::string_view text) { return format(text, Red); }
    static std::string white(std::string_view text) { return format(text, White); }
    static std::string green(std::string_view text) { return format(text, Green); }
    static std::string blue(std::string_view text) { return format(text, Blue); }
    static std::string orange(std::string_view text) { return format(text, Orange); }
    static std::string purple(std::string_view text) { return format(text, Purple); }
    static std::string gray(std::string_view text) { return format(text, Gray); }
    static std::string glod(std::string_view text) { return format(text, Glod); }
};

}   // namespace zenka
