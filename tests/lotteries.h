// Lotteries whose server draws before the client shows anything. Each test.cpp says how the player earns two draws:
//
//   static const PlayedLottery wheel{"CombineServer#Turntable", [](Player& player) { player.Spend(500); }};
//
// One test of EventPages draws from all of them, with different events between a draw and its end, and expects that each draw is paid once,
// and costs its price once.
#pragma once
#include "tests/game.h"

struct PlayedLottery {
  using Points = std::function<std::pair<int, int64_t>()>;
  PlayedLottery(const char* view, std::function<void(Player& player)> earns, std::vector<Value> prices = {},
                Points points = nullptr);
  static std::vector<const PlayedLottery*>& All();

  const char* view;
  std::function<void(Player& player)> earns;
  std::vector<Value> prices;  // of the first and the second draw, if they cost something
  Points points;              // that it gives besides items: their key, and the count
};
