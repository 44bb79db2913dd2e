// A fault in a feature's code or data. It ends only the callback, message or click in which it is thrown.
#pragma once
#include <stdexcept>
#include <string>

struct ScriptError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
