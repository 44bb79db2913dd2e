/*
 * Searches the grid with A*, with the waiting tiles in 32 buckets instead of a heap. Find checks
 * both ends, Search spreads from the start and notes for each tile the move that reached it, and
 * Find then follows these moves back from the target. The arrays are members that each call
 * reuses, so a result holds only until the next Find.
 */
#include "engine/map/path_finder.h"

#include <algorithm>
#include <bit>

namespace {
constexpr uint32_t kStraight = 10, kSlanted = 11, kNever = ~0u;
constexpr uint8_t kStart = 8;
}  // namespace

PathFinder::PathFinder(int width, int height) : width_(width), height_(height) {
  stride_ = int(std::bit_ceil(unsigned(width + 2)));
  shift_ = std::countr_zero(unsigned(stride_));
  steps_ = {stride_, stride_ + 1, 1, 1 - stride_, -stride_, -stride_ - 1, -1, stride_ - 1};
  const size_t size = size_t(stride_) * size_t(height + 2);
  // All starts blocked and only the grid itself is opened, so the rim around it stops a step that
  // would leave it, and no step needs a check of bounds.
  blocked_.assign(size, true);
  cost_.resize(size);
  arrived_.resize(size);
  for (int y = 0; y < height; ++y) std::fill_n(&blocked_[Index({0, y})], width, false);
}

const std::vector<Tile>& PathFinder::Find(Tile from, Tile to) {
  path_.clear();
  auto is_inside = [&](Tile t) { return t.x >= 0 && t.y >= 0 && t.x < width_ && t.y < height_; };
  if (!is_inside(from) || !is_inside(to) || blocked_[Index(to)]) return path_;
  const uint32_t start = Index(from);
  if (!Search(start, to)) return path_;
  for (uint32_t at = Index(to);; at -= uint32_t(steps_[arrived_[at]])) {
    path_.push_back({int(at) % stride_ - 1, int(at) / stride_ - 1});
    if (at == start) break;
  }
  std::reverse(path_.begin(), path_.end());
  return path_;
}

// The cost if nothing were blocked: 7 across and 3 up is 7 * 10 + 3 * 1 = 73, that is 3 slanted
// and 4 straight steps. It never exceeds the true cost, so the target's path is the cheapest once
// it is taken out.
uint32_t PathFinder::Guess(uint32_t index, Tile to) const {
  const int x = std::abs(int(index & uint32_t(stride_ - 1)) - 1 - to.x),
            y = std::abs(int(index >> shift_) - 1 - to.y);
  return uint32_t(std::max(x, y)) * kStraight + uint32_t(std::min(x, y)) * (kSlanted - kStraight);
}

bool PathFinder::Search(uint32_t from, Tile to) {
  std::fill(cost_.begin(), cost_.end(), kNever);
  for (auto& places : waiting_) places.clear();
  const uint32_t target = Index(to);
  cost_[from] = 0;
  uint32_t now = Guess(from, to);
  waiting_[now % 32].push_back({from, 0, kStart});
  // A step adds at most 11 + 11 = 22 to the sum of cost and guess, so the waiting sums fit in one
  // round of buckets, and a round without a place means that there is no way.
  for (uint32_t idle = 0; idle < 32; ++now, ++idle) {
    auto& places = waiting_[now % 32];
    while (!places.empty()) {
      idle = 0;
      const Place place = places.back();
      places.pop_back();
      if (place.cost > cost_[place.index]) continue;  // a shorter path was found since
      if (place.index == target) return true;
      for (uint32_t moves = GetDirections(place); moves; moves &= moves - 1) {
        const uint32_t move = uint32_t(std::countr_zero(moves));
        const uint32_t next = place.index + uint32_t(steps_[move]);
        const uint32_t cost = place.cost + (move & 1 ? kSlanted : kStraight);
        if (cost >= cost_[next]) continue;
        cost_[next] = cost;
        arrived_[next] = uint8_t(move);
        waiting_[(cost + Guess(next, to)) % 32].push_back({next, cost, uint8_t(move)});
      }
    }
  }
  return false;
}

// The directions to search from here, a bit for each. Tiles that other paths reach as quickly are left out:
// paths go slanted first, and turn from straight to slanted only behind a corner.
uint8_t PathFinder::GetDirections(const Place& place) const {
  auto is_free = [&](int move) { return !blocked_[place.index + uint32_t(steps_[size_t(move & 7)])]; };
  uint32_t moves = 0;
  auto try_straight = [&](int move) { moves |= uint32_t(is_free(move)) << (move & 7); };
  auto try_slanted = [&](int move) {
    if (is_free(move) && is_free(move - 1) && is_free(move + 1)) moves |= 1u << (move & 7);
  };
  const int ahead = place.arrived;
  if (ahead == kStart) {
    for (int move = 0; move < 8; move += 2) try_straight(move), try_slanted(move + 1);
  } else if (ahead & 1) {
    try_straight(ahead - 1), try_slanted(ahead), try_straight(ahead + 1);
  } else {
    try_straight(ahead);
    // Arriving upwards with the lower right tile blocked and the right one free, right and upper
    // right are tried too, as no other path reaches them as quickly.
    for (int side : {-1, 1}) {
      if (is_free(ahead + 3 * side) || !is_free(ahead + 2 * side)) continue;  // no corner behind `place`
      try_straight(ahead + 2 * side);
      try_slanted(ahead + side);
    }
  }
  return uint8_t(moves);
}
