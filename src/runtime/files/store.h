// What the device remembers: settings under the name of their store, such as "zenka_battle".
#pragma once

#include "runtime/base/value.h"

#include <filesystem>

namespace zenka {

class Store {
public:
    // Starts empty if there is no such store yet, and also, with a trace line, if its file is broken or can't be read.
    Store(const std::filesystem::path& folder, std::string_view name);

    const Value& operator[](std::string_view key) const { return values_[key]; }   // what was never set is nothing
    void set(std::string_view key, Value value) { values_.set(key, std::move(value)); }
    void remove(std::string_view key) { values_.remove(key); }

    // False if the disk refuses, and for a file that couldn't be read: it may come back. The old one is whole then.
    [[nodiscard]] bool save() const;

private:
    std::filesystem::path file_;
    bool wasRead_ = false;
    Value values_ = Value::Map();
};

}   // namespace zenka
