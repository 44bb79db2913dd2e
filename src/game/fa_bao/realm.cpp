/*
 * Keeps a player's treasures at the local server and answers the requests to raise a level or wear
 * a piece. A request is checked first, then changes Treasures, sends that one change to the client
 * and ends in TellGains. TellGains works out attributes and skills anew from the whole state, so
 * no change has to undo an earlier gain. On entering, Tell sends the full state.
 */
#include "core/growth.h"
#include "core/list.h"
#include "core/require.h"
#include "game/fa_bao/commands.h"
#include "realm/worn_pieces.h"

using namespace FaBaoCmd;

namespace {

using FaBaoCmd::kPlaces, FaBaoCmd::kTypes;
struct Treasures {
  List<int> levels;
  WornPieces<std::pair<int, int>> worn;  // by type and place
};

Value CfgOf(int type) {
  return Require("scripts/config/server/config/SubSystem/MagicEquip/magic" + std::to_string(type))[1];
}

void TellGains(Player& player) {
  Treasures& mine = player.Get<Treasures>();
  std::vector<Passive>& skills = player.Get<Passives>().of_line["FaBao"];
  // Without this, each call would add the same passives again.
  skills.clear();
  Value attrs = Value::NewTable();
  for (int type = 1; type <= kTypes; ++type) {
    if (mine.levels[type]) AddAttrs(attrs, CfgOf(type)["allLev"][mine.levels[type]]["props"]);
    // Starts above the stages in use, and the weakest place decides: stages 7, 7, 7, 5, 7, 7 count
    // as 5. At 0 nothing lower can follow.
    int lowest = 99;
    for (int pos = 1; pos <= kPlaces; ++pos) {
      lowest = std::min(lowest, StageOf(mine.worn.At({type, pos})));
      if (!lowest) break;
    }
    const Value counts = GetReached(CfgOf(type)["skillLists"], lowest);
    AddAttrs(attrs, counts["props"]);
    if (counts["needLev"].Int() >= FaBaoCmd::kSkillFrom)
      skills.push_back({.rate = counts["showRate"].Num(), .percent = 50});
  }
  // Each piece also gives its own attributes, whether its set counts or not.
  for (const auto& [place, item] : mine.worn) AddAttrs(attrs, GetItemAttrs(ItemRow(item->item_id)));
  SetLineAttrs(player, "FaBao", attrs);
}

void Tell(Player& player) {
  Treasures& mine = player.Get<Treasures>();
  List<Treasure> all;
  for (int type = 1; type <= kTypes; ++type) {
    all.At(type).level = mine.levels[type];
    for (int pos = 1; pos <= kPlaces; ++pos) {
      const ItemPtr worn = mine.worn.At({type, pos});
      // An empty place is sent too, as item 0.
      all.At(type).worn.Push({UChar(pos), Short(worn ? int(worn->item_id) : 0)});
    }
  }
  player.Send(kAll, all);
}

void LevelUp(Player& player, int type, bool diamonds) {
  const int level = player.Get<Treasures>().levels[type] + 1;
  if (type < 1 || type > kTypes) return;
  const Value cfg = CfgOf(type), next = cfg["allLev"][level];
  const Value price{{"type", 0}, {"id", cfg["nItemId"]}, {"count", next["needCount"]}};
  // Past the last level there is no next row, and the check ends before Pay takes anything.
  if (!next || !Pay(player, price, diamonds ? cfg["needZs"].Int() : 0)) return;
  player.Get<Treasures>().levels.Set(type, level);
  player.Send(kLevel, type, level);
  TellGains(player);
}

void Wear(Player& player, int type, int pos, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  // The item must belong to this treasure and this place. Type 3, for example, takes only items of
  // type itFaBao1 + 2.
  if (!item || item->type != ItemKinds::itFaBao1 + type - 1 || ItemRow(item->item_id)["suitId"].Int() != pos)
    return;
  player.Get<Treasures>().worn.Wear(player, {type, pos}, item);
  player.Send(kWorn, type, pos, item->item_id);
  TellGains(player);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(kLevelUp, &LevelUp)
                            .On(kWear, &Wear)
                            .Sample("FaBaoChoose", "param", {{"slot", 1}, {"page", "FaBao#FaBao1"}})
                            .Sample("FaBaoSuit", "param", {{"page", "FaBao#FaBao1"}});

}  // namespace
