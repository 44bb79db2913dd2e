/*
 * Runs the personal bosses on the server: checks a challenge, opens the dungeon, and counts the
 * fight and puts down the drops when the boss dies. Privilege holds this state for each player.
 * Fight notes the kind, OnKilled takes it back, and BeginDay may come between the two.
 */
#include "core/list.h"
#include "core/require.h"
#include "game/god_equip_coming/commands.h"
#include "game/nobility/api.h"
#include "game/vip/api.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/drops.h"
#include "realm/dungeon.h"

namespace {

struct Privilege {
  double day = 0;
  List<int> used;       // fights, by kind
  int kind = 0;         // kind of the boss that the role fights
  bool is_old = false;  // that fight began before midnight, and doesn't count today
};

Value GetCfg() { return Cfg("PrivilegeBossCfg"); }
Value GetStock(Player& player, int kind) {
  return CombineRow(player, GetCfg()["allActivity"][1]["peivlegeList"][kind]["combineslist"]);
}

void Tell(Player& player) {
  const size_t count = GetCfg()["sameCfg"].Count();
  player.Send(GodDomainCmd::kFoughtAlone, player.Get<Privilege>().used.First(count));
}

void BeginDay(Player& player) {
  Privilege& mine = player.Get<Privilege>();
  // A fight entered at 23:58 and won at 00:03 finds the counts cleared and is_old set: its boss
  // still drops, but the new day keeps all its fights. The next entry resets is_old.
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.used = {}, mine.is_old = true;
  Tell(player);
}

// Only a kill uses up a fight, so that a lost link costs none.
void Fight(Player& player, int kind) {
  const Value boss = GetStock(player, kind)["bossList"][1];
  Privilege& mine = player.Get<Privilege>();
  const bool is_noble = GetNobility(player) >= GetCfg()["sameCfg"][kind]["needNobility"].Int();
  const bool by_quest = kind == 1 && HasOpenVipQuest(player, VipQuest::PrivilegeBoss);
  // The bound on kind keeps kAlone[kind - 1] below from reading past its end. A quest replaces
  // only the nobility; nTimes holds for it too.
  if (!boss || kind > int(std::size(GodDomainCmd::kAlone)) || mine.used[kind] >= GetCfg()["nTimes"].Int() ||
      !(is_noble || by_quest))
    return;
  const int dungeon = GodDomainCmd::kAlone[kind - 1],
            scene_id = int(GetCfg()["allActivity"][1]["peivlegeList"][kind]["senceId"].Int());
  if (EnterDungeon(player, {.id = dungeon, .scene_id = scene_id, .bosses = {int(boss["bossId"].Int())}}))
    mine.kind = kind, mine.is_old = false;
}

void OnKilled(Player& player, Kill& kill) {
  Privilege& mine = player.Get<Privilege>();
  if (!mine.kind || kill.at.fuben_id != GodDomainCmd::kAlone[mine.kind - 1]) return;
  // Cleared at once, so that a further kill in the same dungeon neither counts nor drops again.
  const int kind = std::exchange(mine.kind, 0);
  if (!mine.is_old) mine.used.Set(kind, mine.used[kind] + 1);
  Tell(player);
  for (const Value& drop : GetStock(player, kind)["dropshow"]) PutDown(player, kill.at, drop);
}

const Answers answers = Answers().Day(&BeginDay).On(GodDomainCmd::kFightAlone, &Fight);
const WorldEvents news = WorldEvents().Killed(&OnKilled);

}  // namespace
