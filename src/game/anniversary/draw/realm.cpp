// The games of the anniversary at the local server.
#include "core/game_math.h"
#include "core/list.h"
#include "core/require.h"
#include "game/anniversary/commands.h"
#include "game/anniversary/types.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/event_boss.h"
#include "realm/hunt_wheel.h"
#include "realm/people.h"

using namespace AnniversaryCmd;

namespace {

int GetFestivalDay(Player& player) {  // 0: it is over
  return TimedEvent::GetDay(player, SysActivityType::Anniversary);
}

// --- blessings ---

struct Blessings {
  // One bit for each prize drawn today, so the number of set bits tells how many blessings were
  // bought and what the next one costs.
  uint32_t won = 0;
  double day = 0;
};

void TellBlessings(Player& player) { player.Send(kBlessings, player.Get<Blessings>().won); }

void Bless(Player& player) {
  auto& won = player.Get<Blessings>().won;
  const Value row = CombineRow(player, Cfg("AnniversaryTreasureHuntCfg")["blessingCfg"]);
  const int count = int(row["pool"].Count()), had = std::popcount(won);
  // Pay stands last because it takes the price: a check that fails before it costs nothing. The
  // price depends on the blessings already bought, so the second one is priced for had = 1.
  if (!GetFestivalDay(player) || had >= count || !HasRoom(player, {{"count", 1}}) ||
      !Pay(player, GetBlessPrice(row, had)))
    return;
  const int prize = DrawPrize(won, count);
  player.Send(kBlessed, prize);
  TellBlessings(player);
  GiveReward(player, row["pool"][prize]["awards"]);
}

// --- the wheel for hunters ---

const HuntWheelLine refund{
    {.commands = kHunters, .event = SysActivityType::Anniversary, .table = "AnniversaryTreasureHuntCfg"}};

// --- fireworks: some each day, and one more for each recharge ---

constexpr int kFireworks = 10, kEachDay = 3;
struct Fireworks {
  int left = 0;
  // The award behind each firework, counted from 1; 0 means that it has not been lit.
  List<int> shown = List<int>(kFireworks);
  uint32_t won = 0;  // award i is bit i - 1
  double day = 0;
};

void TellFireworks(Player& player) {
  const auto& fireworks = player.Get<Fireworks>();
  player.Send(kShownFireworks, fireworks.left, fireworks.shown);
}

void LightFirework(Player& player, int one) {
  auto& fireworks = player.Get<Fireworks>();
  // The range is checked before shown[one] is read, as the number comes from a message. Room is
  // asked for in general terms, because the award is not drawn yet.
  if (!GetFestivalDay(player) || one < 1 || one > kFireworks || fireworks.shown[one] || fireworks.left <= 0 ||
      !HasRoom(player, {{"count", 1}}))
    return;
  const Value awards = CombineRow(player, Cfg("AnniversaryLottoCfg"))["libLists"];
  const int award = DrawPrize(fireworks.won, int(awards.Count()));
  // 0 means that no award was drawn. Leaving here keeps the player's firework, and a stored 0
  // would read as unlit anyway.
  if (!award) return;
  --fireworks.left;
  fireworks.shown.Set(one, award);
  Give(player, awards[award]);
  player.Send(kFirework, fireworks.left, one, award);
}

// --- red packets ---

struct Packet {
  // Row number in AnniversaryPacketCfg; 0 before the first hour of the day and outside the
  // festival.
  int now = 0;
  double day = 0;
  bool is_open = false;
};

void TellPacket(Player& player) {
  const auto& packet = player.Get<Packet>();
  player.Send(kPacket, packet.now, packet.is_open);
}

// The current packet is the last one whose hour has come.
void HandOutPacket(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  // Seconds since the start of the day, turned into hours: 45000 s give 12.5.
  const double hour = (calendar.Now() - calendar.Today()) / 3600;
  int now = 0;
  // Counting the rows whose hour has come gives the number of the last of them, provided that the
  // table is sorted by hour. With hours 10, 12 and 20, 12.5 gives 2.
  if (GetFestivalDay(player))
    for (const Value& row : Cfg("AnniversaryPacketCfg")) now += hour >= row["hour"].Num();
  auto& packet = player.Get<Packet>();
  // Called on a line of its own so that it runs even if the number has changed. It also moves
  // packet.day on; if it were skipped, the next update would look like a new day and close an
  // opened packet again.
  const bool is_new_day = calendar.IsNewDay(packet.day);
  // The day counts too: a player who left at packet 3 yesterday and returns at packet 3 today gets
  // a fresh one.
  if (std::exchange(packet.now, now) == now && !is_new_day) return;
  packet.is_open = false;
  TellPacket(player);
}

void OpenPacket(Player& player) {
  auto& packet = player.Get<Packet>();
  // Without a packet the flag is left alone. Otherwise it is set before any money is given, so a
  // repeated message ends here.
  if (!packet.now || std::exchange(packet.is_open, true)) return;
  const int most = int(Cfg("AnniversaryPacketCfg")[packet.now]["most"].Int()),
            money = GameMath::Rand(1, most);
  Give(player, {{"type", tagAwardType::qatBindZS}, {"count", money}});
  List<Receiver> receivers{{player.name, Int(money)}};
  // Fills the list up to eight names, the player included. The sums of the others are for show:
  // Give is called for the player alone.
  for (const Person* person : People::All(player))
    if (person->is_townsman && receivers.Count() < 8)
      receivers.Push({person->name, Int(GameMath::Rand(1, most))});
  player.Send(kPacketOpened, money, receivers);
}

// --- medals ---

struct Medals {
  List<bool> given;
  bool is_claimed = false;
};

void TellMedals(Player& player) {
  const auto& medals = player.Get<Medals>();
  player.Send(kMedals, medals.is_claimed, medals.given.First(Cfg("WuyiMedalCfg")["MedalList"].Count()));
}

void TakeMedal(Player& player, int medal) {
  const Value row = Cfg("WuyiMedalCfg")["MedalList"][medal];
  auto& medals = player.Get<Medals>();
  // An unknown number gives an empty row and stops before Pay. Pay takes a single medal, so spare
  // copies stay in the bag.
  if (!GetFestivalDay(player) || !row || medals.given[medal] ||
      !Pay(player, {{"type", 0}, {"id", row["nItemId"]}, {"count", 1}}))
    return;
  medals.given.Set(medal, true);
  player.Send(kMedalHandedIn, medal);
}

void ClaimMedalAward(Player& player) {
  auto& medals = player.Get<Medals>();
  const Value cfg = Cfg("WuyiMedalCfg"), rows = cfg["wardLibs"], row = CombineRow(player, rows);
  int64_t stars = 0;
  for (const Value& medal : cfg["MedalList"])
    if (medals.given[medal["index"].Int()]) stars += medal["star"].Int();
  // If no row fits the player, the last one is used.
  const Value awards = (row ? row : rows[int64_t(rows.Count())])["awards"];
  if (medals.is_claimed || stars < kMedalStars || !HasRoom(player, awards)) return;
  medals.is_claimed = true;
  GiveReward(player, awards);
  player.Send(kMedalAward, true);
}

// --- the boss ---

const EventBossLine boss{
    {.commands = kBoss, .event = SysActivityType::Anniversary, .table = "AnniversaryBossCfg"}};

// --- day changes and messages ---

struct Round {
  double start = 0;  // start of the festival to which the data belongs
};

void BeginDay(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  const int day = GetFestivalDay(player);
  // Runs before the festival check, so that the packet number drops to 0 once the festival is
  // over.
  HandOutPacket(player);
  // HandOutPacket is silent if nothing has changed, so the state is sent here in any case.
  TellPacket(player);
  if (!day) return;
  // Medals last for the whole festival, while blessings and fireworks below start again each day.
  if (calendar.IsNewEvent(player.Get<Round>().start, day)) player.Get<Medals>() = {};
  if (auto& blessings = player.Get<Blessings>(); calendar.IsNewDay(blessings.day)) blessings.won = 0;
  if (auto& fireworks = player.Get<Fireworks>(); calendar.IsNewDay(fireworks.day)) {
    // Set, not added: fireworks left from the day before lapse, including those earned by
    // recharging.
    fireworks.left = kEachDay;
    fireworks.shown = List<int>(kFireworks);
    fireworks.won = 0;
  }
  TellBlessings(player);
  TellFireworks(player);
  TellMedals(player);
}

// Update calls HandOutPacket as well, so a packet appears when its hour comes, without waiting for
// a day change.
const Answers answers = Answers()
                            .Day(&BeginDay)
                            .Update([](Player& player, double) { HandOutPacket(player); })
                            .Paid([](Player& player, int, int) {
                              constexpr int kMost = 100;
                              auto& left = player.Get<Fireworks>().left;
                              // A recharge at 100 leaves the number at 100.
                              left = std::min(left + 1, kMost);
                              if (GetFestivalDay(player)) TellFireworks(player);
                            })
                            .On(kBless, &Bless)
                            .On(kLightFirework, &LightFirework)
                            .On(kOpenPacket, &OpenPacket)
                            .On(kHandInMedal, &TakeMedal)
                            .On(kClaimMedalAward, &ClaimMedalAward);

}  // namespace
