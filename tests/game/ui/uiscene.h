// The game's stages with a root that is scaled to them, and base atlases whose pictures are their sizes alone.
#pragma once

#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/render/picture_file.h"
#include "tests/support/gamefonts.h"
#include "tests/support/player.h"

#include <filesystem>

namespace zenka {

class UiScene : public Player {
protected:
    UiScene() {
        game->addChild(root);
        root->initScale();
        Core::setStage(root);
        SYS::OSTAGE = overlay;
        cache("base_ui2_gpu", {{"popWindowAlphaMaskImage", 46, 46},
                               {"fullscreenRedBackImage", 107, 107},
                               {"fullscreenBorderImage", 181, 277},
                               {"bgIn", 462, 129},
                               {"line", 400, 5},
                               {"btnOk", 150, 60, 4},
                               {"btnCancel", 150, 60, 4},
                               {"returnButton", 68, 68, 4},
                               {"BagItemBackMovie", 84, 86, 3},
                               {"jinbiListBackImage", 78, 56},
                               {"jinbiIconImage", 44, 44},
                               {"yuanbaoIconImage", 46, 44},
                               {"tiliIconImage", 44, 44},
                               {"addButton", 50, 50, 4},
                               {"bigXueChu", 130, 60, 4}});
        cache("base_ui3_gpu", {{"alertBg", 490, 334}, {"floatBg", 620, 50}, {"qianWangHuoQuBtn", 160, 60, 4}});
        cache("ui_guide_gpu", {{"ClickTips", 146, 150, 8}, {"HandSuperEffect", 210, 200, 8}});
    }
    void TearDown() override {
        SYS::STAGE = nullptr, SYS::OSTAGE = nullptr;
        root = nullptr, device = nullptr;
        Player::TearDown();
    }

    struct Region {
        std::string name;
        int width, height, frames = 0;
    };
    void cache(const std::string& atlas, const std::vector<Region>& regions) {
        std::string list;
        const auto add = [&](const std::string& name, const Region& one) {
            list += "<SubTexture name='" + name + "' x='0' y='0' width='" + std::to_string(one.width) + "' height='" +
                    std::to_string(one.height) + "'/>";
        };
        for (const Region& one : regions) {
            if (one.frames == 0) add(one.name, one);
            for (int frame = 0; frame < one.frames; ++frame) add(one.name + "000" + std::to_string(frame), one);
        }
        const auto page = make<Page>(1024, 1024);
        ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(
            atlas, make<Atlas>("<TextureAtlas>" + list + "</TextureAtlas>", [&](int) { return page; }));
    }
    // The game's own pictures, as the build has drawn them; or only their names and sizes, which takes no time.
    enum Pictures { DRAWN, SIZES };
    void cacheDrawn(std::initializer_list<const char*> atlases, Pictures pictures = DRAWN) {
        for (const char* name : atlases) {
            std::string file = std::string(PICTURES) + "atlas/" + name;
            if (!std::filesystem::exists(file + ".xml")) file = std::string(PICTURES) + "battle/interface/" + name;
            const auto list = readFile(file + ".xml");
            if (!list) throw std::runtime_error(file + ".xml has not been drawn");
            const auto plain = make<Page>(1024, 1024);
            ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(
                name, make<Atlas>(*list, [&](int number) {
                    return pictures == SIZES
                               ? plain
                               : pageFrom(file + (number ? "_" + std::to_string(number + 1) : "") + ".png");
                }));
        }
    }
    // What has this name in a window, however deep it lies; none if there is nothing.
    static Display* find(const Display* window, std::string_view name) {
        if (Display* const own = window->child(name)) return own;
        for (const auto& child : window->children())
            if (Display* const inner = find(child, name)) return inner;
        return nullptr;
    }
    // Taps the middle of a control, wherever it is.
    void tap(const Display* control) {
        const Rect where = control->bounds(nullptr);
        Player::tap({where.x + where.width / 2, where.y + where.height / 2});
    }
    using Player::tap;

    Ref<Program> device = make<Program>(loop, Program::SILENT);
    Ref<ZenkaStage> root = make<ZenkaStage>();
};

}   // namespace zenka
