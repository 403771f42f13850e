#include "runtime/files/json.h"

#include "runtime/files/file.h"
#include "runtime/files/limits.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <simdjson.h>

namespace zenka {

namespace {

// The parser has checked the text and its depth; this makes values of what it found.
Value valueOf(const simdjson::dom::element& element, Allowance& allowance) {
    using simdjson::dom::element_type;
    allowance.take(0);
    switch (element.type()) {
    case element_type::ARRAY: {
        const simdjson::dom::array elements = element.get_array().value_unsafe();
        Value::List list;
        list.reserve(elements.size());
        for (const auto& each : elements) list.push_back(valueOf(each, allowance));
        return list;
    }
    case element_type::OBJECT: {
        const simdjson::dom::object entries = element.get_object().value_unsafe();
        Value::Map map;
        map.reserve(entries.size());
        for (const auto& [name, each] : entries) map.push_back({std::string(name), valueOf(each, allowance)});
        return map;
    }
    case element_type::STRING: return element.get_string().value_unsafe();
    case element_type::BOOL: return element.get_bool().value_unsafe();
    case element_type::NULL_VALUE: return {};
    default: return element.get_double().value_unsafe();
    }
}

// The 16-bit unit that an escape such as \ud83d stands for; 0 if it is none.
unsigned unitOf(std::string_view escape) {
    if (escape.size() < 6 || !escape.starts_with("\\u")) return 0;
    unsigned unit = 0;
    const char* end = escape.data() + 6;
    return std::from_chars(escape.data() + 2, end, unit, 16).ptr == end ? unit : 0;
}
bool isFirstHalf(unsigned unit) { return unit >= 0xD800 && unit < 0xDC00; }
bool isSecondHalf(unsigned unit) { return unit >= 0xDC00 && unit < 0xE000; }

// Half a character, such as \ud83d without its second half, becomes \ufffd.
void mendHalves(char* text, std::size_t size) {
    const std::string_view all(text, size);
    for (auto at = all.find('\\'); at < size; at = all.find('\\', at)) {
        const unsigned unit = unitOf(all.substr(at));
        if (isFirstHalf(unit) && isSecondHalf(unitOf(all.substr(at + 6)))) {
            at += 12;
            continue;
        }
        if (isFirstHalf(unit) || isSecondHalf(unit)) std::copy_n("fffd", 4, text + at + 2);
        at += 2;
    }
}

}   // namespace

Value readJson(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    checkLength(text);
    simdjson::padded_string copy(text);
    mendHalves(copy.data(), copy.size());

    simdjson::dom::parser parser;
    simdjson::dom::element all;
    auto error = parser.allocate(copy.size(), DATA_DEPTH + 1);
    if (!error) error = parser.parse(copy).get(all);
    if (error) throw DataError(std::string("no JSON: ") + simdjson::error_message(error));
    Allowance allowance;
    return valueOf(all, allowance);
}

Value readJson(std::string_view text, const std::filesystem::path& file) {
    try {
        return readJson(text);
    } catch (const DataError& error) {
        throw DataError(realPlace(file) + " is damaged: " + error.what());
    }
}

namespace {

void writeText(std::string_view text, std::string& out) {
    constexpr std::string_view SPECIAL = "\b\t\n\f\r\"\\", LETTERS = "btnfr\"\\";
    constexpr std::string_view DIGITS = "0123456789abcdef";
    out += '"';
    std::size_t written = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        if (byte >= 0x20 && byte != '"' && byte != '\\') continue;
        out.append(text, written, i - written) += '\\';
        written = i + 1;
        const auto known = SPECIAL.find(text[i]);
        if (known != SPECIAL.npos) out += LETTERS[known];
        else (out += "u00") += {DIGITS[byte >> 4], DIGITS[byte & 15]};
    }
    out.append(text, written) += '"';
}

void write(const Value& value, std::string& out, int depth) {
    const bool holds = value.kind() == Value::LIST || value.kind() == Value::MAP;
    if (holds && depth >= DATA_DEPTH) throw std::logic_error("a value is nested too deeply, or holds itself");
    const char* between = "";
    switch (value.kind()) {
    case Value::TEXT: return writeText(value.text(), out);
    case Value::LIST:
        out += '[';
        for (const Value& element : value.list()) {
            out += between;
            write(element, out, depth + 1);
            between = ",";
        }
        out += ']';
        return;
    case Value::MAP:
        out += '{';
        for (const auto& [name, entry] : value.map()) {
            out += between;
            writeText(name, out);
            out += ':';
            write(entry, out, depth + 1);
            between = ",";
        }
        out += '}';
        return;
    case Value::NUMBER:
        if (std::isfinite(value.asNumber())) {
            out += value.asText();
            return;
        }
        break;
    case Value::FLAG: out += value.asText(); return;
    case Value::NONE: break;
    }
    out += "null";
}

}   // namespace

std::string writeJson(const Value& value) {
    std::string text;
    write(value, text, 0);
    return text;
}

}   // namespace zenka
