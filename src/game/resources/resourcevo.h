// A resource: what the game knows of one file before it has been loaded. The asset lists name them all, and features add
// their own. Those of one relate group are loaded together: the art of a window, all that a battle needs.
#pragma once

#include "runtime/base/object.h"

#include <string>
#include <vector>

namespace zenka {

struct ResourceType {
    static constexpr const char* SWF = "swf";   // names of library clips
    static constexpr const char* TXT = "txt";
    static constexpr const char* IMG = "img";
    static constexpr const char* BIN = "bin";   // textures, among others
    static constexpr const char* PAG = "pag";   // one file that carries those of other resources
    static constexpr const char* ZIP = "zip";
    static constexpr const char* CSV = "csv";
    static constexpr const char* TYPE_LIST[] = {SWF, TXT, IMG, BIN, PAG, ZIP, CSV};   // packages use their places in it

    static bool canSupportType(std::string_view type);
    static int typeToId(std::string_view type);   // raises an error for any other text
    static std::string idToType(int id);          // empty if there is none
};

// How resources are loaded.
struct ResourceConfig {
    static inline unsigned RETRY_TIME = 3;   // tries after the first
    static inline bool USE_QUEUE = true;
    static inline unsigned MAX_CONNECTIONS = 3;   // loads at a time
};

class ResourceVO : public Object {
public:
    ResourceVO(std::string name, std::string type, std::string src)
        : name(std::move(name)), type(std::move(type)), src(std::move(src)) {}

    const std::string name, type;
    const std::string src;                 // a path or an address
    std::vector<std::string> relateList;   // its groups
    int weight = -1;                       // bytes, for as long as nobody knows better; 0 or less: no guess
    std::string inPackage;                 // comes with this package, and not from src
    double bytesLoaded = 0, bytesTotal = 0;

    std::string toString() const;   // players see it when a load fails
};

using ResourceVOList = std::vector<Ref<ResourceVO>>;

}   // namespace zenka
