// Daily tasks and god weapons at the local server. Claimed tasks give activeness, which raises the weapons.
#include "core/require.h"
#include "game/active/commands.h"
#include "game/active/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Completions today and how many of them were paid. The difference is what Claim still owes.
struct Task {
  int done = 0, got = 0;
};
struct Tasks {
  std::map<int, Task> all;  // by index
  double day = 0;           // day of these counts
  // Whether the client has the current counts. CountDeed resets it, and the next TellTasks sends
  // them all.
  bool is_told = false;
};

constexpr int kWeapons = GodWeapons::kCount;
struct Weapon {
  int level = 0, skill = 0;
};
struct Weapons {
  // Indexed by the weapon's number from 1 to kWeapons; slot 0 is unused.
  std::array<Weapon, kWeapons + 1> all;
};

// --- tasks ---

Value GetRows() { return Cfg("ActivityAllConfig")["AllActivity"]; }

// Counts a deed for every task whose row names it, so one deed can advance several. A count stops
// at the row's limit: with a limit of 5, a sixth deed leaves it at 5.
void CountDeed(Player& player, const std::string& deed) {
  Tasks& tasks = player.Get<Tasks>();
  for (const Value& row : GetRows()) {
    if (row["deed"].Str() != deed) continue;
    Task& task = tasks.all[int(row["index"].Int())];
    task.done = std::min(task.done + 1, int(row["limitTimes"].Int()));
    tasks.is_told = false;
  }
}

// All completions that aren't claimed yet.
void Claim(Player& player, int index) {
  // An index without a record gets a new one with 0 and 0, which ends at the check of `more`
  // without a payment.
  Task& task = player.Get<Tasks>().all[index];
  // Marks all completions as paid while taking the old mark. With done 3 and got 1, `more` is 2
  // and got becomes 3, so a repeated claim finds 0.
  const int more = task.done - std::exchange(task.got, task.done);
  if (!more) return;
  player.Send(ActiveCmd::kClaimed, index, task.got);
  for (const Value& row : GetRows())
    if (row["index"].Int() == index)
      player.SetAttr(ACTOR_ACTIVE, player.attrs[ACTOR_ACTIVE] + more * row["score"].Num());
}

// Yesterday's completions aren't lost.
void BeginDay(Player& player) {
  std::map<int, Task>& all = player.Get<Tasks>().all;
  // Compared after the claims, so that the notice appears only if something was really paid.
  const double had = player.attrs[ACTOR_ACTIVE];
  // Claim looks up indexes that already exist here, so the map doesn't grow during the loop.
  for (const auto& [index, task] : all) Claim(player, index);
  if (player.attrs[ACTOR_ACTIVE] != had && HasOpened(player, "Active"))
    Notice(player, "昨日未领取的活跃度已自动领取");
  // The counts may go only after they were paid, and before the new day's own deed is counted, or
  // that one would be lost.
  all.clear();
  CountDeed(player, "today");
}

// Runs at each update but sends only after a change. The day is checked first, so that the counts
// of a new day go out in the same call.
void TellTasks(Player& player) {
  Tasks& tasks = player.Get<Tasks>();
  if (player.Get<ServerCalendar>().IsNewDay(tasks.day)) BeginDay(player);
  if (std::exchange(tasks.is_told, true)) return;
  Lot<ActiveCmd::Task> all;
  for (const auto& [index, task] : tasks.all) all.Push({UChar(index), UChar(task.done), UChar(task.got)});
  player.Send(ActiveCmd::kAll, all);
}

const Answers of_tasks = Answers()
                             .Enter([](Player& player) {
                               // A client that enters knows no counts, so they are sent even if
                               // nothing changed since the last time.
                               player.Get<Tasks>().is_told = false;
                               TellTasks(player);
                             })
                             .Update([](Player& player, double) { TellTasks(player); })
                             .On(ActiveCmd::kClaim, &Claim);
const WorldEvents deeds =
    WorldEvents().Did([](Player& player, const std::string& deed, int, int) { CountDeed(player, deed); });

// --- weapons ---

void TellGains(Player& player) {
  // Attributes and passives are built anew from all weapons at each change, which is why the old
  // passives are cleared first: otherwise a raised skill would work beside its former level.
  Value attrs = Value::NewTable();
  std::vector<Passive>& skills = player.Get<Passives>().of_line["GodWeapon"];
  skills.clear();
  for (int number = 1; number <= kWeapons; ++number) {
    const Weapon& weapon = player.Get<Weapons>().all[size_t(number)];
    const Value cfg = GodWeapons::GetCfg(number);
    if (weapon.level) AddAttrs(attrs, cfg["allLev"][weapon.level]["props"]);
    if (weapon.skill) skills.push_back(Passive::Of(cfg["does"], cfg["skills"][weapon.skill]["value"].Num()));
  }
  SetLineAttrs(player, "GodWeapon", attrs);
}

void TellWeapons(Player& player) {
  Lot<GodWeaponCmd::Weapon> all;
  for (int weapon = 1; weapon <= kWeapons; ++weapon) {
    const Weapon& one = player.Get<Weapons>().all[size_t(weapon)];
    all.Push({UChar(one.level), UChar(one.skill)});
  }
  player.Send(GodWeaponCmd::kAll, all);
  TellGains(player);
}

void Raise(Player& player, int number) {
  if (number < 1 || number > kWeapons) return;
  Weapon& weapon = player.Get<Weapons>().all[size_t(number)];
  const Value cfg = GodWeapons::GetCfg(number), next = cfg["allLev"][weapon.level + 1];
  // The highest level has no next record. Activeness is compared but not reduced, so the same
  // points count for all weapons.
  if (!next || player.attrs[ACTOR_ACTIVE] < next["needValue"].Num()) return;
  // Only awakening costs an item. Pay comes after the other checks, so a refused raise takes
  // nothing from the bag.
  if (!weapon.level && !Pay(player, {{"id", cfg["activeItemId"]}, {"count", 1}})) return;
  // The level is raised within the call, so the client is told the new one; the gains are computed
  // from it afterwards.
  player.Send(GodWeaponCmd::kRaised, number, ++weapon.level);
  TellGains(player);
}

void Teach(Player& player, int number) {
  if (number < 1 || number > kWeapons) return;
  Weapon& weapon = player.Get<Weapons>().all[size_t(number)];
  const Value next = GodWeapons::GetCfg(number)["skills"][weapon.skill + 1];
  // Compares the level as players see it: a weapon stored at level 2 counts as 1 here, as in the
  // client's GetSkillUp.
  if (!next || GodWeapons::GetShownLevel(weapon.level) < next["needLevel"].Int()) return;
  if (!Pay(player, {{"id", next["needItem"]}, {"count", next["needCount"]}})) return;
  player.Send(GodWeaponCmd::kTaught, number, ++weapon.skill);
  TellGains(player);
}

const Answers of_weapons = Answers()
                               .Enter(&TellWeapons)
                               .On(GodWeaponCmd::kRaise, &Raise)
                               .On(GodWeaponCmd::kTeach, &Teach)
                               .Sample("GWSkill", "param", {{"index", 1}});

}  // namespace
