#include "tools/art/places/worldmap.h"
#include "tools/art/previews/windows.h"

#include <cstdio>

namespace art::ui {
namespace {
void darken(cairo_t* c, double alpha) {
    setColour(c, hex(0, alpha));
    cairo_paint(c);
}

void itemAt(cairo_t* c, const Kit& kit, double x, double y, const std::string& recipe, const std::string& count = "",
            int grade = 3) {
    kit.two.draw(c, "heroIcoMc", x, y, grade);
    drawThing(c, x + 44, y + 44, 60, recipe, 2);
    if (!count.empty()) text(c, count, x + 80, y + 74, outlined(17, hex(0xffffff), 1));
}

struct Place {
    const char* name;
    double x, y, labelX, labelY;
};
const Place REGIONS[] = {
    {"map01", 9.2, 617.4, 103, 81},    {"map02", 0, 426.2, 239, 169},    {"map03", 280.65, 327.25, 90, 108},
    {"map04", 365.45, 249.9, 94, 80},  {"map05", 489.9, 247.3, 144, 65}, {"map06", 708.95, 195.4, 260, 124},
    {"map07", 796.2, 355.6, 80, 75},   {"map08", 905, 334.75, 140, 145}, {"map09", 876, 530.75, 141, 85},
    {"map10", 460.1, 493.15, 83, 155}, {"map11", 0, 293.6, 73, 91},      {"map12", 0.55, 130.35, 162, 123},
    {"map13", 234.2, 41.5, 82, 106},   {"map14", 407.05, 106.3, 119, 86}};
void worldWindow(cairo_t* c, const Kit& kit) {
    const Atlas map("ui_huntingGround_gpu"), road("ui_huntingGround_new1_gpu");
    constexpr int CURRENT = 4;
    {
        At scaled(c, 0, 0, 0, 640.0 / 758);
        {
            At wide(c, 0, 0, 0, WORLD_W / map.wide("worldMapBg"), WORLD_H / map.high("worldMapBg"));
            map.draw(c, "worldMapBg", 0, 0);
        }
        for (int i : {5, 6, 4, 12, 14, 7, 8, 9, 11, 3, 2, 10, 1, 13}) {
            const Place& r = REGIONS[i - 1];
            const double x = r.x + r.labelX, y = r.y + r.labelY;
            if (i == 2) map.draw(c, r.name, r.x, r.y, 1);
            const std::string frame =
                "mapName00" + std::string(i > CURRENT || i > 10 ? "" : "0") + std::to_string(i > CURRENT ? 14 : i - 1);
            map.draw(c, frame, x, y);
            if (i < CURRENT) map.draw(c, "yitongguanIcon", x + 40 - 42, y + 32);
            if (i == CURRENT) road.middle(c, "huntingCurrentBiaoZhi", x + 40, y - 50, 3);
        }
    }
    kit.one.stretched(c, "battleWaikuang", 0, 0, 960, 640);
    kit.two.draw(c, "returnButton", 16, 16, 0);
}

void regionWindow(cairo_t* c, const Kit& kit, int region) {
    const Atlas road("ui_huntingGround_new1_gpu");
    darken(c, 0.74);
    road.draw(c, "mapBack_" + std::to_string(region), 0, 0);
    const char* names[][8] = {{"灶房后巷", "晒被场", "酱缸院", "更楼下", "老井台", "城门洞"},
                              {"糖人街", "伞铺巷", "缺板桥", "纸马店", "灯谜廊", "戏台后", "油坊坡", "大灯门"},
                              {"磨坊沟", "当铺岭", "瓦片坡", "老窑口", "门板林", "铜钱滩", "石狮口", "百年柜"},
                              {"芦苇埂", "蛙声塘", "浮桥", "落钟湾", "搁浅滩", "雾灯台", "镜心洲", "水底巷"},
                              {"松烟道", "笔架坡", "墨雨林", "冻笔崖", "空戏台", "朱砂洞", "涮笔塘", "砚口"}};
    Region back;
    for (const Region& r : readAtlas("art/atlases/ui_huntingGround_new1_gpu.txt").regions)
        if (r.name == "mapBack_" + std::to_string(region)) back = r;
    const auto stops = split(back.text("through"), '|');
    for (size_t i = 0; i < stops.size(); ++i) {
        double x = 0, y = 0;
        std::sscanf(stops[i].c_str(), "%lf,%lf", &x, &y);
        road.middle(c, "point_" + std::to_string(region) + "_" + std::to_string(i + 1), x, y, i == 1 ? 3 : 0);
        road.draw(c, "henfuTitleImage", x - 56, y + 78);
        road.draw(c, "henfuImage", x - 66, y + 50);
        text(c, names[region - 1][i], x, y + 65, plain(20, hex(0xffffff), 0));
        const int stars = region == 1 ? 1 : 4, lit = i < 4 ? stars : i == 4 ? stars / 2 : 0;
        for (int k = 0; k < stars; ++k)
            road.draw(c, k < lit ? "xingxing1" : "xingxing2", x - (stars * 16 + 8) / 2.0 + k * 16, y + 79);
        if (i == 4) road.middle(c, "huntingCurrentBiaoZhi", x, y - 60, 5);
    }
    kit.one.stretched(c, "battleWaikuang", 0, 0, 960, 640);
    kit.two.draw(c, "returnButton", 16, 16, 0);
}

void stageWindow(cairo_t* c, const Kit& kit) {
    const Atlas road("ui_huntingGround_new1_gpu");
    popup(c, kit, 692, 560, [&] {
        road.stretched(c, "centerDarkImage", 28, 26, 636, 400);
        for (int i = 0; i < 4; ++i) {
            const double x = 40, y = 34 + i * 95;
            const bool boss = i == 3;
            road.draw(c, "mapListItemUI", x, y, boss);
            road.draw(c, "judianReel", x + 12, y + 7, boss ? 9 : i);
            kit.two.draw(c, "jinbiIconImage", x + 96, y + 6);
            text(c, std::to_string(1550 + 50 * i), x + 146, y + 28, plain(20, hex(0xffe9a8)));
            kit.two.draw(c, "EXPIconImage", x + 214, y + 13);
            text(c, std::to_string(300 + 5 * i), x + 274, y + 28, plain(20, hex(0xb8f0d0)));
            text(c, boss ? "进度：1/1" : "进度：3/3", x + 104, y + 63, plain(18, hex(0xe8f0ee)));
            if (!boss) road.draw(c, "tongguanTipImage", x + 476, y + 8);
            else road.draw(c, "zhandouButton", x + 494, y + 16, 0);
            if (boss) road.draw(c, "saodangButton", x + 386, y + 16, 0);
        }
        text(c, "BOSS奖励", 56, 478,
             {.font = TITLE, .size = 22, .colour = hex(0xffd890), .edge = hex(0x4c1a14), .edgeWidth = 2, .align = -1});
        const char* drops[] = {"buckle", "gem kind=1 level=2", "wedge", "coins", "feather"};
        for (int i = 0; i < 5; ++i) itemAt(c, kit, 184 + i * 93, 434, drops[i], "", 1 + i % 4);
    });
}

void sweepChoice(cairo_t* c, const Kit& kit) {
    const Atlas road("ui_huntingGround_new1_gpu");
    popup(c, kit, 490, 380, [&] {
        road.draw(c, "saodangItemBack", 30, 66);
        road.draw(c, "saoDangTitle", 95, 10);
        const char* rows[] = {"消耗完剩余体力", "扫荡", "自动出售扫荡物品"};
        for (int i = 0; i < 3; ++i) {
            kit.two.draw(c, "DaGouBG", 60, 92 + i * 52);
            if (i == 1) kit.two.draw(c, "GouGouPic", 65, 94 + i * 52);
            text(c, rows[i], 110, 111 + i * 52, plain(20));
        }
        kit.two.draw(c, "btnReduce", 176, 136, 0);
        text(c, "3", 250, 163, plain(22, hex(0xffe0a0), 0));
        kit.two.draw(c, "btnAdd", 272, 136, 0);
        text(c, "轮需15点体力", 336, 163, plain(18));
        road.draw(c, "startSaoDangButton", 150, 274, 0);
    });
}

void sweepResult(cairo_t* c, const Kit& kit) {
    const Atlas road("ui_huntingGround_new1_gpu");
    popup(c, kit, 692, 523, [&] {
        text(c, "第1次战斗", 346, 62, plain(24, hex(0xffc600), 0));
        text(c, "获得经验", 43, 100, plain(24, hex(0xfe7901)));
        const char* names[] = {"阿檐", "纸鸢", "小炮", "雪栗"};
        const Colour grades[] = {hex(0xe080ff), hex(0xe080ff), hex(0x00d8ff), hex(0x00d8ff)};
        for (int i = 0; i < 4; ++i) {
            const double x = 40 + i % 2 * 308, y = 122 + i / 2 * 54;
            road.draw(c, "heroAwardListBack", x, y);
            text(c, names[i], x + 20, y + 23, plain(20, grades[i]));
            text(c, "LV " + std::to_string(30 + i), x + 86, y + 23, plain(18));
            kit.two.draw(c, "EXPIconImage", x + 162, y + 8);
            text(c, "+315", x + 228, y + 23, plain(20, hex(0xb8f0d0)));
        }
        text(c, "掉落", 43, 252, plain(24, hex(0xfe7901)));
        const char* drops[] = {"buckle", "gem kind=2 level=1", "wedge", "coins"};
        for (int i = 0; i < 4; ++i) itemAt(c, kit, 43 + i * 100, 276, drops[i], i == 3 ? "1700" : "2", 1 + i % 3);
        road.draw(c, "saodangLineImage", 46, 382);
        kit.two.draw(c, "btnOk", 283, 412, 0);
    });
}

}   // namespace

std::vector<Window> campaignWindows() {
    std::vector<Window> windows = {
        {"world", "", worldWindow},
        {"stages", "region2", stageWindow},
        {"sweep", "stages", sweepChoice},
        {"swept", "stages", sweepResult},
    };
    for (int region = 1; region <= 5; ++region)
        windows.push_back({"region" + std::to_string(region), "world",
                           [=](cairo_t* c, const Kit& kit) { regionWindow(c, kit, region); }});
    return windows;
}

}   // namespace art::ui
