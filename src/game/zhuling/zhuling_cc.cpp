/*
 * Holds the player's infusion levels in `line` and those of a browsed player apart from them, both
 * filled by messages, and turns levels into text and colours. A raise goes out through the `send`
 * of the line, and the new level is set when the server's answer arrives.
 */
#include "game/zhuling/zhuling_cc.h"

#include "game/browse/api.h"
#include "game/popup/api.h"
#include "game/zhuling/types.h"

void ZhuLingCC::RegisterAllProtocols() {
  RegisterProtocol(ZhuLingCmd::kRaised, [this](int slot, int level) {
    line->Set(slot, level);
    line->OnChange();
    PlayEffectOnceNew(175);
  });
  RegisterProtocol(ZhuLingCmd::kAll, line, [this](const List<int>& levels) {
    // The message has no slot numbers: the order of the levels is that of the slots, from 0.
    int slot = 0;
    for (int level : levels) line->Set(slot++, level);
  });
  RegisterProtocol(ZhuLingCmd::kBrowsed,
                   [this](int64_t role_id, const List<int>& levels) { otherList_.Answer(role_id, levels); });
  RegisterProtocol(ZhuLingCmd::kOpened, [](bool has_opened) {
    if (has_opened) PopupApi::DelayShowSpecial("ZhuLing");
  });
}

void ZhuLingCC::Init() {
  BaseProtocol::Init();
  line = New<SlotLine>(SlotLine::Config{.table = "EquipZhuLingCfg",
                                        .send = [this](int slot, int) { SendZhuLing(slot); },
                                        .refine =
                                            [](Upgrade& up) {
                                              up.name = Language("Role")["EquipNameRole2"][up.slot].Str();
                                              // An empty slot shows only its name. `up.level` is
                                              // the next level, so the current one is one less.
                                              if (up.from) up.name += "  " + FormatLv(up.level - 1);
                                            },
                                        .page = "Equipment#ZhuLing",
                                        .remind = "ZhuLing",
                                        .way = Value::List({128, 35})});
  Bind(BrowseApi::EventBrowse, ON(BrowsePlayer));
}

// --- levels ---

std::string ZhuLingCC::FormatLv(int level, bool plus) {
  const auto [stage, star] = GlobalFunc::GetStageStar(level, false, StarCount);
  // Level 13 is star 1 of the second stage and reads "+1灵", but a stage without a tail shows the
  // whole level, as 61 does.
  const Value tail = Cfg("EquipZhuLingCfg")["StarTail"][stage - 1];
  return (plus ? "+" : "") + (tail ? std::to_string(star) + tail.Str() : std::to_string(level));
}

std::string ZhuLingCC::GetLvColor(int level) {
  constexpr int kMost = 6;
  // Stages above the sixth keep its colour.
  return C3b2Str(ITEM_COLOR[std::min(GlobalFunc::GetStageStar(level, false, StarCount).stage, kMost)]);
}
