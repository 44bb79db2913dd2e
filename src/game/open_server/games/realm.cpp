// The games of a new server's carnival at the local server.
#include "core/game_math.h"
#include "core/require.h"
#include "game/boss/wild/types.h"
#include "game/open_server/games/commands.h"
#include "game/open_server/games/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/hunt_wheel.h"
#include "realm/world.h"

namespace {

// --- the bounty on bosses ---

struct Bounty {
  // Places count from 1 in the order of allBoss, and the client uses the same numbers for its own
  // list.
  std::set<int> dead;  // places of the list
  int claimed = 0;
};

void TellBounty(Player& player) {
  const auto& bounty = player.Get<Bounty>();
  player.Send(GamesCmd::kBounties, bounty.claimed, bounty.dead);
}

// Compares one kill with the whole list and does not stop at a match, so a kill can fill several
// places. An entry with nBossId wants that monster; one without it takes a boss killed in the
// scene found by nMain and nGrade.
void CountBoss(Player& player, const Kill& kill) {
  int place = 0;
  for (const Value& boss : Cfg("SportsActivityCfg")["BossWanted"]["allBoss"]) {
    ++place;
    const bool is_it =
        boss["nBossId"]
            ? boss["nBossId"].Int() == kill.monster_id
            : kill.is_boss &&
                  WildBosses::GetScene(boss["nMain"], boss["nGrade"])["nSceneId"].Int() == kill.at.scene_id;
    // The insert succeeds just once for a place, so a second kill sends nothing. The client adds
    // one to its count on kDead without looking for repeats, so this check keeps the two counts
    // equal.
    if (is_it && player.Get<Bounty>().dead.insert(place).second) player.Send(GamesCmd::kDead, place);
  }
}

// The request names no tier: the next one is claimed + 1, which forces the order. After the last
// tier the row is nil and the claim is refused. Kills are not used up, so needCount is compared
// with the total number of dead places.
void ClaimBounty(Player& player) {
  auto& bounty = player.Get<Bounty>();
  const Value tier = Cfg("SportsActivityCfg")["BossWanted"]["allAwards"][bounty.claimed + 1];
  if (!IsOpenDay(player, "CondOSWanted") || !tier || int64_t(bounty.dead.size()) < tier["needCount"].Int() ||
      !HasRoom(player, tier["awards"]))
    return;
  ++bounty.claimed;
  GiveReward(player, tier["awards"]);
  player.Send(GamesCmd::kBountyClaimed, bounty.claimed);
}

// --- the lucky roll: some rolls each day, and more for recharging ---

struct Rolls : Claims {
  int left = 0;
};

void TellRolls(Player& player) { player.Send(GamesCmd::kRolls, player.Get<Rolls>().left); }

// Grants the recharge steps that have been reached but not yet paid out. It ends with TellRolls
// even if nothing was added, and BeginDay relies on that to report the login rolls.
void AddRolls(Player& player) {
  auto& rolls = player.Get<Rolls>();
  int step = 0;
  if (!IsOpenDay(player, "CondOSYoYo")) return;
  for (const Value& row : Cfg("YoyoHappyCfg")["drawAddTimes"]) {
    const bool is_reached = rolls.Count(player, Deed::Pay) >= row["drawZs"].Int();
    // The step is advanced before the tests, so skipped rows count too and a step keeps its
    // number, starting at 1.
    if (++step; !is_reached || rolls.Has(step)) continue;
    // Marks the step as granted, so that the next recharge does not add its rolls again. Step 3,
    // for example, sets the bit worth 8.
    rolls.bits |= 1u << step;
    rolls.left += int(row["addTimes"].Int());
  }
  TellRolls(player);
}

// Uses up a roll and fixes the number at once, but only records the diamonds as owed. They are
// paid when the client sends kTakeRoll after its wheels have stopped. While a roll is still owed,
// a new one is refused.
void Roll(Player& player) {
  constexpr int kLeast = 10, kMost = 888;
  auto& rolls = player.Get<Rolls>();
  if (!IsOpenDay(player, "CondOSYoYo") || rolls.left <= 0 || Owes(player, "yoyo")) return;
  --rolls.left;
  const int number = GameMath::Rand(kLeast, kMost);
  Owe(player, "yoyo", {{"type", tagAwardType::qatBindZS}, {"count", number}});
  player.Send(GamesCmd::kRolled, number, rolls.left);
}

// --- lucky boxes ---

Value BoxCfg() { return Cfg("YoyoHappyCfg")["luckyGift"]; }
// One entry for each box, counted from 1: the award that it showed, or 0 while it is closed.
struct Boxes {
  List<int> found = List<int>(size_t(BoxCfg()["maxGird"].Int()));
};

void TellBoxes(Player& player) { player.Send(GamesCmd::kBoxes, player.Get<Boxes>().found); }

// Awards are drawn without repeats: the numbers not yet in `found` are collected, and one of them
// is picked at random.
void OpenBox(Player& player, int box) {
  auto& found = player.Get<Boxes>().found;
  const Value cfg = BoxCfg(), awards = cfg["awards"];
  std::vector<int> left;
  for (int award = 1; award <= int(awards.Count()); ++award)
    if (std::ranges::find(found, award) == found.end()) left.push_back(award);
  // The price goes by the number of boxes opened so far. With 5 awards and 3 of them left, 2 are
  // gone, so row 3 of needCount applies.
  const Value price = cfg["needCount"][int64_t(awards.Count() - left.size()) + 1];
  // Pay stands last because it takes the stones: a closed event, a bad or open box, or a full bag
  // must refuse before that.
  if (!IsOpenDay(player, "CondId100") || box < 1 || box > int(found.Count()) || found[box] || left.empty() ||
      !price || !HasRoom(player, {{"count", 1}}) ||
      !Pay(player, {{"type", 0}, {"id", cfg["nItemId"]}, {"count", price}}))
    return;
  const int award = left[size_t(GameMath::Rand(0, int(left.size()) - 1))];
  found.Set(box, award);
  Give(player, awards[award]);
  player.Send(GamesCmd::kBoxOpened, box, award);
}

// --- golden eggs: one smash a day, and one for each thousand diamonds that were recharged ---

constexpr int kEggs = 10;
struct Eggs : Claims {
  int smashed = 0;
  List<int> found = List<int>(kEggs);
  uint32_t won = 0;  // award i is bit i - 1
};

// The number is worked out anew from today's count and not stored, so a recharge needs no
// bookkeeping here. With 2500 recharged and 1 egg smashed, it is 1 + 2 - 1 = 2.
int GetSmashes(Player& player) {
  constexpr int kForOne = 1000;
  const auto& eggs = player.Get<Eggs>();
  return int(1 + eggs.Count(player, Deed::Pay) / kForOne) - eggs.smashed;
}

void TellEggs(Player& player) { player.Send(GamesCmd::kEggs, GetSmashes(player), player.Get<Eggs>().found); }

// Checks the day, the egg and the smashes left before it draws. The answer is the whole state from
// TellEggs, so the client gets the new award and the new number of smashes together.
void Smash(Player& player, int egg) {
  auto& eggs = player.Get<Eggs>();
  const Value cfg = Cfg("LuckyGoldenEggsCfg");
  const Value pool = GetEggAwards(player.Get<ServerCalendar>().GetOpenDays());
  if (!IsOpenDay(player, "CondId106") || !pool || egg < 1 || egg > kEggs || eggs.found[egg] ||
      GetSmashes(player) <= 0 || !HasRoom(player, {{"count", 1}}))
    return;
  const int award = DrawPrize(eggs.won, int(pool.Count()));
  // A draw of 0 means that no award came out. It must leave before the smash is counted and the
  // egg is marked.
  if (!award) return;
  ++eggs.smashed;
  eggs.found.Set(egg, award);
  Give(player, pool[award]);
  TellEggs(player);
}

// --- the magic formation ---

struct Formation {
  int layers = 0, boss = 0;  // `boss`: row of the free one; 0: none
  double came = 0;           // the day on which a boss last broke free
};

// The player's level, the maximum and the price are checked in this order, with the payment last.
// The client is told the new number of layers.
void OpenLayer(Player& player) {
  const Value cfg = Cfg("MagicArrayCfg");
  auto& layers = player.Get<Formation>().layers;
  if (!IsOpenDay(player, "CondOSFormation") ||
      player.attrs[OBJ_ATTR::CREATURE_LEVEL] < cfg["needLev"].Num() || layers >= cfg["maxCount"].Int() ||
      !Pay(player, cfg["consumes"]))
    return;
  player.Send(GamesCmd::kLayers, ++layers);
}

// Puts the free boss into the scene of the transfer point. It runs when the boss breaks free and
// again when the player enters a scene, so a boss freed while the player was elsewhere appears on
// arrival. With `boss` at 0 there is no row and nothing happens.
void PlaceBoss(Player& player) {
  const Value row = Cfg("MagicArrayCfg")["bossLists"][player.Get<Formation>().boss], at = row["freshPos"];
  if (!row || player.Get<Spot>().scene_id != Cfg("ChuansongPoint")[MagicArray::kPoint]["scene"].Int()) return;
  Creature boss = MakeBoss(int(row["nBossId"].Int()), {int(at[1].Int()), int(at[2].Int())});
  boss.respawn_time = 0;
  player.Get<World>().Add(player, boss);
}

// Runs on each update, so the checks must let it through once a day: layers must be open, `came`
// must not be today, and the clock must have reached 19:45, which is 71100 seconds after midnight.
void FreeBoss(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  auto& formation = player.Get<Formation>();
  const double today = calendar.Today();
  if (!formation.layers || formation.came == today || calendar.Now() - today < MagicArray::kFree ||
      !IsOpenDay(player, "CondOSFormation"))
    return;
  // Set before looking at the old boss, so that a day with a survivor counts as done too. The
  // message goes out in both cases.
  formation.came = today;
  if (!formation.boss) {  // otherwise yesterday's boss is still there
    formation.boss = MagicArray::GetBossRow(formation.layers);
    PlaceBoss(player);
  }
  player.Send(GamesCmd::kBossFree, formation.boss);
}

void OnKilled(Player& player, const Kill& kill) {
  if (IsOpenDay(player, "CondOSWanted")) CountBoss(player, kill);
  const Value cfg = Cfg("MagicArrayCfg");
  auto& boss = player.Get<Formation>().boss;
  if (!boss || cfg["bossLists"][boss]["nBossId"].Int() != kill.monster_id) return;
  // Each further row of bossLists pays once more.
  for (int row = std::exchange(boss, 0); row > 0; --row) GiveReward(player, cfg["showAwards"]);
}

// --- days and messages of all games ---

void BeginDay(Player& player) {
  auto& rolls = player.Get<Rolls>();
  // The login rolls are added before AddRolls, so the message sent there already contains them.
  if (player.Get<ServerCalendar>().IsNewDay(rolls.day) && IsOpenDay(player, "CondOSYoYo"))
    rolls.left += int(Cfg("YoyoHappyCfg")["loginAddTimes"].Int());
  AddRolls(player);
  TellBounty(player);
  TellBoxes(player);
  player.Send(GamesCmd::kLayers, player.Get<Formation>().layers);
}

const Answers answers = Answers()
                            .Day(&BeginDay)
                            .Paid([](Player& player, int, int) { AddRolls(player); })
                            .Update([](Player& player, double) { FreeBoss(player); })
                            .On(GamesCmd::kClaimBounty, &ClaimBounty)
                            .On(GamesCmd::kRoll, &Roll)
                            .On(GamesCmd::kTakeRoll, [](Player& player) { PayOwed(player, "yoyo"); })
                            .On(GamesCmd::kOpenBox, &OpenBox)
                            .On(GamesCmd::kOpenLayer, &OpenLayer);
const Answers eggs = Answers()
                         .Day([](Player& player) {
                           auto& eggs = player.Get<Eggs>();
                           // A new day makes the eggs whole again and forgets the smashes and the
                           // awards won. On a repeated call the same day, the state stays and is
                           // just sent again.
                           if (eggs.BeginDay(player))
                             eggs.smashed = 0, eggs.won = 0, eggs.found = List<int>(kEggs);
                           TellEggs(player);
                         })
                         .Paid([](Player& player, int, int) { TellEggs(player); })
                         .On(GamesCmd::kSmashEgg, &Smash);
const WorldEvents news =
    WorldEvents().Entered(&PlaceBoss).Killed([](Player& player, Kill& kill) { OnKilled(player, kill); });

}  // namespace
