// JSON texts and values. Numbers are exact and names keep their order. A character that a server has cut in half,
// as happens where texts are counted in 16-bit units, reads as U+FFFD.
#pragma once

#include "runtime/base/value.h"

#include <filesystem>

namespace zenka {

Value readJson(std::string_view text);   // raises a DataError if it is none, or beyond the limits
Value readJson(std::string_view text, const std::filesystem::path& file);   // ... that names the file it comes from
std::string writeJson(const Value& value);   // as the game server reads it: 7 and not 7.0; not-a-number is null

}   // namespace zenka
