// Methods of wings and of mounts. Better ones replace worn ones, but one of the last grade stays and is
// raised.
#pragma once
#include "feature.h"
#include "game/method/types.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class MethodCC : public BaseProtocol {
  SINGLETON(MethodCC)
  void Init() override;

  static bool GetIsZZ(const ItemCfgPtr& cfg) { return cfg->stype == Method::kGrades; }
  static int LineOf(int item_type) {
    return ItemKinds::GetIsMethodMount(item_type) ? Method::Mount : Method::Wing;
  }
  int GetMyLevelByPos(int item_type, int place) const;  // 0: none of the last grade
  static Value GetNextAttrs(const ItemPtr& piece);      // attributes after the next step; nil: none follows
  static double GetRate(int line, int stage);           // percent, the bonus of a set of that stage
  double GetWingAddRate() const { return GetRate(Method::Wing, GetSuit(Method::Wing).GetStage()) / 100; }
  Suit GetSuit(int line) const;

 private:
  void RegisterAllProtocols() override;
  void Describe(int line);
  Upgrade GetNext(int line, int place) const;

  List<ItemPtr> list_[Method::kLines + 1];
  Own<EquipLine> lines_[Method::kLines + 1];
  Own<UpgradeLine> ups_[Method::kLines + 1];
};
