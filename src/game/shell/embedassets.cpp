#include "game/shell/embedassets.h"

#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/files/file.h"

namespace zenka {

namespace {

Ref<Atlas> read(const std::string& name) {
    const std::string file = localPath(ZenkaConfig::getInstance()->IMAGE_URL()) + "texture/" + name;
    auto picture = readFile(file + ".atf");
    const auto list = readFile(file + ".xml");
    if (!picture || !list) throw DataError("the resource folder lacks " + name);

    const auto pages = TextureFile(std::make_shared<const std::string>(std::move(*picture))).pages();
    return make<Atlas>(*list, [&](int number) { return pages.at(static_cast<std::size_t>(number)); });
}

}   // namespace

void EmbedAssets::open() {
    for (const char* name : {LOADING, DIALOGS})
        ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(name, read(name));
}

}   // namespace zenka
