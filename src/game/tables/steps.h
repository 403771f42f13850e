// The order in which the static tables are read at the start, and what each one becomes.
#pragma once

#include "game/tables/staticinfomanager.h"
#include "runtime/files/table.h"

namespace zenka {

struct TableStep {
    using File = void (*)(StaticInfoManager& store, const Table& rows);

    const char* table;
    void (*compiled)(File file, StaticInfoManager& store);   // hands over the rows that stand in the package
    File file;
    enum After { GO_ON, PAUSE } after = GO_ON;   // a pause lets the game draw and hear
    const char* localText = table;               // what local mode calls it
};

std::span<const TableStep> tableSteps();

}   // namespace zenka
