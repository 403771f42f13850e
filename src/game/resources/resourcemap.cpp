#include "game/resources/resourcemap.h"

#include "runtime/base/number.h"
#include "runtime/device/program.h"
#include "runtime/files/xml.h"

namespace zenka {

namespace {

std::vector<std::string> listOf(std::string_view text, char at) {
    std::vector<std::string> pieces;
    for (std::size_t end = 0; end != text.npos; text.remove_prefix(end + 1)) {
        end = text.find(at);
        pieces.emplace_back(text.substr(0, end));
        if (end == text.npos) break;
    }
    return pieces;
}

template <class Wanted> ResourceVOList select(const ResourceVOList& all, Wanted wanted) {
    ResourceVOList found;
    std::ranges::copy_if(all, std::back_inserter(found), wanted);
    return found;
}

bool isIn(const ResourceVO& record, std::string_view group) {
    return !group.empty() && std::ranges::find(record.relateList, group) != record.relateList.end();
}

}   // namespace

ResourceMap* ResourceMap::getInstance() { return program()->only<ResourceMap>(); }

ResourceVO* ResourceMap::addResourceVO(const std::string& name, const std::string& type, const std::string& src,
                                       std::vector<std::string> relateList, int weight, const std::string& inPackage) {
    if (!ResourceType::canSupportType(type)) throw std::runtime_error("此资源类型不被支持:" + type);

    ResourceVO* record = getResourceVO(name, type);
    if (!record) record = all_.emplace_back(make<ResourceVO>(name, type, src));
    record->relateList = std::move(relateList);
    record->weight = weight;
    record->inPackage = inPackage;
    return record;
}

ResourceVO* ResourceMap::addRow(const pugi::xml_node& row, const std::string& base) {
    const auto text = [&](const char* name) { return row.attribute(name).value(); };
    return addResourceVO(text("name"), text("type"), base + text("src"), listOf(text("relateList"), ','),
                         toInt(readNumber(text("weight"))), text("inPackage"));
}

void ResourceMap::addRelateList(ResourceVO* record, const std::vector<std::string>& groups) {
    record->relateList.insert(record->relateList.end(), groups.begin(), groups.end());
}

ResourceVO* ResourceMap::getResourceVO(std::string_view name, std::string_view type) const {
    const auto found = std::ranges::find_if(
        all_, [&](ResourceVO* one) { return one->name == name && (type.empty() || one->type == type); });
    return found == all_.end() ? nullptr : found->get();
}

ResourceVOList ResourceMap::getResourceVOListByType(std::string_view type) const {
    return select(all_, [&](ResourceVO* one) { return one->type == type; });
}

ResourceVOList ResourceMap::getResourceVOListByRelateObject(std::string_view group, std::string_view type) const {
    return select(all_, [&](ResourceVO* one) { return isIn(*one, group) && (type.empty() || one->type == type); });
}

ResourceVOList ResourceMap::getResourceVOListByRelateObjectArr(const std::vector<std::string>& groups) const {
    return select(all_, [&](ResourceVO* one) {
        return std::ranges::any_of(groups, [&](const std::string& group) { return isIn(*one, group); });
    });
}

}   // namespace zenka
