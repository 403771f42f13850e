// How the game's calls are signed. Written from the protocol alone, so that a mistake of the client shows.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace zenka::server {

// The values that client and server share, from settings.json.
struct SigningKeys {
    std::string key;
    std::string alphabet;   // 16 characters in place of 0 to f
    std::string prefix;
    int spliceOffset = 0, spliceStep = 1;
    int tokenStep = 0;   // how far a call's token lies from the one before

    std::string digest(std::string_view body, std::int64_t token) const;   // token 0: none goes in

    // The two headers of a call with this body.
    bool match(std::string_view body, std::int64_t token, std::string_view upstreamMd5,
               std::string_view upstream) const;
};

}   // namespace zenka::server
