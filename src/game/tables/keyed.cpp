#include "game/tables/keyed.h"

#include <charconv>

namespace zenka {

Key::Key(std::string_view text) {
    long long number = 0;
    const bool asWritten = text == "0" || (!text.starts_with('0') && !text.starts_with("-0"));
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (asWritten && text.size() < 16 && error == std::errc() && end == text.data() + text.size())
        number_ = static_cast<double>(number);
    else text_ = text;
}

}   // namespace zenka
