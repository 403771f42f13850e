// The commands that the game servers have always had. Features name one by its constant; the server sees only its path.
// A new command is named beside the model that calls it, by that path, so that nothing else has to be compiled:
//
//   constexpr std::string_view CRY = "notice!cry";
#pragma once

#include <string_view>
#include <unordered_map>

namespace zenka {

struct RemoteList {
#define COMMAND(name, key, path) static constexpr std::string_view name = key;
#define UNNAMED(key, path)
#define PAID(type, path)
#include "game/remote/commands.inc"
#undef COMMAND
#undef UNNAMED
#undef PAID

    static const std::unordered_map<std::string_view, std::string_view> Z_REMOTE_LIST;   // key -> path
};

}   // namespace zenka
