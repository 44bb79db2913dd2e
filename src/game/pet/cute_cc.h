// Cute pets: each is activated once and then raised. They make the battle pet and the role stronger, and the one that is in use
// lends the battle pet its skill, which grows with its level.
#pragma once
#include "feature.h"
#include "game/pet/commands.h"
#include "ui/equip/upgrade_line.h"

class CuteCC : public BaseProtocol {
  SINGLETON(CuteCC)
  void Init() override;

  void SendUse(int id, bool use) {
    SendProto(PetCmd::kUse, PetCmd::Cute, id, use ? PetCmd::Use : PetCmd::Rest);
  }
  void SendLevelup(int id) { SendProto(PetCmd::kRaiseCute, id); }

  // --- the role's cute pets ---
  int GetLevelById(int id) const { return levels_[id]; }  // 0: not activated
  int GetUse() const { return useId_; }                   // 0: none
  void SetUse(int id);
  Value GetAllProp() const;  // of the battle pet, from all cute pets
  Upgrade GetUpgrade(int id) const;

  struct Skill {
    std::string name;
    Value row, next;     // `next` is nil at the top, and if it doesn't work
    bool works = false;  // false: the pet's level is too low for the first row
  };
  Skill GetSkill(int id, int more_levels = 0) const;
  bool IsBreak(int id) const;  // the next level raises the skill

  // --- the table, by pet from 1 ---
  static Value GetCfgById(int id) { return Cfg("CutPetConsume")["allPet"][id]; }
  static int GetCount() { return int(Cfg("CutPetConsume")["allPet"].Count()); }

 private:
  void RegisterAllProtocols() override;
  void OnLevel(int id, int level);

  List<int> levels_;
  int useId_ = 0;
  Own<UpgradeLine> ups_;
};
