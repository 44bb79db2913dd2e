// Quests of the local server: a main line and side quests from RealmQuests, and daily tasks. Their progress follows what the player does
// (WorldEvents::Did).
#include <set>

#include "core/common_const.h"
#include "core/language.h"
#include "core/require.h"
#include "game/quest/api.h"
#include "game/quest/commands.h"
#include "net/messages/system_0.h"
#include "net/messages/system_0_combat.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/people.h"
#include "realm/refusal.h"
#include "realm/skills.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int64_t kMayor = int64_t(EntityType::Npc) << 32 | 3;
constexpr const char* kOwed = "daily tasks";

// A quest moves from open to done and is never in both: Begin refuses one that is in either, and
// Finish takes it out of the first before it enters the second.
struct Quests {
  std::map<int, int> open;  // progress by quest id
  std::set<int> done;
  std::map<std::string, int> totals;  // last known totals by deed
  std::map<int, int> daily;           // progress by task id, without claimed tasks
  double day = 0;
};

Value Row(int id) { return Cfg("RealmQuests")[id]; }
int GetGoal(int id) { return int(Row(id)["target"]["count"].Int()); }
// Ask only about open quests: operator[] would add a missing id to the map, and so open the quest.
bool IsDone(Player& player, int id) { return player.Get<Quests>().open[id] >= GetGoal(id); }

// The reward is for the role's profession and sex.
bool FitsRole(Player& player, const Value& award) {
  // A reward without job or sex suits everyone. Of ACTOR_PROF the last digit counts, so 12 matches
  // job 2.
  return (!award["job"] || award["job"].Int() == int(player.attrs[ACTOR_PROF]) % 10) &&
         (!award["sex"] || award["sex"].Int() == int(player.attrs[ACTOR_SEX]));
}

// The experience for `levels` levels, from the role's level on, or from the level that most have at this quest if that is lower.
int64_t GetExp(Player& player, int id) {
  constexpr double kWithKills = 1.25;
  // `usual` becomes 1 plus the levels of the quests before this one. If they give 19, the limit is
  // int(20 * 1.25) = 25: a role of level 30 is then paid as at 25, one of level 22 as at 22. For a
  // quest outside the line the sum runs over the whole line.
  double usual = 1, exp = 0;
  std::set<int> before;  // the line may lead back by mistake
  for (int at = 1; at && at != id && before.insert(at).second; at = int(Row(at)["next"].Int()))
    usual += Row(at)["levels"].Num();
  const int level = std::min(int(player.attrs[CREATURE_LEVEL]), int(usual * kWithKills));
  for (int i = 0; i < Row(id)["levels"].Int(); ++i) exp += GetMaxExp(level + i);
  // The count goes out as an int, which ends at about 2.147e9.
  return int64_t(std::min(exp, 2e9));
}

TaskInfo Describe(Player& player, int id) {
  const Value row = Row(id), target = row["target"], npc = Cfg("StdNpc")[row["npc"]];
  TaskInfo task;
  task.task_id = id;
  task.task_type = row["type"].Int(int(QuestType::Main));
  task.title = L(row["type"] ? "Task.SubTitle" : "Task.MainTitle", {row["title"]});
  if (npc) {
    TaskInfo::Npc& who = task.npc.emplace();
    who.id = row["npc"].Int();
    who.name = npc["name"].Str();
    who.scene_id = npc["scene"].Int();
    who.x = npc["x"].Int();
    who.y = npc["y"].Int();
  }
  // A quest without a target has a goal of 0, and so is finished as soon as it is open.
  if (target) {
    TaskInfo::Target part;
    part.target_type = target["kind"].Int();
    part.id = target["id"].Int();
    part.cur_value = player.Get<Quests>().open[id];
    part.target_value = GetGoal(id);
    part.scene_id = target["scene"].Int();
    part.x = target["x"].Int();
    part.y = target["y"].Int();
    part.name = target["name"].Str();
    task.targets = {part};
  }
  auto add = [&](int type, int item_id, int64_t count) {
    TaskInfo::Reward reward;
    reward.type = type;
    reward.id = item_id;
    reward.count = int(count);
    task.reward_list.push_back(reward);
  };
  if (row["levels"]) add(tagAwardType::qatExp, 0, GetExp(player, id));
  for (const Value& award : row["awards"])
    if (FitsRole(player, award)) add(int(award["type"].Int()), int(award["id"].Int()), award["count"].Int(1));
  task.reward_count = int(task.reward_list.size());
  return task;
}

// --- NPCs ---

// The finished quest to hand in to this NPC; 0: none.
int FindQuestOf(Player& player, int npc) {
  // The map is sorted, so of several finished quests the lowest id comes first.
  for (const auto& [id, value] : player.Get<Quests>().open)
    if (Row(id)["npc"].Int() == npc && IsDone(player, id)) return id;
  return 0;
}

// Sent for each NPC in the scene, also with 0, which takes away the mark of a quest that has been
// handed in.
void TellMarks(Player& player) {
  for (const Creature& who : player.Get<World>().creatures) {
    if (who.type != EntityType::Npc) continue;
    SCNpcTaskState state;
    state.obj_id = who.id;
    state.task_state = FindQuestOf(player, who.kind) ? GameEnum::TASK_STATUS_COMMIT : 0;
    player.Send(state);
  }
}

void Say(Player& player, const Creature& npc, int id) {
  SCNpcTalkAck talk;
  talk.is_open = id != 0;
  talk.obj_id = npc.id;
  if (id) {
    // For quest 12 the button carries `quest,12`, which comes back to Talk as its function.
    const std::string number = std::to_string(id);
    talk.talk_str = Row(id)["talk"].Str() + "<@QuestAwardDesc," + number + "><#BN" + L("Task.Tip11") +
                    "/@quest," + number + ">";
  }
  player.Send(talk);
}

// --- progress ---

int GetBegun(Player& player, int id) {
  // A quest for a total starts with what is already reached: at level 50 a goal of 85 begins with
  // 50, and at level 90 with 85. Others start with 0.
  const Value target = Row(id)["target"];
  return target["total"] ? std::min(player.Get<Quests>().totals[target["deed"].Str()], GetGoal(id)) : 0;
}

void Begin(Player& player, int id) {
  Quests& quests = player.Get<Quests>();
  // Quests that are unknown, open or done are passed over silently, so BeginNext may offer the
  // same rows each time.
  if (!Row(id) || quests.done.contains(id) || quests.open.contains(id)) return;
  quests.open[id] = GetBegun(player, id);
  player.Send(QuestCmd::kBegun, Describe(player, id));
}

// The next quest of the line, and those that open after so many finished quests.
void BeginNext(Player& player, int id) {
  if (const Value next = Row(id)["next"]) Begin(player, int(next.Int()));
  for (const auto& [other, row] : Cfg("RealmQuests").Pairs())
    if (row["opens"] && row["opens"].Int() <= int(player.Get<Quests>().done.size()))
      Begin(player, int(other.Int()));
}

void TellFinishCount(Player& player) {
  player.Send(QuestCmd::kFinishedCount, player.Get<Quests>().done.size());
}

Value FindDungeon(int quest) {
  for (const Value& row : Cfg("QuestFubenCfg"))
    if (row["nQuestId"].Int() == quest) return row;
  return {};
}

// `number`: row of QuestFubenCfg.
void EnterDungeonOf(Player& player, int number) {
  const Value row = Cfg("QuestFubenCfg")[number];
  const int quest = int(row["nQuestId"].Int());
  if (!player.Get<Quests>().open.contains(quest) || IsDone(player, quest)) return;
  if (EnterDungeon(player, {.id = int(row["nFbId"].Int())})) {
    // Read after EnterDungeon, when it holds the place in the dungeon; the boss is put about six
    // tiles from there.
    const Spot& here = player.Get<Spot>();
    player.Get<World>().Add(
        player, MakeBoss(int(row["boss"].Int()), FindFree({here.scene_id, {here.at.x, here.at.y + 6}})));
  }
}

bool Finish(Player& player, int id) {
  Quests& quests = player.Get<Quests>();
  if (!quests.open.contains(id) || !IsDone(player, id)) return false;
  // Must come before the erase, as Describe reads the progress and would put the quest back into
  // `open`.
  const TaskInfo task = Describe(player, id);
  Value awards = Value::NewTable();
  for (const auto& reward : task.reward_list)
    awards.Push(Value{{"type", int(reward.type)}, {"id", int(reward.id)}, {"count", int(reward.count)}});
  // Nothing has changed yet, so with a full bag the quest stays open and can be handed in again.
  if (!HasRoom(player, awards)) return false;
  quests.open.erase(id);
  quests.done.insert(id);
  player.Send(QuestCmd::kFinished, id);
  Give(player, awards);
  TellFinishCount(player);
  WorldEvents::TellDid(player, "quests", 0, int(quests.done.size()));
  if (const Value dungeon = FindDungeon(id); dungeon && dungeon["nFbId"].Int() == player.Get<Spot>().fuben_id)
    LeaveDungeon(player);
  // The quest must be in `done` by now, because `opens` is compared with the size of that set.
  BeginNext(player, id);
  TellMarks(player);
  return true;
}

bool Talk(Player& player, const Creature& npc, const std::string& function) {
  // `quest,12` hands in quest 12. Any other function opens the dialog of a finished quest, if this
  // NPC has one; false says that it has none.
  if (function.starts_with("quest,")) {
    Finish(player, int(Value(function.substr(6)).Int()));
    const bool can_go_on = !player.Get<Refusal>().lacks_room;         // else the player needs his bag
    Say(player, npc, can_go_on ? FindQuestOf(player, npc.kind) : 0);  // his next quest, or closes the dialog
    return true;
  }
  const int id = FindQuestOf(player, npc.kind);
  if (id) Say(player, npc, id);
  return id != 0;
}

// --- daily tasks ---

void TellDaily(Player& player, int what, const std::map<int, int>& tasks) {
  Lot<DailyTaskCmd::Task> news;
  for (const auto& [id, value] : tasks) news.Push({UChar(id), UInt(value)});
  player.Send(DailyTaskCmd::kTasks, what, news);
}

void BeginDay(Player& player) {
  Quests& quests = player.Get<Quests>();
  if (!player.Get<ServerCalendar>().IsNewDay(quests.day)) return;
  for (const Value& task : Cfg("EveryDayTaskConfig")) {
    // Finished tasks are owed before their count is set to 0. Claimed ones are missing from the
    // map and so aren't paid twice; they come back here with 0.
    const auto old = quests.daily.find(int(task["id"].Int()));
    if (old != quests.daily.end() && old->second >= task["count"].Int())
      for (const Value& award : task["awards"]) Owe(player, kOwed, award);
    quests.daily[int(task["id"].Int())] = 0;
  }
  // Asked even if nothing was added today, since a full bag may have left a debt from an earlier
  // day.
  if (Owes(player, kOwed))
    Notice(player, PayOwed(player, kOwed) ? "昨日已完成的每日任务，奖励已放入背包"
                                          : "背包空间不足，昨日每日任务的奖励将在下次登录时补发");
  TellDaily(player, DailyTaskCmd::All, quests.daily);
}

void ClaimDaily(Player& player, int id) {
  auto& daily = player.Get<Quests>().daily;
  for (const Value& task : Cfg("EveryDayTaskConfig")) {
    // `contains` is asked first, as operator[] would bring a claimed task back.
    if (task["id"].Int() != id || !daily.contains(id) || daily[id] < task["count"].Int() ||
        !HasRoom(player, task["awards"]))
      continue;
    Give(player, task["awards"]);
    TellItems(player, task["awards"]);
    TellDaily(player, DailyTaskCmd::Remove, {{id, 0}});
    daily.erase(id);
    return;
  }
}

// --- counting what the player does ---

void Count(Player& player, const std::string& deed, int of, int total) {
  // `total` is the new state, such as a level, and replaces the progress of a quest for a total;
  // otherwise each call adds 1. With a goal of 3 and progress 2 the next deed gives 3, and further
  // ones change nothing and send nothing.
  Quests& quests = player.Get<Quests>();
  // Kept even if no quest needs it yet; GetBegun reads it when one begins.
  if (total) quests.totals[deed] = total;
  for (auto& [id, value] : quests.open) {
    const Value target = Row(id)["target"];
    if (target["deed"].Str() != deed || (target["of"] && target["of"].Int() != of)) continue;
    const int now = std::min(target["total"] ? total : value + 1, GetGoal(id));
    if (std::exchange(value, now) == now) continue;
    player.Send(QuestCmd::kProgress, id, 0, now);
  }
  for (const Value& task : Cfg("EveryDayTaskConfig")) {
    const int id = int(task["id"].Int());
    if (task["deed"].Str() != deed || !quests.daily.contains(id) || quests.daily[id] >= task["count"].Int())
      continue;
    TellDaily(player, DailyTaskCmd::Change, {{id, ++quests.daily[id]}});
  }
  TellMarks(player);
}

void Enter(Player& player) {
  constexpr int kFirst = 1;
  Quests& quests = player.Get<Quests>();
  // First, so that the list below already has the progress of quests for a level, and GetBegun
  // knows the level.
  WorldEvents::TellDid(player, "level", 0, int(player.attrs[CREATURE_LEVEL]));
  // A new role. Begin isn't used, as the whole list is sent next.
  if (quests.done.empty() && quests.open.empty()) quests.open[kFirst] = 0;
  Lot<TaskInfo, UShort> list;
  for (const auto& [id, value] : quests.open) list.Push(Describe(player, id));
  player.Send(QuestCmd::kAll, list);
  TellFinishCount(player);
  TellDaily(player, DailyTaskCmd::All, quests.daily);
  BeginDay(player);
}

// Teleports to the quest's next step; beside an NPC, as the role would hide his face from the front.
void Fly(Player& player, int id) {
  constexpr Tile kBeside[] = {{2, -1}, {-2, -1}, {0, -2}};
  if (!player.Get<Quests>().open.contains(id)) return;
  const bool talks = IsDone(player, id);
  const Value row = Row(id), at = talks ? Cfg("StdNpc")[row["npc"]] : row["target"];
  if (!at["scene"] || player.attrs[CREATURE_HP_L] <= 0) return;
  const Spot there{int(at["scene"].Int()), {int(at["x"].Int()), int(at["y"].Int())}};
  Spot spot = there;
  // Tries the steps in turn until one is free: for an NPC at (100, 84) these are (102, 83), (98,
  // 83) and (100, 82). If none is, FindFree starts from the last. For a target it starts from the
  // target's own tile.
  for (const Tile& step : kBeside)
    if (talks && (spot.at == there.at || !IsFree(spot))) spot.at = {there.at.x + step.x, there.at.y + step.y};
  Transfer(player, {spot.scene_id, FindFree(spot)});
}

// BeginDay runs on each update as well as in Enter, so a midnight during play is noticed. Main and
// side quests have two commands but the same Finish.
const Answers answers =
    Answers()
        .Enter(&Enter)
        .On(QuestCmd::kFinish, [](Player& player, int id) { Finish(player, id); })
        .On(QuestCmd::kFinishSide, [](Player& player, int id) { Finish(player, id); })
        .On(QuestCmd::kEnterBossDungeon, &EnterDungeonOf)
        .On(QuestCmd::kLearnSkill,
            [](Player& player) {
              if (int(player.Get<Quests>().done.size()) >= Cfg("ExpQuestCfg")["needFinishCount"].Int())
                player.Get<Skills>().knows_combo = true;
            })
        .Update([](Player& player, double) { BeginDay(player); })
        .Sample("NpcDialog", "talk",
                {{"obj_id", kMayor},
                 {"talk_str",
                  "山谷里的妖物闹得厉害，这把兵器你先拿着防身。<@QuestAwardDesc,1><#BN完成任务/@quest,1>"}})
        .Sample("PlotDialog", "show", {{"id", 1}})
        .Sample("QuestWay", "param", Value::List({9}));
const Answers others = Answers().On(DailyTaskCmd::kClaim, &ClaimDaily).On(MiscCmd::kFlyToQuest, &Fly);
const WorldEvents news = WorldEvents().Talked(&Talk).Did(&Count).Entered(&TellMarks);

}  // namespace
