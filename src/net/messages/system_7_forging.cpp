/*
 * Both messages send a map as a list of slots and levels through SlotLevels. With `first` 0, slot
 * 4 goes out as 5 and comes back as 4; with 1 it stays 4.
 */
#include "net/messages/system_7_forging.h"

// Levels by slot, counted from `first`. In the message slots count from 1.
static void SlotLevels(MsgIo& io, std::map<int, UShort>& levels, int first) {
  struct SlotLevel {
    UChar slot;
    UShort level;
    void Io(MsgIo& io) { io(slot, level); }
  };
  std::vector<SlotLevel> list;
  for (auto [slot, level] : levels) list.push_back({UChar(slot - first + 1), level});
  io.List<UChar>(list);
  if (!io.IsReading()) return;
  // Slots that the message doesn't list must not keep their old level.
  levels.clear();
  for (SlotLevel entry : list) levels[entry.slot - 1 + first] = entry.level;
}

void SCMsStrengthOneKeyInfo::Io(MsgIo& io) { SlotLevels(io, ms_strength_list, 1); }
void SCOneKeyAffinageInfo::Io(MsgIo& io) { SlotLevels(io, affinage_lv_list, 0); }
