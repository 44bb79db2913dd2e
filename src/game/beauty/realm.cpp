// Beauties at the server.
#include "game/beauty/levels.h"
#include "game/beauty/types.h"
#include "realm/people.h"
#include "realm/worn_pieces.h"

namespace {

using namespace BeautyLevels;

struct Boudoir {                         // of all of them
  WornPieces<std::pair<int, int>> worn;  // by beauty and slot
  std::map<int, List<int>> learnt;       // by beauty
  List<int> exchanged;                   // how far each group has come
};

void TellGains(Player& player) {
  const List<int>& levels = player.Get<BeautyState>().levels;
  Boudoir& all = player.Get<Boudoir>();
  Value attrs = Value::NewTable();
  for (int id = 1; id <= GetCount(); ++id) {
    if (!levels[id]) continue;
    AddAttrs(attrs, GetLevel(id, levels[id])["actorProps"]);
    AddAttrs(attrs, GetLearntAttrs(all.learnt[id]));
    std::vector<int> worn;
    for (const auto& [place, item] : all.worn) {
      if (place.first != id) continue;
      worn.push_back(int(item->item_id));
      AddAttrs(attrs, ItemRow(int(item->item_id))["staitcAttrs"]);
    }
    AddAttrs(attrs, GetSuitAttr(worn));
  }
  Gives(player, "Beauty", attrs);
}

// Who there is, with her level and what she wears; `more` adds to each.
template <class F>
Body Describe(const BeautyState& state, const Boudoir& all, F more) {
  Body list;
  int count = 0;
  for (int id = 1; id <= int(state.levels.Count()); ++id) {
    if (!state.levels[id]) continue;
    Body worn;
    int pieces = 0;
    for (const auto& [place, item] : all.worn)
      if (place.first == id) worn.Add(Char(place.second)), worn.Add(*item), ++pieces;
    list.Add(Body(Char(id), Char(state.levels[id]), Char(pieces), worn));
    more(list, id);
    ++count;
  }
  return Body(Char(count), list);
}

void TellExchanges(Player& player) {
  const List<int>& groups = player.Get<Boudoir>().exchanged;
  player.Send(42, UChar(3), UChar(groups[1]), UChar(groups[2]), UChar(groups[3]));
}

void Tell(Player& player) {
  Boudoir& all = player.Get<Boudoir>();
  player.Send(33, Describe(player.Get<BeautyState>(), all, [&all](Body& body, int id) {
                const List<int>& learnt = all.learnt[id];
                body.Add(Char(int(learnt.Count())));
                for (int index = 1; index <= int(learnt.Count()); ++index)
                  body.Add(Body(Char(index), Char(learnt[index])));
              }));
  TellExchanges(player);
  TellGains(player);
}

void Raise(Player& player, MsgReader& in) {
  const int id = in.Char();
  List<int>& levels = player.Get<BeautyState>().levels;
  const int level = levels[id] + 1;
  const Value cfg = GetCfg(id), next = GetLevel(id, level), before = cfg["openRequire"];
  if (!next || (before && levels[before["nId"].Int()] < before["lv"].Int())) return;
  if (!Pay(player, next["consume"], level == 1 ? cfg["diamonds"].Int() : 0)) return;
  levels.Set(id, level);
  player.Send(30, Char(id), Char(level));
  TellGains(player);
}

void Dress(Player& player, MsgReader& in) {
  const int id = in.Char();
  const ItemPtr item = FindItem(player, in.Read<Series>());
  const int hand = in.Char();
  if (!item || item->type != ItemKinds::itBeauty || !player.Get<BeautyState>().levels[id]) return;
  const int slot = GetSlot(int(ItemRow(int(item->item_id))["suitId"].Int()), hand == 1);
  player.Get<Boudoir>().worn.Wear(player, {id, slot}, item);
  player.Send(31, Char(id), Char(slot), *item);
  TellGains(player);
}

void Undress(Player& player, MsgReader& in) {
  const int id = in.Char(), slot = in.Char();
  if (!player.Get<Boudoir>().worn.TakeOff(player, {id, slot})) return;
  player.Send(32, Char(id), Char(slot));
  TellGains(player);
}

void Learn(Player& player, MsgReader& in) {
  const int id = in.Char(), index = in.Char();
  const Value row = Cfg("BeautyLearnProp")[index];
  const int level = player.Get<BeautyState>().levels[id];
  List<int>& learnt = player.Get<Boudoir>().learnt[id];
  if (!row || !level || level < row["needLevel"].Int() || learnt[index] >= row["maxAddLev"].Int()) return;
  if (!Pay(player, row["consume"])) return;
  learnt.Set(index, learnt[index] + 1);
  player.Send(34, Char(id), Char(index), Char(learnt[index]));
  TellGains(player);
}

void Browse(Player& player, Person& who) {
  BeautyState& state = who.Get<BeautyState>();
  Boudoir& all = who.Get<Boudoir>();
  if (who.is_townsman && !state.levels.Count()) {
    state.levels = {24, 12};
    for (int kind : {1, 2, 3, 8}) all.worn[{1, GetSlot(kind)}] = MakeItem(player, 9070 + kind);
  }
  player.Send(36, UInt(who.id), UShort(1), Describe(state, all, [](Body&, int) {}));
}

void Exchange(Player& player, MsgReader& in) {
  const int group = in.Char(), item_id = in.UShort();
  const Value cfg = Cfg("HeroEquipRecly")["exchange"][group], offers = cfg["itemLists"];
  List<int>& exchanged = player.Get<Boudoir>().exchanged;
  const int64_t shown =
      std::max<int64_t>(exchanged[group] + 1, Cfg("HeroEquipRecly")["exchangeDefalut"][group].Int());
  for (int row = 1; offers[row] && row <= shown; ++row) {
    if (offers[row]["nItemId"].Int() != item_id) continue;
    const Value piece{{"type", 0}, {"id", item_id}, {"count", 1}};
    if (!HasRoom(player, piece) ||
        !Pay(player, {{"type", 0}, {"id", cfg["nChipItemId"]}, {"count", offers[row]["needCount"]}}))
      return;
    Give(player, piece);
    exchanged.Set(group, std::max(exchanged[group], row));
    return TellExchanges(player);
  }
}

void Smelt(Player& player, MsgReader& in) {
  for (int count = in.Short(); count > 0; --count) {
    const ItemPtr item = FindItem(player, in.Read<Series>());
    Value awards = item ? Cfg("HeroEquipRecly")["ReclyList"][int(item->item_id)]["awards"].Copy() : Value();
    if (!awards) continue;
    for (Value part : awards) part.Set("count", part["count"].Int() * item->num);
    TakeOut(player, item->series);
    Give(player, awards);
  }
  player.Send(40);
}

void Mix(Player& player, MsgReader& in) {
  const int type = in.Char(), number = in.Char();
  in.Char();  // one piece
  const ItemPtr piece = FindItem(player, in.Read<Series>());
  const Value recipe = Cfg("HeroEquipCombin")[type]["combinLists"][number];
  const Value row = piece ? ItemRow(int(piece->item_id)) : Value();
  const bool works = recipe && row["type"].Int() == recipe["nPos"].Int() &&
                     row["stype"].Int() == recipe["nLevel"].Int() && Pay(player, recipe["consume"]);
  const int made = int(recipe["nAwardItemId"].Int());
  if (works) {
    TakeOut(player, piece->series);
    Give(player, {{"type", 0}, {"id", made}, {"count", 1}});
  }
  player.Send(41, UChar(works), UShort(works ? made : 0));
}

const Answers answers = Answers(ProtocolIDConst::Hero)
                            .Enter(&Tell)
                            .On(30, &Raise)
                            .On(31, &Dress)
                            .On(32, &Undress)
                            .On(33, &Learn)
                            .On(35, &Browse)
                            .On(38, &Exchange)
                            .On(39, &Smelt)
                            .On(40, &Mix)
                            .News("BeautyMix", "list", Value::List({1}))
                            .News("BeautyChooseMix", "param", {{"kind", 1}, {"stage", 1}})
                            .News("BeautyLearn", "param", {{"id", 1}})
                            .News("BeautyEquip", "param", {{"slot", 10}, {"page", "Pet#Beauty"}});

}  // namespace
