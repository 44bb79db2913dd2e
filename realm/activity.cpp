/*
 * Runs timed activities and their rankings. Each TimedActivity registers itself in one list, and
 * handlers shared by all of them pass the server's and the players' events on to it. Per server
 * there is one Round for each activity, which Advance takes from Begin through End to the
 * departure of its players; per player, TakesPart tells the one activity that the role is in. Join
 * fills it and Leave clears it, so whoever needs the old state must copy it before. SharedFoe, at
 * the end, keeps one foe's HP in step among players who each have their own copy of it.
 */
#include "realm/activity.h"

#include "core/common_const.h"
#include "core/growth.h"
#include "core/open_time.h"
#include "core/require.h"
#include "core/time_util.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/dungeon.h"
#include "realm/fight_mode.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/strength.h"
#include "realm/talk.h"

// --- rankings ---

void Ranking::Add(const Place& place) {
  // The name is the key. Points of a known name are added to what it has, not set, and its
  // points_per_second stays as it was.
  const auto found = std::ranges::find(places, place.name, &Place::name);
  if (found == places.end()) {
    places.push_back(place);
  } else {
    found->points += place.points;
    found->guild = place.guild;  // players may change it between two calls
  }
  Sort();
}
// Stable: among equal points, those who stood ahead stay ahead.
void Ranking::Sort() { std::ranges::stable_sort(places, std::greater(), &Place::points); }

void Ranking::Rename(const NewName& name) {
  for (Place& place : places) name.Replace(name.is_guild ? place.guild : place.name);
}

// Places count from 1; 0 means not ranked, which includes anyone with less than 1 point. The
// result is only as fresh as the last Sort.
int Ranking::Find(const std::string& name) const {
  const auto found = std::ranges::find(places, name, &Place::name);
  return found == places.end() || found->points < 1 ? 0 : int(found - places.begin()) + 1;
}

int64_t Ranking::GetPoints(const std::string& name) const {
  const int place = Find(name);
  return place ? int64_t(places[size_t(place) - 1].points) : 0;
}

double Ranking::GetSum() const {
  double sum = 0;
  for (const Place& place : places) sum += place.points;
  return sum;
}

// Add sums by name: two members with 30 and 20 points give their guild one place with 50. Players
// without a guild are left out.
Ranking Ranking::OfGuilds() const {
  Ranking guilds;
  for (const Place& place : places)
    if (!place.guild.empty()) guilds.Add({.name = place.guild, .points = place.points});
  return guilds;
}

// The first row whose range has the place wins; without one the result is an empty Value.
Value GetRankAwards(const Value& rows, int place) {
  for (const Value& row : rows)
    if (RankRange::Of(row).Has(place)) return row["awards"];
  return {};
}

// --- activities ---

namespace {
// A null `in` means that the role is in no activity. Join and Leave replace the whole struct, so
// nothing is carried from one activity to the next.
struct TakesPart {
  const TimedActivity* in = nullptr;
  Spot before;
  double unpaid = 0;  // seconds
  double left = 0;    // seconds, if the activity has no rounds
  double since = 0;   // the server's time at which its link was lost
};
}  // namespace

struct TimedActivity::All {
  // Made at first use, so an activity that is a static object of another file can register itself
  // before main, whatever the order of initialization.
  static std::vector<const TimedActivity*>& Get() {
    static std::vector<const TimedActivity*> all;
    return all;
  }
  std::map<const TimedActivity*, Round> rounds;  // shared by all players

  static const TimedActivity* Of(Player& player) { return player.Get<TakesPart>().in; }

  static void OnEnter(Player& player) {
    TakesPart& part = player.Get<TakesPart>();
    if (part.in && part.in->config_.follows) {
      // Time offline counts: with 300 s left and 120 s away, 180 s remain.
      part.left -= player.Get<ServerCalendar>().Now() - part.since;
      if (part.left > 0) part.in->TellInfo(player);  // else Update ends it and tells the player why
    }
    for (const TimedActivity* activity : Get()) {
      Round& round = activity->Get(player);
      if (round.is_open && activity->IsAnnounced(player)) activity->TellOpen(player);
      if (round.ranking.places.empty()) activity->Begin(player);
      if (activity->config_.tell) activity->config_.tell(player, round.ranking);
    }
  }
  // The role returns to the place where it was before. An activity that follows the role goes on.
  static void OnLinkLost(Player& player) {
    TakesPart& part = player.Get<TakesPart>();
    // Set before the returns below, as OnEnter needs it for an activity that follows the role.
    part.since = player.Get<ServerCalendar>().Now();
    if (!part.in || part.in->config_.follows) return;
    if (IsChangingServer(player)) return;  // to another server: OnScene takes it out there
    // Copied first, because Leave clears TakesPart. Leave gets false as the spot is set here
    // directly, without a transfer.
    const Spot before = part.before;
    part.in->Leave(player, false);
    Vanish(player);
    player.Get<Spot>() = before;
  }
  static void UpdateAll(Server& server, double elapsed) {
    for (const TimedActivity* activity : Get()) activity->Advance(server, elapsed);
  }
  static void Update(Player& player, double elapsed) {
    if (IsChangingServer(player)) return;
    if (!Of(player)) JoinGround(player);
    const TimedActivity* in = Of(player);
    if (!in) return;
    // `left` falls only for activities that follow the role; the others run on the clock of their
    // round, in Advance.
    if (in->config_.follows && (player.Get<TakesPart>().left -= elapsed) <= 0) {
      in->Leave(player);
      return Notice(player, "时间已到，没有及时送达");
    }
    // False once the round is over: the role is still in the activity then, but earns nothing and
    // isn't thrown out for what it lacks.
    if (!in->Has(player)) return;
    if (const std::string lack = in->GetLack(player); !lack.empty()) {  // such as after it has quit its guild
      in->Leave(player);
      return Notice(player, lack);
    }
    if (in->config_.pay_interval) in->Pay(player, elapsed);
    if (in->config_.update) in->config_.update(player, elapsed);
  }
  // Activities without an NPC are joined just by being in their scene while a round runs. As the
  // role didn't come from a spot worth keeping, its way back is its home from a cross scene, and
  // the town otherwise.
  static void JoinGround(Player& player) {
    const int scene_id = player.Get<Spot>().scene_id;
    for (const TimedActivity* one : Get()) {
      if (one->config_.npc || one->config_.follows || !one->Covers(scene_id)) continue;
      const Round& round = one->Get(player);
      if (round.is_open && !round.is_over && IsAlive(player) && one->GetLack(player).empty())
        return one->Join(player, IsCross(scene_id) ? GetHome(player) : kTown);
    }
  }
  static void TellLack(Player& player) {  // why the role can't take part here
    for (const TimedActivity* one : Get()) {
      const bool is_ground =
          !one->config_.npc && !one->config_.follows && one->Covers(player.Get<Spot>().scene_id);
      if (!is_ground || !one->Get(player).is_open) continue;
      if (const std::string lack = one->GetLack(player); !lack.empty()) Notice(player, lack);
    }
  }
  static void OnQuit(Player& player, int) {
    if (const TimedActivity* in = Of(player)) in->Leave(player);
  }

  static void OnScene(Player& player) {
    const TimedActivity* in = Of(player);
    if (!in) return TellLack(player);
    // The role is already in another scene, so it mustn't be sent back. If it is in a scene of the
    // activity, `entered` runs here, which Join leaves out when it transfers the role.
    if (!in->Covers(player.Get<Spot>().scene_id))
      in->Leave(player, false);
    else if (in->config_.entered)
      in->config_.entered(player);
  }
  static std::optional<Spot> FindHome(Player& player) {
    const TimedActivity* in = Of(player);
    return in && in->config_.scene_id ? std::optional(GetEntry(player.Get<Spot>().scene_id)) : std::nullopt;
  }
  static void OnRename(Player& player, const NewName& name) {
    for (const TimedActivity* activity : Get()) activity->Get(player).ranking.Rename(name);
  }
  static bool OnTalk(Player& player, const Creature& npc, const std::string& function) {
    const auto found = std::ranges::find(Get(), npc.kind, [](auto* one) { return one->config_.npc; });
    // An empty function is the first talk, which shows the dialog; "enter" is the choice in it.
    // Other functions return false, so they count as not handled here.
    if (found == Get().end() || (!function.empty() && function != "enter")) return false;
    const Config& config = (*found)->config_;
    function.empty() ? Say(player, npc, config.dialog, config.offers) : void((*found)->Enter(player));
    return true;
  }
};

TimedActivity::TimedActivity(Config config) : config_(std::move(config)) {
  // Both statics are initialized by the first activity only, so the handlers are registered once,
  // however many activities follow.
  [[maybe_unused]] static const Answers answers = Answers()
                                                      .Enter(&All::OnEnter)
                                                      .Leave(&All::OnLinkLost)
                                                      .UpdateAll(&All::UpdateAll)
                                                      .Update(&All::Update)
                                                      .On(ActivityCmd::kQuit, &All::OnQuit);
  [[maybe_unused]] static const WorldEvents news =
      WorldEvents().Entered(&All::OnScene).Home(&All::FindHome).Talked(&All::OnTalk).Renamed(&All::OnRename);
  // The list and the keys of `rounds` hold this address, so an activity must neither move nor be
  // destroyed while a server runs.
  All::Get().push_back(this);
}

// An empty string means that nothing is lacking; callers show any other text to the player. The
// level is checked before the guild.
std::string TimedActivity::GetLack(Player& player) const {
  const int64_t level = GetRow()["level"].Int();
  if (player.attrs[OBJ_ATTR::CREATURE_LEVEL] < double(level)) return std::to_string(level) + "级才能参加";
  return config_.needs_guild && People::Me(player).guild.empty() ? "加入行会后才能参加" : "";
}
int TimedActivity::GetType() const { return int(config_.type); }
Value TimedActivity::GetRow() const { return Cfg("StdActivityCfg")[GetType()]; }
// The first call for an activity creates its Round. References stay valid when others are added,
// as std::map doesn't move its elements.
TimedActivity::Round& TimedActivity::Get(Server& server) const { return server.Get<All>().rounds[this]; }
const Ranking& TimedActivity::GetRanking(Server& server) const { return Get(server).ranking; }
double TimedActivity::GetLeft(Player& player) const {
  return config_.follows ? player.Get<TakesPart>().left : Get(player).left;
}
// Stricter than All::Of: false as soon as the round is over, though the player stays in the
// activity until Leave.
bool TimedActivity::Has(Player& player) const { return All::Of(player) == this && !Get(player).is_over; }

// Where the activity has guilds of its own, people without one are spread over them by id: id 7
// with three guilds gets index 1. The same person thus has the same side each time.
std::string TimedActivity::GetSide(const Person& who) const {
  const auto& guilds = config_.guilds;
  return who.guild.empty() && !guilds.empty() ? guilds[size_t(who.id) % guilds.size()] : who.guild;
}
std::string TimedActivity::GetGuild(Player& player) const { return GetSide(People::Me(player)); }

bool TimedActivity::Covers(int scene_id) const {
  if (config_.follows || std::ranges::find(config_.other_scenes, scene_id) != config_.other_scenes.end())
    return true;
  // Without a scene of its own, the activity takes place in the scene of its NPC.
  return scene_id == (config_.scene_id ? config_.scene_id : Cfg("StdNpc")[config_.npc]["scene"].Int());
}
bool TimedActivity::IsOpen(Server& server) const {
  if (config_.is_open) return config_.is_open(server) > 0;
  return OpenTime::IsOpen(GetRow()["tOpenTime"], server.Get<ServerCalendar>().Now());
}

std::vector<Player*> TimedActivity::GetPlayers(Server& server) const {
  std::vector<Player*> players;
  for (const Person* who : People::All(server))
    if (who->player && All::Of(*who->player) == this) players.push_back(who->player);
  return players;
}

// Activities that are open nearly all day aren't announced: the screen would be full of them.
bool TimedActivity::IsAnnounced(Server& server) const {
  constexpr double kLongest = 8 * 3600;
  const double now = server.Get<ServerCalendar>().Now(), second = now - TimeUtil::NowDayTimeStart(now);
  for (const Value& hours : GetRow()["tOpenTime"]["times"]) {
    const double from = OpenTime::GetDayTime(hours[1], hours[2]),
                 to = OpenTime::GetDayTime(hours[3], hours[4]);
    // Only the stretch that contains the present time matters: within one of nine hours the
    // activity isn't announced, within one of two hours it is.
    if (from <= second && second < to && to - from > kLongest) return false;
  }
  return true;
}

void TimedActivity::TellOpen(Player& player) const {
  player.Send(ActivityCmd::kOpen, Get(player).is_open, GetType());
}
void TimedActivity::TellInfo(Player& player) const {
  if (config_.has_own_info) return;
  const double left = std::max(GetLeft(player), 0.);
  player.Send(ActivityCmd::kInfo, GetType(),
              config_.info      ? config_.info(player, left)
              : config_.seconds ? Body(UInt(left))
                                : Body());
}

// --- rounds ---

void TimedActivity::Begin(Server& server) const {
  Round& round = Get(server);
  round.is_over = false;
  const double closes = config_.is_open
                            ? config_.is_open(server)
                            : OpenTime::GetLeft(GetRow()["tOpenTime"], server.Get<ServerCalendar>().Now());
  // A round doesn't outlast the opening hours: one of 600 s that starts 240 s before closing gets
  // 240 s. If the activity is closed, it gets its full length.
  round.left = closes > 0 ? std::min(config_.seconds, closes) : config_.seconds;
  round.until = 0;
  // Only the round's number survives, raised by one; all places go.
  round.ranking = {.round = round.ranking.round + 1};
  constexpr double kLead = 10;  // seconds of points that they have at the start
  double points_per_second = config_.rival;
  for (const Person* who : People::All(server))
    if (who->is_townsman) {
      // Townsmen are rivals of falling strength: with `rival` = 10 the first starts with 100
      // points and gains 10 a second, the second has 80 and 8, the third 64 and 6.4.
      round.ranking.Add({who->name, GetSide(*who), kLead * points_per_second, points_per_second});
      points_per_second *= 0.8;
    }
}

void TimedActivity::Advance(Server& server, double elapsed) const {
  constexpr double kNews = 2;
  Round& round = Get(server);
  const bool is_open = IsOpen(server);
  // True only in the call in which the activity opens or closes. Closing is told to everyone,
  // opening only if it is announced.
  if (std::exchange(round.is_open, is_open) != is_open) {
    for (const Person* who : People::All(server))
      if (who->player && (!is_open || IsAnnounced(server))) TellOpen(*who->player);
    if (!is_open && !config_.follows) End(server);
  }
  if (config_.follows) return;
  const std::vector<Player*> players = GetPlayers(server);
  // For players who have left. Without anybody online `left` stands still, so it could go on another day.
  const bool waits = !round.is_over && server.Get<ServerCalendar>().Now() < round.until;
  // With nobody in it and nobody to wait for, the round begins anew in each call, so its clock
  // stays full until someone joins.
  if (players.empty() && !waits) return Begin(server);
  // `left` serves twice: for the round itself, then for the pause that End sets. Without `seconds`
  // a round has no time limit, but its pause still runs out. Players leave only after the pause;
  // the next call then finds none and begins a new round.
  if ((config_.seconds || round.is_over) && (round.left -= elapsed) <= 0) {
    if (!round.is_over) return End(server);
    for (Player* one : players) Leave(*one);
    return;
  }
  if (round.is_over && config_.scene_id)
    for (Player* one : players) TellExit(*one, round.left, elapsed);
  if (round.is_over) return;
  if (config_.update_all) config_.update_all(server, elapsed);
  // The rivals' points grow in each call, but the places are sorted and told only every kNews
  // seconds.
  for (Ranking::Place& place : round.ranking.places) place.points += place.points_per_second * elapsed;
  if ((round.told += elapsed) < kNews) return;
  round.told = 0;
  round.ranking.Sort();
  if (config_.tell)
    for (Player* one : players) config_.tell(*one, round.ranking);
}

void TimedActivity::AddPoints(Player& player, double points) const {
  // Points after the end of the round, or from players outside the activity, are dropped, so the
  // result stays as it was told.
  if (Has(player)) Get(player).ranking.Add({player.name, GetGuild(player), points});
}

// The players read their result.
void TimedActivity::EndFights(Player& player) const {
  FightMode::Set(player, GetDeed(GetType()), GameEnum::ATTACK_MODE_PEACE);
  for (Creature& who : player.Get<World>().creatures) who.is_fighting = false;
}

void TimedActivity::End(Server& server) const {
  Round& round = Get(server);
  // Both the closing hour and the round's clock can lead here; the exchange lets only the first
  // one tell the result and start the pause.
  if (std::exchange(round.is_over, true)) return;
  round.left = config_.seconds_after_end;
  for (Player* one : GetPlayers(server)) {
    TellInfo(*one);  // before the result, which clears the client's ranking
    if (config_.ended) config_.ended(*one, round.ranking);
    if (config_.tell_pay) config_.tell_pay(*one, 0);
    if (config_.is_duel) EndFights(*one);
  }
}

// --- participants ---

static std::string GetHours(const Value& activity) {
  std::string text;
  for (const Value& hours : activity["tOpenTime"]["times"])
    text += (text.empty() ? "（" : "、") + OpenTime::GetText(hours);
  return text.empty() ? "" : text + "）";
}

bool TimedActivity::CanEnter(Player& player) const {
  const Round& round = Get(player);
  if (!IsAlive(player)) return false;
  const TimedActivity* in = All::Of(player);
  // A role can't join twice, nor leave an errand that follows it for something else, nor take on
  // such an errand inside an activity with its own scene. In other cases Enter takes it out of the
  // old activity.
  const bool is_busy = in && (in == this || in->config_.follows || (in->config_.scene_id && config_.follows));
  const std::string lack = GetLack(player);
  // The first reason that applies is the one shown. Activities that follow the role can be entered
  // outside opening hours.
  const std::string why = is_busy                              ? "请先离开当前的活动"
                          : !lack.empty()                      ? lack
                          : !round.is_open && !config_.follows ? "活动尚未开启" + GetHours(GetRow())
                          : round.is_over                      ? "下一轮即将开始，请稍候"
                                                               : "";
  if (!why.empty()) Notice(player, why);
  return why.empty();
}

bool TimedActivity::Enter(Player& player) const {
  if (!CanEnter(player)) return false;
  if (const TimedActivity* in = All::Of(player)) in->Leave(player);  // such as one in town
  // The spot is read after the old activity is left, not before.
  Join(player, player.Get<Spot>());
  WorldEvents::TellDid(player, "activity");
  return true;
}

void TimedActivity::Join(Player& player, const Spot& before) const {
  player.Get<TakesPart>() = {.in = this, .before = before, .left = config_.seconds};
  // The round's planned end by the calendar. Until then Advance keeps the round and its ranking,
  // even if all its players have left.
  Get(player).until = player.Get<ServerCalendar>().Now() + Get(player).left;
  if (config_.is_duel) FightMode::Set(player, GetDeed(GetType()), GameEnum::ATTACK_MODE_ALL);
  if (config_.tell_pay) config_.tell_pay(player, int(config_.pay_interval));
  // Puts the player into the ranking with 0 points. It must come after TakesPart is set, since
  // AddPoints ignores players who aren't in the activity.
  AddPoints(player, 0);
  WorldEvents::TellDid(player, GetDeed(GetType()));
  if (!Covers(player.Get<Spot>().scene_id))
    Transfer(player, GetEntry(config_.scene_id));
  else if (config_.entered)
    config_.entered(player);
  TellInfo(player);
  if (config_.tell) config_.tell(player, Get(player).ranking);
}

void TimedActivity::Pay(Player& player, double elapsed) const {
  double& unpaid = player.Get<TakesPart>().unpaid;
  if ((unpaid += elapsed) < config_.pay_interval) return;
  // Starts from zero, so time beyond the interval is lost: at an interval of 5 s, 5.3 s pay once
  // and the 0.3 s don't count. Both callbacks below are called unchecked, so an activity with a
  // pay_interval needs them.
  unpaid = 0;
  config_.pay(player);
  config_.tell_pay(player, int(config_.pay_interval));
}

void TimedActivity::Leave(Player& player, bool goes_home) const {
  // Cleared before anything else, so that the callbacks and the scene change below find the role
  // in no activity and don't make it leave again. The copy keeps the way back.
  const TakesPart part = std::exchange(player.Get<TakesPart>(), {});
  FightMode::Reset(player, GetDeed(GetType()));
  if (config_.tell_pay) config_.tell_pay(player, 0);
  if (config_.left) config_.left(player);
  player.Send(ActivityCmd::kLeft);
  if (!goes_home || !config_.scene_id) return;
  // A dead role is revived at its old spot instead of being transferred there.
  player.attrs[OBJ_ATTR::CREATURE_HP_L] > 0 ? Transfer(player, part.before) : Revive(player, part.before);
}

// Inside an activity with its own scene the way back is the spot from before it; elsewhere it is
// `from` itself.
Spot TimedActivity::GetWayBack(Player& player, const Spot& from) {
  const TakesPart& part = player.Get<TakesPart>();
  return part.in && part.in->config_.scene_id && part.in->Covers(from.scene_id) ? part.before : from;
}

// --- a common foe ---

void SharedFoe::Put(Player& player, Creature foe, double most, double life) {
  foe.max_hp = most;
  // hp_ is the HP last accounted for, from which TakeDamageDealt measures.
  foe.hp = hp_ = life;
  foe.respawn_time = 0;
  player.Get<Wounds>().left.erase(foe.kind);  // all players share its HP, so the remembered ones don't count
  id_ = player.Get<World>().Add(player, std::move(foe)).id;
}

bool SharedFoe::IsThere(Player& player) const { return player.Get<World>().Find(id_) != nullptr; }

double SharedFoe::TakeDamageDealt(Player& player) {
  const Creature* foe = player.Get<World>().Find(id_);
  // With hp_ at 1000 and the foe at 940 this returns 60 and remembers 940, so a second call
  // returns 0. A foe whose HP has risen gives 0, not a negative damage.
  return foe ? std::max(std::exchange(hp_, foe->hp) - foe->hp, 0.) : 0;
}

void SharedFoe::KillFor(Player& player) {
  if (Creature* foe = player.Get<World>().Find(id_); foe && foe->hp > 0) KillAtOnce(player, *foe);
}

void SharedFoe::Show(Player& player, double life) {
  Creature* foe = player.Get<World>().Find(id_);
  if (!foe || foe->hp <= 0) return;  // corpses disappear by themselves
  if (life <= 0) return player.Get<World>().Remove(player, id_);
  // hp_ moves along, so that blows of other players don't count as this player's damage. Damage
  // not yet fetched by TakeDamageDealt is lost here, so it must be called first.
  if (life != foe->hp) Change(player, *foe, OBJ_ATTR::CREATURE_HP_L, foe->hp = hp_ = life);
}
