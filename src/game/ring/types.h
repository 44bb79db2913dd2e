// The rings of a role at the local server. Other players can browse them.
#pragma once
#include <array>
#include <map>
#include <memory>

struct ItemDataWrapper;

struct Rings {
  static constexpr int kNormal = 2, kLevelled = 6;
  std::map<int, std::shared_ptr<ItemDataWrapper>> worn;  // the normal ones, by slot from 1
  std::array<int, kLevelled> levels{};                   // of the special ones, from 1
  double cooldown = 0;                                   // seconds until the flame ring throws again
};
