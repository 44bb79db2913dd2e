// Points for boss fights at the local server. Each kind of bosses has its own folder.
#include "realm/answers.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;

// A day begins with at least kDaily points.
struct BossPoints {
  double day = 0;
};
static void BeginDay(Player& player) {
  constexpr double kDaily = 100;
  if (!player.Get<ServerCalendar>().IsNewDay(player.Get<BossPoints>().day)) return;
  for (int key : {ACTOR_TAO_FA_POINT, ACTOR_DOMINION_POWER})
    player.SetAttr(key, std::max(player.attrs[key], kDaily));
}

static const Value owner{{"name", "青衫客"},
                         {"job", 1},
                         {"sex", 0},
                         {"awards", Value::List({{{"type", 0}, {"id", 276}, {"count", 5}}})}};
static const Answers answers = Answers()
                                   .Day(&BeginDay)
                                   .Sample("CrossServerMJResult1", "update", owner)
                                   .Sample("CrossServerMJResult2", "update", owner);
