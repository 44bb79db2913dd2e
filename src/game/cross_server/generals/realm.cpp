#include "game/cross_server/generals/generals.h"
#include "net/read_list.h"
#include "realm/boss.h"
#include "realm/calendar.h"

namespace {

// The first is there each day, and two others in turn.
std::vector<int> GetToday(Player& player) {
  const int turn = player.Get<ServerCalendar>().GetOpenDays() % 2;
  return {1, 2 + turn, 4 + turn};
}

Value GetLayers(Player& player) {
  const std::vector<int> today = GetToday(player);
  Value all = GetGenerals(player.Get<ServerCalendar>().merges);
  int place = 0;
  for (Value general : all)
    if (std::ranges::find(today, ++place) == today.end()) general.Set("nSceneId", {});
  return all;
}

const BossLine generals_line{{.sys_id = ProtocolIDConst::CrossServer,
                              .list = 5,
                              .query = 4,
                              .list_form = "#ms",
                              .update = 9,
                              .update_form = "ms",
                              .layers = &GetLayers,
                              .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};

const Answers who_is_there = Answers(ProtocolIDConst::CrossServer).On(10, [](Player& player, MsgReader&) {
  player.Send(16, WriteList<UChar>(GetToday(player)));
});

}  // namespace
