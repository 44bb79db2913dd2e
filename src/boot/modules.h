// Every module of the running game, by class name in the order in which they are created, and the sprite
// sheets that are loaded meanwhile. The modules are deleted the other way round.
#pragma once
#include <string>
#include <vector>

struct ModuleLists {
  std::vector<std::string> core, game, sheets;
};
const ModuleLists& AllModules();

// What nobody has built yet: modules of the lists, and calls from one feature to another.
std::vector<std::string> MissingParts();
