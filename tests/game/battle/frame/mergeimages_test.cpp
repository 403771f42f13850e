// Small pictures share a page, and the regions of an atlas move to where its picture lies.
#include "game/battle/frame/mergeimages.h"
#include "game/battle/frame/texturemanager.h"
#include "tests/support/game.h"

#include <random>

namespace zenka::battle {
namespace {

// All four channels hold the same byte, so reading one byte of a page tells whose picture lies
// there.
Pixels picture(int width, int height, std::uint8_t colour = 1) {
    return {width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width * height * 4), colour)};
}

class Merging : public Game {
protected:
    // The manager opens before each test body and closes before the base class tears down the game
    // beneath it.
    Merging() { TextureManager::open(); }
    void TearDown() override {
        TextureManager::close();
        Game::TearDown();
    }
};

}   // namespace

TEST_F(Merging, PicturesOnAPageNeverOverlap) {
    MergeImagesTool& tool = *MergeImagesTool::getInstance();
    // The fixed seed repeats the same numbers on each run, which lets the page count be exact.
    std::mt19937 chance(7);
    for (int i = 0; i < 400; ++i)
        tool.addImage(std::to_string(i),
                      picture(1 + static_cast<int>(chance() % 300), 1 + static_cast<int>(chance() % 300)));
    const auto& pages = *tool.getMergeImageListByMergeId();
    // Sides of 1 to 300 average 150.5, and 400 × 150.5² is about 9.06 million. A page of 2048 by
    // 2048 holds about 4.2 million, so two are too few.
    EXPECT_EQ(pages.size(), 3u) << "about 9 million pixels";
    int found = 0;
    for (const auto& page : pages) {
        std::vector<Rect> places;
        // A page answers null for a picture it does not hold, which sorts the 400 names by page.
        for (int i = 0; i < 400; ++i)
            if (const MergeImageVo* image = page->getImageVo(std::to_string(i))) places.push_back(image->offsetRect);
        for (std::size_t i = 0; i < places.size(); ++i)
            for (std::size_t j = 0; j < i; ++j) EXPECT_TRUE(places[i].common(places[j]).empty());
        found += static_cast<int>(places.size());
    }
    EXPECT_EQ(found, 400);
    EXPECT_THROW(tool.addImage("wide", picture(2049, 1)), std::invalid_argument);
}

TEST_F(Merging, AnAtlasFindsItsPictureOnASharedPage) {
    MergeImagesTool& tool = *MergeImagesTool::getInstance();
    // This one takes the full height of a page, so the next must go beside it, at x 100.
    tool.addImage("first_p", picture(100, 2048));
    tool.addImage("second_p", picture(50, 50, 9));
    Atlas* const atlas = TextureManager::getInstance()->getAtlasByName("second");
    ASSERT_TRUE(atlas);
    const MergeImageData* const page = tool.getMergeImage("second_p");
    const Rect place = page->getImageVo("second_p")->offsetRect;
    EXPECT_EQ(place.x, 100);
    const TextureOffsetAtlas regions("<a><SubTexture name='hand' x='10' y='20' width='5' height='6'/></a>",
                                     tool.getMergeImage("second_p")->getTexture(), place);
    EXPECT_EQ(regions.texture("hand")->parts.front().x, 110);
    const Pixels shown = tool.getMergeImage("second_p")->getTexture()->source()();
    // Row 20, column 110 of a page 2048 wide is pixel 41070, or byte 164280 at four bytes a pixel.
    // The 9 marks the second picture; the first is filled with 1.
    EXPECT_EQ(shown.bytes[(20 * 2048 + 110) * 4], 9);
}

}   // namespace zenka::battle
