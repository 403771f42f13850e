#include "game/resources/zenkaresourceconfigloadhelper.h"

#include "game/common/zenkaconfig.h"
#include "game/resources/resourcemap.h"
#include "game/resources/stringutil.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

class GameConfig : public ListLoader {
    void prepare(std::string& text) override {
        text = StringUtil::replace(text, "{server_id}", ZenkaConfig::getInstance()->norvik_serverId);
    }
    void use(const pugi::xml_node& root) override {
        ZenkaConfig* const config = ZenkaConfig::getInstance();
        config->chenmiURL = root.child_value("chenmiURL");
        config->norvikPayURL = root.child_value("norvikPayURL");
        config->norvikActiveCodeURL = root.child_value("norvikActiveCodeURL");
        ZenkaResourceConfigLoadHelper::parseConfigAsset(root);
    }
};

GameConfig* gameConfig() { return program()->only<GameConfig>(); }

}   // namespace

void ZenkaResourceConfigLoadHelper::load(const std::string& url, const Callback<>& done, const ListFailed& failed) {
    gameConfig()->load(url, done, failed);
}

pugi::xml_document ZenkaResourceConfigLoadHelper::config() {
    pugi::xml_document copy;
    copy.reset(gameConfig()->document());
    return copy;
}

void ZenkaResourceConfigLoadHelper::parseConfigAsset(const pugi::xml_node& list) {
    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    for (const pugi::xml_node row : list.child("resources").children("resource")) {
        const bool isImage = std::string_view(row.attribute("inImageUrl").value()) == "true";
        ResourceMap::getInstance()->addRow(row, isImage ? config->IMAGE_URL() : config->CONFIG_URL());
    }
}

}   // namespace zenka
