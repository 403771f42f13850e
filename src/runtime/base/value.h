// The one dynamic value: replies, chat records, raw table rows, payloads that nobody has typed.
// Reading is forgiving: a number and its text are the same, and what is missing reads as nothing.
// Lists and maps are shared: a copy of the value is the same list, and whoever writes into it changes it for all.
#pragma once

#include "runtime/base/number.h"

#include <cstring>
#include <initializer_list>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

namespace zenka {

// Data from outside that cannot be read. The text says what is wrong and where, and quotes none of the data.
class DataError : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

class Value {
public:
    struct Entry;
    using List = std::vector<Value>;
    using Map = std::vector<Entry>;   // keeps its order; each name is there once
    enum Kind : unsigned char { NONE, FLAG, NUMBER, TEXT, LIST, MAP };

    Value() = default;
    template <class T>
    requires std::is_arithmetic_v<T>   // a template, so that no pointer becomes a flag
    Value(T number) {
        if constexpr (std::is_same_v<T, bool>) put(FLAG, number);
        else put(NUMBER, static_cast<double>(number));
    }
    Value(std::string_view text);
    Value(const std::string& text) : Value(std::string_view(text)) {}
    Value(const char* text) : Value(std::string_view(text)) {}
    Value(List list);
    Value(Map map);                            // of entries with one name the last counts
    Value(std::initializer_list<Entry> map);   // {{"id", 7}, {"name", "sword"}}

    Value(const Value& other) : bits_(other.bits_) {
        if (shares()) ++as<Shared*>()->references;
    }
    Value(Value&& other) noexcept : bits_(std::exchange(other.bits_, {})) {}
    Value& operator=(Value other) noexcept {
        std::swap(bits_, other.bits_);
        return *this;
    }
    ~Value() {
        if (shares() && --as<Shared*>()->references == 0) delete as<Shared*>();
    }

    Kind kind() const { return static_cast<Kind>(bits_.kind); }
    bool has() const { return kind() != NONE; }   // present, were it 0 or empty
    bool asFlag() const;
    std::int32_t asInt() const { return toInt(asNumber()); }
    std::uint32_t asUnsigned() const { return toUnsigned(asNumber()); }
    double asNumber() const;   // not-a-number if there is none
    std::string asText() const;

    const Value& operator[](std::string_view name) const&;   // nothing if there is none
    Value operator[](std::string_view name) const&& { return std::as_const(*this)[name]; }

    // These look into the value, so it has to be kept while they are used.
    const Value* find(std::string_view name) const&;   // tells a missing entry from an empty one
    const List& list() const&;                         // empty if it is none
    const Map& map() const&;
    std::string_view text() const&;   // of a text, without a copy; empty for all else
    const Value* find(std::string_view name) const&& = delete;
    const List& list() const&& = delete;
    const Map& map() const&& = delete;
    std::string_view text() const&& = delete;

    // Writing, as through a pointer: into the list or map that this value stands for. An error if it is none.
    void set(std::string_view name, Value value) const;
    void remove(std::string_view name) const;
    void add(Value value) const;

    // By value: 7 equals "7". Lists and maps equal only themselves, and nothing equals only nothing.
    friend bool operator==(const Value& a, const Value& b);

private:
    // Long texts, lists and maps are counted, like everything on the game's one thread without atomics.
    struct Shared {
        virtual ~Shared() = default;
        unsigned references = 1;
    };
    template <class T> struct Sharing : Shared {
        explicit Sharing(T content) : content(std::move(content)) {}
        T content;
    };
    // A flag, a number or a short text (7 Chinese letters) in place, or where the shared thing is.
    struct Bits {
        alignas(double) char data[22];
        unsigned char length;   // of a short text
        unsigned char kind;
    };
    static constexpr unsigned char LONG = 255;

    bool shares() const { return bits_.kind >= LIST || bits_.length == LONG; }
    template <class T> T as() const {
        T thing;
        std::memcpy(&thing, bits_.data, sizeof thing);
        return thing;
    }
    template <class T> void put(Kind kind, T thing) {
        std::memcpy(bits_.data, &thing, sizeof thing);
        bits_.kind = kind;
    }
    template <class T> void share(Kind kind, T content) { put<Shared*>(kind, new Sharing<T>(std::move(content))); }
    template <class T> T& shared() const { return static_cast<Sharing<T>*>(as<Shared*>())->content; }

    Bits bits_{};
};

struct Value::Entry {
    std::string name;
    Value value;
};

}   // namespace zenka
