// Dragon casting: each place in seven lines of equipment, which belong to other features, has a level. A level needs a piece of a certain
// grade there. Some lines have two groups of six places: 1 to 6 for normal pieces, 7 to 12 for those of gods.
#pragma once
#include "feature.h"
#include "game/zhu_long/commands.h"
#include "game/zhu_long/types.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class ZhuLongCC : public BaseProtocol {
  SINGLETON(ZhuLongCC)
  enum Type { Seal = 1, Wing, Dragon, Tiger, Bird, Turtle, Samsara };
  static constexpr int kTypes = DragonCasting::kParts, MaxCount = DragonCasting::kPlaces;
  static inline const Event<void(int type)> EventResult{"ZhuLongCC.EventResult"};
  void Init() override;

  void SendMix(int type, int place) { SendProto(ZhuLongCmd::kLevels.raise, type, place); }

  int GetLv(int type, int place, bool other = false) const;  // `other`: of the browsed player
  // {needLev = grade of the piece, item, props, consume}; nil above the top.
  static Value GetLvCfg(int type, int place, int level) {
    return DragonCasting::GetCfg(type)["allPos"][place]["allLev"][level];
  }

  // --- pieces ---
  struct Place {
    int type = 0, place = 0;
    int GetGroup() const { return (place - 1) / MaxCount + 1; }
  };
  static std::optional<Place> GetSlotByItem(const ItemCfg& cfg);  // none: it can't be cast
  static ItemPtr GetExample(const Place& at, int level = 1);
  static EquipLine* GetLine(int type);  // null: its feature isn't loaded
  static ItemPtr GetWorn(const Place& at, bool other = false);
  Suit GetSuit(int type, int group, bool other = false) const;

  static const char* GetKey(int type);  // of its page

 private:
  void RegisterAllProtocols() override;
  Upgrade GetUpgrade(const Place& at) const;
  void Mark(int type) const;
  void MarkSoon();
  void OnChange(int type);

  List<int> list_[kTypes + 1];
  bool is_marking_ = false;
  Own<UpgradeLine> ups_[kTypes + 1];
};
