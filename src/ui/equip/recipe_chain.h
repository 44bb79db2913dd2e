// Pieces that are made of one another: a list of recipes {nItemId, needTakeOnItem, consume}, of which the first needs no piece.
//
//   .next = [this](int pos) { return RecipeChain{.recipes = ..., .slot = pos, .worn = worn[pos]}.GetNext(); }
#pragma once
#include "ui/equip/upgrade_line.h"

struct RecipeChain {
  Value recipes;
  int slot = 0;
  ItemPtr worn;                                          // none: the slot is empty
  std::function<std::string(const Value& recipe)> lack;  // what else is missing
  Value offer;  // {nItemId, consume}: what can be had for an empty slot that no recipe fills; its row is 0
  bool has_spare =
      false;  // while a piece is worn another first one can be made, too, which nobody is reminded of

  // What can be made of the worn piece, or that itself once nothing can. Upgrade::row says which recipe.
  std::vector<Upgrade> GetNext() const;

 private:
  Upgrade Make(int row, const Value& recipe, const ItemPtr& from) const;
};
