// The spending event at the local server: three days each month. Then the role gets the awards of the highest tier that it has reached.
#include "core/require.h"
#include "game/xfsl/commands.h"
#include "net/sys_activity_type.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

constexpr int kEvent = SysActivityType::XFSL;
constexpr const char* kOwed = "consume gift";
const TimedEvent event{kEvent, 3, Monthly(22)};

struct Spending : Claims {
  int64_t spent = 0;
};

void Tell(Player& player) { player.Send(XFSLCmd::kSpent, player.Get<Spending>().spent); }

// Relies on the tiers being listed from the highest down: the first one that fits is the best, and
// the return keeps the lower ones from being owed too. A sum below the last tier owes nothing.
void OweReached(Player& player, int64_t spent) {
  for (const Value& tier : Cfg("ConsumeGiftActivity")["allGrade"])
    if (spent >= tier["needConsume"].Int()) {
      for (const Value& award : tier["awards"]) Owe(player, kOwed, award);
      return;
    }
}

void BeginDay(Player& player) {
  auto& spending = player.Get<Spending>();
  const bool is_new = spending.BeginEvent(player, kEvent), is_over = !TimedEvent::GetDay(player, kEvent);
  // The sum is set to 0 in the same step in which its awards become owed, so the next day after
  // the event finds 0 and doesn't owe them again. is_new covers a role whose sum is still that of
  // an earlier run.
  if (is_new || is_over) OweReached(player, std::exchange(spending.spent, 0));
  // Owed awards are kept apart from the sum, so with a full bag they wait for a later BeginDay.
  if (Owes(player, kOwed))
    Notice(player, PayOwed(player, kOwed) ? "消费送礼的奖励已放入背包"
                                          : "背包空间不足，消费送礼的奖励将在下次登录时补发");
  Tell(player);
}

const Answers answers = Answers().Day(&BeginDay);
const WorldEvents news = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  if (deed != Deed::Spend || !TimedEvent::GetDay(player, kEvent)) return;
  auto& spending = player.Get<Spending>();
  // The count already includes earlier spending, so it is assigned and not added.
  spending.spent = spending.Count(player, Deed::Spend);
  Tell(player);
});

}  // namespace
