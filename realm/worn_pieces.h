// Pieces of equipment in places of their own, outside the usual slots.
//
//   WornPieces<int> worn;
//   worn.Wear(player, place, item);
//   if (worn.TakeOff(player, place)) TellGains(player);
#pragma once
#include "realm/forge.h"

// Of a stack only one is worn.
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
  ItemPtr At(const Place& place) const {  // none: nothing is worn there
    const auto found = this->find(place);
    return found == this->end() ? nullptr : found->second;
  }
  // Out of the bag; what was worn there goes back into it.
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

// The same by line and place: six common pieces, and six of gods.
struct WornLines : WornPieces<std::pair<int, int>> {
  static constexpr int kLines = 2, kPlaces = 6;

  int GetStage(int line) const {  // the lowest of its pieces; 0: it isn't whole
    int lowest = 99;
    for (int place = 1; place <= kPlaces; ++place) lowest = std::min(lowest, StageOf(At({line, place})));
    return lowest;
  }
  int Count(int line, int64_t stage) const {  // pieces of at least that
    return int(std::ranges::count_if(*this, [=](const auto& piece) {
      return piece.first.first == line && StageOf(piece.second) >= stage;
    }));
  }
  // What the pieces give, and whole lines by their stage: {equipSuit, GodEquipSuit}.
  void AddGains(Value& attrs, const Value& cfg) const {
    for (const auto& [place, item] : *this) AddAttrs(attrs, ItemRow(item->item_id)["staitcAttrs"]);
    AddAttrs(attrs, cfg["equipSuit"][GetStage(1)]["props"]);
    AddAttrs(attrs, cfg["GodEquipSuit"][GetStage(2)]["props"]);
  }

  // By {nItemId, needTakeOnItem, consume}: what is made of the worn piece is worn at once, all else goes into the bag.
  bool Make(Player& player, int line, int place, const Value& recipe) {
    const int made = int(recipe["nItemId"].Int());
    const int64_t from = recipe["needTakeOnItem"].Int();
    const ItemPtr worn = At({line, place});
    if (from ? !worn || worn->item_id != from : !HasRoom(player, {{"count", 1}})) return false;
    if (!Pay(player, recipe["consume"])) return false;
    if (from)
      (*this)[{line, place}] = MakeItem(player, made);
    else
      Give(player, {{"id", made}, {"count", 1}});
    return true;
  }
};
