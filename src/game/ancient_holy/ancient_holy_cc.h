// Holy equipment: five lines of twelve slots, with a handler each; HolyLine describes their differences. Pieces rise through stages, and
// can also be deified. Complete sets give more attributes.
#pragma once
#include "feature.h"
#include "game/ancient_holy/holy_line.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class AncientHolyBaseCC : public BaseProtocol {
 public:
  explicit AncientHolyBaseCC(const HolyLine& line) : cfg(line) {}
  void Init() override;

  const HolyLine& cfg;

  void SendDress(int slot, const Series& item) { SendProto(cfg.cmds.wear, slot, item); }
  void SendUp(int slot) { SendProto(cfg.cmds.raise, slot); }
  void SendGod(int slot) { SendProto(cfg.cmds.deify, slot); }

  ItemPtr GetVo(int slot) const { return list_[slot]; }  // with its stage and fuseLv; null: empty
  int GetSuitLv() const { return GetSuit(HolyLine::All).GetStage(); }
  Suit GetSuit(HolyLine::SuitType type) const;
  Suit GetGodSuit() const;
  bool HasAnyEquip() const;
  bool CanUp() const { return ups_->CanDo(); }
  bool CanGod() const { return gods_->CanDo(); }

 private:
  void RegisterAllProtocols() override;
  void OnDress(const HolyCommands::Piece& piece);
  void Put(const HolyCommands::Piece& piece);
  void OnChange();
  Suit MakeSuit(HolyLine::SuitType type) const;
  std::vector<Upgrade> GetNext(int slot, bool deifies) const;

  List<ItemPtr> list_;
  bool is_new_ = false;  // the role has just come to this server
  Own<EquipLine> line_;
  Own<UpgradeLine> ups_, gods_;
};

class AncientHolyCtrl : public BaseController {
  SINGLETON(AncientHolyCtrl)
  void Init() override;
  // In the order of the tabs, from 1.
  AncientHolyBaseCC* GetCC(int line) const { return lines_[size_t(line) - 1].get(); }
  AncientHolyBaseCC* GetCCOf(const std::string& window) const;
  int GetSuitLv() const { return GetCC(1)->GetSuitLv(); }
  int GetLineSuitLv(const std::string& window) const { return GetCCOf(window)->GetSuitLv(); }

 private:
  std::vector<Own<AncientHolyBaseCC>> lines_;
};
