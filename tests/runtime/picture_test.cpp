// What the display tree draws, compared with a kept picture of a scene that shows everything it can.
#include "runtime/display/libraryclip.h"
#include "runtime/display/shapes.h"
#include "runtime/render/picture_file.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/label.h"
#include "tests/support/gamefonts.h"
#include "tests/support/scene.h"
#include "tests/support/screen.h"

#include <cmath>
#include <cstdlib>

namespace zenka {
namespace {

constexpr int WIDTH = 320, HEIGHT = 336;

// A page with a ball (0, 0, 32, 32), a frame (34, 0, 24, 24) with corners of 8, and four small flags below.
Pixels paintPage() {
    Pixels page{64, 64, std::vector<std::uint8_t>(64 * 64 * 4)};
    const auto put = [&](int x, int y, int red, int green, int blue, int alpha) {
        const int colours[] = {red, green, blue, 255};
        for (int part = 0; part < 4; ++part)
            page.bytes[(y * 64 + x) * 4 + part] = std::uint8_t(colours[part] * alpha / 255);
    };
    for (int y = 0; y < 32; ++y)
        for (int x = 0; x < 32; ++x)
            if (std::hypot(x - 15.5, y - 15.5) < 15.5) put(x, y, 255 - 4 * x, 80 + 5 * y, x > 16 ? 200 : 40, 255);
    for (int y = 0; y < 24; ++y)
        for (int x = 0; x < 24; ++x) {
            const bool across = x < 8 || x > 15, down = y < 8 || y > 15;
            put(34 + x, y, across ? 230 : 60, down ? 200 : 70, across && down ? 40 : 140, 255);
        }
    for (int flag = 0; flag < 4; ++flag)
        for (int y = 0; y < 10; ++y)
            for (int x = 0; x < 16; ++x)
                if (y <= x) put(flag * 16 + x, 40 + y, 60 * flag, 240 - 50 * flag, 255, 255);
    return page;
}

class Pictures : public Scene {
protected:
    Pictures() { stage = make<Stage>(WIDTH, HEIGHT); }
    void TearDown() override {
        overlay = nullptr;
        atlas = nullptr;
        Scene::TearDown();
    }

    // An image of a region of the page, in one of the places of the scene.
    Image* add(Display* to, const char* region, int column, int row) {
        Image* image = to->addChild(make<Image>(atlas->texture(region)));
        image->moveTo(8.f + column * 52, 8.f + row * 46);
        return image;
    }

    void fill();
    void fillWithTexts();
    Pixels look() { return screen.renderer->read({&stage->draw(), &overlay->draw()}, WIDTH, HEIGHT); }

    Screen screen;
    Ref<Stage> overlay = make<Stage>(WIDTH, HEIGHT);
    Ref<Atlas> atlas = make<Atlas>(R"(<TextureAtlas>
        <SubTexture name="ball" x="0" y="0" width="32" height="32"/>
        <SubTexture name="frame" x="34" y="0" width="24" height="24"/>
        <SubTexture name="flag1" x="16" y="40" width="16" height="10"
            frameX="-12" frameY="-8" frameWidth="32" frameHeight="32"/>
        <SubTexture name="flag0" x="0" y="40" width="16" height="10"
            frameX="-4" frameY="-2" frameWidth="32" frameHeight="32"/>
        <SubTexture name="wide" x="0" y="0" width="16" height="32"
            frameX="0" frameY="0" frameWidth="32" frameHeight="32"/>
        <SubTexture name="wide" x="16" y="0" width="16" height="32"
            frameX="-16" frameY="0" frameWidth="32" frameHeight="32" page="1"/>
    </TextureAtlas>)",
                                   [](int) { return make<Page>(64, 64, paintPage); });
};

void Pictures::fill() {
    stage->addChild(make<Quad>(WIDTH, HEIGHT, 0x305060));

    // Places: turned, mirrored, trimmed, in two parts, moved on by a clock.
    add(stage, "ball", 0, 0);
    Image* turned = add(stage, "frame", 1, 0);
    turned->setPivot(12, 12);
    turned->moveTo(76, 24);
    turned->setRotation(0.5f);
    Image* mirrored = add(stage, "flag0", 2, 0);
    mirrored->setScaleX(-1);
    mirrored->setX(mirrored->x() + mirrored->width());
    add(stage, "wide", 3, 0);
    Display* flag = stage->addChild(make<Quad>(32, 32, 0x102030));
    flag->moveTo(216, 8);
    FrameClip* clip = stage->addChild(make<FrameClip>(atlas->textures("flag")));
    clip->moveTo(216, 8);
    clip->playOn(clock);
    clock->turn(1.0 / 24);
    add(stage, "ball", 5, 0)->setWidth(48);

    // Colours: all of them reach through a container.
    const auto dyed = [&](int column) {
        Display* box = stage->addChild(make<Display>());
        add(box, "ball", column, 1);
        Display* quad = box->addChild(make<Quad>(16, 16, 0xffcc40));
        quad->moveTo(24.f + column * 52, 70);
        return box;
    };
    dyed(0)->setAlpha(0.5f);
    dyed(1)->setTint(0x40ff80);
    dyed(2)->setGrey(true);
    Display* both = dyed(3);
    both->setGrey(true);
    both->setTint(0xff4040);
    both->children()[1]->setAlpha(0.5f);
    dyed(4)->flatten();
    stage->children().back()->setAlpha(0.5f);   // as one picture: the ball does not shine through the quad
    dyed(5)->setVisible(false);
    dyed(5)->setAlpha(0);

    // Stretched and cut.
    const auto stretched = [&](const Rect& middle, float x, float y, float width, float height) {
        NineSlice* slices = stage->addChild(make<NineSlice>(atlas->texture("frame"), middle));
        slices->moveTo(x, y);
        slices->setWidth(width);
        slices->setHeight(height);
    };
    stretched({8, 8, 8, 8}, 8, 100, 90, 40);
    stretched({8, 0, 8, 24}, 104, 100, 60, 24);
    stretched({8, 8, 8, 8}, 104, 128, 12, 12);
    Display* window = stage->addChild(make<Display>());
    window->moveTo(172, 100);
    window->setClip({0, 0, 60, 30});
    Display* inner = window->addChild(make<Display>());
    inner->setClip({10, 10, 100, 100});
    inner->addChild(make<Quad>(200, 200, 0xa03020));
    inner->addChild(make<Image>(atlas->texture("ball")))->setScale(2);

    // An ellipse, and what lies in the second frame of a library clip.
    const Brush brush{.fill = 0, .alpha = 0.3f, .line = 0x60ff60, .lineWidth = 2};
    stage->addChild(make<Image>(ellipse(60, 36, brush)))->moveTo(240, 100);
    LibraryClip* skin = stage->addChild(make<LibraryClip>());
    skin->moveTo(240, 140);
    skin->addFrame("up")->addChild(make<Quad>(60, 16, 0xff0000));
    skin->addFrame("down")->addChild(make<Quad>(40, 16, 0x40a0ff));
    skin->setFrame("down");

    // Drawn into textures, under a mask with a hole, and the overlay on top.
    Display* group = stage->addChild(make<Display>());
    add(group, "ball", 0, 0);
    add(group, "flag1", 0, 0)->moveTo(20, 20);
    group->moveTo(0, 140);
    const Ref<Texture> copy = group->picture();
    for (int i = 0; i < 3; ++i) {
        Image* image = stage->addChild(make<Image>(copy));
        image->moveTo(60.f + i * 50, 150);
        image->setScale(1 - i * 0.25f);
    }
    HoleMask* mask = stage->addChild(make<HoleMask>(WIDTH, 50, 0));
    mask->moveTo(0, 190);
    mask->setHole({100, 10, 60, 30});
    mask->setAlpha(0.6f);
    overlay->addChild(make<Quad>(120, 30, 0xffffff));
    overlay->setAlpha(0.3f);
    overlay->children()[0]->moveTo(190, 170);
}

// On a panel, among pictures of the same page.
void Pictures::fillWithTexts() {
    NineSlice* panel = stage->addChild(make<NineSlice>(atlas->texture("frame"), Rect{8, 8, 8, 8}));
    panel->moveTo(4, 240);
    panel->setWidth(312);
    panel->setHeight(92);
    panel->setTint(0x607080);
    const auto add = [&](float x, float y, std::string_view text, const TextStyle& style) {
        Label* label = stage->addChild(make<Label>(text, style));
        label->moveTo(x, y);
        return label;
    };

    add(12.3f, 244.6f, "体力 +50 <b>", {.size = 16, .colour = 0xFFE6A0, .outline = 2});
    Label* news = add(12, 268, "", {.size = 13, .outline = 1});
    news->setLineWidth(130);
    news->setMarkup("【世界】<a href='event:7'><u><font color='#b0f0'>听雨眠</font></u></a>：有<font size='18' "
                    "color='#ff4040'>好货</font>，<i>来瞧瞧</i>！<p align='right'>酒馆</p>");
    this->add(stage, "ball", 0, 0)->moveTo(150, 244);
    add(156, 250, "36", {.size = 18, .outline = 2});
    Label* turned = add(200, 250, "转身", {.size = 16});
    turned->setRotation(0.3f);
    Label* grown = add(240, 246, "大", {.size = 12, .colour = 0x80FFFF});
    grown->setScale(2);
    Label* grey = add(280, 250, "灰", {.size = 20, .colour = 0xFF0000});
    grey->setGrey(true);
    Label* faint = add(280, 276, "淡", {.size = 20, .outline = 2});
    faint->setTint(0xFFFF00);
    faint->flatten();
    faint->setAlpha(0.5f);

    Display* scroller = stage->addChild(make<Display>());
    scroller->moveTo(150, 282);
    scroller->setClip({0, 0, 60, 20});
    scroller->addChild(make<Label>("一行\n二行\n三行", TextStyle{.size = 16}))->setY(-12);

    InputField* field = stage->addChild(make<InputField>(96, TextStyle{.size = 16}));
    field->moveTo(150, 306);
    field->setFocused(true);
    field->type("今晚守云海关");
    field->press(InputField::Key::LEFT, true);
}

// The colours of small cells, so that another driver may draw an edge or a blend a little differently.
std::vector<double> cells(const Pixels& picture) {
    constexpr int CELL = 8;
    std::vector<double> sums(static_cast<std::size_t>(picture.width / CELL) * (picture.height / CELL) * 3);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            for (int part = 0; part < 3; ++part)
                sums[(y / CELL * (picture.width / CELL) + x / CELL) * 3 + part] +=
                    picture.bytes[(y * picture.width + x) * 4 + part] / double(CELL * CELL);
    return sums;
}

TEST_F(Pictures, ThoseThatAreShownAreNotUnpackedOnceMore) {
    int unpacked = 0;
    const auto prepared = [&] { return ++unpacked > 0; };
    const auto balls = make<Atlas>(R"(<TextureAtlas><SubTexture name="ball" width="32" height="32"/></TextureAtlas>)",
                                   [&](int) { return make<Page>(64, 64, paintPage, prepared); });
    balls->prepare();
    EXPECT_EQ(unpacked, 1);
    stage->addChild(make<Image>(balls->texture("ball")));
    look();
    const int before = unpacked;
    balls->prepare();
    EXPECT_EQ(unpacked, before);
}

TEST_F(Pictures, EverythingLooksAsInTheKeptPictures) {
    constexpr double TOLERANCE = 8;   // of 255
    fill();
    fillWithTexts();
    for (const auto& [width, height] : {std::pair{960, 640}, {1280, 720}}) {
        for (Stage* root : {stage.get(), overlay.get()}) root->setWindow(width, height);
        const Pixels picture = screen.renderer->read({&stage->draw(), &overlay->draw()}, width, height);
        const std::string name = "/everything" + std::to_string(width) + ".png";
        if (const char* folder = std::getenv("PICTURES")) writePicture(folder + name, picture);

        const auto kept = cells(readPicture("tests/runtime" + name)), now = cells(picture);
        ASSERT_EQ(kept.size(), now.size());
        double worst = 0;
        for (std::size_t i = 0; i < kept.size(); ++i) worst = std::max(worst, std::abs(kept[i] - now[i]));
        EXPECT_LT(worst, TOLERANCE) << name << ": PICTURES=folder writes what was drawn";
    }
}

TEST_F(Pictures, EverythingComesBackAfterALostContext) {
    fill();
    fillWithTexts();
    const Pixels before = look();
    screen.loseContext();
    EXPECT_EQ(look().bytes, before.bytes);
}

// Only then are its letters as sharp as the font makes them.
TEST_F(Pictures, ATextStandsOnWholePixelsOfEveryWindow) {
    Label* label = stage->addChild(make<Label>("云 海 关 外", TextStyle{.size = 17}));
    label->moveTo(10.3f, 7.7f);
    for (const int height : {HEIGHT, HEIGHT * 4 / 3, HEIGHT * 2}) {
        const int width = WIDTH * height / HEIGHT + 7;   // with a border on both sides
        stage->setWindow(width, height);
        const Pixels seen = screen.renderer->read({&stage->draw()}, width, height);
        const float scale = static_cast<float>(height) / HEIGHT;
        const Matrix window = stage->drawing().fitTo(width, height);
        const auto pixel = [&](float units) { return static_cast<int>(std::lround(units * scale)); };
        int different = 0;
        for (const TextQuad& quad : label->quads(glyphPages(), scale))
            for (int y = 0; y < quad.height; ++y)
                for (int x = 0; x < quad.width; ++x) {
                    const int column = static_cast<int>(window.x) + pixel(10.3f) + pixel(quad.left) + x;
                    const int row = static_cast<int>(window.y) + pixel(7.7f) + pixel(quad.top) + y;
                    const int letter = quad.page->pixels()[(quad.y + y) * LetterPage::SIZE + quad.x + x];
                    different += std::abs(seen.bytes[(row * width + column) * 4] - letter) > 2;
                }
        EXPECT_EQ(different, 0) << width;
    }
}

TEST_F(Pictures, AnOutlineDoesNotShineThroughALetterThatFades) {
    stage->addChild(make<Quad>(WIDTH, HEIGHT, WHITE));
    stage->addChild(make<Label>("一", TextStyle{.size = 60, .outline = 2}))->setAlpha(0.5f);
    const Pixels seen = look();
    std::string down;   // through the stroke
    for (int y = 0; y < 70; ++y) {
        const char tone = seen.bytes[(y * WIDTH + 30) * 4] > 250 ? 'w' : 'g';
        if (!down.ends_with(tone)) down += tone;
    }
    EXPECT_EQ(down, "wgwgw");
}

TEST_F(Pictures, WhatStandsStillOrIsFlattenedIsAsSharpAsBeforeInEveryWindow) {
    Display* window = stage->addChild(make<Display>());
    window->moveTo(30, 60);
    window->addChild(make<Quad>(120, 80, 0x305060));
    add(window, "ball", 0, 0);
    window->addChild(make<Label>("云海关", TextStyle{.size = 17, .outline = 1}))->moveTo(50.2f, 20.6f);
    Display* const board = stage->addChild(make<Quad>(20, 20, 0x801010));
    for (const int width : {WIDTH, WIDTH * 3 / 2, WIDTH * 2}) {
        const int height = width * HEIGHT / WIDTH;
        stage->setWindow(width, height);
        const Pixels before = screen.renderer->read({&stage->draw()}, width, height);
        const auto farthest = [&] {
            const Pixels after = screen.renderer->read({&stage->draw()}, width, height);
            int worst = 0;
            for (std::size_t i = 0; i < before.bytes.size(); ++i)
                worst = std::max(worst, std::abs(before.bytes[i] - after.bytes[i]));
            return worst;
        };
        window->flatten();
        EXPECT_LE(farthest(), 2) << width;
        window->melt();
        board->setBelow(Display::Below::STANDS_STILL);
        EXPECT_LE(farthest(), 2) << width;
        window->setX(31);
        EXPECT_LE(farthest(), 2) << width << ", it stands still";
        board->setBelow(Display::Below::LIVES);
        EXPECT_GT(farthest(), 2) << width;
        window->setX(30);
    }
}

TEST_F(Pictures, ATextLooksTheSameHoweverManyLettersComeAndGo) {
    const auto letters = [](char32_t first) {
        std::string text;
        for (int i = 0; i < 10; ++i) addCharacter(text, first + i);
        return text;
    };
    stage->addChild(make<Label>("", TextStyle{.size = 22, .outline = 2}))
        ->setMarkup("<u>一区</u>　檐下<font color='#ff00'>点灯</font>");
    Label* flat = stage->addChild(make<Label>("不动", TextStyle{.size = 22}));   // its letters stay on their old page
    flat->setY(50);
    flat->flatten();
    const Pixels first = look();
    const unsigned generation = LetterPage::generation;
    std::size_t most = 0;
    Label* others = stage->addChild(make<Label>());
    TextBlock large({.size = 100});
    for (char32_t letter = 0x4E00; letter < 0x4E00 + 2000; letter += 10) {
        glyphPages().nextFrame();
        large.setText(letters(letter));
        large.quads(glyphPages(), 1);
        others->setText(letters(letter + 3000));
        others->setY(100);
        if (letter % 100 == 0) {
            others->setVisible(false);
            ASSERT_EQ(look().bytes, first.bytes);
            others->setVisible(true);
        }
        look();
        most = std::max(most, glyphPages().count());
    }
    EXPECT_GT(LetterPage::generation, generation + 2);
    EXPECT_LE(most, 6u);

    const Pixels last = look();   // its letters came to the GPU one by one
    screen.loseContext();
    EXPECT_EQ(look().bytes, last.bytes);
    others->setVisible(false);
    EXPECT_EQ(look().bytes, first.bytes);
}

TEST_F(Pictures, APageShowsWhatItHasOrNothing) {
    const auto colourOf = [&](const Ref<Page>& page) {
        stage->removeChildren();
        stage->addChild(make<Quad>(8, 8, 0x0000ff));
        stage->addChild(make<Image>(make<Texture>(page)));
        const Pixels pixels = look();
        return std::vector<int>(pixels.bytes.begin(), pixels.bytes.begin() + 3);
    };
    using Colour = std::vector<int>;
    constexpr unsigned ASTC_4x4 = 0x93B0;
    const std::vector<std::uint8_t> redBlock{0xfc, 0xfd, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff,
                                             0xff, 0xff, 0,    0,    0,    0,    0xff, 0xff};
    const auto compressed = make<Page>(4, 4, [&] { return Pixels{4, 4, redBlock, ASTC_4x4}; });
    EXPECT_EQ(colourOf(compressed), (Colour{255, 0, 0}));
    compressed->refill([] { return Pixels{4, 4, std::vector<std::uint8_t>(64, 255)}; });
    EXPECT_EQ(colourOf(compressed), (Colour{255, 255, 255}));
    compressed->dispose();
    EXPECT_EQ(colourOf(compressed), (Colour{0, 0, 255})) << "an image of a freed page";

    EXPECT_EQ(colourOf(make<Page>(4, 4)), (Colour{0, 0, 255})) << "a page that is its size alone";
    const auto broken = make<Page>(4, 4, []() -> Pixels { throw std::runtime_error("no such file"); });
    EXPECT_EQ(colourOf(broken), (Colour{0, 0, 255}));
    EXPECT_EQ(colourOf(broken), (Colour{0, 0, 255}));
    expectedTrace = {"zenka::Page failed at its upload: no such file"};
}

TEST_F(Pictures, TheWindowIsDrawnOnlyWhenSomethingHasChanged) {
    const auto show = [&](int width) { return screen.renderer->show({&stage->draw(), &overlay->draw()}, width, 64); };
    Image* image = add(stage, "ball", 0, 0);
    EXPECT_TRUE(show(64));
    EXPECT_FALSE(show(64));
    EXPECT_TRUE(show(60));
    image->setX(20);
    EXPECT_TRUE(show(60));
    image->texture()->parts[0].page->refill(paintPage);
    EXPECT_TRUE(show(60));
    EXPECT_FALSE(show(60));
}

}   // namespace
}   // namespace zenka
