// The start behind the loading screen, from "config.xml" to the player in the game.
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/stringutil.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/shell/embedassets.h"
#include "game/shell/gpuzenkaview.h"
#include "game/shell/zenkaloadingview.h"
#include "game/tables/steps.h"
#include "game/ui/alertmodule.h"
#include "runtime/device/settings.h"
#include "runtime/render/picture_file.h"
#include "tests/game/resources/shelf.h"
#include "tests/support/gamefonts.h"
#include "tests/support/server.h"

namespace zenka {
namespace {

class Start : public Shelf {
protected:
    Start() {
        readSettings(ASSETS "/");
        StaticInfoManager::close();
        config->resourcePath = folder;
        config->userId = "7";
        config->norvik_serverId = "";
        SYS::OSTAGE = loop->overlay;
        SYS::SERVER_HEAD = web->url("/");
        web->serve([this](const Server::Request& request) {
            if (request.path.starts_with("/files/"))
                return Server::Reply{readFile(folder + request.path.substr(7)).value_or("")};
            return Server::Reply{R"({"s": "0", "UserInfo": {"userId": 9, "vipName": "VIP", "expLevel": 1}})"};
        });
        write("assets/config.xml", *readFile(ASSETS "/config.xml"));
        write("assets/language.xml", *readFile(ASSETS "/texts/shell.xml"));
        write("assets/sound.xml", "<sounds/>");
        write("assets/asset_atf.xml", list(BASE + row("packed{server_id}")));
        std::string tables;
        for (const TableStep& step : tableSteps()) {
            tables += row(step.localText, "txt", "basecvs");
            write("image/" + std::string(step.localText),
                  StringUtil::replace(*readFile(ASSETS "/tables/" + std::string(step.table) + ".csv"), "\n", "\r\n"));
        }
        write("assets/asset.xml", list(tables + BASE));
        write("image/packed", "there");

        const std::vector<std::string> pictures = {"loadingBackImage",   "HeroIcon0001.png", "HeroIcon0002.png",
                                                   "HeroIcon0003.png",   "HeroIcon0004.png", "HeroIcon0005.png",
                                                   "GameLogo.png",       "ProgressBarBG",    "ProgressBarMC0000",
                                                   "ProgressBarFrantMC", "LightEffectMC0000"};
        addAtlas(EmbedAssets::LOADING, pictures);
        addAtlas("base_ui_gpu", {"RemoteLoadingMC0000"});
        addAtlas("choose_role_gpu", {"Choose_Role_Main_BG", "Role_Desc_BG0000", "HeadIcon0000", "FemaleHeadIcon",
                                     "MaleHeadIcon", "Random_Name_Btn0000", "Enter_Game_Btn0000"});
        addAtlas("choose_role_female", {"ChooseRoleFemale0000", "ChooseRoleMale0000"});
        addAtlas("base_ui2_gpu", {"fullscreenBorderImage"});
        for (const std::string& name : ATLASES) {
            std::filesystem::rename(folder + "image/texture/" + name + ".atf", folder + "image/" + name + "_p");
            std::filesystem::rename(folder + "image/texture/" + name + ".xml", folder + "image/" + name + "_x");
        }
        addAtlas("exit_dialog", {"alertBg", "btnOk0000", "popWindowAlphaMaskImage"});
    }
    void TearDown() override {
        web = nullptr;
        loop->game->dispose();
        StaticInfoManager::close();
        config->isInLocal = false;
        config->resourcePath = config->loginSession = "";
        SYS::STAGE = nullptr, SYS::OSTAGE = nullptr;
        Shelf::TearDown();
    }

    static std::string row(const std::string& name, const std::string& type = "txt",
                           const std::string& group = "base_1") {
        return "<resource name='" + name + "' src='" + name + "' type='" + type + "' inImageUrl='true' relateList='" +
               group + "'/>";
    }
    // A new player is asked who he is.
    const std::vector<std::string> ATLASES{"base_ui_gpu", "base_ui2_gpu", "choose_role_gpu", "choose_role_female"};
    std::string base() const {
        std::string rows;
        for (const std::string& name : ATLASES) rows += row(name + "_p", "bin") + row(name + "_x");
        return rows;
    }
    const std::string BASE = base();
    static std::string list(const std::string& rows) { return "<assets><resources>" + rows + "</resources></assets>"; }
    void addAtlas(const std::string& name, const std::vector<std::string>& pictures) {
        std::string regions;
        for (const std::string& one : pictures)
            regions += "<SubTexture name='" + one + "' x='0' y='0' width='8' height='8'/>";
        write("image/texture/" + name + ".xml", "<TextureAtlas>" + regions + "</TextureAtlas>");
        writePicture(folder + "image/texture/" + name + ".atf", {8, 8, std::vector<std::uint8_t>(256, 255)});
    }
    void start(const std::string& from) {
        EmbedAssets::open();
        config->resourcePath = from;
        view = loop->game->addChild(make<GpuZenkaView>());
        view->inits();
    }
    ZenkaLoadingView* loading() const {
        const auto& all = SYS::STAGE->children();
        return all.empty() ? nullptr : dynamic_cast<ZenkaLoadingView*>(all.front().get());
    }

    ZenkaConfig* const config = ZenkaConfig::getInstance();
    std::unique_ptr<Server> web = std::make_unique<Server>();
    GpuZenkaView* view = nullptr;
};

class StartInEachMode : public Start, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(, StartInEachMode, testing::Bool());

TEST_P(StartInEachMode, TheLoadingScreenTellsHowFarItIsAndGoesWhenThePlayerIsIn) {
    const bool local = config->isInLocal = GetParam();
    times->slow = true;
    start(web->url("/files/"));   // so that no file is there at once
    ASSERT_TRUE(loading());
    std::string told;
    ASSERT_TRUE(until([&] {
        turn(Clock::STEP);
        if (const std::string text = loading()->txt->text() + "\n"; !told.ends_with(text)) told += text;
        return SYS::apps != nullptr;
    }));
    EXPECT_NE(told.find("正在加载游戏配置(1/4)"), told.npos) << told;
    EXPECT_EQ(told.find("(2/4)") != told.npos, local) << told;
    EXPECT_NE(told.find("(3/4)"), told.npos) << told;
    EXPECT_EQ(ResourceFacade::getData("packed").text(), local ? "" : "there");

    EXPECT_TRUE(until([&] { return !loading(); }));
    EXPECT_FALSE(ZenkaTextureManager::getInstance()->isExistMcCachedTexture(EmbedAssets::LOADING));
    EXPECT_EQ(config->userId, "9");
}

TEST_F(Start, AMissingFileIsNamedOnceAndTheStartStays) {
    for (const char* name : {"packed", "base_ui_gpu_p"}) std::filesystem::remove(folder + "image/" + name);
    start(folder);
    const auto alerts = [] {
        return std::ranges::count_if(SYS::STAGE->children(),
                                     [](Display* one) { return dynamic_cast<AlertPanel*>(one) != nullptr; });
    };
    ASSERT_TRUE(until([&] { return alerts() > 0; }));
    settle();
    EXPECT_EQ(alerts(), 1);
    EXPECT_TRUE(loading());
    EXPECT_FALSE(SYS::apps);
}

}   // namespace
}   // namespace zenka
