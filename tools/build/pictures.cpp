#include "tools/build/pictures.h"

#include <cstring>
#include <SDL2/SDL_image.h>
#include <stdexcept>
#include <utility>

extern "C" {
#include <astcenc.h>
}

namespace assets {
namespace {

// What was compressed before stays as it is: to see a change here, delete ~/.cache/zenka/compressed.
// Lines stay clean at 5 x 5; larger blocks fray them, smaller ones take half as much room again.
constexpr unsigned BLOCK = 5;
constexpr float QUALITY = 10;   // of 100

using Photo = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Photo readPhoto(std::string_view bytes) {
    return {IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), SDL_FreeSurface};
}

void check(astcenc_error error) {
    if (error != ASTCENC_SUCCESS) throw std::runtime_error(astcenc_get_error_string(error));
}

std::string compressedPage(const std::string& png) {
    std::string_view bytes = png;
    const Surface surface = readPicture(bytes);
    const auto width = unsigned(cairo_image_surface_get_width(surface.get()));
    const auto height = unsigned(cairo_image_surface_get_height(surface.get()));
    const int pitch = cairo_image_surface_get_stride(surface.get());
    const bool opaque = cairo_image_surface_get_format(surface.get()) == CAIRO_FORMAT_RGB24;
    std::string pixels(size_t(width) * height * 4, '\0');
    for (unsigned y = 0; y < height; ++y) {
        const unsigned char* from = cairo_image_surface_get_data(surface.get()) + size_t(y) * size_t(pitch);
        char* to = &pixels[size_t(y) * width * 4];
        for (unsigned x = 0; x < width; ++x, from += 4, to += 4)
            to[0] = char(from[2]), to[1] = char(from[1]), to[2] = char(from[0]),
            to[3] = opaque ? '\xff' : char(from[3]);
    }

    astcenc_config config;
    check(astcenc_config_init(ASTCENC_PRF_LDR, BLOCK, BLOCK, 1, QUALITY, 0, &config));
    astcenc_context* made = nullptr;
    check(astcenc_context_alloc(&config, 1, &made));
    const std::unique_ptr<astcenc_context, decltype(&astcenc_context_free)> context(made, astcenc_context_free);

    void* slice = pixels.data();
    astcenc_image image{width, height, 1, ASTCENC_TYPE_U8, &slice};
    const astcenc_swizzle asTheyAre{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
    const size_t blocks = size_t((width + BLOCK - 1) / BLOCK) * ((height + BLOCK - 1) / BLOCK);
    std::string file{'\x13', '\xAB', '\xA1', '\x5C', char(BLOCK), char(BLOCK), 1};
    for (const unsigned side : {width, height, 1u})
        for (int shift = 0; shift < 24; shift += 8) file += char(side >> shift);
    const size_t head = file.size();
    file.resize(head + blocks * 16);
    check(astcenc_compress_image(context.get(), &image, &asTheyAre, reinterpret_cast<uint8_t*>(&file[head]),
                                 blocks * 16, 0));
    return file;
}

}   // namespace

Surface readPicture(std::string_view& bytes) {
    if (bytes.starts_with("\xFF\xD8")) {
        const Photo photo = readPhoto(std::exchange(bytes, {}));
        Surface surface(cairo_image_surface_create(CAIRO_FORMAT_RGB24, photo ? photo->w : 0, photo ? photo->h : 0),
                        cairo_surface_destroy);
        if (!photo || SDL_ConvertPixels(photo->w, photo->h, photo->format->format, photo->pixels, photo->pitch,
                                        SDL_PIXELFORMAT_ARGB8888, cairo_image_surface_get_data(surface.get()),
                                        cairo_image_surface_get_stride(surface.get())))
            throw std::runtime_error(SDL_GetError());
        cairo_surface_mark_dirty(surface.get());
        return surface;
    }
    const auto next = [](void* data, unsigned char* into, unsigned count) {
        auto& rest = *static_cast<std::string_view*>(data);
        if (count > rest.size()) return CAIRO_STATUS_READ_ERROR;
        std::memcpy(into, rest.data(), count);
        rest.remove_prefix(count);
        return CAIRO_STATUS_SUCCESS;
    };
    Surface surface(cairo_image_surface_create_from_png_stream(next, &bytes), cairo_surface_destroy);
    if (const auto status = cairo_surface_status(surface.get()))
        throw std::runtime_error(cairo_status_to_string(status));
    return surface;
}

std::string compressed(const std::vector<std::string>& pages) {
    std::string file;
    for (const std::string& page : pages) file += compressedPage(page);
    return file;
}

std::string photo(const std::string& picture) {
    const Photo surface = readPhoto(picture);
    std::string file(picture.size() + (1 << 20), '\0');
    SDL_RWops* out = SDL_RWFromMem(file.data(), int(file.size()));
    const bool written = surface && out && IMG_SaveJPG_RW(surface.get(), out, 0, 92) == 0;
    if (written) file.resize(size_t(SDL_RWtell(out)));
    if (out) SDL_RWclose(out);
    if (!written) throw std::runtime_error(SDL_GetError());
    return file;
}

}   // namespace assets
