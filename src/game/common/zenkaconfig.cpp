#include "game/common/zenkaconfig.h"

namespace zenka {

namespace {

const Ref<ZenkaConfig> config = make<ZenkaConfig>();

// Takes the next piece off the text.
std::string_view cut(std::string_view& text, char at) {
    const std::string_view piece = text.substr(0, text.find(at));
    text.remove_prefix(std::min(piece.size() + 1, text.size()));
    return piece;
}

}   // namespace

ZenkaConfig* ZenkaConfig::getInstance() { return config; }

void ZenkaConfig::loginKey(std::string_view key) {
    while (!key.empty()) {
        std::string_view pair = cut(key, '&');
        const std::string_view name = cut(pair, '='), value = cut(pair, '=');
        if (const Field* field = fields().find(name)) field->type->setCell(*this, *field, value);
    }
}

}   // namespace zenka
