/*
 * Splits and replaces texts, and copies, searches and regroups tables. Both ListToMap functions
 * share MapRows, which builds the nested levels and leaves the last one to a callback.
 */
#include "core/util.h"

#include "core/debug.h"

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  while (!text.empty()) {
    // An empty separator gives the whole text as one piece. "a..b" split at "." has an empty piece
    // in the middle, while "a." gives just "a".
    size_t end = separator.empty() ? text.npos : text.find(separator);
    pieces.emplace_back(text.substr(0, end));
    text.remove_prefix(end == text.npos ? text.size() : end + separator.size());
  }
  return pieces;
}

std::string ReplaceAll(std::string text, std::string_view what, std::string_view by) {
  // Goes on behind the inserted text, so a `by` that contains `what` isn't replaced again.
  for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size())
    text.replace(at, what.size(), by);
  return text;
}

// --- tables ---

Value TableCopy(const Value& table, int depth) {
  if (!table.IsTable()) return table;
  Value copy = Value::NewTable();
  // At depth 0 inner tables are shared with the original, so changes to them show in both.
  for (const auto& [key, value] : table.Pairs())
    copy.Set(key, depth > 0 ? TableCopy(value, depth - 1) : value);
  return copy;
}

bool IsInTable(const Value& value, const Value& table) {
  for (const auto& [key, item] : table.Pairs())
    if (item == value) return true;
  return false;
}

namespace {
// Calls `add` for each row, with the table in which its last key belongs, and that key.
template <class F>
Value MapRows(const char* name, const Value& list, const std::vector<Name>& keys, F add) {
  if (!list.IsTable() || keys.empty()) {
    ErrorLog(std::string(name) + (keys.empty() ? " max_depth is error" : " list is nil"));
    return {};
  }
  Value map = Value::NewTable();
  for (const Value& row : list) {
    // A Value refers to its table, so `level` can walk down while the tables under `map` are
    // filled.
    Value level = map;
    for (size_t i = 0; i + 1 < keys.size(); ++i) {
      const Value& key = row[keys[i]];
      if (level[key].IsNil()) level.Set(key, Value::NewTable());
      level = level[key];
    }
    add(level, row[keys.back()], row);
  }
  return map;
}
}  // namespace

// Of several rows with the same keys, the last one stays.
Value ListToMap(const Value& list, const std::vector<Name>& keys) {
  return MapRows("ListToMap", list, keys,
                 [](Value& level, const Value& key, const Value& row) { level.Set(key, row); });
}

Value ListToMapList(const Value& list, const std::vector<Name>& keys) {
  return MapRows("ListToMapList", list, keys, [](Value& level, const Value& key, const Value& row) {
    if (level[key].IsNil()) level.Set(key, Value::NewTable());
    // The temporary Value refers to the same table, so the row lands in the list stored in
    // `level`.
    Value(level[key]).Push(row);
  });
}
