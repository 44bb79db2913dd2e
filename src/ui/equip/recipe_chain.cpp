/*
 * Finds the recipe that follows the worn piece and turns it into upgrades for an upgrade line.
 * GetNext chooses the row from what is worn and the role's sex, then Make fills in attributes,
 * price and lack for it.
 */
#include "ui/equip/recipe_chain.h"

#include "core/language.h"
#include "game/bag/api.h"
#include "game/role/api.h"

Upgrade RecipeChain::Make(int row, const Value& recipe, const ItemPtr& from) const {
  const ItemCfgPtr made = ItemApi::GetItemConfig(int(recipe[made_field].Int()));
  Upgrade up{.slot = slot, .level = made->stype, .name = made->name, .row = row};
  up.from = from;
  up.to = ItemApi::ToItem(made->id);
  if (from) up.to->fuseLv = from->fuseLv, up.to->attr = from->attr;  // it keeps its refinement
  up.next_attrs = made->staitcAttrs;
  // Without a source piece these are the next attributes times 0, so the gain counts from zero.
  up.attrs = from ? ItemApi::GetItemConfig(from->item_id)->staitcAttrs
                  : CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  up.price = recipe["consume"];
  if (lack) up.lack = lack(recipe);
  return up;
}

std::vector<Upgrade> RecipeChain::GetNext() const {
  std::vector<Upgrade> list;
  int row = 1;
  // An empty slot compares as 0. A recipe without `sex` fits both, because the role's own sex is
  // the default.
  const auto fits = [this](const Value& recipe) {
    return recipe["needTakeOnItem"].Int() == (worn ? worn->item_id : 0) &&
           recipe["sex"].Int(RoleApi::GetRoleSex()) == RoleApi::GetRoleSex();
  };
  while (recipes[row] && !fits(recipes[row])) ++row;
  if (recipes[row]) {
    if (has_spare && worn) {
      list.push_back(Make(1, recipes[1], nullptr));
      list.back().question = L("Equip.AskSpare");
    }
    // With has_spare and row 3 found, the list holds recipe 1 first and then recipe 3.
    list.push_back(Make(row, recipes[row], worn));
  } else if (worn) {
    const ItemCfgPtr top = ItemApi::GetItemConfig(worn->item_id);
    list.push_back({.slot = slot, .name = top->name, .from = worn, .to = worn, .attrs = top->staitcAttrs});
  } else if (offer) {
    list.push_back(Make(0, offer, nullptr));
    list.back().no_dot = true;  // the page with all offers has the red dot
  }
  return list;
}
