// The game's tables as texts: a record ends with CR or CR LF, the first one names the columns, and every later one
// is a row. Cells are texts until a record's fields take them.
#pragma once

#include "runtime/base/record.h"
#include "runtime/files/limits.h"

#include <functional>

namespace zenka {

class Table {
public:
    // The name is for errors. A DataError is raised for a quote that is never closed: it would swallow all later rows.
    Table(std::string name, std::string_view csv);
    // Of constant text that is split already: behind each cell stands a zero byte, and the first cells name the columns.
    Table(std::string name, std::string_view cells, std::size_t columns);
    Table(const Table&) = delete;   // cells look into its text
    Table& operator=(const Table&) = delete;

    const std::string& name() const { return name_; }
    std::span<const std::string_view> columns() const { return columns_; }
    std::size_t size() const { return ends_.size(); }
    std::span<const std::string_view> row(std::size_t index) const;   // shorter than the columns if it lacks the last
    Value raw(std::size_t index) const;   // column names and texts, for tables kept as they are

private:
    void endRecord(std::size_t first, bool anyQuote);
    void takeColumns();

    std::string name_;
    std::string text_;
    std::vector<std::string_view> columns_;
    std::vector<std::string_view> cells_;   // of all rows
    std::vector<std::size_t> ends_;         // where each row ends in them
    std::size_t longestName_ = 0;
    Allowance allowance_;   // for the rows as maps, each with all its names
};

// Makes one record of each row and hands it on. An error names table, row and column.
void readTable(const Table& table, Ref<Record> (*makeRecord)(), const std::function<void(Record&)>& take);

template <class R> std::vector<Ref<R>> readTable(const Table& table) {
    std::vector<Ref<R>> records;
    records.reserve(table.size());
    readTable(
        table, [] { return Ref<Record>(make<R>()); },
        [&](Record& record) { records.push_back(&static_cast<R&>(record)); });
    return records;
}

}   // namespace zenka
