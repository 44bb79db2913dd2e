// Call stacks for developers, such as "client+0x1a2b3c libc.so.6+0x3bf90": addr2line turns these addresses into lines.
#pragma once
#include <string>

std::string StackOfError();  // of the exception that is being handled; "" when there is none

// A crash from now on leaves its stack in this file, and on standard error. `version` is read then.
void KeepCrashes(const std::string& path, const int64_t& version);
