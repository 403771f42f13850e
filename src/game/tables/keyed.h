// What the tables are kept in: rows by a key. A number and its decimal text are the same key, so features ask with
// whatever they have. A walk goes in ascending order, and of two rows with one key the later one counts.
#pragma once

#include "runtime/base/value.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace zenka {

class Key {
public:
    template <class T> requires std::is_arithmetic_v<T>
    Key(T number) : number_(static_cast<double>(number)) {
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

template <class T>
class Keyed {
public:
    struct Entry {
        Key key;
        T row;
    };

    // Nothing if there is none: an empty reference, value or inner map.
    const T& operator[](const Key& key) const {
        static const T none{};
        const auto place = find(key);
        return place != entries_.end() && place->key == key ? place->row : none;
    }
    bool has(const Key& key) const {
        const auto place = find(key);
        return place != entries_.end() && place->key == key;
    }
    // The place of a key, made if it is new.
    T& at(const Key& key) {
        auto place = entries_.begin() + (find(key) - entries_.cbegin());
        if (place == entries_.end() || !(place->key == key)) place = entries_.insert(place, Entry{key, T{}});
        return place->row;
    }
    void put(const Key& key, T row) { at(key) = std::move(row); }

    bool empty() const { return entries_.empty(); }
    std::size_t size() const { return entries_.size(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    auto find(const Key& key) const {
        if (entries_.empty() || entries_.back().key < key) return entries_.end();   // tables are mostly in order
        return std::lower_bound(entries_.begin(), entries_.end(), key,
                                [](const Entry& entry, const Key& key) { return entry.key < key; });
    }

    std::vector<Entry> entries_;
};

} // namespace zenka
