// Mount equipment: made from materials at its place, raised there, and taken apart again.
#pragma once
#include "feature.h"
#include "game/mount_equip/commands.h"
#include "game/mount_equip/types.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class MountEquipCC : public BaseProtocol {
  SINGLETON(MountEquipCC)
  void Init() override;
  void SendSplit(int slot) { SendProto(MountEquipCmd::kSplit, slot); }

  ItemPtr GetVo(int slot) const { return list_[slot]; }  // null: the place is empty
  int CountOf(int mount, int grade) const;               // pieces of at least that grade
  static std::string GetName(int slot) {
    return Language("MountEquip")["Name"][MountEquip::PlaceOf(slot)].Str();
  }
  UpgradeLine* GetUps() const { return ups_.get(); }

  int shown_mount = 1;  // on the page, and in the windows that it opens

 private:
  void RegisterAllProtocols() override;
  std::vector<Upgrade> GetNext(int slot) const;

  List<ItemPtr> list_;
  Own<EquipLine> line_;
  Own<UpgradeLine> ups_;
};
