// Rings: two normal ones, items that are made better stage by stage, and six with levels, the flame ring and five special ones. Those with
// levels are numbered from 0 (the flame ring), so the special ones are 1 to 5, as in messages.
#pragma once
#include "feature.h"
#include "game/ring/commands.h"
#include "game/ring/ring_scene_obj.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class RingCC : public BaseProtocol {
  SINGLETON(RingCC)
  enum Slot { PalsyPos = 1, RevivePos, MaxPos = RevivePos };
  enum SpecialSlot { Flame, CutPos, DefendPos, AvoidPos, PowerPos, DominatePos, kLevelled };
  static constexpr int kRings = int(MaxPos) + int(kLevelled);  // in the order of their pages
  static inline const Event<> EventSpecial{"RingCC.EventSpecial"};
  void Init() override;

  void SendDress(int slot, const Series& item) { SendProto(RingCmd::kWear, slot, 1, item); }
  void SendCompoundReq(int slot, int step, bool buys) { SendProto(RingCmd::kMix, slot, step, buys); }
  void SendUpFlame() { SendProto(RingCmd::kRaiseFlame); }
  void SendUpgradeSpecial(int slot) { SendProto(RingCmd::kRaise, slot); }

  // --- the role's rings ---
  ItemPtr GetSlotEquip(int slot) const { return worn_[size_t(slot)]; }  // null: empty
  int GetSpecialLv(int ring) const;
  ItemPtr GetSpecialEquip(int ring) const { return worn_[size_t(MaxPos + 1 + ring)]; }  // null at level 0
  std::vector<ItemPtr> GetChatShowEquip() const;
  int GetMaxLevel() const;                     // the highest stage of all
  int GetRingStage(int kind, int slot) const;  // see ring/api.h
  int GetSpecialStage(int item_type) const;
  struct State {
    bool active;
    int item_id;  // while the role has none, that of the table RingOffsetCfg
    int level;    // 0: a normal ring
  };
  State GetState(int place, bool other = false) const;  // of all rings, from 1

  // --- tables ---
  static Value GetCompoundCfg(int slot) { return Cfg("RingEquipCmb")[slot]; }
  static std::string GetName(int place);  // of all rings, from 1
  static int GetItemSlot(int item_type) { return item_type == ItemKinds::itPalsyRing ? PalsyPos : RevivePos; }
  static int GetSpecialSlot(int item_type);  // -1: no ring with levels
  static int GetStage(int level) { return GlobalFunc::GetStageStar(level, true).stage; }
  static int GetSpecialItem(int ring, int stage);
  static std::string GetSpecialSkill(int ring, int stage);
  static ResPath::Anim GetRingAnim(int ring, int stage);
  enum SuitType { NormalSuit = 1, CutDefend, AvoidPower };
  Suit GetSuit(int type, bool other = false) const;  // `other`: of the browsed player
  bool GetBuyState(int ring) const;                  // whether the merged server sells it now

  void PlayAtk(SceneObj* sender, SceneObj* target);  // with the flame ring

 private:
  void RegisterAllProtocols() override;
  Upgrade GetCompound(int slot) const;
  Upgrade GetUpgrade(int ring) const;
  static ItemPtr MakeSpecial(int ring, int level);
  void TakeRing(int slot, const RingCmd::Ring& told);
  void OnBrowse();
  void OnRings();
  void OnLevels(int ring);

  using Places = std::array<ItemPtr, kRings + 1>;
  Places worn_, others_;  // of the role, and of the browsed player
  List<int> specials_;
  Own<EquipLine> rings_, seen_;
  Own<UpgradeLine> ups_[kRings + 1];
  std::vector<Own<RingSceneObj>> atk_pool_;
};
