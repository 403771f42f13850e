#include "runtime/net/address.h"

namespace zenka {

std::string inAddress(std::string_view text) {
    constexpr std::string_view PLAIN = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    std::string spelled;
    for (const char letter : text) {
        if (PLAIN.find(letter) != std::string_view::npos) {
            spelled += letter;
            continue;
        }
        const auto byte = static_cast<unsigned char>(letter);
        spelled += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
    }
    return spelled;
}

}   // namespace zenka
