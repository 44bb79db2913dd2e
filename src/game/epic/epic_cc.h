// Epic equipment: ten pieces, which material raises by a stage at a time. Their suits count in steps of five stages: one of five
// pieces for attack, one for defence, and all of them for a skill. Beside them the role has an epic soul, whose levels cost points.
#pragma once
#include "feature.h"
#include "game/epic/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class EpicCC : public BaseProtocol {
  SINGLETON(EpicCC)
  static constexpr int MaxCount = EpicCmd::kPlaces,
                       SuitGap = EpicCmd::kFirstStage;  // stages from suit to suit
  enum Side { Whole, Attack, Defense };
  void Init() override;

  void SendDress(const Series& item) { SendProto(EpicCmd::kWear, item); }
  void SendUp(bool diamonds) { SendProto(EpicCmd::kRaiseSoul, diamonds); }
  void SendUpEquip(int pos) { SendProto(EpicCmd::kRaise, pos); }
  void SendDecompose(const Series& item) { SendProto(EpicCmd::kTakeApart, item); }

  ItemPtr GetVo(int pos) const { return pos >= 1 && pos <= MaxCount ? list_[size_t(pos)] : nullptr; }
  Suit GetSuit(Side side) const;
  static int GetSoulLevel();

 private:
  void RegisterAllProtocols() override;
  void OnDress(const EpicCmd::Piece& piece);
  void Put(int pos, int item_id);
  void OnChange();
  std::vector<Upgrade> GetEquipUp(int pos) const;
  Value GetGains(const ItemCfg& cfg) const;

  std::array<ItemPtr, MaxCount + 1> list_;  // by place
  Own<EquipLine> line_;
  Own<UpgradeLine> ups_, soul_;
};
