// Packages: one file with the contents of several resources. It is a zlib stream; in it stand the number of entries, and
// for each the name of its resource, the id of its type, its length and its content. Numbers begin with their highest byte.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace zenka {

struct ResourcePackageVO {
    std::string name;
    int type;   // nobody reads it: the resource itself knows
    std::shared_ptr<const std::string> data;
};

struct ResourcePackageHelper {
    // Unpacks the bytes in place. All entries, or a DataError.
    static std::vector<ResourcePackageVO> readPackage(std::string& bytes);
};

}   // namespace zenka
