// Everything that the asset lists name is fetched and decoded as the game does it, compressed and loose; so is every sound.
//     assetwalk build/play        says what is broken, and fails
#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/zenkaresourceconfigloadhelper.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/files/xml.h"
#include "runtime/sound/sounds.h"

#include <cstdio>
#include <filesystem>
#include <SDL_hints.h>
#include <set>

using namespace zenka;
namespace fs = std::filesystem;

namespace {

constexpr std::size_t AT_ONCE = 40;   // records; what is unpacked takes room

class Walk : public Object {
public:
    explicit Walk(MainLoop* loop) : loop_(loop) {
        listen(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, &Walk::onError);
        setTrace([this](const std::string& line) { problem(line); });   // what cannot be heard is only told there
    }

    void walk(const std::string& folder, bool local) {
        ZenkaConfig::getInstance()->resourcePath = folder;
        ZenkaResourceConfigLoadHelper::load(folder + "assets/config.xml", {}, bind(&Walk::onNoConfig));
        settle();
        load(ResourceFacade::map()->getResourceVOListByRelateObject("config"));
        const pugi::xml_document list = readXml(ResourceFacade::getData(local ? "asset" : "asset_atf").text());
        ZenkaResourceConfigLoadHelper::parseConfigAsset(list.document_element());

        const ResourceVOList all = ResourceFacade::map()->getResourceVOList();
        for (std::size_t i = 0; i < all.size(); i += AT_ONCE) {
            const ResourceVOList some(all.begin() + static_cast<std::ptrdiff_t>(i),
                                      all.begin() + static_cast<std::ptrdiff_t>(std::min(i + AT_ONCE, all.size())));
            load(some);
            for (const ResourceVO* record : some) lookAt(*record);
            ZenkaTextureManager::close();
            ResourcePool::getInstance()->unload(some);
            freeReleased();
        }
        for (ResourceVO* record : all) ResourceFacade::map()->removeResourceByVO(record);
    }

    void hear(const std::string& folder) {
        const auto list = readXml(readFile(folder + "assets/sound.xml").value_or(""));
        std::vector<Ref<Sound>> sounds;
        for (const pugi::xml_node item : list.document_element().child("soundList").children("soundItem"))
            sounds.push_back(program()->sounds->load(folder + "image/" + item.attribute("soundUrl").value()));
        settle();
        count += static_cast<int>(sounds.size());
    }

    int count = 0, problems = 0;

private:
    void problem(const std::string& what) { std::printf("%s\n", what.c_str()), ++problems; }
    void onError(const ResourceErrorEvent& event) { problem(event.toString()); }
    void onNoConfig(const std::string& url, const std::string& why) { problem(url + ": " + why); }

    void settle() {
        do {
            loop_->answers->deliver(0.001);
            loop_->turn();
        } while (loop_->answers->awaited());
    }
    void load(const ResourceVOList& records) {
        ResourcePool::getInstance()->load(records);
        settle();
    }
    void lookAt(const ResourceVO& record) {
        ++count;
        if (!record.name.ends_with("_p")) return;
        const std::string atlas = record.name.substr(0, record.name.size() - 2);
        if (!ResourceFacade::getData(atlas + "_x")) ResourceLoadHelper::loadByName(atlas + "_x"), settle();
        try {
            const auto pictures = ZenkaTextureManager::getInstance()->getTexturesByName(atlas, "");
            if (pictures.empty()) problem(atlas + ": has no pictures");
            std::set<const Page*> pages;
            for (const Ref<Texture>& picture : pictures)
                for (const Texture::Part& part : picture->parts)
                    if (pages.insert(part.page).second) part.page->source()();
        } catch (const std::exception& error) {
            problem(atlas + ": " + error.what());
        }
    }

    MainLoop* const loop_;
};

// The resource folder as somebody has it who plays in local mode.
std::string together(const fs::path& build) {
    const fs::path folder = build / "together";
    fs::remove_all(folder);   // whoever was interrupted has left it
    for (const char* part : {"resources", "loose"})
        for (const auto& file : fs::recursive_directory_iterator(build / part)) {
            if (!file.is_regular_file()) continue;
            const fs::path place = folder / fs::relative(file.path(), build / part);
            fs::create_directories(place.parent_path());
            fs::remove(place);         // the loose one wins
            std::error_code noLinks;   // as on a stick
            fs::create_symlink(file.path(), place, noLinks);
            if (noLinks) fs::copy_file(file.path(), place);
        }
    return folder.string() + "/";
}

}   // namespace

int main(int count, char** words) try {
    if (count != 2) return std::fputs("usage: assetwalk BUILD\n", stderr), 2;
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");   // Ctrl+C ends it
    const fs::path build = fs::canonical(words[1]);
    const auto loop = make<MainLoop>();
    const auto device = make<Program>(loop, Program::SILENT);

    const auto walk = make<Walk>(loop.get());
    const double began = loop->times->steady();
    walk->walk((build / "resources/").string(), false);
    const std::string loose = together(build);
    walk->walk(loose, true);
    fs::remove_all(loose);
    walk->hear((build / "resources/").string());
    std::printf("%d resources looked at in %.1f s, %d problems\n", walk->count, loop->times->steady() - began,
                walk->problems);
    return walk->problems > 0;
} catch (const std::exception& error) {
    std::printf("%s\n", error.what());
    return 1;
}
