#include "runtime/device/installedatlas.h"

#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/render/texture_file.h"

namespace zenka {

Ref<Atlas> installedAtlas(const std::string& name) {
    const std::string path = program()->installFolder + name;
    const auto list = readFile(path + ".xml");
    auto pictures = readFile(path + ".atf");
    if (!list || !pictures) return nullptr;
    const auto pages = TextureFile(std::make_shared<const std::string>(std::move(*pictures))).pages();
    return make<Atlas>(*list, [&](int page) { return pages.at(static_cast<std::size_t>(page)); });
}

}   // namespace zenka
