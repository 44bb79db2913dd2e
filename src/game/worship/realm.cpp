// Worship at the local server: it goes on for as long as the player stays in town. From a certain day on that is the city which all
// servers share, and the statue in town leads there.
#include "core/require.h"
#include "game/worship/commands.h"
#include "game/worship/types.h"
#include "realm/activity.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;
using namespace WorshipCmd;

namespace {

constexpr int kPoints = 2;

int GetExp(Player& player) { return GetExpShare(player, 50000); }

void Tell(Player& player, int seconds) {
  seconds ? player.Send(kNextPay, seconds, kPoints, GetExp(player)) : player.Send(kNextPay, 0);
}

bool IsElsewhere(Player& player) { return IsWorshipElsewhere(player.Get<ServerCalendar>().GetOpenDays()); }

void PayOnce(Player& player) {
  const bool is_cross = IsElsewhere(player);
  const int points = is_cross ? ACTOR_TAO_FA_POINT : ACTOR_DOMINION_POWER;
  const double most = double(GetMostWorshipPoints(is_cross)), had = player.attrs[points];
  if (had < most) player.SetAttr(points, std::min(had + kPoints, most));
  AddExp(player, GetExp(player));
}

extern const TimedActivity worship;

// Worship ends when the role goes from one statue to the other.
void Come(Player& player) {
  if (IsCross(player.Get<Spot>().scene_id) != IsElsewhere(player)) worship.Leave(player, false);
}

const TimedActivity worship{{.type = DAILY_ACTIVITY_TYPE::WORSHOP,
                             .npc = 741,
                             .dialog = NPC_DIALOG_TYPE::WORSHIP,
                             .seconds = 0,
                             .other_scenes = {3001},
                             .offers = "worship",
                             .entered = &Come,
                             .pay_interval = 10,
                             .pay = &PayOnce,
                             .tell_pay = &Tell}};

const WorldEvents talks =
    WorldEvents().Talked([](Player& player, const Creature&, const std::string& function) {
      if (function != "worship") return false;
      IsElsewhere(player) ? player.Send(kElsewhere) : void(worship.Enter(player));
      return true;
    });
const CrossGuide guide{{.npc = 3412, .dialog = NPC_DIALOG_TYPE::WORSHIP, .enter = [](Player& player, int) {
                          if (!IsElsewhere(player)) return Notice(player, "城主雕像尚在本服");
                          worship.Enter(player);
                        }}};

const Answers answers =
    Answers().Sample("ActWorshipOpt", "award",
                     {{"seconds", 10},
                      {"desc", "膜拜中"},
                      {"award", "膜拜：{wordcolor;ffdc3b;2} 神域体力  {wordcolor;ffdc3b;5万} 经验"}});

}  // namespace
