// The game's tables as texts: a record ends with CR or CR LF, the first one names the columns, and every later one
// is a row. Cells are texts until a record's fields take them.
#pragma once

#include "runtime/base/record.h"
#include "runtime/files/limits.h"

namespace zenka {

class Table {
public:
    // The name is for errors. A DataError is raised for a quote that is never closed: it would swallow all later rows.
    Table(std::string name, std::string_view csv);
    Table(const Table&) = delete;   // cells look into its text
    Table& operator=(const Table&) = delete;

    const std::string& name() const { return name_; }
    std::span<const std::string_view> columns() const { return columns_; }
    std::size_t size() const { return ends_.size(); }
    std::span<const std::string_view> row(std::size_t index) const;   // shorter than the columns if it lacks the last
    Value raw(std::size_t index) const;                               // column names and texts, for tables kept as they are

private:
    void endRecord(std::size_t first, bool anyQuote);

    std::string name_;
    std::string text_;
    std::vector<std::string_view> columns_;
    std::vector<std::string_view> cells_;   // of all rows
    std::vector<std::size_t> ends_;         // where each row ends in them
    std::size_t longestName_ = 0;
    Allowance allowance_;                   // for the rows as maps, each with all its names
};

// Makes one record of each row. An error names table, row and column.
template <class R>
std::vector<Ref<R>> readTable(const Table& table) {
    std::vector<Ref<R>> records;
    records.reserve(table.size());
    std::optional<Columns> columns;
    for (std::size_t i = 0; i < table.size(); ++i) {
        Ref<R> record = make<R>();
        if (!columns) columns.emplace(*record, table.columns());
        try {
            columns->fill(*record, table.row(i));
        } catch (const DataError& error) {
            throw DataError(table.name() + ", row " + std::to_string(i + 1) + ", " + error.what());
        }
        records.push_back(std::move(record));
    }
    return records;
}

} // namespace zenka
