// Graphics drivers are unloaded without freeing everything. Memory taken in the scope of one of these isn't
// looked for.
#pragma once
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
using DriverMemory = __lsan::ScopedDisabler;
#else
struct DriverMemory {
  DriverMemory() {}
};
#endif
