#include "tools/art/effects/effectsheet.h"

#include "tools/art/effects/hudparts.h"
#include "tools/art/kit/recipe.h"

#include <cstdio>
#include <stdexcept>

namespace art::effects {
namespace {

void heading(cairo_t* c, const char* words, double y) {
    text(c, words, 14, y, {.font = BODY, .size = 16, .colour = palette::goldLight, .align = -1});
}

// "46_mogu:4+46_End:11"
void drawMoment(cairo_t* c, const std::string& layers) {
    for (const std::string& layer : split(layers, '+')) {
        const std::vector<std::string> clip = split(layer, ':');
        if (clip.size() != 2) throw std::runtime_error("'" + layer + "' is not clip:frame");
        drawOnMap(effectCalled("Nirvana_" + clip[0]), std::stoi(clip[1]), c, 0, 0);
    }
}

double sheetSkills(cairo_t* c, double top) {
    constexpr double W = 288, H = 118;
    int count = 0;
    readLines("art/effectsheet.txt", [&](const Line& line, const std::string&) {
        if (line.size() < 4) throw std::runtime_error("a skill needs its id, a size, a shift, and moments");
        const double x = count % 5 * W;
        const double y = top + count / 5 * H;
        const double zoom = std::stod(line[1]);
        const double shift = std::stod(line[2]);
        Clip cell(c, rounded(x + 2, y + 2, W - 4, H - 4, 5));
        fill(c, rounded(x, y, W, H, 0), {{0, hex(0x3c5a56)}, {1, hex(0x52685a)}});
        for (size_t i = 3; i < line.size(); ++i) {
            At place(c, x + 50 + 94 * double(i - 3) + shift, y + 86, 0, zoom);
            drawMoment(c, line[i]);
        }
        if (const Skill* skill = skillOf(std::stoi(line[0])))
            text(c, skill->name, x + 9, y + 13,
                 {.font = BODY, .size = 12, .edge = palette::ink, .edgeWidth = 2, .align = -1});
        ++count;
    });
    return top + (count + 4) / 5 * H;
}

double sheetShots(cairo_t* c, double top) {   // the shot, the blow, the charged blow
    constexpr double W = 120, H = 74;
    int count = 0;
    for (const Shooter& shooter : shooters()) {
        const double x = count % 12 * W;
        const double y = top + count / 12 * H;
        Clip cell(c, rounded(x + 1, y + 1, W - 2, H - 2, 4));
        fill(c, rounded(x, y, W, H, 0), hex(0x46604e));
        const std::vector<Effect> shots = shotsOf(shooter);
        auto show = [&](const Effect& shot, int frame, double right, double down, double size) {
            At place(c, x + right, y + down, 0, size);
            drawOnMap(shot, frame, c, 0, 0);
        };
        const bool flies = shots.size() == 4;
        if (flies) show(shots[0], 1, 30, 20, 0.62);
        show(shots[shots.size() - 2], 2, 26, flies ? 58 : 52, 0.46);
        show(shots[shots.size() - 1], 3, 82, 54, 0.5);
        ++count;
    }
    return top + (count + 11) / 12 * H;
}

double sheetStates(cairo_t* c, double top) {
    constexpr double W = 144, H = 112;
    const char* who[] = {"yezhu", "banjiashi", "dasangu", "lanyanlang", "tiaogengchai", "mowa", "kongweng"};
    int count = 0;
    for (const Effect& state : states()) {
        if (state.name[0] == 'E' || state.name == "buff_bingdong_Hold" || state.name == "buff_huixue_gap") continue;
        const double x = count % 10 * W + W / 2;
        const double y = top + count / 10 * H + H - 14;
        const bool behind = state.name == "buff_Jiasu_Hold";
        if (behind) drawOnMap(state, 2, c, x, y);
        stand(c, who[count % 7], x, y);
        if (!behind) drawOnMap(state, state.loops ? 2 : 4, c, x, y);
        ++count;
    }
    return top + (count + 9) / 10 * H;
}

void wonBoard(cairo_t* c, double x, double y) {   // as the result window puts its pictures together
    At place(c, x, y);
    frame(c, 0, 30, 440, 330, 12);
    corners(c, 0, 30, 440, 330, 0.8, false);
    for (int i = 0; i < 3; ++i) put(c, drawFrame(effectCalled("fightStar"), i == 2), 118 + i * 68, i == 1 ? 66 : 76);
    put(c, drawFrame(effectCalled("fightWinTitle"), 0), 55, -14);
    text(c, "掉    落", 220, 166,
         {.font = BODY, .size = 19, .colour = hex(0xfe9a3a), .edge = palette::ink, .edgeWidth = 2});
    put(c, drawFrame(effectCalled("fightWinRewardBack"), 0), 24, 182, 1, 0.89);
    const char* things[] = {"coins", "starStone", "wedge", "gem kind=2 level=3", "lampFruit"};
    for (int i = 0; i < 5; ++i) itemTile(c, 40 + i * 73, 196, 66, 1 + (i * 3) % 5, things[i]);
    button(c, 150, 292, 140, 48, "回家", Red);
}

}   // namespace

void saveSheet() {
    Canvas sheet(1440, 2190);
    cairo_t* c = sheet.c;
    linear(c, 0, 0, 0, 2190, {{0, hex(0x1e4753)}, {1, hex(0x12303c)}});
    cairo_paint(c);
    put(c, battle("map1_05"), 0, 0);
    wonBoard(c, 980, 24);
    put(c, drawFrame(effectCalled("Daojishi2Reel"), 20), 970, 396, 1, 0.77);
    put(c, drawFrame(effectCalled("DaojishibossReel"), 16), 970, 506, 1, 0.77);
    heading(c, "大招：各取三帧", 656);
    double y = sheetSkills(c, 670);
    heading(c, "四十八人的射击、命中、蓄力一击", y + 15);
    y = sheetShots(c, y + 29);
    heading(c, "状态", y + 15);
    y = sheetStates(c, y + 20);
    std::printf("sheet ends at %.0f\n", y);
    sheet.save("out/effects.png");
}

}   // namespace art::effects
