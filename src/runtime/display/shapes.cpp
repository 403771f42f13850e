#include "runtime/display/shapes.h"

#include "runtime/display/texture.h"

#include <cmath>

namespace zenka {

namespace {

// How far a point lies outside an ellipse around the origin; close to its edge, where it matters, this is exact enough.
float distance(Point point, Point radii) {
    const float x = point.x / radii.x, y = point.y / radii.y;
    const float from = std::hypot(x, y), steep = std::hypot(x / radii.x, y / radii.y);
    return steep > 0 ? from * (from - 1) / steep : -std::min(radii.x, radii.y);
}

Pixels paintEllipse(int width, int height, Point size, const Brush& brush) {
    Pixels pixels{width, height, {}};
    pixels.bytes.reserve(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
    const Point radii{size.x / 2, size.y / 2};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const float out =
                distance({static_cast<float>(x) + 0.5f - radii.x, static_cast<float>(y) + 0.5f - radii.y}, radii);
            const float all = std::clamp(0.5f - out, 0.f, 1.f);
            const float inner = std::clamp(0.5f - out - brush.lineWidth, 0.f, all);
            const float line = all - inner, fill = inner * brush.alpha;
            for (const int shift : {16, 8, 0}) {
                const auto part = [&](Colour colour) { return static_cast<float>(colour >> shift & 255); };
                pixels.bytes.push_back(
                    static_cast<std::uint8_t>(std::lround(part(brush.line) * line + part(brush.fill) * fill)));
            }
            pixels.bytes.push_back(static_cast<std::uint8_t>(std::lround(255 * (line + fill))));
        }
    return pixels;
}

}   // namespace

Ref<Texture> ellipse(float width, float height, const Brush& brush) {
    const int across = std::max(1, static_cast<int>(std::ceil(width))),
              down = std::max(1, static_cast<int>(std::ceil(height)));
    return make<Texture>(make<Page>(across, down, [=] { return paintEllipse(across, down, {width, height}, brush); }));
}

}   // namespace zenka
