// Heart demons at the local server.
#include "core/list.h"
#include "core/require.h"
#include "game/pet_illusion/types.h"
#include "game/xin_mo/commands.h"
#include "game/xin_mo/types.h"
#include "realm/calendar.h"
#include "realm/people.h"
#include "realm/worn_line.h"

namespace {

using enum ItemKinds::ItemType;

using XinMoCmd::kPlaces, XinMoCmd::kTypes, XinMoCmd::kWholeRate;

// The level belongs to the demon, while refinement is stored on the worn items themselves: fuseLv
// counts the stones used and durability holds the rate that they added.
struct Demon {
  bool is_awake = false;
  int level = 0;
  WornPieces<int> worn;  // by place, from 1
};
struct Demons {
  // One entry more than there are demons, so that their numbers from 1 can be used as they are.
  std::array<Demon, kDemons + 1> all;
};

// Numbers come from the client, so one out of range gives null, and callers must check that before
// they use it.
Demon* Find(Player& player, int demon) {
  return demon >= 1 && demon <= kDemons ? &player.Get<Demons>().all[size_t(demon)] : nullptr;
}

// Counts everything anew from the current state instead of adding a difference, so it can be
// called after any change and as often as needed. It must follow each change of levels, pieces or
// rates, or the role keeps its old attributes.
void TellGains(Player& player) {
  const Value levels = Cfg("DemonsCfg")["allLev"];
  Value attrs = Value::NewTable();
  // A reference to the stored total, which is set to 0 first because the loop adds to it.
  int& total = player.Get<AllLevels>().of_line["XinMo"][{}] = 0;
  int number = 0;  // all[0] is unused
  for (const Demon& demon : player.Get<Demons>().all) {
    total += demon.level;
    // The number advances for the unused entry 0 too, so that demon 1 gets the rate of demon 1.
    const double rate = player.Get<LookState>().GetDemonRate(number++);
    // Level 0 has no attributes to add. A rate of 0.2 would give the level's attributes 1.2 times.
    if (demon.level) AddTimes(attrs, levels[demon.level]["props"], 1 + rate);
    // Each piece is raised by its own rate only. A stored 500 is 500 / 10000, so its attributes
    // count 1.05 times.
    for (const auto& [place, item] : demon.worn)
      AddTimes(attrs, GetItemAttrs(ItemRow(item->item_id)), 1 + double(item->durability) / kWholeRate);
  }
  SetLineAttrs(player, "XinMo", attrs);
}

XinMoCmd::Piece Describe(int place, const ItemPtr& item) {
  return {UChar(place), item->item_id, UShort(item->fuseLv), Int(item->durability)};
}
XinMoCmd::Seen Describe(const Demon& demon) {
  XinMoCmd::Seen told{.level = UShort(demon.level)};
  for (const auto& [place, item] : demon.worn) told.pieces.Push(Describe(place, item));
  return told;
}

void Tell(Player& player) {
  List<XinMoCmd::Demon> all;
  for (int demon = 1; demon <= kDemons; ++demon) {
    // Can't be null, as the loop stays within the valid numbers.
    const Demon& one = *Find(player, demon);
    all.Push({one.is_awake, Describe(one)});
  }
  player.Send(XinMoCmd::kAll, all);
  TellGains(player);
}

// True if the demons before it wear all of their pieces.
bool MayWear(Player& player, int demon) {
  // For demon 1 the loop doesn't run, so it can always wear. Demon 3 needs all ten places filled
  // on both 1 and 2.
  for (int before = 1; before < demon; ++before)
    if (Find(player, before)->worn.size() < kPlaces) return false;
  return true;
}

void Wear(Player& player, int number, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  Demon* demon = Find(player, number);
  // The demon is checked before its number is used as an index, since 0 would read in front of
  // kTypes. Each demon takes just its own type of item.
  if (!demon || !item || item->type != kTypes[number - 1] || !MayWear(player, number)) return;
  // The place follows from the item's configuration, so the client doesn't send one.
  const int place = int(ItemRow(item->item_id)["suitId"].Int());
  demon->worn.Wear(player, place, item);
  player.Send(XinMoCmd::kWorn, number, Describe(place, item));
  TellGains(player);
}

// Raises an awake demon by one level. At the highest level there is no next row, and nothing is
// taken.
void Raise(Player& player, int number, int diamonds) {
  Demon* demon = Find(player, number);
  if (!demon || !demon->is_awake) return;
  const Value cfg = Cfg("DemonsCfg"), next = cfg["allLev"][demon->level + 1],
              material = cfg["upNeedItem"][number];
  if (!next) return;
  // Paid last, when nothing else can refuse. The third argument is the price in diamonds for each
  // missing material, and 0 if the player didn't choose to pay that way.
  if (!Pay(player, {{"id", material["nItemId"]}, {"count", next["needCount"]}},
           diamonds ? material["needZuanShi"].Int() : 0))
    return;
  // The level is increased within the call, so the message already tells the new one.
  player.Send(XinMoCmd::kRaised, number, ++demon->level);
  TellGains(player);
}

// Uses one stone on a worn piece. The piece must have room for another stone, and the
// configuration must list this stone for this demon, or the stone is kept.
void Refine(Player& player, int number, int place, const Series& series) {
  const ItemPtr stone = FindItem(player, series);
  Demon* demon = Find(player, number);
  // The place is checked here because the next line reads the piece without a test.
  if (!demon || !stone || !demon->worn.contains(place)) return;
  const ItemPtr piece = demon->worn[place];
  if (piece->fuseLv >= ItemRow(piece->item_id)["fusionid"].Int()) return;
  for (const Value& row : Cfg("DemonsCfg")["addRateLists"]) {
    if (row["nItemId"].Int() != stone->item_id || row["nType"].Int() != number) continue;
    ChangeCount(player, stone, stone->num - 1);
    // Both values are written to the item, not to the demon. With two stones of 300 each, fuseLv
    // is 2 and durability 600, so the piece counts 1.06 times.
    piece->fuseLv = piece->fuseLv + 1;
    piece->durability = piece->durability + row["addRate"].Int();
    player.Send(XinMoCmd::kRefined, number, place, piece->fuseLv, piece->durability);
    // Leaves at the first row that fits, so that one request can't use a second stone.
    return TellGains(player);
  }
}

void Wake(Player& player, int number) {
  Demon* demon = Find(player, number);
  const ServerCalendar& days = player.Get<ServerCalendar>();
  // How many demons can be woken depends on the server's merges and the days since. A second
  // request for an awake demon does nothing.
  if (!demon || demon->is_awake || number > CountDemons(days.merges, days.GetMergedDays())) return;
  demon->is_awake = true;
  // Being awake adds no attributes by itself, so TellGains isn't needed here. It only opens the
  // way to Raise.
  player.Send(XinMoCmd::kAwoken, number);
}

void Browse(Player& player, Person& who) {
  Demons& demons = who.Get<Demons>();
  // A townsman gets his demon when somebody first looks at him. It is stored through the
  // reference, so later looks find the pieces and show the same ones.
  if (who.is_townsman && demons.all[1].worn.empty()) {
    demons.all[1].level = 6;
    // Places 1, 2 and 6 get the items 13811, 13812 and 13816.
    for (int place : {1, 2, 6}) demons.all[1].worn[place] = MakeItem(player, 13810 + place);
  }
  List<XinMoCmd::Seen> all;
  for (int demon = 1; demon <= kDemons; ++demon) all.Push(Describe(demons.all[size_t(demon)]));
  player.Send(XinMoCmd::kBrowsed, who.id, all);
}

// Entering the game sends the full state once. After that, each request is answered with just what
// it changed.
const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(XinMoCmd::kWear, &Wear)
                            .On(XinMoCmd::kRaise, &Raise)
                            .On(XinMoCmd::kRefine, &Refine)
                            .On(XinMoCmd::kWake, &Wake)
                            .On(XinMoCmd::kBrowse, &Browse)
                            .Sample("XinMoActive", "active", {{"slot", 3}})
                            .Sample("XinMoChoose", "param", {{"slot", 101}, {"page", "Role#XinMo"}});

}  // namespace

// Makes TellGains reachable from outside the unnamed namespace. The rates in LookState are read
// only while it runs, so code that changes them has to call this for the change to count.
void TellDemonGains(Player& player) { TellGains(player); }
