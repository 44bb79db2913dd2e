/*
 * Raises a role by the ways a player has. It collects the lines of equipment and of upgrades that
 * belong to the given windows, activates those that show a button for it, then gives and wears the
 * best pieces and sends upgrades until none is left to try. Items go into the bag of the server's
 * player, and the game is advanced in between so that it can catch up before its lines are asked
 * again.
 */
#include "tests/top_role.h"

#include "core/require.h"
#include "game/bag/item_data.h"
#include "realm/bag.h"
#include "ui/base_view.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"
#include "ui/view_def.h"

namespace {

// The lines of a window and its pages.
template <class Line>
void Find(const ViewDef& def, std::set<Line*>& lines) {
  if (Line* line = Line::Find(def.GetKeys())) lines.insert(line);
  for (const auto& page : def.child_group) Find(*page, lines);
}
template <class Line>
std::set<Line*> FindAll(const std::vector<ViewDef*>& windows) {
  std::set<Line*> lines;
  for (const ViewDef* root : windows) Find(*root, lines);
  return lines;
}

int64_t RankOf(const EquipLine& line, const ItemPtr& item) {
  return line.GetConfig().rank ? line.GetConfig().rank(item) : EquipLine::GetStage(item);
}

// Some lines have to be activated on their page, which opens another window.
void Activate(Game& g, ViewDef& def) {
  // Inner pages come first. Only a page without pages of its own that has an upgrade line is
  // opened and searched for the button.
  for (const auto& page : def.child_group) Activate(g, *page);
  if (!def.child_group.empty() || !UpgradeLine::Find(def.GetKeys())) return;
  g.Open(def.GetKeys());
  if (!def.view_obj || !def.view_obj->Has("btnActive") || !def.view_obj->N("btnActive").As()->isShown())
    return;
  g.Press("btnActive");
  // Closes what the button may have opened, but neither the window being worked on nor those that
  // can't be closed.
  for (ViewDef* root : GetUsedRoots())
    if (root->open && !root->cannotbeclose && root != def.GetRoot()) Feature::CloseViewByDef(root);
  g.Advance(0.5);
}

// Puts the best piece for each place into the bag.
void GiveBest(const std::set<EquipLine*>& lines, Player& player) {
  std::map<std::pair<EquipLine*, int>, ItemPtr> best;
  for (const std::string& pack : ModulesIn("scripts/config/client/item_cfg"))
    for (const auto& [id, row] : Require(pack).Pairs()) {
      const ItemPtr item = ItemData::ToItem(id);
      // One item can win places in several lines. Of two with the same rank the first one found
      // stays, as only a higher rank replaces it.
      for (EquipLine* line : lines)
        if (const auto slot = line->Better(item)) {
          ItemPtr& known = best[{line, *slot}];
          if (!known || RankOf(*line, known) < RankOf(*line, item)) known = item;
        }
    }
  for (const auto& [place, item] : best) Give(player, {{"type", 0}, {"id", item->item_id}, {"count", 1}});
}

void WearBest(const std::set<EquipLine*>& lines) {
  for (EquipLine* line : lines)
    for (int slot = 1; slot <= 40 && line->GetConfig().wear; ++slot) {
      // lock is read before unlocking, so a slot that is opened here stays empty for now; the
      // second round in MakeTopRole can fill it.
      const auto lock = line->GetLock(slot);
      if (lock && lock->can_open) line->GetConfig().unlock(slot);
      if (!lock && line->HasBetter(slot)) line->Wear(slot, line->GetFitting(slot)[0]->series);
    }
}

}  // namespace

void MakeTopRole(Game& g, Player& player, const std::vector<ViewDef*>& windows) {
  const auto pieces = FindAll<EquipLine>(windows);
  const auto ups = FindAll<UpgradeLine>(windows);
  player.SetAttr(OBJ_ATTR::CREATURE_LEVEL, 999);
  player.SetAttr(OBJ_ATTR::ACTOR_CIRCLE, 15);
  for (ViewDef* window : windows) Activate(g, *window);
  for (int round = 0; round < 2; ++round) {  // some lines wait for others
    GiveBest(pieces, player);
    g.Advance(0.2);
    WearBest(pieces);
    constexpr int kTries = 8;  // some fail by chance
    std::map<std::tuple<UpgradeLine*, int, std::string, int>, int> tries;
    // std::exchange clears rises for the coming pass, so the loop ends after the first pass that
    // sends nothing.
    for (bool rises = true; std::exchange(rises, false);) {
      g.Advance(0.05);
      for (UpgradeLine* line : ups)
        for (int slot = 1; slot <= line->GetConfig().count; ++slot) {
          const std::vector<Upgrade> next = line->GetNext(slot);
          const bool is_worn = std::ranges::any_of(next, [](const Upgrade& up) { return bool(up.from); });
          for (const Upgrade& up : next) {
            const bool is_first = !up.from && up.to;  // the first piece: one try will do
            // The try is counted last, so a step that is skipped for another reason uses none up.
            // An upgrade is sent at most eight times at one level and a first piece once; the next
            // level has a count of its own, and each round starts afresh.
            if (up.IsTop() || !up.lack.empty() || up.no_dot || (is_first && is_worn) ||
                tries[{line, slot, up.name, up.level}]++ >= (is_first ? 1 : kTries))
              continue;
            const bool has_items =
                !up.price[1]["name"] && !up.price["name"];  // else points, such as the sworn value
            if (!up.CanDo() && has_items) Give(player, up.price);
            line->GetConfig().send(up, false);
            rises = true;
          }
        }
    }
  }
  // A full bag would show a notice on the main interface.
  Bag& bag = player.Get<Bag>();
  while (int(bag.items.size()) > bag.cells / 2) ChangeCount(player, bag.items.back(), 0);
}
