// Formations: four of them, with six places each. Once all six pieces have reached some stage, the formation has a skill, and a
// circle under the role's feet.
#pragma once
#include "feature.h"
#include "ui/equip/piece_lines.h"

class ZhenFaCC : public PieceLines {
  SINGLETON(ZhenFaCC)
  ZhenFaCC();
  Value GetCfg(int formation) const override;
  std::string GetPlaceName(int formation, int pos) const override;
  std::string GetSkillIcon(int formation) const override;

  // PROVIDE needs methods of this class.
  std::string GetShowName(int formation, int pos, int level) const {
    return PieceLines::GetShowName(formation, pos, level);
  }
  int GetSuitStage(int formation) const { return PieceLines::GetSuitStage(formation); }
  int GetAppear() const { return PieceLines::GetAppear(); }
  void SendAppear(int formation) { PieceLines::SendAppear(formation); }

 private:
  void RegisterAllProtocols() override;
  std::vector<Upgrade> GetUpgrades(int formation, int pos) const override;
};
