// AMF3, in which the chat server speaks: a record is one object with named members.
#pragma once

#include "runtime/base/value.h"

namespace zenka {

// Reads the value at the start of the bytes; what follows it is ignored. Raises a DataError if it cannot be read.
// A date is its milliseconds, XML its text, and undefined is nothing; class names are dropped.
Value readAmf3(std::string_view bytes);

// A map becomes an object without a class, and whole numbers of up to 29 bits become integers.
std::string writeAmf3(const Value& value);

}   // namespace zenka
