// What the tables are kept in: rows by a key. A number and its decimal text are the same key, so features ask with
// whatever they have. A walk goes in ascending order, and of two rows with one key the later one counts.
#pragma once

#include "runtime/base/value.h"

#include <cmath>
#include <map>
#include <string>

namespace zenka {

class Key {
public:
    template <class T>
    requires std::is_arithmetic_v<T> Key(T number) : number_(static_cast<double>(number)) {
        if (std::trunc(number_) != number_ || !std::isfinite(number_)) *this = Key(numberText(number_));
    }
    Key(std::string_view text);
    Key(const std::string& text) : Key(std::string_view(text)) {}
    Key(const char* text) : Key(std::string_view(text)) {}

    std::string text() const { return text_.empty() && number_ < NO_NUMBER ? numberText(number_) : text_; }
    int number() const { return toInt(number_); }

    friend bool operator==(const Key&, const Key&) = default;
    friend bool operator<(const Key& a, const Key& b) {
        return a.number_ != b.number_ ? a.number_ < b.number_ : a.text_ < b.text_;
    }

private:
    static constexpr double NO_NUMBER = 1e300;   // "1-1", "007" and the like come after all numbers

    double number_ = NO_NUMBER;
    std::string text_;
};

template <class T> class Keyed {
public:
    // Nothing if there is none: an empty reference, value or inner map.
    const T& operator[](const Key& key) const {
        static const T none{};
        const auto place = rows_.find(key);
        return place == rows_.end() ? none : place->second;
    }
    bool has(const Key& key) const { return rows_.contains(key); }
    T& at(const Key& key) { return rows_[key]; }   // made if it is new
    void put(const Key& key, T row) { rows_[key] = std::move(row); }

    bool empty() const { return rows_.empty(); }
    std::size_t size() const { return rows_.size(); }
    auto begin() const { return rows_.begin(); }   // for (const auto& [key, row] : table)
    auto end() const { return rows_.end(); }

private:
    std::map<Key, T> rows_;
};

}   // namespace zenka
