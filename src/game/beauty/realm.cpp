// Beauties at the local server.
#include "game/beauty/commands.h"
#include "game/beauty/levels.h"
#include "game/beauty/types.h"
#include "realm/people.h"
#include "realm/worn_pieces.h"

namespace {

using namespace BeautyLevels;

// Together with BeautyState this is all that the realm keeps about a role's beauties. Both index
// beauties from 1, and a beauty without an entry here has no pieces or arts.
struct BeautyGear {                      // equipment and arts of all beauties
  WornPieces<std::pair<int, int>> worn;  // by beauty and slot
  std::map<int, List<int>> learnt;       // by beauty
  List<int> exchanged;                   // highest row exchanged, by group
};

// Adds up the gains from nothing each time and hands over the whole sum, so there is no difference
// to track. Whatever changes levels, worn pieces or arts has to call this afterwards, or the role
// keeps its old attributes.
void TellGains(Player& player) {
  const List<int>& levels = player.Get<BeautyState>().levels;
  BeautyGear& all = player.Get<BeautyGear>();
  Value attrs = Value::NewTable();
  for (int id = 1; id <= GetCount(); ++id) {
    if (!levels[id]) continue;
    AddAttrs(attrs, GetLevel(id, levels[id])["actorProps"]);
    AddAttrs(attrs, GetLearntAttrs(all.learnt[id]));
    // Both hands may wear the same item, so ids can repeat here. GetSuitAttr needs the repeats:
    // two bangles and one ring make one pair, and a second ring makes it two.
    std::vector<int> worn;
    for (const auto& [place, item] : all.worn) {
      if (place.first != id) continue;
      worn.push_back(int(item->item_id));
      AddAttrs(attrs, GetItemAttrs(ItemRow(int(item->item_id))));
    }
    AddAttrs(attrs, GetSuitAttr(worn));
  }
  SetLineAttrs(player, "Beauty", attrs);
}

// Only beauties that are won get an entry, so the client has to take an absent one as level 0. The
// gear is const, hence find() for the arts: operator[] would insert an entry.
Lot<BeautyCmd::Beauty, Char> Describe(const BeautyState& state, const BeautyGear& all) {
  Lot<BeautyCmd::Beauty, Char> list;
  for (int id = 1; id <= int(state.levels.Count()); ++id) {
    if (!state.levels[id]) continue;
    BeautyCmd::Beauty beauty;
    beauty.id = id;
    beauty.level = state.levels[id];
    for (const auto& [place, item] : all.worn)
      if (place.first == id) beauty.worn.Push({UChar(place.second), item});
    if (const auto learnt = all.learnt.find(id); learnt != all.learnt.end())
      for (int index = 1; index <= int(learnt->second.Count()); ++index)
        beauty.learnt.Push({Char(index), Char(learnt->second[index])});
    list.Push(beauty);
  }
  return list;
}

void TellExchanges(Player& player) {
  player.Send(BeautyCmd::kExchanges, player.Get<BeautyGear>().exchanged.First(3));
}

// Runs when the player enters and sends the full state. The later messages carry single changes,
// which only make sense on top of it.
void Tell(Player& player) {
  player.Send(BeautyCmd::kAll, Describe(player.Get<BeautyState>(), player.Get<BeautyGear>()));
  TellExchanges(player);
  TellGains(player);
}

// Wins her at level 0 and raises her by one above that. GetPrice is nil above the top level, which
// ends the raising, and the condition about another beauty's level is checked at each step, not
// just the first.
void Raise(Player& player, int id) {
  List<int>& levels = player.Get<BeautyState>().levels;
  const int level = levels[id] + 1;
  const Value price = GetPrice(id, level), before = GetCfg(id)["openRequire"];
  if (!price || (before && levels[before["nId"].Int()] < before["lv"].Int())) return;
  const int64_t missing = price["count"].Int() - Count(player, price);
  // For winning only, needCoin is divided among the units that are missing: 600 with 3 missing
  // passes 200 for each. The test for missing > 0 also prevents a division by zero. Later levels
  // pass 0.
  if (!Pay(player, price, level == 1 && missing > 0 ? GetLevel(id, 1)["needCoin"].Int() / missing : 0))
    return;
  levels.Set(id, level);
  player.Send(BeautyCmd::kRaised, id, level);
  TellGains(player);
}

// The slot comes from the item's own kind, so the client chooses only the hand. Kind 5 gives slot
// 4, or 5 for hand 1; kind 8 gives 8 - 1 + 1 + 1 = 9, whatever the hand.
void Dress(Player& player, int id, const Series& series, int hand) {
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != ItemKinds::itBeauty || !player.Get<BeautyState>().levels[id]) return;
  const int slot = GetSlot(int(ItemRow(int(item->item_id))["suitId"].Int()), hand == 1);
  player.Get<BeautyGear>().worn.Wear(player, {id, slot}, item);
  player.Send(BeautyCmd::kWorn, id, BeautyCmd::Piece{UChar(slot), item});
  TellGains(player);
}

void Undress(Player& player, int id, int slot) {
  // The slot is the client's word, so nothing is sent unless a piece really came off.
  if (!player.Get<BeautyGear>().worn.TakeOff(player, {id, slot})) return;
  player.Send(BeautyCmd::kTakenOff, id, slot);
  TellGains(player);
}

// An art rises by one level for each request, within the limits of her level and of maxAddLev.
// Payment is the last check, so a refused request costs nothing.
void Learn(Player& player, int id, int index) {
  const Value row = Cfg("BeautyLearnProp")[index];
  const int level = player.Get<BeautyState>().levels[id];
  List<int>& learnt = player.Get<BeautyGear>().learnt[id];
  if (!row || !level || level < row["needLevel"].Int() || learnt[index] >= row["maxAddLev"].Int()) return;
  if (!Pay(player, row["consume"])) return;
  learnt.Set(index, learnt[index] + 1);
  player.Send(BeautyCmd::kLearnt, id, BeautyCmd::Art{Char(index), Char(learnt[index])});
  TellGains(player);
}

void Browse(Player& player, Person& who) {
  BeautyState& state = who.Get<BeautyState>();
  BeautyGear& all = who.Get<BeautyGear>();
  // A townsman gets his beauties when somebody first looks at him. They are stored with him, so
  // the levels are no longer empty and later visitors see the same ones.
  if (who.is_townsman && !state.levels.Count()) {
    state.levels = {24, 12};
    // Kinds 1, 2, 3 and 8 go to slots 0, 1, 2 and 9, with the items 9071, 9072, 9073 and 9078.
    for (int kind : {1, 2, 3, 8}) all.worn[{1, GetSlot(kind)}] = MakeItem(player, 9070 + kind);
  }
  const auto beauties = Describe(state, all);
  player.Send(BeautyCmd::kBrowsed, who.id, 1, Lot<BeautyCmd::Seen, Char>(beauties));
}

void Exchange(Player& player, int group, int item_id) {
  const Value cfg = Cfg("HeroEquipRecly")["exchange"][group], offers = cfg["itemLists"];
  List<int>& exchanged = player.Get<BeautyGear>().exchanged;
  // Only rows that are on show can be had. With 8 shown at the start, row 9 is refused until row 8
  // was exchanged. A nil row ends the loop when the table is shorter.
  for (int row = 1; offers[row] && row <= CountOffers(group, exchanged[group]); ++row) {
    if (offers[row]["nItemId"].Int() != item_id) continue;
    const Value piece{{"type", 0}, {"id", item_id}, {"count", 1}};
    // Room is checked before paying, so a full bag doesn't cost the player any chips.
    if (!HasRoom(player, piece) ||
        !Pay(player, {{"type", 0}, {"id", cfg["nChipItemId"]}, {"count", offers[row]["needCount"]}}))
      return;
    Give(player, piece);
    // The maximum keeps rows open: exchanging row 2 again after row 8 leaves the mark at 8.
    exchanged.Set(group, std::max(exchanged[group], row));
    return TellExchanges(player);
  }
}

void Smelt(Player& player, const List<Series>& items) {
  for (const Series& series : items) {
    const ItemPtr item = FindItem(player, series);
    // The counts are changed below, so this works on a copy and not on the rows of the config. An
    // unknown series or an item that can't be smelted is skipped, and the others still go.
    Value awards = item ? GetSmelt(item->item_id).Copy() : Value();
    if (!awards) continue;
    // The whole stack is smelted: 3 items with an award of 2 each give 6.
    for (Value part : awards) part.Set("count", part["count"].Int() * item->num);
    TakeOut(player, item->series);
    Give(player, awards);
  }
  player.Send(BeautyCmd::kSmelted);
}

// The piece has to match the recipe in both position and level. The answer is sent in any case,
// with item 0 when nothing was made.
void Mix(Player& player, int type, int number, int, const Series& series) {
  const ItemPtr piece = FindItem(player, series);
  const Value recipe = Cfg("HeroEquipCombin")[type]["combinLists"][number];
  const Value row = piece ? ItemRow(int(piece->item_id)) : Value();
  // Pay comes last in this chain, so a wrong piece or an unknown recipe takes no material. The
  // piece itself isn't part of the consumed list and is taken out separately.
  const bool works = recipe && row["type"].Int() == recipe["nPos"].Int() &&
                     row["stype"].Int() == recipe["nLevel"].Int() && Pay(player, recipe["consume"]);
  const int made = int(recipe["nAwardItemId"].Int());
  if (works) {
    TakeOut(player, piece->series);
    Give(player, {{"type", 0}, {"id", made}, {"count", 1}});
  }
  player.Send(BeautyCmd::kMixed, works, works ? made : 0);
}

// Nothing can refer to this object by name outside the file, so it does its work while it is built
// at the program's start. A new command needs a line here to reach its function.
const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(BeautyCmd::kRaise, &Raise)
                            .On(BeautyCmd::kWear, &Dress)
                            .On(BeautyCmd::kTakeOff, &Undress)
                            .On(BeautyCmd::kLearn, &Learn)
                            .On(BeautyCmd::kBrowse, &Browse)
                            .On(BeautyCmd::kExchange, &Exchange)
                            .On(BeautyCmd::kSmelt, &Smelt)
                            .On(BeautyCmd::kMix, &Mix)
                            .Sample("BeautyMix", "list", Value::List({1}))
                            .Sample("BeautyChooseMix", "param", {{"kind", 1}, {"stage", 1}})
                            .Sample("BeautyLearn", "param", {{"id", 1}})
                            .Sample("BeautyEquip", "param", {{"slot", 10}, {"page", "Pet#Beauty"}});

}  // namespace
