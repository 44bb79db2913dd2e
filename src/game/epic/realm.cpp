/*
 * Plays the server's part for epic equipment and the soul. Tell sends the worn pieces when a
 * player enters, and hands out the first ones once the soul's page has opened. Wear, Raise and
 * RaiseSoul check the request, change the worn pieces or the soul's attributes, and end in
 * TellGains, which works out the attributes and the suit skill from the beginning. TakeApart
 * doesn't need that, since melting changes nothing worn.
 */
#include "core/growth.h"
#include "core/require.h"
#include "game/epic/commands.h"
#include "game/epic/types.h"
#include "realm/skills.h"
#include "realm/world.h"
#include "realm/worn_pieces.h"

using enum OBJ_ATTR::Key;

namespace {

using EpicCmd::kPlaces;
struct Epics {
  WornPieces<int> worn;
  bool has_begun = false;
};

Value EpicCfg(const std::string& name) { return Require("scripts/config/global/" + name); }

// Wear and Raise take 0 as an empty place.
int StageAt(Player& player, int pos) { return StageOf(player.Get<Epics>().worn.At(pos)); }

void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const auto& [pos, item] : player.Get<Epics>().worn)
    AddAttrs(attrs, GetItemAttrs(ItemRow(item->item_id)));
  const Value cfg = EpicCfg("BloodEquipCfg");
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Epic"];
  // Cleared first because without a reached suit the code below sets no skill, and the old one
  // would stay.
  skills.clear();
  int lowest_of_all = 99;
  for (auto [places, props] :
       {std::pair{"attackPos", "attackProps"}, std::pair{"defensePos", "defenseProps"}}) {
    // A high start that the first place replaces. Stages 10, 9, 10, 10 and 10 give 9, so one weak
    // piece holds back its side.
    int lowest = 99;
    for (const Value& pos : cfg[places]) lowest = std::min(lowest, StageAt(player, int(pos.Int())));
    AddAttrs(attrs, GetReached(cfg["suitList"], lowest)[props]);
    lowest_of_all = std::min(lowest_of_all, lowest);
  }
  // The healing is a percentage of full health: 500 of 10000 gives 5.
  if (const Value row = GetReached(cfg["suitList"], lowest_of_all))
    skills = {{.on = Passive::Struck,
               .rate = row["showRate"].Num(),
               .heals = row["nAddHp"].Num() * 100 / player.attrs[CREATURE_MAX_HP_L],
               .pause = row["showCd"].Num()}};
  AddAttrs(attrs, EpicCfg("BloodSoulCfg")["allLev"][int(player.attrs[ACTOR_MAGIC_BLOOD_LEVEL])]["props"]);
  SetLineAttrs(player, "Epic", attrs);
}

void Tell(Player& player) {
  auto& [worn, has_begun] = player.Get<Epics>();
  // As && stops before the exchange, has_begun stays false until the page has opened. So the gift
  // comes once, on entering or at a later level.
  if (HasOpened(player, "Active#Epic#Soul") && !std::exchange(has_begun, true)) {
    player.SetAttr(ACTOR_MAGIC_BLOOD_VALUE, player.attrs[ACTOR_MAGIC_BLOOD_VALUE] + 500);
    worn = {{{9, MakeItem(player, 4439)}, {10, MakeItem(player, 4450)}}};
  }
  Lot<EpicCmd::Piece> all;
  for (const auto& [pos, item] : worn) all.Push({UChar(pos), item->item_id});
  player.Send(EpicCmd::kAll, all);
  TellGains(player);
}

void Wear(Player& player, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item) return;
  const Value row = ItemRow(item->item_id);
  const int pos = int(row["suitId"].Int());
  // An empty place takes stage 5, so a piece of stage 6 is refused there but may replace a worn
  // one.
  if (row["type"].Int() != ItemKinds::itEpic ||
      (!StageAt(player, pos) && row["stype"].Int() != EpicCmd::kFirstStage))
    return;
  player.Get<Epics>().worn.Wear(player, pos, item);
  player.Send(EpicCmd::kWorn, EpicCmd::Piece{UChar(pos), item->item_id});
  TellGains(player);
}

void Raise(Player& player, int pos) {
  if (!StageAt(player, pos)) return;
  ItemPtr& worn = player.Get<Epics>().worn[pos];
  const Value row = FindEpicUpgrade(worn->item_id);
  // The row is tested before Pay, so a piece that can't be raised costs nothing.
  if (!row || !Pay(player, row["consumes"][1])) return;
  worn = MakeItem(player, int(row["nItemId"].Int()));
  player.Send(EpicCmd::kRaised, EpicCmd::Piece{UChar(pos), worn->item_id});
  TellGains(player);
}

void RaiseSoul(Player& player, bool diamonds) {
  const Value cfg = EpicCfg("BloodSoulCfg");
  const int level = int(player.attrs[ACTOR_MAGIC_BLOOD_LEVEL]) + 1;
  const Value next = cfg["allLev"][level];
  if (!next) return;
  const double need = next["needValue"].Num(), have = player.attrs[ACTOR_MAGIC_BLOOD_VALUE];
  // Enough points leave the diamonds alone even if they are allowed. With 10 points of 40 and
  // needZs at 2, the missing 30 cost 60 diamonds, and the points end at 0.
  if (have < need && !(diamonds && player.Spend(int64_t(need - have) * cfg["needZs"].Int()))) return;
  player.SetAttr(ACTOR_MAGIC_BLOOD_VALUE, std::max(have - need, 0.0));
  player.SetAttr(ACTOR_MAGIC_BLOOD_LEVEL, level);
  TellGains(player);
}

void TakeApart(Player& player, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item ||
      ItemRow(item->item_id)["stype"].Int() > StageAt(player, int(ItemRow(item->item_id)["suitId"].Int())))
    return;
  // A piece without a row here stays in the bag, as it is taken out after its row is found.
  for (const Value& row : EpicCfg("UpBloodEquipCfg")["decomposes"])
    if (row["nItemId"].Int() == item->item_id) {
      TakeOut(player, item->series);
      return Give(player, row["awards"]);
    }
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(EpicCmd::kWear, &Wear)
                            .On(EpicCmd::kRaiseSoul, &RaiseSoul)
                            .On(EpicCmd::kRaise, &Raise)
                            .On(EpicCmd::kTakeApart, &TakeApart)
                            .Sample("EpicSelect", "param", {{"slot", 1}, {"page", "Active#Epic#Equip"}});

// Kills give points for the soul, and a new level may open the pages.
const WorldEvents news = WorldEvents()
                             .Killed([](Player& player, Kill& kill) {
                               player.SetAttr(ACTOR_MAGIC_BLOOD_VALUE, player.attrs[ACTOR_MAGIC_BLOOD_VALUE] +
                                                                           (kill.is_boss ? 50 : 5));
                             })
                             .Did([](Player& player, const std::string& deed, int, int) {
                               // Tried again at a new level until the gift was made.
                               if (deed == "level" && !player.Get<Epics>().has_begun) Tell(player);
                             });

}  // namespace
