// Opens the windows about other players and monsters, and knows the monster that is looked at.
#pragma once
#include "game/browse/browse_cc.h"

class BrowseCtrl : public BaseController {
  SINGLETON(BrowseCtrl)
  void Init() override;

  static constexpr int kMonsterProf = 1;             // as whom it is drawn
  static bool CheckIsBrowseMonster(int monster_id);  // it wears something
  void ShowMonster(const CharacterVo& monster);

  // --- the monster that is looked at ---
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
