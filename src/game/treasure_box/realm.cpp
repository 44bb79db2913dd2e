// Treasure boxes at the local server. A box that was closed without a draw is drawn before the next one, or at the next login.
#include "core/game_math.h"
#include "core/require.h"
#include "game/treasure_box/commands.h"
#include "realm/bag.h"
#include "realm/claims.h"

namespace {

constexpr const char* kOwed = "treasure box";
constexpr int kFirstBox = 407;  // the item of the first kind; the others have the next ids

struct TreasureBox {
  std::vector<Value> rewards;  // of the open box, by pool; empty: it was drawn
};

int Draw(Player& player) {
  auto& rewards = player.Get<TreasureBox>().rewards;
  if (rewards.empty()) return 0;
  const int pool = GameMath::Rand(1, int(rewards.size()));
  Owe(player, kOwed, rewards[size_t(pool) - 1]);
  rewards.clear();
  return pool;
}

void Finish(Player& player) {
  Draw(player);
  PayOwed(player, kOwed);
}

void Open(Player& player, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  const int kind = item ? int(item->item_id) - kFirstBox + 1 : 0;
  const Value box = Cfg("SaintAreaTreasureBoxCfg")[kind];
  if (!box || !HasRoom(player, {{"count", 1}})) return;
  Finish(player);
  ChangeCount(player, item, item->num - 1);
  List<int> rolled;
  for (const Value& pool : box["rewardPool"]) {
    const int entry = GameMath::Rand(1, int(pool.Count()));
    player.Get<TreasureBox>().rewards.push_back(pool[entry]);
    rolled.Push(entry);
  }
  player.Send(TreasureBoxCmd::kOpened, kind, rolled, item->item_id);
}

const Answers answers =
    Answers()
        .Enter(&Finish)
        .On(TreasureBoxCmd::kOpen, &Open)
        .On(TreasureBoxCmd::kDraw,
            [](Player& player) {
              if (const int pool = Draw(player)) player.Send(TreasureBoxCmd::kDrawn, pool);
            })
        .On(TreasureBoxCmd::kTake, [](Player& player) { PayOwed(player, kOwed); })
        .Sample("TreasureBox", "box",
                {{"kind", 2}, {"entries", Value::List({1, 2, 1, 2, 1, 2, 1, 2})}, {"id", 408}});

}  // namespace
