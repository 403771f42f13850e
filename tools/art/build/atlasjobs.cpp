#include "tools/art/build/jobs.h"
#include "tools/art/build/regionframes.h"
#include "tools/art/kit/uses.h"
#include "tools/art/pages/atlaswriter.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <stdexcept>

namespace art {
namespace {

// A picture larger than a page comes in parts of the same name. Each reaches under the next one: the edge of a part is
// soft when the game scales it.
void addPicture(pages::AtlasWriter& writer, const RegionFrame& frame, Canvas& picture) {
    const ui::Region& region = *frame.region;
    const Area all{0, 0, picture.w, picture.h};
    const bool keepsBorders = region.has("slice") || region.has("whole");
    const Area seen = keepsBorders ? all : coveredArea(picture, 1).value_or(all);

    const int reach = reachOf(region);
    const int across = (seen.w + pages::WIDEST - 1) / pages::WIDEST,
              down = (seen.h + pages::HIGHEST - 1) / pages::HIGHEST;
    for (int row = 0; row < down; ++row)
        for (int column = 0; column < across; ++column) {
            const int x0 = seen.w * column / across, x1 = seen.w * (column + 1) / across + (column + 1 < across);
            const int y0 = seen.h * row / down, y1 = seen.h * (row + 1) / down + (row + 1 < down);
            const Area part{seen.x + x0, seen.y + y0, x1 - x0, y1 - y0};
            std::optional<Area> whole;
            if (reach || part.w != all.w || part.h != all.h)
                whole = {reach - part.x, reach - part.y, all.w - 2 * reach, all.h - 2 * reach};
            writer.add(frame.name, picture, part, whole, region.text("slice"));
        }
}

// A region that an artist has finished: finished/atlas/<atlas>/<region>.png, at the size that the window expects.
std::string finishedFolder(const std::string& atlas) { return "finished/atlas/" + atlas + "/"; }

Canvas readPicture(const std::string& file) {
    cairo_surface_t* surface = cairo_image_surface_create_from_png(file.c_str());
    if (const cairo_status_t status = cairo_surface_status(surface))
        throw std::runtime_error(file + ": " + cairo_status_to_string(status));
    Canvas picture(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    cairo_set_source_surface(picture.c, surface, 0, 0);
    cairo_paint(picture.c);
    cairo_surface_destroy(surface);
    return picture;
}

Canvas pictureOf(const RegionFrame& frame, const std::string& atlas) {
    const std::string file = finishedFolder(atlas) + frame.name + ".png";
    return std::filesystem::exists(file) ? readPicture(file) : draw(frame);
}

std::string finishedIn(const std::string& atlas) {
    std::set<std::string> files;
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(finishedFolder(atlas), none)) {
        std::ifstream file(entry.path(), std::ios::binary);
        files.insert(entry.path().filename().string() + " " + sumOf({std::istreambuf_iterator<char>(file), {}}) + "\n");
    }
    std::string list;
    for (const std::string& file : files) list += file;
    return list;
}

using Complaints = std::vector<std::string>;

// A clip takes every picture that begins with its name. Only a button with all its states can bear a longer neighbour:
// its own four come first.
bool takesNeighbours(const std::vector<RegionFrame>& frames) {
    const bool isClip = frames[0].name != frames[0].region->name, isButton = !frames[0].state.empty();
    return isClip && !(isButton && frames.size() >= 4);
}

void checkNames(const std::vector<ui::Region>& regions, const std::vector<std::string>& greedy,
                Complaints& complaints) {
    std::map<std::string, std::string> places;
    for (const ui::Region& region : regions) {
        const auto [known, isNew] = places.emplace(region.name, region.place);
        if (!isNew) complaints.push_back(region.place + ": '" + region.name + "' is already at " + known->second);
        for (const std::string& clip : greedy)
            if (region.name != clip && region.name.rfind(clip, 0) == 0)
                complaints.push_back(region.place + ": '" + region.name + "' would play in the clip '" + clip + "'");
    }
}

std::string joined(const Complaints& complaints) {
    std::string lines;
    for (const std::string& complaint : complaints) lines += (lines.empty() ? "" : "\n") + complaint;
    return lines;
}

void drawAtlas(const std::string& recipe, const std::string& folder) {
    const ui::AtlasFile atlas = ui::readAtlas(recipe);
    const std::string path = folder + "/atlas/" + atlas.name;
    std::filesystem::create_directories(atlas.loose ? path : folder + "/atlas");

    Complaints complaints = atlas.complaints;
    std::vector<std::string> greedy;
    pages::AtlasWriter writer;
    for (const ui::Region& region : atlas.regions) {
        try {
            const std::vector<RegionFrame> frames = framesOf(region);
            if (takesNeighbours(frames)) greedy.push_back(region.name);
            for (const RegionFrame& frame : frames) {
                Canvas picture = pictureOf(frame, atlas.name);
                if (atlas.loose) picture.save(path + "/" + frame.name);
                else addPicture(writer, frame, picture);
            }
        } catch (const std::exception& e) {
            complaints.push_back(region.place + ": " + e.what());
        }
    }
    checkNames(atlas.regions, greedy, complaints);
    if (!complaints.empty()) throw std::runtime_error(joined(complaints));
    if (!atlas.loose) writer.write(path, pages::Paging::SEVERAL);
}

}   // namespace

std::vector<Job> atlasJobs() {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator("art/atlases"))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    std::sort(files.begin(), files.end());

    std::vector<Job> jobs;
    for (const std::filesystem::path& file : files)
        jobs.push_back({"atlas/" + file.stem().string(),
                        [file](const std::string& folder) { drawAtlas(file.string(), folder); },
                        finishedIn(file.stem())});
    return jobs;
}

}   // namespace art
