// Totems at the local server. The characters on them belong to game/greek.
#include "core/require.h"
#include "game/totem/commands.h"
#include "game/totem/types.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

using TotemCmd::kPlaces;

// Applied to a place's item id, so an empty place looks up the row of item 0.
int GradeOf(int item_id) { return int(ItemRow(item_id)["suitId"].Int()); }

// Rebuilds all gains from the worn list instead of adjusting them, so it has to run after each
// change of that list. Places 1 to 4 and 5 to 8 are two suits: each takes the lowest grade among
// its four, and that row supplies both the suit's own attributes and the rate for its totems.
void TellGains(Player& player) {
  const List<int>& worn = player.Get<TotemState>().worn;
  const Value cfg = Cfg("TuTengCfg");
  Value attrs = Value::NewTable();
  for (int first : {1, 5}) {
    int lowest = GradeOf(worn[first]);
    for (int pos = first; pos < first + 4; ++pos) lowest = std::min(lowest, GradeOf(worn[pos]));
    const Value suit = cfg[first == 1 ? "fierceSuitAttr" : "godSuitAttr"][lowest];
    AddAttrs(attrs, suit["props"]);
    for (int pos = first; pos < first + 4; ++pos)
      for (const Value& attr : GetItemAttrs(ItemRow(worn[pos]))) {
        Value more = attr.Copy();
        // The rate counts in ten-thousandths and each result is rounded down: a value of 130 at a
        // rate of 500 gives 136.5, so 136.
        more.Set("value", std::floor(attr["value"].Num() * (1 + suit["addRate"].Num() / 10000)));
        attrs.Push(more);
      }
  }
  SetLineAttrs(player, "Totem", attrs);
}

// The new item has to be stored first, because TellGains reads the worn list.
void Put(Player& player, int pos, int item_id) {
  player.Get<TotemState>().worn.Set(pos, item_id);
  player.Send(TotemCmd::kOne, pos, item_id);
  TellGains(player);
}

// The stype of a totem must equal the requested place, so each totem fits one place only.
void Dress(Player& player, int pos, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != ItemKinds::itTotem || ItemRow(int(item->item_id))["stype"].Int() != pos) return;
  const int before = player.Get<TotemState>().worn[pos];
  const Value back{{"type", 0}, {"id", before}, {"count", 1}};
  if (before && item->num > 1 && !HasRoom(player, back)) return;  // a single one leaves its place in the bag
  const int item_id = int(item->item_id);
  ChangeCount(player, item, item->num - 1);
  if (before) Give(player, back);
  Put(player, pos, item_id);
}

// The worn totem must be the one the recipe starts from; an empty place is refused before that
// comparison. Pay comes last, so a mismatch costs nothing.
void Raise(Player& player, int pos, int number) {
  const Value recipe = Cfg("TuTengCfg")["upGrade"][pos][number];
  const int worn = player.Get<TotemState>().worn[pos];
  if (worn && recipe["needTakeOnItem"].Int() == worn && Pay(player, recipe["consume"][1]))
    Put(player, pos, int(recipe["itemId"].Int()));
}

void Browse(Player& player, Person& who) {
  List<int>& worn = who.Get<TotemState>().worn;
  // By the id scheme in test.cpp, 12752 + 8 * grade + place, these are grades 3, 2, 2, 3 on the
  // first suit and 2, 1 on places 5 and 6.
  if (who.is_townsman) worn = {12777, 12770, 12771, 12780, 12773, 12766};
  player.Send(TotemCmd::kBrowsed, who.id, worn.First(kPlaces));
}

void Melt(Player& player, const List<Series>& items) {
  for (const Series& series : items) {
    const ItemPtr item = FindItem(player, series);
    if (!item || item->type != ItemKinds::itTotem) continue;
    const Value row = ItemRow(int(item->item_id));
    // Copied because the counts are changed below, and the configured table must keep its yield
    // for one piece. A yield of 6 becomes 12 for a stack of two.
    Value gains = GetTotemYield(int(row["stype"].Int()), int(row["suitId"].Int())).Copy();
    // Leaves before TakeOut, so a totem without a yield stays in the bag.
    if (!gains) continue;
    for (Value part : gains) part.Set("count", part["count"].Int() * item->num);
    TakeOut(player, item->series);
    Give(player, gains);
  }
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              player.Send(TotemCmd::kAll, player.Get<TotemState>().worn.First(kPlaces));
                              TellGains(player);
                            })
                            .On(TotemCmd::kWear, &Dress)
                            .On(TotemCmd::kRaise, &Raise)
                            .On(TotemCmd::kBrowse, &Browse)
                            .On(TotemCmd::kMelt, &Melt);

}  // namespace
