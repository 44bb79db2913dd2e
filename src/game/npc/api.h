// Dialogs with NPCs, for the windows that show them.
#pragma once
#include "core/port.h"
#include "game/npc/types.h"

namespace NpcTalk {
// The last dialog of a kind: {npc, {function, ...}, ...}, at the end its extra values. nil: there was none.
inline Port<Value(NPC_DIALOG_TYPE kind)> GetDataByType{"NPCCC.GetDataByType"};
// Answers with the function that the NPC has offered; `choice`: which of several entries, from 1; 0: there is only one. Without a dialog
// nothing is sent.
inline Port<void(NPC_DIALOG_TYPE kind, int choice)> Answer{"NPCCC.Answer"};
}  // namespace NpcTalk
