// The launcher's whole way, from the program's start to the game package.
#include "launcher/main.h"
#include "runtime/device/activity.h"
#include "runtime/device/desktopchannel.h"
#include "runtime/device/settings.h"
#include "runtime/render/picture_file.h"
#include "runtimebuild.h"
#include "tests/launcher/installation.h"
#include "tests/support/screen.h"

#include <cstdio>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <set>

namespace zenka::launcher {
namespace {

// Whoever makes the game's packages.
class Maker {
public:
    std::string sign(const std::string& bytes) const {
        std::string signature(64, '\0');
        std::size_t size = signature.size();
        EVP_MD_CTX* const context = EVP_MD_CTX_new();
        EVP_DigestSignInit(context, nullptr, nullptr, nullptr, key_);
        EVP_DigestSign(context, reinterpret_cast<unsigned char*>(signature.data()), &size,
                       reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
        EVP_MD_CTX_free(context);
        return signature;
    }
    std::string publicKey() const {
        BIO* const text = BIO_new(BIO_s_mem());
        PEM_write_bio_PUBKEY(text, key_);
        std::string pem(BIO_pending(text), '\0');
        BIO_read(text, pem.data(), static_cast<int>(pem.size()));
        BIO_free(text);
        return pem;
    }
    ~Maker() { EVP_PKEY_free(key_); }

private:
    EVP_PKEY* const key_ = EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519");
};

class Start : public Installation {
protected:
    Start() {
        forget();
        write(
            "install/platformConfig.xml",
            "<root><id>2</id><platform id=\"2\" name=\"kv\"/><loginServer_kv>http://accounts/</loginServer_kv></root>");
        write("install/package.pem", maker.publicKey());
        write("install/settings.json", R"({"cpid": 1, "gameid": 1, "updateServer": ")" + server.url("/up") + "\"}");
        server.serve("/up/verstions.xml", versions("1", "1"));
        ship(package("shipped"));
    }

    static std::string package(const std::string& name) {
        return *readFile(std::filesystem::read_symlink("/proc/self/exe").parent_path() /
                         ("libpackage-" + name + ".so"));
    }
    std::vector<ArchiveEntry> entries(const std::string& version, const std::string& package,
                                      const std::string& signature) {
        return {{"verstions.xml", versions("1", version)}, {"Brellcove.so", package}, {"Brellcove.so.sig", signature}};
    }
    void ship(const std::string& package) {
        write("install/resource.zip", archive(entries("1", package, maker.sign(package))));
    }
    void update(const std::string& package, const std::string& signature) {
        server.serve("/up/verstions.xml", versions("1", "2"));
        server.serve("/up/resource/1_2.zip", archive(entries("2", package, signature)));
    }
    void update(const std::string& package) { update(package, maker.sign(package)); }

    void launch() {
        switchOn();
        readSettings(player->installFolder);
        player->channel = make<DesktopChannel>();
        root = player->loop->overlay->addChild(make<Main>());
    }
    // The game that runs in the end, and what it was handed.
    std::string game() {
        if (!waitFor([&] { return root->game() != nullptr; })) return "none";
        return dynamic_cast<Display*>(root->game())->name;
    }
    std::string handed(const std::string& name) const {
        return name + " for kv in file://" + folder + "data/resource/";
    }

    void picture(const std::string& name) {
        Screen screen;
        glyphPages().nextFrame();
        std::filesystem::create_directories(JOURNEYS);
        const ScreenSize size;
        writePicture(JOURNEYS "Start_" + name + ".png",
                     screen.renderer->read({&player->loop->overlay->shown()}, size.width, size.height));
    }

    const Maker maker;
    Main* root = nullptr;
};

}   // namespace

TEST_F(Start, AnUpdateBringsANewGameAndTheNextStartGoesStraightToIt) {
    launch();
    EXPECT_EQ(game(), handed("shipped"));
    EXPECT_EQ(PlatformRun::loginURL, "http://accounts/");
    EXPECT_EQ(find(root, "ProloadView"), nullptr);

    forget();
    update(package("updated"));
    for (int start = 1; start <= 2; ++start) {
        launch();
        EXPECT_EQ(game(), handed("updated"));
        std::string steps;
        for (const auto& [step, when] : root->steps()) steps += step + " ";
        EXPECT_EQ(steps, "configuration channel resources package ");
    }
    EXPECT_EQ(server.ranges("/up/resource/1_2.zip").size(), 1u);
}

TEST_F(Start, AWindowThatWasPutAwayWhileItLoadedIsAwayForTheGameToo) {
    launch();
    ear = make<Ear>();
    ear->hear(player->loop, Activity::DEACTIVATE, "away");
    player->loop->away = true;
    game();
    EXPECT_EQ(ear->heard, "away");
}

TEST_F(Start, APackageThatIsNotTheMakersIsNeverRunAndMayBeInstalledAgain) {
    const std::string good = package("updated"), stranger = package("stranger");   // this one would end the program
    const struct {
        std::string package, signature, dialog;
    } cases[] = {{stranger, Maker().sign(stranger), "没有通过校验"},
                 {stranger, maker.sign(good), "没有通过校验"},
                 {stranger, "", "没有通过校验"},
                 {"no program " + std::string(RUNTIME_BUILD), maker.sign("no program " + std::string(RUNTIME_BUILD)),
                  "游戏程序损坏"}};
    for (const auto& [package, signature, dialog] : cases) {
        forget();
        update(package, signature);
        launch();
        ASSERT_TRUE(says(dialog));
        update(good);
        ASSERT_TRUE(press("重试"));
        EXPECT_EQ(game(), handed("updated"));
    }
    std::filesystem::remove(folder + "data/resource/Brellcove.so");
    launch();
    ASSERT_TRUE(says("游戏程序损坏"));
    ASSERT_TRUE(press("取消"));
    EXPECT_TRUE(player->ended);
}

// It was signed once, and has a fault that was mended since.
TEST_F(Start, AnOlderPackageDoesNotComeBackButForTheShippedOne) {
    const auto made = [&](const char* name, int when) {
        return package(name) + "\nmade " + std::to_string(when) + "\n";
    };
    ship(made("shipped", 100));
    update(made("updated", 300));
    launch();
    ASSERT_EQ(game(), handed("updated"));

    const auto bring = [&](const std::string& package) {
        server.serve("/up/verstions.xml", versions("1", "3"));
        for (const char* from : {"1", "2"})
            server.serve("/up/resource/" + std::string(from) + "_3.zip",
                         archive(entries("3", package, maker.sign(package))));
    };
    bring(made("stranger", 200));   // this one would end the program
    launch();
    ASSERT_TRUE(says("没有通过校验"));

    server.serve("/up/verstions.xml", versions("1", "1"));
    ASSERT_TRUE(press("重试"));
    EXPECT_EQ(game(), handed("shipped"));
    bring(made("updated", 300));
    launch();
    EXPECT_EQ(game(), handed("updated"));
}

TEST_F(Start, APackageForAnotherRuntimeIsNotLoadedAndAsksForTheNewProgram) {
    update(package("stranger"));
    launch();
    ASSERT_TRUE(says("游戏需要新的客户端"));
    ASSERT_TRUE(press("确定"));
    EXPECT_TRUE(player->ended);

    ship(package("shipped"));   // the new program, which brings its own resources
    server.serve("/up/verstions.xml", versions("1", "1"));
    launch();
    EXPECT_EQ(game(), handed("shipped"));
}

TEST_F(Start, ThePlayerSeesWhatIsGoingOnAndHowFarItIs) {
    for (const char* art : {"launcher.xml", "launcher.atf"})
        std::filesystem::copy_file(INSTALL + std::string(art), folder + "install/" + art);
    const std::string good = package("updated");
    auto files = entries("2", good, maker.sign(good));
    for (int i = 0; i < 80; ++i) files.push_back({"song" + std::to_string(i), std::string(1'000'000, 'x')});
    server.serve("/up/verstions.xml", versions("1", "2"));
    server.serve("/up/resource/1_2.zip", archive(files), {Fault::SLOW});
    server.slowness = 100;
    launch();
    for (const char* step :
         {"复制完这些，我就可以走上人生的巅峰啦！嘎嘎！", "奔跑是最好的解压方式！嘎嘎！", "正在下载资源包"})
        ASSERT_TRUE(says(step));
    picture("update");

    std::set<std::string> shares;   // of the unpacking, as they stand in the ring
    ASSERT_TRUE(waitFor([&] {
        const auto* view = dynamic_cast<ProloadView*>(find(root, "ProloadView"));
        if (view && view->text() == "正在解压资源ZIP")
            shares.insert(dynamic_cast<Label&>(*view->children().back()).text());
        return root->game() != nullptr;
    }));
    EXPECT_GT(shares.size(), 2u) << "the picture stood still";
    EXPECT_EQ(game(), handed("updated"));
}

TEST_F(Start, WithoutAPlayerTheProgramSaysHowLongEachStepTook) {
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "launcher";
    setenv("LAUNCHER", program.c_str(), 1), setenv("HERE", folder.c_str(), 1);   // the shell reads no names
    std::FILE* const said = popen("ASAN_OPTIONS=detect_leaks=0 SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy "
                                  "\"$LAUNCHER\" \"$HERE/install\" \"$HERE/data\" --headless \"$HERE/screen.png\"",
                                  "r");
    std::string all;   // but for the digits
    for (int letter; (letter = std::fgetc(said)) != EOF;)
        if (letter < '0' || letter > '9') all += static_cast<char>(letter);
    EXPECT_EQ(pclose(said), 0);
    EXPECT_EQ(
        all, "configuration after . s\nchannel after . s\nresources after . s\npackage after . s\nat rest after . s\n");
    EXPECT_TRUE(std::filesystem::exists(folder + "screen.png"));
}

}   // namespace zenka::launcher
