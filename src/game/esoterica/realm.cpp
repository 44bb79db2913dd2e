// Secret books at the server.
#include "core/require.h"
#include "realm/forge.h"

namespace {

constexpr int kPlaces = 6;
struct Books {
  std::map<int, ItemPtr> worn;  // by place
};

void TellOne(Player& player, int pos) {
  const auto& worn = player.Get<Books>().worn;
  const auto book = worn.find(pos);
  const bool has = book != worn.end();
  player.Send(8, UChar(pos), UShort(has ? int(book->second->item_id) : 0),
              UChar(has && book->second->is_bind));
  Value attrs = Value::NewTable();
  for (const auto& [place, item] : worn) AddAttrs(attrs, ItemRow(int(item->item_id))["staitcAttrs"]);
  Gives(player, "Esoterica", attrs);
}

void Tell(Player& player) {
  const auto& worn = player.Get<Books>().worn;
  Body body{UChar(int(worn.size()))};
  for (const auto& [pos, item] : worn) {
    body.Add(UChar(pos));
    body.Add(UShort(int(item->item_id)));
    body.Add(UChar(item->is_bind));
  }
  player.Send(9, body);
}

void Off(Player& player, int pos) {
  auto& worn = player.Get<Books>().worn;
  const auto book = worn.find(pos);
  if (book == worn.end()) return;
  PutIn(player, book->second, 1);
  worn.erase(book);
}

void Wear(Player& player, MsgReader& in) {
  const Series series = in.Read<Series>();
  const ItemPtr item = FindItem(player, series);
  if (!item || !ItemKinds::GetIsEsoterica(item->type)) return;
  const int pos = int(ItemRow(int(item->item_id))["suitId"].Int());
  const ItemPtr book = MakeItem(player, int(item->item_id));
  ChangeCount(player, item, item->num - 1);
  Off(player, pos);
  player.Get<Books>().worn[pos] = book;
  TellOne(player, pos);
}

// What the client names must be what the recipe asks for; zeros are the worn book.
void Mix(Player& player, MsgReader& in) {
  const int level = in.Char(), pos = in.Char(), count = in.Char();
  const Value recipe = Cfg("SecretSkillCombin")["allLevel"][level]["allPos"][pos];
  const int64_t book = recipe["needItemId"].Int();
  auto& worn = player.Get<Books>().worn;
  int uses_worn = 0;
  for (int i = 0; i < count; ++i) uses_worn += !in.Read<Series>();
  if (!recipe || count != recipe["needCount"].Int() || uses_worn > 1) return player.Send(10, UChar(0));
  if (uses_worn && (!worn.contains(pos) || worn[pos]->item_id != book)) return player.Send(10, UChar(0));
  if (!Pay(player, {{"type", 0}, {"id", book}, {"count", count - uses_worn}}))
    return player.Send(10, UChar(0));
  const int made = int(recipe["nItemId"].Int());
  if (uses_worn) {
    worn[pos] = MakeItem(player, made);
    TellOne(player, pos);
  } else {
    Give(player, {{"type", 0}, {"id", made}, {"count", 1}});
  }
  player.Send(10, UChar(1));
}

const Answers answers =
    Answers(ProtocolIDConst::Zodiac)
        .Enter(&Tell)
        .On(8, &Wear)
        .On(9,
            [](Player& player, MsgReader& in) {
              const int pos = in.Char();
              Off(player, pos);
              TellOne(player, pos);
            })
        .On(10, &Mix)
        .News("EsotericaChoose", "param", {{"slot", 1}, {"page", "Skill#Esoterica#DouJi"}});

}  // namespace
