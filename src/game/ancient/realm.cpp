// The equipment of gods at the local server.
#include "core/require.h"
#include "game/ancient/ancient_parts.h"
#include "game/ancient/commands.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/skills.h"

namespace {

// The bound is checked before the table is read, since the slot comes from the client.
bool Takes(int slot, int type) { return slot < AncientParts::kSlots && AncientCmd::kTypes[slot] == type; }

// Adds a share of the usual piece in the same slot, and the skill of better grades.
void AddOfSlot(Player& player, int slot, int grade, Value& attrs) {
  // The skill depends on the grade alone, so it counts even if no usual piece is worn in the slot.
  const Value cfg = AncientParts::GetAncientCfg(slot), skill = cfg["skilLev"][grade];
  if (const ItemPtr usual = WornIn(player, slot)) {
    // A copy, because the loop below overwrites the values and the item's own attributes have to
    // stay. Shares are rounded up: 101 at a rate of 0.05 gives 5.05 and adds 6.
    const Value added = GetItemAttrs(ItemRow(usual->item_id)).Copy();
    for (Value attr : added)
      attr.Set("value", std::ceil(attr["value"].Num() * cfg["allLev"][grade]["nAddPropRate"].Num()));
    AddAttrs(attrs, added);
  }
  if (skill)
    player.Get<Passives>().of_line["Ancient"].push_back(Passive::Of(cfg["does"], skill["rate"].Num()));
}

// Works out all attributes and passive skills of the line anew from the worn pieces: first piece
// by piece, then the suits, then the sets of dragon slayers and the two pairs. Nothing is carried
// over from the last call, so it can run after any change.
void TellGains(Player& player) {
  const auto& items = player.Get<Worn>().gods;
  Value attrs = Value::NewTable();
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Ancient"];
  // Without this, each change of equipment would add the same skills once more.
  skills.clear();
  for (const auto& [slot, item] : items) {
    // A slot whose piece was taken off keeps an entry that is null.
    if (!item) continue;
    AddAttrs(attrs, GetItemAttrs(ItemRow(item->item_id)));
    AddOfSlot(player, slot, StageOf(item), attrs);
  }
  auto grade = [&items](int slot) { return items.contains(slot) ? StageOf(items.at(slot)) : 0; };
  std::vector<Suit> suits = AncientParts::MakeSuits(grade);
  suits.push_back(AncientParts::MakeSealSuit(grade));
  for (const Suit& suit : suits) {
    const int stage = suit.GetStage();
    for (const Value& row : suit.rows()) {
      // Just the row of the exact stage counts. At stage 3 the rows for 1 and 2 add nothing, so
      // rows aren't summed.
      if (row["needLev"].Int() != stage) continue;
      AddAttrs(attrs, suit.attrs ? suit.attrs(row) : row["props"]);
      // The suit's skill callback makes the text for the client. Here it merely tells that the
      // suit has a skill, and the row says what it does.
      if (suit.skill) skills.push_back(Passive::Of(row["does"]));
    }
  }
  // The set has the grade of its lowest piece: 3, 1 and 2 give 1. The 99 is a start that the first
  // lower grade replaces, and a grade without a row gives nothing.
  for (const char* name : {"WeapDressSuit", "AttackSuit", "DefenseSuil"}) {
    const Value suit = Cfg("DragonSuitCfg")[name];
    int lowest = 99;
    for (const Value& slot : suit["posList"]) lowest = std::min(lowest, grade(int(slot.Int())));
    if (!suit["lvCfg"][lowest]) continue;
    AddAttrs(attrs, suit["lvCfg"][lowest]);
    skills.push_back(Passive::Of(suit["does"], suit["skilLvCfg"][lowest]["showRate"].Num()));
  }
  for (const auto& [table, slot] :
       {std::pair{"GodHatVizardSuit", AncientParts::hat}, {"ZhuDragonSuit", AncientParts::dragonHeart}}) {
    // Relies on the two pieces of a pair having neighbouring slots: hat and shield are 32 and 33,
    // dragonHeart and dragonSoul 34 and 35.
    const Value row = Cfg(table)["suitList"][std::min(grade(slot), grade(slot + 1))];
    if (!row) continue;
    AddAttrs(attrs, row["props"]);
    skills.push_back(Passive::Of(row["does"]));
  }
  SetLineAttrs(player, "Ancient", attrs);
  // Nobody can melt a second one of these.
  for (const int slot :
       {AncientParts::huangGuan, AncientParts::jinZan, AncientParts::drum, AncientParts::cloak})
    MarkLine(player, "Ancient" + std::to_string(slot), grade(slot) > 0);
}

// Registers TellGains with OnWear, whose Tell is called below whenever the worn pieces change.
const OnWear pieces{&TellGains};

void Tell(Player& player, int slot) {
  player.Send(AncientCmd::kOne, RefinedPiece(slot, player.Get<Worn>().gods[slot]));
  OnWear::Tell(player);
}

// Wears an item, or empties the slot if it is null. The former piece goes to the bag, so the
// caller makes sure of room and has already taken the new item out.
void Put(Player& player, int slot, const ItemPtr& item) {
  if (const ItemPtr before = Replace(player.Get<Worn>().gods[slot], item)) PutIn(player, before, 1);
  Tell(player, slot);
}

bool IsOpen(Player& player, const Value& part) {
  const auto& calendar = player.Get<ServerCalendar>();
  return AncientParts::IsOpen(part, calendar.GetOpenDays(), calendar.merges, calendar.GetMergedDays());
}

// Makes the worn piece into a better one, which keeps its refinement. Dragon slayers' recipes take two equal pieces, of which the worn one
// counts as one; for lower grades both come from the bag.
void Mix(Player& player, int mix, int index, int row) {
  const int place = index + 1;
  // Checked before the number from the client is cast to the enum.
  if (mix < AncientParts::Base || mix > AncientParts::Dragon) return;
  // The last digit is the profession, and 0 becomes 1, the same minimum as on the client.
  const int profession = std::max(int(player.attrs[OBJ_ATTR::ACTOR_PROF]) % 10, 1);
  const Value part = AncientParts::GetParts(AncientParts::Mix(mix), profession)[place],
              recipe = part["allLev"][row];
  if (!recipe || !IsOpen(player, part) ||
      player.attrs[OBJ_ATTR::ACTOR_FENGSHEN_LEVEL] < recipe["needFsLev"].Num())
    return;
  const int slot = AncientParts::GetSlot(AncientParts::Mix(mix), place, part);
  ItemPtr& worn = player.Get<Worn>().gods[slot];
  // An empty slot counts as item 0, so it matches a recipe that takes no worn piece. Recipes of
  // other kinds than dragon slayers have to match what is worn.
  const bool is_dragon = mix == AncientParts::Dragon,
             raises = recipe["needTakeOnItem"].Int() == (worn ? worn->item_id : 0);
  if (!raises && !is_dragon) return;
  Value price = recipe["consume"][1].Copy();
  // Where the recipe asks for two pieces, one is paid from the bag and the worn one is the other.
  if (is_dragon && raises) price.Set("count", price["count"].Int() - 1);
  const Value made{{"id", recipe["nItemId"]}, {"count", 1}};
  // Room is checked before Pay, so a full bag costs nothing. A raised piece goes straight into its
  // slot and needs no room.
  if ((!raises && !HasRoom(player, made)) || !Pay(player, price)) return;
  if (raises) {
    // The piece that was worn isn't put into the bag: it has gone into the new one.
    Replace(worn, MakeItem(player, int(made["id"].Int())));
    Tell(player, slot);
  } else {
    Give(player, made);
  }
  player.Send(AncientCmd::kMixed, mix, true, made["id"].Int());
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          constexpr int kGirdle = 196, kLevel = 90;  // starting gear of strong roles
          auto& items = player.Get<Worn>().gods;
          // Taking the girdle off leaves a null entry, so the map is no longer empty and no second
          // girdle is made.
          if (items.empty() && player.attrs[OBJ_ATTR::CREATURE_LEVEL] >= kLevel)
            items[AncientParts::Girdle] = MakeRefined(player, kGirdle);
          List<RefinedPiece> pieces;
          for (const auto& [slot, item] : items) pieces.Push(RefinedPiece(slot, item));
          player.Send(AncientCmd::kAll, pieces);
          OnWear::Tell(player);
        })
        .On(AncientCmd::kWear,
            [](Player& player, int slot, const Series& series) {
              const ItemPtr item = FindItem(player, series);
              if (!item || !Takes(slot, item->type)) return;
              // Taken out first, so that its place in the bag is free when Put returns the former
              // piece.
              TakeOut(player, item->series);
              Put(player, slot, item);
            })
        .On(AncientCmd::kTakeOff,
            [](Player& player, int slot) {
              // The piece comes back to the bag, so without room it stays on.
              if (HasRoom(player, {{"count", 1}})) Put(player, slot, nullptr);
            })
        .On(AncientCmd::kMix, &Mix)
        .On(AncientCmd::kExchange,
            [](Player& player, int item_id) { Exchange(player, Cfg("ExchangeGodEquip"), item_id); })
        .Sample("AncientChoose", "param", {{"slot", 0}, {"page", "Role#RoleInfoList#ChuanShi"}});

}  // namespace
