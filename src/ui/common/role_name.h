// Rules for the names of roles.
#pragma once
#include <string>

namespace RoleName {
std::string Clean(const std::string& typed);     // without blanks
std::string FindFault(const std::string& name);  // why the name is refused, for the player; "": it is valid
}  // namespace RoleName
