// The tower of heart demons at the local server: guards lead from floor to floor, and the day's time runs while the role is there.
#include "core/require.h"
#include "game/xm_tower/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/talk.h"

namespace {

// Kept for each role. `highest` is 0 until a first visit succeeds; `left` is refilled by Tell and
// shrinks in Update.
struct Climb {
  int highest = 0;
  double left = 0, day = 0;  // seconds
};

Value Table() { return Cfg("XinMoTaConfig"); }
// Floors lie in consecutive scenes: if the range begins at 1671, floor 1 is scene 1671 and floor 3
// is scene 1673.
int GetScene(int floor) { return int(Table()["sceneRang"][1].Int()) + floor - 1; }
int GetFloor(Player& player) {  // 0: it is elsewhere
  const int floor = player.Get<Spot>().scene_id - GetScene(1) + 1;
  return floor >= 1 && Table()["allLayer"][floor] ? floor : 0;
}
// Without time the role gets a notice. A floor beyond the table has no row and is refused before
// its level is read.
bool MayEnter(Player& player, int floor) {
  const Value row = Table()["allLayer"][floor];
  if (player.Get<Climb>().left <= 0) return Notice(player, "今日停留时间已用完"), false;
  return row && player.Get<AllLevels>().of_line["XinMo"][{}] >= row["xinMoLv"].Int() &&
         CanEnterDungeon(player);
}

// Answers a new day and also follows visits and the forced exit. The last step of Update can take
// `left` below 0, which the unsigned field can't carry, hence the limit.
void Tell(Player& player) {
  Climb& climb = player.Get<Climb>();
  if (player.Get<ServerCalendar>().IsNewDay(climb.day)) climb.left = Table()["outTime"].Num();
  player.Send(XMTowerCmd::kInfo, climb.highest, std::max(climb.left, 0.));
}

// `highest` rises only after the visit has succeeded, so a refused one unlocks nothing.
void GoTo(Player& player, int floor) {
  Climb& climb = player.Get<Climb>();
  if (!MayEnter(player, floor) || !VisitScene(player, GetScene(floor))) return;
  climb.highest = std::max(climb.highest, floor);
  Tell(player);
}

// With highest 4, a request for 0 leads to 4, one for 3 to 3, and one for 5 is ignored. A new role
// counts as having reached floor 1.
void Enter(Player& player, int floor) {
  const int reached = std::max(player.Get<Climb>().highest, 1);
  if (floor <= reached) GoTo(player, floor > 0 ? floor : reached);
}

bool Talk(Player& player, const Creature& npc, const std::string& function) {
  const int floor = GetFloor(player);
  if (!floor) return false;
  if (function == "down") {
    if (floor > 1) GoTo(player, floor - 1);
  } else if (function == "up") {
    const bool is_known = player.Get<Climb>().highest > floor;
    // The order matters: MayEnter comes before Pay, so a refused role keeps its passes, and a
    // known floor skips Pay.
    if (MayEnter(player, floor + 1) &&
        (is_known || Pay(player, Table()["allLayer"][floor + 1]["consume"][1])))
      GoTo(player, floor + 1);
  } else {
    Say(player, npc, NPC_DIALOG_TYPE::XM_TOWER, "up;down");
  }
  return true;
}

const Answers answers =
    Answers().Day(&Tell).On(XMTowerCmd::kEnter, &Enter).Update([](Player& player, double elapsed) {
      Climb& climb = player.Get<Climb>();
      if (!GetFloor(player)) return;
      climb.left -= elapsed;
      if (climb.left > 0) return TellExit(player, climb.left, elapsed);
      LeaveDungeon(player);
      Tell(player);  // the client's own count may be behind
    });
const WorldEvents news = WorldEvents().Talked(&Talk);

}  // namespace
