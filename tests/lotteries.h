// Lotteries whose server draws before the client has shown anything. Each folder says in its test.cpp how the player earns two draws:
//
//   static const PlayedLottery wheel{"CombineServer#Turntable", [](Player& player) { player.Spend(500); }};
//
// One test of EventPages draws from all of them, whatever happens between the result and its end, and expects that each draw is paid
// once, and takes its price once.
#pragma once
#include "tests/game.h"

struct PlayedLottery {
  using Points = std::function<std::pair<int, int64_t>()>;
  PlayedLottery(const char* view, std::function<void(Player& player)> earns, std::vector<Value> prices = {},
                Points points = nullptr);
  static std::vector<const PlayedLottery*>& All();

  const char* view;
  std::function<void(Player& player)> earns;
  std::vector<Value> prices;  // of the first draw and the second, where something is paid for them
  Points points;              // that it gives besides items: what stands for them, and how many there are
};
