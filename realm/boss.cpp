#include "realm/boss.h"

#include <cstring>

#include "core/require.h"
#include "game/boss/api.h"
#include "realm/bag.h"
#include "realm/boss_owner.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/drops.h"
#include "realm/dungeon.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

static std::vector<const BossLine*> all_lines;

BossLine::BossLine(Config config) : config_(std::move(config)) {
  all_lines.push_back(this);
  Answers answers;
  answers.Enter([this](Player& player) {
    Tell(player);
    TellFlags(player);
  });
  answers.Update([this](Player& player, double elapsed) { Update(player, elapsed); });
  if (config_.tries.told)
    answers.Day([this](Player& player) {
      State& state = Get(player);
      if (player.Get<ServerCalendar>().IsNewDay(state.day)) state.won = state.helped = 0;
      TellTries(player);
    });
  if (config_.enter.cmd_id)
    answers.On(config_.enter, [this](Player& player, int layer, int boss) {
      Enter(player, std::max(layer, 1), std::max(boss, 1));
    });
  if (config_.query.cmd_id)
    answers.On(config_.query, [this](Player& player, int layer, int) { Tell(player, layer); });
  WorldEvents()
      .Entered([this](Player& player) { OnEntered(player); })
      .Killed([this](Player& player, Kill& kill) { OnKilled(player, kill); });
}

const std::vector<const BossLine*>& BossLine::All() { return all_lines; }

// --- bosses of a line ---

Value BossLine::GetBosses(Player& player, const Value& layer) const {
  return BossLayers::GetBosses(config_.boss_row ? config_.boss_row(player, layer) : layer);
}

template <class F>
void BossLine::ForAll(Player& player, F call) const {
  int layer = 0;
  for (const Value& row : config_.layers(player)) {
    ++layer;
    int boss = 0;
    for (const Value& of : GetBosses(player, row)) call(layer, ++boss, row, of);
  }
}

// At first a layer's first boss is alive, the second appears soon, the third a while later. Bosses for beginners are flagged.
BossLine::State& BossLine::Get(Player& player) const {
  struct All {
    std::map<const BossLine*, State> of_line;
  };
  State& state = player.Get<All>().of_line[this];
  if (!std::exchange(state.has_begun, true))
    ForAll(player, [&](int layer, int boss, const Value& row, const Value& of) {
      constexpr double kFirst[] = {0, 30, 600};
      const bool is_flagged = (of["remindLevS"] ? of : row)["remindLevS"] == 0;
      state.bosses[{layer, boss}] = {.left = kFirst[(boss - 1) % 3], .flag = is_flagged};
    });
  return state;
}

// --- messages to the client ---

// A boss that has no scene today respawns tomorrow at the earliest.
std::vector<BossTime> BossLine::GetTimes(Player& player, int wanted) const {
  const auto& calendar = player.Get<ServerCalendar>();
  const double tomorrow = calendar.Today() + 86400 - calendar.Now();
  std::vector<BossTime> times;
  ForAll(player, [&](int layer, int boss, const Value& at, const Value& row) {
    const Rest& rest = Get(player).bosses[{layer, boss}];
    const double left = BossLayers::GetScenes(at, row).empty() ? tomorrow : rest.left;
    if (!wanted || wanted == layer)
      times.push_back({layer, boss, BossLayers::GetMonster(row), left, rest.flag, config_.tombs && left > 0});
  });
  return times;
}

void BossLine::Send(Player& player, const TimesCommand& news, std::vector<BossTime> times) const {
  if (news.send) news.send(player, {.bosses = std::move(times), .zone = config_.zone});
}

void BossLine::Tell(Player& player, int layer) const {
  if (std::strchr(config_.list.form, '#')) return Send(player, config_.list, GetTimes(player, layer));
  const int first = layer ? layer : 1, last = layer ? layer : int(config_.layers(player).Count());
  for (int one = first; one <= last; ++one)
    if (auto times = GetTimes(player, one); !times.empty())  // after many merges a layer may have no bosses
      Send(player, config_.list, std::move(times));
}

int BossLine::CountAlive(Player& player, int layer) const {
  return int(
      std::ranges::count_if(GetTimes(player, layer), [](const BossTime& time) { return time.left <= 0; }));
}

void BossLine::TellOne(Player& player, int layer, int boss) const {
  if (config_.changed) config_.changed(player, layer);
  const std::vector<BossTime> times = GetTimes(player, layer);
  if (size_t(boss) > times.size()) return;  // other days may have more bosses
  Send(player, config_.update, {times[size_t(boss - 1)]});
}

// --- the player's flags ---

namespace {
const Answers flags =
    Answers().On(BossCmd::kSetFlag, [](Player& player, int kind, int boss, int layer, bool on) {
      for (const BossLine* line : BossLine::All())
        if (line->GetConfig().kind == kind)
          line->GetConfig().one_flag ? line->SetFlag(player, boss, 1, on)
                                     : line->SetFlag(player, layer, boss, on);
    });
}  // namespace

void BossLine::SetFlag(Player& player, int layer, int boss, bool on) const {
  const auto rest = Get(player).bosses.find({layer, boss});
  if (rest != Get(player).bosses.end()) rest->second.flag = on;
}

void BossLine::TellFlags(Player& player) const {
  if (!config_.kind) return;
  std::map<int, Lot<bool>> layers;
  for (const BossTime& time : GetTimes(player, 0))
    if (!config_.one_flag || time.boss == 1)
      layers[Boss::HasAllLayers(config_.kind) ? 0 : time.layer].Push(time.flag);
  for (const auto& [layer, marks] : layers) player.Send(BossCmd::kFlags, config_.kind, layer, marks);
}

// --- wins per day ---

void BossLine::TellTries(Player& player) const {
  player.Send(*config_.tries.told, Get(player).won, Get(player).helped);
}

int64_t BossLine::UseTry(Player& player) const {
  constexpr int64_t kAll = 99;
  if (!config_.tries.told) return kAll;
  State& state = Get(player);
  const Value most = Cfg(config_.tries.table),
              noble = Cfg("NobilityCfg")[int(player.attrs[ACTOR_NOBILITY_LEVEL])];
  const bool wins = state.won < most["awardTimes"].Int() + noble[config_.tries.right].Int();
  if (!wins && state.helped >= most["partTimes"].Int())
    return Notice(player, "今日次数已用尽，首领只留下普通掉落"), 0;
  if (!wins) Notice(player, "归属次数已用尽，只获得协助的掉落");
  ++(wins ? state.won : state.helped);
  TellTries(player);
  return wins ? kAll : 1;
}

// --- the way there and back ---

// Some bosses stand in a dungeon, where each player fights alone; 0: this one doesn't.
static int GetDungeon(const Value& boss) { return int(boss["nFbId"].Int()); }

static bool IsAt(const Spot& spot, const Value& layer, const Value& boss) {
  const std::vector<int> scenes = BossLayers::GetScenes(layer, boss);
  return spot.fuben_id == GetDungeon(boss) && std::ranges::find(scenes, spot.scene_id) != scenes.end();
}

bool BossLine::Enter(Player& player, int layer, int boss) const {
  const Value row = config_.layers(player)[layer], of = GetBosses(player, row)[boss];
  if (!of || !CanEnterDungeon(player)) return false;
  if ((config_.can_enter && !config_.can_enter(player, row)) ||
      (config_.can_fight && !config_.can_fight(player, of)))
    return Notice(player, "条件不足，无法进入"), false;
  const std::vector<int> scenes = BossLayers::GetScenes(row, of);
  if (scenes.empty()) return false;
  if (scenes[0] == player.Get<Spot>().scene_id) return Notice(player, "你已在该首领所在之处"), false;
  const Value price = config_.price ? config_.price(row, of) : Value();
  if (price && !Pay(player, price)) return Notice(player, "所需道具不足"), false;
  constexpr int kVisit = 1800;  // seconds: its panel lets the role stay for ten minutes after the fight
  if (const int dungeon = GetDungeon(of))
    EnterDungeon(player, {.id = dungeon, .scene_id = scenes[0], .seconds = kVisit});
  else
    VisitScene(player, scenes[0]);
  if (config_.entered) config_.entered(player, layer, boss);
  return true;
}

// --- bosses and tombs in the scene ---

// If other roles are in the scene, every second boss belongs to one of them from the start.
static void LetRivalsBegin(Player& player, const Creature& boss) {
  struct Contests {
    std::map<int, int> begun;  // by monster
  };
  auto is_rival = [](const Creature& who) {
    return who.type == EntityType::Role && who.hp > 0 && !who.serves.power;
  };
  const auto& there = player.Get<World>().creatures;
  const auto rival = std::ranges::find_if(there, is_rival);
  if (rival != there.end() && player.Get<Contests>().begun[boss.kind]++ % 2)
    GiveBoss(player, boss.id, *rival);
}

void BossLine::AddBoss(Player& player, const Value& row) const {
  const Value at = BossLayers::GetPlace(row);
  Creature boss = MakeBoss(BossLayers::GetMonster(row), {int(at[1].Int()), int(at[2].Int())});
  boss.respawn_time = 0;
  if (config_.points == ACTOR_DOMINION_POWER)  // the client shows it over the boss
    boss.attrs[ACTOR_DOMINION_COST] = double(BossLayers::GetPoints(row));
  World& world = player.Get<World>();
  const auto tomb = std::ranges::find(world.creatures, boss.kind, &Creature::tomb_of);
  if (tomb != world.creatures.end()) world.Remove(player, tomb->id);
  LetRivalsBegin(player, world.Add(player, std::move(boss)));
}

void BossLine::AddTomb(Player& player, const Value& row) const {
  constexpr int kStone = 3;
  const Value at = BossLayers::GetPlace(row);
  Creature tomb = MakeMonster(kStone, {int(at[1].Int()), int(at[2].Int())});
  tomb.tomb_of = BossLayers::GetMonster(row);
  tomb.name = "首领之墓";
  tomb.respawn_time = 0;
  player.Get<World>().Add(player, std::move(tomb));
}

void BossLine::OnEntered(Player& player) const {
  ForAll(player, [&](int layer, int boss, const Value& row, const Value& of) {
    const bool is_here = IsAt(player.Get<Spot>(), row, of);
    if (!is_here) return;
    if (!IsDead(player, layer, boss))
      AddBoss(player, of);
    else if (config_.tombs)
      AddTomb(player, of);
  });
}

void BossLine::OnKilled(Player& player, Kill& kill) const {
  ForAll(player, [&](int layer, int boss, const Value& row, const Value& of) {
    if (BossLayers::GetMonster(of) != kill.monster_id || !IsAt(kill.at, row, of)) return;
    const bool is_early = IsOpenDay(player, "CondId408");  // the first days after a merge
    Get(player).bosses[{layer, boss}].left = config_.respawn_time / (is_early ? 2 : 1);
    TellOne(player, layer, boss);
    if (std::strchr(config_.update.form, 's')) Tell(player);  // `update` has no seconds, but the list does
    if (config_.tombs) AddTomb(player, of);
    if (!OwnsBoss(player, kill.obj_id)) return Notice(player, "首领归属他人，没有获得首领的掉落");
    const double costs = double(BossLayers::GetPoints(of));
    if (config_.points && player.attrs[config_.points] < costs)
      return Notice(player, BossLayers::GetPointsName(config_.points) + "不足，首领只留下普通掉落");
    if (config_.item_cost && !Pay(player, config_.item_cost(row, of)))
      return Notice(player, "所需道具不足，首领只留下普通掉落");
    if (config_.points) player.SetAttr(config_.points, player.attrs[config_.points] - costs);
    if (config_.pay_kill && !config_.pay_kill(player, kill, layer, boss)) return;
    const Value boss_row = config_.boss_row ? config_.boss_row(player, row) : row;
    int64_t falls = UseTry(player);
    for (const Value& drop : BossLayers::GetDrops(boss_row, of))
      if (falls-- > 0) PutDown(player, kill.at, drop);
    if (config_.killed) config_.killed(player, layer, boss);
  });
}

double BossLine::GetLeft(Player& player, int layer, int boss) const {
  return Get(player).bosses[{layer, boss}].left;
}

bool BossLine::Revive(Player& player, int monster, const Value& price) const {
  std::pair<int, int> found;
  ForAll(player, [&](int layer, int boss, const Value&, const Value& of) {
    if (BossLayers::GetMonster(of) == monster && IsDead(player, layer, boss)) found = {layer, boss};
  });
  if (!found.first || !Pay(player, price[1])) return false;
  return Respawn(player, found.first, found.second), true;
}

void BossLine::Respawn(Player& player, int layer, int boss) const {
  Rest& rest = Get(player).bosses[{layer, boss}];
  if (rest.left <= 0) return;
  rest.left = 0;
  TellOne(player, layer, boss);
  const Value row = config_.layers(player)[layer], of = GetBosses(player, row)[boss];
  if (IsAt(player.Get<Spot>(), row, of)) AddBoss(player, of);
}

void BossLine::Update(Player& player, double elapsed) const {
  std::vector<std::pair<int, int>> back;
  for (auto& [place, rest] : Get(player).bosses)
    if (rest.left > 0 && (rest.left -= elapsed) <= 0) {
      rest.left = 1e-9;
      back.push_back(place);
    }
  for (auto [layer, boss] : back) Respawn(player, layer, boss);
}
