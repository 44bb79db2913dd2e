// The ice palace at the local server: players and townsfolk fight one boss. The less HP he has left, the more places are paid. After his
// death there is time to roll the die.
#include "core/game_math.h"
#include "game/cross_server/ice_palace/commands.h"
#include "game/cross_server/ice_palace/ice_palace.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/guild_names.h"

using namespace IcePalaceCmd;

namespace {

constexpr int kLingers = 60;  // seconds for the die and the ranking, longer than the corpse lasts

struct Dragon : SharedFoe {};
// One for the whole server, so that all players of a round are measured against the same number.
struct Luck {  // of the server
  int round = 0, point = 0;
};
// Set by PayAll when the boss has fallen and cleared by the first Roll, so each fallen boss gives
// a player one roll at most.
struct Throw {
  bool is_owed = false;
};

// Declared ahead because the functions below use the activity, while its definition needs their
// addresses.
extern const TimedActivity palace;

int RollDie() { return GameMath::Rand(1, 6); }
double GetMost() { return GetPalaceCfg()["hp"].Num(); }
// HP are not stored anywhere: damage is added as points, and what the points leave of the full HP
// is his life. It can fall below 0 with the last blow.
double GetLife(Player& player) { return GetMost() - palace.GetRanking(player).GetSum(); }

// With 5 first and 15 most places, a boss at half HP gives 15 - 10 * 0.5 = 10. Fractions are cut
// off, and life below 0 counts as 0, so the result never exceeds maxRank.
int GetPlaces(Player& player) {
  const Value cfg = GetPalaceCfg();
  const double first = cfg["nfirstRank"].Num(), most = cfg["maxRank"].Num();
  return int(most - (most - first) * std::max(GetLife(player), 0.) / GetMost());
}

Value GetAwards(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return GetPalaceAwards(calendar.merges, calendar.GetMergedDays(), calendar.Now());
}

// Puts the boss before a player who enters, with the HP that earlier damage has left him. Nothing
// happens when the activity isn't on or the boss is dead.
void Meet(Player& player) {
  const double life = GetLife(player);
  const Value cfg = GetPalaceCfg(), at = cfg["freshPos"];
  if (!palace.Has(player) || life <= 0) return;
  player.Get<Dragon>().Put(player, MakeBoss(int(cfg["nBossid"].Int()), {int(at[1].Int()), int(at[2].Int())}),
                           GetMost(), life);
  player.Send(kLeft, palace.GetLeft(player));
}

void Fight(Player& player, double) {
  Dragon& dragon = player.Get<Dragon>();
  // New damage must become points before the life is computed, or the final blow would only be
  // noticed in the next update.
  if (const double dealt = dragon.TakeDamageDealt(player); dealt > 0) palace.AddPoints(player, dealt);
  const double life = GetLife(player);
  dragon.Show(player, life);
  if (life <= 0) palace.End(player);
}

void TellRanks(Player& player, const Ranking& ranking) {
  player.Send(kRanks, ranking.Find(player.name), ranking.GetPoints(player.name), GetPlaces(player),
              ranking.ListAs<Ranked>());
  player.Send(kOwner, ranking.OfGuilds().GetName(1));
}

void PayAll(Player& player, const Ranking& ranking) {
  player.Get<Dragon>().Show(player, 0);
  if (GetLife(player) > 0) return;  // the boss has won
  const Value awards = GetAwards(player);
  // Rank 0 means no points and no award. Rank 9, if paid, takes the awards of row 6; ranks beyond
  // the paid places get joinAwards.
  if (const int rank = ranking.Find(player.name))
    Give(player, rank <= GetPlaces(player) ? awards["awardLists"][std::min(rank, kPalacePlaces)]["awards"]
                                           : awards["joinAwards"]);
  player.Get<Throw>().is_owed = true;
  TellRanks(player, ranking);
  // Gives the client a new end time for the stay after the fight.
  player.Send(kLeft, kLingers);
  player.Send(kFallen);
}

// Rolls the die that the player is owed, also if he leaves without pressing the button.
void Roll(Player& player) {
  // Runs for the button and again on leaving; the cleared flag makes the second call do nothing.
  if (!std::exchange(player.Get<Throw>().is_owed, false)) return;
  Luck& luck = player.server->Get<Luck>();
  const int round = palace.GetRanking(player).round, point = RollDie();
  // The first roll in a new round draws the lucky number, and later rolls of that round keep it.
  if (std::exchange(luck.round, round) != round) luck.point = RollDie();
  if (point == luck.point) Give(player, GetAwards(player)["luckAwarks"]);
  player.Send(kThrown, point, luck.point);
}

const TimedActivity palace{{.type = DAILY_ACTIVITY_TYPE::BING_XUE,
                            .scene_id = 3081,
                            .seconds = 600,
                            .rival = 3000,
                            .seconds_after_end = kLingers,
                            .guilds = GuildNames::Rivals(),
                            .has_own_info = true,
                            .entered = &Meet,
                            .update = &Fight,
                            .tell =
                                [](Player& player, const Ranking& ranking) {
                                  // Only while the activity is on; PayAll sends the final ranks
                                  // itself.
                                  if (palace.Has(player)) TellRanks(player, ranking);
                                },
                            .ended = &PayAll,
                            .left = &Roll}};

const Answers answers =
    Answers()
        .On(kEnter,
            [](Player& player) {
              // The client's own check only serves its message. Whether the player gets in is
              // decided here.
              const bool can = player.attrs[OBJ_ATTR::ACTOR_CIRCLE] >= GetPalaceCfg()["needCircle"].Num();
              if (can && palace.CanEnter(player)) Transfer(player, GetEntry(3081));
            })
        .On(kThrow, &Roll);

}  // namespace
