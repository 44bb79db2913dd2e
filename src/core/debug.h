// The only way in which the client writes to its log.
#pragma once
#include <string>

#include "core/value.h"

namespace detail {
void WriteLog(const char* kind, const Args& values);
void PrintAll(const Args& values);
}  // namespace detail

template <class... A>
void Log(const A&... values) {
  detail::WriteLog("", {Value(values)...});
}
template <class... A>
void DebugLog(const A&... values) {
  detail::WriteLog("[Debug]", {Value(values)...});
}
// For faults that must not stop the game; never raises an error itself.
template <class... A>
void ErrorLog(const A&... values) {
  detail::WriteLog("[Error]", {Value(values)...});
}
// Traces of messages: they come by the thousand, so nothing is written.
template <class... A>
void LogT(const A&...) {}

void Printf(std::string_view format, const Args& values = {});  // Printf("%s: %d", {name, 3})
void PrintTable(const Value& table, int depth = 1);             // with every table inside it
// The values in a line, then each table among them in full.
template <class... A>
void Print(const A&... values) {
  detail::PrintAll({Value(values)...});
}
