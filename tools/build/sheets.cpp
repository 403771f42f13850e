#include "tools/build/sheets.h"

#include "tools/build/pictures.h"
#include "tools/build/progress.h"

#include <algorithm>
#include <array>
#include <map>
#include <pugixml.hpp>
#include <stdexcept>

namespace assets {
namespace {

struct Cell {
    std::string name;   // of a clip, only below its first frame
    cairo_surface_t* page;
    double x, y, width, height;   // on that page
};

struct Sheet {
    std::string name;
    std::vector<Surface> pages;
    std::vector<Cell> cells;
};

constexpr double WIDTH = 1600, LARGEST = 260, GAP = 8, LINE = 16, LETTER = 6.2;
constexpr size_t MOST = 8;   // frames of a clip

std::string clipOf(const std::string& name) {   // without the number of its frame
    const size_t end = name.size() < 4 ? 0 : name.size() - 4;
    const bool isFrame =
        end && std::all_of(name.begin() + long(end), name.end(), [](char c) { return c >= '0' && c <= '9'; });
    return isFrame ? name.substr(0, end) : name;
}

Sheet ofAtlas(const fs::path& list, const fs::path& pictures) {
    Sheet sheet{list.stem(), {}, {}};
    const std::string bytes = readFile(pictures);
    for (std::string_view rest = bytes; !rest.empty();) sheet.pages.push_back(readPicture(rest));

    pugi::xml_document document;
    if (!document.load_file(list.c_str())) throw std::runtime_error("cannot read " + list.string());
    std::map<std::string, std::vector<Cell>> clips;
    for (const pugi::xml_node region : document.first_child().children("SubTexture")) {
        const auto number = [&](const char* word) { return region.attribute(word).as_double(); };
        const std::string name = region.attribute("name").value();
        clips[clipOf(name)].push_back({"", sheet.pages.at(region.attribute("page").as_uint()).get(), number("x"),
                                       number("y"), number("width"), number("height")});
    }
    for (auto& [name, frames] : clips) {
        frames[0].name = name + (frames.size() > 1 ? " x" + std::to_string(frames.size()) : "");
        const size_t shown = std::min(MOST, frames.size());
        for (size_t i = 0; i < shown; ++i) sheet.cells.push_back(frames[i * frames.size() / shown]);
    }
    return sheet;
}

Sheet ofFolder(const std::string& name, const std::vector<fs::path>& files) {
    Sheet sheet{name, {}, {}};
    for (const fs::path& file : files) {
        const std::string bytes = readFile(file);
        std::string_view rest = bytes;
        sheet.pages.push_back(readPicture(rest));
        cairo_surface_t* const page = sheet.pages.back().get();
        sheet.cells.push_back({file.stem(), page, 0, 0, double(cairo_image_surface_get_width(page)),
                               double(cairo_image_surface_get_height(page))});
    }
    return sheet;
}

void draw(const Sheet& sheet, const fs::path& file) {
    std::vector<std::array<double, 3>> places;   // x, y, scale
    double x = GAP, y = GAP, high = 0;
    for (const Cell& cell : sheet.cells) {
        const double scale = std::min(1.0, LARGEST / std::max(cell.width, cell.height));
        const double room = std::max(cell.width * scale, LETTER * double(cell.name.size()));
        if (x > GAP && x + room > WIDTH) x = GAP, y += high + LINE + GAP, high = 0;
        places.push_back({x, y, scale});
        x += room + GAP, high = std::max(high, cell.height * scale);
    }
    const Surface surface(cairo_image_surface_create(CAIRO_FORMAT_RGB24, int(WIDTH), int(y + high + LINE + GAP)),
                          cairo_surface_destroy);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(surface.get()), cairo_destroy);
    cairo_set_source_rgb(pen.get(), 0.13, 0.27, 0.32);
    cairo_paint(pen.get());
    cairo_select_font_face(pen.get(), "Noto Sans CJK SC", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(pen.get(), 11);
    for (size_t i = 0; i < places.size(); ++i) {
        const Cell& cell = sheet.cells[i];
        const auto [left, top, scale] = places[i];
        cairo_save(pen.get());
        cairo_translate(pen.get(), left, top);
        cairo_scale(pen.get(), scale, scale);
        cairo_rectangle(pen.get(), 0, 0, cell.width, cell.height);
        cairo_set_source_surface(pen.get(), cell.page, -cell.x, -cell.y);
        cairo_fill(pen.get());
        cairo_restore(pen.get());
        cairo_set_source_rgb(pen.get(), 0.85, 0.92, 0.88);
        cairo_move_to(pen.get(), left, top + cell.height * scale + LINE - 4);
        cairo_show_text(pen.get(), cell.name.c_str());
    }
    if (const auto status = cairo_surface_write_to_png(surface.get(), file.c_str()))
        throw std::runtime_error(file.string() + ": " + cairo_status_to_string(status));
}

}   // namespace

void drawSheets(const fs::path& build) {
    const fs::path game = build / "resources/image", loose = build / "loose/image", sheets = build / "sheets";
    std::vector<fs::path> atlases;
    std::map<std::string, std::vector<fs::path>> folders;
    for (const auto& entry : fs::recursive_directory_iterator(game)) {
        const fs::path place = entry.path().lexically_relative(game);
        if (const fs::path pictures = (loose / place).replace_extension(".png");
            place.extension() == ".xml" && fs::exists(pictures))
            atlases.push_back(place);
        if (place.extension() == ".png" || place.extension() == ".jpg") {
            std::string folder = place.parent_path();
            std::replace(folder.begin(), folder.end(), '/', '_');
            folders[folder].push_back(entry.path());
        }
    }
    for (auto& [name, files] : folders) std::sort(files.begin(), files.end());

    fs::remove_all(sheets);
    fs::create_directories(sheets);
    onAllCores("sheets", atlases.size() + folders.size(), [&](size_t i) {
        if (i < atlases.size()) {
            const Sheet sheet = ofAtlas(game / atlases[i], (loose / atlases[i]).replace_extension(".png"));
            return draw(sheet, sheets / (sheet.name + ".png"));
        }
        const auto& [name, files] = *std::next(folders.begin(), long(i - atlases.size()));
        draw(ofFolder(name, files), sheets / (name + ".png"));
    });
    std::printf("%s\n", sheets.c_str());
}

}   // namespace assets
