// What other features ask of quests.
#pragma once
#include "core/port.h"

namespace Quest {
inline EventId EventUpdate{"QuestCC.EventUpdate"};  // what the quest panel lists has changed
inline EventId EventUpdateFinishCount{"QuestCC.EventUpdateFinishCount"};
inline EventId EventFlagChange{"QuestCC.EventFlagChange"};
inline EventId EventShowAward{"QuestCC.EventShowAward"};
inline Port<void()> GoonQuest{
    "QuestCtrl.GoonQuest"};  // a window has closed: the main quest may go on by itself
inline Port<void()> CheckAutoQuest{"QuestCtrl.CheckAutoQuest"};  // quests may go on by themselves again
// Whether the server has told about the award for following the public account.
inline Port<bool()> HasWeChatAwardFlag{"QuestCC.weChatAwardFlag"};
inline Port<int()> finishCount{"QuestCC.finishCount"};
inline Port<bool(int fuben_id)> IsQuestBossFuBen{"QuestCC.IsQuestBossFuBen"};
// The ways to get on that stand under an entry of other_way, or in a list, as far as they are open.
inline Port<Value(int way, const Value& list, const Value& extra)> GetLvWay{"QuestHlp.GetLvWay"};
inline Port<void(int64_t npc_obj_id, const std::string& function)> SendNpcTalkReq{"QuestCC.SendNpcTalkReq"};

inline Port<bool()> IsConnectSkillQuest{
    "QuestCC.IsConnectSkillQuest"};  // one asks for another order of the combo

// What the player has to do, the nearest first; each is a record for the calls below. Their texts have marks.
inline Port<Value()> GetShowQuest{"QuestCC.GetShowQuest"};
inline Port<Value()> GetFirstMainQuest{"QuestCC.GetFirstMainQuest"};  // nothing: there is none
// The dungeon that the quest leads into: {bossSay, showSkillGuide, showPetAd, showChargeAd}; nothing: into none.
inline Port<Value(const Value& quest)> GetBossFuBenCfg{"QuestCC.IsBossFuBenQuest"};
inline Port<Value()> GetCurQuestExt{
    "QuestCC.GetCurQuestExt"};  // what the main quest changes elsewhere, by name
inline Port<std::string(const Value& quest)> FormatQuestTitle{"QuestHlp.FormatQuestTitle"};
inline Port<std::string(const Value& quest)> FormatQuestTarget{"QuestHlp.FormatQuestTarget"};
inline Port<void(const Value& quest, bool chosen)> DoQuest{"QuestHlp.DoQuest"};  // chosen by the player
}  // namespace Quest
