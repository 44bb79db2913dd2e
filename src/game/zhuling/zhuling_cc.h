// Infusion: each of the ten usual slots has a level, which counts while a good enough piece is worn there. At some levels a slot
// brings a skill, too. Slots count from 0, as messages do.
#pragma once
#include "feature.h"
#include "game/zhuling/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/slot_line.h"

class ZhuLingCC : public BaseProtocol {
  SINGLETON(ZhuLingCC)
  static constexpr int StarCount = 12;  // levels of a stage
  void Init() override;

  void SendZhuLing(int slot) { SendProto(ZhuLingCmd::kRaise, slot, 0); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(ZhuLingCmd::kBrowse, otherList_.Ask(role_id, server_id));
  }

  int GetVo(int slot, bool other = false) const {
    return other ? otherList_[slot + 1] : line->GetLevel(slot);
  }
  static std::string FormatLv(int level, bool plus = true);
  static std::string GetLvColor(int level);
  static int GetStar(int level) { return GlobalFunc::GetStageStar(level, false, StarCount).star; }

  Own<SlotLine> line;

 private:
  void RegisterAllProtocols() override;
  Browsed<List<int>> otherList_;
};
