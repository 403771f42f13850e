// What it costs to build a frame, against a bare loop that writes the same vertices. All in one run, turn by turn,
// so that a busy machine slows both.
#include "runtime/display/drawing.h"
#include "runtime/display/image.h"
#include "runtime/text/label.h"
#include "tests/support/allocations.h"
#include "tests/support/gamefonts.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace zenka {
namespace {

constexpr int CONTAINERS = 100, IMAGES = 100, TURNS = 400;

template <class Work> double microseconds(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count();
}

double median(std::vector<double> values) {
    std::nth_element(values.begin(), values.begin() + values.size() / 2, values.end());
    return values[values.size() / 2];
}

// Where everything is in a turn, for the tree and for the bare loop.
struct Place {
    float x, y, rotation;
};
Place containerPlace(int container, int turn) { return {container * 9.f + turn * 0.01f, container * 6.f, 0}; }
Place imagePlace(int image, int turn) {
    return {image % 10 * 12.f + turn * 0.1f, image / 10 * 12.f, image + turn * 0.05f};
}
float alphaOf(int container, int turn) { return 0.5f + (container + turn) % 100 * 0.005f; }

void writeBare(std::vector<Drawing::Quad>& quads, int turn) {
    Drawing::Quad* quad = quads.data();
    for (int c = 0; c < CONTAINERS; ++c) {
        const Place around = containerPlace(c, turn);
        const auto colour = static_cast<std::uint32_t>(alphaOf(c, turn) * 255 + 0.5f) * 0x01010101u;
        for (int i = 0; i < IMAGES; ++i, ++quad) {
            const Place place = imagePlace(i, turn);
            const float x = around.x + place.x, y = around.y + place.y;
            const float cosine = 4 * std::cos(place.rotation), sine = 4 * std::sin(place.rotation);
            quad->corners[0] = {x - cosine + sine, y - sine - cosine, 0, colour};
            quad->corners[1] = {x + cosine + sine, y + sine - cosine, 8, colour};
            quad->corners[2] = {x - cosine - sine, y - sine + cosine, 8 << 16, colour};
            quad->corners[3] = {x + cosine - sine, y + sine + cosine, 8 | 8 << 16, colour};
        }
    }
}

void report(const char* what, double time, double bare) {
    std::printf("%-46s %9.2f us %8.3f times the bare loop\n", what, time, time / bare);
}

struct Scene {
    Scene(int boxes, int imagesEach) {
        const Ref<Page> page = make<Page>(256, 256);
        const Ref<Texture> texture = make<Texture>(8, 8, std::vector<Texture::Part>{{page, {0, 0, 8, 8}, 0, 0, 8, 8}});
        for (int c = 0; c < boxes; ++c) {
            containers.push_back(stage->addChild(make<Display>()));
            for (int i = 0; i < imagesEach; ++i) {
                images.push_back(containers.back()->addChild(make<Image>(texture)));
                images.back()->setPivot(4, 4);
            }
        }
    }
    const Ref<Stage> stage = make<Stage>(960, 640);
    std::vector<Display*> containers;
    std::vector<Image*> images;
};

// 20 places with 19 pictures and 3 labels each, all outlined. One label counts up.
void runTown(double loop) {
    const Scene town(20, 19);
    std::vector<Label*> labels;
    for (Display* place : town.containers)
        for (const char* text : {"云海关 · 第三阵", "Lv.36", "720 / 1000"})
            labels.push_back(place->addChild(make<Label>(text, TextStyle{.size = 16, .outline = 1})));
    Label* const number = labels[30];

    std::vector<double> counting, longer, coming;
    std::size_t allocated = 0;
    const auto show = [&](int value) {
        char text[16];
        std::snprintf(text, sizeof text, "%d", value);
        return microseconds([&] {
            glyphPages().nextFrame();
            number->setText(text);
            town.stage->draw();
        });
    };
    for (int turn = 0; turn < TURNS; ++turn) {
        show(100'000 + turn % 100);
        const std::size_t before = allocations;
        const double time = show(200'000 + turn % 100);
        if (turn > 100) allocated += allocations - before;   // all its digits are there
        counting.push_back(time);
        longer.push_back(show(turn % 2 ? 1000 : 99'999));
        coming.push_back(microseconds([&] {
            town.images[200]->setVisible(turn % 2);
            town.stage->draw();
        }));
    }
    std::printf("\na town of 400 objects and 60 labels, %zu draws\n", town.stage->drawing().batches().size());
    report("a number counts up", median(counting), loop);
    std::printf("  with %zu allocations\n", allocated);
    report("it gets a digit more or less", median(longer), loop);
    report("one thing comes or goes", median(coming), loop);
}

void run() {
    const Scene scene(CONTAINERS, IMAGES), town(20, 20);
    const auto& [stage, containers, images] = scene;
    std::vector<Drawing::Quad> quads(CONTAINERS * IMAGES);

    std::vector<double> bare, moving, leaves, still, ratios, leaf, coming;
    std::size_t allocated = 0;
    for (int turn = 0; turn < TURNS; ++turn) {
        bare.push_back(microseconds([&] { writeBare(quads, turn); }));
        const std::size_t before = allocations;
        moving.push_back(microseconds([&] {
            for (int c = 0; c < CONTAINERS; ++c) {
                const Place around = containerPlace(c, turn);
                containers[c]->moveTo(around.x, around.y);
                containers[c]->setAlpha(alphaOf(c, turn));
                for (int i = 0; i < IMAGES; ++i) {
                    const Place place = imagePlace(i, turn);
                    Image* const image = images[c * IMAGES + i];
                    image->moveTo(place.x, place.y);
                    image->setRotation(place.rotation);
                }
            }
            stage->draw();
        }));
        if (turn > 1) allocated += allocations - before;
        ratios.push_back(moving.back() / bare.back());

        for (std::size_t i = 0; i < quads.size(); ++i)
            for (int k = 0; k < 4; ++k) {
                const auto &one = quads[i].corners[k], &other = stage->drawing().quads()[i].corners[k];
                if (std::abs(one.x - other.x) + std::abs(one.y - other.y) > 0.01f || one.texel != other.texel ||
                    one.colour != other.colour) {
                    std::printf("quad %zu differs in turn %d\n", i, turn);
                    std::exit(1);
                }
            }

        leaves.push_back(microseconds([&] {
            for (Image* image : images) image->setX(image->x() + 0.1f);
            stage->draw();
        }));
        still.push_back(microseconds([&] { stage->draw(); }));

        town.stage->draw();
        leaf.push_back(microseconds([&] {
                           for (int i = 0; i < 100; ++i) {
                               town.images[200]->setX(static_cast<float>(turn + i));
                               town.stage->draw();
                           }
                       }) /
                       100);
        coming.push_back(microseconds([&] {
            town.images[200]->setVisible(turn % 2);
            town.stage->draw();
        }));
    }
    const double loop = median(bare);
    report("bare loop, 10,000 images", loop, loop);
    report("all moving, containers too", median(moving), loop);
    std::printf("  turn by turn a median of %.3f times, and %zu allocations a frame\n", median(ratios),
                allocated / (TURNS - 2));
    report("only the images moving", median(leaves), loop);
    report("nothing moving", median(still), loop);
    std::printf("\na town of 400 objects\n");
    report("one leaf moving", median(leaf), loop);
    std::printf("  that is %.1f times a leaf's share when all 10,000 move\n",
                median(leaf) / median(leaves) * CONTAINERS * IMAGES);
    report("one thing comes or goes", median(coming), loop);
    runTown(loop);
}

}   // namespace
}   // namespace zenka

int main() { zenka::run(); }
