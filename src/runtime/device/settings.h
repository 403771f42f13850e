// The settings of this installation: names and values in "settings.json" of the install folder. What the local server
// sets for one start, such as its addresses, stands beside it in "addresses.json" and wins.
#pragma once

#include "runtime/base/value.h"

#include <string>

namespace zenka {

void readSettings(const std::string& installFolder);   // raises a DataError if the file is missing or broken
void changeSetting(std::string_view name, const Value& value);

bool hasSetting(std::string_view name);

// Raises an error that names the setting if the installation lacks it.
Value setting(std::string_view name);

}   // namespace zenka
