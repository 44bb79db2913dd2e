// The games of the anniversary at the server.
#include "core/bit.h"
#include "core/game_math.h"
#include "core/growth.h"
#include "core/list.h"
#include "core/require.h"
#include "net/messages/general_cmd.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

int GetFestivalDay(Player& player) {
  return TimedEvent::GetDay(player, SysActivityType::Anniversary);
}  // 0: it is over
Value RowOf(Player& player, const Value& rows) {
  return CombineRow(rows, player.Get<ServerCalendar>().merges);
}

// Prizes that are won once each: prize i is bit i - 1.
int DrawPrize(uint32_t& won, int count) {
  std::vector<int> left;
  for (int prize = 1; prize <= count; ++prize)
    if (!HasBit(won, prize)) left.push_back(prize);
  const int prize = left[size_t(GameMath::Rand(0, int(left.size()) - 1))];
  won = bit::_setBitValue(won, prize, true);
  return prize;
}

// --- blessings ---

struct Blessings {
  uint32_t won = 0;
  double day = 0;
};

void TellBlessings(Player& player) {
  player.Send(GeneralCmd::FestivalBlessings, UInt(player.Get<Blessings>().won));
}

void Bless(Player& player, MsgReader&) {
  auto& won = player.Get<Blessings>().won;
  const Value row = RowOf(player, Cfg("AnniversaryTreasureHuntCfg")["blessingCfg"]);
  const int count = int(row["pool"].Count()), had = std::popcount(won);
  if (!GetFestivalDay(player) || had >= count || !HasRoom(player, {{"count", 1}}) ||
      !Pay(player, row["consumeList"][had + 1]))
    return;
  const int prize = DrawPrize(won, count);
  player.Send(GeneralCmd::FestivalBless, UChar(prize));
  TellBlessings(player);
  GiveReward(player, row["pool"][prize]["awards"]);
}

// --- the wheel for hunters ---

struct Refund : Claims {
  uint32_t won = 0;
};
struct RefundLog {
  std::deque<std::pair<std::string, Value>> wins{
      {"青衫客", {{"id", 408}, {"count", 2}}}, {"柳如烟", {{"id", 277}, {"count", 20}}}};  // the newest first
};

int GetKeys(Player& player) {
  const auto& refund = player.Get<Refund>();
  const int64_t hunts = refund.Count(player, Deed::Hunt);
  int keys = 0;
  for (const Value& need : Cfg("AnniversaryTreasureHuntCfg")["perDrawlist"]) keys += hunts >= need.Int();
  return keys - std::popcount(refund.won);
}

void TellRefund(Player& player) {
  const auto& refund = player.Get<Refund>();
  player.Send(GeneralCmd::FestivalKeys, UChar(GetKeys(player)), UInt(refund.won),
              UInt(refund.Count(player, Deed::Hunt)));
}

void TellRefundLog(Player& player) {
  constexpr int kAll = 2;
  const auto& wins = player.server->Get<RefundLog>().wins;
  Body body{UChar(kAll), UChar(int(wins.size()))};
  for (const auto& [name, prize] : wins)
    body.Add(Body(Str(name), UShort(int(prize["id"].Int())), UShort(int(prize["type"].Int())),
                  UShort(int(prize["count"].Int()))));
  player.Send(GeneralCmd::FestivalRefundLog, body);
}

void DrawRefund(Player& player, MsgReader&) {
  const Value cfg = Cfg("AnniversaryTreasureHuntCfg"), pool = RowOf(player, cfg["combineTimesCfg"])["Pool"];
  if (!GetFestivalDay(player) || GetKeys(player) <= 0 || !HasRoom(player, {{"count", 1}})) return;
  const int prize = DrawPrize(player.Get<Refund>().won, int(pool.Count()));
  player.Send(GeneralCmd::FestivalRefund, UChar(prize));
  TellRefund(player);
  GiveReward(player, pool[prize]);
  auto& wins = player.server->Get<RefundLog>().wins;
  wins.emplace_front(player.name, pool[prize][1]);
  if (wins.size() > size_t(cfg["maxLogNum"].Int())) wins.pop_back();
}

// --- fireworks: some each day, and one more for each recharge ---

constexpr int kFireworks = 10, kEachDay = 3;
struct Fireworks {
  int left = 0;
  List<int> shown = List<int>(kFireworks);
  double day = 0;
};

void TellFireworks(Player& player) {
  const auto& fireworks = player.Get<Fireworks>();
  Body body{UChar(fireworks.left), UChar(kFireworks)};
  for (int award : fireworks.shown) body.Add(UChar(award));
  player.Send(GeneralCmd::FestivalFireworks, body);
}

void LightFirework(Player& player, MsgReader& in) {
  const int one = in.Char();
  auto& fireworks = player.Get<Fireworks>();
  if (!GetFestivalDay(player) || one < 1 || one > kFireworks || fireworks.shown[one] || fireworks.left <= 0 ||
      !HasRoom(player, {{"count", 1}}))
    return;
  const Value awards = RowOf(player, Cfg("AnniversaryLottoCfg"))["libLists"];
  const int award = GameMath::Rand(1, int(awards.Count()));
  --fireworks.left;
  fireworks.shown.Set(one, award);
  Give(player, awards[award]);
  player.Send(GeneralCmd::FestivalFirework, UChar(fireworks.left), UChar(one), UChar(award));
}

// --- red packets ---

struct Packet {
  int now = 0;
  double day = 0;
  bool is_open = false;
};

void TellPacket(Player& player) {
  const auto& packet = player.Get<Packet>();
  player.Send(GeneralCmd::FestivalPacket, Char(packet.now), Char(packet.is_open));
}

// The last one whose hour has come.
void HandOutPacket(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  const double hour = (calendar.Now() - calendar.Today()) / 3600;
  int now = 0;
  if (GetFestivalDay(player))
    for (const Value& row : Cfg("AnniversaryPacketCfg")) now += hour >= row["hour"].Num();
  auto& packet = player.Get<Packet>();
  const bool is_new_day = calendar.IsNewDay(packet.day);
  if (std::exchange(packet.now, now) == now && !is_new_day) return;
  packet.is_open = false;
  TellPacket(player);
}

void OpenPacket(Player& player, MsgReader&) {
  auto& packet = player.Get<Packet>();
  if (!packet.now || std::exchange(packet.is_open, true)) return;
  const int most = int(Cfg("AnniversaryPacketCfg")[packet.now]["most"].Int()),
            money = GameMath::Rand(1, most);
  Give(player, {{"type", tagAwardType::qatBindZS}, {"count", money}});
  Body receivers{Str(player.name), Int(money)};
  int count = 1;
  for (const Person* person : People::All(player))
    if (person->is_townsman && count < 8)
      receivers.Add(Str(person->name), Int(GameMath::Rand(1, most))), ++count;
  player.Send(GeneralCmd::FestivalPacketOpen, Int(money), Short(count), receivers);
}

// --- medals ---

struct Medals {
  List<bool> given;
  bool is_claimed = false;
};

void TellMedals(Player& player) {
  const auto& medals = player.Get<Medals>();
  const int count = int(Cfg("WuyiMedalCfg")["MedalList"].Count());
  Body body{UChar(medals.is_claimed), UChar(count)};
  for (int medal = 1; medal <= count; ++medal) body.Add(UChar(medals.given[medal]));
  player.Send(GeneralCmd::FestivalMedals, body);
}

void TakeMedal(Player& player, MsgReader& in) {
  const int medal = in.UChar();
  const Value row = Cfg("WuyiMedalCfg")["MedalList"][medal];
  auto& medals = player.Get<Medals>();
  if (!GetFestivalDay(player) || !row || medals.given[medal] ||
      !Pay(player, {{"type", 0}, {"id", row["nItemId"]}, {"count", 1}}))
    return;
  medals.given.Set(medal, true);
  player.Send(GeneralCmd::FestivalMedal, UChar(medal));
}

void ClaimMedalAward(Player& player, MsgReader&) {
  constexpr int64_t kStars = 45;
  auto& medals = player.Get<Medals>();
  const Value cfg = Cfg("WuyiMedalCfg"), rows = cfg["wardLibs"], row = RowOf(player, rows);
  int64_t stars = 0;
  for (const Value& medal : cfg["MedalList"])
    if (medals.given[medal["index"].Int()]) stars += medal["star"].Int();
  const Value awards = (row ? row : rows[int64_t(rows.Count())])["awards"];
  if (medals.is_claimed || stars < kStars || !HasRoom(player, awards)) return;
  medals.is_claimed = true;
  GiveReward(player, awards);
  player.Send(GeneralCmd::FestivalMedalAward, UChar(1));
}

// --- the boss ---

struct Boss {
  bool is_there = false;
  double comes_in = 60;  // seconds
};

void TellBoss(Player& player) {
  const auto& boss = player.Get<Boss>();
  player.Send(GeneralCmd::FestivalBoss, UChar(boss.is_there));
  if (!boss.is_there) player.Send(GeneralCmd::FestivalBossNotice, UInt(int64_t(boss.comes_in)));
}

void PlaceBoss(Player& player) {
  const Value cfg = Cfg("AnniversaryBossCfg"), at = cfg["freshPos"];
  if (!player.Get<Boss>().is_there || player.Get<Spot>().scene_id != cfg["nSceneId"].Int()) return;
  Creature boss = MakeBoss(int(cfg["nBossId"].Int()), {int(at[1].Int()), int(at[2].Int())});
  boss.back = 0;
  player.Get<World>().Add(player, boss);
}

void AwaitBoss(Player& player, double elapsed) {
  auto& boss = player.Get<Boss>();
  if (boss.is_there || !GetFestivalDay(player) || (boss.comes_in -= elapsed) > 0) return;
  boss.is_there = true;
  TellBoss(player);
  PlaceBoss(player);
}

void OnKilled(Player& player, const Kill& kill) {
  constexpr double kPause = 600;
  const Value cfg = Cfg("AnniversaryBossCfg");
  if (kill.monster_id != cfg["nBossId"].Int()) return;
  player.Get<Boss>() = {.comes_in = kPause};
  GiveReward(player, RowOf(player, cfg["allShowDrops"])["showDrops"]);
  TellBoss(player);
}

// --- all of it ---

struct Round {
  double start = 0;  // of the festival that all this belongs to
};

void BeginDay(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  const int day = GetFestivalDay(player);
  HandOutPacket(player);
  TellPacket(player);
  if (!day) return;
  const double start = calendar.Today() - (day - 1) * 86400.;
  if (std::exchange(player.Get<Round>().start, start) != start) {
    player.Get<Refund>().Begin(player);
    player.Get<Refund>().won = 0;
    player.Get<Medals>() = {};
  }
  if (auto& blessings = player.Get<Blessings>(); calendar.IsNewDay(blessings.day)) blessings.won = 0;
  if (auto& fireworks = player.Get<Fireworks>(); calendar.IsNewDay(fireworks.day)) {
    fireworks.left = kEachDay;
    fireworks.shown = List<int>(kFireworks);
  }
  TellBlessings(player);
  TellRefund(player);
  TellRefundLog(player);
  TellFireworks(player);
  TellMedals(player);
  TellBoss(player);
}

const Answers answers =
    Answers(ProtocolIDConst::General)
        .Day(&BeginDay)
        .Live([](Player& player, double elapsed) {
          HandOutPacket(player);
          AwaitBoss(player, elapsed);
        })
        .Paid([](Player& player, int, int) {
          constexpr int kMost = 100;
          auto& left = player.Get<Fireworks>().left;
          left = std::min(left + 1, kMost);
          if (GetFestivalDay(player)) TellFireworks(player);
        })
        .On(GeneralCmd::FestivalBless, &Bless)
        .On(GeneralCmd::FestivalRefund, &DrawRefund)
        .On(GeneralCmd::FestivalRefundLog, [](Player& player, MsgReader&) { TellRefundLog(player); })
        .On(GeneralCmd::FestivalFirework, &LightFirework)
        .On(GeneralCmd::FestivalPacketOpen, &OpenPacket)
        .On(GeneralCmd::FestivalMedal, &TakeMedal)
        .On(GeneralCmd::FestivalMedalAward, &ClaimMedalAward)
        .On(GeneralCmd::FestivalBossEnter, [](Player& player, MsgReader&) {
          if (player.Get<Boss>().is_there)
            VisitScene(player, int(Cfg("AnniversaryBossCfg")["nSceneId"].Int()));
        });
const WorldNews news = WorldNews(ProtocolIDConst::General)
                           .Entered(&PlaceBoss)
                           .Killed([](Player& player, Kill& kill) { OnKilled(player, kill); })
                           .Did([](Player& player, const std::string& deed, int, int) {
                             if (deed == Deed::Hunt && GetFestivalDay(player)) TellRefund(player);
                           });

}  // namespace
