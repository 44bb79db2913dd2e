// The mine at the local server: each role has its own veins there, a few times each day.
#include "core/game_math.h"
#include "core/require.h"
#include "game/dungeon/api.h"
#include "game/mining/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/talk.h"

namespace {

constexpr int kKeeper = 8106, kVein = 11510;

// Held for each player. `pick` starts at 1, the first row of `picks`; `visits` starts anew each
// day and `won` at each visit.
struct Mine {
  int pick = 1, visits = 0;
  double day = 0;
  int won = 0;  // in this visit
};

Value MineCfg() { return Cfg("miningCfg"); }

// The veins left are not stored but counted among the creatures of the player's world, so Enter
// calls this after EnterDungeon.
void Tell(Player& player) {
  const Mine& mine = player.Get<Mine>();
  const auto left = std::ranges::count(player.Get<World>().creatures, kVein, &Creature::kind);
  player.Send(MiningCmd::kState, mine.pick, mine.visits, mine.won, left);
}

// Tells the client even if the day is the same, so that it gets its state.
void BeginDay(Player& player) {
  Mine& mine = player.Get<Mine>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.visits = 0;
  Tell(player);
}

// EnterDungeon stands last in the condition because it acts; a visit is counted only if it
// succeeds. With `dayTimes` 3, visits 0, 1 and 2 pass and 3 is refused.
void Enter(Player& player) {
  Mine& mine = player.Get<Mine>();
  const Value cfg = MineCfg();
  if (mine.visits >= cfg["dayTimes"].Int() || player.attrs[OBJ_ATTR::CREATURE_LEVEL] < cfg["openLev"].Num() ||
      !EnterDungeon(player, {.id = FubenID::MINING, .seconds = int(cfg["seconds"].Int())}))
    return;
  ++mine.visits;
  mine.won = 0;
  Tell(player);
}

// Common ore always comes, rare ore on top of it. With a `rate` of 5 the rolls 1 to 5 win. A
// `count` of 3 with a rare piece raises `won` by 4; the client needs that rise to go on to the
// next vein.
void Dig(Player& player, const Creature& thing) {
  if (thing.kind != kVein) return;
  Mine& mine = player.Get<Mine>();
  const Value cfg = MineCfg(), pick = cfg["picks"][mine.pick];
  const bool is_rare = GameMath::Rand(1, 100) <= pick["rate"].Int();
  Give(player, {{"type", 0}, {"id", cfg["common"]}, {"count", pick["count"]}});
  if (is_rare) Give(player, {{"type", 0}, {"id", cfg["rare"]}, {"count", 1}});
  mine.won += int(pick["count"].Int()) + is_rare;
  WorldEvents::TellDid(player, "mine");
  Tell(player);
}

// The test for a next pick comes before Pay, so nothing is taken at the last one. `pick` is a
// reference, so the increment changes the stored pick.
void ChangePick(Player& player) {
  int& pick = player.Get<Mine>().pick;
  const Value next = MineCfg()["picks"][pick + 1];
  if (!next || !Pay(player, next["consume"])) return;
  ++pick;
  Tell(player);
}

const Answers answers =
    Answers().Day(&BeginDay).On(MiningCmd::kEnter, &Enter).On(MiningCmd::kBetterPick, &ChangePick);
const WorldEvents news =
    WorldEvents().Gathered(&Dig).Talked([](Player& player, const Creature& npc, const std::string&) {
      if (npc.kind != kKeeper) return false;
      Say(player, npc, NPC_DIALOG_TYPE::MINING);
      return true;
    });

}  // namespace
