// A fault in a feature's code or data. Whoever called in catches it: the callback, message or click ends, nothing else.
#pragma once
#include <stdexcept>
#include <string>

struct ScriptError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
