// Dragon-slaying equipment, in slots of the equipment of gods: ten pieces, which make three suits, and four rare ones.
#pragma once
#include "feature.h"
#include "ui/equip/equip_line.h"

class TuLongEquipCC : public Feature {
  SINGLETON(TuLongEquipCC)
  enum Slot { kFirst = 22, kHat = 32, kShield, kHeart, kSoul };  // of the equipment of gods
  void Init() override;

  static constexpr size_t kSuits = 3;  // of the ten pieces; those of rare pieces follow
  static bool CanShow(int slot);       // merges of the server open the slots of rare pieces

  // The ring wraiths, which are shown beside the pieces. `others`: of the browsed player.
  EquipLine* GetWraiths(bool others) const { return others ? seen_wraiths_ : wraiths_; }

  static int GetInnerModel(int kind, int stage) { return kind * 10 + stage; }
  static int GetItemMovie(int item_type, int stage) { return 100000 + GetInnerModel(item_type, stage); }

 private:
  using Worn = std::function<ItemPtr(int slot)>;
  static std::vector<Suit> MakeSuits(const Worn& worn);
  static Suit MakeRareSuit(const Worn& worn, int first, Name table, const std::string& texts, double percent);
  static std::string GetSlotName(int slot);
  static std::string GetTitle(const std::string& suit, int stage);
  Own<EquipLine> line_, seen_, wraiths_, seen_wraiths_;
};
