// The official rank: levels in stages of ten stars, for which the role needs enough power and pays with tokens. Everybody sees the
// title of its stage. Points that the role has earned buy seals of office, higher ones with every stage.
#pragma once
#include "feature.h"
#include "game/office/commands.h"
#include "ui/equip/upgrade_line.h"

class OfficeCC : public BaseProtocol {
  SINGLETON(OfficeCC)
  static constexpr int kStages = 15;
  void Init() override;

  void SendRaise() { SendProto(OfficeCmd::kDo, OfficeCmd::Raise); }

  int GetMsgOfficeLevel() const { return officeLevel_; }  // from the server's last message; -1: none yet
  static int GetAttrOfficeLevel();                        // from the role's attributes
  static GlobalFunc::StageStar GetJieStarByLevel(int level) { return GlobalFunc::GetStageStar(level, true); }
  static Value GetCfgByLevel(int level) { return Cfg("office_cfg")["level_list"][std::max(level, 1)]; }
  static std::string GetName(int level) {
    return level > 0 ? GetCfgByLevel(level)["names"].Str() : L("Office.None");
  }

  Own<UpgradeLine> ups, chops;

 private:
  void RegisterAllProtocols() override;
  void DoUpdate(int level);
  static Upgrade GetNext();
  static std::vector<Upgrade> GetExchangeChopList();

  int officeLevel_ = -1;
};
