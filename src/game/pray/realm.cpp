// Blessings at the local server.
#include "core/require.h"
#include "game/pray/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"

namespace {

struct Blessings {
  double day = 0;
  std::array<int, 2> left{};
};

void Tell(Player& player) {
  const auto& left = player.Get<Blessings>().left;
  player.Send(PrayCmd::kLeft, left[0], left[1]);
}

void BeginDay(Player& player) {
  Blessings& blessings = player.Get<Blessings>();
  const Value cfg = Cfg("BlessingCfg");
  const auto& calendar = player.Get<ServerCalendar>();
  if (calendar.IsNewDay(blessings.day))
    blessings.left = {calendar.GetOpenDays() <= cfg["openDay"].Int() ? int(cfg["maxCount"].Int()) : 0,
                      int(cfg["YbMaxCount"].Int())};
  Tell(player);
}

void Bless(Player& player, size_t kind) {
  if (kind < 1 || kind > 2) return;
  const Value cfg = Cfg("BlessingCfg");
  const int64_t day = std::min<int64_t>(player.Get<ServerCalendar>().GetOpenDays(), cfg["openDay"].Int());
  int& left = player.Get<Blessings>().left[kind - 1];
  const int64_t most = cfg[kind == 1 ? "maxCount" : "YbMaxCount"].Int();
  const Value next = cfg["blessingList"][day][kind == 1 ? "expBless" : "ybBless"][most - left + 1];
  if (left <= 0 || !next || (next["consume"][1]["count"].Int() && !Pay(player, next["consume"]))) return;
  --left;
  Give(player, next["awards"]);
  Tell(player);
}

const Answers answers = Answers().Day(&BeginDay).On(PrayCmd::kPray, &Bless);

}  // namespace
