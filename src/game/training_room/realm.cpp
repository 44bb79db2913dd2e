// The training tower at the local server: a fight for each layer, and earnings over time.
#include "core/require.h"
#include "game/nobility/api.h"
#include "game/shen_wei/api.h"
#include "game/training_room/commands.h"
#include "game/training_room/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/people.h"
#include "realm/strength.h"

using enum OBJ_ATTR::Key;
using namespace TrainingCmd;
using namespace TrainingRoom;

namespace {

constexpr int kFuben = 16;

// The state of one player's tower. The outcome of a fight isn't sent where it is decided: a kill,
// a death or the clock sets `result`, and the next Update sends it and clears it.
struct Tower {
  int layer = 0, claimed = 0;
  double since = 0;  // last update of `earned`
  Value earned = Value::NewTable();
  double left = 0;  // seconds for the current layer; 0: none is fought for
  enum { Nothing, Won, Lost } result = Nothing;
};

bool IsThere(Player& player) { return player.Get<Spot>().fuben_id == kFuben; }

// Adds what the tower has earned since the last update, by its current layer.
void Earn(Player& player) {
  Tower& tower = player.Get<Tower>();
  const double now = player.Get<ServerCalendar>().Now(), most = GetCfg()["maxTime"].Num();
  // The clock is moved on even if no layer is cleared yet, so the time before the first victory
  // never pays. A long absence counts for at most maxTime.
  const double seconds = std::min(now - std::exchange(tower.since, now), most);
  if (!tower.layer) return;
  const double more = Cfg("NobilityCfg")[GetNobility(player)]["TrainingAwardAddRate"].Num() / 100;
  int index = 0;
  for (const Value& rate : GetEarnings(tower.layer)) {
    // Rates are per 10000 seconds: a count of 4000000 is 400 a second or 1440000 an hour, and
    // 1584000 with a bonus of 10 percent. The limit is what maxTime would earn at the present
    // layer and bonus.
    const double most_count = rate["count"].Num() / 10000 * most * (1 + more),
                 gain = rate["count"].Num() / 10000 * seconds;
    Value sum = tower.earned[++index]
                    ? tower.earned[index].Copy()
                    : Value{{"type", rate["type"]}, {"id", rate["id"]}, {"count", 0.}, {"more", 0.}};
    // Sums stay fractional, so that frequent questions, each for a second or less, lose nothing to
    // rounding.
    sum.Set("count", std::min(sum["count"].Num() + gain * (1 + more), most_count));
    sum.Set("more", std::min(sum["more"].Num() + gain * more, sum["count"].Num()));
    tower.earned.Set(index, sum);
  }
}

void TellEarned(Player& player) {
  Earn(player);
  Lot<Earned> list;
  // Fractions are cut off in the message only; the stored sums keep them.
  for (const Value& sum : player.Get<Tower>().earned)
    list.Push(
        {UChar(sum["type"].Int()), UInt(sum["id"].Int()), LL(sum["count"].Num()), UInt(sum["more"].Num())});
  player.Send(kEarned, list);
}

void TakeEarned(Player& player) {
  Earn(player);
  // Empties the store before anything is given. Fractions below one are dropped with it, and the
  // closing TellEarned shows the client the new start.
  const Value earned = std::exchange(player.Get<Tower>().earned, Value::NewTable());
  bool has_any = false;
  for (const Value& sum : earned)
    if (const int64_t count = int64_t(sum["count"].Num())) {
      Give(player, {{"type", sum["type"]}, {"id", sum["id"]}, {"count", count}});
      has_any = true;
    }
  if (!has_any) Notice(player, "还没有可领取的收益");
  TellEarned(player);
}

// Starts the fight for the layer after the last cleared one. It ends silently if there is no such
// layer, the wings are too low or the dungeon can't be entered.
void Challenge(Player& player) {
  Tower& tower = player.Get<Tower>();
  const Value next = GetLayer(tower.layer + 1);
  if (!next || player.attrs[ACTOR_SWING_LEVEL] < next["needWingLev"].Num()) return;
  // The dungeon lasts a second longer than the fight, so Update can declare the defeat while the
  // player is still inside.
  if (!EnterDungeon(player, {.id = kFuben, .seconds = kSeconds + 1})) return;
  // Set only after entering has succeeded, since a time above 0 means that a fight is on.
  tower.left = kSeconds;
  const Tile here = GetEntry(player.Get<Spot>().scene_id).at;
  constexpr int kFirst = 18, kHarder = 2;  // level of the first guard, and levels per layer
  // The first guard has level 18, the one of the sixth layer 18 + 2 * 5 = 28. Its life is replaced
  // below by a value of its own for each layer.
  Creature guard =
      MakeGuard(player, int(next["nBossId"].Int()), {here.x, here.y + 6}, kFirst + kHarder * tower.layer);
  guard.hp = guard.max_hp = GetGuardLife(tower.layer + 1);
  player.Get<World>().Add(player, std::move(guard));
}

void Update(Player& player, double elapsed) {
  Tower& tower = player.Get<Tower>();
  // Falls to 0 or below just once: with 0.05 seconds left and 0.1 elapsed it becomes -0.05, a
  // defeat, and is set to 0 below.
  if (tower.left > 0 && (tower.left -= elapsed) <= 0) tower.result = Tower::Lost;
  const auto result = std::exchange(tower.result, Tower::Nothing);
  if (result == Tower::Nothing) return;
  tower.left = 0;
  player.Send(kResult, result == Tower::Won, tower.layer);
}

// Any kill in the tower wins while a fight is on, as there is one guard for each layer.
void Win(Player& player, Kill&) {
  Tower& tower = player.Get<Tower>();
  if (!IsThere(player) || tower.left <= 0) return;
  // Has to come before the layer rises, so that the time until now is paid at the old rate.
  Earn(player);
  Give(player, GetLayer(++tower.layer)["awards"]);
  tower.result = Tower::Won;
  constexpr double kGoesOn = 18;  // seconds; the next layer begins after 5, before the warning of the exit
  SetDungeonTime(player, kGoesOn);
  WorldEvents::TellDid(player, "tower");
  // Ends the fight: neither the clock nor a later death can turn the victory into a defeat.
  tower.left = 0;
}

void TakeMilestone(Player& player, int layer) {
  Tower& tower = player.Get<Tower>();
  // Milestones are claimed in order and once each. In steps of 5, a role at layer 12 that has
  // claimed nothing can ask for 5 but not yet for 10, and a second request for 5 is refused.
  if (layer != tower.claimed + kMilestone || layer > tower.layer ||
      !HasRoom(player, GetCfg()["addLayerAwards"]))
    return;
  tower.claimed = layer;
  Give(player, GetCfg()["addLayerAwards"]);
  player.Send(kClaimed, layer);
}

// The layers of townsfolk depend on their levels.
void TellRank(Player& player) {
  constexpr size_t kPlaces = 20;
  std::vector<std::pair<int, std::string>> ranks;
  for (Person* who : People::All(player)) {
    const int layer = who->is_townsman ? int(who->Attr(CREATURE_LEVEL)) / 8 : who->Get<Tower>().layer;
    // Layers are negated so that the ascending sort puts the highest first and orders equal ones
    // by name.
    if (layer) ranks.emplace_back(-layer, who->name);
  }
  std::ranges::sort(ranks);
  ranks.resize(std::min(ranks.size(), kPlaces));
  Lot<Ranked> list;
  size_t mine = 0;
  for (const auto& [layer, name] : ranks) {
    list.Push({name, UShort(-layer)});
    // The count after adding is the rank, from 1. It stays 0 for a player beyond the listed
    // places.
    if (name == player.name) mine = list.Count();
  }
  player.Send(kRanks, mine, list);
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              const Tower& tower = player.Get<Tower>();
                              player.Send(kLayers, tower.layer, tower.claimed);
                            })
                            .On(kFight, &Challenge)
                            .On(kTakeEarned, &TakeEarned)
                            .On(kClaim, &TakeMilestone)
                            .On(kAskRanks, &TellRank)
                            .On(kAskEarned, &TellEarned)
                            .Update(&Update);
const WorldEvents news = WorldEvents()
                             .Killed(&Win)
                             .Entered([](Player& player) {
                               // Whoever leaves during a fight gets no result; the attempt just
                               // ends.
                               if (!IsThere(player)) player.Get<Tower>().left = 0;
                             })
                             .Died([](Player& player, const std::string&) {
                               // After a victory no time is left, so a death then changes nothing.
                               if (player.Get<Tower>().left > 0) player.Get<Tower>().result = Tower::Lost;
                             });

const ShenWeiMeasure climbed{ShenWeiQuest::Tower,
                             [](Player& player, int64_t) { return player.Get<Tower>().layer; }};

}  // namespace
