// Seven flying swords, each with a level and six places to unlock at certain levels. The role can display one, whose skill is active.
#pragma once
#include "feature.h"
#include "game/sword/commands.h"
#include "ui/equip/piece_lines.h"

class SwordCC : public PieceLines {
  SINGLETON(SwordCC)
  SwordCC();
  void Init() override;

  void SendUp(int sword, bool diamonds) { SendProto(SwordCmd::kRaise, sword, diamonds); }
  void SendActive(int sword) { SendProto(SwordCmd::kActivate, sword); }
  void SendUnlock(int sword, int pos) { SendProto(SwordCmd::kUnlock, sword, pos); }

  Value GetCfg(int sword) const override;
  std::string GetPlaceName(int sword, int pos) const override;
  std::string GetSkillIcon(int sword) const override;
  SuitRow::Skill GetSkill(int sword, int stage) const override;
  std::string GetSwordName(int sword) const { return GetCfg(sword)["name"].Str(); }

  bool GetIsActive(int sword) const { return swords_[sword].active; }
  int GetLv(int sword) const { return swords_[sword].lv; }
  int GetTotalLv() const;
  bool IsOpen(int sword, int pos) const { return swords_[sword].open[pos]; }
  bool CanUnlock(int sword, int pos) const;  // false if it is open
  void Activate(int sword);
  std::string GetShowName(int sword, int pos, int level) const {  // PROVIDE needs a method of this class
    return PieceLines::GetShowName(sword, pos, level);
  }

 private:
  void RegisterAllProtocols() override;
  void OnAll(int shown, const List<SwordCmd::Sword>& all);
  void OnChange(int sword) override;
  EquipLine::Config Describe(int sword, const Levels& levels) override;
  std::vector<Upgrade> GetUpgrades(int sword, int pos) const override;
  Upgrade GetNextLevel(int sword) const;
  void Unlock(int sword, int pos);
  bool HasPlaceToUnlock(int sword) const;

  struct Sword {
    bool active = false;
    int lv = 0;
    List<bool> open;  // its places
  };
  List<Sword> swords_;
  std::vector<Own<UpgradeLine>> levels_;  // from 0
};
