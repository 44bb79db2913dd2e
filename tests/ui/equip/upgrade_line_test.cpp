#include "ui/equip/upgrade_line.h"

#include "realm/bag.h"
#include "tests/game.h"
#include "ui/cost/cost.h"

namespace {

constexpr int kStone = 276, kPotion = 268;

// Loot comes at any time, also of what the price takes: only that this has gone is an answer.
TEST(UpgradeLine, IsPaidOnceWhileLootComes) {
  Game g{{"BagCtrl"}};
  Player& player = g.UseRealm();
  int sent = 0;
  const Upgrade up{.slot = 1, .price = {{"type", 0}, {"id", kStone}, {"count", 2}}};
  const auto line = New<UpgradeLine>(UpgradeLine::Config{.next = [&](int) { return std::vector{up}; },
                                                         .send = [&](const Upgrade&, bool) { ++sent; },
                                                         .bag_answers = true});
  Give(player, {{"id", kStone}, {"count", 10}});
  g.Advance(0.1);
  auto press = [&] {
    line->Do(up, false);
    return sent;
  };
  auto buy = [&] {
    Cost(up.price).Send([&] { ++sent; });
    return sent;
  };
  for (const auto& act : {std::function<int()>(press), std::function<int()>(buy)}) {
    sent = 0;
    EXPECT_EQ(act(), 1);
    for (int loot : {kPotion, kStone}) {
      Give(player, {{"id", loot}, {"count", 1}});
      g.Advance(0.1);
      EXPECT_EQ(act(), 1) << "the answer hasn't come";
    }
    ASSERT_TRUE(Pay(player, up.price));
    g.Advance(0.1);
    EXPECT_EQ(act(), 2);
    g.Advance(AnswerDue::kMost);
  }
}

}  // namespace
