/*
 * Runs the hunt at the server: a draw is paid for, rolls grains into a store kept apart from the
 * bag, and sends the results back. Explore fills that store, while Take and Melt empty it through
 * Remove, which reports the series that left. Explore also raises the weekly count, which Claim
 * checks and Tell resets together with the claimed flags. Buy uses neither store nor count and
 * delivers straight to the player. The table at the end binds the handlers to their messages, and
 * Tell to the day event.
 */
#include "game/god_grain/realm.h"

#include "core/game_math.h"
#include "core/list.h"
#include "core/require.h"
#include "game/god_grain/hunt/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"

namespace {

struct Hunt {
  std::vector<ItemPtr> store;
  int drawn = 0;  // this week
  // The date of the week that drawn and awarded belong to; Tell compares it to notice a new week.
  double monday = 0;
  List<bool> awarded;
};

Value HuntCfg() { return Cfg("ShenwenDmConfig"); }

GodGrainHuntCmd::Grain Describe(const ItemPtr& grain) {
  return {grain->item_id, UShort(grain->num), Lot<AttrRow>(grain->attr)};
}

void TellStore(Player& player) {
  List<GodGrainHuntCmd::Stored> stored;
  for (const ItemPtr& grain : player.Get<Hunt>().store) stored.Push({grain->series, Describe(grain)});
  player.Send(GodGrainHuntCmd::kStore, stored);
}

void TellAwards(Player& player) {
  player.Send(GodGrainHuntCmd::kClaimed, player.Get<Hunt>().awarded.First(HuntCfg()["dmTimsAward"].Count()));
}

void Explore(Player& player, int row) {
  const Value kind = HuntCfg()["dmTimes"][row];
  const int times = int(kind["nTimes"].Int());
  Hunt& hunt = player.Get<Hunt>();
  // An unknown row gives 0 times and ends here. The whole batch must fit before anything is paid:
  // with a limit of 200 and 195 stored, a draw of 10 is refused.
  if (!times || int(hunt.store.size()) + times > HuntCfg()["magGird"].Int()) return;
  if (!Pay(player, {{"type", 0}, {"id", HuntCfg()["nItemId"]}, {"count", kind["needCount"]}})) return;
  List<GodGrainHuntCmd::Grain> drawn;
  for (int i = 0; i < times; ++i) {
    // The lower of two rolls makes high layers rare. With 4 layers, layer 1 would have 7 chances
    // in 16 and layer 4 only 1.
    const int layer = std::min(GameMath::Rand(1, Grains::kLayers), GameMath::Rand(1, Grains::kLayers));
    hunt.store.push_back(Grains::Make(player, layer));
    drawn.Push(Describe(hunt.store.back()));
  }
  hunt.drawn += times;
  player.Send(GodGrainHuntCmd::kDrawn, drawn);
  player.Send(GodGrainHuntCmd::kTimes, hunt.drawn);
  Give(player, {{"type", 0}, {"id", HuntCfg()["fragmentId"]}, {"count", times}});
}

// Removes the grains for which `call` returns true.
void Remove(Player& player, const std::function<bool(const ItemPtr&)>& call) {
  std::vector<ItemPtr>& store = player.Get<Hunt>().store;
  std::vector<Series> gone;
  // call has side effects: it hands out the grain or its reward before returning true. erase_if
  // asks once per grain, so nothing is paid twice.
  std::erase_if(store, [&](const ItemPtr& grain) {
    if (!call(grain)) return false;
    gone.push_back(grain->series);
    return true;
  });
  player.Send(GodGrainHuntCmd::kGone, gone);
}

void Take(Player& player, const Series& wanted) {
  Remove(player, [&](const ItemPtr& grain) {
    // An empty series means every grain. Room is checked again for each one, as PutIn uses it up;
    // grains that no longer fit stay in the store.
    if ((wanted && !(grain->series == wanted)) || !HasRoom(player, {{"count", 1}})) return false;
    PutIn(player, grain);
    return true;
  });
}

void Melt(Player& player, const List<Series>& wanted) {
  Remove(player, [&](const ItemPtr& grain) {
    // Only grains found in the store pay out, so unknown or repeated series in the request bring
    // nothing.
    if (std::ranges::find(wanted, grain->series) == wanted.end()) return false;
    Give(player, Cfg("BaseEquipMeltingConfig")["awardsList"][ItemRow(grain->item_id)["RecyId"]]["awards"]);
    return true;
  });
}

void Claim(Player& player, int row) {
  const Value award = HuntCfg()["dmTimsAward"][row];
  Hunt& hunt = player.Get<Hunt>();
  if (!award || hunt.awarded[row] || hunt.drawn < award["nTimes"].Int()) return;
  hunt.awarded.Set(row, true);
  Give(player, award["awards"]);
  TellAwards(player);
}

void Buy(Player& player, int offer) {
  const Value row = HuntCfg()["ShenWenExchange"][offer];
  const int id = int(row["nItemId"].Int());
  const Value award{{"type", 0}, {"id", id}, {"count", 1}};
  // Room is checked before Pay, so a full bag costs the player nothing.
  if (!row || !HasRoom(player, award) || !Pay(player, row["consume"][1])) return;
  // Grains go through MakeOf, which rolls their attributes; other goods are given as they are.
  if (ItemKinds::GetIsGodGrain(int(ItemRow(id)["type"].Int())))
    PutIn(player, Grains::MakeOf(player, id));
  else
    Give(player, award);
}

// The count starts again each Monday.
void Tell(Player& player) {
  Hunt& hunt = player.Get<Hunt>();
  const ServerCalendar& calendar = player.Get<ServerCalendar>();
  const double monday = calendar.Today() - 86400 * (TimeUtil::GetCalendar(calendar.Now()).wday - 1);
  // exchange stores the new date and returns the old one. The reset thus happens once per week,
  // and later calls in that week keep the count.
  if (std::exchange(hunt.monday, monday) != monday) hunt.drawn = 0, hunt.awarded = {};
  player.Send(GodGrainHuntCmd::kTimes, hunt.drawn);
  TellAwards(player);
}

const Answers answers = Answers()
                            .Day(&Tell)
                            .On(GodGrainHuntCmd::kDraw, &Explore)
                            .On(GodGrainHuntCmd::kGetStore, &TellStore)
                            .On(GodGrainHuntCmd::kClaim, &Claim)
                            .On(GodGrainHuntCmd::kExchange, &Buy)
                            .On(GodGrainHuntCmd::kTake, &Take)
                            .On(GodGrainHuntCmd::kMelt, &Melt)
                            .Sample("GodGrainGain", "draw", {{"kind", 2}});

}  // namespace
