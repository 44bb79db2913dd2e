#include "engine/base/guard.h"

#include "engine/base/log.h"

namespace {
ErrorHook& Hook() {
  static ErrorHook hook;
  return hook;
}
}  // namespace

ErrorHook SetErrorHook(ErrorHook hook) { return std::exchange(Hook(), std::move(hook)); }

// Without a hook the message goes to the log as a warning.
void ReportError(const std::string& message) {
  if (Hook()) return Hook()(message);
  LogWarning("error: " + message);
}
