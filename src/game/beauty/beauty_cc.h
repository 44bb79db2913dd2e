// Beauties strengthen the battle pet and the role. Each is won once and then raised with coins, wears equipment in ten slots of her own,
// and learns arts. One EquipLine numbers the slots of all beauties: see PlaceOf.
#pragma once
#include "feature.h"
#include "game/beauty/commands.h"
#include "game/beauty/levels.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class BeautyCC : public BaseProtocol {
  SINGLETON(BeautyCC)
  struct Beauty {
    int lv = 0;                    // 0: not won yet
    std::map<int, ItemPtr> equip;  // by slot, from 0
    List<int> learn;               // level of each art
  };
  void Init() override;

  void SendUpgrade(int id) { SendProto(BeautyCmd::kRaise, id); }  // or wins her
  void SendDress(int id, const Series& item, int hand) { SendProto(BeautyCmd::kWear, id, item, hand); }
  void SendOff(int id, int slot) { SendProto(BeautyCmd::kTakeOff, id, slot); }
  void SendLearn(int id, int index) { SendProto(BeautyCmd::kLearn, id, index); }
  void SendUse(int id, bool use) {
    SendProto(PetCmd::kUse, PetCmd::Beauty, id, use ? PetCmd::Use : PetCmd::Rest);
  }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(BeautyCmd::kBrowse, otherList_.Ask(role_id, server_id));
  }
  void SendExchange(int group, int item_id) { SendProto(BeautyCmd::kExchange, group, item_id); }
  void SendSmelt(const std::vector<Series>& items) { SendProto(BeautyCmd::kSmelt, items); }
  void SendMix(int type, int recipe, const Series& piece) {
    SendProto(BeautyCmd::kMix, type, recipe, 1, piece);
  }

  // --- beauties ---
  const Beauty& GetBeautyVo(int id) const { return Find(list_, id); }
  const Beauty& GetOtherBeauty(int id) const { return Find(otherList_, id); }  // of the browsed player
  int GetUse() const { return useId_; }                                        // 0: none
  void SetUse(int id);
  bool GetOpen(int id, bool show_notice = false) const;  // she can be won
  bool GetCanUpgrade(int id) const;                      // also if she can be won
  bool GetCanEquip(int id) const;                        // something better is in the bag
  bool GetBeautyRemind(int id) const { return GetCanUpgrade(id) || GetCanEquip(id); }
  Value GetPetProps(int id) const;  // for the battle pet
  Value GetBaseProp() const;        // the sum of all
  static bool IsOfferDay() { return GetOpenServerDays() == Cfg("BeautyCfg")["openDay"].Int(); }

  // --- equipment ---
  static int PlaceOf(int id, int slot) { return id * BeautyLevels::kSlots + slot; }
  static int BeautyOf(int place) { return place / BeautyLevels::kSlots; }
  static int SlotOf(int place) { return place % BeautyLevels::kSlots; }

  // --- arts ---
  Upgrade GetLearning(int id, int index) const;
  int GetCanLearn(int id) const;  // first art that she can learn now; 0: none

  // --- making, smelting and exchanging equipment ---
  static Value GetMixCfg(int type) { return Cfg("HeroEquipCombin")[type]["combinLists"]; }
  static bool CanMix(const Value& recipe);
  bool GetPaperRemind(const ItemPtr& paper) const;  // it makes a better piece for the first beauty
  static std::vector<ItemPtr> GetSmeltList();
  static std::vector<ItemPtr> GetPieces(int kind, int stage);  // common ones in the bag

 private:
  void RegisterAllProtocols() override;
  using Beauties = std::map<int, Beauty>;
  static const Beauty& Find(const Beauties& beauties, int id);
  static Beauty ToBeauty(const BeautyCmd::Seen& seen);
  void OnInfo(const List<BeautyCmd::Beauty>& all);
  void OnOther(int64_t role_id, int, const List<BeautyCmd::Seen>& all);
  void OnMixed(bool worked, int item_id);
  void OnChange();
  EquipLine::Config DescribeLine(const Beauties& whose) const;
  std::vector<int> GetPlaces(const ItemCfg& cfg) const;
  std::optional<EquipLine::Lock> GetLock(int place) const;
  bool IsPairWorn(const ItemPtr& piece) const;
  Upgrade GetUpgrade(int id) const;
  bool CanBuy(int id) const;  // for diamonds
  std::vector<Upgrade> GetExchange(int group) const;

  Beauties list_;
  Browsed<Beauties> otherList_;
  int useId_ = 0;
  List<int> maxPaper_;  // highest row exchanged, by group
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> ups_, exchanges_;
};
