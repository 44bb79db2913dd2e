// The next step of a quest, and its texts in the quest panel. A quest here is any entry of GetShowQuest.
#pragma once
#include "game/quest/quest_cc.h"

namespace QuestHlp {

// Goes to the quest's NPC or monsters, or opens its window. `chosen`: tapped by the player.
void DoQuest(const Value& quest, bool chosen = false);
bool IsClaimable(const Value& quest);       // a tap claims its reward, and the role isn't stopped
bool IsInItsWindow(const TaskInfo& quest);  // that window is open, maybe on another page
bool IsOnItsPage(const TaskInfo& quest);
Node GetTab(const TaskInfo& quest);  // tab of the quest's page, if its window is open
bool HasWay(const TaskInfo& quest);  // to the place of its next step, if it has one
bool HasDot(const TaskInfo& quest);  // on the quest's page: it can be done there
// The scene has a panel of its own (SceneOptBaseView), which is shown beside the quest panel.
bool HasScenePanel();
void DoQuestExt(const TaskPtr& quest);  // applies the quest's row of quest_ext for its current state

std::string FormatQuestTitle(const Value& quest);
std::string FormatQuestTarget(const Value& quest);

// The open rows of quest_lv_way that `ways` lists in its lvIndex; nil if it has none. `extra`: {cCount}, the number of merges for which
// rows with checkCombineCount are shown.
Value GetLvWay(const Value& ways, const Value& extra = {});

}  // namespace QuestHlp
