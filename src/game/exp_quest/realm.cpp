// Experience quests at the local server: to kill a number of monsters of one kind.
#include "core/require.h"
#include "game/exp_quest/commands.h"
#include "game/exp_quest/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/talk.h"

namespace {

constexpr int kNpc = 743;

// The state of one player: `id` is the row of questList, counted from 1, with 0 for none, and
// `done` counts the quests handed in today.
struct ExpQuest {
  double day = 0;
  int done = 0, id = 0, progress = 0;
};

Value QuestsCfg() { return Cfg("ExpQuestCfg"); }
Value GetQuest(const ExpQuest& quest) { return QuestsCfg()["questList"][quest.id]; }

void Tell(Player& player) {
  const ExpQuest& quest = player.Get<ExpQuest>();
  player.Send(ExpQuestCmd::kState, quest.done, quest.id, quest.progress);
}

void BeginDay(Player& player) {
  ExpQuest& quest = player.Get<ExpQuest>();
  // Only the count starts again. A quest that was accepted yesterday stays, with its progress.
  if (player.Get<ServerCalendar>().IsNewDay(quest.day)) quest.done = 0;
  Tell(player);
}

// Any step other than Accept is treated as handing in. The state is sent even if nothing changed,
// so a refused request still brings the client up to date.
void AcceptOrFinish(Player& player, int step) {
  const bool accepts = step == ExpQuestCmd::Accept;
  ExpQuest& quest = player.Get<ExpQuest>();
  if (accepts && !quest.id && quest.done < QuestsCfg()["maxTimes"].Int() &&
      player.attrs[OBJ_ATTR::CREATURE_LEVEL] >= QuestsCfg()["openLev"].Num()) {
    // The quests take turns: with 3 rows and 4 done, 4 % 3 + 1 gives row 2. The lower bound of 1
    // avoids a modulo by zero for an empty list.
    quest.id = quest.done % std::max(int(QuestsCfg()["questList"].Count()), 1) + 1;
    quest.progress = 0;
  } else if (!accepts && quest.id && quest.progress >= GetQuest(quest)["needNum"].Int()) {
    Give(player, GetExpQuestAwards(int(player.attrs[OBJ_ATTR::CREATURE_LEVEL])));
    // Clearing the quest makes a repeated request find none, so the award is given once.
    quest.id = quest.progress = 0;
    ++quest.done;
    WorldEvents::TellDid(player, "exp_quest");
  }
  Tell(player);
}

void FinishAtOnce(Player& player) {
  ExpQuest& quest = player.Get<ExpQuest>();
  const int goal = int(GetQuest(quest)["needNum"].Int());
  // This comes before the payment, so a quest that is already complete costs nothing. With none
  // accepted, goal and progress are both 0 and it returns as well.
  if (quest.progress >= goal) return;
  if (!player.Spend(QuestsCfg()["needZs"].Int())) return Notice(player, "钻石不足");
  // The quest is only completed here; the award still has to be fetched by handing in.
  quest.progress = goal;
  Tell(player);
}

void Go(Player& player, int quest) {
  const Value at = QuestsCfg()["questList"][quest]["at"];
  const Spot spot{int(at["scene"].Int()), {int(at["x"].Int()), int(at["y"].Int())}};
  // A quest without a place moves nobody: the client then waits for the server to do it by other
  // means.
  if (at && IsAlive(player)) Transfer(player, {spot.scene_id, FindFree(spot)});
}

const Answers answers = Answers()
                            .Day(&BeginDay)
                            .On(ExpQuestCmd::kAcceptOrFinish, &AcceptOrFinish)
                            .On(ExpQuestCmd::kFinishAtOnce, &FinishAtOnce)
                            .On(ExpQuestCmd::kGo, &Go);

const WorldEvents news =
    WorldEvents()
        .Killed([](Player& player, Kill& kill) {
          ExpQuest& quest = player.Get<ExpQuest>();
          const Value row = GetQuest(quest);
          // Other monsters don't count, and progress stops at the goal, so it doesn't exceed
          // needNum.
          if (!row || row["monster"].Int() != kill.monster_id || quest.progress >= row["needNum"].Int())
            return;
          ++quest.progress;
          Tell(player);
        })
        .Talked([](Player& player, const Creature& npc, const std::string&) {
          // Other NPCs are declined with false; true reports that the talk was answered here.
          if (npc.kind != kNpc) return false;
          Say(player, npc, NPC_DIALOG_TYPE::EXP_QUEST);
          return true;
        });

}  // namespace
