// Pairs of equipment, and their gains once both pieces are worn.
#include "ui/equip/suit_view.h"

#include "game/equip/equip_data.h"
#include "game/equip/types.h"

class RoleSuitView : public CommonSuitView {
  void InitSkin() override { config_tab = {{"role_ui_cfg", 7}}; }

  static constexpr int kOfBothHands = 3;  // a bracelet and a ring, so the role can wear two of these pairs

  struct Pair {
    EquipData::SuitPair of;
    bool is_whole;
    int GetLevel() const { return int(of.level["nLev"].Int()); }
  };

  // Each piece that is worn, with its partner if that is worn too; whole ones and higher levels first.
  static std::vector<Pair> GetPairs(int suit) {
    std::vector<int> items;
    for (const auto& [slot, item] : EquipData::Instance->GetEquipData())
      if (ItemData::GetItemConfig(item->item_id)->suitId == suit && slot < EquipData::EquipCount)
        items.push_back(item->item_id);
    std::vector<Pair> pairs;
    while (!items.empty()) {
      const auto of = EquipData::GetEquipSuitOther(suit, items[0]);
      items.erase(items.begin());
      const auto partner = std::find(items.begin(), items.end(), of.partner);
      const bool is_whole = partner != items.end();
      if (is_whole) items.erase(partner);
      if (of.partner) pairs.push_back({of, is_whole});
    }
    std::stable_sort(pairs.begin(), pairs.end(), [](const Pair& a, const Pair& b) {
      return std::pair(a.is_whole, a.GetLevel()) > std::pair(b.is_whole, b.GetLevel());
    });
    return pairs;
  }

  std::vector<SuitRow> GetList(const Value&) const override {
    std::vector<SuitRow> rows;
    for (int suit : kPairSuits) {
      std::vector<Pair> pairs = GetPairs(suit);
      const std::vector<Value> levels = EquipData::GetSuitLevels(suit);
      const size_t least = suit == kOfBothHands && !pairs.empty() ? 2 : 1;  // no two equal previews
      while (pairs.size() < least && !levels.empty()) pairs.push_back({{.level = levels[0]}, false});
      const Value slots = EquipData::GetEquipSuitCfg(suit)["suitSlot"];
      for (const Pair& pair : pairs) {
        SuitRow row{.stage = pair.GetLevel(),
                    .title = L("Role.EquipSuit2", {pair.GetLevel()}),
                    .attrs = pair.of.level["props"]};
        for (int place : {1, 2})
          row.members.push_back({Language("Role")["EquipNameRole3"][slots[place].Int() + 1].Str(),
                                 pair.is_whole || pair.of.place == place});
        rows.push_back(std::move(row));
      }
    }
    return rows;
  }
};
VIEW("RoleSuit", RoleSuitView);
