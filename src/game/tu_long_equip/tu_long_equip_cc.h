// What dragon slayers wear: ten pieces among the slots of the equipment of gods, which make three suits, and four rare ones.
#pragma once
#include "feature.h"
#include "ui/equip/equip_line.h"

class TuLongEquipCC : public Feature {
  SINGLETON(TuLongEquipCC)
  enum Slot { kFirst = 22, kHat = 32, kShield, kHeart, kSoul };  // of the equipment of gods
  void Init() override;

  static bool CanShow(int slot);         // rare ones open with the mergers of the server
  static std::vector<Value> GetSuits();  // that the server has seen by now

  // The ring wraiths stand beside them, those of the player or of whom they look at.
  EquipLine* GetWraiths(bool others) const { return others ? seen_wraiths_ : wraiths_; }

  static int GetInnerModel(int kind, int stage) { return kind * 10 + stage; }
  static int GetItemMovie(int item_type, int stage) { return 100000 + GetInnerModel(item_type, stage); }

 private:
  using Worn = std::function<ItemPtr(int slot)>;
  static std::vector<int> GetSlotsFor(int item_type);
  static std::vector<Suit> MakeSuits(const Worn& worn);
  Own<EquipLine> line_, seen_, wraiths_, seen_wraiths_;
};
