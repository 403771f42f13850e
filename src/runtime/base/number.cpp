#include "runtime/base/number.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace zenka {

std::uint32_t toUnsigned(double number) {
    if (std::abs(number) < 2147483648.0) return static_cast<std::uint32_t>(static_cast<std::int32_t>(number));
    if (!std::isfinite(number)) return 0;
    return static_cast<std::uint32_t>(static_cast<std::int64_t>(std::fmod(std::trunc(number), 4294967296.0)));
}

namespace {

constexpr double NOT_A_NUMBER = std::numeric_limits<double>::quiet_NaN();

double readHex(std::string_view digits) {
    double number = digits.empty() ? NOT_A_NUMBER : 0;
    for (const char& digit : digits) {
        unsigned value = 0;
        if (std::from_chars(&digit, &digit + 1, value, 16).ec != std::errc()) return NOT_A_NUMBER;
        number = number * 16 + value;
    }
    return number;
}

}   // namespace

double readNumber(std::string_view text) {
    text = trim(text);
    if (text.empty()) return 0;
    if (text.starts_with("0x") || text.starts_with("0X")) return readHex(text.substr(2));

    const bool minus = text.front() == '-';
    if (minus || text.front() == '+') text.remove_prefix(1);
    const bool starts = !text.empty() && ((text.front() >= '0' && text.front() <= '9') || text.front() == '.');
    if (!starts) return NOT_A_NUMBER;   // "inf", "nan" and "+-5", which the reader below takes

    double number = 0;
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    if (result.ptr != end || result.ec == std::errc::invalid_argument) return NOT_A_NUMBER;
    if (result.ec == std::errc::result_out_of_range) number = std::strtod(std::string(text).c_str(), nullptr);
    return minus ? -number : number;
}

std::string numberText(double number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";

    char text[32];
    const double size = std::abs(number);
    if (size < 9007199254740992.0 && size == std::trunc(size))
        return {text, std::to_chars(text, text + sizeof text, static_cast<std::int64_t>(number)).ptr};
    if (size >= 1e-6 && size < 1e21)
        return {text, std::to_chars(text, text + sizeof text, number, std::chars_format::fixed).ptr};

    std::string exact(text, std::to_chars(text, text + sizeof text, number, std::chars_format::scientific).ptr);
    const std::size_t exponent = exact.find('e') + 2;       // behind its sign
    if (exact[exponent] == '0') exact.erase(exponent, 1);   // 1e-7, not 1e-07
    return exact;
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view WHITE = " \t\r\n\v\f";
    const auto first = text.find_first_not_of(WHITE);
    if (first == text.npos) return text.substr(text.size());
    return text.substr(first, text.find_last_not_of(WHITE) + 1 - first);
}

}   // namespace zenka
