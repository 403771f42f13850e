// The game from the root context on, with its own tables, and a game server that answers what the test has written.
#pragma once

#include "game/common/initevent.h"
#include "game/common/wiringhelper.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "game/shell/zenkacontext.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/apps.h"
#include "game/ui/screendriver.h"
#include "runtime/device/settings.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/server.h"

#include <chrono>
#include <filesystem>
#include <unistd.h>

namespace zenka {

class Shell : public UiScene {
protected:
    Shell() {
        std::filesystem::create_directories(folder);
        device->dataFolder = folder;
        readSettings(ASSETS "/");
        StaticInfoManager::close();
        addResource("language", *readFile(ASSETS "/texts/shell.xml"));
        addResource("sound", "<sounds/>");
        cache("base_ui_gpu", {{"RemoteLoadingMC", 100, 100, 4}, {"closeBtn", 60, 60, 4}});
        cache("choose_role_gpu", {{"Choose_Role_Main_BG", 1000, 640},   // a new player is asked who he is
                                  {"Role_Desc_BG0000", 330, 430},
                                  {"HeadIcon", 128, 128, 2},
                                  {"FemaleHeadIcon", 112, 112},
                                  {"MaleHeadIcon", 112, 112},
                                  {"Random_Name_Btn", 60, 60, 4},
                                  {"Enter_Game_Btn", 240, 76, 4}});
        cache("choose_role_female", {{"ChooseRoleFemale", 530, 450}, {"ChooseRoleMale", 530, 450}});

        ScreenDriver::getInstance()->init(game);
        AlertModule::getInstance()->initStage(root);
        SYS::apps = root->addChild(make<Apps>());
        SYS::SERVER_HEAD = web->url("/");
        ZenkaConfig::getInstance()->userId = "7";
        ZenkaConfig::getInstance()->loginSession = "";
        web->serve([this](const Server::Request& request) { return answer(request); });
    }
    void TearDown() override {
        web = nullptr;
        context->dispose();
        context = nullptr;
        SYS::apps = nullptr;
        ear = nullptr;
        StaticInfoManager::close();
        std::filesystem::remove_all(folder);
        UiScene::TearDown();
    }

    // Up to the login's reply, and what comes right behind it.
    void start(const std::string& loginReply) {
        reply("userlogin!userLogin", loginReply);
        context = make<ZenkaContext>(root);
        ear->hear(context->everywhere, InitEvent::INIT_LOGIN_OK, "in");
        ear->hear(context->everywhere, InitEvent::INIT_USER_LOGIN_LOST, "refused");
        ASSERT_TRUE(until([this] { return !ear->heard.empty(); }));
    }
    template <class Model> Model& model() { return *context->get<Model>(); }

    // To every call of this command from now on.
    void reply(const std::string& command, const std::string& json) {
        const std::lock_guard lock(mutex);
        replies[command] = json;
        if (command == "userlogin!userLogin") progress = readJson(json)["UserInfo"]["huntInfo"].asInt();
    }

    void turn() {
        answers->deliver(answers->awaited() ? 0.001 : 0);
        times->turn(1.0 / 60), loop->turn();
    }
    template <class Condition> [[nodiscard]] bool until(Condition reached) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);   // the machine may be busy
        while (!reached() && std::chrono::steady_clock::now() < end) turn();
        return reached();
    }

    const std::string folder = testing::TempDir() + "shell" + std::to_string(getpid()) + "/";
    std::unique_ptr<Server> web = std::make_unique<Server>();
    Ref<ZenkaContext> context;
    Ref<Ear> ear = make<Ear>();
    std::vector<std::string> calls;   // the commands, in their order

private:
    void addResource(const std::string& name, const std::string& text) {
        ASSERT_TRUE(replaceFile(folder + name, text));
        ResourceMap::getInstance()->addResourceVO(name, "txt", folder + name, {"texts"});
        ResourceLoadHelper::loadByName(name);
        ASSERT_TRUE(until([&] { return bool(ResourceFacade::getData(name)); }));
    }
    Server::Reply answer(const Server::Request& request) {   // on the server's thread
        const std::lock_guard lock(mutex);
        const std::string command = request.path.substr(1, request.path.find(".action") - 1);
        calls.push_back(command);
        if (const auto known = replies.find(command); known != replies.end()) return {known->second};
        // The progress is asked for right behind the login, and the two answers may be read in either order.
        if (command == "battle!enterHuntPlace") return {R"({"s": "0", "huntInfo": )" + std::to_string(progress) + "}"};
        return {R"({"s": "0"})"};
    }

    std::mutex mutex;
    std::map<std::string, std::string> replies;
    int progress = 0;   // of the player who signed in last
};

}   // namespace zenka
