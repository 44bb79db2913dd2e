#include "core/debug.h"

#include "engine/base/log.h"

void detail::WriteLog(const char* kind, const Args& values) {
  std::string line;
  for (const Value& value : values) {
    if (!line.empty()) line += "\t";
    line += value.IsTable() ? "table" : value.Str("nil");
  }
  if (*kind)
    LogWarning(std::string(kind) + " " + line);
  else
    LogLine(line);
}
