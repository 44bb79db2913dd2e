// Real-ancient and athletics equipment: each slot has a level. Pieces aren't put on: the first level costs a piece, which stays in the slot
// from then on. There is a handler for each line; the differences are in RealLine.
#pragma once
#include "core/listed.h"
#include "feature.h"
#include "game/real_ancient/real_line.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class RealAncientCC : public Listed<RealAncientCC, BaseProtocol> {
 public:
  explicit RealAncientCC(const RealLine& line) : cfg(line) {}
  void Init() override;
  bool IsIn(const std::string& view) const {
    return view == cfg.up || view == cfg.browse || view.starts_with(cfg.name);
  }

  void SendUp(int slot) { SendProto(cfg.cmds.raise, slot); }
  void SendExchange(int item_id) { SendProto(cfg.cmds.exchange, item_id); }
  void SendResolve(const Series& item) { SendProto(cfg.cmds.melt, item); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(cfg.cmds.browse, otherList_.Ask(role_id, server_id));
  }

  const RealLine& cfg;
  int GetVo(int slot) const { return RealLine::GetLevel(list_[slot]); }  // level of the slot; 0: empty
  static bool IsOpen(int slot);
  bool HasMixed() const { return cfg.CountSlots() > RealLine::kBase && IsOpen(RealLine::kBase + 1); }
  std::vector<Suit> GetSuits() const { return cfg.GetSuits(ON(GetVo)); }
  Suit GetSkill() const { return cfg.GetSkill(ON(GetVo)); }
  bool CanExchange() const { return exchanges_->CanDo(); }

 private:
  void RegisterAllProtocols() override;
  void MakeLines();
  List<RealLine::Piece> MakePieces(const List<int>& levels) const;
  void OnChange();
  std::vector<Upgrade> GetNext(int slot) const;
  bool IsOffered(int item_id) const;  // in the exchange, now
  std::vector<Upgrade> GetExchangeList() const;

  List<RealLine::Piece> list_;
  Browsed<List<RealLine::Piece>> otherList_;
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> ups_, exchanges_;
};
