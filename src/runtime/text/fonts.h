// The game's fonts: each a name, a file for its plain letters and one for its bold ones. What a font lacks comes
// from the stand-ins. Measures are shares of the text's size and do not depend on the screen.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace zenka {

struct FontFile {
    std::string path;
    int face = 0;   // its place in a collection
};

// One letter as it is drawn for a text: of this size in pixels, with this outline.
struct GlyphKey {
    std::uint16_t glyph;
    std::uint16_t size;   // in 1/64 pixel
    std::uint8_t file;
    std::uint8_t outline;   // in 1/8 pixel; 0: the letter itself
    std::uint8_t shift;     // to the right, in 1/4 pixel
    bool thick;             // a bold letter of a font without bold ones
    bool slanted;
    bool operator==(const GlyphKey&) const = default;
};

struct GlyphPicture {
    int width = 0, height = 0;
    int left = 0, top = 0;   // from the pen, which stands on the base line, to its upper left corner
    std::vector<std::uint8_t> coverage;
};

class Fonts {
public:
    // All fonts have lines of the same height, so that a letter of a stand-in never moves a line.
    static constexpr float LINE = 1.125f;
    static constexpr float BASELINE = 0.94f;

    struct Shape {
        std::uint16_t glyph = 0;
        std::uint8_t file = 0xFF;   // that is: not looked for yet
        bool thick = false;
        float advance = 0;
        bool isUnseen() const { return glyph == 0 && advance == 0; }
    };

    Fonts();
    ~Fonts();

    // The first font added also stands for names that nobody has added. False if a file cannot be read.
    [[nodiscard]] bool add(std::string_view name, const FontFile& plain, const FontFile& bold = {});
    [[nodiscard]] bool addStandIn(const FontFile& file);
    // All fonts of a list: a line a font, with its name and its files in the folder; "*" names a stand-in.
    [[nodiscard]] bool addAll(const std::string& list, const std::string& folder);
    std::uint8_t find(std::string_view name) const;

    const Shape& shape(std::uint8_t font, bool bold, char32_t character);
    void draw(const GlyphKey& key, GlyphPicture& picture);

private:
    using Block = std::array<Shape, 256>;
    struct Font {
        std::string name;
        std::uint8_t plain;
        std::uint8_t bold;                                                  // the plain one if there is none
        std::array<std::array<std::unique_ptr<Block>, 0x1100>, 2> shapes;   // by bold, then by character
    };
    struct Files;

    Shape findShape(const Font& font, bool bold, char32_t character) const;

    std::unique_ptr<Files> files_;
    std::vector<std::unique_ptr<Font>> fonts_;
    std::vector<std::uint8_t> standIns_;
};

Fonts& fonts();   // the game's

}   // namespace zenka
