// Protects the platform layer from callbacks: an exception only ends the callback that throws it, and is
// passed to the error hook.
#pragma once
#include <exception>
#include <functional>
#include <string>
#include <utility>

using ErrorHook = std::function<void(const std::string& message)>;
ErrorHook SetErrorHook(ErrorHook hook);  // returns the old one; without a hook errors are logged
void ReportError(const std::string& message);

template <class F, class... A>
void Guard(F&& callback, A&&... arguments) {
  try {
    std::forward<F>(callback)(std::forward<A>(arguments)...);
  } catch (const std::exception& error) {
    ReportError(error.what());
  }
}
