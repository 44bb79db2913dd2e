// A line of worn pieces. After each change the client is told all of them, and makes items of them with ToWorn
// (src/ui/equip/worn_list.h); the role has what they give.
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
  std::function<Value(const ItemPtr& piece)> attrs = nullptr;      // that it gives; else those of its row
  std::function<void(Player& player, Value& sum)> more = nullptr;  // what sets of them give

  WornPieces<int>& Get(Player& player) const;
  int GetStage(Player& player, int first, int last) const;  // the lowest of these places; 0: one is empty
  void Wear(Player& player, const ItemPtr& item) const;     // in the place that its row names
  void Tell(Player& player) const;
};

void AddTimes(Value& sum, const Value& attrs,
              double factor);  // of something that gives so many times as much
