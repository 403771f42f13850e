// The game's tables, as the client has them: costs and rewards come from the same rows on both sides.
#pragma once

#include "runtime/base/value.h"

#include <string>

namespace zenka::server {

void readTablesFrom(const std::string& folder);   // ends in "/"

// All rows of a table, each a map of column names and texts.
const Value& rows(const std::string& table);

// The row whose columns have these values; nothing if there is none. Looked up once, the first column is an index.
const Value& row(const std::string& table, std::initializer_list<Value::Entry> wanted);
const Value& item(const Value& itemId);        // whichever table it stands in; raises a refusal if there is none
int constant(std::string_view name);           // of s_constant
std::vector<int> numbers(const Value& list);   // "3,1,2", as many columns have them

}   // namespace zenka::server
