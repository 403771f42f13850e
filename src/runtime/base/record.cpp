#include "runtime/base/record.h"

namespace zenka {

const Fields& Record::fields() const {
    static const Fields none;
    return none;
}

void Fields::add(const Field& field) { list_.push_back(field); }

const Field* Fields::find(std::string_view name) const {
    for (auto field = list_.rbegin(); field != list_.rend(); ++field)
        if (field->name == name) return &*field;
    return nullptr;
}

namespace {
char* bytes(const Record& record) { return const_cast<char*>(reinterpret_cast<const char*>(&record)); }
}   // namespace

Value Record::get(std::string_view name) const {
    const Field* field = fields().find(name);
    return field && field->type->get ? field->type->get(bytes(*this) + field->offset) : Value();
}

bool Record::set(std::string_view name, const Value& value) {
    const Field* field = fields().find(name);
    if (field) field->type->setValue(*this, *field, value);
    return field != nullptr;
}

void Record::fill(const Value& row) {
    for (const auto& [name, value] : row.map()) set(name, value);
}

void Record::copy(const Record& other) {
    for (const Field& field : fields()) {
        const Field* from = other.fields().find(field.name);
        if (!from || !from->type->get || !field.type->get) continue;
        if (from->type == field.type) field.type->copy(bytes(*this) + field.offset, bytes(other) + from->offset);
        else set(field.name, other.get(field.name));
    }
}

Columns::Columns(const Record& record, std::span<const std::string_view> names) {
    for (const std::string_view name : names) fields_.push_back(record.fields().find(name));
}

void Columns::fill(Record& record, std::span<const std::string_view> cells) const {
    for (std::size_t i = 0; i < std::min(cells.size(), fields_.size()); ++i) {
        const Field* field = fields_[i];
        if (!field) continue;
        try {
            field->type->setCell(record, *field, cells[i]);
        } catch (const std::exception& error) {
            throw DataError(std::string(field->name) + ": " + error.what());
        }
    }
}

}   // namespace zenka
