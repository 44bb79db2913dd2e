// Which items may be melted, by the player's settings for each class of items and by the worn equipment. The lists are made anew on each
// call.
#pragma once
#include <map>
#include <set>

#include "feature.h"
#include "game/recycle/melting.h"

enum class RecycleSetType {
  None = 0,
  Equip = 1,
  WingVice = 2,
  DestinyVice = 3,
  Seal = 4,
  WingGod = 5,
  DestinyGod = 6,
  Magical = 7,
  BossCard = 8,
  BeautyCard = 9,
  OfficeChop = 10,
  Rune = 11,
  HolyTiger = 12,
  Samsara = 13,
  XinMo = 14,
  TianMo = 15,
  GodGrain = 16,
  Sworn = 17,
  FaBao = 18,
  Ancient = 19
};

class RecycleSetCC : public BaseProtocol {
  SINGLETON(RecycleSetCC)
  void Init() override;

  // --- the settings; a class has one for each profession, or a single one, which is that of 1 ---
  // False until the server has sent the settings, for at most some seconds after the login. Nothing is melted automatically before that, as
  // the defaults may include items that the player keeps.
  bool IsKnown() const { return is_known_; }
  static inline const Event<> KNOWN{"RecycleSetCC.KNOWN"};
  static Value GetOneCfg(RecycleSetType type) { return Cfg("BaseEquipMeltingConfig")["AllType"][type]; }
  // The row for today; nil: the class isn't offered yet.
  static Value GetSingleCfg(RecycleSetType type);
  struct JobSet {
    bool chosen = false;
    int num = 0;  // the highest stage that is melted
  };
  JobSet GetJobSet(RecycleSetType type, int job) const;
  static std::vector<int> GetChangeCfg(RecycleSetType type, int job);  // the choices
  static std::string GetLabelStr(RecycleSetType type, int num);
  void HandleToggle(RecycleSetType type, int job);
  void HandleChange(RecycleSetType type, int job, int num);
  void SendSetting();  // if something was changed

  int GetGodGrainSet(int index) const;
  void SetGodGrainSet(int index, int value);

  // --- the items ---
  bool CheckOneBagItem(const ItemPtr& item) const;
  std::vector<ItemPtr> GetRecyclableList() const;
  // Items that the player has unticked stay so, also for auto-recycling.
  bool GetIsSelect(const ItemPtr& item) const;
  void UpdateSelectList(const ItemPtr& item);
  std::vector<ItemPtr> GetSelectList() const;
  void ClearSelectList() { ticked_.clear(); }

 private:
  void RegisterAllProtocols() override;
  void Know();
  MeltSet& Edit(RecycleSetType type);
  void OnChange();

  std::map<RecycleSetType, MeltSet> set_data_;
  std::set<uint64_t> ticked_;  // by the player, while the page is open; series of items
  bool is_known_ = false, changed_ = false;
  int know_timer_ = 0;
};
