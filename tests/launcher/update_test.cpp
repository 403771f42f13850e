#include "tests/launcher/installation.h"

#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace zenka::launcher {
namespace {

TEST_F(Installation, TheFirstStartUnpacksAndUpdatesAndTheSecondGoesStraightThrough) {
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), "sharp");
    EXPECT_EQ(resource("verstions.xml"), versions("1", "2"));

    write("data/resource/sword.txt", "mine");
    restart();
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), "mine") << "it was unpacked again";
    EXPECT_EQ(server.ranges("/up/resource/1_2.zip").size(), 1u);
}

TEST_F(Installation, ABrokenOrMissingArchiveIsAskedAboutAndFetchedAnew) {
    server.serve("/up/resource/1_2.zip", "no archive");
    ASSERT_TRUE(waitFor([&] { return find(player->loop->overlay, "重试") != nullptr; }));
    EXPECT_EQ(resource("sword.txt"), "rusty");

    server.serve("/up/resource/1_2.zip", archive({{"../sword.txt", "outside"}}));
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(waitFor([&] { return find(player->loop->overlay, "重试") != nullptr; }));
    EXPECT_FALSE(std::filesystem::exists(folder + "data/sword.txt"));

    server.serve("/up/resource/1_2.zip", archive({{"sword.txt", "sharp"}}));
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), "sharp");
}

TEST_F(Installation, AShellWithAnotherDigestIsRemovedAndNotInstalled) {
    server.serve("/up/verstions.xml", versions("1", "1", "22"));
    server.serve("/up/shell/kv.apk", "somebody else's program");
    restart();
    ASSERT_TRUE(waitFor([&] { return find(player->loop->overlay, "取消") != nullptr; }));
    EXPECT_FALSE(std::filesystem::exists(folder + "data/downloads/ShellApk.apk"));
    ASSERT_TRUE(press("取消"));
    EXPECT_TRUE(player->ended);
}

TEST_F(Installation, AServerThatIsNotThereLeavesTheWayBack) {
    stop();
    const std::string address = server.url("/nothing");
    restart();
    updater->start(address);
    ASSERT_TRUE(press("重试"));
    EXPECT_FALSE(player->ended);
}

TEST(Versions, TellWhatIsToBeFetched) {
    const auto platform = readXml("<root><id>2</id><platform id=\"1\" name=\"x\"/><platform id=\"2\" name=\"kv\"/></root>");
    const std::string none, list1 = versions("1", "1"), list2 = versions("1", "2"), half = versions("1", "2.5");
    const struct {
        std::string local, server, resources, whole, shell;
    } cases[] = {
        {list1, list2, "/resource/1_2.zip", "", ""},
        {half, versions("1", "3"), "/resource/2.5_3.zip", "", ""},
        {list2, list2, "", "", ""},
        {list2, versions("1", "2", "22"), "", "", "/shell/kv.apk"},
        {none, versions("1", "2", "22"), "", "/whlePackage/kvWholePackage.apk", ""},
        {"<root><maxVerstion>soon</maxVerstion></root>", list2, "", "/whlePackage/kvWholePackage.apk", ""},
    };
    ServerConfigVO decided;   // the same one each time: what was decided before must not stay
    for (const auto& [local, server, resources, whole, shell] : cases) {
        decided.versionContrast(local.empty() ? pugi::xml_document() : readXml(local), platform, readXml(server));
        EXPECT_EQ(decided.resUpdatePath, resources) << local;
        EXPECT_EQ(decided.wholePackagePath, whole) << local;
        EXPECT_EQ(decided.shellUpdatePath, shell) << local;
    }
}

// Killed at many moments of the copy, the download and the unpacking, the next start ends with whole resources.
TEST_F(Installation, WhateverMomentItIsKilledAtTheNextStartMakesItWhole) {
    std::vector<ArchiveEntry> old, fresh;
    for (int i = 0; i < 40; ++i) {
        old.push_back({"file" + std::to_string(i), std::string(40'000, 'o')});
        fresh.push_back({"file" + std::to_string(i), std::string(40'000, 'n')});
    }
    old.insert(old.begin(), {"verstions.xml", versions("1", "1")});
    fresh.insert(fresh.begin(), {"verstions.xml", versions("1", "2")});
    write("install/resource.zip", archive(old));
    server.serve("/up/resource/1_2.zip", archive(fresh));
    write("install/settings.json", R"({"cpid": 1, "gameid": 1, "updateServer": ")" + server.url("/up") + "\"}");
    stop();

    for (int moment = 0; moment < 6; ++moment) {
        std::filesystem::remove_all(folder + "data");
        std::filesystem::create_directories(folder + "data");
        const pid_t child = fork();
        if (child == 0) {
            setenv("SDL_VIDEODRIVER", "offscreen", 1), setenv("SDL_AUDIODRIVER", "dummy", 1);
            const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "launcher";
            execl(program.c_str(), "launcher", (folder + "install").c_str(), (folder + "data").c_str(), nullptr);
            _exit(1);
        }
        for (int i = 0; i < 2000 && !std::filesystem::exists(folder + "data/resource"); ++i) usleep(5000);
        usleep(static_cast<useconds_t>(moment * 25'000));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        restart();
        ASSERT_TRUE(completes()) << moment;
        for (int i = 0; i < 40; ++i) ASSERT_EQ(resource("file" + std::to_string(i)), std::string(40'000, 'n')) << moment;
        stop();
    }
}

} // namespace
} // namespace zenka::launcher
