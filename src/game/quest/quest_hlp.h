// What the player does for a quest, and what the quest panel says of it. A quest is whatever GetShowQuest lists.
#pragma once
#include "game/quest/quest_cc.h"

namespace QuestHlp {

// The next step: to the NPC, to the monsters, or the window in which it is done. `chosen`: by the player, in the panel.
void DoQuest(const Value& quest, bool chosen = false);
bool IsClaimable(const Value& quest);  // a press fetches what it is worth, and the role goes on meanwhile
bool IsInItsWindow(const TaskInfo& quest);  // maybe on another page
bool IsOnItsPage(const TaskInfo& quest);
Node GetTab(const TaskInfo& quest);  // of the page where it is done, while that window is open
bool HasWay(const TaskInfo& quest);  // to where it goes on, should that be a place
bool HasDot(const TaskInfo& quest);  // the page where it is done: it can be
// Where the role is has a panel of its own, which stands beside the quests in the wilds.
bool HasScenePanel();
// What quest_ext says that happens in this state of it: windows close, the role is taken there...
// What was done before it began closes nothing.
void DoQuestExt(const TaskPtr& quest, bool was_open = false);

std::string FormatQuestTitle(const Value& quest);
std::string FormatQuestTarget(const Value& quest);

// The rows of quest_lv_way that `ways` names in its lvIndex, as far as they are open; nothing when it names none. `extra`:
// {cCount}, the merge that rows with checkCombineCount are for.
Value GetLvWay(const Value& ways, const Value& extra = {});

}  // namespace QuestHlp
