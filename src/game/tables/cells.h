// A table as constant text: cell after cell, each with a zero byte behind it, the names of the columns first.
#pragma once

namespace zenka {

struct Cells {
    const char* text;
    unsigned long size;
    unsigned columns;
};

}   // namespace zenka
