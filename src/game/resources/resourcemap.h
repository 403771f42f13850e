// All resources that the game knows of, in the order in which they were registered.
#pragma once

#include "game/resources/resourcevo.h"

namespace pugi {
class xml_node;
}

namespace zenka {

class ResourceMap : public Object {
public:
    static ResourceMap* getInstance();

    // One of the same name and type gets the new groups, weight and package, and keeps its place.
    ResourceVO* addResourceVO(const std::string& name, const std::string& type, const std::string& src,
                              std::vector<std::string> relateList = {}, int weight = -1,
                              const std::string& inPackage = "");
    // A row of an asset list; its src lies under this base.
    ResourceVO* addRow(const pugi::xml_node& row, const std::string& base);
    static void addRelateList(ResourceVO* record, const std::vector<std::string>& groups);

    // The one that was registered first, if there are several types of the name.
    ResourceVO* getResourceVO(std::string_view name, std::string_view type = "") const;
    const ResourceVOList& getResourceVOList() const { return all_; }
    ResourceVOList getResourceVOListByType(std::string_view type) const;
    ResourceVOList getResourceVOListByRelateObject(std::string_view group, std::string_view type = "") const;
    ResourceVOList getResourceVOListByRelateObjectArr(const std::vector<std::string>& groups) const;
    void removeResourceByVO(ResourceVO* record) { std::erase(all_, Ref(record)); }

private:
    ResourceVOList all_;
};

}   // namespace zenka
