// Characters on totems at the local server.
#include "core/game_math.h"
#include "core/require.h"
#include "game/greek/commands.h"
#include "game/totem/types.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

using GreekCmd::kSlots, GreekCmd::kTotems;
constexpr int kTotem = 1;

// What the server keeps for a player. A new book already has 6654 in the first place of totem 1.
struct Book {
  std::map<int, List<int>> chars{{1, {6654}}};  // items, by totem and place
};

Value GradeCfg(int grade) { return Cfg("TianShuCfg")["allGrade"][grade]; }
// Gives 0 for a missing item and for one that isn't a character, so callers can refuse both with
// one test.
int GradeOf(const ItemPtr& item) {
  return item && item->type == ItemKinds::itGreek ? int(ItemRow(int(item->item_id))["stype"].Int()) : 0;
}

// Adds everything up anew under one key, so no caller has to work out what a single change adds or
// takes away.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const auto& [pos, chars] : player.Get<Book>().chars) {
    for (int item_id : chars) AddAttrs(attrs, GetItemAttrs(ItemRow(item_id)));
    for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
      for (const Value& word : grade["wordList"]) {
        bool whole = true;
        // The order and places of the characters don't matter, and a double doesn't replace a
        // missing one.
        for (const Value& item : word["itemList"]) whole &= std::ranges::count(chars, int(item.Int())) > 0;
        if (whole) AddAttrs(attrs, word["props"]);
      }
  }
  SetLineAttrs(player, "Greek", attrs);
}

// Not const, because reading a totem without an entry creates it in the map. All eight totems are
// sent, written on or not.
GreekCmd::All Describe(Book& book) {
  GreekCmd::All all;
  for (int pos = 1; pos <= kTotems; ++pos)
    all.At(kTotem).Push(GreekCmd::Chars(book.chars[pos].First(kSlots)));
  return all;
}

// Writing and clearing both end here, with item 0 for clearing, so the book, the client and the
// attributes change together.
void Put(Player& player, int pos, int slot, int item_id) {
  player.Get<Book>().chars[pos].Set(slot, item_id);
  player.Send(GreekCmd::kOne, kTotem, pos, slot, item_id);
  TellGains(player);
}

void PutOn(Player& player, int kind, int pos, int slot, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (kind != kTotem || pos > kTotems || slot < 1 || slot > kSlots || !GradeOf(item)) return;
  const int64_t grade = ItemRow(player.Get<TotemState>().worn[pos])["suitId"].Int();
  // A taken place is refused, or the character in it would be lost without returning to the bag.
  if (grade < Cfg("TianShuCfg")["opendGridList"][slot].Int() || player.Get<Book>().chars[pos][slot]) return;
  const int item_id = int(item->item_id);
  ChangeCount(player, item, item->num - 1);
  Put(player, pos, slot, item_id);
}

void TakeOff(Player& player, int pos, int slot) {
  const int item_id = player.Get<Book>().chars[pos][slot];
  const Value back{{"type", 0}, {"id", item_id}, {"count", 1}};
  // The room is checked before anything changes: with a full bag the character stays on the totem.
  if (!item_id || !HasRoom(player, back)) return;
  Give(player, back);
  Put(player, pos, slot, 0);
}

// The three may be of one stack, if that is large enough.
void Mix(Player& player, const Series& first, const Series& second, const Series& third) {
  std::map<ItemPtr, int> used;
  int grade = 0;
  // All three are checked before one is taken, so a refused mix costs nothing. For a stack of 2
  // named three times, the third pass counts 3 > 2 and refuses.
  for (const Series& series : {first, second, third}) {
    const ItemPtr item = FindItem(player, series);
    const int of_item = GradeOf(item);
    if (!of_item || (grade && of_item != grade) || ++used[item] > item->num)
      return player.Send(GreekCmd::kMixed, false);
    grade = of_item;
  }
  for (const auto& [item, count] : used) ChangeCount(player, item, item->num - count);
  // The result is one grade higher, or of the same grade if there is no row above it.
  const Value words = (GradeCfg(grade + 1) ? GradeCfg(grade + 1) : GradeCfg(grade))["wordList"];
  // First a word is drawn, then one of its characters.
  const Value word = words[GameMath::Rand(1, int(words.Count()))]["itemList"];
  const int made = int(word[GameMath::Rand(1, int(word.Count()))].Int());
  Give(player, {{"type", 0}, {"id", made}, {"count", 1}});
  player.Send(GreekCmd::kMixed, true, made);
}

void Browse(Player& player, Person& who) {
  Book& book = who.Get<Book>();
  // A townsman's first totem is filled anew at each browse with four characters of one word.
  if (who.is_townsman) book.chars[1] = {6651, 6652, 6653, 6654};
  player.Send(GreekCmd::kBrowsed, who.id, Describe(book));
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          // The client gets the whole book first; later changes come slot by slot through Put.
          player.Send(GreekCmd::kAll, Describe(player.Get<Book>()));
          TellGains(player);
        })
        .On(GreekCmd::kPutOn, &PutOn)
        .On(GreekCmd::kTakeOff, [](Player& player, int, int pos, int slot) { TakeOff(player, pos, slot); })
        .On(GreekCmd::kMix, &Mix)
        .On(GreekCmd::kTakeAllOff,
            [](Player& player, int, int pos) {
              // Each slot is taken off by itself, so if the bag fills up on the way, the rest stay
              // written.
              for (int slot = 1; slot <= kSlots; ++slot) TakeOff(player, pos, slot);
            })
        .On(GreekCmd::kBrowse, &Browse)
        .Sample("GreekChoose", "param", {{"pos", 1}, {"char", 1}});

}  // namespace
