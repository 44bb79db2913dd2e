// Duels at the local server. Whoever nobody else wants to fight meets a rival of the ranking.
#include "core/require.h"
#include "game/cross_match/one/award_month.h"
#include "net/role_body.h"
#include "realm/activity.h"
#include "realm/arena.h"
#include "realm/bag.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;

namespace {

Value GetCfg() { return Cfg("Cross1V1BattleCfg"); }

struct Duels {  // of a role
  double day = 0;
  int month = 0;  // by the AwardMonth: since the ranking has paid
  int left = 0, won = 0, fought = 0;
  int64_t points = -1;  // none yet
};

int GetStage(int64_t points) {
  const Value stages = GetCfg()["stagePoints"];
  int stage = 0;
  while (stages[stage + 2] && points >= stages[stage + 2].Int()) ++stage;
  return stage;
}

Duels& DuelsOf(Person& who) {
  Duels& duels = who.Get<Duels>();
  if (duels.points < 0) duels.points = GetCfg()["stagePoints"][int(who.Attr(ACTOR_1V1_STAGE)) + 1].Int();
  return duels;
}

// --- the ranking ---

struct Place {
  std::string name;
  int prof = 1, body = 0, weapon = 0;
  int64_t points = 0;
};

std::vector<Place> GetPlaces(Player& player) {
  std::vector<Place> places;
  for (const Value& rival : GetCfg()["rivals"]) {
    const int prof = int(rival["job"].Int());
    places.push_back({rival["name"].Str(), prof, GetRoleBody(prof, 0), prof, rival["point"].Int()});
  }
  for (Person* who : People::All(player))
    if (!who->is_townsman)
      places.push_back({who->name, int(who->Attr(ACTOR_PROF)), int(who->Attr(ENTITY_MODEL_ID)),
                        int(who->Attr(ACTOR_WEAPON_APPEARANCE)), DuelsOf(*who).points});
  std::ranges::stable_sort(places, std::greater(), &Place::points);
  return places;
}

int GetRank(Player& player, const std::vector<Place>& places) {
  return int(std::ranges::find(places, player.name, &Place::name) - places.begin()) + 1;
}

void TellInfo(Player& player) {
  constexpr size_t kMost = 128, kShown = 3;
  const std::vector<Place> places = GetPlaces(player);
  const Duels& duels = DuelsOf(People::Me(player));
  const size_t count = std::min(places.size(), kMost), rank = size_t(GetRank(player, places));
  Body list;
  for (size_t i = 0; i < count; ++i) {
    const Place& place = places[i];
    list.Add(Str(place.name), UInt(place.points), UChar(place.prof), UShort(1));
    if (i < kShown) list.Add(UInt(place.body), UInt(place.weapon));
  }
  player.Send(22, UChar(rank <= count ? rank : 0), UInt(duels.points),
              UChar(duels.fought ? duels.won * 100 / duels.fought : 0), UChar(count), list);
}

// --- the fight ---

struct Prize {
  int64_t honor = 0, change = 0;
};
struct Prizes {  // of a match
  std::map<int64_t, Prize> of;
};

int64_t GetPoints(Player& player, const Arena::Fighter& fighter) {
  Person* who = fighter.is_made_up ? nullptr : People::Find(player, fighter.id);
  if (who) return DuelsOf(*who).points;
  for (const Value& rival : GetCfg()["rivals"])
    if (rival["name"].Str() == fighter.name) return rival["point"].Int();
  return 0;
}

Body ListFighters(Player& player, const Arena::Match& match, bool has_ended) {
  const int own = match.GetSide(player.role_id).camp;
  Body list{UChar(match.fighters.size())};
  for (const Arena::Fighter& fighter : match.fighters) {
    list.Add(UChar(fighter.camp == own), Str(fighter.name));
    if (has_ended) list.Add(UInt(fighter.id));
    list.Add(UChar(fighter.prof), UChar(match.IsBest(fighter, &Arena::Fighter::kills)), UShort(fighter.kills),
             UChar(match.IsBest(fighter, &Arena::Fighter::gathered)), UShort(fighter.gathered),
             UShort(fighter.points));
    const Prize prize = match.Get<Prizes>().of[fighter.id];
    if (has_ended) list.Add(UShort(prize.honor));
    list.Add(UInt(GetPoints(player, fighter)));
    if (has_ended) list.Add(Int(prize.change), UChar(fighter.has_left));
  }
  return list;
}

void TellPhase(Player& player, const Arena::Match& match) {
  if (match.state != Arena::Match::End)
    return player.Send(match.state == Arena::Match::Ready ? 23 : 24, UChar(std::ceil(match.left)));
  player.Send(26, UChar(match.GetSide(player.role_id).result), ListFighters(player, match, true));
}

void TellScore(Player& player, const Arena::Match& match) {
  const Arena::Match::Side side = match.GetSide(player.role_id);
  player.Send(25, UShort(side.mine), UShort(side.other));
}

void GivePrize(Person& who, const Arena::Match& match) {
  const Arena::Fighter& fighter = *match.Find(who.id);
  const int winner = fighter.has_left ? 1 - fighter.camp : match.Winner();
  const bool has_won = winner == fighter.camp;
  const Value prize = GetCfg()[winner < 0 ? "draw" : has_won ? "win" : "lose"];
  Duels& duels = DuelsOf(who);
  const int64_t before = duels.points, honor = fighter.has_left ? 0 : prize["honor"].Int();
  duels.points = std::max<int64_t>(before + prize["point"].Int(), 0);
  duels.won += has_won;
  ++duels.fought;
  duels.left = std::max(duels.left - 1, 0);
  who.Send(28, UChar(duels.left));
  match.Get<Prizes>().of[who.id] = {honor, duels.points - before};
  who.SetAttr(ACTOR_CROSS_HONOR, who.Attr(ACTOR_CROSS_HONOR) + double(honor));
  who.SetAttr(ACTOR_1V1_STAGE, GetStage(duels.points));
  if (who.player) WorldNews::TellDid(*who.player, "duel");
}

// Those who have about as many points.
std::vector<Arena::Rival> GetRivals(Player& player) {
  constexpr size_t kNear = 3;
  const int64_t own = DuelsOf(People::Me(player)).points;
  std::vector<Value> rows;
  for (const Value& row : GetCfg()["rivals"]) rows.push_back(row);
  std::ranges::stable_sort(rows, {}, [=](const Value& row) { return std::abs(row["point"].Int() - own); });
  rows.resize(std::min(rows.size(), kNear));
  std::vector<Arena::Rival> rivals;
  for (const Value& row : rows) rivals.push_back({row["name"].Str(), int(row["job"].Int())});
  return rivals;
}

const Arena& GetArena() {
  static const Arena duel = [] {
    const Value cfg = GetCfg();
    return Arena(ProtocolIDConst::CrossServer, {.fuben_id = 12,
                                                .scene_id = int(cfg["nSceneId"].Int()),
                                                .camps = {{18, 26}, {34, 26}},
                                                .kill_points = int(cfg["killAddPoint"].Int()),
                                                .gather_points = int(cfg["GrathPoint"].Int()),
                                                .rivals = &GetRivals})
        .Queued([](Player& player, bool waits) { player.Send(21, UChar(waits)); })
        .Phase(&TellPhase)
        .Scored(&TellScore)
        .Ended(&GivePrize);
  }();
  return duel;
}

// --- who may ---

void BeginDay(Player& player) {
  Duels& duels = player.Get<Duels>();
  const auto& calendar = player.Get<ServerCalendar>();
  if (calendar.IsNewDay(duels.day)) duels.left = int(GetCfg()["times"].Int());
  player.Send(28, UChar(duels.left));
  const int month = AwardMonth::Count(TimeUtil::GetCalendar(calendar.Now())),
            before = std::exchange(duels.month, month);
  const bool is_first = before == AwardMonth::Count(TimeUtil::GetCalendar(calendar.opened));
  if (before && before != month && duels.fought && !(is_first && AwardMonth::IsTooShort(calendar.opened)))
    Give(player, GetRankAwards(GetCfg()["rankList"], GetRank(player, GetPlaces(player))));
}

void Queue(Player& player, MsgReader&) {
  Duels& duels = player.Get<Duels>();
  if (duels.left <= 0 || player.attrs[ACTOR_BATTLE_POWER] < GetCfg()["needBattle"].Num()) return;
  GetArena().Queue(player, {player.role_id});
}

void TellFight(Player& player, MsgReader&) {
  const Arena::Match* match = Arena::Of(player);
  if (match && match->Find(player.role_id)) player.Send(27, ListFighters(player, *match, false));
}

const Answers answers = Answers(ProtocolIDConst::CrossServer)
                            .Enter([](Player& player) {
                              const auto& calendar = player.Get<ServerCalendar>();
                              player.Send(20, UChar(1), UInt(GetCfg()["needPlayer"].Int()),
                                          UInt(calendar.opened - COMMON_CONSTS::SERVER_TIME_OFFSET));
                            })
                            .Day(&BeginDay)
                            .On(12, &Queue)
                            .On(13, [](Player& player, MsgReader&) { GetArena().Cancel(player); })
                            .On(14, [](Player& player, MsgReader&) { TellInfo(player); })
                            .On(15, &TellFight)
                            .News("CrossMatch1V1Result", "result",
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
