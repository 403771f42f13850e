#include "server/common.h"

#include "runtime/files/json.h"

#include <stdexcept>

namespace zenka::server {

namespace {
thread_local Common* current = nullptr;
}

Common& Common::now() { return *current; }

const Value& Common::all() {
    if (text_.empty()) text_ = readOwnFile(file_).value_or("{}");
    if (!open_.has()) open_ = readJson(text_, file_);
    return open_;
}

Value Common::part(std::string_view feature) {
    if (!all().find(feature)) open_.set(feature, Value::Map());
    return open_[feature];
}

bool Common::write() {
    if (!open_.has()) return false;
    changedText_ = writeJson(open_);
    if (changedText_ == text_) return false;
    changed_.emplace(file_).write(changedText_);
    if (!changed_->flush()) throw std::runtime_error("what players have in common cannot be written down");
    return true;
}

void Common::putInPlace() {
    if (!changed_) return;
    if (!changed_->putInPlace()) throw std::runtime_error("what players have in common cannot be written down");
    changed_.reset();
    text_ = std::move(changedText_);
}

Common::Use::Use(Common& common) : before_(current), common_(common) { current = &common; }

Common::Use::~Use() {
    common_.changed_.reset();
    common_.open_ = {};
    common_.letters_.clear();
    current = before_;
}

}   // namespace zenka::server
