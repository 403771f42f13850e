#include "game/resources/zenkatexturemanager.h"
#include "runtime/render/picture_file.h"
#include "tests/game/resources/shelf.h"
#include "tests/support/screen.h"

namespace zenka {
namespace {

// One ASTC page of one colour, half of it clear: a block that stands for 16 even pixels, again and again.
std::string astc(int side, const std::string& colour) {
    std::string file("\x13\xAB\xA1\x5C\x04\x04\x01", 7);
    for (int i = 0; i < 2; ++i) file += {static_cast<char>(side & 255), static_cast<char>(side >> 8), '\0'};
    file += {'\1', '\0', '\0'};
    for (int i = 0; i < side * side / 16; ++i) {
        file += std::string("\xFC\xFD\xFF\xFF\xFF\xFF\xFF\xFF", 8);
        for (const char part : colour) file += {part, part};
    }
    return file;
}

class Textures : public Shelf {
protected:
    void addAtlas(const std::string& name, const std::string& pages, const std::string& regions) {
        write(name + "_p", pages);
        write(name + "_x", "<TextureAtlas>" + regions + "</TextureAtlas>");
        add(name + "_p", "bin"), add(name + "_x", "txt");
    }
    static std::string region(const std::string& name, int page = 0) {
        return "<SubTexture name=\"" + name + "\" x=\"0\" y=\"0\" width=\"8\" height=\"8\" page=\"" +
               std::to_string(page) + "\"/>";
    }
    ZenkaTextureManager& textures() { return *ZenkaTextureManager::getInstance(); }
};

const std::string ORANGE("\xFF\x80\x00\xFF", 4), SHADE("\x00\x00\x00\x80", 4);

TEST_F(Textures, AnAtlasIsThereOnceItsResourcesAreAndComesBack) {
    addAtlas("ui", astc(16, ORANGE) + astc(8, SHADE), region("ball") + region("fire0000", 1) + region("fire0001", 1));
    EXPECT_FALSE(textures().getImageByName("ui", "ball"));
    EXPECT_FALSE(textures().isExistMcCachedTexture("ui"));
    ResourceLoadHelper::loadAll();
    settle();

    const Ref<Image> ball = textures().getImageByName("ui", "ball");
    ASSERT_TRUE(ball);
    EXPECT_TRUE(textures().getImageByName("ui", "fire"));   // the first frame stands for the clip
    EXPECT_FALSE(textures().getTextureByName("ui", "fire"));
    EXPECT_EQ(textures().getMCByPrefix1("ui", "fire")->count(), 2);
    EXPECT_FALSE(textures().getMCByPrefix1("ui", "ice"));

    textures().clearDisposeTextureCache("ui");
    EXPECT_FALSE(textures().isExistMcCachedTexture("ui"));
    EXPECT_TRUE(ball->texture()->parts[0].page->disposed());
    EXPECT_TRUE(textures().getImageByName("ui", "ball"));
}

TEST_F(Textures, StatesAndMonstersAreFoundInTheirAtlases) {
    addAtlas("common_buff_3", astc(8, ORANGE), region("poison0000"));
    addAtlas("MonsterCartoon_rat", astc(8, ORANGE), region("walk0000"));
    addAtlas("icon_connection_2", astc(8, ORANGE), region("item_1.png"));
    ResourceLoadHelper::loadAll();
    settle();
    EXPECT_TRUE(textures().getBuffMcByResourceLinkName("whoever", "poison"));
    EXPECT_FALSE(textures().getBuffMcByResourceLinkName("whoever", "sleep"));
    EXPECT_TRUE(textures().getIconByName("item_1.png"));
    EXPECT_TRUE(textures().getAtlasByName("MonsterCartoon_rat"));
    textures().clearMonsterCache();
    EXPECT_FALSE(textures().isExistMcCachedTexture("MonsterCartoon_rat"));
    EXPECT_TRUE(textures().isExistMcCachedTexture("common_buff_3"));
}

// What the GPU reads itself and what is unpacked for it look the same, and both come back after a lost context.
TEST_F(Textures, CompressedPagesAreSeenInEveryForm) {
    Screen screen;
    addAtlas("ui", astc(16, SHADE) + astc(8, ORANGE), region("shade") + region("ball", 1));
    const auto middle = [&] {
        const Pixels seen = screen.renderer->read({&loop->game->draw()}, 960, 640);
        const std::uint8_t* pixel = &seen.bytes[(4 * 960 + 4) * 4];
        return std::vector<int>{pixel[0], pixel[1], pixel[2], pixel[3]};
    };
    for (const bool reads : {true, false}) {
        gpuReadsAstc = reads;
        ResourceLoadHelper::loadAll();
        settle();
        loop->game->addChild(textures().getImageByName("ui", "ball"));
        EXPECT_EQ(middle(), (std::vector<int>{255, 128, 0, 255}));
        screen.loseContext();
        EXPECT_EQ(middle(), (std::vector<int>{255, 128, 0, 255}));
        loop->game->removeChildren();
        ZenkaTextureManager::close();
        ResourceLoadHelper::unloadAll();
    }
}

TEST_F(Textures, LoosePicturesAreTheSameGame) {
    writePicture(folder + "first.png", {2, 1, {200, 100, 0, 128, 9, 9, 9, 0}});
    writePicture(folder + "second.png", {3, 2, std::vector<std::uint8_t>(24, 255)});
    const auto file = std::make_shared<std::string>(*readFile(folder + "first.png") + *readFile(folder + "second.png"));
    const auto pages = TextureFile(file).pages();
    ASSERT_EQ(pages.size(), 2);
    EXPECT_EQ(pages[1]->width, 3);
    EXPECT_EQ(pages[0]->source()().bytes, (std::vector<std::uint8_t>{100, 50, 0, 128, 0, 0, 0, 0}));
}

TEST_F(Textures, ABrokenFileIsAnError) {
    const std::string good = astc(16, ORANGE);
    std::string strange = good, huge = good;
    strange[4] = 7;
    huge[9] = 1;
    for (const std::string& file :
         {good.substr(0, 100), good.substr(0, 10), good + "x", strange, huge, std::string("\x89PNG\r\n\x1A\n"),
          std::string("\xFF\xD8\xFF"
                      "no"),
          std::string()})
        EXPECT_THROW(TextureFile(std::make_shared<std::string>(file)), DataError) << file.size();
}

}   // namespace
}   // namespace zenka
