// Tests and changes of texts. Places and lengths count 16-bit units, as everywhere in the game.
#pragma once

#include <string>
#include <string_view>

namespace zenka {

struct StringUtil {
    static bool checkNullStringData(std::string_view text) { return text.empty() || text == "null"; }
    static bool equalsIgnoreCase(std::string_view a, std::string_view b);
    static std::string autoZero(std::string_view text, int width);   // zeros in front; an empty text stays empty

    // Each looks at the text without the white space around it.
    static bool isEmail(std::string_view text);   // or one that holds an address
    static bool isEnglish(std::string_view text);
    static bool isChinese(std::string_view text);
    static bool isDoubleChar(std::string_view text);
    static bool hasChineseChar(std::string_view text);
    static bool hasAccountChar(std::string_view text, unsigned limit = 15);   // letters after the first
    static bool isURL(std::string_view text);

    static bool isWhitespace(std::string_view text);   // one such character
    static std::string trim(std::string_view text) { return ltrim(rtrim(text)); }
    static std::string ltrim(std::string_view text);
    static std::string rtrim(std::string_view text);
    static bool beginsWith(std::string_view text, std::string_view prefix) { return text.starts_with(prefix); }
    static bool endsWith(std::string_view text, std::string_view suffix) { return text.ends_with(suffix); }
    static std::string replace(std::string_view text, std::string_view find, std::string_view with);
    static std::string fixNewlines(std::string_view text) { return replace(text, "\r\n", "\n"); }

    static std::string addAt(std::string_view text, std::string_view insert, int position) {
        return replaceAt(text, insert, position, position);
    }
    static std::string replaceAt(std::string_view text, std::string_view replacement, int start, int end);
    static std::string removeAt(std::string_view text, int start, int end) { return replaceAt(text, "", start, end); }

    // Texts of bytes: each character stands for one byte of the other text. Half a character counts as one.
    static std::string utf16to8(std::string_view text);
    static std::string utf8to16(std::string_view bytes);
    static std::string encodeCharset(std::string_view text, const std::string& charset);   // its bytes, read as that
};

}   // namespace zenka
