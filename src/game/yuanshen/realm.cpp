// The primordial spirit at the server.
#include "core/list.h"
#include "core/require.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

using enum ItemKinds::ItemType;
using enum OBJ_ATTR::Key;

namespace {

constexpr int kPositions = 8, kSlots = 10, kTop = 10;
constexpr int kTypes[] = {itYuanShenWeapon, itYuanShenDress,  itYuanShenBracelet, itYuanShenRing,
                          itYuanShenGirdle, itYuanShenHelmet, itYuanShenNecklace, itYuanShenBracelet,
                          itYuanShenRing,   itYuanShenShoes};

struct Spirit {
  int stage = 1;
  List<int> levels;
  int64_t exp = 1500;
  std::array<ItemPtr, kSlots> worn;
};

Value GetCfg() { return Cfg("YuanShenSystemCfg"); }

int FindNext(const Spirit& spirit) {  // 0: all positions are full
  for (int position = 1; position <= kPositions; ++position)
    if (spirit.levels[position] < kTop) return position;
  return 0;
}

int GetStageOf(const ItemPtr& item) { return item ? int(ItemRow(item->item_id)["stype"].Int()) : 0; }

void TellGains(Player& player) {
  const Spirit& spirit = player.Get<Spirit>();
  Value attrs = Value::NewTable();
  for (int position = 1; position <= kPositions; ++position)
    for (const Value& attr : GetCfg()["posAttrs"][position]) {
      Value sum = attr.Copy();
      sum.Set("value", attr["value"].Int() * ((spirit.stage - 1) * kTop + spirit.levels[position]));
      attrs.Push(sum);
    }
  for (const ItemPtr& item : spirit.worn)
    if (item) AddAttrs(attrs, ItemRow(item->item_id)["staitcAttrs"]);
  for (auto [places, props] : {std::pair{"attackPos", "props"}, {"defensePos", "defenProps"}}) {
    int lowest = 99;
    for (const Value& slot : GetCfg()[places])
      lowest = std::min(lowest, GetStageOf(spirit.worn[size_t(slot.Int())]));
    if (lowest) AddAttrs(attrs, GetCfg()["suitList"][lowest][props]);
  }
  Gives(player, "YuanShen", attrs);
}

// Before its first level nothing of it is known.
void TellSpirit(Player& player) {
  const Spirit& spirit = player.Get<Spirit>();
  const bool has_begun = spirit.stage > 1 || spirit.levels[1];
  Body body{UChar(spirit.stage), UChar(has_begun ? kPositions : 0)};
  for (int position = 1; has_begun && position <= kPositions; ++position)
    body.Add(UChar(spirit.levels[position]));
  player.Send(1, body);
}

void Tell(Player& player) {
  const Spirit& spirit = player.Get<Spirit>();
  TellSpirit(player);
  player.Send(2, UInt(spirit.exp));
  Body body{UChar(kSlots)};
  for (int slot = 0; slot < kSlots; ++slot) {
    const ItemPtr& item = spirit.worn[size_t(slot)];
    body.Add(Body(UChar(slot), Int(item ? int(item->item_id) : 0)));
  }
  player.Send(5, body);
  TellGains(player);
}

void Raise(Player& player, MsgReader& in) {
  Spirit& spirit = player.Get<Spirit>();
  const int position = in.Char();
  const int64_t need = GetCfg()["needExp"][spirit.stage].Int();
  if (position != FindNext(spirit) || !position || spirit.exp < need) return;
  spirit.exp -= need;
  const bool is_first = spirit.stage == 1 && !spirit.levels[1];
  spirit.levels.Set(position, spirit.levels[position] + 1);
  player.Send(2, UInt(spirit.exp));
  if (is_first) TellSpirit(player);
  player.Send(3, UChar(position), UChar(spirit.levels[position]));
  TellGains(player);
}

void Break(Player& player, MsgReader&) {
  Spirit& spirit = player.Get<Spirit>();
  if (FindNext(spirit) || !GetCfg()["needExp"][spirit.stage + 1]) return;
  ++spirit.stage;
  spirit.levels = {};
  TellSpirit(player);
  player.Send(4);
}

// The role gives levels away for experience of the spirit.
void ChangeLevels(Player& player, MsgReader&) {
  const int level = int(player.attrs[CREATURE_LEVEL]);
  Value offer;
  for (const Value& row : GetCfg()["expExchange"])
    if (row["zsLv"].Int() <= player.attrs[ACTOR_CIRCLE]) offer = row;
  if (!offer || level <= offer["minLevel"].Int() || !Pay(player, offer["consume"])) return;
  SetLevel(player, level - int(offer["LowerLevel"].Int()));
  Spirit& spirit = player.Get<Spirit>();
  spirit.exp += offer["addYuanShenExp"].Int();
  player.Send(2, UInt(spirit.exp));
}

void Put(Player& player, int slot, const ItemPtr& item) {
  player.Get<Spirit>().worn[size_t(slot)] = item;
  player.Send(6, UChar(slot), Int(item ? int(item->item_id) : 0));
  TellGains(player);
}

bool IsSlot(int slot) { return slot >= 0 && slot < kSlots; }

void Wear(Player& player, MsgReader& in) {
  const int slot = in.Char();
  const ItemPtr item = FindItem(player, in.Read<Series>());
  if (!IsSlot(slot) || !item || item->type != kTypes[slot]) return;
  TakeOut(player, item->series);
  if (const ItemPtr before = player.Get<Spirit>().worn[size_t(slot)]) PutIn(player, before, 1);
  Put(player, slot, item);
}

void TakeOff(Player& player, MsgReader& in) {
  const int slot = in.Char();
  if (!IsSlot(slot)) return;
  const ItemPtr item = player.Get<Spirit>().worn[size_t(slot)];
  if (!item || !HasRoom(player, {{"count", 1}})) return;
  PutIn(player, item, 1);
  Put(player, slot, nullptr);
}

// What is made of the worn piece is worn at once.
void Mix(Player& player, MsgReader& in) {
  const int slot = in.Char(), recipe = in.Char();
  if (!IsSlot(slot)) return;
  const ItemPtr worn = player.Get<Spirit>().worn[size_t(slot)];
  if (!worn || GetStageOf(worn) != recipe || !GetCfg()["mixConsume"][recipe]) return;
  const bool done = Pay(player, GetCfg()["mixConsume"][recipe]);
  const int made = int(worn->item_id) + 1;
  if (done) Put(player, slot, MakeItem(player, made));
  player.Send(9, UChar(done), Short(made));
}

void Browse(Player& player, Person& who) {
  Spirit& spirit = who.Get<Spirit>();
  if (who.is_townsman && !spirit.worn[0])
    for (int slot : {0, 1, 5})
      spirit.worn[size_t(slot)] =
          MakeItem(player, int(GetCfg()["firstEquip"][kTypes[slot] - itYuanShenWeapon + 1].Int()));
  Body body{UInt(who.id), UChar(kSlots)};
  for (const ItemPtr& item : spirit.worn) body.Add(Int(item ? int(item->item_id) : 0));
  player.Send(7, body);
}

const Answers answers =
    Answers(ProtocolIDConst::YuanShen)
        .Enter(&Tell)
        .On(1, &Raise)
        .On(2, &Break)
        .On(3, &ChangeLevels)
        .On(4, &Wear)
        .On(5, &TakeOff)
        .On(6, &Browse)
        .On(7, &Mix)
        .News("YuanShenChoose", "param", {{"slot", 0}, {"page", "Role#RoleInfoList#YuanShen"}})
        .News("YuanShenBreak", "break", {{"stage", 2}})
        .News("YuanShenTip", "tip",
              {{"name", "乾位·凡灵3级"},
               {"attrs", Value::List({{{"type", 5}, {"value", 300}}, {{"type", 23}, {"value", 12}}})},
               {"next", Value::List({{{"type", 5}, {"value", 400}}, {{"type", 23}, {"value", 16}}})}});

}  // namespace
