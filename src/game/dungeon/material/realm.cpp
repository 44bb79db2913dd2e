// The dungeons of materials at the local server. The awards of a run wait until the player takes them, once or twice. If he leaves instead,
// he gets them once.
#include "core/require.h"
#include "game/dungeon/material/commands.h"
#include "game/dungeon/material/visit_terms.h"
#include "game/nobility/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/talk.h"

using enum OBJ_ATTR::Key;
using namespace MaterialCmd;

namespace {

constexpr int kKeeper = 4301;

// A visit moves through these fields in order: Enter pays and clears `killed`, CountKill counts up
// to the row's number, Win puts the dungeon into `won`, and Claim empties that again. Only one
// award can wait at a time.
struct Materials {
  struct Visits {
    bool was_won = false;
    int today = 0;
  };
  std::map<int, Visits> of;  // by static_id
  double day = 0;
  int killed = 0;
  int won = 0;  // dungeon whose award waits; 0: none
  bool has_fought = false, is_told = false;
  bool is_old = false;  // the last visit began before midnight, and doesn't count today
};

Value Table() { return Cfg("MaterialCfg"); }
// The index is a place in the list and also the row's static_id. CountKill passes what FindHere
// returns, so the two have to agree in the table.
Value GetRow(int index) { return Table()["fubens"][index]; }

// The dungeon that the role is in; 0: none of these.
int FindHere(Player& player) {
  const int fuben = player.Get<Spot>().fuben_id;
  for (const Value& row : Table()["fubens"])
    if (fuben && row["fbid"].Int() == fuben) return int(row["static_id"].Int());
  return 0;
}

// The terms depend on the visits already counted today, so they have to be asked for before the
// count goes up. With a freeTimes of 2, the first kind of cost applies at counts 0 and 1, the
// other from 2 on.
VisitTerms GetTerms(Player& player, int index) {
  const auto& calendar = player.Get<ServerCalendar>();
  return VisitTerms::Get(Table(), GetRow(index), player.Get<Materials>().of[index].today, calendar.merges,
                         calendar.GetMergedDays());
}

void Tell(Player& player) {
  Materials& mine = player.Get<Materials>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) {
    for (auto& [index, visits] : mine.of) visits.today = 0;
    // A run that is still going on keeps this mark until the next paid Enter, so Claim leaves the
    // fresh count at 0. `was_won` isn't reset, since it holds for more than a day.
    mine.is_old = true;
  }
  const int count = int(Table()["fubens"].Count());
  Lot<Times> list;
  for (int index = 1; index <= count; ++index)
    list.Push({Char(mine.of[index].was_won), Char(mine.of[index].today)});
  player.Send(kTimes, list);
}

// A visit counts once its award is taken, so that each free one can be taken double.
void Claim(Player& player, bool doubled) {
  Materials& mine = player.Get<Materials>();
  const int index = mine.won;
  if (!index) return;
  const VisitTerms terms = GetTerms(player, index);
  const bool is_free = mine.of[index].today < Table()["freeTimes"].Int();
  // Tested from left to right, so a visit beyond the free ones is refused before anything is paid.
  // After a refusal or a failed payment the award goes on waiting, and can still be taken once.
  if (doubled &&
      (!is_free || !Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", terms.double_price}})))
    return;
  // Cleared before anything is given, so a repeated request or the scene change that follows finds
  // nothing to claim.
  mine.won = 0;
  WorldEvents::TellDid(player, "dungeon", index);
  if (!mine.is_old) ++mine.of[index].today;
  for (int times = doubled ? 2 : 1; times; --times) Give(player, terms.awards);
  Tell(player);
}

void Win(Player& player, int index, bool has_fought) {
  Materials& mine = player.Get<Materials>();
  mine.won = index;
  mine.has_fought = has_fought;
  mine.of[index].was_won = true;
  mine.is_told = false;
}

void Enter(Player& player, int index) {
  // Has to come first: Win would overwrite an award that still waits, and taking it raises the
  // count that is compared below.
  Claim(player, false);
  Materials& mine = player.Get<Materials>();
  const auto& calendar = player.Get<ServerCalendar>();
  const Value row = GetRow(index);
  const bool is_open =
      row && VisitTerms::IsOpen(row, int(player.attrs[CREATURE_LEVEL]), int(player.attrs[ACTOR_CIRCLE]),
                                calendar.merges, calendar.GetMergedDays());
  const bool is_left = mine.of[index].today < VisitTerms::CountVisits(Table(), GetNobility(player));
  if (!is_open || !is_left || !CanEnterDungeon(player) || !Pay(player, GetTerms(player, index).cost)) return;
  mine.is_old = false;
  // A sweep is paid for like a fight, but has no scene. As `has_fought` is false, changing scenes
  // doesn't claim its award, which waits for an answer or the next Enter.
  if (GetNobility(player) && mine.of[index].was_won) return Win(player, index, false);
  mine.killed = 0;
  EnterDungeon(player, {.id = int(row["fbid"].Int()), .seconds = int(Table()["time"].Int())});
  const Spot here = player.Get<Spot>();
  constexpr int kInRow = 4;
  // Rows of four, two tiles apart: i = 5 is column 1 of row 1, so it stands at x - 1, y + 7.
  for (int i = 0; i < row["maxNum"].Int(10); ++i) {
    const Tile at{here.at.x - 3 + i % kInRow * 2, here.at.y + 5 + i / kInRow * 2};
    Creature monster = MakeMonster(VisitTerms::GetMonster(row), FindFree({here.scene_id, at}));
    monster.respawn_time = 0;
    player.Get<World>().Add(player, std::move(monster));
  }
}

void Answer(Player& player, int handle, int index, int times) {
  if (handle == Handle::Enter) return Enter(player, index);
  if (handle == GetInfo) return Tell(player);
  if (index != player.Get<Materials>().won) return;
  Claim(player, times == 2);
  if (!player.Get<Materials>().won && FindHere(player)) LeaveDungeon(player);
}

void CountKill(Player& player, Kill&) {
  Materials& mine = player.Get<Materials>();
  const int index = FindHere(player);
  if (!index || mine.won) return;
  const Value row = GetRow(index);
  player.Send(kKilled, row["fbid"].Int(), ++mine.killed);
  if (mine.killed == row["maxNum"].Int()) Win(player, index, true);
}

// Sent again after a lost link.
void TellAward(Player& player, double) {
  Materials& mine = player.Get<Materials>();
  // This runs at every update, but the exchange lets only the first one send. Win and the Enter
  // handler below lower the flag again.
  if (mine.won && !std::exchange(mine.is_told, true)) player.Send(kWon, mine.won);
}

const Answers answers = Answers()
                            .Enter([](Player& player) { player.Get<Materials>().is_told = false; })
                            .Day(&Tell)
                            .On(kHandle, &Answer)
                            .Update(&TellAward)
                            .Sample("Dungeon", "param", Value::List({1}))
                            .Sample("DungeonVictory", "param", {{"staticId", 1}});
// A scene inside one of these dungeons gets the kills so far, also after a return. Any other scene
// means that a fought run is over, and an award that still waits is given once.
const WorldEvents news = WorldEvents()
                             .Killed(&CountKill)
                             .Entered([](Player& player) {
                               const Materials& mine = player.Get<Materials>();
                               if (FindHere(player))
                                 player.Send(kKilled, player.Get<Spot>().fuben_id, mine.killed);
                               else if (mine.has_fought)
                                 Claim(player, false);
                             })
                             .Talked([](Player& player, const Creature& npc, const std::string&) {
                               if (npc.kind != kKeeper) return false;
                               Say(player, npc, NPC_DIALOG_TYPE::DUNGEON);
                               return true;
                             });

}  // namespace
