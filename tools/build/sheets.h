// Contact sheets: all pictures of the game side by side, with their names, to judge them by.
#pragma once
#include "tools/build/kept.h"

namespace assets {

// One for each atlas and for each folder of single pictures, from what BUILD holds into BUILD/sheets.
void drawSheets(const fs::path& build);

}   // namespace assets
