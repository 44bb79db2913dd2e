// Supreme equipment: three lines of eight pieces. The role's window and that of other players show them too.
#pragma once
#include "feature.h"
#include "game/zz_equip/commands.h"
#include "game/zz_equip/types.h"
#include "ui/equip/browsed.h"
#include "ui/equip/piece_lines.h"

class ZZDragonCC : public PieceLines {
  SINGLETON(ZZDragonCC)
  ZZDragonCC();
  void Init() override;

  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(ZZEquipCmd::kBrowse, other_levels_.Ask(role_id, server_id));
  }

  int GetEquipCountByslot(int line) const;
  using PieceLines::MakePiece;

  Value GetCfg(int line) const override { return ZZEquip::GetCfg(line); }
  Value GetPieces(int line) const override { return GetCfg(line)["equipAttr"]; }
  Value GetSuitRows(int line) const override { return ZZEquip::GetSuitRows(line); }
  std::vector<int> GetSuitPlaces() const override { return ZZEquip::ToPlaces(GetCfg(1)["allPos"]); }
  std::vector<int> GetMixPlaces(int line) const override { return ZZEquip::ToPlaces(GetCfg(line)["mixPos"]); }
  // From the list Name1, Name2... of the line. A line without one has that of line 1.
  static std::string GetNameOf(const Value& texts, int line, int pos);
  std::string GetPlaceName(int line, int pos) const override;
  std::string GetLineName(int line) const override;
  std::string GetSkillIcon(int line) const override;
  SuitRow::Skill GetSkill(int line, int stage) const override;
  std::string GetShowName(int line, int pos, int level) const {  // PROVIDE needs a method of this class
    return PieceLines::GetShowName(line, pos, level);
  }
  int GetSuitStage(int line) const { return PieceLines::GetSuitStage(line); }

 private:
  void RegisterAllProtocols() override;
  static List<int> GetLevels(const ZZEquipCmd::Line& told);  // by place
  void OnChange(int line) override;
  EquipLine::Config Describe(int line, const Levels& levels) override;
  std::string GetMemberName(int line, int pos, int) const override { return GetPlaceName(line, pos); }

  std::vector<Own<EquipLine>> role_lines_, seen_lines_;  // for the role's window, and another player's
  Browsed<Levels> other_levels_;
};
