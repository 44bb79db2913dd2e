// The official rank at the server, and the seals for its points, which bosses yield.
#include "core/require.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

struct Rank {
  int level = 0;
  bool has_begun = false;
};

void Tell(Player& player) {
  const Rank& rank = player.Get<Rank>();
  player.SetAttr(ACTOR_WARPATH_ID, rank.level << 16);
  player.Send(31, UInt(0), UShort(rank.level));
}

const Answers answers = Answers(ProtocolIDConst::Misc).On(31, [](Player& player, MsgReader& in) {
  constexpr int kRaise = 2, kPoints = 300;
  Rank& rank = player.Get<Rank>();
  if (!std::exchange(rank.has_begun, true)) player.SetAttr(ACTOR_CHOP_POINT, kPoints);
  if (in.UChar() == kRaise) {
    const Value next = Cfg("office_cfg")["level_list"][rank.level + 1];
    if (!next || player.attrs[ACTOR_BATTLE_POWER] < next["needBattle"].Num() || !Pay(player, next["consume"]))
      return;
    ++rank.level;
    Gives(player, "Office", next["attrs"]);
  }
  Tell(player);
});

const Answers seals = Answers(ProtocolIDConst::Ancient).On(9, [](Player& player, MsgReader& in) {
  const Value row = Cfg("ExchangeChopEquip")[in.UChar()];
  const double left = player.attrs[ACTOR_CHOP_POINT] - row["needPoint"].Num();
  const Value seal{{"type", 0}, {"id", row["nItemId"]}, {"count", 1}};
  if (!row || left < 0 || !HasRoom(player, seal)) return;
  player.SetAttr(ACTOR_CHOP_POINT, left);
  Give(player, seal);
});

const WorldNews news = WorldNews(ProtocolIDConst::Misc).Killed([](Player& player, Kill& kill) {
  constexpr int kOfBoss = 20;
  if (kill.is_boss) player.SetAttr(ACTOR_CHOP_POINT, player.attrs[ACTOR_CHOP_POINT] + kOfBoss);
});

}  // namespace
