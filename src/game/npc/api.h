// What windows of NPCs ask: what the NPC has said, and to be answered.
#pragma once
#include "core/port.h"
#include "game/npc/types.h"

namespace NpcTalk {
// The last dialog of a kind: {npc, {function, ...}, ...}, and what else it brought. Nothing: there was none.
inline Port<Value(NPC_DIALOG_TYPE kind)> GetDataByType{"NPCCC.GetDataByType"};
// Tells the NPC to do what it has offered; `choice`: which of several entries, from 1. Without a dialog nothing is sent.
inline Port<void(NPC_DIALOG_TYPE kind, int choice)> Answer{"NPCCC.Answer"};
}  // namespace NpcTalk
