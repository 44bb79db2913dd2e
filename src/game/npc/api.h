// What windows of NPCs ask: what the NPC has said, and to be answered.
#pragma once
#include "core/port.h"

// As the server numbers them; each has a window of its own.
enum class NPC_DIALOG_TYPE {
  COMMON = 1,
  BOSS_SECRET,
  ESCORT_END,
  SHEN_WEI,
  SHEN_WEI_NEXT,
  WU_LIN,
  DUO_BAO,
  HANG_HUI,
  BA_ZHEN,
  BA_ZHEN_NEXT,
  XIAN_ZONG,
  DOCTOR,
  ENTRANCE,
  WORLD_BOSS,
  DUNGEON,
  INNER,
  INNER_EXCHANGE,
  INNER_SHIELD,
  EXP_QUEST,
  WORSHIP,
  GUILD_FLAG,
  MINING,
  Prison,
  SHENG_YU,
  FU_LI_BOSS,
  WANG_ZHE,
  INVITATION,
  TERRITORY_BOSS,
  LUN_HUI,
  MYSD_1,
  MYSD_2,
  WU_DAO,
  LUN_HUI_TOWER,
  WO_LONG,
  XM_TOWER,
  ESCORT_CAMP_START,
  ESCORT_CAMP_END,
  ZZ_QL,
  ZZ_BH,
  ZZ_ZQ,
  ZZ_TU,
  ZZ_ENTER,
  STORAGE,
  RECYCLE,
  WILD_BOSS
};

namespace NpcTalk {
// The last dialog of a kind: {npc, {function, ...}, ...}, and what else it brought. Nothing: there was none.
inline Port<Value(NPC_DIALOG_TYPE kind)> GetDataByType{"NPCCC.GetDataByType"};
// Tells the NPC to do what it has offered; `choice`: which of several entries, from 1. Without a dialog nothing is sent.
inline Port<void(NPC_DIALOG_TYPE kind, int choice)> Answer{"NPCCC.Answer"};
}  // namespace NpcTalk
