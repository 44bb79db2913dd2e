// Reincarnation: a level that rises with experience, for which the role gives up levels of its own, and six pieces of equipment, which need
// that level and gain stars. The enchantments of their slots are in qianghua_cc.h.
#pragma once
#include "feature.h"
#include "game/samsara/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class SamsaraCC : public BaseProtocol {
  SINGLETON(SamsaraCC)
  static constexpr int EquipCount = SamsaraCmd::kSlots;
  void Init() override;

  void SendExchange() { SendProto(SamsaraCmd::kExchange); }  // a level of the role for experience
  void SendBuy(int count) { SendProto(SamsaraCmd::kBuy, count); }
  void BrowsePlayer(int64_t role_id, int server_id);

  // --- the level ---
  int GetLv() const { return lv_; }
  int GetStage() const { return GlobalFunc::GetStageStar(lv_, true).stage; }  // 0 before the first level
  static Value GetLvCfg(int level) { return Cfg("ReinUpLvCfg")[level]; }      // nil above the top
  bool IsMax() const { return !GetLvCfg(lv_ + 1); }
  int64_t GetExp() const { return exp_; }

  // --- levels of the role for experience ---
  static Value GetExchangeCfg();        // the row for the role's level; nil: too low
  std::string GetExchangeLack() const;  // why the role can't exchange; "": it can
  int GetTimes() const { return times_; }
  int GetBought() const { return bought_; }
  // An exchange was made.
  static inline const Event<> EventExchange{"SamsaraCC.EventExchange"};

  // --- the pieces ---
  ItemPtr GetVo(int slot) const { return equip_[slot]; }
  int GetReachCount(int stage) const;                           // of that stage or a higher one
  static Value GetEquipUpLvCfg(int slot, int stage, int star);  // {consume, award, attr}
  static ItemPtr GetFirst(int slot);                            // the lowest piece, shown in an empty slot
  static std::string GetSlotName(int slot) { return Language("Samsara")["EquipName"][slot].Str(); }

  struct Other {
    int lv = 0;
    List<ItemPtr> equip;
  };
  const Other& GetOther() const { return other_; }  // of the browsed player

 private:
  void RegisterAllProtocols() override;
  static ItemPtr MakePiece(int64_t item_id, bool bound, int stars);
  Upgrade GetNextLevel() const;
  std::vector<Upgrade> GetNextStar(int slot) const;
  static Suit GetSuit(std::function<ItemPtr(int slot)> worn);
  void OnLevel(int level, int64_t now);
  void OnTimes(int now);
  void OnEquipChange();

  int lv_ = 0, times_ = 0, bought_ = 0;
  int64_t exp_ = 0;
  List<ItemPtr> equip_;
  Browsed<Other> other_;
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> levels_, stars_;
};
