#include "realm/activity.h"

#include "core/common_const.h"
#include "core/open_time.h"
#include "core/require.h"
#include "realm/calendar.h"
#include "realm/people.h"
#include "realm/talk.h"

// --- rankings ---

void Ranking::Add(const Place& place) {
  const auto found = std::ranges::find(places, place.name, &Place::name);
  if (found == places.end())
    places.push_back(place);
  else
    found->points += place.points;
  Sort();
}
void Ranking::Sort() { std::ranges::stable_sort(places, std::greater(), &Place::points); }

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

Ranking Ranking::OfGuilds() const {
  Ranking guilds;
  for (const Place& place : places)
    if (!place.guild.empty()) guilds.Add({.name = place.guild, .points = place.points});
  return guilds;
}

Value GetRankAwards(const Value& rows, int place) {
  for (const Value& row : rows)
    if (place && (row["rank"] == place ||
                  (row["rankList"][1].Int(place + 1) <= place && place <= row["rankList"][2].Int())))
      return row["awards"];
  return {};
}

// --- activities ---

namespace {
struct TakesPart {
  const TimedActivity* in = nullptr;
  Spot before;
  double mode = 0;  // in which it fought players
  double left = 0;  // seconds, of one without rounds
};
}  // namespace

struct TimedActivity::All {
  static std::vector<const TimedActivity*>& Get() {
    static std::vector<const TimedActivity*> all;
    return all;
  }
  std::map<const TimedActivity*, Round> rounds;  // of a server

  static const TimedActivity* Of(Player& player) { return player.Get<TakesPart>().in; }

  static void OnEnter(Player& player) {
    for (const TimedActivity* activity : Get()) {
      Round& round = activity->Get(player);
      if (round.is_open) activity->TellOpen(player);
      if (round.ranking.places.empty()) activity->Begin(player);
      if (activity->config_.tell) activity->config_.tell(player, round.ranking);
    }
  }
  // It comes back to where it was before.
  static void OnLinkLost(Player& player) {
    const TakesPart part = player.Get<TakesPart>();
    if (!part.in) return;
    part.in->Leave(player, false);
    if (part.in->config_.follows) return;
    Vanish(player);
    player.Get<Spot>() = part.before;
  }
  static void Live(Player& player, double elapsed) {
    if (People::IsFirst(player))
      for (const TimedActivity* activity : Get()) activity->Advance(player, elapsed);
    const TimedActivity* in = Of(player);
    if (!in) return;
    if (in->config_.follows && (player.Get<TakesPart>().left -= elapsed) <= 0) return in->Leave(player);
    if (in->Has(player) && in->config_.live) in->config_.live(player, elapsed);
  }
  static void OnQuit(Player& player, MsgReader&) {
    if (const TimedActivity* in = Of(player)) in->Leave(player);
  }

  static void OnScene(Player& player) {
    const TimedActivity* in = Of(player);
    if (!in) return;
    if (!in->Covers(player.Get<Spot>().scene_id))
      in->Leave(player, false);
    else if (in->config_.entered)
      in->config_.entered(player);
  }
  static std::optional<Spot> FindHome(Player& player) {
    const TimedActivity* in = Of(player);
    return in && !in->config_.follows ? std::optional(GetEntry(player.Get<Spot>().scene_id)) : std::nullopt;
  }
  static bool OnTalk(Player& player, const Creature& npc, const std::string& function) {
    const auto found = std::ranges::find(Get(), npc.kind, [](auto* one) { return one->config_.npc; });
    if (found == Get().end()) return false;
    function.empty() ? Say(player, npc, (*found)->config_.dialog, "enter") : void((*found)->Enter(player));
    return true;
  }
};

TimedActivity::TimedActivity(Config config) : config_(std::move(config)) {
  [[maybe_unused]] static const Answers answers = Answers(ProtocolIDConst::Activity)
                                                      .Enter(&All::OnEnter)
                                                      .Leave(&All::OnLinkLost)
                                                      .Live(&All::Live)
                                                      .On(20, &All::OnQuit);
  [[maybe_unused]] static const WorldNews news =
      WorldNews(ProtocolIDConst::Activity).Entered(&All::OnScene).Home(&All::FindHome).Talked(&All::OnTalk);
  All::Get().push_back(this);
}

int TimedActivity::GetType() const { return int(Cfg("StdActivityCfg")[config_.name]["id"].Int()); }
TimedActivity::Round& TimedActivity::Get(Player& player) const {
  return player.server->Get<All>().rounds[this];
}
const Ranking& TimedActivity::GetRanking(Player& player) const { return Get(player).ranking; }
bool TimedActivity::Covers(int scene_id) const {
  return config_.follows || scene_id == config_.scene_id ||
         std::ranges::find(config_.also, scene_id) != config_.also.end();
}
double TimedActivity::GetLeft(Player& player) const {
  return config_.follows ? player.Get<TakesPart>().left : Get(player).left;
}
bool TimedActivity::Has(Player& player) const { return All::Of(player) == this && !Get(player).is_over; }

std::vector<Player*> TimedActivity::GetPlayers(Player& player) const {
  std::vector<Player*> players;
  for (const Person* who : People::All(player))
    if (who->player && All::Of(*who->player) == this) players.push_back(who->player);
  return players;
}

void TimedActivity::TellOpen(Player& player) const {
  player.Send(50, Char(Get(player).is_open), Char(GetType()));
}
void TimedActivity::TellInfo(Player& player) const {
  player.Send(21, UInt(GetType()), UInt(std::max(GetLeft(player), 0.)),
              config_.info ? config_.info(player) : Body());
}

// --- rounds ---

void TimedActivity::Begin(Player& player) const {
  Round& round = Get(player);
  round.is_over = false;
  round.left = config_.seconds;
  round.ranking = {.round = round.ranking.round + 1};
  constexpr double kLead = 10;  // seconds by which they are ahead
  double grows = config_.rival;
  for (const Person* who : People::All(player))
    if (who->is_townsman) round.ranking.Add({who->name, who->guild, kLead * grows, grows}), grows *= 0.8;
}

void TimedActivity::Advance(Player& player, double elapsed) const {
  constexpr double kNews = 2;
  Round& round = Get(player);
  const Value hours = Cfg("StdActivityCfg")[config_.name]["tOpenTime"];
  const bool is_open = OpenTime::IsOpen(hours, player.Get<ServerCalendar>().Now());
  if (std::exchange(round.is_open, is_open) != is_open) {
    for (const Person* who : People::All(player))
      if (who->player) TellOpen(*who->player);
    if (!is_open && !config_.follows) End(player);
  }
  if (config_.follows) return;
  const std::vector<Player*> players = GetPlayers(player);
  if (players.empty()) return Begin(player);
  if ((round.left -= elapsed) <= 0) {
    if (!round.is_over) return End(player);
    for (Player* one : players) Leave(*one);
    return;
  }
  if (round.is_over) return;
  for (Ranking::Place& place : round.ranking.places) place.points += place.grows * elapsed;
  if ((round.told += elapsed) < kNews) return;
  round.told = 0;
  round.ranking.Sort();
  if (config_.tell)
    for (Player* one : players) config_.tell(*one, round.ranking);
}

void TimedActivity::AddPoints(Player& player, double points) const {
  if (Has(player)) Get(player).ranking.Add({player.name, People::Me(player).guild, points});
}

void TimedActivity::End(Player& player) const {
  constexpr double kPause = 15;  // to take what lies there
  Round& round = Get(player);
  if (std::exchange(round.is_over, true)) return;
  round.left = kPause;
  for (Player* one : GetPlayers(player)) {
    if (config_.ended) config_.ended(*one, round.ranking);
    TellInfo(*one);
  }
}

// --- who takes part ---

bool TimedActivity::CanEnter(Player& player) const {
  const Value level = Cfg("StdActivityCfg")[config_.name]["level"];
  const Round& round = Get(player);
  if (player.attrs[OBJ_ATTR::CREATURE_HP_L] <= 0) return false;
  const std::string why = All::Of(player) ? "请先离开当前的活动"
                          : player.attrs[OBJ_ATTR::CREATURE_LEVEL] < level.Num() ? level.Str() + "级才能参加"
                          : !round.is_open && !config_.follows                   ? "活动尚未开启"
                          : round.is_over ? "下一轮即将开始，请稍候"
                                          : "";
  if (!why.empty()) Notice(player, why);
  return why.empty();
}

bool TimedActivity::Enter(Player& player) const {
  if (!CanEnter(player)) return false;
  player.Get<TakesPart>() = {this, player.Get<Spot>(), player.attrs[OBJ_ATTR::ACTOR_PK_MODE],
                             config_.seconds};
  if (config_.is_duel) player.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
  AddPoints(player, 0);
  if (!config_.follows)
    Transfer(player, GetEntry(config_.scene_id));
  else if (config_.entered)
    config_.entered(player);
  TellInfo(player);
  if (config_.tell) config_.tell(player, Get(player).ranking);
  return true;
}

void TimedActivity::Leave(Player& player, bool goes_home) const {
  const TakesPart part = std::exchange(player.Get<TakesPart>(), {});
  if (config_.is_duel) player.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, part.mode);
  if (config_.left) config_.left(player);
  player.Send(22);
  if (!goes_home || config_.follows) return;
  player.attrs[OBJ_ATTR::CREATURE_HP_L] > 0 ? Transfer(player, part.before) : Revive(player, part.before);
}

// --- a common foe ---

void CommonFoe::Put(Player& player, Creature foe, double most, double life) {
  foe.max_hp = most;
  foe.hp = hp_ = life;
  foe.back = 0;
  id_ = player.Get<World>().Add(player, std::move(foe)).id;
}

bool CommonFoe::IsThere(Player& player) const { return player.Get<World>().Find(id_) != nullptr; }

double CommonFoe::TakeDealt(Player& player) {
  const Creature* foe = player.Get<World>().Find(id_);
  return foe ? std::max(std::exchange(hp_, foe->hp) - foe->hp, 0.) : 0;
}

void CommonFoe::Show(Player& player, double life) {
  Creature* foe = player.Get<World>().Find(id_);
  if (!foe || foe->hp <= 0) return;  // a body goes by itself
  if (life <= 0) return player.Get<World>().Remove(player, id_);
  if (life != foe->hp) Change(player, *foe, OBJ_ATTR::CREATURE_HP_L, foe->hp = hp_ = life);
}
