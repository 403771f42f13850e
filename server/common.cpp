#include "server/common.h"

#include "runtime/files/file.h"
#include "runtime/files/json.h"

#include <stdexcept>

namespace zenka::server {

namespace {
thread_local Common* current = nullptr;
}

Common& Common::now() { return *current; }

Value Common::part(std::string_view feature) {
    if (text_.empty()) text_ = readOwnFile(file_).value_or("{}");
    if (!open_.has()) open_ = readJson(text_);
    if (!open_.find(feature)) open_.set(feature, Value::Map());
    return open_[feature];
}

void Common::save() {
    if (!open_.has()) return;
    std::string text = writeJson(open_);
    if (text == text_) return;
    if (!replaceFile(file_, text)) throw std::runtime_error("what players have in common cannot be written down");
    text_ = std::move(text);
}

Common::Use::Use(Common& common) : before_(current), common_(common) { current = &common; }

Common::Use::~Use() {
    common_.open_ = {};
    common_.letters_.clear();
    current = before_;
}

}   // namespace zenka::server
