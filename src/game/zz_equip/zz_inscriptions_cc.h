// Inscriptions on supreme equipment, one for each piece. Each stage of them is an item of its own, and none is higher than the level
// of the piece that bears it.
#pragma once
#include "feature.h"
#include "game/zz_equip/commands.h"
#include "game/zz_equip/types.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class ZZInscriptionsCC : public BaseProtocol {
  SINGLETON(ZZInscriptionsCC)
  static constexpr int kLines = ZZEquipCmd::kLines;
  enum SuitType { Attack, Defence, Whole };  // the last one has the line's skill
  void Init() override;

  void SendDress(int line, const Series& item, int pos) {
    SendProto(ZZInscriptionsCmd::kWear, line, item, pos);
  }
  void SendUp(int line, int pos, int stage) { SendProto(ZZInscriptionsCmd::kRaise, line, pos, stage); }
  void SendResolve(int line, const std::vector<Series>& items) {
    SendProto(ZZInscriptionsCmd::kMelt, line, items);
  }

  static Value GetSlotCfg(int line) { return ZZEquip::GetInscriptions(line); }
  static Value GetResolveCfg(const ItemCfg& cfg);  // yield of melting it; nil: it can't be melted
  static std::string GetPlaceName(int line, int pos);
  static std::vector<int> GetShown(int line);  // all places, in the order of the page
  static SuitType GetSuitType(int line, int pos);
  ItemPtr GetVo(int line, int pos) const { return list_[line][pos]; }
  Suit GetSuit(int line, SuitType type) const;
  void OnChange(int line);  // also called when the pieces that bear them change

 private:
  void RegisterAllProtocols() override;
  void OnInfo(const List<Lot<ZZInscriptionsCmd::Inscription>>& lines);
  std::vector<Upgrade> GetNext(int line, int pos) const;

  List<List<ItemPtr>> list_;
  std::vector<Own<EquipLine>> lines_;  // from 0
  std::vector<Own<UpgradeLine>> ups_;
};
