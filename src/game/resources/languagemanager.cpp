#include "game/resources/languagemanager.h"

#include "runtime/files/xml.h"

namespace zenka {

LanguageManager* LanguageManager::getInstance() {
    static LanguageManager manager;
    return &manager;
}

void LanguageManager::loadData(std::string_view document) {
    const pugi::xml_document file = readXml(document);
    const pugi::xml_node root = file.document_element();
    auto& texts = languages_[root.attribute("id").value()];
    texts.clear();
    for (const pugi::xml_node text : root.children("text")) texts[text.attribute("id").value()] = textOf(text);
}

std::string LanguageManager::getText(const std::string& id, const Value& params) const {
    const auto texts = languages_.find(language_);
    if (texts == languages_.end()) return {};
    const auto found = texts->second.find(id);
    if (found == texts->second.end()) return {};

    std::string text = found->second;
    for (const auto& [name, value] : params.map()) {
        const std::string place = "%" + name + "%", filling = value.asText();
        for (auto at = text.find(place); at != std::string::npos; at = text.find(place, at + filling.size()))
            text.replace(at, place.size(), filling);
    }
    return text;
}

}   // namespace zenka
