// Supreme equipment and its inscriptions at the local server.
#include "core/global_func.h"
#include "core/list.h"
#include "core/require.h"
#include "game/zz_equip/commands.h"
#include "game/zz_equip/types.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

using ZZEquip::GetInscriptions, ZZEquipCmd::kLines, ZZEquipCmd::kPlaces;

// As PieceLine reads it.
Value GetPieces(int line) {
  const Value cfg = ZZEquip::GetCfg(line);
  return {{"firstEquip", cfg["firstEquip"]},
          {"AllPos", cfg["equipAttr"]},
          {"SuitProp", ZZEquip::GetSuitRows(line)}};
}

// The dragon shields the role, the tiger makes it strike harder, the bird heals it.
Passive MakeSkill(int line, double value, const Value& row, double lasts) {
  Passive skill{
      .on = line == 2 ? Passive::Strikes : Passive::Struck, .rate = row["rate"].Num(), .lasts = lasts};
  if (line == 1) skill.points = value;
  if (line == 2) skill.percent = value / 100;
  if (line == 3) skill.heals = value / 100;
  return skill;
}

// Strength and duration come from the buff that the row names, `rate` and the pause from the row
// itself. Its `value` is the pause here, while in the rows of inscriptions it is the strength.
Passive GetSkill(int line, int stage) {
  const Value row = ZZEquip::GetCfg(line)["suitSkill"][stage],
              buff = GlobalFunc::GetBuffCfg(int(row["nBuffId"].Int()));
  Passive skill = MakeSkill(line, buff["value"].Num(), row, buff["times"].Num());
  skill.pause = row["value"].Num();
  return skill;
}

// Declared first because `pieces` points to it, while its body needs `pieces`.
void Tell(Player& player);
const PieceLine pieces{.name = "ZZEquip",
                       .lines = kLines,
                       .slots = kPlaces,
                       .cmds = ZZEquipCmd::kPieces,
                       .cfg = &GetPieces,
                       .tell = &Tell,
                       .skill = &GetSkill};

List<ZZEquipCmd::Line> Describe(PieceLine::Levels& levels) {
  List<ZZEquipCmd::Line> lines;
  for (int line = 1; line <= kLines; ++line) {
    lines.Push({.line = UChar(line)});
    // All places are listed, whatever their level, since the client takes a list as the whole of
    // its line.
    for (int pos = 1; pos <= kPlaces; ++pos)
      lines.At(line).pieces.Push({UChar(pos), UChar(levels[{line, pos}])});
  }
  return lines;
}
void Tell(Player& player) { player.Send(ZZEquipCmd::kAll, Describe(pieces.GetLevels(player))); }

// Sends the pieces of another player. Townsfolk wear the first line.
void Browse(Player& player, Person& who) {
  // A reference into the other person's memory: the levels of a townsman are written there, and
  // only while it has none.
  PieceLine::Levels& levels = pieces.GetLevels(*who.memory);
  if (who.is_townsman && levels.empty())
    for (int pos = 1; pos <= kPlaces; ++pos) levels[{1, pos}] = 2;
  player.Send(ZZEquipCmd::kBrowsed, who.id, Describe(levels));
}

// --- inscriptions ---

struct Inscriptions {
  std::map<std::pair<int, int>, ItemPtr> worn;  // by line and place
  // 0 for an empty place, so a single gap brings the lowest stage of a suit down to 0.
  int GetStage(int line, int pos) const {
    const auto found = worn.find({line, pos});
    return found == worn.end() ? 0 : int(ItemRow(int(found->second->item_id))["stype"].Int());
  }
};

void TellInscriptions(Player& player) {
  const auto& worn = player.Get<Inscriptions>().worn;
  List<Lot<ZZInscriptionsCmd::Inscription>> lines(kLines);
  for (const auto& [place, item] : worn)
    lines.At(place.first).Push({UChar(place.second), UInt(item->item_id)});
  player.Send(ZZInscriptionsCmd::kAll, lines);
}

// Wears `item` in place of whatever was there, then sums the attributes of all lines afresh from
// `worn`, so that the sum has nothing of a replaced inscription.
void Put(Player& player, int line, int pos, const ItemPtr& item) {
  Inscriptions& mine = player.Get<Inscriptions>();
  mine.worn[{line, pos}] = item;
  Value attrs = Value::NewTable();
  for (const auto& [place, worn] : mine.worn) AddAttrs(attrs, GetItemAttrs(ItemRow(int(worn->item_id))));
  for (int each = 1; each <= kLines; ++each)
    for (const Value& suit : GetInscriptions(each)["suitList"]) {
      // A suit counts at the lowest stage among its members: 3, 1 and 2 give level 1. 99 only
      // starts the search.
      int lowest = 99;
      for (const Value& member : suit["posList"])
        lowest = std::min(lowest, mine.GetStage(each, int(member.Int())));
      AddAttrs(attrs, suit["allLev"][lowest]["props"]);
    }
  SetLineAttrs(player, "ZZInscriptions", attrs);
  // The skill asks for more than a suit does: the lowest stage of all eight places of this line,
  // and a row for exactly that stage.
  int lowest = 99;
  for (int place = 1; place <= kPlaces; ++place) lowest = std::min(lowest, mine.GetStage(line, place));
  for (const Value& row : GetInscriptions(line)["suitSkill"])
    if (row["stage"].Int() == lowest)
      player.Get<Passives>().of_line["ZZInscriptions" + std::to_string(line)] = {
          MakeSkill(line, row["value"].Num(), row, row["cTime"].Num())};
  player.Send(ZZInscriptionsCmd::kOne, line, ZZInscriptionsCmd::Inscription{UChar(pos), UInt(item->item_id)});
}

// The inscription that was there returns to the bag.
void Inscribe(Player& player, int line, const Series& series, int pos) {
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != ItemKinds::itInscriptions) return;
  const Value row = ItemRow(int(item->item_id));
  // The item's row has its line in `fusionid`, its place in `suitId` and its stage in `stype`. The
  // stage may equal the level of the piece there but not exceed it: a piece of level 2 takes stage
  // 2, not 3.
  if (row["fusionid"].Int() != line || row["suitId"].Int() != pos ||
      row["stype"].Int() > pieces.GetLevels(player)[{line, pos}])
    return;
  auto& worn = player.Get<Inscriptions>().worn;
  const auto before = worn.find({line, pos});
  ChangeCount(player, item, item->num - 1);
  // Must come before Put, which overwrites the entry that `before` points to; the new inscription
  // would go to the bag otherwise.
  if (before != worn.end()) PutIn(player, before->second, 1);
  Put(player, line, pos, MakeItem(player, int(row["id"].Int())));
}

void RaiseInscription(Player& player, int line, int pos, int stage) {
  const Value next = GetInscriptions(line)["upGrade"][pos][stage];
  // The client names the stage it saw, which must still be the current one, so a repeated request
  // can't raise twice: once 1 has become 2, another 1 is refused. The piece must be at least one
  // level above that stage, as the result may not exceed it. Pay comes last, so that nothing is
  // paid for a refused request.
  if (!stage || stage != player.Get<Inscriptions>().GetStage(line, pos) ||
      stage >= pieces.GetLevels(player)[{line, pos}] || !next || !Pay(player, next["consume"]))
    return;
  Put(player, line, pos, MakeItem(player, int(next["itemId"].Int())));
}

void Melt(Player& player, int line, const List<Series>& items) {
  // An item that doesn't fit is passed over, and the rest still melt.
  for (const Series& series : items) {
    const ItemPtr item = FindItem(player, series);
    if (!item || item->type != ItemKinds::itInscriptions) continue;
    const Value row = ItemRow(int(item->item_id));
    // A copy, because the counts are multiplied in place below and the configuration must keep its
    // own.
    const Value gains =
        GetInscriptions(line)["decEquip"][row["suitId"]]["stage"][row["stype"].Int() - 1].Copy();
    if (row["fusionid"].Int() != line || gains.Empty()) continue;
    // The whole stack melts: a gain of 2 each from 3 inscriptions becomes 6.
    for (Value gain : gains) gain.Set("count", gain["count"].Int() * item->num);
    TakeOut(player, item->series);
    Give(player, gains);
  }
}

const Answers answers =
    pieces.Answer()
        .Enter(&TellInscriptions)
        .On(ZZEquipCmd::kBrowse, &Browse)
        .On(ZZInscriptionsCmd::kWear, &Inscribe)
        .On(ZZInscriptionsCmd::kRaise, &RaiseInscription)
        .On(ZZInscriptionsCmd::kMelt, &Melt)
        .Sample("ZZEquipChoose", "param", {{"slot", 1}, {"page", "ZZEquip#Common#Dragon"}})
        .Sample("ZZDragonSkill", "param", {{"page", "ZZEquip#Common#Dragon"}})
        .Sample("ZZInscriptionsSkill", "param", {{"page", "ZZEquip#Inscriptions#Dragon"}})
        .Sample("ZZInscriptionsChoose", "param", {{"slot", 1}, {"page", "ZZEquip#Inscriptions#Dragon"}})
        .Sample("ZZInscriptionsUp", "param", {{"page", "ZZEquip#Inscriptions#Dragon"}});

}  // namespace
