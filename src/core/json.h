// JSON texts as values and back.
#pragma once
#include <string>

#include "core/value.h"

// Nothing when the text isn't JSON.
Value ReadJson(std::string_view text);
// An empty table is written as an object; "" for what can't be written, such as a table that holds itself.
std::string WriteJson(const Value& value);
