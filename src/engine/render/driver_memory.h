// Excludes memory that is allocated in its scope from leak checks, as graphics drivers don't free everything.
#pragma once
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
using DriverMemory = __lsan::ScopedDisabler;
#else
struct DriverMemory {
  DriverMemory() {}
};
#endif
