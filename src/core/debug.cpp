/*
 * Turns values into text for the log. WriteLog joins them in one line, where a table appears only
 * as a word; PrintAll writes that line and then passes each table to PrintTable, which collects
 * the nested text through AddTable and logs it in one piece.
 */
#include "core/debug.h"

#include "core/format.h"
#include "engine/base/log.h"

namespace {

std::string TextOf(const Value& value) { return value.IsTable() ? "table" : value.Str("nil"); }

// `open`: the tables around this one. A table that contains itself is only named.
void AddTable(std::string& text, const Value& table, int depth, std::vector<Value>& open) {
  const std::string prefix(size_t(depth) * 2, ' ');
  open.push_back(table);
  text += prefix + "{\n";
  for (const auto& [key, value] : table.Pairs()) {
    text += prefix + "  " + key.Str() + " = " + TextOf(value) + "\n";
    // Only the enclosing tables are compared, so the recursion ends on a cycle, yet a table that
    // occurs twice side by side is written out both times.
    if (value.IsTable() && std::find(open.begin(), open.end(), value) == open.end())
      AddTable(text, value, depth + 1, open);
  }
  text += prefix + "}\n";
  open.pop_back();
}

}  // namespace

void detail::WriteLog(const char* kind, const Args& values) {
  std::string line = kind;
  // The address shows which value is first: it follows a space, or nothing if `kind` is empty, and
  // the others follow a tab.
  for (const Value& value : values)
    line += (&value != values.data() ? "\t" : *kind ? " " : "") + TextOf(value);
  if (std::string_view(kind) == "[Error]")
    LogWarning(line);
  else
    LogLine(line);
}

void detail::PrintAll(const Args& values) {
  WriteLog("", values);
  for (size_t i = 0; i < values.size(); ++i) {
    if (!values[i].IsTable()) continue;
    LogLine(std::to_string(i + 1) + " = table");
    PrintTable(values[i]);
  }
}

void Printf(std::string_view format, const Args& values) { LogLine(Format(format, values)); }

void PrintTable(const Value& table, int depth) {
  if (!table.IsTable()) return LogLine("[PrintTable] arg is nil or not a table!!!");
  std::string text;
  std::vector<Value> open;
  AddTable(text, table, depth, open);
  // Removes the last line break; the text can't be empty, as AddTable ends it with "}\n".
  text.pop_back();
  LogLine(text);
}
