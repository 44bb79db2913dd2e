// The primordial spirit at the local server.
#include "core/list.h"
#include "core/require.h"
#include "game/yuanshen/commands.h"
#include "game/yuanshen/types.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;
using namespace YuanShen;
using YuanShenCmd::kSlots, YuanShenCmd::kTypes;

namespace {

// One player's state. levels counts positions from 1, worn counts slots from 0. A new spirit and
// one fresh from a break have an empty levels list, so the code relies on a missing entry reading
// as 0.
struct Spirit {
  int stage = 1;
  List<int> levels;
  int64_t exp = 1500;
  std::array<ItemPtr, kSlots> worn;
};

// Takes the first position that has a row for one level more, so with levels 10 and 3 the answer
// is 2. Break goes ahead only on the 0.
int FindNext(const Spirit& spirit) {  // 0: all positions are full
  for (int position = 1; position <= kPositions; ++position)
    if (GetLevel(position, spirit.stage, spirit.levels[position] + 1)) return position;
  return 0;
}

// An empty slot counts as 0, which TellGains takes as no suit.
int GetStageOf(const ItemPtr& item) { return item ? int(ItemRow(item->item_id)["stype"].Int()) : 0; }

// Rebuilds the gains from levels and worn alone, so it must run after the new state is stored, as
// in Raise and Put.
void TellGains(Player& player) {
  const Spirit& spirit = player.Get<Spirit>();
  Value attrs = Value::NewTable();
  for (int position = 1; position <= kPositions; ++position)
    AddAttrs(attrs, GetAttrs(position, spirit.stage, spirit.levels[position]));
  // A line for each slot tells the bosses whether the role needs a piece for it.
  for (int slot = 0; slot < kSlots; ++slot) {
    const ItemPtr& item = spirit.worn[size_t(slot)];
    SetLineAttrs(player, "YuanShen" + std::to_string(slot),
                 item ? GetItemAttrs(ItemRow(item->item_id)) : Value::NewTable());
  }
  // kTypes repeats these two types five slots later: 2 pairs with 7, and 3 with 8.
  for (size_t left : {2, 3})  // bracelets and rings
    MarkLine(player, "YuanShenPair" + std::to_string(left), spirit.worn[left] && spirit.worn[left + 5]);
  for (auto [places, props] : {std::pair{"attackPos", "props"}, {"defensePos", "defenProps"}}) {
    // The weakest piece decides the suit: grades 3, 2 and 4 give row 2, while one empty slot gives
    // 0 and no bonus.
    int lowest = 99;
    for (const Value& slot : GetCfg()[places])
      if (slot.Int() < kSlots) lowest = std::min(lowest, GetStageOf(spirit.worn[size_t(slot.Int())]));
    if (lowest) AddAttrs(attrs, GetCfg()["suitList"][lowest][props]);
  }
  SetLineAttrs(player, "YuanShen", attrs);
}

// Sends no levels before the first one is reached.
void TellSpirit(Player& player) {
  const Spirit& spirit = player.Get<Spirit>();
  // After a break the levels start from 0 again, so a stage above 1 counts as begun by itself.
  const bool has_begun = spirit.stage > 1 || spirit.levels[1];
  player.Send(YuanShenCmd::kSpirit, spirit.stage, spirit.levels.First(has_begun ? kPositions : 0));
}

YuanShenCmd::Piece Describe(int slot, const ItemPtr& item) {
  return {UChar(slot), Int(item ? int(item->item_id) : 0)};
}

void Tell(Player& player) {
  const Spirit& spirit = player.Get<Spirit>();
  TellSpirit(player);
  player.Send(YuanShenCmd::kExp, spirit.exp);
  List<YuanShenCmd::Piece> pieces;
  for (int slot = 0; slot < kSlots; ++slot) pieces.Push(Describe(slot, spirit.worn[size_t(slot)]));
  player.Send(YuanShenCmd::kAll, pieces);
  TellGains(player);
}

void Raise(Player& player, int position) {
  Spirit& spirit = player.Get<Spirit>();
  const int64_t need = GetLevel(position, spirit.stage, spirit.levels[position] + 1)["needExp"].Int();
  // FindNext gives 0 when all positions are full, so a request for position 0 would match it
  // without the separate test.
  if (position != FindNext(spirit) || !position || spirit.exp < need) return;
  spirit.exp -= need;
  // Must be read before the level is stored, or it would never be true.
  const bool is_first = spirit.stage == 1 && !spirit.levels[1];
  spirit.levels.Set(position, spirit.levels[position] + 1);
  player.Send(YuanShenCmd::kExp, spirit.exp);
  if (is_first) TellSpirit(player);
  player.Send(YuanShenCmd::kRaised, position, spirit.levels[position]);
  TellGains(player);
}

void Break(Player& player) {
  Spirit& spirit = player.Get<Spirit>();
  if (FindNext(spirit) || !GetLevel(1, spirit.stage + 1, 1)) return;
  ++spirit.stage;
  // No TellGains is needed after this: GetAttrs reads level 0 of stage 2 as level 10 of stage 1,
  // so the sum stays the same.
  spirit.levels = {};
  TellSpirit(player);
  player.Send(YuanShenCmd::kBroken);
}

// The role gives levels away for experience of the spirit.
void ChangeLevels(Player& player) {
  const int level = int(player.attrs[CREATURE_LEVEL]);
  const Value offer = GetExchange(int(player.attrs[ACTOR_CIRCLE]));
  // Pay comes last, so a failed check costs nothing. The level must be above minLevel: if that is
  // 100, a role of level 101 may exchange and one of level 100 may not.
  if (!offer || !HasLevelsFor(offer, level) || !Pay(player, offer["consume"])) return;
  SetLevel(player, level - int(offer["LowerLevel"].Int()));
  Spirit& spirit = player.Get<Spirit>();
  spirit.exp += offer["addYuanShenExp"].Int();
  player.Send(YuanShenCmd::kExp, spirit.exp);
}

// Last step of Wear, TakeOff and Mix. It overwrites the slot, so a piece that should return to the
// bag must be put there before.
void Put(Player& player, int slot, const ItemPtr& item) {
  player.Get<Spirit>().worn[size_t(slot)] = item;
  player.Send(YuanShenCmd::kOne, Describe(slot, item));
  TellGains(player);
}

bool IsSlot(int slot) { return slot >= 0 && slot < kSlots; }

void Wear(Player& player, int slot, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!IsSlot(slot) || !item || item->type != kTypes[slot]) return;
  // One piece leaves the bag before another comes in, so there is no check for room as in TakeOff.
  TakeOut(player, item->series);
  if (const ItemPtr before = player.Get<Spirit>().worn[size_t(slot)]) PutIn(player, before, 1);
  Put(player, slot, item);
}

void TakeOff(Player& player, int slot) {
  if (!IsSlot(slot)) return;
  const ItemPtr item = player.Get<Spirit>().worn[size_t(slot)];
  if (!item || !HasRoom(player, {{"count", 1}})) return;
  PutIn(player, item, 1);
  Put(player, slot, nullptr);
}

// The new piece replaces the worn one at once.
void Mix(Player& player, int slot, int recipe) {
  if (!IsSlot(slot)) return;
  const ItemPtr worn = player.Get<Spirit>().worn[size_t(slot)];
  const Value row = GetRecipes(slot)[recipe];
  // A recipe applies only to the piece it starts from, so an empty slot or another grade is
  // refused without an answer.
  if (!worn || row["needTakeOnItem"].Int() != worn->item_id) return;
  const bool done = Pay(player, row["consume"]);
  const int made = int(row["nItemId"].Int());
  if (done) Put(player, slot, MakeItem(player, made));
  // Sent also when the payment fails; the client then refreshes its page but shows no new piece.
  player.Send(YuanShenCmd::kMixed, done, made);
}

void Browse(Player& player, Person& who) {
  Spirit& spirit = who.Get<Spirit>();
  // An empty weapon slot marks a townsman not yet equipped. The pieces are stored in his spirit,
  // so the next look finds them there.
  if (who.is_townsman && !spirit.worn[0])
    for (int slot : {0, 1, 5})
      spirit.worn[size_t(slot)] = MakeItem(player, int(GetRecipes(slot)[1]["needTakeOnItem"].Int()));
  List<int> items;
  for (const ItemPtr& item : spirit.worn) items.Push(item ? int(item->item_id) : 0);
  player.Send(YuanShenCmd::kBrowsed, who.id, items);
}

const Answers answers =
    Answers()
        .Enter(&Tell)
        .On(YuanShenCmd::kRaise, &Raise)
        .On(YuanShenCmd::kBreak, &Break)
        .On(YuanShenCmd::kExchange, &ChangeLevels)
        .On(YuanShenCmd::kWear, &Wear)
        .On(YuanShenCmd::kTakeOff, &TakeOff)
        .On(YuanShenCmd::kBrowse, &Browse)
        .On(YuanShenCmd::kMix, &Mix)
        .Sample("YuanShenChoose", "param", {{"slot", 0}, {"page", "Role#RoleInfoList#YuanShen"}})
        .Sample("YuanShenBreak", "break", {{"stage", 2}})
        .Sample("YuanShenTip", "tip",
                {{"name", "乾位·凡灵3级"},
                 {"attrs", Value::List({{{"type", 5}, {"value", 300}}, {{"type", 23}, {"value", 12}}})},
                 {"next", Value::List({{{"type", 5}, {"value", 400}}, {{"type", 23}, {"value", 16}}})}});

}  // namespace
