#include "game/remote/remotelist.h"

namespace zenka {

#define COMMAND(name, key, path) {key, path},
#define UNNAMED(key, path) {key, path},
#define PAID(type, path) {"921210" #type, path},
const std::unordered_map<std::string_view, std::string_view> RemoteList::Z_REMOTE_LIST{
#include "game/remote/commands.inc"
};

}   // namespace zenka
