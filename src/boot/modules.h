// All modules of the running game, by class name in the order of their creation, and the sprite sheets that
// are loaded at the same time. Modules are deleted in reverse order.
#pragma once
#include <string>
#include <vector>

struct ModuleLists {
  std::vector<std::string> core, game, sheets;
};
const ModuleLists& AllModules();

// Modules of the lists without a class, and ports without a provider.
std::vector<std::string> MissingParts();
