// The pig dungeon at the local server. Pigs that are left from a wave run away. The gained experience waits until the player chooses how to
// claim it; leaving without a choice claims it once.
#include "core/require.h"
#include "game/pig/commands.h"
#include "game/pig/types.h"
#include "game/vip/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/talk.h"

using namespace PigCmd;

namespace {

constexpr int kKeeper = 9261, kVisitsADay = 1;
constexpr int kWaveTime = 15;  // seconds

// One player's run. It goes from None to Running on entering, to Over after the last wave, and
// back to None when claimed or left. TakeGain pays nothing in None, and so a run is paid once.
struct Pigs {
  int visits = 0;  // today
  double day = 0;
  enum State { None, Running, Over } state = None;
  int wave = 0;
  double rest = 0;  // seconds until the next wave
  int64_t exp = 0, lost = 0;
  // False asks the next Update to send the run, so several kills between two updates make one
  // message.
  bool is_told = true;
};

Value Table() { return Cfg("ExpPigCfg"); }
bool HasPigQuest(Player& player) { return HasOpenVipQuest(player, VipQuest::Pig); }  // then prices are lower
bool IsThere(Player& player) { return player.Get<Spot>().fuben_id == Table()["nFbId"].Int(); }

// Follows the present level: a level gained during the run changes the worth of the next pigs and
// the price of doubling.
Value GetGrade(Player& player) { return PigGrade::Of(int(player.attrs[OBJ_ATTR::CREATURE_LEVEL])).cfg; }

int64_t GetGain(Player& player) { return GetGrade(player)["addExp"].Int(); }  // of a pig

void TellVisits(Player& player, bool opens) {
  Pigs& mine = player.Get<Pigs>();
  // The visits are reset here, when they are told, and not by a timer.
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.visits = 0;
  // The last value is always false: this server never tells that the quest is over.
  player.Send(kVisits, kVisitsADay - mine.visits, opens, false);
}

void TellRun(Player& player, int state) {
  const Pigs& mine = player.Get<Pigs>();
  player.Send(kRun, mine.exp, mine.lost, state, mine.wave);
}

void Enter(Player& player) {
  Pigs& mine = player.Get<Pigs>();
  // An open VIP quest replaces the minimum level, but not the visit, as in the client's MayEnter.
  if (mine.visits >= kVisitsADay ||
      (player.attrs[OBJ_ATTR::CREATURE_LEVEL] < Table()["minLevel"].Num() && !HasPigQuest(player)))
    return;
  // Four waves make 4 * 15 + 60 = 120 seconds, which leaves a minute for the choice after the last
  // wave.
  const int seconds = kWaveTime * int(Table()["freshMonster"].Count()) + 60;
  if (!EnterDungeon(player, {.id = int(Table()["nFbId"].Int()), .seconds = seconds})) return;
  // Set only after the dungeon was entered, so a failure costs no visit. All but visits and day
  // starts anew; rest is 0, and therefore the first wave comes with the next Update.
  mine = {.visits = mine.visits + 1, .day = mine.day, .state = Pigs::Running, .is_told = false};
  TellVisits(player, false);
}

// Living monsters that don't fight for a player; those that do have a power in serves. Ids are
// collected first because BringWave removes creatures, which would disturb a loop over them.
std::vector<int64_t> GetLeft(Player& player) {
  std::vector<int64_t> left;
  for (const Creature& who : player.Get<World>().creatures)
    if (who.type == EntityType::Monster && who.hp > 0 && !who.serves.power) left.push_back(who.id);
  return left;
}

void BringWave(Player& player) {
  Pigs& mine = player.Get<Pigs>();
  // Pigs that outlived their wave count as lost, at their worth for the present level.
  for (int64_t id : GetLeft(player)) {
    mine.lost += GetGain(player);
    player.Get<World>().Remove(player, id);
  }
  // Waves count from 1, so before the first one wave is 0 and entry 1 is read. A missing entry
  // means that the last wave has passed.
  const Value count = Table()["freshMonster"][mine.wave + 1];
  if (!count) mine.state = Pigs::Over;
  mine.is_told = false;
  if (!count) return;
  ++mine.wave;
  mine.rest = kWaveTime;
  const Tile here = GetEntry(player.Get<Spot>().scene_id).at;
  for (int i = 0; i < count.Int(); ++i) {
    // Rows of four, two tiles apart: pig 0 stands at x - 3, y + 3, and pig 5 at x - 1, y + 5.
    Creature pig = MakeMonster(Pig::kMonster, {here.x - 3 + i % 4 * 2, here.y + 3 + i / 4 * 2});
    pig.attack = 0;
    // The Killed handler counts the worth of a pig towards the run; with experience of its own,
    // the pig would pay twice.
    pig.exp = 0;
    pig.respawn_time = 0;
    pig.range = 4;
    player.Get<World>().Add(player, std::move(pig));
  }
}

void Update(Player& player, double elapsed) {
  Pigs& mine = player.Get<Pigs>();
  // The time runs only while the player is in the dungeon. A wave that is killed early brings the
  // next one at once.
  if (mine.state == Pigs::Running && IsThere(player) &&
      ((mine.rest -= elapsed) <= 0 || GetLeft(player).empty()))
    BringWave(player);
  if (!std::exchange(mine.is_told, true)) TellRun(player, mine.state == Pigs::Over ? Over : Runs);
}

void CallThunder(Player& player, int64_t monster) {
  constexpr int kArea = 5, kPower = 2000;  // tiles, percent of the role's attack
  const Creature* pig = player.Get<World>().Find(monster);
  const Value price{{"type", tagAwardType::qatBindZS},
                    {"count", Table()[HasPigQuest(player) ? "nQuestSkillYb" : "needYb"]}};
  // Checked before the payment, so a strike at a dead pig or from elsewhere is free.
  if (!pig || pig->hp <= 0 || !IsThere(player)) return;
  if (!Pay(player, price)) return Notice(player, "钻石不足");
  player.Send(kThundered);
  StrikeAround(player, pig->at, kArea, pig, kPower);
}

void TakeGain(Player& player, int kind) {
  Pigs& mine = player.Get<Pigs>();
  const Value price{{"type", tagAwardType::qatBindZS}, {"count", GetGrade(player)["doubleNeedZs"]}};
  const bool has_quest = HasPigQuest(player);
  // Pay is reached only for a doubled claim without the quest. If it fails, the state stays as it
  // was and the player can choose again.
  if (mine.state == Pigs::None || (kind == Double && !has_quest && !Pay(player, price))) return;
  // Set before anything is given: leaving the dungeon calls TakeGain again, which then returns at
  // once.
  mine.state = Pigs::None;
  // For 500 gained, Free gives 500 and Double 1000; with the quest both give 1000. GiveUp gives
  // nothing.
  if (kind != GiveUp && mine.exp) AddExp(player, mine.exp * (kind == Double || has_quest ? 2 : 1));
  WorldEvents::TellDid(player, "pig");
  TellRun(player, Claimed);
}

// Entering only marks the run as untold. The next Update sends it, and if it is over, the client
// opens the result again.
const Answers answers = Answers()
                            .Enter([](Player& player) { player.Get<Pigs>().is_told = false; })
                            .Day([](Player& player) { TellVisits(player, false); })
                            .On(kEnter, &Enter)
                            .On(kThunder, &CallThunder)
                            .On(kClaim,
                                [](Player& player, int kind) {
                                  // A claim counts only after the last wave; an early or repeated
                                  // one is ignored.
                                  if (player.Get<Pigs>().state != Pigs::Over) return;
                                  TakeGain(player, kind);
                                  // The state is still Over if the payment failed, and then the
                                  // player stays.
                                  if (player.Get<Pigs>().state == Pigs::None) LeaveDungeon(player);
                                })
                            .Update(&Update);
const WorldEvents news = WorldEvents()
                             .Killed([](Player& player, Kill&) {
                               if (!IsThere(player)) return;
                               player.Get<Pigs>().exp += GetGain(player);
                               player.Get<Pigs>().is_told = false;
                             })
                             .Entered([](Player& player) {
                               // Whoever turns up in another scene with an unclaimed run, finished
                               // or not, gets the single amount.
                               if (!IsThere(player)) TakeGain(player, Free);
                             })
                             .Talked([](Player& player, const Creature& npc, const std::string&) {
                               if (npc.kind != kKeeper) return false;
                               TellVisits(player, true);
                               return true;
                             });

}  // namespace
