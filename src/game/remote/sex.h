// The signature of a request. The game server refuses a request whose signature is wrong.
#pragma once

#include <string>

namespace zenka {

struct Sex {
    // Of the request's text. The server's counter, if there is one, goes in among the text's letters.
    static std::string hash(std::string_view text, double token = 0);
};

}   // namespace zenka
