/*
 * Tests an upgrade line against changes in the bag, which come from a simulated server. A request
 * must not be sent twice before its answer, and the red dot must follow the price. Loot given
 * between the steps shows which changes count.
 */
#include "ui/equip/upgrade_line.h"

#include "net/messages/system_7.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/cost/cost.h"
#include "ui/runtime/remind_manager.h"

namespace {

// The prices here take stones and never potions.
constexpr int kStone = 276, kPotion = 268;

// Loot may arrive at any time, also items that the price takes; it is no answer to the request.
TEST(UpgradeLine, IsPaidOnceWhileLootComes) {
  Game g{{"BagCtrl"}};
  Player& player = g.UseRealm();
  int sent = 0;
  auto send = [&] {
    ++sent;
    CSEquipInsetInfoReq().EncodeAndSend();
  };
  const Upgrade up{.slot = 1, .price = {{"type", 0}, {"id", kStone}, {"count", 2}}};
  const auto line = New<UpgradeLine>(UpgradeLine::Config{.next = [&](int) { return std::vector{up}; },
                                                         .send = [&](const Upgrade&, bool) { send(); }});
  Give(player, {{"id", kStone}, {"count", 10}});
  g.Advance(0.1);
  // Goes through the line, while buy below uses Cost directly; both return the number of requests
  // sent so far and must behave alike.
  auto press = [&] {
    line->Do(up, false);
    return sent;
  };
  auto buy = [&] {
    Cost(up.price).Send(send);
    return sent;
  };
  for (const auto& act : {std::function<int()>(press), std::function<int()>(buy)}) {
    sent = 0;
    g.is_slow = true;
    EXPECT_EQ(act(), 1);
    // The stone changes the amount of an item in the price, which could be mistaken for the effect
    // of the upgrade.
    for (int loot : {kPotion, kStone}) {
      Give(player, {{"id", loot}, {"count", 1}});
      g.Advance(0.1);
      EXPECT_EQ(act(), 1) << "the answer hasn't come";
    }
    g.is_slow = false;
    g.Advance(0.1);
    EXPECT_EQ(act(), 2);
    g.Advance(0.1);
  }
}

// Loot that no price takes is ignored, but money may have arrived with it.
TEST(UpgradeLine, LightsItsDotOnceThePriceIsThere) {
  Game g{{"BagCtrl"}};
  Player& player = g.UseRealm();
  const Value stones{{"type", 0}, {"id", kStone}, {"count", 2}},
      coins{{"type", tagAwardType::qatBindCoin}, {"count", 50}};
  const auto line = New<UpgradeLine>(
      UpgradeLine::Config{.next =
                              [&](int) {
                                return std::vector{Upgrade{.slot = 1, .price = Value::List({stones, coins})}};
                              },
                          .remind = "DotOfTheTest"});
  auto is_lit = [&] {
    // The dot isn't updated at once, so it is read only after a pause.
    g.Advance(3);
    return RemindManager::Instance->GetRemind("DotOfTheTest") > 0;
  };
  const Value potion{{"type", 0}, {"id", kPotion}, {"count", 1}};
  Give(player, stones);
  // Every part of the price must be there; stones without coins don't light it.
  EXPECT_FALSE(is_lit());
  Give(player, coins);
  Give(player, potion);
  EXPECT_TRUE(is_lit());
  // The stones stay, so only the missing coins can put the dot out.
  ASSERT_TRUE(Pay(player, coins));
  Give(player, potion);
  EXPECT_FALSE(is_lit());
}

}  // namespace
