/*
 * Keeps one countdown per player and event, and puts the event's boss into that player's own world
 * when it runs out. Await runs the clock and flips the boss to present, Place creates the creature
 * if the player is in its scene, and OnKilled rewards the kill and starts the next countdown. Tell
 * reports each change to the client. Everything goes through the Boss entry that Get finds by
 * event.
 */
#include "realm/event_boss.h"

#include "core/require.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/world.h"

namespace {

constexpr double kFirst = 60, kPause = 600;  // seconds

struct Boss {
  bool is_there = false;
  double comes_in = kFirst;
};
struct EventBosses {
  std::map<int, Boss> all;  // by event
};

using Config = EventBossLine::Config;
Boss& Get(Player& player, const Config& line) { return player.Get<EventBosses>().all[line.event]; }

void Tell(Player& player, const Config& line) {
  const Boss& boss = Get(player, line);
  player.Send(line.commands.is_there, boss.is_there);
  if (!boss.is_there) player.Send(line.commands.notice, boss.comes_in);
}

void Place(Player& player, const Config& line) {
  const Value cfg = Cfg(line.table), at = cfg["freshPos"];
  // Called both when the boss appears and when the player enters a scene, so a boss that came
  // while the player was elsewhere is created on arrival.
  if (!Get(player, line).is_there || player.Get<Spot>().scene_id != cfg["nSceneId"].Int()) return;
  Creature boss = MakeBoss(int(cfg["nBossId"].Int()), {int(at[1].Int()), int(at[2].Int())});
  boss.respawn_time = 0;
  player.Get<World>().Add(player, boss);
}

void Await(Player& player, const Config& line, double elapsed) {
  Boss& boss = Get(player, line);
  // The subtraction stands last, so time runs only while the boss is absent and the event is on.
  if (boss.is_there || !TimedEvent::GetDay(player, line.event) || (boss.comes_in -= elapsed) > 0) return;
  boss.is_there = true;
  Tell(player, line);
  Place(player, line);
}

void OnKilled(Player& player, const Config& line, const Kill& kill) {
  const Value cfg = Cfg(line.table);
  if (kill.monster_id != cfg["nBossId"].Int()) return;
  // The new value also resets is_there to false; Tell below therefore sends the 600 seconds as a
  // notice.
  Get(player, line) = {.comes_in = kPause};
  GiveReward(player, CombineRow(player, cfg["allShowDrops"])["showDrops"]);
  Tell(player, line);
}

}  // namespace

EventBossLine::EventBossLine(const Config& line) {
  Answers()
      .Day([line](Player& player) {
        if (TimedEvent::GetDay(player, line.event)) Tell(player, line);
      })
      .Update([line](Player& player, double elapsed) { Await(player, line, elapsed); })
      .On(line.commands.enter, [line](Player& player) {
        if (Get(player, line).is_there) VisitScene(player, int(Cfg(line.table)["nSceneId"].Int()));
      });
  WorldEvents()
      .Entered([line](Player& player) { Place(player, line); })
      .Killed([line](Player& player, Kill& kill) { OnKilled(player, line, kill); });
}
