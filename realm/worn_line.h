// A line of worn pieces with its own places. Each change sends all of them to the client, which reads them
// with ToWorn (src/ui/equip/worn_list.h), and updates the role's attributes.
//
//   const WornLine memories{.name = "MemoryEquip", .told = MemoryEquipCmd::kAll, .places = 6, .more = &AddSuit};
//   memories.Wear(player, item);
#pragma once
#include "net/worn_piece.h"
#include "realm/worn_pieces.h"

struct WornLine {
  std::string name;
  WornNews told;
  int places;
  std::function<int(const ItemPtr& piece)> stage = &StageOf;
  std::function<Value(const ItemPtr& piece)> attrs = nullptr;      // default: those of the item's row
  std::function<void(Player& player, Value& sum)> more = nullptr;  // adds the attributes of sets

  WornPieces<int>& Get(Player& player) const;
  int GetStage(Player& player, int first, int last) const;  // the lowest of these places; 0: one is empty
  void Wear(Player& player, const ItemPtr& item) const;     // in the place given by its row
  void Tell(Player& player) const;
};

// Appends `attrs`, multiplied by `factor`.
void AddTimes(Value& sum, const Value& attrs, double factor);
