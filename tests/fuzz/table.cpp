// Whatever text is a table gives rows that fit its columns, and records.
#include "runtime/files/table.h"

#include <cstdlib>

namespace {

class Row : public zenka::Record {
public:
    int a = 0;
    unsigned b = 0;
    double c = 0;
    bool d = false;
    std::optional<std::string> e;
    void f(const std::string& text) {
        if (text == "f") throw std::runtime_error("no f");
    }
    FIELDS(Row, zenka::Record, a, b, c, d, e, f)
};

}   // namespace

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    using namespace zenka;
    try {
        const Table table("table", {data, size});
        for (std::size_t i = 0; i < table.size(); ++i) {
            const std::size_t cells = table.row(i).size();
            const Value raw = table.raw(i);
            if (cells > table.columns().size() || raw.map().size() > cells) std::abort();
        }
        readTable<Row>(table);
    } catch (const DataError&) {}
    freeReleased();
    return 0;
}
