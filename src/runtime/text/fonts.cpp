#include "runtime/text/fonts.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

namespace zenka {
namespace {

constexpr std::uint8_t NONE = 0xFF;

// Directions, joiners and variants of pictures: they have no look of their own.
bool isUnseen(char32_t c) {
    return c < 0x20 || (c >= 0x200B && c < 0x2010) || (c >= 0x2028 && c < 0x202F) || (c >= 0x2060 && c < 0x2070) ||
           (c >= 0xFE00 && c < 0xFE10) || c == 0xFEFF;
}

// Puts a letter into the picture; where something is there already, the stronger one stays.
void layOver(GlyphPicture& picture, const FT_Bitmap& letter, int x, int y, float strength) {
    const unsigned weight = static_cast<unsigned>(strength * 256);
    for (unsigned row = 0; row < letter.rows; ++row) {
        const std::uint8_t* from = letter.buffer + row * letter.pitch;
        std::uint8_t* to = picture.coverage.data() + (y + row) * picture.width + x;
        for (unsigned column = 0; column < letter.width; ++column)
            to[column] = std::max(to[column], static_cast<std::uint8_t>(from[column] * weight >> 8));
    }
}

}   // namespace

struct Fonts::Files {
    Files() {
        if (FT_Init_FreeType(&library)) throw std::runtime_error("the font library does not start");
    }
    ~Files() { FT_Done_FreeType(library); }   // with its faces
    Files(const Files&) = delete;

    std::uint8_t open(const FontFile& file) {
        FT_Face face;
        if (faces.size() == NONE || FT_New_Face(library, file.path.c_str(), file.face, &face)) return NONE;
        faces.push_back(face);
        return static_cast<std::uint8_t>(faces.size() - 1);
    }

    FT_Library library = nullptr;
    std::vector<FT_Face> faces;
};

Fonts::Fonts() : files_(std::make_unique<Files>()) {}
Fonts::~Fonts() = default;

bool Fonts::add(std::string_view name, const FontFile& plain, const FontFile& bold) {
    auto font = std::make_unique<Font>();
    font->name = name;
    font->plain = files_->open(plain);
    font->bold = bold.path.empty() ? font->plain : files_->open(bold);
    if (font->plain == NONE || font->bold == NONE) return false;
    fonts_.push_back(std::move(font));
    return true;
}

bool Fonts::addStandIn(const FontFile& file) {
    const std::uint8_t opened = files_->open(file);
    if (opened == NONE) return false;
    standIns_.push_back(opened);
    return true;
}

bool Fonts::addAll(const std::string& list, const std::string& folder) {
    const auto file = [&](std::string words) -> FontFile {
        if (const std::size_t other = words.find('|'); other != words.npos)
            words = std::filesystem::exists(folder + words.substr(0, other)) ? words.substr(0, other)
                                                                             : words.substr(other + 1);
        const std::size_t colon = words.find(':');
        return {folder + words.substr(0, colon), colon == words.npos ? 0 : std::atoi(&words[colon + 1])};
    };
    std::ifstream lines(list);
    if (!lines) return false;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string name, plain, bold;
        words >> name >> plain >> bold;
        if (name.empty() || name[0] == '#') continue;
        if (!(name == "*" ? addStandIn(file(plain)) : add(name, file(plain), bold.empty() ? FontFile{} : file(bold))))
            return false;
    }
    return true;
}

std::uint8_t Fonts::find(std::string_view name) const {
    const auto found = std::ranges::find_if(fonts_, [&](const auto& font) { return font->name == name; });
    return found == fonts_.end() ? 0 : static_cast<std::uint8_t>(found - fonts_.begin());
}

const Fonts::Shape& Fonts::shape(std::uint8_t font, bool bold, char32_t character) {
    auto& block = fonts_.at(font)->shapes[bold][character >> 8];
    if (!block) block = std::make_unique<Block>();
    Shape& shape = (*block)[character & 0xFF];
    if (shape.file == NONE) shape = findShape(*fonts_[font], bold, character);
    return shape;
}

Fonts::Shape Fonts::findShape(const Font& font, bool bold, char32_t character) const {
    Shape shape{.file = bold ? font.bold : font.plain};
    if (isUnseen(character)) return shape;
    shape.thick = bold && font.bold == font.plain;

    shape.glyph = FT_Get_Char_Index(files_->faces[shape.file], character);
    for (const std::uint8_t standIn : standIns_) {
        if (shape.glyph) break;   // a character that nobody has stays the empty box of its own font
        const FT_UInt glyph = FT_Get_Char_Index(files_->faces[standIn], character);
        if (glyph) shape = {.glyph = static_cast<std::uint16_t>(glyph), .file = standIn, .thick = bold};
    }
    const FT_Face face = files_->faces[shape.file];
    FT_Fixed advance = 0;
    FT_Get_Advance(face, shape.glyph, FT_LOAD_NO_SCALE, &advance);
    shape.advance = static_cast<float>(advance) / face->units_per_EM;
    return shape;
}

void Fonts::draw(const GlyphKey& key, GlyphPicture& picture) {
    picture.width = picture.height = 0;
    const FT_Face face = files_->faces[key.file];
    // Light hinting puts the level strokes on whole pixels and leaves the widths alone.
    constexpr FT_Int32 HOW = FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP;
    if (FT_Set_Char_Size(face, 0, key.size, 72, 72) || FT_Load_Glyph(face, key.glyph, HOW)) return;
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return;

    FT_Outline& outline = face->glyph->outline;
    if (key.thick) FT_Outline_Embolden(&outline, key.size / 24);
    if (key.slanted) {
        const FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
        FT_Outline_Transform(&outline, &slant);
    }
    FT_Outline_Translate(&outline, key.shift * 16, 0);

    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const float outlineWidth = key.outline / 8.0f;
    const int edge = static_cast<int>(std::ceil(outlineWidth));
    picture.width = bitmap.width + 2 * edge;
    picture.height = bitmap.rows + 2 * edge;
    picture.left = face->glyph->bitmap_left - edge;
    picture.top = -face->glyph->bitmap_top - edge;
    picture.coverage.assign(picture.width * picture.height, 0);

    // An outline is the letter moved to all places within reach; at the rim it fades over one pixel.
    for (int y = -edge; y <= edge; ++y)
        for (int x = -edge; x <= edge; ++x) {
            const float reached = outlineWidth + 1 - std::hypot(static_cast<float>(x), static_cast<float>(y));
            if (reached > 0) layOver(picture, bitmap, edge + x, edge + y, std::min(reached, 1.0f));
        }
    if (edge == 0) return;

    // It is hollow where the letter covers it, or it would shine through when the text fades.
    for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
        for (int x = 0; x < static_cast<int>(bitmap.width); ++x)
            if (bitmap.buffer[y * bitmap.pitch + x] == 255) picture.coverage[(edge + y) * picture.width + edge + x] = 0;
}

Fonts& fonts() {
    static Fonts all;
    return all;
}

}   // namespace zenka
