// Opens the windows about other players and monsters, and keeps the monster that is shown.
#pragma once
#include "game/browse/browse_cc.h"

class BrowseCtrl : public BaseController {
  SINGLETON(BrowseCtrl)
  void Init() override;

  static bool CheckIsBrowseMonster(int monster_id);  // it has equipment
  void ShowMonster(const CharacterVo& monster);

  // --- the monster that is shown ---
  const MonsterVo& GetMonster() const { return monster_; }
  int GetMonsterSex() const;
  ItemPtr GetMonsterEquip(const char* line, int place) const;  // from 1

 private:
  void AddMonsterLine(const char* page, const char* line, const char* names);
  bool HasMonsterSuit(const ItemPtr& item) const;
  Value GetMonsterCfg() const;

  Own<BrowseCC> cc_;
  MonsterVo monster_;
  std::vector<Own<EquipLine>> lines_;
};
