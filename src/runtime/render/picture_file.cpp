#include "runtime/render/picture_file.h"

#include "runtime/base/value.h"
#include "runtime/files/file.h"

#include <memory>
#include <SDL_image.h>
#include <stdexcept>

namespace zenka {

namespace {

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

[[noreturn]] void fail(const std::string& path) { throw std::runtime_error(path + ": " + SDL_GetError()); }

}   // namespace

Pixels unpackPicture(std::string_view file) {
    static const int prepared = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);   // once, for all threads
    (void)prepared;
    // Only these two kinds: the library would try a dozen others on whatever comes from outside.
    SDL_RWops* const bytes = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    const Surface picture(file.starts_with("\xFF\xD8") ? IMG_LoadJPG_RW(bytes) : IMG_LoadPNG_RW(bytes),
                          SDL_FreeSurface);
    SDL_FreeRW(bytes);
    const Surface plain(picture ? SDL_ConvertSurfaceFormat(picture.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                        SDL_FreeSurface);
    if (!plain) throw DataError(std::string("a picture cannot be read: ") + SDL_GetError());

    Pixels pixels{plain->w, plain->h, std::vector<std::uint8_t>(static_cast<std::size_t>(plain->w) * plain->h * 4)};
    std::uint8_t* out = pixels.bytes.data();
    for (int y = 0; y < plain->h; ++y) {
        const auto* pixel = static_cast<const std::uint8_t*>(plain->pixels) + y * plain->pitch;
        for (int x = 0; x < plain->w; ++x, pixel += 4, out += 4) {
            for (int part = 0; part < 3; ++part)
                out[part] = static_cast<std::uint8_t>((pixel[part] * pixel[3] + 127) / 255);
            out[3] = pixel[3];
        }
    }
    return pixels;
}

Pixels readPicture(const std::string& path) {
    const auto file = readFile(path);
    if (!file) throw std::runtime_error(path + ": there is no such file");
    try {
        return unpackPicture(*file);
    } catch (const DataError& error) {
        throw std::runtime_error(path + ": " + error.what());
    }
}

namespace {
// Looks at the pixels, which have to stay.
Surface surfaceOf(const Pixels& pixels) {
    auto* const bytes = const_cast<std::uint8_t*>(pixels.bytes.data());   // SDL only reads them
    return {SDL_CreateRGBSurfaceWithFormatFrom(bytes, pixels.width, pixels.height, 32, pixels.width * 4,
                                               SDL_PIXELFORMAT_RGBA32),
            SDL_FreeSurface};
}
}   // namespace

void writePicture(const std::string& path, const Pixels& pixels) {
    const Surface plain = surfaceOf(pixels);
    if (!plain || IMG_SavePNG(plain.get(), path.c_str()) != 0) fail(path);
}

std::string packJpeg(const Pixels& pixels, int quality) {
    constexpr std::size_t HEAD = 4096;   // no picture of ours gets larger by being packed
    std::string file(pixels.bytes.size() + HEAD, '\0');
    const Surface plain = surfaceOf(pixels);
    SDL_RWops* const out = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
    if (!plain || IMG_SaveJPG_RW(plain.get(), out, 0, quality) != 0) {
        SDL_RWclose(out);
        fail("a picture cannot be packed");
    }
    file.resize(static_cast<std::size_t>(SDL_RWtell(out)));
    SDL_RWclose(out);
    return file;
}

Ref<Page> pageFrom(const std::string& path) {
    const auto first = std::make_shared<Pixels>(readPicture(path));
    return make<Page>(first->width, first->height,
                      [path, first] { return first->bytes.empty() ? readPicture(path) : std::exchange(*first, {}); });
}

}   // namespace zenka
