// Duels at the local server. If no other player waits, the opponent is a made-up rival from the ranking.
#include "core/require.h"
#include "game/cross_match/one/award_month.h"
#include "game/cross_match/one/commands.h"
#include "net/role_body.h"
#include "realm/activity.h"
#include "realm/arena.h"
#include "realm/bag.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;
using namespace DuelCmd;

namespace {

Value GetCfg() { return Cfg("Cross1V1BattleCfg"); }
Value GetRules() { return Cfg("RealmArenas"); }

// Kept for made-up players too, as GivePrize and the ranking deal with persons. The day and month
// are those of the last BeginDay.
struct Duels {  // of a role
  double day = 0;
  int month = 0;  // current month, by AwardMonth::Count
  int left = 0, won = 0, fought = 0;
  int64_t points = -1;  // -1: not set yet
};

// Entry stage + 1 holds the points at which a stage begins, so the loop looks at entry stage + 2,
// the next one, and stops at the end of the list. With entries 0, 100 and 300, 150 points pass 100
// but not 300 and give stage 1.
int GetStage(int64_t points) {
  const Value stages = GetRules()["stagePoints"];
  int stage = 0;
  while (stages[stage + 2] && points >= stages[stage + 2].Int()) ++stage;
  return stage;
}

// Points that aren't set yet begin at the threshold of the stage that the role already has. Settle
// never lets them fall below 0, so -1 can't come back by losing. Callers change the result in
// place.
Duels& DuelsOf(Person& who) {
  Duels& duels = who.Get<Duels>();
  if (duels.points < 0) duels.points = GetRules()["stagePoints"][int(who.Attr(ACTOR_1V1_STAGE)) + 1].Int();
  return duels;
}

// --- the ranking ---

struct RivalPoints {  // current points of made-up rivals, by name
  std::map<std::string, int64_t> of;
};

// The points in the rules are only a start: they are copied at first use, and later fights change
// the copy. The reference stays valid when other rivals are added, as a map doesn't move its
// entries.
int64_t& PointsOf(Server& server, const Value& rival) {
  auto& points = server.Get<RivalPoints>().of;
  return points.try_emplace(rival["name"].Str(), rival["point"].Int()).first->second;
}

// Puts the made-up rivals and the real roles into one list. Townsmen are left out, as they don't
// take part in the ranking.
std::vector<Ranked> GetPlaces(Player& player) {
  std::vector<Ranked> places;
  for (const Value& rival : GetRules()["rivals"]) {
    const int prof = int(rival["job"].Int());
    places.push_back({.name = rival["name"].Str(),
                      .points = UInt(PointsOf(player, rival)),
                      .prof = UChar(prof),
                      .server = UShort(1),
                      .body = UInt(GetRoleBody(prof, 0)),
                      .weapon = UInt(prof)});
  }
  for (Person* who : People::All(player))
    if (!who->is_townsman)
      places.push_back({.name = who->name,
                        .points = UInt(DuelsOf(*who).points),
                        .prof = UChar(who->Attr(ACTOR_PROF)),
                        .server = UShort(1),
                        .body = UInt(who->Attr(ENTITY_MODEL_ID)),
                        .weapon = UInt(who->Attr(ACTOR_WEAPON_APPEARANCE))});
  // The sort is stable and rivals were added first, so a rival stands above a player with equal
  // points.
  std::ranges::stable_sort(places, std::greater(), [](const Ranked& place) { return int64_t(place.points); });
  return places;
}

// Counts from 1. If the name isn't found, the result is one more than the number of places, which
// callers treat like a rank beyond the list.
int GetRank(Player& player, const std::vector<Ranked>& places) {
  return int(std::ranges::find(places, player.name, &Ranked::name) - places.begin()) + 1;
}

void TellInfo(Player& player) {
  constexpr size_t kMost = 128;
  std::vector<Ranked> places = GetPlaces(player);
  const Duels& duels = DuelsOf(People::Me(player));
  // The rank is taken from the full list before it is cut. A player at place 130 gets 0, for
  // unranked, and not a wrong place among the 128.
  const size_t rank = size_t(GetRank(player, places));
  places.resize(std::min(places.size(), kMost));
  // The percentage is rounded down, so two wins in three fights give 66. Without any fight it is
  // 0, which avoids a division by zero.
  player.Send(kRanking, rank <= places.size() ? rank : 0, duels.points,
              duels.fought ? duels.won * 100 / duels.fought : 0, Ranks{places});
}

// --- the fight ---

struct Prize {
  int64_t honor = 0, change = 0;
};
// Settle stores what each fighter has gained, by id, so that the list at the end can show it.
struct Prizes {  // of a match
  std::map<int64_t, Prize> of;
};

// Real players have their points in Duels, rivals in RivalPoints, where they are found by name. A
// fighter found in neither counts as 0.
int64_t GetPoints(Player& player, const Arena::Fighter& fighter) {
  Person* who = fighter.is_made_up ? nullptr : People::Find(player, fighter.id);
  if (who) return DuelsOf(*who).points;
  for (const Value& rival : GetRules()["rivals"])
    if (rival["name"].Str() == fighter.name) return PointsOf(player, rival);
  return 0;
}

template <bool kHasEnded>
Lot<Fighter<kHasEnded>> ListFighters(Player& player, const Arena::Match& match) {
  // Ownership is seen from the receiver, so each player needs a list of its own.
  const int own = match.GetSide(player.role_id).camp;
  Lot<Fighter<kHasEnded>> list;
  for (const Arena::Fighter& who : match.fighters) {
    // Before a fighter is settled there is no entry, and the lookup adds one with zeros.
    const Prize prize = match.Get<Prizes>().of[who.id];
    list.Push({.is_own = who.camp == own,
               .name = who.name,
               .role_id = RoleId(who.id),
               .prof = UChar(who.prof),
               .kills_most = match.IsBest(who, &Arena::Fighter::kills),
               .kills = UShort(who.kills),
               .gathers_most = match.IsBest(who, &Arena::Fighter::gathered),
               .gathered = UShort(who.gathered),
               .points = UShort(who.points),
               .honor = UShort(prize.honor),
               .score = UInt(GetPoints(player, who)),
               .change = Int(prize.change),
               .has_left = who.has_left});
  }
  return list;
}

void TellPhase(Player& player, const Arena::Match& match) {
  if (match.state != Arena::Match::End)
    return player.Send(match.state == Arena::Match::Ready ? kReady : kFight, std::ceil(match.left));
  player.Send(kEnd, match.GetSide(player.role_id).result, ListFighters<true>(player, match));
}

void TellScore(Player& player, const Arena::Match& match) {
  const Arena::Match::Side side = match.GetSide(player.role_id);
  player.Send(kScore, side.mine, side.other);
}

// Changes the fighter's points, and returns the honour that it gets.
int64_t Settle(const Arena::Match& match, const Arena::Fighter& fighter, int64_t& points) {
  // A deserter loses in any case: for camp 0 the winner is taken to be 1, whatever the match says.
  // A negative winner means a draw.
  const int winner = fighter.has_left ? 1 - fighter.camp : match.Winner();
  const Value prize = GetRules()[winner < 0 ? "draw" : winner == fighter.camp ? "win" : "lose"];
  const int64_t before = points, honor = fighter.has_left ? 0 : prize["honor"].Int();
  // Points stop at 0, and the change recorded is the real one: 5 points and a loss of 10 give 0
  // and a change of -5.
  points = std::max<int64_t>(before + prize["point"].Int(), 0);
  match.Get<Prizes>().of[fighter.id] = {honor, points - before};
  return honor;
}

// Made-up rivals gain and lose points as well, so the ranking moves with them. Their honour is
// recorded for the list but given to nobody.
void SettleRivals(Server& server, const Arena::Match& match) {
  for (const Arena::Fighter& fighter : match.fighters)
    for (const Value& rival : GetRules()["rivals"])
      if (fighter.is_made_up && rival["name"].Str() == fighter.name)
        Settle(match, fighter, PointsOf(server, rival));
}

// Must be called for someone who fought in this match, as the result of Find is used unchecked.
void GivePrize(Person& who, const Arena::Match& match) {
  const Arena::Fighter& fighter = *match.Find(who.id);
  Duels& duels = DuelsOf(who);
  // Changes duels.points through the reference, so the stage below is already that of the new
  // points.
  const int64_t honor = Settle(match, fighter, duels.points);
  // A deserter never counts as a winner, even if the own side has won, but the fight still counts
  // as fought and uses up one of the day.
  duels.won += !fighter.has_left && match.Winner() == fighter.camp;
  ++duels.fought;
  duels.left = std::max(duels.left - 1, 0);
  who.Send(kLeft, duels.left);
  who.SetAttr(ACTOR_CROSS_HONOR, who.Attr(ACTOR_CROSS_HONOR) + double(honor));
  who.SetAttr(ACTOR_1V1_STAGE, GetStage(duels.points));
  // Made-up persons have no player behind them, so there is nobody to report the deed for.
  if (who.player) WorldEvents::TellDid(*who.player, "duel");
}

// The rivals with the closest points.
std::vector<Arena::Rival> GetRivals(Player& player) {
  constexpr size_t kNear = 3;
  const int64_t own = DuelsOf(People::Me(player)).points;
  std::vector<Value> rows;
  for (const Value& row : GetRules()["rivals"]) rows.push_back(row);
  // Sorts by distance from the player's points. With 1000 points and rivals at 900, 1050, 1300 and
  // 980, the distances are 100, 50, 300 and 20, so 980, 1050 and 900 are chosen.
  std::ranges::stable_sort(rows, {}, [&](const Value& row) { return std::abs(PointsOf(player, row) - own); });
  rows.resize(std::min(rows.size(), kNear));
  std::vector<Arena::Rival> rivals;
  for (const Value& row : rows) rivals.push_back({row["name"].Str(), int(row["job"].Int())});
  return rivals;
}

const Arena& GetArena() {
  // Built at the first call and then kept, so the tables are read only once, when somebody first
  // needs the arena.
  static const Arena duel = [] {
    const Value cfg = GetCfg();
    return Arena({.fuben_id = 12,
                  .scene_id = int(cfg["nSceneId"].Int()),
                  .camps = {{22, 26}, {30, 26}},
                  .kill_points = int(cfg["killAddPoint"].Int()),
                  .gather_points = int(cfg["GrathPoint"].Int()),
                  .rivals = &GetRivals})
        .Queued([](Player& player, bool waits) { player.Send(kWaits, waits); })
        .Phase(&TellPhase)
        .Scored(&TellScore)
        .Decided(&SettleRivals)
        .Ended(&GivePrize);
  }();
  return duel;
}

// --- day changes and requests ---

void BeginDay(Player& player) {
  // Refills the matches only on a new day, but tells the number each time, so the client learns it
  // in any case.
  Duels& duels = player.Get<Duels>();
  const auto& calendar = player.Get<ServerCalendar>();
  if (calendar.IsNewDay(duels.day)) duels.left = int(GetRules()["times"].Int());
  player.Send(kLeft, duels.left);
  // Stores the current month and keeps the one before for comparison. On the first call that is 0,
  // so a new role gets no payment.
  const int month = AwardMonth::Count(TimeUtil::GetCalendar(calendar.Now())),
            before = std::exchange(duels.month, month);
  const bool is_first = before == AwardMonth::Count(TimeUtil::GetCalendar(calendar.opened));
  // Pays at the first call in a new month, and only to those who have fought. If the server opened
  // on 28 January, the change to February pays nothing and the change to March does, which matches
  // the month that the client announces.
  if (before && before != month && duels.fought && !(is_first && AwardMonth::IsTooShort(calendar.opened)))
    Give(player, GetRankAwards(GetCfg()["rankList"], GetRank(player, GetPlaces(player))));
}

void Queue(Player& player) {
  Duels& duels = player.Get<Duels>();
  // Checks again what the page has checked, because the message can arrive without it. Nothing is
  // answered on refusal.
  if (duels.left <= 0 || player.attrs[ACTOR_BATTLE_POWER] < GetCfg()["needBattle"].Num()) return;
  GetArena().Queue(player, {player.role_id});
}

void TellFight(Player& player) {
  const Arena::Match* match = Arena::Of(player);
  // Asking outside a match gets no answer.
  if (match && match->Find(player.role_id)) player.Send(kFighters, ListFighters<false>(player, *match));
}

// Connects the messages with their functions. Duels are told to be open on entering, together with
// the opening time from which the client reckons the month of payment. The sample gives the result
// window rows to show without a fight.
const Answers answers = Answers()
                            .Enter([](Player& player) {
                              player.Send(kOpen, true, GetCfg()["needPlayer"].Int(),
                                          int64_t(player.Get<ServerCalendar>().opened));
                            })
                            .Day(&BeginDay)
                            .On(kWait, &Queue)
                            .On(kCancel, [](Player& player) { GetArena().Cancel(player); })
                            .On(kAskRanking, &TellInfo)
                            .On(kAskFighters, &TellFight)
                            .Sample("CrossMatch1V1Result", "result",
                                    {{"rows", Value::List({{{"isOur", true},
                                                            {"name", "剑客"},
                                                            {"job", 1},
                                                            {"isKill", true},
                                                            {"killCount", 3},
                                                            {"collectCount", 1},
                                                            {"point", 35},
                                                            {"honor", 100},
                                                            {"integral", 1020},
                                                            {"addIntegral", 20}},
                                                           {{"name", "寒江孤影"},
                                                            {"job", 2},
                                                            {"killCount", 1},
                                                            {"isCollect", true},
                                                            {"collectCount", 2},
                                                            {"point", 20},
                                                            {"honor", 20},
                                                            {"integral", 1000},
                                                            {"addIntegral", -10},
                                                            {"isDeserter", true}}})}});

}  // namespace
