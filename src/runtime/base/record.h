// Records: what the game knows about one thing. Each record class lists its fields once, and by that list
// it is filled from replies and table rows, read and written by name, and copied.
#pragma once

#include "runtime/base/object.h"
#include "runtime/base/value.h"

#include <optional>
#include <span>

namespace zenka {

namespace detail {

// What a value gives a field of each type ...
inline void read(const Value& value, bool& into) { into = value.asFlag(); }
inline void read(const Value& value, int& into) { into = value.asInt(); }
inline void read(const Value& value, unsigned& into) { into = value.asUnsigned(); }
inline void read(const Value& value, double& into) { into = value.asNumber(); }
inline void read(const Value& value, std::string& into) { into = value.asText(); }
inline void read(const Value& value, Value& into) { into = value; }
inline void read(const Value& value, std::optional<std::string>& into) {   // none differs from an empty text
    if (value.has()) into = value.asText();
    else into.reset();
}
// ... and what a table's cell does. In a table, every text but the empty one sets a flag, even "0".
inline void read(std::string_view cell, bool& into) { into = !cell.empty(); }
inline void read(std::string_view cell, int& into) { into = toInt(readNumber(cell)); }
inline void read(std::string_view cell, unsigned& into) { into = toUnsigned(readNumber(cell)); }
inline void read(std::string_view cell, double& into) { into = readNumber(cell); }
inline void read(std::string_view cell, std::string& into) { into = cell; }
inline void read(std::string_view cell, Value& into) { into = cell; }
inline void read(std::string_view cell, std::optional<std::string>& into) { into = cell; }

template <class T> Value valueOf(const T& field) { return field; }
inline Value valueOf(const std::optional<std::string>& field) { return field ? Value(*field) : Value(); }

}   // namespace detail

class Record;

// One entry of the list: a field, or a setter that does with the value what has to be done.
struct Field {
    struct Type {
        Value (*get)(const void* field);
        void (*copy)(void* field, const void* from);
        void (*setValue)(Record& record, const Field& field, const Value& value);
        void (*setCell)(Record& record, const Field& field, std::string_view cell);
    };
    std::string_view name;
    const Type* type;
    std::ptrdiff_t offset;   // of a field in its record
    detail::AnyFunction setter;
};

class Fields {
public:
    template <class C, class T> Fields&& add(const C& sample, const char* name, T C::*field) &&;
    template <class C, class T> Fields&& add(const C& sample, const char* name, void (C::*setter)(T)) &&;

    const Field* find(std::string_view name) const;
    auto begin() const { return list_.begin(); }
    auto end() const { return list_.end(); }

private:
    void add(const Field& field);

    std::vector<Field> list_;   // inherited ones first
};

class Record : public Object {
public:
    virtual const Fields& fields() const;

    Value get(std::string_view field) const;                // nothing if there is no such field
    bool set(std::string_view field, const Value& value);   // false if there is no such field
    void fill(const Value& row);                            // every field that the row has
    void copy(const Record& other);                         // every field that both have
};

// The columns of a table beside the fields that take them: found once, for all rows.
class Columns {
public:
    Columns(const Record& record, std::span<const std::string_view> names);

    // A row may be shorter than the columns; what it lacks stays as it is. An error names the column.
    void fill(Record& record, std::span<const std::string_view> cells) const;

private:
    std::vector<const Field*> fields_;   // none for a column that no field takes
};

// Reads a list of records out of a reply.
template <class R> std::vector<Ref<R>> readList(const Value& rows) {
    std::vector<Ref<R>> records;
    records.reserve(rows.list().size());
    for (const Value& row : rows.list()) {
        records.push_back(make<R>());
        records.back()->fill(row);
    }
    return records;
}

namespace detail {

template <class T> T& fieldOf(Record& record, const Field& field) {
    return *reinterpret_cast<T*>(reinterpret_cast<char*>(&record) + field.offset);
}
template <class T> inline constexpr Field::Type FIELD{
    [](const void* field) { return valueOf(*static_cast<const T*>(field)); },
    [](void* field, const void* from) { *static_cast<T*>(field) = *static_cast<const T*>(from); },
    [](Record& record, const Field& field, const Value& value) { read(value, fieldOf<T>(record, field)); },
    [](Record& record, const Field& field, std::string_view cell) { read(cell, fieldOf<T>(record, field)); }};

template <class C, class T, class From> void callSetter(Record& record, const Field& field, From from) {
    std::remove_cvref_t<T> value{};
    read(from, value);
    (static_cast<C&>(record).*std::bit_cast<void (C::*)(T)>(field.setter))(std::move(value));
}
template <class C, class T> inline constexpr Field::Type SETTER{nullptr, nullptr, &callSetter<C, T, const Value&>,
                                                                &callSetter<C, T, std::string_view>};

}   // namespace detail

// Not in place: hundreds of rows have thousands of fields, and compiling them would take a minute.
template <class C, class T> [[gnu::noinline]] Fields&& Fields::add(const C& sample, const char* name, T C::*field) && {
    const auto* record = reinterpret_cast<const char*>(static_cast<const Record*>(&sample));
    add({name, &detail::FIELD<T>, reinterpret_cast<const char*>(&(sample.*field)) - record, {}});
    return std::move(*this);
}
template <class C, class T>
[[gnu::noinline]] Fields&& Fields::add(const C&, const char* name, void (C::*setter)(T)) && {
    add({name, &detail::SETTER<C, T>, 0, std::bit_cast<detail::AnyFunction>(setter)});
    return std::move(*this);
}

}   // namespace zenka

// FIELDS(GoodsVo, Record, id, name, price)   the class, its base, and the fields it adds, each called as in the data.
// A function of one argument may stand in the list, too, such as void rewards(const std::string& text), and gets the
// value as its own type. Copies leave it out, so what it fills stands in the list as well. Up to 340 fields a class.
#define FIELDS(Class, Base, ...)                                                                                       \
    const ::zenka::Fields& fields() const override {                                                                   \
        static const ::zenka::Fields list =                                                                            \
            ::zenka::Fields(Base::fields()) ZENKA_ALL(ZENKA_EACH(Class __VA_OPT__(, ) __VA_ARGS__));                   \
        return list;                                                                                                   \
    }
#define ZENKA_EACH(Class, field, ...)                                                                                  \
    .add(*this, #field, &Class::field) __VA_OPT__(ZENKA_AGAIN ZENKA_NOTHING(Class, __VA_ARGS__))
#define ZENKA_AGAIN() ZENKA_EACH
#define ZENKA_NOTHING ()
#define ZENKA_ALL(...) ZENKA_ALL4(ZENKA_ALL4(ZENKA_ALL4(ZENKA_ALL4(__VA_ARGS__))))
#define ZENKA_ALL4(...) ZENKA_ALL3(ZENKA_ALL3(ZENKA_ALL3(ZENKA_ALL3(__VA_ARGS__))))
#define ZENKA_ALL3(...) ZENKA_ALL2(ZENKA_ALL2(ZENKA_ALL2(ZENKA_ALL2(__VA_ARGS__))))
#define ZENKA_ALL2(...) ZENKA_ALL1(ZENKA_ALL1(ZENKA_ALL1(ZENKA_ALL1(__VA_ARGS__))))
#define ZENKA_ALL1(...) __VA_ARGS__
