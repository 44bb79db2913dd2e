// The rings that a role has, as the server keeps them: who looks at somebody sees them, too.
#pragma once
#include <array>
#include <map>
#include <memory>

struct ItemDataWrapper;

struct Rings {
  static constexpr int kNormal = 2, kLevelled = 6;
  std::map<int, std::shared_ptr<ItemDataWrapper>> worn;  // the normal ones, by slot from 1
  std::array<int, kLevelled> levels{};                   // of the special ones, from 1
  double rests = 0;                                      // until the flame ring throws again
};
