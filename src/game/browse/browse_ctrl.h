// Opens the windows about other players and monsters, and knows the monster that is looked at.
#pragma once
#include "game/browse/browse_cc.h"

class BrowseCtrl : public BaseController {
  SINGLETON(BrowseCtrl)
  void Init() override;

  static bool CheckIsBrowseMonster(int monster_id);  // it wears something
  void ShowMonster(const CharacterVo& monster);

  // --- the monster that is looked at ---
  const MonsterVo& GetMonster() const { return monster; }
  ItemPtr GetMonsterEquip(const char* line, int place) const;

 private:
  void AddMonsterLine(const char* page, const char* line, int first, const char* names);

  Own<BrowseCC> cc;
  MonsterVo monster;
  std::vector<Own<EquipLine>> lines;
};
