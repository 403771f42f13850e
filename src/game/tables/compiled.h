// The tables that are compiled into the package: a class of its name for each, with the rows in "arr".
#pragma once

#include "game/tables/cells.h"
#include "runtime/files/table.h"

#define CSV_TABLE(name)                                                                                                \
    extern const zenka::Cells name##_cells;                                                                            \
    class name {                                                                                                       \
    public:                                                                                                            \
        const zenka::Table arr{#name, {name##_cells.text, name##_cells.size}, name##_cells.columns};                   \
    };
