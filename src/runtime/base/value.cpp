#include "runtime/base/value.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

namespace zenka {

namespace {

// Small maps are looked through, large ones sorted: a hostile reply may hold 100,000 names.
void keepLast(Value::Map& map) {
    std::vector<std::size_t> order(map.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](auto a, auto b) { return map[a].name < map[b].name; });

    std::vector<bool> doubled(map.size());
    for (std::size_t i = 1, first = 0; i < order.size(); ++i) {
        if (map[order[i]].name != map[order[first]].name) {
            first = i;
            continue;
        }
        map[order[first]].value = std::move(map[order[i]].value);
        doubled[order[i]] = true;
    }
    std::erase_if(map, [&](const Value::Entry& entry) { return doubled[&entry - map.data()]; });
}

bool anyTwice(const Value::Map& map) {
    if (map.size() > 32) return true;   // it may be; sorting tells
    for (std::size_t i = 1; i < map.size(); ++i)
        for (std::size_t k = 0; k < i; ++k)
            if (map[i].name == map[k].name) return true;
    return false;
}

}   // namespace

Value::Value(std::string_view text) {
    if (text.size() > sizeof bits_.data) {
        share(TEXT, std::string(text));
        bits_.length = LONG;
        return;
    }
    text.copy(bits_.data, text.size());
    bits_.length = static_cast<unsigned char>(text.size());
    bits_.kind = TEXT;
}
Value::Value(List list) { share(LIST, std::move(list)); }
Value::Value(Map map) {
    if (anyTwice(map)) keepLast(map);
    share(MAP, std::move(map));
}
Value::Value(std::initializer_list<Entry> map) : Value(Map(map)) {}

std::string_view Value::text() const& {
    if (kind() != TEXT) return {};
    return bits_.length == LONG ? shared<std::string>() : std::string_view(bits_.data, bits_.length);
}

bool Value::asFlag() const {
    if (kind() == TEXT) return !text().empty() && text() != "0" && text() != "false";
    if (kind() >= LIST) return true;
    const double number = asNumber();
    return !std::isnan(number) && number != 0;
}

double Value::asNumber() const {
    switch (kind()) {
    case FLAG: return as<bool>();
    case NUMBER: return as<double>();
    case TEXT: return readNumber(text());
    default: return std::numeric_limits<double>::quiet_NaN();
    }
}

std::string Value::asText() const {
    switch (kind()) {
    case FLAG: return as<bool>() ? "true" : "false";
    case NUMBER: return numberText(as<double>());
    default: return std::string(text());
    }
}

const Value* Value::find(std::string_view wanted) const& {
    for (const auto& [name, value] : map())
        if (name == wanted) return &value;
    return nullptr;
}

const Value& Value::operator[](std::string_view name) const& {
    static const Value nothing;
    const Value* value = find(name);
    return value ? *value : nothing;
}

const Value::List& Value::list() const& {
    static const List none;
    return kind() == LIST ? shared<List>() : none;
}

const Value::Map& Value::map() const& {
    static const Map none;
    return kind() == MAP ? shared<Map>() : none;
}

void Value::set(std::string_view name, Value value) const {
    if (kind() != MAP) throw std::logic_error("only a map takes entries");
    for (Entry& entry : shared<Map>()) {
        if (entry.name != name) continue;
        entry.value = std::move(value);
        return;
    }
    shared<Map>().push_back({std::string(name), std::move(value)});
}

void Value::remove(std::string_view name) const {
    if (kind() == MAP) std::erase_if(shared<Map>(), [&](const Entry& entry) { return entry.name == name; });
}

void Value::add(Value value) const {
    if (kind() != LIST) throw std::logic_error("only a list takes elements");
    shared<List>().push_back(std::move(value));
}

bool operator==(const Value& a, const Value& b) {
    if (!a.has() || !b.has()) return a.has() == b.has();
    if (a.kind() >= Value::LIST || b.kind() >= Value::LIST)
        return a.kind() == b.kind() && a.as<void*>() == b.as<void*>();
    if (a.kind() == Value::TEXT && b.kind() == Value::TEXT) return a.text() == b.text();
    return a.asNumber() == b.asNumber();
}

}   // namespace zenka
