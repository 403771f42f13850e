#include "runtime/text/richtext.h"

#include "runtime/text/fonts.h"
#include "runtime/text/utf8.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <utility>

namespace zenka {
namespace {

constexpr std::size_t MOST_OPEN_TAGS = 64;
constexpr unsigned LARGEST_SIZE = 120;

bool isSpace(char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; }

char lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }

bool same(std::string_view text, std::string_view lowerCase) { return std::ranges::equal(text, lowerCase, {}, lower); }

std::optional<std::uint32_t> number(std::string_view digits, int base) {
    std::uint32_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, base);
    if (error != std::errc() || end != digits.data() + digits.size()) return std::nullopt;
    return value;
}

// The character that a reference at the start of the text stands for; the reference is taken off.
std::optional<char32_t> takeReference(std::string_view& text) {
    constexpr std::size_t LONGEST = 10;
    if (text.front() != '&') return std::nullopt;
    const std::size_t end = text.substr(0, LONGEST).find(';');
    if (end == std::string_view::npos) return std::nullopt;

    static constexpr std::pair<std::string_view, char32_t> NAMES[] = {{"lt", '<'},   {"gt", '>'},    {"amp", '&'},
                                                                      {"quot", '"'}, {"apos", '\''}, {"nbsp", 0xA0}};
    const std::string_view name = text.substr(1, end - 1);
    std::optional<char32_t> character;
    for (const auto& [known, meaning] : NAMES)
        if (name == known) character = meaning;
    if (name.starts_with("#x") || name.starts_with("#X")) character = number(name.substr(2), 16);
    else if (name.starts_with('#')) character = number(name.substr(1), 10);

    if (!character || *character == 0 || *character > 0x10FFFF || (*character >= 0xD800 && *character < 0xE000))
        return std::nullopt;
    text.remove_prefix(end + 1);
    return character;
}

std::string withoutReferences(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const auto character = takeReference(text);
        addCharacter(plain, character ? *character : takeCharacter(text));
    }
    return plain;
}

// What stands between "<" and ">".
struct Tag {
    std::string_view name;
    std::string_view attributes;
    bool closing = false;

    explicit Tag(std::string_view inside) {
        if (inside.starts_with('/')) {
            closing = true;
            inside.remove_prefix(1);
        } else if (inside.ends_with('/')) {
            inside.remove_suffix(1);
        }
        name = inside.substr(0, std::min(inside.size(), inside.find_first_of(" \t\r\n")));
        attributes = inside.substr(name.size());
    }

    // Takes the next attribute off; false when there is none or it cannot be read.
    bool next(std::string_view& key, std::string_view& value) {
        while (!attributes.empty() && isSpace(attributes.front())) attributes.remove_prefix(1);
        const std::size_t equals = attributes.find('=');
        if (equals == std::string_view::npos || equals + 1 == attributes.size()) return false;
        const char quote = attributes[equals + 1];
        const std::size_t end = attributes.find(quote, equals + 2);
        if ((quote != '"' && quote != '\'') || end == std::string_view::npos) return false;
        key = attributes.substr(0, equals);
        value = attributes.substr(equals + 2, end - equals - 2);
        attributes.remove_prefix(end + 1);
        return true;
    }
};

class MarkupReader {
public:
    MarkupReader(RichText& text, const TextFormat& format) : text_(text), format_(format) {}

    void read(std::string_view markup) {
        while (!markup.empty()) {
            if (markup.front() == '<') {
                const std::size_t end = markup.find_first_of("<>", 1);
                if (end != std::string_view::npos && markup[end] == '>' && apply(Tag(markup.substr(1, end - 1)))) {
                    markup.remove_prefix(end + 1);
                    continue;
                }
            }
            const auto character = takeReference(markup);
            put(character ? *character : takeCharacter(markup));
        }
        endRun();
        if (text_.runs.empty()) text_.runs.push_back({0, format_});
    }

private:
    struct Open {
        std::string_view name;
        TextFormat before;
    };

    void put(char32_t character) {
        if (character == '\r') return;
        if (std::exchange(paragraphEnded_, false)) text_.letters += '\n';
        text_.letters += character;
    }

    // False if it is no tag that is known here.
    bool apply(Tag tag) {
        if (same(tag.name, "br") && !tag.closing) {
            put('\n');
            return true;
        }
        if (tag.closing) return close(tag.name);
        if (open_.size() == MOST_OPEN_TAGS) return false;

        TextFormat format = format_;
        if (same(tag.name, "b")) format.bold = true;
        else if (same(tag.name, "i")) format.italic = true;
        else if (same(tag.name, "u")) format.underline = true;
        else if (same(tag.name, "font") || same(tag.name, "a") || same(tag.name, "p")) readAttributes(tag, format);
        else return false;

        if (same(tag.name, "p") && !text_.letters.empty() && text_.letters.back() != '\n') paragraphEnded_ = true;
        open_.push_back({tag.name, format_});
        change(format);
        return true;
    }

    // Ends the last tag of that name, and those inside it that were forgotten.
    bool close(std::string_view name) {
        const auto opened = std::find_if(open_.rbegin(), open_.rend(), [&](const Open& open) {
            return std::ranges::equal(open.name, name, {}, lower, lower);
        });
        if (opened == open_.rend()) return false;
        if (same(name, "p")) paragraphEnded_ = true;
        change(opened->before);
        open_.erase(std::prev(opened.base()), open_.end());
        return true;
    }

    void readAttributes(Tag& tag, TextFormat& format) {
        std::string_view key, value;
        while (tag.next(key, value)) {
            if (same(key, "color") && value.starts_with('#')) {
                format.colour = number(value.substr(1), 16).value_or(format.colour) & 0xFFFFFF;
            } else if (same(key, "size")) {
                format.size = std::clamp(number(value, 10).value_or(format.size), 1u, LARGEST_SIZE);
            } else if (same(key, "face")) {
                format.font = fonts().find(value);
            } else if (same(key, "align")) {
                format.align = same(value, "center")  ? Align::CENTER
                               : same(value, "right") ? Align::RIGHT
                                                      : Align::LEFT;
            } else if (same(key, "href")) {
                text_.links.push_back(withoutReferences(value));
                format.link = text_.links.size();
            }
        }
    }

    void change(const TextFormat& format) {
        if (format == format_) return;
        endRun();
        format_ = format;
    }

    void endRun() {
        const std::size_t begin = text_.runs.empty() ? 0 : text_.runs.back().end;
        if (text_.letters.size() > begin) text_.runs.push_back({text_.letters.size(), format_});
    }

    RichText& text_;
    TextFormat format_;
    std::vector<Open> open_;
    bool paragraphEnded_ = false;   // what follows, if anything does, begins a line
};

}   // namespace

void RichText::readPlain(std::string_view text, const TextFormat& format) {
    letters.clear();
    runs.clear();
    links.clear();
    while (!text.empty())
        if (const char32_t character = takeCharacter(text); character != '\r') letters += character;
    runs.push_back({letters.size(), format});
}

void RichText::readMarkup(std::string_view markup, const TextFormat& format) {
    letters.clear();
    runs.clear();
    links.clear();
    MarkupReader(*this, format).read(markup);
}

}   // namespace zenka
