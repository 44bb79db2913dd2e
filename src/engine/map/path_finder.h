// Finds the way over a grid of tiles with the fewest steps in eight directions, where a slanted one counts a
// tenth more. It turns only where it must, and passes no corner of a blocked tile.
#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/base/geometry.h"

struct Tile {
  int x = 0, y = 0;
  bool operator==(const Tile&) const = default;
  operator Point() const { return {float(x), float(y)}; }
};

class PathFinder {
 public:
  PathFinder() = default;
  PathFinder(int width, int height);

  void SetBlocked(Tile tile, bool blocked) { blocked_[Index(tile)] = blocked; }

  // Each tile from the start to the target, both included; empty when there is no way.
  const std::vector<Tile>& Find(Tile from, Tile to);

 private:
  struct Place {
    uint32_t index, cost;
    uint8_t arrived;  // direction, clockwise from up; 8: the start
  };
  uint32_t Index(Tile tile) const { return uint32_t((tile.y + 1) * stride_ + tile.x + 1); }
  bool Search(uint32_t from, Tile to);
  uint8_t GetDirections(const Place& place) const;
  uint32_t Guess(uint32_t index, Tile to) const;

  int width_ = 0, height_ = 0;
  int stride_ = 0, shift_ = 0;  // of a row: a power of two, with blocked tiles around the grid
  std::array<int, 8> steps_{};
  std::vector<uint8_t> blocked_;
  std::vector<uint32_t> cost_;                  // the least so far
  std::vector<uint8_t> arrived_;                // direction, as in Place
  std::array<std::vector<Place>, 32> waiting_;  // by cost and guess, which grow by less than 32 in a step
  std::vector<Tile> path_;
};
