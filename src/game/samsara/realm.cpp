// Reincarnation at the local server: its level, its six pieces, and the levels of their slots.
#include "core/attribute_type.h"
#include "core/game_math.h"
#include "core/require.h"
#include "game/golden_equip/types.h"
#include "game/samsara/commands.h"
#include "game/samsara/types.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"
#include "realm/worn_pieces.h"

using enum OBJ_ATTR::Key;
using namespace GAME_ATTRIBUTE_TYPE;

namespace {

using SamsaraCmd::kSlots;

// All that the server keeps of a person's reincarnation. `worn` and `enchants` both go by slot
// from 1, but an enchantment belongs to the slot and stays when the piece is changed or taken off.
struct Rein {
  int level = 0, times = 0, bought = 0;
  int64_t exp = 6000;  // for the first three levels
  double day = 0;      // of `times` and `bought`
  WornPieces<int> worn;
  List<int> enchants = List<int>(kSlots);
};

// Looks for the module first, so a number without a table gives nil rather than a failing Require.
Value Row(const std::string& table, int slot) {
  const std::string path = "scripts/config/server/config/rein/" + table + std::to_string(slot);
  return HasModule(path) ? Require(path)[1] : Value();
}
// The piece itself names its table and row: suitId is the slot, stype the stage. Nil for a star
// above the top, which is how AddStar knows where to stop.
Value StarRow(const ItemPtr& item, int star) {
  const Value cfg = ItemRow(item->item_id);
  return Row("equipUpStar/equipUpStarCfg", int(cfg["suitId"].Int()))[cfg["stype"]][star];
}
// These tables are numbered from 0, unlike those of the stars, hence slot - 1.
Value EnchantRow(int slot, int level) { return Row("ReinEnchantAttrs/ReinEnchantAttr", slot - 1)[level]; }

// Turns life and attack of reincarnation into the usual attributes.
Value Plain(const Value& attrs) {
  constexpr int kLife = 145, kAttack = 148;
  Value plain = Value::NewTable();
  for (const Value& attr : attrs) {
    const int64_t type = attr["type"].Int();
    if (type == kLife) plain.Push({{"type", MAX_HP_ADD}, {"value", attr["value"]}});
    // One attack value is given in full to every second type in this range, so the loop depends on
    // how the types are numbered.
    if (type == kAttack)
      for (int each = PHYSICAL_ATTACK_MIN_ADD; each <= WIZARD_ATTACK_MAX_ADD; each += 2)
        plain.Push({{"type", each}, {"value", attr["value"]}});
    if (type != kLife && type != kAttack) plain.Push(attr);
  }
  return plain;
}

// A piece whose slot is enchanted gives some percent more, and so does one with stars.
void TellGains(Player& player) {
  constexpr int kOfPiece = 126;
  const Rein& rein = player.Get<Rein>();
  Value attrs = Value::NewTable();
  AddAttrs(attrs, Cfg("ReinUpLvCfg")[rein.level]["attrs"]);
  // With six pieces the minimum starts at 99, which must stay above any stage, and ends at the
  // lowest stage worn. With fewer it starts at 0 and stays there, so no stage of a set is reached.
  int lowest = int(rein.worn.size()) == kSlots ? 99 : 0;
  for (const auto& [slot, item] : rein.worn) {
    const Value cfg = ItemRow(item->item_id), enchant = EnchantRow(slot, rein.enchants[slot]),
                star = StarRow(item, int(item->fuseLv))["attr"];
    // The star attribute counts in hundredths of a percent: an addRate of 10 and a star value of
    // 500 make 100 + 10 + 5 = 115 percent. Only the piece's own attributes are multiplied; those
    // of the enchantment and the stars are added as they are.
    double percent = 100 + enchant["addRate"].Num();
    for (const Value& attr : star)
      if (attr["type"].Int() == kOfPiece) percent += attr["value"].Num() / 100;
    AddAttrs(attrs, GetItemAttrs(cfg), percent);
    AddAttrs(attrs, enchant["props"]);
    AddAttrs(attrs, star);
    lowest = std::min(lowest, int(cfg["stype"].Int()));
  }
  AddAttrs(attrs, Cfg("ReinSystemCfg")["SixSuits"][lowest]["property"]);
  SetLineAttrs(player, "Samsara", Plain(attrs));
  TellGoldenGains(player);  // soul stones in the pieces
}

// --- the level ---

void TellLevel(Player& player) {
  // Also notes the level in AllLevels, where code outside this line can find it, so Raise has to
  // call this after changing it.
  const Rein& rein = player.Get<Rein>();
  player.Get<AllLevels>().of_line["Samsara"][{}] = rein.level;
  player.Send(SamsaraCmd::kLevel, rein.level, rein.exp);
}
void TellTimes(Player& player) {
  const Rein& rein = player.Get<Rein>();
  player.Send(SamsaraCmd::kTimes, rein.times);
  player.Send(SamsaraCmd::kBought, rein.bought);
}

// Runs with each update and does nothing until the day changes. The count is then set, not added
// to, so exchanges left from the day before are lost, bought ones too.
void Renew(Player& player) {
  Rein& rein = player.Get<Rein>();
  if (!player.Get<ServerCalendar>().IsNewDay(rein.day)) return;
  rein.times = int(Cfg("ReinSystemCfg")["everyDayExchMaxCount"].Int());
  rein.bought = 0;
  TellTimes(player);
}

void Exchange(Player& player) {
  Rein& rein = player.Get<Rein>();
  const double level = player.attrs[CREATURE_LEVEL];
  const Value row = GetKarmaExchange(int(level));
  // Pay comes last, so nothing is taken when the row is missing or no exchange is left.
  if (!row || rein.times <= 0 || !Pay(player, row["consume"][1])) return;
  SetLevel(player, int(level - row["chgLevel"].Num()));
  rein.exp += row["getKarma"].Int();
  --rein.times;
  TellLevel(player);
  TellTimes(player);
}

void Buy(Player& player, int count) {
  Rein& rein = player.Get<Rein>();
  const Value cfg = Cfg("ReinSystemCfg");
  // The count comes from the client: zero or less is refused before it can make a price. With a
  // limit of 10 and 8 bought, 2 more pass and 3 do not. Spend is last, as nothing may refuse after
  // it.
  if (count <= 0 || rein.bought + count > cfg["everyDayCanBuyExcCount"].Int() ||
      !player.Spend(count * cfg["buyExcConsume"]["count"].Int()))
    return;
  rein.bought += count;
  rein.times += count;
  TellTimes(player);
}

// Raises one level for each message and keeps the experience left over: 6000 with a price of 2000
// leaves 4000.
void Raise(Player& player) {
  Rein& rein = player.Get<Rein>();
  const Value next = Cfg("ReinUpLvCfg")[rein.level + 1];
  if (!next || rein.exp < next["conKarma"].Int()) return;
  rein.exp -= next["conKarma"].Int();
  ++rein.level;
  TellLevel(player);
  TellGains(player);
}

// --- the pieces ---

void TellSlot(Player& player, int slot) {
  // An empty slot is sent as item 0 but still with its enchantment. The gains are counted anew
  // here, so callers that change a piece need only this call.
  const Rein& rein = player.Get<Rein>();
  const ItemPtr item = rein.worn.At(slot);
  player.Send(SamsaraCmd::kOne, item ? int(item->item_id) : 0, item ? int(item->is_bind) : 0,
              item ? int(item->fuseLv) : 0, slot, rein.enchants[slot]);
  TellGains(player);
}

void Wear(Player& player, const Series& series) {
  Rein& rein = player.Get<Rein>();
  const ItemPtr item = FindItem(player, series);
  // The type is checked before the row is read, since only for these pieces is suitId a slot of
  // this line. The client sends no slot; the item decides it.
  if (!item || item->type != ItemKinds::itSamsara) return;
  const Value cfg = ItemRow(item->item_id);
  if (cfg["conds"][1]["value"].Int() > rein.level) return;
  const int slot = int(cfg["suitId"].Int());
  rein.worn.Wear(player, slot, item);
  TellSlot(player, slot);
}

void TakeOff(Player& player, int slot) {
  if (player.Get<Rein>().worn.TakeOff(player, slot)) TellSlot(player, slot);
}

void AddStar(Player& player, int slot) {
  auto& worn = player.Get<Rein>().worn;
  if (!worn.contains(slot)) return;
  const ItemPtr item = worn[slot];
  // The row of the next star holds its price. Unlike an enchantment, a star that is paid for is
  // always gained.
  const Value next = StarRow(item, int(item->fuseLv) + 1);
  if (!next || !Pay(player, next["consume"][1])) return;
  item->fuseLv = int(item->fuseLv) + 1;
  player.Send(SamsaraCmd::kStarAdded);
  TellSlot(player, slot);
}

void Enchant(Player& player, int slot) {
  Rein& rein = player.Get<Rein>();
  const int level = rein.enchants[slot] + 1;
  // A bare slot cannot be enchanted, and a missing row means that the top is reached.
  if (!rein.worn.contains(slot) || !EnchantRow(slot, level)) return;
  const Value row = Row("ReinEnchantConsume/ReinEnchantConsume", slot - 1)[level];
  if (!Pay(player, row["consume"][1])) return;
  // The price is already paid, whatever the draw. With an nRate of 30, draws from 1 to 30 succeed.
  // A failure leaves the level and is answered all the same, with the level that still holds.
  const bool done = GameMath::Rand(1, 100) <= row["nRate"].Int();
  if (done) rein.enchants.Set(slot, level);
  player.Send(SamsaraEnchantCmd::kEnchanted, slot, rein.enchants[slot], done);
  TellGains(player);
}

// --- for players who browse the role ---

Rein& GetRein(Player& player, Person& who) {
  Rein& rein = who.Get<Rein>();
  // A townsman gets a made-up state when first browsed. Setting the level above 0 keeps this from
  // happening again, so both browse messages describe the same pieces and enchantments.
  if (who.is_townsman && !rein.level) {
    rein.level = 25;
    rein.enchants = {13, 8, 6, 6, 4, 4};
    for (const Value& id : Cfg("ReinSystemCfg")["SixSuits"][2]["itemList"]) {
      const ItemPtr item = MakeItem(player, int(id.Int()));
      item->fuseLv = 3;
      rein.worn[int(ItemRow(item->item_id)["suitId"].Int())] = item;
    }
  }
  return rein;
}

void Describe(Player& player, Person& who) {
  const Rein& rein = GetRein(player, who);
  // Empty slots are not sent; the receiver takes a slot that is not listed as bare.
  List<SamsaraCmd::Piece> pieces;
  for (const auto& [slot, item] : rein.worn)
    pieces.Push({UChar(slot), UInt(item->item_id), item->is_bind, UChar(item->fuseLv)});
  player.Send(SamsaraCmd::kBrowsed, who.id, rein.level, pieces);
}

// Ties each message to its handler. On entering, the enchantments go as one list, and the pieces
// follow one by one through TellSlot, which also counts the gains.
const Answers answers =
    Answers()
        .Enter([](Player& player) {
          TellLevel(player);
          const Rein& rein = player.Get<Rein>();
          TellTimes(player);
          player.Send(SamsaraEnchantCmd::kAll, rein.enchants);
          for (const auto& [slot, item] : rein.worn) TellSlot(player, slot);
        })
        .Update([](Player& player, double) { Renew(player); })
        .On(SamsaraCmd::kExchange, &Exchange)
        .On(SamsaraCmd::kRaise, &Raise)
        .On(SamsaraCmd::kWear, &Wear)
        .On(SamsaraCmd::kAddStar, &AddStar)
        .On(SamsaraCmd::kTakeOff, &TakeOff)
        .On(SamsaraCmd::kBrowse, &Describe)
        .On(SamsaraCmd::kBuy, &Buy)
        .On(SamsaraEnchantCmd::kEnchant, &Enchant)
        .On(SamsaraEnchantCmd::kBrowse,
            [](Player& player, Person& who) {
              player.Send(SamsaraEnchantCmd::kBrowsed, who.id, GetRein(player, who).enchants);
            })
        .Sample("SamsaraChoose", "param", {{"slot", 1}, {"page", "Samsara#Common"}});

}  // namespace

// Rein is private to this file, so other code has to ask here whether a piece is worn.
bool IsSamsaraWorn(Player& player, int slot) { return player.Get<Rein>().worn.contains(slot); }
