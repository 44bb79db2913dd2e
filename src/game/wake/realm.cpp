// The awakening lines at the local server: chapters open with the number of finished quests, and their tasks count the player's deeds.
#include <set>

#include "core/require.h"
#include "game/wake/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

struct Line {
  const char* view;  // its window
  const char* table;
  WakeCommands cmd;
};
// The position in this array is the line number used all over this file: it indexes Wake::lines,
// and kGodWeapon must stay equal to the place of its row.
constexpr Line kLines[] = {{"PrayWake", "PrayerSuitConfig", WakeCmd::kPrayer},
                           {"EpicWake", "BloodQuestCfg", WakeCmd::kBlood},
                           {"GodWeaponWake", "GodWeaponQuest", WakeCmd::kGodWeapon}};

// What the realm remembers of a player. Progress starts anew with each chapter, while totals
// belong to no line and outlive the chapters.
struct Wake {
  struct Progress {
    int chapter = 1;
    std::map<int, int> done;  // by task, of deeds that are counted from the chapter's beginning
    std::set<int> got;
  };
  Progress lines[std::size(kLines)];
  std::map<std::string, int> totals;
  double day = 0;  // of the last login that was counted
  bool is_told = false;
};

Value GetChapter(Player& player, size_t line) {
  return Cfg(kLines[line].table)["AllChapter"][player.Get<Wake>().lines[line].chapter];
}

Value GetType(size_t line, const Value& task) { return Cfg("WakeTaskCfg")[kLines[line].view][task["nId"]]; }

struct Task {
  int done = 0, goal = 0;
};
// A kind with `total` reads the sum shared by all lines, other kinds their own counter for this
// task. The kind's goal goes before the count in the row. Done is capped, so 5 deeds for a goal of
// 3 are told as 3.
Task GetTask(Player& player, size_t line, int task) {
  Wake& wake = player.Get<Wake>();
  const Value row = GetChapter(player, line)["questList"][task], type = GetType(line, row);
  const int done = type["total"] ? wake.totals[type["deed"].Str()] : wake.lines[line].done[task],
            goal = int(type["goal"].Int(row["count"].Int()));
  return {std::min(done, goal), goal};
}

// Past the last chapter there is no row, and the line counts as closed.
bool IsOpen(Player& player, size_t line) {
  const Value chapter = GetChapter(player, line);
  return chapter && player.Get<Wake>().totals["quests"] >= chapter["finishCount"].Int();
}

// Sends the state of one line. The client adds 1 to the chapter number again. `open` must go
// before the tasks: when a chapter ends and the next is closed, OnOpen raises the client's number
// and announces it, and OnInfo then finds the same number and stays silent. The other way round
// the number would be raised twice.
void Tell(Player& player, size_t line) {
  const Wake::Progress& progress = player.Get<Wake>().lines[line];
  const int count = int(GetChapter(player, line)["questList"].Count());
  WakeTasks news{UChar(progress.chapter - 1), {}};
  for (int task = 1; task <= count; ++task)
    news.tasks.push_back({GetTask(player, line, task).done, progress.got.contains(task)});
  player.Send(kLines[line].cmd.open, IsOpen(player, line));
  std::visit([&](const auto& tasks) { player.Send(tasks, news); }, kLines[line].cmd.tasks);
}

// Takes the award of a task, or with 0 that of the chapter, which needs all its tasks claimed.
// Nothing is changed until each check has passed, so a full bag leaves the claim for later.
void Claim(Player& player, size_t line, int task) {
  Wake::Progress& progress = player.Get<Wake>().lines[line];
  const Value chapter = GetChapter(player, line), row = chapter["questList"][task];
  const bool is_chapter = task == 0;
  const auto [done, goal] = GetTask(player, line, task);
  const bool is_done = is_chapter ? progress.got.size() == chapter["questList"].Count()
                                  : row && !progress.got.contains(task) && done >= goal;
  const Value awards = is_chapter ? chapter["awards"] : row["awards"];
  // Also stops claims past the last chapter, where 0 claimed of 0 tasks would pass for done.
  if (!IsOpen(player, line)) return;
  if (!is_done) return Notice(player, "请先完成任务并领取奖励");
  if (!HasRoom(player, awards)) return;
  // Afterwards a chapter award replaces the whole Progress, which clears the counters and claims
  // of the old chapter. A task award only adds its number to `got`.
  Give(player, awards);
  if (is_chapter)
    progress = {.chapter = progress.chapter + 1};
  else
    progress.got.insert(task);
  Tell(player, line);
}

// A deed with a total overwrites the stored sum; one without adds 1 to each task that asks for it,
// in all lines, whether the chapter is open or not.
void Count(Player& player, const std::string& deed, int, int total) {
  Wake& wake = player.Get<Wake>();
  if (total) wake.totals[deed] = total;
  for (size_t line = 0; line < std::size(kLines); ++line) {
    int task = 0;
    for (const Value& row : GetChapter(player, line)["questList"]) {
      ++task;
      const Value type = GetType(line, row);
      if (type["deed"].Str() == deed && !total) ++wake.lines[line].done[task];
    }
  }
  // Only marks the news as unsent: the next update sends them once, however many deeds came before
  // it.
  wake.is_told = false;
}

// Goes before TellAll, so that the login it reports is part of the same messages.
void BeginDay(Player& player) {
  if (player.Get<ServerCalendar>().IsNewDay(player.Get<Wake>().day)) WorldEvents::TellDid(player, "login");
}

void TellAll(Player& player) {
  if (std::exchange(player.Get<Wake>().is_told, true)) return;
  for (size_t line = 0; line < std::size(kLines); ++line) Tell(player, line);
}

// --- formations of bosses, which some chapters of god weapons ask for ---

constexpr size_t kGodWeapon = 2;

// The task of the current chapter that is a formation; 0: none.
int FindFormation(Player& player) {
  int task = 0;
  for (const Value& row : GetChapter(player, kGodWeapon)["questList"]) {
    ++task;
    if (GetType(kGodWeapon, row)["formation"]) return task;
  }
  return 0;
}
// The goal of such a task is both the number of its formation and the kills it needs. The table
// begins with formation 2, so goal 2 reads entry 1.
Value GetFormation(Player& player, int task) {
  return Cfg(kLines[kGodWeapon].table)["allLaws"][GetTask(player, kGodWeapon, task).goal - 1];
}
// After one kill this reads entry 2 of bossList. Behind the last entry the result is 0, which
// callers take as no boss left.
int GetNextBoss(Player& player, int task) {
  return int(GetFormation(player, task)["bossList"][GetTask(player, kGodWeapon, task).done + 1].Int());
}

// Kills are kept with the player and not with the dungeon, so a new visit starts at the first boss
// still alive.
void Challenge(Player& player) {
  const int task = FindFormation(player);
  if (!task || !IsOpen(player, kGodWeapon)) return;
  const int boss = GetNextBoss(player, task);
  if (!boss) return Notice(player, "此阵已破");
  EnterDungeon(player, {.id = int(GetFormation(player, task)["nFbId"].Int()), .bosses = {boss}});
}

// A place for the next boss: so far away that auto-battle leaves time to dig at the last one's corpse.
Tile FindPlace(Player& player, const Spot& corpse) {
  constexpr int kApart = 9;  // tiles
  // The boss goes to the far side of the corpse: with the player at y 20 and the corpse at 18, the
  // search starts at y 9.
  const int side = player.Get<Spot>().at.y > corpse.at.y ? -1 : 1;
  return FindFree({corpse.scene_id, {corpse.at.x, corpse.at.y + side * kApart}});
}

// The next boss appears once the last one is dead.
void OnKill(Player& player, Kill& kill) {
  const int task = FindFormation(player), fuben = player.Get<Spot>().fuben_id;
  // Kills count only inside the dungeon of the current formation; a fuben_id of 0 means the player
  // is in none.
  if (!task || !fuben || GetFormation(player, task)["nFbId"].Int() != fuben) return;
  // Must come before GetNextBoss, which would otherwise name the boss that has just died.
  ++player.Get<Wake>().lines[kGodWeapon].done[task];
  player.Get<Wake>().is_told = false;
  const int next = GetNextBoss(player, task);
  if (next) player.Get<World>().Add(player, MakeBoss(next, FindPlace(player, kill.at)));
  next ? Notice(player, "下一个对手现身了！")
       : Warn(player, GetFormation(player, task)["name"].Str() + "已破！离开后可在神兵觉醒领取奖励");
}

const Answers answers = [] {
  Answers wake;
  for (size_t line = 0; line < std::size(kLines); ++line)
    wake.On(kLines[line].cmd.claim, [line](Player& player, int task) { Claim(player, line, task); });
  return wake.On(WakeCmd::kChallenge, &Challenge)
      .Enter([](Player& player) {
        // A client that enters has no state yet, so everything is sent even if nothing has
        // changed.
        player.Get<Wake>().is_told = false;
        BeginDay(player);
        TellAll(player);
      })
      .Update([](Player& player, double) {
        BeginDay(player);
        TellAll(player);
      });
}();
const WorldEvents news = WorldEvents().Did(&Count).Killed(&OnKill);

}  // namespace
