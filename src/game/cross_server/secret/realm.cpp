// The secret area at the local server. Each of its doors shuts for a minute in five, one after the other.
#include "core/require.h"
#include "game/cross_server/commands.h"
#include "game/cross_server/secret/commands.h"
#include "game/cross_server/secret/secret.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/drops.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;
using namespace SecretAreaCmd;

namespace {

Value GetSecret() { return Cfg("SecretAreaBossCfg"); }

struct SecretVisit {
  int door = 0;       // door behind which the role is; 0: none
  double wait = 0;    // seconds until the role may enter again
  int64_t told = -1;  // the minute in which the doors were last sent
};

void TellDoors(Player& player);
void TellOwner(Player& player);

// There is one layer, number 1, made up from the config's boss list, so a boss's number is also
// his door's number in the calls below.
const BossLine secret_bosses{{.layers =
                                  [](Player&) {
                                    return Value::List({{{"bossList", GetSecret()["BossList"]},
                                                         {"showAwards", GetSecret()["showAwards"]}}});
                                  },
                              .killed = [](Player& player, int, int) { TellOwner(player); },
                              .changed = [](Player& player, int) { TellDoors(player); }}};

int64_t GetMinute(Player& player) { return int64_t(player.Get<ServerCalendar>().Now()) / 60; }

// Death is tested before the minute, so a dead boss's door reads Close even in its shut minute.
// Otherwise the doors shut in turn: with 5 of them, minute 7 gives 7 % 5 = 2 and shuts door 3. The
// max keeps an empty list from dividing by zero.
int GetState(Player& player, int door) {
  if (secret_bosses.IsDead(player, 1, door)) return Close;
  return GetMinute(player) % std::max(int64_t(GetSecret()["BossList"].Count()), int64_t(1)) == door - 1
             ? DoorClose
             : Open;
}

void TellDoors(Player& player) {
  Lot<SecretAreaCmd::Door> doors;
  for (int door = 1; door <= int(GetSecret()["BossList"].Count()); ++door)
    doors.Push({UChar(GetState(player, door)),
                UInt(std::ceil(std::max(secret_bosses.GetLeft(player, 1, door), 0.)))});
  // Noted for any sending, also one the client asked for, so Update doesn't send the doors again
  // within the same minute.
  player.Get<SecretVisit>().told = GetMinute(player);
  player.Send(kDoors, doors);
}

void TellWait(Player& player) {
  if (const double left = player.Get<SecretVisit>().wait; left > 0) player.Send(kWait, std::ceil(left));
}

void TellOwner(Player& player) {
  player.Send(CrossResultCmd::kOwner, 1, player.name, player.attrs[ACTOR_PROF], player.attrs[ACTOR_SEX],
              GetSecret()["showAwards"]);
}

bool IsOpenFor(Player& player) {
  // With times given as 1, the role needs circle 10, more than 15 open days and 5 days in the
  // cross server, wherever it stands.
  return IsSecretOpen(int(player.attrs[ACTOR_CIRCLE]),
                      {player.Get<ServerCalendar>().GetOpenDays(), GetCrossDays(player), 1},
                      IsCross(player.Get<Spot>().scene_id));
}

void EnterSecret(Player& player, int door) {
  if (!IsOpenFor(player)) return Notice(player, "跨服秘境尚未开启");
  // A rest of up to 1 second is let through, the same bound as on the client's page.
  if (player.Get<SecretVisit>().wait > 1 || GetState(player, door) != Open)
    return Notice(player, "现在无法进入秘境");
  secret_bosses.Enter(player, 1, door);
}

// The rivals there have owned the boss for a while already.
void OnEntered(Player& player) {
  SecretVisit& visit = player.Get<SecretVisit>();
  // door is cleared first and set again only if the new scene belongs to a boss, while before
  // remembers whether the role came from one.
  const int before = std::exchange(visit.door, 0), here = player.Get<Spot>().scene_id;
  int door = 0;
  for (const Value& boss : GetSecret()["BossList"])
    if (++door; boss["nSceneId"] == here) visit.door = door;
  if (visit.door) {
    double owned = 5;
    // owned doubles before it is used: the first role gets 10, the second 20, the third 40. The
    // player is set to 0 after them.
    for (const Creature& who : player.Get<World>().creatures)
      if (who.type == EntityType::Role) Change(player, who, ACTOR_BOSS_BELONG_TIME, owned *= 2);
    player.SetAttr(ACTOR_BOSS_BELONG_TIME, 0);
  } else if (before) {
    // The wait starts on leaving for a scene without a door; going from one door to another starts
    // none.
    visit.wait = GetSecret()["enterCd"].Num();
    TellWait(player);
  }
}

// While the boss is wounded, the player's time as his owner grows.
void Update(Player& player, double elapsed) {
  SecretVisit& visit = player.Get<SecretVisit>();
  // The wait also runs down outside the area, hence before the return below. It may fall under 0,
  // which the readers take as no wait.
  visit.wait -= elapsed;
  // Which door is shut depends on the minute, so a new minute needs a new message. told starts at
  // -1, so the first update sends, too.
  if (visit.told != GetMinute(player)) TellDoors(player);
  if (!visit.door) return;
  const auto& there = player.Get<World>().creatures;
  if (std::ranges::any_of(there, [](const Creature& who) { return who.is_boss && who.hp < who.max_hp; }))
    player.SetAttr(ACTOR_BOSS_BELONG_TIME, player.attrs[ACTOR_BOSS_BELONG_TIME] + elapsed);
}

const Answers secret_answers = Answers()
                                   .Enter([](Player& player) {
                                     if (IsOpenFor(player)) player.Send(kOpens, true);
                                     TellWait(player);
                                   })
                                   .Update(&Update)
                                   .On(kAskDoors, &TellDoors)
                                   .On(kEnter, &EnterSecret);
const Answers territory = Answers().Sample(  // only for pictures of the window
    "GuildWarTerrVictory", "update", {{"awards", Value::List({{{"type", 0}, {"id", 276}, {"count", 10}}})}});
const WorldEvents secret_news = WorldEvents().Entered(&OnEntered);

}  // namespace
