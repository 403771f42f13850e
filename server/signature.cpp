#include "server/signature.h"

#include <algorithm>
#include <openssl/evp.h>

namespace zenka::server {

namespace {

// One byte for each 16-bit unit of the text: its lower half.
std::string lowBytes(std::string_view utf8) {
    std::string bytes;
    for (std::size_t i = 0; i < utf8.size();) {
        const auto first = static_cast<unsigned char>(utf8[i]);
        const std::size_t length = first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
        std::uint32_t letter = length == 1 ? first : first & (0x7Fu >> length);
        for (std::size_t k = 1; k < length && i + k < utf8.size(); ++k)
            letter = letter << 6 | (static_cast<unsigned char>(utf8[i + k]) & 0x3Fu);
        if (letter > 0xFFFF) {   // two units; the upper one is 0xD800 + the upper ten bits
            letter -= 0x10000;
            bytes += static_cast<char>(letter >> 10 & 0xFF);
        }
        bytes += static_cast<char>(letter & 0xFF);
        i += length;
    }
    return bytes;
}

}   // namespace

std::string SigningKeys::digest(std::string_view body, std::int64_t token) const {
    std::string text = lowBytes(body);
    if (token != 0) {
        const auto place = static_cast<std::size_t>(spliceOffset + token % spliceStep);
        text.insert(std::min(place, text.size()), std::to_string(token));
    }
    text += key;

    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(text.data(), text.size(), sum, &size, EVP_md5(), nullptr);
    std::string spelled;
    for (unsigned i = 0; i < size; ++i) {
        spelled += alphabet.at(sum[i] >> 4);
        spelled += alphabet.at(sum[i] & 15);
    }
    return spelled;
}

bool SigningKeys::match(std::string_view body, std::int64_t token, std::string_view upstreamMd5,
                        std::string_view upstream) const {
    const std::string right = digest(body, token);
    return upstreamMd5 == right && upstream == prefix + "_" + right;
}

}   // namespace zenka::server
