#include "tools/art/build/regionframes.h"
#include "tools/art/kit/kit.h"
#include "tools/art/look/sheets.h"

#include <algorithm>
#include <stdexcept>

namespace art::look {
namespace {

struct Cell {
    Canvas picture;
    std::string name;   // only below the first frame of a region
    double x, y, scale;
};

constexpr double HALF = 1000, MARGIN = 8, LARGEST = 300;
constexpr int MOST = 8;   // frames of a clip

// Rows of pictures, the frames of a clip side by side; answers with the height of all.
double arrange(const ui::AtlasFile& atlas, std::vector<Cell>& cells) {
    double x = MARGIN, y = MARGIN, high = 0;
    for (const ui::Region& region : atlas.regions) {
        const std::vector<RegionFrame> frames = framesOf(region);
        const int count = int(frames.size()), step = (count + MOST - 1) / MOST;
        for (int i = 0; i < count; i += step) {
            Canvas picture = art::draw(frames[i]);
            const double scale = std::min(1.0, LARGEST / std::max(picture.w, picture.h));
            const double room = std::max(picture.w * scale, i ? 0.0 : 7.0 * frames[i].name.size());
            const int together = i ? 1 : std::min(count, MOST);
            if (x > MARGIN && x + room * together > HALF - MARGIN) {
                x = MARGIN;
                y += high + 24;
                high = 0;
            }
            high = std::max(high, picture.h * scale);
            cells.push_back({std::move(picture), i ? "" : region.name, x, y, scale});
            x += room + 8;
        }
    }
    return y + high;
}

void drawAtlas(const Words& names) {
    if (names.empty()) throw std::runtime_error("which atlas? For example: art look atlas login");
    for (const std::string& name : names) {
        const ui::AtlasFile atlas = ui::readAtlas("art/atlases/" + name + ".txt");
        std::vector<Cell> cells;
        Canvas sheet(2 * HALF, arrange(atlas, cells) + 28);
        for (const bool light : {false, true}) {
            const double left = light ? HALF : 0;
            fill(sheet.c, rounded(left, 0, HALF, sheet.h, 0), light ? hex(0xe8dcc0) : hex(0x193a46));
            for (const Cell& cell : cells) {
                put(sheet.c, cell.picture, left + cell.x, cell.y, 1, cell.scale);
                text(sheet.c, cell.name, left + cell.x, cell.y + cell.picture.h * cell.scale + 9,
                     {.font = "Noto Sans CJK SC",
                      .size = 11,
                      .colour = light ? palette::text : hex(0xcfe0d8),
                      .align = -1});
            }
        }
        show(sheet, "sheet_" + name);
    }
}

}   // namespace

std::vector<Sheet> atlasSheets() {
    return {{"atlas", "NAME ...: every picture of an atlas, on a dark and on a light ground", drawAtlas}};
}

}   // namespace art::look
