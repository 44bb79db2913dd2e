// The only way in which the client writes to its log.
#pragma once
#include <string>

#include "core/value.h"

namespace detail {
void WriteLog(const char* kind, const Args& values);
}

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
