// Heavenly demons at the local server.
#include "core/list.h"
#include "core/require.h"
#include "game/tian_mo/commands.h"
#include "realm/worn_line.h"

namespace {

using TianMoCmd::kOrbs, TianMoCmd::kPlaces, TianMoCmd::kTop;

// One player's progress as the server keeps it. `levels` starts empty and is read from 1 to
// `kOrbs`, so the code counts on an unset orb reading as 0.
struct Ladder {
  int layer = 1;
  List<int> levels;
  WornPieces<int> worn;
};

Value GetCfg() { return Cfg("TianMoSystemConfig"); }
Value GetStar(const ItemPtr& item, int star) {
  const Value row = ItemRow(item->item_id);
  return GetCfg()["equipUpStar"][row["suitId"]][row["stype"]][star];
}

// Works out the whole gain again from the ladder and the worn pieces and sets it under the name
// "TianMo", so whoever changes either must call this afterwards. An orb at level 0 counts as a
// full one of the layer before: orb 3 at layer 2, level 0 takes the row of layer 1, level `kTop`,
// and so a new layer takes nothing away.
void TellGains(Player& player) {
  const Ladder& ladder = player.Get<Ladder>();
  Value attrs = Value::NewTable();
  for (int orb = 1; orb <= kOrbs; ++orb) {
    const int level = ladder.levels[orb];
    AddAttrs(attrs,
             GetCfg()["layerAttrs"][level ? ladder.layer : ladder.layer - 1][orb][level ? level : kTop]);
  }
  // The suit counts only when each place is filled. 99 is just a start for the minimum; with a
  // place empty the start is 0 and the minimum stays there. Six pieces with `stype` 3, 2, 3, 3, 4,
  // 3 give the bonus of 2.
  int lowest = ladder.worn.size() == kPlaces ? 99 : 0;
  for (const auto& [place, item] : ladder.worn) {
    const Value row = ItemRow(item->item_id);
    // `AttrInc` is a percentage: 20 multiplies the piece's attributes by 1.2.
    AddTimes(attrs, GetItemAttrs(row), 1 + GetStar(item, int(item->fuseLv))["AttrInc"].Num() / 100);
    lowest = std::min(lowest, int(row["stype"].Int()));
  }
  if (lowest) AddAttrs(attrs, GetCfg()["suitAttrs"][lowest]["props"]);
  SetLineAttrs(player, "TianMo", attrs);
  // The last row whose `nStage` the layer has reached wins, so the rows must stand in rising
  // order. If none is reached, the skill stays with rate 0.
  Passive skill{.rate = 0};
  for (const Value& row : GetCfg()["suitSkill"])
    if (row["nStage"].Int() <= ladder.layer)
      skill = {.rate = row["nRate"].Num(), .points = row["nValue"].Num(), .pause = row["nCd"].Num()};
  player.Get<Passives>().of_line["TianMo"] = {skill};
}

TianMoCmd::Piece Describe(int place, const ItemPtr& item) {
  return {UChar(place), item->item_id, UChar(item->fuseLv)};
}

void TellLayer(Player& player) {
  const Ladder& ladder = player.Get<Ladder>();
  player.Send(TianMoCmd::kLayer, ladder.layer, ladder.levels.First(kOrbs));
}

// Sends the full state on entering. The later changes use the same messages, one piece or one orb
// at a time.
void Tell(Player& player) {
  const Ladder& ladder = player.Get<Ladder>();
  TellLayer(player);
  List<TianMoCmd::Piece> pieces;
  for (const auto& [place, item] : ladder.worn) pieces.Push(Describe(place, item));
  player.Send(TianMoCmd::kPieces, pieces);
  TellGains(player);
}

// The series comes from the client, so the item is looked up among the player's own and its kind
// is checked. `suitId` is also the number of the place that a piece fits. A request that fails
// here gets no answer.
void Wear(Player& player, int place, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != ItemKinds::itTianMo || ItemRow(item->item_id)["suitId"].Int() != place) return;
  player.Get<Ladder>().worn.Wear(player, place, item);
  player.Send(TianMoCmd::kPiece, Describe(place, item));
  TellGains(player);
}

void AddStar(Player& player, int place) {
  const ItemPtr item = player.Get<Ladder>().worn.At(place);
  if (!item) return;
  // The row of the next star is looked up before paying, so at the highest star nothing is taken.
  // The piece is sent before `kStarAdded`, so the client knows the new star when it plays the
  // effect.
  const Value next = GetStar(item, int(item->fuseLv) + 1);
  if (!next || !Pay(player, next["consume"])) return;
  item->fuseLv = item->fuseLv + 1;
  player.Send(TianMoCmd::kPiece, Describe(place, item));
  player.Send(TianMoCmd::kStarAdded);
  TellGains(player);
}

// The orbs rise in turns. When all are full the next layer begins, with empty ones.
void Climb(Player& player) {
  Ladder& ladder = player.Get<Ladder>();
  // The sum of the levels is the whole position within a layer, as the orbs rise in turns. The
  // price of the next step is row `steps + 1`.
  int steps = 0;
  for (int orb = 1; orb <= kOrbs; ++orb) steps += ladder.levels[orb];
  // Full orbs remain only at the last layer, and there it stops before paying.
  if (steps == kOrbs * kTop || !Pay(player, GetCfg()["layerConsume"][ladder.layer][steps + 1])) return;
  // With 7 steps done and five orbs, the levels are 2, 2, 1, 1, 1 and the next is 7 % 5 + 1 = orb
  // 3.
  const int orb = steps % kOrbs + 1;
  ladder.levels.Set(orb, ladder.levels[orb] + 1);
  if (steps + 1 == kOrbs * kTop && ladder.layer < int(GetCfg()["layerConsume"].Count())) {
    ++ladder.layer;
    ladder.levels = {};
    // The empty ladder goes out before `kOrb`, which then carries level 0. The page takes that 0
    // as the sign of a new layer.
    TellLayer(player);
  }
  player.Send(TianMoCmd::kOrb, orb, ladder.levels[orb]);
  TellGains(player);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(TianMoCmd::kWear, &Wear)
                            .On(TianMoCmd::kAddStar, &AddStar)
                            .On(TianMoCmd::kClimb, &Climb)
                            .Sample("TianMoChoose", "param", {{"slot", 1}, {"page", "XinMo#TianMo"}});

}  // namespace
