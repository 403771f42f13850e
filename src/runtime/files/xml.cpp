#include "runtime/files/xml.h"

#include "runtime/files/limits.h"

#include <algorithm>

namespace zenka {

pugi::xml_document readXml(std::string_view text) {
    checkLength(text);
    pugi::xml_document document;
    const auto result =
        document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result) {
        const auto end = text.begin() + std::min<std::ptrdiff_t>(result.offset, std::ssize(text));
        const auto line = 1 + std::count(text.begin(), end, '\n');
        throw DataError("broken XML in line " + std::to_string(line) + ": " + result.description());
    }
    return document;
}

std::string textOf(const pugi::xml_node& element) {
    std::string text;
    for (const pugi::xml_node& part : element)
        if (part.type() == pugi::node_pcdata || part.type() == pugi::node_cdata) text += part.value();
    return text;
}

}   // namespace zenka
