#include "runtime/render/picture_file.h"

#include <SDL_image.h>
#include <memory>
#include <stdexcept>

namespace zenka {

namespace {

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

[[noreturn]] void fail(const std::string& path) { throw std::runtime_error(path + ": " + SDL_GetError()); }

} // namespace

Pixels readPicture(const std::string& path) {
    const Surface file(IMG_Load(path.c_str()), SDL_FreeSurface);
    if (!file) fail(path);
    const Surface plain(SDL_ConvertSurfaceFormat(file.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!plain) fail(path);

    Pixels pixels{plain->w, plain->h, {}};
    pixels.bytes.reserve(static_cast<std::size_t>(plain->w) * plain->h * 4);
    for (int y = 0; y < plain->h; ++y) {
        const auto* pixel = static_cast<const std::uint8_t*>(plain->pixels) + y * plain->pitch;
        for (int x = 0; x < plain->w; ++x, pixel += 4) {
            for (int part = 0; part < 3; ++part)
                pixels.bytes.push_back(static_cast<std::uint8_t>((pixel[part] * pixel[3] + 127) / 255));
            pixels.bytes.push_back(pixel[3]);
        }
    }
    return pixels;
}

void writePicture(const std::string& path, const Pixels& pixels) {
    auto* const bytes = const_cast<std::uint8_t*>(pixels.bytes.data());   // SDL only reads them
    const Surface plain(SDL_CreateRGBSurfaceWithFormatFrom(bytes, pixels.width, pixels.height, 32, pixels.width * 4,
                                                           SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
    if (!plain || IMG_SavePNG(plain.get(), path.c_str()) != 0) fail(path);
}

Ref<Page> pageFrom(const std::string& path) {
    const auto first = std::make_shared<Pixels>(readPicture(path));
    return make<Page>(first->width, first->height, [path, first] {
        return first->bytes.empty() ? readPicture(path) : std::exchange(*first, {});
    });
}

} // namespace zenka
