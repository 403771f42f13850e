#include "game/resources/resourcepackagehelper.h"

#include "runtime/base/value.h"
#include "runtime/files/zlib.h"

namespace zenka {

namespace {

std::string_view take(std::string_view& rest, std::size_t length) {
    if (rest.size() < length) throw DataError("a package ends too early");
    const std::string_view piece = rest.substr(0, length);
    rest.remove_prefix(length);
    return piece;
}

std::uint32_t takeNumber(std::string_view& rest, std::size_t length) {
    std::uint32_t number = 0;
    for (const char byte : take(rest, length)) number = number << 8 | static_cast<unsigned char>(byte);
    return number;
}

}   // namespace

std::vector<ResourcePackageVO> ResourcePackageHelper::readPackage(std::string& bytes) {
    bytes = unpack(bytes);
    std::string_view rest = bytes;
    std::vector<ResourcePackageVO> entries;
    for (int left = static_cast<int>(takeNumber(rest, 4)); left > 0; --left) {
        const std::string_view name = take(rest, takeNumber(rest, 2));
        const int type = static_cast<int>(takeNumber(rest, 4));
        const std::string_view content = take(rest, takeNumber(rest, 4));
        entries.push_back({std::string(name), type, std::make_shared<const std::string>(content)});
    }
    return entries;
}

}   // namespace zenka
