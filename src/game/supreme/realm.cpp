// Supreme equipment and its vein at the local server.
#include "core/require.h"
#include "game/supreme/commands.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/skills.h"

namespace {

using SupremeCmd::kKinds, SupremeCmd::kSlots;
// Points are activated strictly in order, so their number tells which ones are active: 1 up to
// points.
struct Vein {
  int points = 0;
};
// Returns a reference into AllLevels, so raising it changes the stored level.
int& VeinLevel(Player& player) { return player.Get<AllLevels>().of_line["SupremeVein"][{}]; }

Value GetVein() { return Cfg("SupremeDraVeinCfg"); }

// Attack pieces and defence pieces are a suit each, with attributes and a skill by the lowest stage.
void AddSuits(Player& player, Value& attrs) {
  const auto& worn = player.Get<Worn>().supreme;
  const Value suits = Cfg("SupremeGodEquipSuitCfg");
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Supreme"];
  // Emptied first, so that a suit that is no longer complete loses its skill and repeated calls do
  // not pile skills up.
  skills.clear();
  for (const auto& [half, props] : {std::pair{"attackPos", "props"}, {"defenPos", "defenProps"}}) {
    int lowest = 99;
    for (const Value& slot : suits[half]) {
      const auto found = worn.find(int(slot.Int()));
      // A slot without an entry counts as stage 0. Stages 4, 2 and 3 make a suit of stage 2.
      lowest = std::min(lowest, found == worn.end() ? 0 : StageOf(found->second));
    }
    // A stage without a row in the suit list brings neither attributes nor a skill.
    const Value suit = suits["suitList"][lowest];
    if (!suit) continue;
    AddAttrs(attrs, suit[props]);
    const bool attacks = half == std::string("attackPos");
    // The skill at 1 belongs to the attack suit and works when the role strikes; the one at 2
    // belongs to the defence suit and works when it is struck.
    const Value skill = suit["suitSkill"][attacks ? 1 : 2];
    skills.push_back({.on = attacks ? Passive::Strikes : Passive::Struck,
                      .rate = skill["rate"].Num(),
                      .percent = skill["jobValue"].Num() / 100,
                      .lasts = skill["time"].Num(),
                      .pause = skill["interval"].Num()});
  }
}

// Works out all gains of the pieces, suits and vein from scratch, so it can run after any change
// without adding something twice.
void TellGains(Player& player) {
  const Value vein = GetVein()["levCfg"][VeinLevel(player)];
  Value attrs = Value::NewTable();
  // TakeOff leaves a null piece in its slot, hence the check. The vein's rate comes on top of the
  // piece's full attributes: an addRate of 20 gives 120 percent.
  for (const auto& [slot, item] : player.Get<Worn>().supreme)
    if (item) AddAttrs(attrs, GetItemAttrs(ItemRow(int(item->item_id))), 100 + vein["addRate"].Num());
  AddSuits(player, attrs);
  if (vein) AddAttrs(attrs, vein["props"]);
  const auto& gods = player.Get<Worn>().gods;
  for (int point = 1; point <= player.Get<Vein>().points; ++point) {
    const Value cfg = GetVein()["attiveCfg"][point];
    // Positions in the config are one higher than the keys of the worn god pieces, so addPos 1
    // means key 0.
    const auto piece = gods.find(int(cfg["addPos"].Int()) - 1);
    // Here only the extra rate is added, not 100 percent plus the rate.
    if (piece != gods.end() && piece->second)
      AddAttrs(attrs, GetItemAttrs(ItemRow(int(piece->second->item_id))), cfg["addRate"].Num());
  }
  SetLineAttrs(player, "Supreme", attrs);
}

// Tell and the Enter handler call OnWear::Tell to have the gains worked out, rather than calling
// TellGains themselves.
const OnWear pieces{&TellGains};

void Tell(Player& player, int slot) {
  player.Send(SupremeCmd::kOne, RefinedPiece(slot, player.Get<Worn>().supreme[slot]));
  OnWear::Tell(player);
}

// Puts the piece in the slot and what was there into the bag. A null piece just empties the slot.
void Put(Player& player, int slot, const ItemPtr& item) {
  if (const ItemPtr before = Replace(player.Get<Worn>().supreme[slot], item)) PutIn(player, before, 1);
  Tell(player, slot);
}

// The slot comes from the client, so its range is checked before it indexes kKinds, and the item
// before it is read. Slots 5 and 6 both take pieces with suitId 5.
bool Takes(int slot, const ItemPtr& item) {
  return slot >= 1 && slot <= kSlots && item && ItemKinds::GetIsSupreme(item->type) &&
         ItemRow(int(item->item_id))["suitId"].Int() == kKinds[slot];
}

void Wear(Player& player, int slot, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!Takes(slot, item)) return;
  // Leaves the bag before the old piece returns to it, so a swap also works when the bag is full.
  TakeOut(player, item->series);
  Put(player, slot, item);
}

void TakeOff(Player& player, int slot) {
  // Room for one piece is checked first, because Put does not check it.
  if (player.Get<Worn>().supreme[slot] && HasRoom(player, {{"count", 1}})) Put(player, slot, nullptr);
}

void Mix(Player& player, int slot, int row) {
  const Value recipe = Cfg("CombinSupremeGodEquip")[slot]["allLev"][row];
  ItemPtr& worn = player.Get<Worn>().supreme[slot];
  // The recipe must start from the piece that is worn now. Pay stands last, so a refused request
  // costs nothing.
  if (!recipe || !worn || worn->item_id != recipe["needTakeOnItem"].Int() ||
      !Pay(player, recipe["consume"][1]))
    return;
  // The old piece is used up by the recipe, so unlike in Put it does not go back to the bag.
  Replace(worn, MakeItem(player, int(recipe["nItemId"].Int())));
  Tell(player, slot);
  // worn refers to the slot itself and therefore already holds the new piece.
  player.Send(SupremeCmd::kMixed, 1, worn->item_id);
}

void RaiseVein(Player& player) {
  int& level = VeinLevel(player);
  // No row for the next level means that the vein is at its top.
  const Value next = GetVein()["levCfg"][level + 1];
  if (!next || !Pay(player, next["consume"][1])) return;
  player.Send(SupremeVeinCmd::kRaised, ++level);
  TellGains(player);
}

void Activate(Player& player, int point) {
  Vein& state = player.Get<Vein>();
  const Value cfg = GetVein()["attiveCfg"][point];
  // Only the next point can be activated: with 3 active that is point 4, provided the vein's level
  // is high enough.
  if (point != state.points + 1 || !cfg || VeinLevel(player) < cfg["needLev"].Int()) return;
  player.Send(SupremeVeinCmd::kActivated, ++state.points);
  TellGains(player);
}

void Browse(Player& player, Person& who) {
  auto& worn = who.Get<Worn>().supreme;
  // A townsman gets these pieces at the first look and keeps them, so later looks find the same
  // ones.
  if (who.is_townsman && worn.empty())
    for (const auto& [slot, item_id] : {std::pair{1, 318}, {2, 11762}, {5, 11765}})
      worn[slot] = MakeItem(player, item_id);
  List<SupremeCmd::Seen> pieces;
  // Emptied slots stay in the map as null and are not sent.
  for (const auto& [slot, item] : worn)
    if (item) pieces.Push({Char(slot), item->item_id, UChar(item->fuseLv), Lot<AttrRow>(item->attr)});
  player.Send(SupremeCmd::kBrowsed, who.id, pieces);
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          const Vein& state = player.Get<Vein>();
          constexpr int kShoes = 10, kLevel = 100;  // a piece for strong roles to start with
          auto& worn = player.Get<Worn>().supreme;
          // A piece taken off leaves its slot in the map, which is then not empty, so removing the
          // shoes does not bring a new pair.
          if (worn.empty() && player.attrs[OBJ_ATTR::CREATURE_LEVEL] >= kLevel)
            worn[kShoes] = MakeRefined(player, 11776);
          List<RefinedPiece> pieces;
          for (const auto& [slot, item] : worn) pieces.Push(RefinedPiece(slot, item));
          player.Send(SupremeCmd::kAll, pieces);
          player.Send(SupremeVeinCmd::kAll, VeinLevel(player), state.points);
          // Comes after starting pieces are in place, so that the gains include them.
          OnWear::Tell(player);
        })
        .On(SupremeVeinCmd::kRaise, &RaiseVein)
        .On(SupremeVeinCmd::kActivate, &Activate)
        .On(SupremeCmd::kExchange,
            [](Player& player, int item_id) { Exchange(player, Cfg("ExchangeSupremeGodEquip"), item_id); })
        .On(SupremeCmd::kMix, &Mix)
        .On(SupremeCmd::kWear, &Wear)
        .On(SupremeCmd::kTakeOff, &TakeOff)
        .On(SupremeCmd::kBrowse, &Browse)
        .Sample("SupremeChoose", "param", {{"slot", 1}, {"page", "Role#RoleInfoList#Supreme"}})
        .Sample("SupremeVeinActive", "param", {{"id", 1}});

}  // namespace
