#include "tests/launcher/installation.h"

#include <csignal>
#include <poll.h>
#include <sys/inotify.h>
#include <sys/wait.h>
#include <unistd.h>

namespace zenka::launcher {
namespace {

// Starts the launcher and kills it once it has put so many files in place. False if it never does.
bool killLauncher(const std::string& install, const std::string& data, int changes) {
    const int watch = inotify_init1(IN_CLOEXEC);
    for (const std::string& watched : {data, data + "/resource"})
        inotify_add_watch(watch, watched.c_str(), IN_MOVED_TO);
    const pid_t child = startLauncher(install, data);
    constexpr int PATIENCE = 30'000;   // milliseconds without any change: it is through
    alignas(inotify_event) char events[4096];
    pollfd waiting{watch, POLLIN, 0};
    int seen = -1;   // the first is on its way when something has begun
    while (seen < changes && poll(&waiting, 1, PATIENCE) > 0)
        for (ssize_t size = read(watch, events, sizeof events), at = 0; at < size;
             at += static_cast<ssize_t>(sizeof(inotify_event) + reinterpret_cast<inotify_event*>(events + at)->len))
            ++seen;
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(watch);
    return seen >= changes;
}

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

// Once the reason has gone, "重试" leads to whole resources.
TEST_F(Installation, WhateverIsWrongWithAnUpdateIsToldAndTheNextTryCounts) {
    const std::string good = archive({{"sword.txt", "sharp"}, {"verstions.xml", versions("1", "2")}});
    const std::string large = randomBytes(200'000, 7), plain(200'000, 'x');
    const auto none = RLIM_INFINITY;
    const struct {
        const char *what, *dialog;
        std::string archive;
        rlim_t disk;
    } cases[] = {{"cut off", "解压资源ZIP文件出错", good.substr(0, good.size() / 2), none},
                 {"an entry outside", "解压资源ZIP文件出错",
                  archive({{"sword.txt", "bent"}, {"../sword.txt", "outside"}}), none},
                 {"no room for the archive", "资源无法保存", archive({{"sword.txt", large}}), 50'000},
                 {"no room for its files", "资源无法保存", archive({{"sword.txt", plain}}), 50'000}};
    for (const auto& [what, dialog, bad, disk] : cases) {
        SCOPED_TRACE(what);
        forget();
        server.serve("/up/resource/1_2.zip", bad);
        {
            const FullDisk full(disk);
            restart();
            ASSERT_TRUE(says(dialog));
            EXPECT_EQ(resource("sword.txt"), "rusty") << "the old one is still whole";
            EXPECT_EQ(resource("verstions.xml"), versions("1", "1"));
            EXPECT_FALSE(std::filesystem::exists(folder + "data/sword.txt"));
        }
        server.serve("/up/resource/1_2.zip", good);
        ASSERT_TRUE(press("重试"));
        ASSERT_TRUE(completes());
        EXPECT_EQ(resource("sword.txt"), "sharp");
    }
}

TEST_F(Installation, WhatAServerHasSentBeforeItStoppedIsNotFetchedAgain) {
    forget();
    using enum Fault;
    const std::string update = archive({{"sword.txt", randomBytes(100'000, 3)}});
    server.serve("/up/resource/1_2.zip", update, {HALF, CLOSES, CLOSES, CLOSES, CLOSES});
    restart();
    ASSERT_TRUE(says("下载资源包错误"));
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), randomBytes(100'000, 3));
    EXPECT_EQ(server.ranges("/up/resource/1_2.zip").back(), "bytes=" + std::to_string(update.size() / 2) + "-");
}

// Servers number the versions of each file by itself: half of one archive fits any other.
TEST_F(Installation, HalfOfAnOlderUpdateIsNotGoneOnWith) {
    forget();
    using enum Fault;
    server.serve("/up/resource/1_2.zip", archive({{"sword.txt", randomBytes(100'000, 3)}}),
                 {HALF, CLOSES, CLOSES, CLOSES, CLOSES});
    restart();
    ASSERT_TRUE(says("下载资源包错误"));
    server.serve("/up/verstions.xml", versions("1", "3"));
    server.serve("/up/resource/1_3.zip", archive({{"sword.txt", randomBytes(150'000, 4)}}));
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), randomBytes(150'000, 4));
}

TEST_F(Installation, WhoHasNoRoomForTheGameIsToldAndMayTryAgain) {
    const std::string sword(200'000, 'x');
    write("install/resource.zip", archive({{"verstions.xml", versions("1", "1")}, {"sword.txt", sword}}));
    for (const rlim_t disk : {100, 50'000}) {   // the archive doesn't fit, or what is in it
        forget();
        {
            const FullDisk full(disk);
            restart();
            ASSERT_TRUE(says("资源无法保存，请检查磁盘空间后重试"));
        }
        ASSERT_TRUE(press("重试"));
        ASSERT_TRUE(completes());
        EXPECT_EQ(resource("sword.txt"), "sharp");
    }
}

TEST_F(Installation, WhatWasShippedBrokenIsToldAndNobodyTriesAgain) {
    std::filesystem::remove(folder + "install/platformConfig.xml");
    forget();
    restart();
    ASSERT_TRUE(says("程序损坏！请到平台下载完整包"));
    ASSERT_TRUE(press("确定"));
    EXPECT_TRUE(player->ended);
}

// A full disk refuses a new folder, too. Here a file stands in its place.
TEST_F(Installation, WhoHasNoRoomForTheFolderOfTheDownloadsIsToldAndMayTryAgain) {
    ASSERT_TRUE(completes());
    std::filesystem::remove_all(folder + "data/downloads");
    write("data/downloads", "no folder");
    server.serve("/up/verstions.xml", versions("1", "3"));
    server.serve("/up/resource/2_3.zip", archive({{"sword.txt", "sharper"}, {"verstions.xml", versions("1", "3")}}));
    restart();
    ASSERT_TRUE(says("资源无法保存"));
    std::filesystem::remove(folder + "data/downloads");
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), "sharper");
}

// The installed resources are newer than those that the program was shipped with.
TEST_F(Installation, WhoIsInterruptedWhileTheOldResourcesAreUnpackedAgainIsNotLeftWithBoth) {
    ASSERT_TRUE(completes());
    server.serve("/up/verstions.xml", versions("1", "2"), {Fault::CLOSES});
    restart();
    ASSERT_TRUE(says("游戏配置文件出错!"));
    const std::string sword = folder + "data/resource/sword.txt";
    std::filesystem::remove(sword);
    std::filesystem::create_directories(sword + "/in the way");
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(says("资源无法保存"));
    std::filesystem::remove_all(sword);
    restart();
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), "sharp");
}

TEST_F(Installation, AProgramIsOnlyInstalledIfItIsTheOneOfTheList) {
    const std::string program = "a newer program", digest = md5(program);
    const struct {
        std::string list, path, dialog, file;
    } cases[] = {{versions("1", "1", digest), "/up/shell/kv.apk", "下载程序壳错误", "ShellApk.apk"},
                 {versions("3", "4", "11", digest), "/up/whlePackage/kvWholePackage.apk", "下载整包APK资源错误",
                  "WholePackage.apk"}};
    ASSERT_TRUE(completes());
    for (const auto& [list, path, dialog, file] : cases) {
        server.serve("/up/verstions.xml", list);
        server.serve(path, "somebody else's program");
        restart();
        ASSERT_TRUE(says(dialog));
        EXPECT_FALSE(std::filesystem::exists(folder + "data/downloads/" + file));
        EXPECT_EQ(phone->installed, "");

        server.serve(path, program);
        ASSERT_TRUE(press("重试"));
        ASSERT_TRUE(waitFor([&] { return phone->installed == file; }));
        server.serve(path, "somebody else's program");
        std::filesystem::remove(folder + "data/downloads/" + file);
        restart();
        ASSERT_TRUE(says(dialog));
        ASSERT_TRUE(press("取消"));
        EXPECT_TRUE(player->ended);
    }
}

TEST_F(Installation, WithoutANetThePlayerIsAskedAndGoesOnWhenItIsThere) {
    switchOn();
    phone->network = -1;
    startUpdater();
    ASSERT_TRUE(says("无法连接到网络，请打开网络后重试！"));
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(says("无法连接到网络，请打开网络后重试！"));
    phone->network = 1;
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(says("检测网络为2G/3G/4G网络"));
    server.serve("/up/verstions.xml", versions("1", "2"), {Fault::CLOSES});
    ASSERT_TRUE(press("连接"));
    ASSERT_TRUE(says("游戏配置文件出错!"));
    phone->network = 2;
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(completes());

    // Behind the game, too
    for (const char* answer : {"取消", "重试"}) {
        phone->raise(NativeExtension::STATUS, ContextEvent::NETWORK_CONNECTION_IS_BROKEN, "");
        ASSERT_TRUE(says("网络中断或网络不稳定，是否重试！"));
        ASSERT_TRUE(press(answer));
        EXPECT_FALSE(player->ended);
    }
    EXPECT_TRUE(waitFor([&] { return ear->heard == "complete complete"; }));
}

// A download that fails and the lost net behind it are told one right after the other.
TEST_F(Installation, ALostNetLeavesTheQuestionThatIsOpen) {
    forget();
    using enum Fault;
    const std::string update = archive({{"sword.txt", "sharp"}});
    server.serve("/up/resource/1_2.zip", update, {CLOSES, CLOSES, CLOSES, CLOSES, CLOSES});
    restart();
    ASSERT_TRUE(says("下载资源包错误"));
    phone->raise(NativeExtension::STATUS, ContextEvent::NETWORK_CONNECTION_IS_BROKEN, "");
    player->loop->turn();
    ASSERT_TRUE(says("下载资源包错误")) << "the other one's answer leads nowhere";
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(completes());
    EXPECT_EQ(resource("sword.txt"), "sharp");
}

TEST_F(Installation, WhoseFolderIsRenamedMeanwhileFindsEverythingInIt) {
    namespace fs = std::filesystem;
    const char* const update = "/up/resource/1_2.zip";
    server.serve(update, archive({{"sword.txt", randomBytes(20'000, 3)}, {"verstions.xml", versions("1", "2")}}),
                 {Fault::SLOW});
    write("install/settings.json", R"({"cpid": 1, "gameid": 1, "updateServer": ")" + server.url("/up") + "\"}");
    forget();
    const std::size_t before = server.ranges(update).size();
    const fs::path here = fs::current_path(), place = fs::path(folder).parent_path(), moved = place.string() + "moved";
    fs::current_path(place);
    const pid_t game = startLauncher("install", "data");
    fs::current_path(here);
    EXPECT_TRUE(until([&] { return server.ranges(update).size() > before; }));
    fs::rename(place, moved);
    EXPECT_TRUE(until([&] { return readFile(moved / "data/resource/verstions.xml") == versions("1", "2"); }));
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    EXPECT_FALSE(fs::exists(place));
    fs::remove_all(place);
    fs::rename(moved, place);
}

TEST(Versions, TellWhatIsToBeFetched) {
    const auto platform =
        readXml("<root><id>2</id><platform id=\"1\" name=\"x\"/><platform id=\"2\" name=\"kv\"/></root>");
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

// Killed after each few files of the copy, the download and the unpacking.
TEST_F(Installation, WhateverMomentItIsKilledAtTheNextStartMakesItWhole) {
    constexpr int FILES = 30, CHANGES = 2 * FILES + 5;   // the lists, the configuration and the archive are the others
    std::vector<ArchiveEntry> old{{"verstions.xml", versions("1", "1")}}, fresh{{"verstions.xml", versions("1", "2")}};
    for (int i = 0; i < FILES; ++i) {
        old.push_back({"file" + std::to_string(i), std::string(40'000, 'o')});
        fresh.push_back({"file" + std::to_string(i), std::string(40'000, 'n')});
    }
    write("install/resource.zip", archive(old));
    server.serve("/up/resource/1_2.zip", archive(fresh));
    write("install/settings.json", R"({"cpid": 1, "gameid": 1, "updateServer": ")" + server.url("/up") + "\"}");
    stop();

    for (int after = 0; after < CHANGES; after += 5) {
        forget();
        std::filesystem::create_directories(folder + "data/resource");
        ASSERT_TRUE(killLauncher(folder + "install", folder + "data", after)) << "it was through before";

        restart();
        ASSERT_TRUE(completes()) << after;
        for (int i = 0; i < FILES; ++i)
            ASSERT_EQ(resource("file" + std::to_string(i)), std::string(40'000, 'n')) << after;
        EXPECT_EQ(resource("verstions.xml"), versions("1", "2"));
        stop();
    }
}

}   // namespace
}   // namespace zenka::launcher
