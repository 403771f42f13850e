#include "runtime/files/amf3.h"

#include "runtime/files/limits.h"

#include <bit>
#include <deque>

namespace zenka {

namespace {

enum Marker : unsigned char {
    UNDEFINED,
    NOTHING,
    NO,
    YES,
    INTEGER,
    DOUBLE,
    TEXT,
    XML_DOCUMENT,
    DATE,
    ARRAY,
    OBJECT,
    XML,
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : bytes_(bytes) {}

    Value value() {
        switch (byte()) {
        case UNDEFINED:
        case NOTHING: return {};
        case NO: return false;
        case YES: return true;
        case INTEGER: return static_cast<std::int32_t>(number() << 3) >> 3;   // 29 bits with a sign
        case DOUBLE: return real();
        case TEXT: return text();
        case XML_DOCUMENT:
        case XML: return shared([this](unsigned length) { return Value(take(length)); });
        case DATE: return shared([this](unsigned) { return Value(real()); });
        case ARRAY: return shared([this](unsigned length) { return array(length); });
        case OBJECT: return shared([this](unsigned traits) { return object(traits); });
        default: throw DataError("AMF3 of a kind that is not known");
        }
    }

private:
    struct Traits {
        std::vector<std::string_view> names;
        bool open;   // further members follow, each with its name
    };

    std::string_view raw(std::size_t length) {
        if (length > bytes_.size()) throw DataError("AMF3 ends too early");
        const auto taken = bytes_.substr(0, length);
        bytes_.remove_prefix(length);
        return taken;
    }
    unsigned char byte() { return static_cast<unsigned char>(raw(1)[0]); }
    std::string_view take(std::size_t length) {
        const auto taken = raw(length);
        allowance_.take(length);
        return taken;
    }

    // Seven bits a byte while the highest is set; a fourth byte gives all eight.
    unsigned number() {
        unsigned result = 0;
        for (int i = 0; i < 3; ++i) {
            const unsigned next = byte();
            result = result << 7 | (next & 0x7F);
            if (next < 0x80) return result;
        }
        return result << 8 | byte();
    }
    double real() {
        std::uint64_t bits = 0;
        for (int i = 0; i < 8; ++i) bits = bits << 8 | byte();
        return std::bit_cast<double>(bits);
    }

    // Texts, objects and traits are told once; later an even number says which one is meant.
    template <class List> const auto& known(const List& list, unsigned reference) {
        if (reference / 2 >= list.size()) throw DataError("AMF3 refers to what was not there");
        return list[reference / 2];
    }
    std::string_view text() {
        const unsigned head = number();
        if (head % 2 == 0) {
            allowance_.take(known(texts_, head).size());
            return known(texts_, head);
        }
        const std::string_view text = take(head / 2);
        if (!text.empty()) texts_.push_back(text);
        return text;
    }

    template <class Read> Value shared(Read read) {
        const unsigned head = number();
        if (head % 2 == 0) {
            const Value& value = known(values_, head);
            if (!value.has()) throw DataError("AMF3 with an object that holds itself");
            return value;
        }
        if (++depth_ > DATA_DEPTH) throw DataError("the data is nested too deeply");
        const std::size_t place = values_.size();
        values_.emplace_back();   // nothing until it is whole
        values_[place] = read(head / 2);
        --depth_;
        return values_[place];
    }

    Value array(unsigned length) {
        Value::Map named;
        members(named);
        if (!named.empty()) {
            for (unsigned i = 0; i < length; ++i) named.push_back({std::to_string(i), counted()});
            return named;
        }
        Value::List list;
        for (unsigned i = 0; i < length; ++i) list.push_back(counted());
        return list;
    }

    Value object(unsigned head) {
        const Traits& traits = head % 2 == 0 ? known(traits_, head) : newTraits(head / 2);
        Value::Map map;
        for (const std::string_view name : traits.names) {
            allowance_.take(name.size());
            map.push_back({std::string(name), counted()});
        }
        if (traits.open) members(map);
        return map;
    }
    const Traits& newTraits(unsigned head) {
        if (head % 2 == 1) throw DataError("AMF3 with an object that only its class can read");
        text();   // the class name
        Traits traits{{}, head / 2 % 2 == 1};
        for (unsigned left = head / 4; left > 0; --left) traits.names.push_back(text());
        return traits_.emplace_back(std::move(traits));
    }

    void members(Value::Map& map) {
        for (auto name = text(); !name.empty(); name = text()) map.push_back({std::string(name), counted()});
    }
    Value counted() {
        allowance_.take(0);
        return value();
    }

    std::string_view bytes_;
    std::vector<std::string_view> texts_;
    std::vector<Value> values_;
    std::deque<Traits> traits_;   // a list that leaves them in their place while it grows
    Allowance allowance_;
    int depth_ = 0;
};

class Writer {
public:
    void write(const Value& value, int depth) {
        if (depth > DATA_DEPTH) throw std::logic_error("a value is nested too deeply, or holds itself");
        switch (value.kind()) {
        case Value::NONE: out += NOTHING; break;
        case Value::FLAG: out += value.asFlag() ? YES : NO; break;
        case Value::NUMBER: number(value.asNumber()); break;
        case Value::TEXT:
            out += TEXT;
            text(value.text());
            break;
        case Value::LIST:
            out += ARRAY;
            head(value.list().size());
            text("");   // no named elements
            for (const Value& element : value.list()) write(element, depth + 1);
            break;
        case Value::MAP:
            (out += OBJECT) += 0x0B;   // new traits without fixed members
            text("");
            for (const auto& [name, member] : value.map()) {
                if (name.empty()) continue;   // it would end the object
                text(name);
                write(member, depth + 1);
            }
            text("");
            break;
        }
    }
    std::string out;

private:
    void number(double number) {
        const std::int32_t whole = toInt(number);
        if (std::bit_cast<std::uint64_t>(static_cast<double>(whole)) == std::bit_cast<std::uint64_t>(number) &&
            whole >= -0x10000000 && whole < 0x10000000) {
            out += INTEGER;
            packed(static_cast<unsigned>(whole) & 0x1FFFFFFF);
            return;
        }
        out += DOUBLE;
        const auto bits = std::bit_cast<std::uint64_t>(number);
        for (int shift = 56; shift >= 0; shift -= 8) out += static_cast<char>(bits >> shift);
    }
    void packed(unsigned number) {
        if (number >= 1 << 21) {
            for (const int shift : {22, 15, 8}) out += static_cast<char>(number >> shift | 0x80);
            out += static_cast<char>(number);
            return;
        }
        for (const int shift : {14, 7})
            if (number >> shift) out += static_cast<char>(number >> shift | 0x80);
        out += static_cast<char>(number & 0x7F);
    }
    void head(std::size_t length) {
        if (length >= 1 << 28) throw std::logic_error("too long for AMF3");
        packed(static_cast<unsigned>(length) * 2 + 1);
    }
    void text(std::string_view text) {
        head(text.size());
        out += text;
    }
};

}   // namespace

Value readAmf3(std::string_view bytes) { return Reader(bytes).value(); }

std::string writeAmf3(const Value& value) {
    Writer writer;
    writer.write(value, 0);
    return writer.out;
}

}   // namespace zenka
