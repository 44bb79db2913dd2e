// What is written on totems, at the server.
#include "core/game_math.h"
#include "core/list.h"
#include "core/require.h"
#include "game/totem/types.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

constexpr int kTotem = 1, kTotems = 8, kSlots = 6, kMixed = 3;

struct Book {
  std::map<int, List<int>> chars{{1, {6654}}};  // items, by totem and place
};

Value GradeCfg(int grade) { return Cfg("TianShuCfg")["allGrade"][grade]; }
int GradeOf(const ItemPtr& item) {
  return item && item->type == ItemKinds::itGreek ? int(ItemRow(int(item->item_id))["stype"].Int()) : 0;
}

void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const auto& [pos, chars] : player.Get<Book>().chars) {
    for (int item_id : chars) AddAttrs(attrs, ItemRow(item_id)["staitcAttrs"]);
    for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
      for (const Value& word : grade["wordList"]) {
        bool whole = true;
        for (const Value& item : word["itemList"]) whole &= std::ranges::count(chars, int(item.Int())) > 0;
        if (whole) AddAttrs(attrs, word["props"]);
      }
  }
  Gives(player, "Greek", attrs);
}

Body Describe(Book& book) {
  Body body{UChar(1), UChar(kTotems)};
  for (int pos = 1; pos <= kTotems; ++pos) {
    body.Add(UChar(kSlots));
    for (int slot = 1; slot <= kSlots; ++slot) body.Add(UShort(book.chars[pos][slot]));
  }
  return body;
}

void Put(Player& player, int pos, int slot, int item_id) {
  player.Get<Book>().chars[pos].Set(slot, item_id);
  player.Send(26, UChar(kTotem), UChar(pos), UChar(slot), UShort(item_id));
  TellGains(player);
}

void TakeOn(Player& player, MsgReader& in) {
  const int type = in.UChar(), pos = in.UChar(), slot = in.UChar();
  const ItemPtr item = FindItem(player, in.Read<Series>());
  if (type != kTotem || pos > kTotems || slot < 1 || slot > kSlots || !GradeOf(item)) return;
  const int64_t grade = ItemRow(player.Get<TotemState>().worn[pos])["suitId"].Int();
  if (grade < Cfg("TianShuCfg")["opendGridList"][slot].Int() || player.Get<Book>().chars[pos][slot]) return;
  const int item_id = int(item->item_id);
  ChangeCount(player, item, item->num - 1);
  Put(player, pos, slot, item_id);
}

void TakeOff(Player& player, int pos, int slot) {
  const int item_id = player.Get<Book>().chars[pos][slot];
  const Value back{{"type", 0}, {"id", item_id}, {"count", 1}};
  if (!item_id || !HasRoom(player, back)) return;
  Give(player, back);
  Put(player, pos, slot, 0);
}

// Each must still be there, also when several are of one stack.
void Mix(Player& player, MsgReader& in) {
  std::map<ItemPtr, int> used;
  int grade = 0;
  for (int i = 0; i < kMixed; ++i) {
    const ItemPtr item = FindItem(player, in.Read<Series>());
    const int of_item = GradeOf(item);
    if (!of_item || (grade && of_item != grade) || ++used[item] > item->num) return player.Send(28, UChar(0));
    grade = of_item;
  }
  for (const auto& [item, count] : used) ChangeCount(player, item, item->num - count);
  const Value words = (GradeCfg(grade + 1) ? GradeCfg(grade + 1) : GradeCfg(grade))["wordList"];
  const Value word = words[GameMath::Rand(1, int(words.Count()))]["itemList"];
  const int made = int(word[GameMath::Rand(1, int(word.Count()))].Int());
  Give(player, {{"type", 0}, {"id", made}, {"count", 1}});
  player.Send(28, UChar(1), UShort(made));
}

void Browse(Player& player, Person& who) {
  Book& book = who.Get<Book>();
  if (who.is_townsman) book.chars[1] = {6651, 6652, 6653, 6654};
  player.Send(29, UInt(who.id), Describe(book));
}

const Answers answers = Answers(ProtocolIDConst::Zodiac)
                            .Enter([](Player& player) {
                              player.Send(25, Describe(player.Get<Book>()));
                              TellGains(player);
                            })
                            .On(21, &TakeOn)
                            .On(22,
                                [](Player& player, MsgReader& in) {
                                  in.UChar();
                                  const int pos = in.UChar(), slot = in.UChar();
                                  TakeOff(player, pos, slot);
                                })
                            .On(23, &Mix)
                            .On(24,
                                [](Player& player, MsgReader& in) {
                                  in.UChar();
                                  const int pos = in.UChar();
                                  for (int slot = 1; slot <= kSlots; ++slot) TakeOff(player, pos, slot);
                                })
                            .On(25, &Browse)
                            .News("GreekChoose", "param", {{"pos", 1}, {"char", 1}});

}  // namespace
