// The trial of inner power at the local server: each player has a boss of his own there.
#include "core/require.h"
#include "game/inner_quest/commands.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/skills.h"
#include "realm/talk.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kBooks = 745, kShield = 746;  // NPCs
constexpr double kBossTime = 90;            // seconds until the boss of the trial appears

Value InnerCfg() { return Cfg("InnerQuestCfg"); }

// The stage uses kills, waited and boss, while day and done belong to the quests. Leaving the
// trial clears only kills and waited, so the day's quest count outlives a visit.
struct Trial {
  double day = 0;
  int done = 0;  // quests of the day
  int kills = 0;
  double waited = 0;  // seconds, for the boss
  int64_t boss = 0;
};

// Declared ahead because Fell asks it whether the player is in the trial, while its definition
// needs the addresses of Come and Update.
extern const TimedActivity inner;

void TellTrial(Player& player) {
  const Trial& trial = player.Get<Trial>();
  const double left = kBossTime - trial.waited;
  // The last step can carry waited past the limit: 89.8 + 0.5 gives 90.3, and the client is sent 0
  // instead of -0.3.
  player.Send(InnerQuestCmd::kTrial, std::max(left, 0.), trial.kills);
}

// After a revival the trial goes on, with a new boss.
void Come(Player& player) {
  // Without an id Update looks for a boss again. The wait itself is kept, so a player who had
  // already waited 90 seconds gets the new boss at the next update.
  player.Get<Trial>().boss = 0;
  TellTrial(player);
}

void Update(Player& player, double elapsed) {
  Trial& trial = player.Get<Trial>();
  // The id is tested first, so time adds up only while there is no boss.
  if (trial.boss || (trial.waited += elapsed) < kBossTime) return;
  const Value at = InnerCfg()["freshPos"];
  Creature boss = MakeBoss(int(InnerCfg()["nBossId"].Int()), {int(at[1].Int()), int(at[2].Int())});
  boss.respawn_time = 0;
  trial.boss = player.Get<World>().Add(player, std::move(boss)).id;
  TellTrial(player);
}

void Fell(Player& player, Kill& kill) {
  // Kills from the whole world arrive here, so those outside the trial must be dropped.
  if (!inner.Has(player)) return;
  Trial& trial = player.Get<Trial>();
  // Compared before the next line clears the id, because the reward below still depends on the
  // answer.
  const bool is_boss = kill.obj_id == trial.boss;
  if (is_boss) trial.boss = 0, trial.waited = 0;
  Give(player,
       {{"type", 0}, {"id", InnerCfg()[is_boss ? "nBookId" : "nItemId"]}, {"count", is_boss ? 5 : 2}});
  // The boss counts as a kill, too, and the number stays at maxKillCount once it is reached.
  trial.kills = std::min(trial.kills + 1, int(InnerCfg()["maxKillCount"].Int()));
  TellTrial(player);
}

// --- quests ---

void TellDone(Player& player) { player.Send(InnerQuestCmd::kDone, player.Get<Trial>().done); }

void BeginDay(Player& player) {
  Trial& trial = player.Get<Trial>();
  if (player.Get<ServerCalendar>().IsNewDay(trial.day)) trial.done = 0;
  TellDone(player);
}

void TakeQuest(Player& player, int grade) {
  Trial& trial = player.Get<Trial>();
  const Value cfg = InnerCfg(), quest = cfg["QuestList"][grade];
  // The payment stands last, so a grade without an entry or a used-up day costs nothing.
  if (!quest || trial.done >= cfg["nTimes"].Int() ||
      !Pay(player, {{"type", 0}, {"id", cfg["nItemId"]}, {"count", quest["needCount"]}}))
    return;
  ++trial.done;
  Give(player, quest["awards"]);
  TellDone(player);
}

void Exchange(Player& player) {
  const Value cfg = InnerCfg();
  if (Pay(player, {{"type", 0}, {"id", cfg["nBookId"]}, {"count", cfg["changeNum"]}}))
    Give(player, Value::List({{{"type", 0}, {"id", 276}, {"count", 20}}, {{"type", 20}, {"count", 500}}}));
}

// --- the shield ---

void Protect(Player& player) {
  auto& lines = player.Get<Passives>().of_line;
  // Brings the passive in line with the attribute, both on entering and after a switch.
  if (player.attrs[ACTOR_INNER_SHIELD] > 0)
    lines["InnerShield"] = {{.on = Passive::Struck, .percent = Cfg("InnerShieldCfg")["percent"].Num()}};
  else
    lines.erase("InnerShield");
}
void Switch(Player& player, bool on) {
  // A request for the present state ends here, so switching on twice is paid once. Switching off
  // is free.
  if (on == (player.attrs[ACTOR_INNER_SHIELD] > 0) ||
      (on && !Pay(player, {{"type", tagAwardType::qatZS}, {"count", Cfg("InnerShieldCfg")["needZx"]}})))
    return;
  // Must come before Protect, which reads this attribute.
  player.SetAttr(ACTOR_INNER_SHIELD, on);
  Protect(player);
}

const TimedActivity inner{{.type = DAILY_ACTIVITY_TYPE::INNER,
                           .scene_id = 1382,
                           .npc = 744,
                           .dialog = NPC_DIALOG_TYPE::INNER,
                           .seconds = 0,
                           .offers = "quest,1;quest,2;quest,3;enter",
                           .entered = &Come,
                           .update = &Update,
                           .left = [](Player& player) {
                             // The boss's id is left alone here, since Come resets it at the next
                             // entry.
                             Trial& trial = player.Get<Trial>();
                             trial.kills = 0;
                             trial.waited = 0;
                           }}};

const Answers answers = Answers()
                            .Enter(&Protect)
                            .Day(&BeginDay)
                            .On(InnerQuestCmd::kExchange, &Exchange)
                            .On(InnerQuestCmd::kShield, &Switch);

const WorldEvents news =
    WorldEvents().Killed(&Fell).Talked([](Player& player, const Creature& npc, const std::string& function) {
      // The six characters of "quest," are cut off, so "quest,2" asks for grade 2.
      if (function.starts_with("quest,") && npc.kind == 744)
        return TakeQuest(player, int(Value(function.substr(6)).Int())), true;
      if (npc.kind != kBooks && npc.kind != kShield) return false;
      Say(player, npc, npc.kind == kBooks ? NPC_DIALOG_TYPE::INNER_EXCHANGE : NPC_DIALOG_TYPE::INNER_SHIELD);
      return true;
    });

}  // namespace
