#include "game/remote/sex.h"

#include "runtime/device/settings.h"
#include "runtime/files/digest.h"
#include "runtime/text/utf8.h"

#include <cmath>

namespace zenka {

namespace {

// The server counts a text's letters in 16-bit units and signs the lower half of each.
std::string lowBytes(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() + 64);
    while (!text.empty()) {
        if (const char letter = text.front(); letter >= 0) {
            bytes += letter;
            text.remove_prefix(1);
            continue;
        }
        const char32_t character = takeCharacter(text);
        if (unitsOf(character) == 2) bytes += static_cast<char>((character - 0x10000) >> 10);
        bytes += static_cast<char>(character);
    }
    return bytes;
}

}   // namespace

std::string Sex::hash(std::string_view text, double token) {
    std::string bytes = lowBytes(text);
    if (token != 0) {
        const double place = setting("spliceOffset").asNumber() + std::fmod(token, setting("spliceStep").asNumber());
        bytes.insert(std::min(bytes.size(), static_cast<std::size_t>(place)), numberText(token));
    }
    bytes += setting("signingKey").asText();

    const std::string alphabet = setting("digestAlphabet").asText();
    std::string digest = md5(bytes);
    for (char& digit : digest) digit = alphabet.at(digit <= '9' ? digit - '0' : digit - 'a' + 10);
    return digest;
}

}   // namespace zenka
