#include "runtime/render/texture_file.h"

#include "runtime/base/value.h"
#include "runtime/files/rouse.h"
#include "runtime/render/picture_file.h"

#include <array>
#include <asio/post.hpp>
#include <asio/thread_pool.hpp>
#include <future>
#include <iterator>
#include <SDL_thread.h>
#include <thread>

extern "C" {
#include <astcenc.h>
}

namespace zenka {

namespace {

constexpr std::string_view ASTC{"\x13\xAB\xA1\x5C"}, PNG{"\x89PNG\r\n\x1A\n"}, JPEG{"\xFF\xD8\xFF"};
constexpr std::size_t ASTC_HEAD = 16, ASTC_BLOCK = 16;
constexpr int LARGEST = 4096;

// The GPU's names for ASTC follow each other in this order of block sizes.
constexpr unsigned FIRST_FORMAT = 0x93B0;
constexpr std::array<int, 2> BLOCKS[] = {{4, 4}, {5, 4},  {5, 5},  {6, 5},  {6, 6},   {8, 5},   {8, 6},
                                         {8, 8}, {10, 5}, {10, 6}, {10, 8}, {10, 10}, {12, 10}, {12, 12}};

int littleEndian(std::string_view bytes) {
    int number = 0;
    for (std::size_t i = bytes.size(); i-- > 0;) number = number << 8 | static_cast<unsigned char>(bytes[i]);
    return number;
}

std::size_t bigEndian(std::string_view bytes) {
    std::size_t number = 0;
    for (const char byte : bytes) number = number << 8 | static_cast<unsigned char>(byte);
    return number;
}

// Preparing to unpack takes as long as unpacking a page, so each thread keeps what it has prepared.
class Unpacker {
public:
    ~Unpacker() { astcenc_context_free(context_); }

    void unpack(const std::array<int, 2>& block, std::string_view blocks, Pixels& pixels) {
        prepare(block);
        void* rows = pixels.bytes.data();
        astcenc_image image{static_cast<unsigned>(pixels.width), static_cast<unsigned>(pixels.height), 1,
                            ASTCENC_TYPE_U8, &rows};
        constexpr astcenc_swizzle AS_IT_IS{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
        const auto* data = reinterpret_cast<const std::uint8_t*>(blocks.data());
        astcenc_decompress_reset(context_);
        if (astcenc_decompress_image(context_, data, blocks.size(), &image, &AS_IT_IS, 0) != ASTCENC_SUCCESS)
            throw DataError("a texture cannot be unpacked");
    }

private:
    void prepare(const std::array<int, 2>& block) {
        if (context_ && block == block_) return;

        astcenc_context_free(std::exchange(context_, nullptr));
        astcenc_config config{};
        if (astcenc_config_init(ASTCENC_PRF_LDR, static_cast<unsigned>(block[0]), static_cast<unsigned>(block[1]), 1,
                                ASTCENC_PRE_FASTEST, ASTCENC_FLG_DECOMPRESS_ONLY, &config) != ASTCENC_SUCCESS ||
            astcenc_context_alloc(&config, 1, &context_) != ASTCENC_SUCCESS)
            throw DataError("textures cannot be unpacked on this machine");
        block_ = block;
    }

    astcenc_context* context_ = nullptr;
    std::array<int, 2> block_{};
};

struct PackedPage {
    std::string_view file;        // of an ASTC page its blocks
    std::array<int, 2> block{};   // none: a picture
    int width = 0, height = 0;
};

Pixels unpack(const PackedPage& page) {
    if (page.block[0] == 0) return unpackPicture(page.file);

    thread_local Unpacker unpacker;
    Pixels pixels{page.width, page.height, {}};
    pixels.bytes.resize(static_cast<std::size_t>(page.width) * static_cast<std::size_t>(page.height) * 4);
    unpacker.unpack(page.block, page.file, pixels);
    return pixels;
}

// These cores have no other work, or a page that the player waits for would stand behind whatever is loading.
std::future<Pixels> unpackElsewhere(const PackedPage& page, std::shared_ptr<const std::string> bytes) {
    static asio::thread_pool cores(std::max(2u, std::thread::hardware_concurrency()) - 1);
    std::packaged_task<Pixels()> task([page, bytes = std::move(bytes)] { return unpack(page); });
    auto pixels = task.get_future();
    asio::post(cores, [task = std::move(task)]() mutable {
        task();
        SDL_TLSCleanup();   // see Workers
        if (auto* const wake = rouse.load()) wake();
    });
    return pixels;
}

}   // namespace

struct TextureFile::Sheets {
    struct Sheet : PackedPage {
        Pixels first = {};                 // of a picture, whose size they told
        std::future<Pixels> coming = {};   // from another core
    };
    std::shared_ptr<const std::string> bytes;
    std::vector<Sheet> all;

    void add(std::string_view& rest);
    bool prepare(std::size_t index);
    Pixels take(std::size_t index);
};

// Takes the next page off the file.
void TextureFile::Sheets::add(std::string_view& rest) {
    Sheet sheet;
    if (rest.starts_with(ASTC) && rest.size() >= ASTC_HEAD) {
        sheet.block = {rest[4], rest[5]};
        sheet.width = littleEndian(rest.substr(7, 3));
        sheet.height = littleEndian(rest.substr(10, 3));
        const bool known = std::ranges::find(BLOCKS, sheet.block) != std::end(BLOCKS) && rest[6] == 1;
        if (!known || sheet.width < 1 || sheet.height < 1 || sheet.width > LARGEST || sheet.height > LARGEST)
            throw DataError("a texture has a size that does not exist");
        const auto count = [](int length, int block) { return static_cast<std::size_t>((length + block - 1) / block); };
        const std::size_t size = count(sheet.width, sheet.block[0]) * count(sheet.height, sheet.block[1]) * ASTC_BLOCK;
        if (rest.size() - ASTC_HEAD < size) throw DataError("a texture ends too early");
        sheet.file = rest.substr(ASTC_HEAD, size);
        rest.remove_prefix(ASTC_HEAD + size);
    } else if (rest.starts_with(PNG)) {
        std::size_t end = PNG.size();
        for (bool last = false; !last;) {   // a length, a name, the data, a check sum
            if (rest.size() < end + 12) throw DataError("a picture ends too early");
            last = rest.substr(end + 4, 4) == "IEND";
            end += 12 + bigEndian(rest.substr(end, 4));
        }
        sheet.file = rest.substr(0, end);
        rest.remove_prefix(std::min(end, rest.size()));
    } else if (rest.starts_with(JPEG)) {
        sheet.file = std::exchange(rest, {});
    } else {
        throw DataError("this is no texture");
    }
    if (sheet.width == 0) {
        sheet.first = unpackPicture(sheet.file);
        sheet.width = sheet.first.width, sheet.height = sheet.first.height;
    }
    all.push_back(std::move(sheet));
}

bool TextureFile::Sheets::prepare(std::size_t index) {
    Sheet& sheet = all[index];
    if (!sheet.first.bytes.empty() || (sheet.block[0] != 0 && gpuReadsAstc)) return true;
    if (!sheet.coming.valid()) sheet.coming = unpackElsewhere(sheet, bytes);
    return sheet.coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

Pixels TextureFile::Sheets::take(std::size_t index) {
    Sheet& sheet = all[index];
    if (!sheet.first.bytes.empty()) return std::exchange(sheet.first, {});
    if (sheet.coming.valid()) return sheet.coming.get();
    if (sheet.block[0] == 0 || !gpuReadsAstc) return unpack(sheet);

    const auto format = std::ranges::find(BLOCKS, sheet.block) - std::begin(BLOCKS);
    return {sheet.width,
            sheet.height,
            {sheet.file.begin(), sheet.file.end()},
            FIRST_FORMAT + static_cast<unsigned>(format)};
}

bool TextureFile::isOne(std::string_view bytes) {
    return bytes.starts_with(ASTC) || bytes.starts_with(PNG) || bytes.starts_with(JPEG);
}

TextureFile::TextureFile(std::shared_ptr<const std::string> bytes) : sheets_(std::make_shared<Sheets>()) {
    sheets_->bytes = std::move(bytes);
    std::string_view rest = *sheets_->bytes;
    do sheets_->add(rest);
    while (!rest.empty());
}

std::vector<Ref<Page>> TextureFile::pages() const {
    // What was unpacked for a page goes with it, or it would stay for as long as the file if nobody has drawn it.
    struct Sheet {
        const std::shared_ptr<Sheets> sheets;
        const std::size_t index;
        ~Sheet() { sheets->all[index].coming = {}; }
    };
    std::vector<Ref<Page>> pages;
    for (std::size_t i = 0; i < sheets_->all.size(); ++i) {
        const auto sheet = std::make_shared<const Sheet>(sheets_, i);
        pages.push_back(make<Page>(
            sheets_->all[i].width, sheets_->all[i].height, [sheet] { return sheet->sheets->take(sheet->index); },
            [sheet] { return sheet->sheets->prepare(sheet->index); }));
    }
    return pages;
}

Ref<Texture> TextureFile::picture() const { return make<Texture>(pages()[0]); }

}   // namespace zenka
