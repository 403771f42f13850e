#include "tools/art/previews/atlas.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <stdexcept>

namespace art::ui {
namespace {

std::string textOf(const std::string& line, const std::string& attribute) {
    const std::string begin = " " + attribute + "=\"";
    const size_t at = line.find(begin);
    if (at == std::string::npos) return "";
    const size_t from = at + begin.size();
    return line.substr(from, line.find('"', from) - from);
}

int numberOf(const std::string& line, const std::string& attribute) {
    return std::atoi(textOf(line, attribute).c_str());
}

}   // namespace

Atlas::Atlas(const std::string& name) : name_(name) {
    for (const Region& region : readAtlas("art/atlases/" + name + ".txt").regions) regions_[region.name] = region;

    std::ifstream list("out/atlas/" + name + ".xml");
    for (std::string line; std::getline(list, line);)
        if (const std::string picture = textOf(line, "name"); !picture.empty())
            patches_[picture].push_back({numberOf(line, "page"), numberOf(line, "x"), numberOf(line, "y"),
                                         numberOf(line, "width"), numberOf(line, "height"), numberOf(line, "frameX"),
                                         numberOf(line, "frameY")});

    for (int page = 1;; ++page) {
        const std::string path = "out/atlas/" + name + (page > 1 ? "_" + std::to_string(page) : "") + ".png";
        cairo_surface_t* picture = cairo_image_surface_create_from_png(path.c_str());
        if (cairo_surface_status(picture) != CAIRO_STATUS_SUCCESS) break;
        pages_.push_back(picture);
    }
}

void Atlas::draw(cairo_t* c, const std::string& name, double x, double y, int frame) const {
    const bool still = frame < 0 && patches_.count(name);
    const auto found = patches_.find(still ? name : name + "000" + std::to_string(std::max(0, frame)));
    if (found == patches_.end()) throw std::runtime_error(name_ + ": no picture called " + name);
    for (const Patch& patch : found->second)
        copy(c, patch, 0, 0, patch.w, patch.h, x - patch.frameX, y - patch.frameY, patch.w, patch.h);
}

void Atlas::middle(cairo_t* c, const std::string& name, double x, double y, int frame) const {
    draw(c, name, x - wide(name) / 2, y - high(name) / 2, frame);
}

void Atlas::stretched(cairo_t* c, const std::string& name, double x, double y, double w, double h) const {
    const Patch& patch = patches_.at(name)[0];
    x = std::round(x);   // no seams between the patches
    y = std::round(y);
    double sliceX = 0, sliceY = 0, sliceW = patch.w, sliceH = patch.h;
    std::sscanf(regions_.at(name).text("slice").c_str(), "%lf,%lf,%lf,%lf", &sliceX, &sliceY, &sliceW, &sliceH);
    const double right = patch.w - sliceX - sliceW, foot = patch.h - sliceY - sliceH;   // what does not stretch
    const double fromX[] = {0, sliceX, sliceX + sliceW, double(patch.w)}, toX[] = {0, sliceX, w - right, w};
    const double fromY[] = {0, sliceY, sliceY + sliceH, double(patch.h)}, toY[] = {0, sliceY, h - foot, h};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            copy(c, patch, fromX[column], fromY[row], fromX[column + 1] - fromX[column], fromY[row + 1] - fromY[row],
                 x + toX[column], y + toY[row], toX[column + 1] - toX[column], toY[row + 1] - toY[row]);
}

void Atlas::copy(cairo_t* c, const Patch& patch, double fromX, double fromY, double fromW, double fromH, double x,
                 double y, double w, double h) const {
    if (fromW < 0.5 || fromH < 0.5 || w < 0.5 || h < 0.5) return;
    cairo_surface_t* picture =
        cairo_surface_create_for_rectangle(pages_.at(patch.page), patch.x + fromX, patch.y + fromY, fromW, fromH);
    cairo_save(c);
    cairo_rectangle(c, x, y, w, h);
    cairo_clip(c);
    cairo_translate(c, x, y);
    cairo_scale(c, w / fromW, h / fromH);
    cairo_set_source_surface(c, picture, 0, 0);
    cairo_pattern_set_extend(cairo_get_source(c), CAIRO_EXTEND_PAD);
    cairo_paint(c);
    cairo_restore(c);
    cairo_surface_destroy(picture);
}

}   // namespace art::ui
