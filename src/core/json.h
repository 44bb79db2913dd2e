// JSON texts as values and back.
#pragma once
#include <string>

#include "core/value.h"

// Nil if the text isn't JSON.
Value ReadJson(std::string_view text);
// An empty table is written as an object; "" if the value can't be written, such as a table that contains itself.
std::string WriteJson(const Value& value);
