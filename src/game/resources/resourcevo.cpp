#include "game/resources/resourcevo.h"

namespace zenka {

bool ResourceType::canSupportType(std::string_view type) {
    return std::ranges::find(TYPE_LIST, type) != std::end(TYPE_LIST);
}

int ResourceType::typeToId(std::string_view type) {
    if (!canSupportType(type)) throw std::runtime_error("没有这个类型");
    return static_cast<int>(std::ranges::find(TYPE_LIST, type) - std::begin(TYPE_LIST));
}

std::string ResourceType::idToType(int id) {
    return id >= 0 && id < static_cast<int>(std::size(TYPE_LIST)) ? TYPE_LIST[id] : "";
}

std::string ResourceVO::toString() const {
    return "([ResourceVO]name:" + name + " type:" + type + " src:" + src + " weight:" + std::to_string(weight) +
           " inPackage:" + inPackage + ")";
}

}   // namespace zenka
