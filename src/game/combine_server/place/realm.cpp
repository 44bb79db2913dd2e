// Bosses and secret places of the carnival at the local server.
#include "core/list.h"
#include "core/require.h"
#include "game/combine_server/place/commands.h"
#include "game/combine_server/place/layers.h"
#include "game/dungeon/api.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/drops.h"
#include "realm/dungeon.h"

using namespace CombinePlaceCmd;

namespace {

// --- the old secret place ---

struct SecretPlaceVisits : Claims {
  int64_t left = 0;
  // A kill does not tell the layer, so OnKill reads it from here to find the drops.
  int layer = 1;  // in which the role fights
};

Value GetSecretLayers(Player& player) {
  return CombineRow(player, Cfg("CombineSecretPlaceCfg")["BossList"])["layer"];
}

void TellSecretPlace(Player& player) {
  auto& visits = player.Get<SecretPlaceVisits>();
  // The visits are refilled only by the first call of a day. Later calls just send the current
  // state, so this may be called after any change.
  if (visits.BeginDay(player)) visits.left = Cfg("CombineSecretPlaceCfg")["freeTimes"].Int();
  // The message carries the hunts in 16 bits, so larger counts are cut to 65535 instead of
  // wrapping around to a small number that would close a layer in the client.
  player.Send(kSecretPlace, visits.left, std::min<int64_t>(visits.Count(player, Deed::Hunt), 65535));
}

void EnterSecretPlace(Player& player, int layer) {
  const Value row = GetSecretLayers(player)[layer], condition = row["condition"], at = row["freshPos"];
  auto& visits = player.Get<SecretPlaceVisits>();
  // Kind 1 asks for today's recharge and kind 2 for today's hunts. Any other kind sets done to
  // need, so the comparison below passes.
  const int64_t kind = condition[1].Int(), need = condition[2].Int(),
                done = kind == 1   ? player.Get<Charge>().Today(player)
                       : kind == 2 ? visits.Count(player, Deed::Hunt)
                                   : need;
  // EnterDungeon stands last because it moves the role: it must not run when another check fails,
  // and when it fails itself no visit is spent.
  if (!row || !IsOpenDay(player, "CondCSSecretPlace") || visits.left <= 0 || done < need ||
      !EnterDungeon(player, {.id = FubenID::SECRET_PLACE}))
    return;
  --visits.left;
  visits.layer = layer;
  player.Get<World>().Add(player, MakeBoss(int(row["bossId"].Int()), {int(at[1].Int()), int(at[2].Int())}));
  TellSecretPlace(player);
}

// --- the places of the sword, dragon, tiger and bird ---

struct PlaceLine {
  int event;  // SysActivityType
  const char* table;
  PlaceCommands commands;
};
struct Visits {
  double day = 0;
  List<int> counts;  // challenges left by layer
  int added = 0;     // challenges won back for the first layer
  int falls = 0;     // bosses killed
  struct Fight {     // kept when a new day begins or the event ends
    int layer = 1;
    Value drops;
  } fight;
};
struct AllVisits {
  std::map<int, Visits> by_event;
};

// Creates the record on first use. Its counts stay empty until TellPlace begins a day for it.
Visits& GetVisits(Player& player, const PlaceLine& line) {
  return player.Get<AllVisits>().by_event[line.event];
}
// Gives an empty value when the event is not running, which EnterPlace takes as a refusal.
Value GetLayer(Player& player, const PlaceLine& line, int layer) {
  const int day = TimedEvent::GetDay(player, line.event);
  return day ? GetPlaceLayers(Cfg(line.table), player.Get<ServerCalendar>().merges, day)[layer] : Value();
}

void TellPlace(Player& player, const PlaceLine& line) {
  Visits& visits = GetVisits(player, line);
  // A new day resets the counts, the challenges won back and the number of kills. The day is
  // carried over, or the next call would begin the same day again, and the fight is carried over
  // for a role that is still inside.
  if (player.Get<ServerCalendar>().IsNewDay(visits.day))
    visits = {.day = visits.day, .counts = {3, 1, 1}, .fight = visits.fight};
  const auto& counts = visits.counts;
  player.Send(line.commands.left, counts[1], counts[2], counts[3], visits.added);
}

void EnterPlace(Player& player, const PlaceLine& line, int layer) {
  const Value row = GetLayer(player, line, layer);
  Visits& visits = GetVisits(player, line);
  // As in the old place, entering is the last check, so a failed attempt costs nothing.
  if (!row || visits.counts[layer] <= 0 || !EnterDungeon(player, {.id = int(Cfg(line.table)["nFbId"].Int())}))
    return;
  --visits.counts.At(layer);
  // The drops are stored with the layer, because a kill after midnight would find another boss in
  // GetLayer, or none once the event is over.
  visits.fight = {layer, row["drops"]};
  const Tile at = player.Get<Spot>().at;
  player.Get<World>().Add(player, MakeBoss(int(row["bossId"].Int()), {at.x, at.y + 6}));
  TellPlace(player, line);
}

// Every second kill gives the challenge back.
void OnFall(Player& player, const PlaceLine& line, const Kill& kill) {
  // Each of the four places hears of every kill and picks out those in its own dungeon.
  if (Cfg(line.table)["nFbId"] != kill.at.fuben_id) return;
  Visits& visits = GetVisits(player, line);
  const auto& [layer, drops] = visits.fight;
  for (const Value& drop : drops) PutDown(player, kill.at, drop);
  // Kills of all layers count together. The first of a day makes falls 1 and ends here; the second
  // makes it 2 and goes on to give a challenge for the layer just fought in.
  if (++visits.falls % 2) return;
  // Only the first layer has a limit. With a maximum of 5 the fifth return sees added at 4 and
  // passes, the sixth sees 5 and stops. The counter rises in both cases, so it can exceed the
  // maximum.
  if (layer == 1 && visits.added++ >= Cfg(line.table)["maxTimes"].Int()) return;
  ++visits.counts.At(layer);
  player.Send(line.commands.brought, layer);
  TellPlace(player, line);
}

// Connects one place to the day change, the enter message and the kills. The handlers copy the
// line, since the argument is a temporary that is gone long before they run.
struct PlaceAnswers {
  explicit PlaceAnswers(const PlaceLine& line)
      : event(line.event, 7, [](const ServerCalendar& now) { return now.GetMergedDays(); }) {
    Answers()
        .Day([line](Player& player) { TellPlace(player, line); })
        .On(line.commands.enter, [line](Player& player, int layer) { EnterPlace(player, line, layer); });
    WorldEvents().Killed([line](Player& player, Kill& kill) { OnFall(player, line, kill); });
  }
  TimedEvent event;
};
const PlaceAnswers places[] = {
    PlaceAnswers({SysActivityType::CSSword, "CombineFeiJianSecretPlaceCfg", kSword}),
    PlaceAnswers({SysActivityType::CSDragon, "DragonSecretPlaceCfg", kDragon}),
    PlaceAnswers({SysActivityType::CSTiger, "WhiteTigerSecretPlaceCfg", kTiger}),
    PlaceAnswers({SysActivityType::CSBird, "ZhuQueSecretPlaceCfg", kBird})};

// --- the boss of the merged server: a minute after the login, then every ten minutes ---

constexpr int kBossScene = 1226;

// The state goes from Unknown to There after 60 seconds, to Fallen by a kill, back to Unknown
// after 120 and to There again after 480. So the boss returns 600 seconds after its death.
struct CarnivalBoss {
  BossState state = Unknown;
  double lasts = 60;  // seconds until the next state
  struct Loot {
    Value award;
    int64_t drop_id = 0;  // id of the drop in the scene
  };
  std::map<int, Loot> loot;  // drops not picked up yet
};

bool IsWithBoss(Player& player) { return player.Get<Spot>().scene_id == kBossScene; }
Tile GetBossPlace() {
  const Value at = Cfg("CombineServerBossCfg")["freshPos"];
  return {int(at[1].Int()), int(at[2].Int())};
}

// Called both when the state changes and when the role enters a scene, so the boss appears
// whichever comes first. In any other scene or state it does nothing.
void PlaceBoss(Player& player) {
  if (player.Get<CarnivalBoss>().state != There || !IsWithBoss(player)) return;
  Creature boss = MakeBoss(int(Cfg("CombineServerBossCfg")["bossId"].Int()), GetBossPlace());
  boss.respawn_time = 0;
  player.Get<World>().Add(player, boss);
}

// Puts drops down again after the role was away or had no room for them.
void PlaceLoot(Player& player) {
  if (!IsWithBoss(player)) return;
  for (auto& [place, loot] : player.Get<CarnivalBoss>().loot) {
    if (LiesThere(player, loot.drop_id)) continue;
    // The callback holds its own copy of the award, because erase destroys the entry it came from.
    // Without room the entry stays, and a later call puts the drop down again.
    loot.drop_id = PutDown(player, {player.Get<Spot>().scene_id, GetBossPlace()}, loot.award, 0,
                           [award = loot.award, place = place](Player& player) {
                             if (!HasRoom(player, award)) return;
                             player.Get<CarnivalBoss>().loot.erase(place);
                             Give(player, award);
                           });
  }
}

void TellBoss(Player& player) { player.Send(kBoss, player.Get<CarnivalBoss>().state); }

void Become(Player& player, BossState state, double lasts) {
  CarnivalBoss& boss = player.Get<CarnivalBoss>();
  boss.state = state;
  boss.lasts = lasts;
  TellBoss(player);
  PlaceBoss(player);
}

void AwaitBoss(Player& player, double elapsed) {
  constexpr double kPause = 600 - 120;
  CarnivalBoss& boss = player.Get<CarnivalBoss>();
  PlaceLoot(player);
  // The order matters: time runs only while the boss is away and the feature is open. While it
  // stands there the first test ends the function, so the boss waits for its killer without limit.
  if (boss.state == There || !IsOpenDay(player, "CondCSBoss") || (boss.lasts -= elapsed) > 0) return;
  // When the two minutes after a kill are over, drops not picked up are forgotten and PlaceLoot no
  // longer restores them.
  boss.loot.clear();
  if (boss.state == Fallen) return Become(player, Unknown, kPause);
  Become(player, There, 0);
}

void OnKill(Player& player, Kill& kill) {
  if (kill.at.fuben_id == FubenID::SECRET_PLACE)
    for (const Value& drop : GetSecretLayers(player)[player.Get<SecretPlaceVisits>().layer]["drops"])
      PutDown(player, kill.at, drop);
  const Value cfg = Cfg("CombineServerBossCfg");
  if (cfg["bossId"] != kill.monster_id) return;
  auto& loot = player.Get<CarnivalBoss>().loot;
  loot.clear();
  // Only notes the awards, under the keys 0, 1, 2 and so on. The next AwaitBoss puts them down, if
  // the role is still in the scene.
  for (const Value& award : CombineRow(player, cfg["showAward"])["awards"]) loot[int(loot.size())] = {award};
  Become(player, Fallen, 120);
}

const Answers answers = Answers()
                            .Day([](Player& player) { TellSecretPlace(player), TellBoss(player); })
                            .Update(&AwaitBoss)
                            .On(kEnterBoss,
                                [](Player& player) {
                                  // The odd states are There, 1, and Fallen, 3: those with
                                  // something to fight or to pick up. Reordering BossState would
                                  // break this test.
                                  if (player.Get<CarnivalBoss>().state & 1) VisitScene(player, kBossScene);
                                })
                            .On(kEnterSecretPlace, &EnterSecretPlace);
const WorldEvents news = WorldEvents()
                             .Entered(&PlaceBoss)
                             .Killed(&OnKill)
                             .Did([](Player& player, const std::string& deed, int, int) {
                               // The client knows its hunts only from this message, so each hunt
                               // must send it again for the condition of a layer to open.
                               if (deed == Deed::Hunt) TellSecretPlace(player);
                             });

}  // namespace
