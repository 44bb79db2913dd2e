// Pieces that are each made from the last: a list of recipes {nItemId, needTakeOnItem, consume}, of which the first needs no piece. Those
// with the other `sex` don't count.
//
//   .next = [this](int pos) { return RecipeChain{.recipes = ..., .slot = pos, .worn = worn[pos]}.GetNext(); }
#pragma once
#include "ui/equip/upgrade_line.h"

struct RecipeChain {
  Value recipes;
  int slot = 0;
  ItemPtr worn;                                          // none: the slot is empty
  std::function<std::string(const Value& recipe)> lack;  // text for a missing condition; "": none
  Value offer;  // {nItemId, consume}: a piece for an empty slot, which another page sells
  const char* made_field = "nItemId";  // of the recipes
  bool has_spare = false;              // before the next piece the list offers another first one

  // The next piece after the worn one, or the worn one itself if it is the last. Upgrade::row is the number
  // of the recipe.
  std::vector<Upgrade> GetNext() const;

 private:
  Upgrade Make(int row, const Value& recipe, const ItemPtr& from) const;
};
