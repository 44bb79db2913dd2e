// Equipment in places of its own, outside the ten usual slots.
//
//   WornPieces<int> worn;
//   worn.Wear(player, place, item);
//   if (worn.TakeOff(player, place)) TellGains(player);
#pragma once
#include "realm/forge.h"

// Takes one item out of the bag, even from a stack.
inline ItemPtr TakeOne(Player& player, const ItemPtr& item) {
  if (item->num <= 1) return TakeOut(player, item->series);
  const auto one = std::make_shared<ItemDataWrapper>(*item);
  one->series = MakeItem(player, int(item->item_id))->series;
  one->num = 1;
  ChangeCount(player, item, item->num - 1);
  return one;
}

template <typename Place>
struct WornPieces : std::map<Place, ItemPtr> {
  ItemPtr At(const Place& place) const {  // null: empty
    const auto found = this->find(place);
    return found == this->end() ? nullptr : found->second;
  }
  // Moves an item from the bag to that place, and the old one back.
  void Wear(Player& player, const Place& place, const ItemPtr& item) {
    if (const ItemPtr before = std::exchange((*this)[place], TakeOne(player, item))) PutIn(player, before, 1);
  }
  bool TakeOff(Player& player, const Place& place) {
    const ItemPtr item = At(place);
    if (!item || !HasRoom(player, {{"count", 1}})) return false;
    PutIn(player, item, 1);
    this->erase(place);
    return true;
  }
};

// The same with two lines of six places: common pieces, and those of gods.
struct WornLines : WornPieces<std::pair<int, int>> {
  static constexpr int kLines = 2, kPlaces = 6;

  int GetStage(int line) const {  // the lowest of its pieces; 0: incomplete
    int lowest = 99;
    for (int place = 1; place <= kPlaces; ++place) lowest = std::min(lowest, StageOf(At({line, place})));
    return lowest;
  }
  int Count(int line, int64_t stage) const {  // pieces of at least that stage
    return int(std::ranges::count_if(*this, [=](const auto& piece) {
      return piece.first.first == line && StageOf(piece.second) >= stage;
    }));
  }
  // Adds the attributes of the pieces and, by stage, of complete lines: {equipSuit, GodEquipSuit}.
  void AddGains(Value& attrs, const Value& cfg) const {
    for (const auto& [place, item] : *this) AddAttrs(attrs, GetItemAttrs(ItemRow(item->item_id)));
    AddAttrs(attrs, cfg["equipSuit"][GetStage(1)]["props"]);
    AddAttrs(attrs, cfg["GodEquipSuit"][GetStage(2)]["props"]);
  }

  // Makes a piece by {nItemId, needTakeOnItem, consume}. It replaces needTakeOnItem if that is worn here; without needTakeOnItem it goes
  // into the bag.
  bool Make(Player& player, int line, int place, const Value& recipe) {
    const int made = int(recipe["nItemId"].Int());
    const int64_t from = recipe["needTakeOnItem"].Int();
    const ItemPtr worn = At({line, place});
    if (from ? !worn || worn->item_id != from : !HasRoom(player, {{"count", 1}})) return false;
    if (!Pay(player, recipe["consume"][1])) return false;
    if (from)
      (*this)[{line, place}] = MakeItem(player, made);
    else
      Give(player, {{"id", made}, {"count", 1}});
    return true;
  }
};
