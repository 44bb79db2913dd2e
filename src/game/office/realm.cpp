// The official rank at the local server, and the seals, which are bought with points from bosses.
#include "core/require.h"
#include "game/office/commands.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

struct Rank {
  // The level counts stars through the stages, so 11 is the first star of stage 2.
  int level = 0;
  bool has_begun = false;
};

void Tell(Player& player) {
  const Rank& rank = player.Get<Rank>();
  // The level sits above the low 16 bits of the attribute: level 3 is stored as 196608.
  player.SetAttr(ACTOR_WARPATH_ID, rank.level << 16);
  player.Send(OfficeCmd::kLevel, 0, rank.level);
}

void Begin(Player& player) {
  constexpr int kPoints = 300;
  // The flag is set in the same step as it is tested, so a later entry doesn't reset the points to
  // 300.
  if (!std::exchange(player.Get<Rank>().has_begun, true)) player.SetAttr(ACTOR_CHOP_POINT, kPoints);
}

void Do(Player& player, int what) {
  Rank& rank = player.Get<Rank>();
  if (what == OfficeCmd::Raise) {
    const Value next = Cfg("office_cfg")["level_list"][rank.level + 1];
    // Pay stands last, so tokens are taken only if a next level exists and the power suffices. A
    // refusal returns without an answer to the client.
    if (!next || player.attrs[ACTOR_BATTLE_POWER] < next["needBattle"].Num() ||
        !Pay(player, next["consume"][1]))
      return;
    ++rank.level;
    SetLineAttrs(player, "Office", next["attrs"]);
  }
  Tell(player);
}

void SellSeal(Player& player, int number) {
  const Value row = Cfg("ExchangeChopEquip")[number];
  const double left = player.attrs[ACTOR_CHOP_POINT] - row["needPoint"].Num();
  const Value seal{{"type", 0}, {"id", row["nItemId"]}, {"count", 1}};
  // Room is checked before the points are taken, so a full bag costs nothing.
  if (!row || left < 0 || !HasRoom(player, seal)) return;
  player.SetAttr(ACTOR_CHOP_POINT, left);
  Give(player, seal);
}

const Answers answers = Answers().Enter(&Begin).On(OfficeCmd::kDo, &Do).On(OfficeCmd::kBuySeal, &SellSeal);

const WorldEvents news = WorldEvents().Killed([](Player& player, Kill& kill) {
  constexpr int kOfBoss = 20;
  if (kill.is_boss) player.SetAttr(ACTOR_CHOP_POINT, player.attrs[ACTOR_CHOP_POINT] + kOfBoss);
});

}  // namespace
