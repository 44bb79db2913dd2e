/*
 * Answers three requests that strengthen a worn piece: fusing uses up the configured item to raise
 * fuseLv, devouring turns other pieces into durability, and raising a star spends durability on
 * lucky_value. A request names a slot, and the first two also list items by series. A handler that
 * passes its checks changes the piece, sends the new numbers and then has TellGains recompute the
 * attributes. OnWear gets the same function.
 */
#include "game/fuse/commands.h"
#include "game/fuse/devour.h"
#include "realm/forge.h"
#include "realm/skills.h"

namespace {

// Sums over everything worn from empty tables instead of adding a difference, so it can run after
// any change without counting a gain twice. It must run after the piece has its new numbers.
void TellGains(Player& player) {
  Value fused = Value::NewTable(), enchanted = Value::NewTable();
  double pierces = 0;
  for (const auto& [place, item] : player.Get<Worn>().items) {
    const Value row = ItemRow(item->item_id);
    // The loop below overwrites the values, so it works on a copy and leaves the attributes from
    // GetItemAttrs unscaled.
    Value attrs = GetItemAttrs(row).Copy();
    const int64_t rate = Cfg("EquipFusionCfg")["starAddEate"][int(item->fuseLv)].Int();
    // The rate is a percentage and integer division drops the fraction: 55 at a rate of 10 gives
    // 5.
    for (Value attr : attrs) attr.Set("value", attr["value"].Int() * rate / 100);
    AddAttrs(fused, attrs);
    const Value star = Devour::GetStar(int(row["useType"].Int()), item->lucky_value);
    AddAttrs(enchanted, star["props"]);
    pierces += star["defenseDrop"].Num();
  }
  SetLineAttrs(player, "Fuse", fused);
  SetLineAttrs(player, "Enchantment", enchanted);
  player.Get<Passives>().of_line["Enchantment"] = {{.pierces = pierces}};
}

// Series that match no item are dropped and repeated ones kept once, so a stack named twice isn't
// counted twice in Fuse.
std::vector<ItemPtr> FindItems(Player& player, const List<Series>& all) {
  std::vector<ItemPtr> items;
  for (const Series& series : all) {
    const ItemPtr item = FindItem(player, series);
    if (item && std::ranges::find(items, item) == items.end()) items.push_back(item);
  }
  return items;
}

void Tell(Player& player, int slot, const ItemPtr& worn) {
  player.Send(FuseCmd::kPiece, slot, worn->fuseLv, worn->durability);
  TellGains(player);
}

// Nothing is taken until every check has passed; a refused request gets no answer.
void Fuse(Player& player, int slot, const List<Series>& with) {
  const ItemPtr worn = WornIn(player, slot);
  const std::vector<ItemPtr> items = FindItems(player, with);
  if (!worn) return;
  // The cost is listed under the level to be reached, so a piece of level 0 reads row 1. Without
  // such a row need is empty and nothing is taken.
  const Value need = Cfg("EquipFusionCfg")["FusionList"][worn->item_id][worn->fuseLv + 1]["consume"][1];
  int64_t missing = need["count"].Int(), count = 0;
  for (const ItemPtr& item : items) {
    // A single item of another id refuses the whole request, whereas Eat skips what it can't use.
    if (item->item_id != need["id"].Int()) return;
    count += item->num;
  }
  if (!need || count < missing) return;
  // Stacks are used in the order the request lists them. If 3 are missing, stacks of 2 and 5 lose
  // 2 and 1, and later ones lose nothing.
  for (const ItemPtr& item : items) {
    const int64_t taken = std::min(missing, item->num);
    missing -= taken;
    ChangeCount(player, item, item->num - taken);
  }
  worn->fuseLv = worn->fuseLv + 1;
  Tell(player, slot, worn);
}

void Eat(Player& player, int slot, const List<Series>& what) {
  const ItemPtr worn = WornIn(player, slot);
  const std::vector<ItemPtr> items = FindItems(player, what);
  // GetNeed is 0 at the highest star, so a finished piece takes no more food.
  if (!worn || !Devour::GetNeed(*worn)) return;
  for (const ItemPtr& item : items) {
    if (!Devour::CfgOf(item->item_id) || StageOf(item) > StageOf(worn)) continue;
    // The value is read before the item is removed, and includes the durability the eaten piece
    // had gathered itself.
    worn->durability = worn->durability + Devour::GetValue(*item);
    ChangeCount(player, item, 0);
  }
  Tell(player, slot, worn);
}

// Gives one star per request and keeps the surplus: durability 25 with a need of 20 leaves 5. A
// need of 0 stands for both an empty slot and the highest star.
void RaiseStar(Player& player, int slot) {
  const ItemPtr worn = WornIn(player, slot);
  const int64_t need = worn ? Devour::GetNeed(*worn) : 0;
  if (!need || worn->durability < need) return;
  worn->durability = worn->durability - need;
  worn->lucky_value = worn->lucky_value + 1;
  player.Send(FuseCmd::kStar, slot, worn->lucky_value, worn->durability);
  TellGains(player);
}

const Answers answers =
    Answers().On(FuseCmd::kFuse, &Fuse).On(FuseCmd::kDevour, &Eat).On(FuseCmd::kRaiseStar, &RaiseStar);

const OnWear worn{&TellGains};

}  // namespace
