#include "runtime/files/table.h"

#include <algorithm>

namespace zenka {

namespace {

bool isWhite(char letter) { return letter == ' ' || letter == '\t' || letter == '\r' || letter == '\n'; }

// Takes the white space and the quotes off a cell, in place: "say ""hi""" becomes say "hi". A quoted text may go on in
// the next line; the CR between them is dropped.
std::string_view plain(char* begin, char* end, bool anyQuote) {
    while (begin != end && isWhite(*begin)) ++begin;
    while (begin != end && isWhite(end[-1])) --end;
    if (!anyQuote) return {begin, end};

    const bool quoted = end - begin >= 2 && *begin == '"' && end[-1] == '"';
    if (quoted) ++begin, --end;
    char* out = begin;
    for (const char* in = begin; in != end; ++in) {
        if (*in != '\r') *out++ = *in;
        if (quoted && *in == '"' && in + 1 != end && in[1] == '"') ++in;
    }
    return {begin, out};
}

}   // namespace

Table::Table(std::string name, std::string_view csv) : name_(std::move(name)) {
    if (csv.starts_with("\xEF\xBB\xBF")) csv.remove_prefix(3);
    checkLength(csv);
    text_.reserve(csv.size() + 1);
    (text_ = csv) += '\r';
    cells_.reserve(static_cast<std::size_t>(std::count(csv.begin(), csv.end(), ',')) + 16);

    char* cell = text_.data();
    char* const end = cell + text_.size();
    std::size_t first = 0;   // of this record's cells
    bool open = false;       // a quote: neither commas nor lines end here
    bool anyQuote = false;
    for (char* in = cell; in != end; ++in) {
        if (static_cast<unsigned char>(*in) > ',') continue;   // nearly all: digits, letters, Chinese
        if (*in == '"') {
            open = !open;
            anyQuote = true;
        }
        if (open || (*in != ',' && *in != '\r')) continue;

        cells_.push_back(plain(cell, in, anyQuote));
        cell = in + 1;
        if (*in == '\r') {
            endRecord(first, anyQuote);
            first = cells_.size();
            anyQuote = false;
        }
    }
    if (open) throw DataError(name_ + ", row " + std::to_string(size() + 1) + ": a quote is never closed");
}

Table::Table(std::string name, std::string_view cells, std::size_t columns) : name_(std::move(name)) {
    cells_.reserve(static_cast<std::size_t>(std::count(cells.begin(), cells.end(), '\0')));
    while (!cells.empty()) {
        const std::size_t end = cells.find('\0');
        cells_.push_back(cells.substr(0, end));
        cells.remove_prefix(end + 1);
        if (columns_.empty() && cells_.size() == columns) takeColumns();
    }
    for (std::size_t end = columns; end <= cells_.size(); end += columns) ends_.push_back(end);
}

void Table::endRecord(std::size_t first, bool anyQuote) {
    const auto begin = cells_.begin() + static_cast<std::ptrdiff_t>(first);
    const bool blank =
        !anyQuote && std::all_of(begin, cells_.end(), [](std::string_view text) { return text.empty(); });
    if (blank) {
        cells_.erase(begin, cells_.end());
    } else if (columns_.empty()) {
        takeColumns();
    } else {
        if (cells_.size() - first > columns_.size()) cells_.resize(first + columns_.size());
        allowance_.take((cells_.size() - first) * longestName_, cells_.size() - first);
        ends_.push_back(cells_.size());
    }
}

void Table::takeColumns() {
    columns_ = cells_;
    cells_.clear();
    for (const std::string_view column : columns_) longestName_ = std::max(longestName_, column.size());
}

std::span<const std::string_view> Table::row(std::size_t index) const {
    const std::size_t begin = index == 0 ? 0 : ends_[index - 1];
    return {cells_.data() + begin, ends_[index] - begin};
}

Value Table::raw(std::size_t index) const {
    const auto cells = row(index);
    Value::Map map;
    map.reserve(cells.size());
    for (std::size_t i = 0; i < cells.size(); ++i) map.push_back({std::string(columns_[i]), cells[i]});
    return map;
}

void readTable(const Table& table, Ref<Record> (*makeRecord)(), const std::function<void(Record&)>& take) {
    std::optional<Columns> columns;
    for (std::size_t i = 0; i < table.size(); ++i) {
        const Ref<Record> record = makeRecord();
        if (!columns) columns.emplace(*record, table.columns());
        try {
            columns->fill(*record, table.row(i));
        } catch (const DataError& error) {
            throw DataError(table.name() + ", row " + std::to_string(i + 1) + ", " + error.what());
        }
        take(*record);
    }
}

}   // namespace zenka
