#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <future>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

// The recipes of the game in a folder where they may be changed.
class Art : public testing::Test {
protected:
    Art() {
        fs::create_directories(folder);
        for (const char* part : {"art", "maps", "tables"})
            fs::copy(fs::path(ASSETS) / part, folder / part, fs::copy_options::recursive);
        // The shell reads no names: a folder's may hold anything.
        setenv("ART", (fs::read_symlink("/proc/self/exe").parent_path() / "art").c_str(), 1);
        setenv("HERE", folder.c_str(), 1);
    }
    ~Art() override { fs::remove_all(folder); }

    std::string draw(const std::string& words) {   // gives all that the program says
        std::FILE* pipe = popen(("cd \"$HERE\" && \"$ART\" " + words + " 2>&1").c_str(), "r");
        std::string said;
        for (int letter; (letter = std::fgetc(pipe)) != EOF;) said += static_cast<char>(letter);
        succeeded = WEXITSTATUS(pclose(pipe)) == 0;
        return said;
    }
    int append(const std::string& file, const std::string& line) {   // gives its number
        std::ifstream old(folder / file);
        const auto lines = std::count(std::istreambuf_iterator<char>(old), {}, '\n');
        std::ofstream(folder / file, std::ios::app) << line << "\n";
        return static_cast<int>(lines) + 1;
    }
    std::string bytes(const fs::path& file) {
        std::ifstream in(folder / file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }

    const fs::path folder = fs::path(testing::TempDir()) / ("art" + std::to_string(getpid()));
    bool succeeded = false;
};

TEST_F(Art, TheSameRecipesGiveTheSameBytes) {
    const std::string some = " atlas/new_bag_gpu atlas/new_hero_pet_gpu picture/fish effects/Daojishi1Reel";
    draw("--out first" + some);
    draw("--out second" + some);
    int compared = 0;
    for (const auto& entry : fs::recursive_directory_iterator(folder / "first"))
        if (entry.is_regular_file()) {
            const fs::path name = entry.path().lexically_relative(folder / "first");
            EXPECT_EQ(bytes("first" / name), bytes("second" / name)) << name;
            ++compared;
        }
    EXPECT_GT(compared, 10);
}

TEST_F(Art, WhatNobodyKnowsIsToldWithFileAndLine) {
    const struct {
        std::string file, line, job;
    } cases[] = {
        {"art/atlases/new_bag_gpu.txt", "btnNew button red 150x58 \"确定\" colour=red", "atlas/new_bag_gpu"},
        {"art/atlases/new_hero_pet_gpu.txt", "btnNew buton red 150x58", "atlas/new_hero_pet_gpu"},
        {"art/atlases/new_mall_gpu.txt", "icoNew icon 44x44 thing=\"dragonfly + ingott\"", "atlas/new_mall_gpu"},
    };
    for (const auto& [file, line, job] : cases) {
        const std::string place = file + ":" + std::to_string(append(file, line)) + ": ";
        EXPECT_NE(draw("--out pictures " + job).find(place), std::string::npos) << place;
        EXPECT_FALSE(succeeded) << place;
    }
}

TEST_F(Art, AChangedRecipeMakesOnlyItselfAnew) {
    const std::string all = "--out pictures --changed atlas/new_bag_gpu atlas/new_hero_pet_gpu atlas/new_mall_gpu";
    draw(all);
    EXPECT_EQ(draw(all + " --list"), "");
    append("art/atlases/new_hero_pet_gpu.txt", "btnNew button red 150x58 \"确定\"");
    EXPECT_EQ(draw(all + " --list"), "atlas/new_hero_pet_gpu\n");
}

TEST_F(Art, ARecipeThatChangesWhileItIsDrawnIsDrawnAgain) {
    const std::string one = "--out pictures --changed atlas/new_hero_pet_gpu";
    const auto drawn = std::async(std::launch::async, [&] { return draw(one); });
    while (!fs::exists(folder / "pictures/atlas") &&   // then it has been read
           drawn.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) {}
    append("art/atlases/new_hero_pet_gpu.txt", "btnNew button red 150x58 \"确定\"");
    drawn.wait();
    EXPECT_EQ(draw(one + " --list"), "atlas/new_hero_pet_gpu\n");
}

}   // namespace
