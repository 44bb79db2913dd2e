// Functions for texts and tables that C++ and Value don't have.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"

// --- texts ---
std::vector<std::string> Split(std::string_view text,
                               std::string_view separator);  // without an empty last piece
std::string ReplaceAll(std::string text, std::string_view what, std::string_view by);
template <class Range>
std::string Join(const Range& items, std::string_view separator) {
  std::string text;
  bool first = true;
  for (const auto& item : items) {
    if (!std::exchange(first, false)) text += separator;
    text += Value(item).Str();
  }
  return text;
}

// --- tables ---
Value TableCopy(const Value& table,
                int depth = 1);  // with the tables inside it down to the depth; deeper ones are shared
bool IsInTable(const Value& value, const Value& table);

// Rows by the values of their fields: ListToMap(rows, {"type", "level"})[type][level] is a row, or the list
// of such rows.
Value ListToMap(const Value& list, const std::vector<Name>& keys);
Value ListToMapList(const Value& list, const std::vector<Name>& keys);
