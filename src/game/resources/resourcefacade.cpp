/*
 * Finds resources by name in the map and passes their records to the pool, to read what they hold
 * or to load them. Scrambled texts are made plain on their way out, while the pool keeps them as
 * they came. Failures of the pool and of asset lists meet in one ErrorRelay, which hands them to a
 * single hook.
 */
#include "game/resources/resourcefacade.h"

#include "game/resources/resourceconfigloadhelper.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/text/utf8.h"

namespace zenka {

namespace {

// Texts that begin with a marker are scrambled: each 16-bit unit is higher than its own by an offset that grows.
std::string plainText(const std::string& text) {
    if (!hasSetting("scrambleMarker")) return text;
    const std::string marker = setting("scrambleMarker").asText();
    if (marker.empty() || !text.starts_with(marker)) return text;

    const unsigned start = setting("scrambleStart").asUnsigned(), step = setting("scrambleStep").asUnsigned();
    // At least 1, as a modulus of 0 would divide by zero; with 1, each offset is 0.
    const unsigned modulus = std::max(1u, setting("scrambleModulus").asUnsigned());
    std::u16string units = toUnits(std::string_view(text).substr(marker.size()));
    // Units are counted from behind the marker. With a start of 3, a step of 2 and a modulus of 5,
    // the first three are lowered by 3, 0 and 2.
    for (unsigned i = 0; char16_t& unit : units) unit = static_cast<char16_t>(unit - (start + i++ * step) % modulus);
    return textOf(units);
}

class ErrorRelay : public Object {
public:
    Callback<const ResourceErrorEvent&> hook;
    void listenToPool() { listen(ResourceFacade::pool(), ResourceErrorEvent::LOAD_ERROR, &ErrorRelay::relay); }
    auto listFailed() { return bind(&ErrorRelay::onListFailed); }

private:
    void relay(const ResourceErrorEvent& event) { hook(event); }
    // A list has no record of its own, so one is made with an empty name and the address, to fit
    // the event that the pool's failures use.
    void onListFailed(const std::string& url, const std::string& why) {
        hook(ResourceErrorEvent{make<ResourceVO>("", ResourceType::TXT, url), why});
    }
};

}   // namespace

void ResourceFacade::ERROR_HANDLE(const Callback<const ResourceErrorEvent&>& hook) {
    auto* const relay = program()->only<ErrorRelay>();
    // A hook that is already set means that the relay listens to the pool; a later call then only
    // replaces the hook.
    if (relay->hook == Bound()) relay->listenToPool();
    relay->hook = hook;
}

void ResourceFacade::loadConfig(const std::string& url, const Callback<>& done) {
    ResourceConfigLoadHelper::load(url, done, program()->only<ErrorRelay>()->listFailed());
}

ResourceData ResourceFacade::getData(std::string_view name) {
    const ResourceVO* const record = map()->getResourceVO(name);
    ResourceData data = pool()->getData(record);
    // The record is null for an unknown name, so its type may be read only after data has proved
    // to hold something.
    if (data && record->type == ResourceType::TXT)
        if (std::string plain = plainText(data.text()); plain != data.text())
            data.bytes = std::make_shared<const std::string>(std::move(plain));
    return data;
}

// The archive goes first: "units" is looked up there as "units.cvs" unless another extension is
// given. If the archive is not loaded, or the entry is missing or empty, the resource of that name
// serves instead. Only this second way passes through plainText.
std::string ResourceFacade::getZipData(const std::string& name, const std::string& extension) {
    if (const ResourceData archive = getData("configDataZip"); archive.zip)
        if (const auto text = archive.zip->read(name + "." + extension); text && !text->empty()) return *text;
    return getData(name).text();
}

Ref<Texture> ResourceFacade::getBitmapData(std::string_view name) {
    const ResourceVO* const record = map()->getResourceVO(name);
    // The type is checked first, since only the pool of pictures is asked here; other types give
    // null.
    return record && record->type == ResourceType::IMG ? pool()->imgsPool->getImg(record) : nullptr;
}

void ResourceLoadHelper::loadAll(const Callback<>& callback) {
    ResourceFacade::pool()->load(ResourceFacade::map()->getResourceVOList(), callback);
}

void ResourceLoadHelper::loadByName(std::string_view name, const Callback<>& callback) {
    ResourceFacade::pool()->load({ResourceFacade::map()->getResourceVO(name)}, callback);
}

void ResourceLoadHelper::loadByType(std::string_view type, const Callback<>& callback) {
    ResourceFacade::pool()->load(ResourceFacade::map()->getResourceVOListByType(type), callback);
}

void ResourceLoadHelper::loadByRelateObject(std::string_view group, const Callback<>& callback) {
    ResourceFacade::pool()->load(ResourceFacade::map()->getResourceVOListByRelateObject(group), callback);
}

ResourceVOList ResourceLoadHelper::loadByNameList(const std::vector<std::string>& names, const Callback<>& callback) {
    ResourceVOList records;
    // Unknown names are left out, so the returned list may be shorter than the names, and the
    // callback waits only for those found.
    for (const std::string& name : names)
        if (ResourceVO* record = ResourceFacade::map()->getResourceVO(name)) records.emplace_back(record);
    ResourceFacade::pool()->load(records, callback);
    return records;
}

void ResourceLoadHelper::loadByRelateObjectArr(const std::vector<std::string>& groups, const Callback<>& callback) {
    ResourceFacade::pool()->load(ResourceFacade::map()->getResourceVOListByRelateObjectArr(groups), callback);
}

void ResourceLoadHelper::unloadAll() { ResourceFacade::pool()->unload(ResourceFacade::map()->getResourceVOList()); }

bool isWebAddress(std::string_view src) { return src.starts_with("http://") || src.starts_with("https://"); }

std::string localPath(std::string_view src) {
    constexpr std::string_view FILE = "file://";
    return std::string(src.starts_with(FILE) ? src.substr(FILE.size()) : src);
}

}   // namespace zenka
