// For tests of whatever reads static rows: a store of their own, empty until the test fills it.
// It comes before the scene, so that its rows are there before and after:
//     class Bag : protected Tables, public Scene { ... };
#pragma once

#include "game/tables/steps.h"
#include "runtime/files/table.h"

namespace zenka {

class Tables {
protected:
    Tables() { empty(); }
    ~Tables() { StaticInfoManager::close(); }

    void empty() {
        StaticInfoManager::close();
        store = StaticInfoManager::getInstance();
    }

    StaticInfoManager* store;

    // Rows as a table has them; lines may end as they do here.
    template <class R> static StaticInfoManager::List<R> rows(std::string csv) {
        for (std::size_t i = 0; (i = csv.find('\n', i)) != csv.npos; i += 2) csv.insert(i, "\r");
        const auto rows = readTable<R>(Table("test", csv));
        return {rows.begin(), rows.end()};
    }
    template <class R, class C, class K>
    static void fill(StaticInfoManager::Rows<R>& table, K C::*key, const std::string& csv) {
        for (const auto& row : rows<R>(csv)) table.put(row.get()->*key, row);
    }
};

// The game's own rows.
class FullTables : protected Tables {
protected:
    FullTables() {
        for (const TableStep& step : tableSteps()) step.compiled(step.file, *store);
    }
};

}   // namespace zenka
