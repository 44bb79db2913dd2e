// What may be melted: what the player has set for each class of items, and what is worn. Nothing of the bag is kept here, so
// whoever asks hears what holds now.
#pragma once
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
  // False for some seconds after the role has entered, until the server has told them: they may keep what the defaults
  // wouldn't, so nothing is melted unasked before.
  bool IsKnown() const { return is_known_; }
  static inline const Event<> KNOWN{"RecycleSetCC.KNOWN"};
  static Value GetOneCfg(RecycleSetType type) { return Cfg("BaseEquipMeltingConfig")["AllType"][type]; }
  static Value GetSingleCfg(
      RecycleSetType type);  // what holds in these days; nothing: the class isn't offered yet
  struct JobSet {
    bool chosen = false;
    int num = 0;  // the highest stage that is melted
  };
  JobSet GetJobSet(RecycleSetType type, int job) const;
  static std::vector<int> GetChangeCfg(RecycleSetType type, int job);  // to choose from
  static std::string GetLabelStr(RecycleSetType type, int num);
  void HandleToggle(RecycleSetType type, int job);
  void HandleChange(RecycleSetType type, int job, int num);
  void SendSetting();  // what was changed

  int GetGodGrainSet(int index) const;
  void SetGodGrainSet(int index, int value);

  // --- the items ---
  bool CheckOneBagItem(const ItemPtr& item) const;
  std::vector<ItemPtr> GetRecyclableList() const;
  // What the player has unticked stays so while the page is open, whatever changes.
  bool GetIsSelect(const ItemPtr& item) const;
  void UpdateSelectList(const ItemPtr& item);
  std::vector<ItemPtr> GetSelectList() const;
  void ClearSelectList() { changed_ticks_.clear(); }

 private:
  void RegisterAllProtocols() override;
  void Know();
  MeltSet& Edit(RecycleSetType type);
  void OnChange();

  std::map<RecycleSetType, MeltSet> set_data_;
  std::set<uint64_t> changed_ticks_;  // by series: the player wants it otherwise
  bool is_known_ = false, changed_ = false;
  int know_timer_ = 0;
};
