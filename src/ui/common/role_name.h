// Rules for the names of roles.
#pragma once
#include <string>

namespace RoleName {
constexpr int kMostTyped = 14;  // characters of an edit box for names

std::string Clean(const std::string& typed);     // without blanks, and no longer than kMostTyped
std::string FindFault(const std::string& name);  // why the name is refused, for the player; "": it is valid
}  // namespace RoleName
