// What all kinds of bosses take at the local server. The kinds themselves are in the folders below.
#include "realm/answers.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;

// Each day begins with enough points for some kills.
struct BossPoints {
  double day = 0;
};
static const Answers answers = Answers(ProtocolIDConst::Misc2).Day([](Player& player) {
  constexpr double kDaily = 100;
  if (!player.Get<ServerCalendar>().IsNewDay(player.Get<BossPoints>().day)) return;
  for (int key : {ACTOR_TAO_FA_POINT, ACTOR_DOMINION_POWER})
    player.SetAttr(key, std::max(player.attrs[key], kDaily));
});
