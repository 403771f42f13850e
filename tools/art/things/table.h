// A table of text, one thing a line, read when it is first used: art/things/<name>.txt.
#pragma once
#include <mutex>
#include <vector>

namespace art::items {

template <typename Row> class Table {
public:
    explicit constexpr Table(const char* name) : name_(name) {}

    const std::vector<Row>& rows() const;   // a line that cannot be understood is an error with its place
    operator const std::vector<Row>&() const { return rows(); }
    auto begin() const { return rows().begin(); }
    auto end() const { return rows().end(); }
    const Row& operator[](size_t i) const { return rows().at(i); }

private:
    const char* name_;
    mutable std::once_flag read_;
    mutable std::vector<Row> rows_;
};

}   // namespace art::items
