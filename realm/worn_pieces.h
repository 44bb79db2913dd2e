// Pieces of equipment in places of their own, outside the usual slots.
//
//   WornPieces<int> worn;
//   worn.Wear(player, place, item);
//   if (worn.TakeOff(player, place)) TellGains(player);
#pragma once
#include "realm/forge.h"

template <typename Place>
struct WornPieces : std::map<Place, ItemPtr> {
  ItemPtr At(const Place& place) const {  // none: nothing is worn there
    const auto found = this->find(place);
    return found == this->end() ? nullptr : found->second;
  }
  // Out of the bag; what was worn there goes back into it.
  void Wear(Player& player, const Place& place, const ItemPtr& item) {
    TakeOut(player, item->series);
    if (const ItemPtr before = std::exchange((*this)[place], item)) PutIn(player, before, 1);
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

  // What the pieces give, and whole lines by their lowest stage: {equipSuit, GodEquipSuit}.
  void AddGains(Value& attrs, const Value& cfg) const {
    int count[kLines + 1] = {}, lowest[kLines + 1] = {99, 99, 99};
    for (const auto& [place, item] : *this) {
      const Value row = ItemRow(item->item_id);
      AddAttrs(attrs, row["staitcAttrs"]);
      ++count[place.first];
      lowest[place.first] = std::min(lowest[place.first], int(row["stype"].Int()));
    }
    if (count[1] == kPlaces) AddAttrs(attrs, cfg["equipSuit"][lowest[1]]["props"]);
    if (count[2] == kPlaces) AddAttrs(attrs, cfg["GodEquipSuit"][lowest[2]]["props"]);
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
