// Blessings at the local server.
#include "core/require.h"
#include "game/pray/commands.h"
#include "game/pray/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"

namespace {

struct Blessings {
  double day = 0;
  // For experience, then for gold: kind 1 is at index 0.
  std::array<int, 2> left{};
};

void Tell(Player& player) {
  const auto& left = player.Get<Blessings>().left;
  player.Send(PrayCmd::kLeft, left[0], left[1]);
}

void BeginDay(Player& player) {
  Blessings& blessings = player.Get<Blessings>();
  const auto& calendar = player.Get<ServerCalendar>();
  // Refills on a new day alone. Otherwise the player is just told what is left.
  if (calendar.IsNewDay(blessings.day))
    blessings.left = {Blessing::IsEarly(calendar.GetOpenDays()) ? Blessing::GetMost(Blessing::Exp) : 0,
                      Blessing::GetMost(Blessing::Gold)};
  Tell(player);
}

void Bless(Player& player, size_t kind) {
  // The kind comes from the client and becomes an index below, so it is checked first.
  if (kind < 1 || kind > 2) return;
  int& left = player.Get<Blessings>().left[kind - 1];
  const Value next = Blessing::GetNext(int(kind), player.Get<ServerCalendar>().GetOpenDays(), left);
  // Pay stands last because it takes the money: nothing is charged when no blessing is left. A
  // free one skips it.
  if (left <= 0 || !next || (next["consume"][1]["count"].Int() && !Pay(player, next["consume"][1]))) return;
  --left;
  Give(player, next["awards"]);
  Tell(player);
}

const Answers answers = Answers().Day(&BeginDay).On(PrayCmd::kPray, &Bless);

}  // namespace
