/*
 * Reads or writes the configuration of one item. Its flags are a set of names in memory but a
 * single number in the message, and Flags converts between the two. The place of a name in
 * ITEM_FLAG is its bit, so inserting or moving a name changes the meaning of the bits after it.
 */
#include "net/messages/system_65.h"

// Flags of items, from bit 0.
// clang-format off
constexpr const char* ITEM_FLAG[] = {
    "recordLog", "denyStorage", "autoBindOnTake", "autoStartTime", "denyDeal", "denySell", "denyDestroy",
    "destroyOnOffline", "destroyOnDie", "denyDropdown", "dieDropdown", "offlineDropdown", "hideDura",
    "denySplite", "asQuestItem", "monAlwaysDropdown", "hideQualityName", "useOnPractice", "inlayable",
    "denyTipsAutoLine", "showLootTips", "denyDropDua", "denyRepair", "canDig", "fullDel",
    "diamondAlwaysActive", "denyBuffOverlay", "skillRemoveItem", "denyHeroUse", "matchAllSuit",
    "notConsumeForCircleForge", "notShowAppear", "canMoveAttr", "notAddToBag", "broadcast", "notdura",
    "useOther", "autoSell", "denyReclaim", "getItemLog", "superAttr", "godEquip", "useCountLimit",
    "isCanOnekeyUse"
};
// clang-format on

static void Flags(MsgIo& io, std::set<std::string>& flags) {
  uint64_t bits = 0;
  // denyDeal, at place 4, adds 16. The cast comes before the shift because the 44 names need more
  // than 32 bits. A name that isn't in ITEM_FLAG is dropped silently.
  for (size_t i = 0; i < std::size(ITEM_FLAG); ++i) bits |= uint64_t(flags.count(ITEM_FLAG[i])) << i;
  LL word(bits);
  io(word);
  if (!io.IsReading()) return;
  // Removes flags of an earlier read, since the loop below only adds.
  flags.clear();
  for (size_t i = 0; i < std::size(ITEM_FLAG); ++i)
    if (word.wire >> i & 1) flags.insert(ITEM_FLAG[i]);
}

void ItemConfig::Io(MsgIo& io) {
  io(item_id, name, desc, color, type, icon, shape, dura, useDurDrop, dup, dealType, dealPrice, time, suitId,
     colGroup, cdTime, dropBroadcast, useType, sellBuyType, contri, flyType, openUi, effectId);
  io.List<UChar>(staitcAttrs);
  // Entries without a positive value are emptied but not removed, so the others keep their places:
  // values 5, 0, 7 leave attributes at 1 and 3. Places count from 1.
  if (io.IsReading())
    for (size_t i = 1; i <= staitcAttrs.Count(); ++i)
      if (staitcAttrs[i].value <= 0) staitcAttrs.Set(i, {});
  io.List<UChar>(conds);
  Flags(io, flags);
  io(batchStatus);
}
