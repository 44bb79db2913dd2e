// Worship at the local server: it goes on for as long as the player stays in town.
#include "core/require.h"
#include "realm/activity.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kPoints = 2, kExp = 50000;

void Tell(Player& player, int seconds) {
  seconds ? player.Send(28, UChar(seconds), UShort(kPoints), Int(kExp)) : player.Send(28, UChar(0));
}

void PayOnce(Player& player) {
  const double most = Cfg("GodDomainCfg")["maxPower"].Num(), had = player.attrs[ACTOR_DOMINION_POWER];
  if (had < most) player.SetAttr(ACTOR_DOMINION_POWER, std::min(had + kPoints, most));
  Learn(player, kExp);
}

const TimedActivity worship{{.name = "WORSHOP",
                             .npc = 741,
                             .dialog = NPC_DIALOG_TYPE::WORSHIP,
                             .seconds = 0,
                             .pause = 10,
                             .pay = &PayOnce,
                             .tell_pay = &Tell}};

const Answers answers =
    Answers().News("ActWorshipOpt", "award",
                   {{"seconds", 10},
                    {"desc", "膜拜中"},
                    {"award", "膜拜：{wordcolor;ffdc3b;2} 神域体力  {wordcolor;ffdc3b;5万} 经验"}});

}  // namespace
