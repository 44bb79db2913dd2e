/*
 * Picks equipment from the EquipExamples table, where a row is a grade and a column a slot, and
 * makes a set of it that fits a person's profession and sex.
 */
#include "realm/outfit.h"

#include "core/require.h"
#include "realm/forge.h"
#include "realm/people.h"

int GetGrade(int level) {
  constexpr int kHelmet = 3;  // its only condition is a level
  int grade = 0;
  // Counts the rows whose helmet the level allows, so rows must stand in rising order.
  for (const Value& pieces : Cfg("EquipExamples"))
    grade += ItemRow(int(pieces[kHelmet].Int()))["conds"][1]["value"].Int() <= level;
  return std::max(grade, 1);
}

// Level 120 gets the grade of level 100.
int GetUsualGrade(int level) { return GetGrade(level - level / 6); }

int GetPiece(const Person& who, int grade, int slot) {
  const Value piece = Cfg("EquipExamples")[grade][slot + 1];
  if (piece["prof"]) return int(piece["prof"][std::max(int(who.Attr(OBJ_ATTR::ACTOR_PROF)) % 10, 1)].Int());
  return int((piece["sex"] ? piece["sex"][int(who.Attr(OBJ_ATTR::ACTOR_SEX)) + 1] : piece).Int());
}

std::map<int, ItemPtr> MakeOutfit(Player& player, const Person& who, int grade) {
  std::map<int, ItemPtr> outfit;
  for (int slot = 0; slot < SlotLevels::kSlots; ++slot) {
    const ItemPtr item = MakeItem(player, GetPiece(who, grade, slot));
    const int left = item->type * 2;
    // The first ring of type 5 gets key 10, the second 11.
    item->hand_pos = outfit.contains(left);  // of bracelets and rings one for each hand
    outfit[left + item->hand_pos] = item;
  }
  return outfit;
}
