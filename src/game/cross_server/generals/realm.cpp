/*
 * Decides from the server's calendar which generals come today, and tells the players. The list of
 * places and the layers of the boss line both rest on GetToday, so they agree. On a new day the
 * places are sent before the boss line tells its own news.
 */
#include "game/cross_server/generals/commands.h"
#include "game/cross_server/generals/generals.h"
#include "realm/boss.h"
#include "realm/calendar.h"

namespace {

// The first general comes each day, the others take turns.
std::vector<int> GetToday(Player& player) {
  // An even number of open days gives places 1, 2 and 4, an odd one 1, 3 and 5.
  const int turn = player.Get<ServerCalendar>().GetOpenDays() % 2;
  return {1, 2 + turn, 4 + turn};
}

Value GetLayers(Player& player) {
  const std::vector<int> today = GetToday(player);
  Value all = GetGenerals(player.Get<ServerCalendar>().merges);
  int place = 0;
  // A general who stays away loses his scene but keeps his row, because the position in the table
  // is his place number.
  for (Value general : all)
    if (std::ranges::find(today, ++place) == today.end()) general.Set("nSceneId", {});
  return all;
}

const BossLine generals_line{{.list = GeneralsCmd::kBosses,
                              .query = GeneralsCmd::kAskBosses,
                              .update = GeneralsCmd::kBoss,
                              .layers = &GetLayers,
                              .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};

void TellToday(Player& player) { player.Send(GeneralsCmd::kToday, GetToday(player)); }

const Answers who_is_there = Answers()
                                 .Day([](Player& player) {
                                   TellToday(player);
                                   generals_line.Tell(player);
                                 })
                                 .On(GeneralsCmd::kAskToday, &TellToday);

}  // namespace
