// Gloves: one in each of six places, raised by others of the same name. Three make a suit, which counts by the lowest of them.
#pragma once
#include "feature.h"
#include "game/glove_equip/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class GloveEquipCC : public BaseProtocol {
  SINGLETON(GloveEquipCC)
  static constexpr int PosCount = GloveEquipCmd::kPlaces, OfSuit = GloveEquipCmd::kOfSuit;
  void Init() override;

  void SendRaise(int place);

  // The attributes of a place at that stage. The last ones are supreme, and shown apart.
  static Value GetEquipAttrCfg1(int place, int stage);
  static Value GetSupremeAttrCfg(int place, int stage);
  static std::string GetShowName(int place, int stage);

 private:
  void RegisterAllProtocols() override;
  Suit GetSuit(int group) const;
  Upgrade GetNext(int place) const;

  List<ItemPtr> list_;
  Own<EquipLine> line_;
  Own<UpgradeLine> ups_;
};
