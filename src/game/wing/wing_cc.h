// Wings have a level, ten stars a stage, which feathers raise and other players see; and two lines of six pieces, which need a stage of the
// wings. The equipment line numbers the places of both: 1 to 6 are the lesser pieces, 7 to 12 those of gods.
#pragma once
#include "feature.h"
#include "game/wing/commands.h"
#include "game/wing/types.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class WingCC : public BaseProtocol {
  SINGLETON(WingCC)
  enum Line { Vice = 1, God, kLines = God };
  static constexpr int EquipCount = 6;  // places of a line
  void Init() override;

  void SendUpgradeReq(bool diamonds) { SendProto(WingCmd::kRaise, 0, diamonds); }
  void SendEquipReq(const Series& item, int line) { SendProto(WingCmd::kWear, item, line); }
  void SendOffWingEquipReq(int line, int pos) { SendProto(WingCmd::kTakeOff, pos, line); }
  void SendWingCompoundReq(int line, int pos, int recipe) { SendProto(WingCmd::kMix, line, pos, recipe); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(WingCmd::kBrowse, otherList_.Ask(role_id, server_id));
  }

  // --- the role's wings ---
  static int GetLevel() { return RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_SWING_LEVEL); }
  static int GetStage() { return GlobalFunc::GetStageStar(GetLevel(), true).stage; }  // 0: no wings yet
  int GetEquipId(int line, int pos) const;                                            // 0: the place is empty
  int GetCountByLevel(int grade, int line) const;  // pieces of at least that grade

  // --- levels and recipes ---
  static std::string GetName(int level) { return GetLevelCfg(level)["name"].Str("-"); }
  static Value GetAttrs(int level);
  static int GetMaxStage();
  static Value GetCompoundCfg(int line);  // {allName, allPos}

 private:
  void RegisterAllProtocols() override;
  static Value GetLevelCfg(int level);
  using Pieces = List<ItemPtr>;  // by place
  static void Take(const List<WingCmd::Piece>& told, Pieces& pieces);
  void OnPiece(int item_id, int pos, int line);
  void OnChange();
  Upgrade GetUpgrade() const;
  std::vector<Upgrade> GetCompound(int line, int pos) const;
  static Suit GetSuit(const Pieces& pieces, int line);

  Pieces equipList_;
  Browsed<Pieces> otherList_;
  Own<EquipLine> equip_, seen_;
  Own<UpgradeLine> ups_, compounds_[kLines + 1];
};
