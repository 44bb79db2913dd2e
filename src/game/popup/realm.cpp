// At the local server: announces new functions after a level-up, and has sample news for pictures of the
// popups.
#include <deque>
#include <set>

#include "core/require.h"
#include "realm/bag.h"
#include "realm/world.h"

namespace {

// Functions often open close together. The pauses between their news let the player try each.
struct Openings {
  std::set<std::string> known;  // by their keys in special_sys_open
  std::deque<std::string> untold;
  double wait = 0;  // seconds until the next news
};

Value Functions() { return Cfg("CLIENT_GAME_GLOBAL_CFG")["special_sys_open"]; }

// A feature's message that announces its function. The table has its fields.
struct Opening {
  std::vector<UChar> fields;
  void Io(MsgIo& io) {
    for (UChar& field : fields) io(field);
  }
};

void Look(Player& player, bool tells) {
  auto& openings = player.Get<Openings>();
  for (const auto& [key, row] : Functions().Pairs())
    if (row["told"] && HasOpened(player, row["viewNode"].Str()) && openings.known.insert(key.Str()).second &&
        tells)
      openings.untold.push_back(key.Str());
}

void Tell(Player& player, double elapsed) {
  constexpr double kPause = 120;
  auto& openings = player.Get<Openings>();
  openings.wait -= elapsed;
  if (openings.untold.empty() || openings.wait > 0 || player.Get<Spot>().fuben_id) return;
  openings.wait = kPause;
  const Value told = Functions()[openings.untold.front()]["told"];
  openings.untold.pop_front();
  Opening news;
  for (int i = 3; i <= int(told.Count()); ++i) news.fields.push_back(UChar(told[i].Int()));
  player.Send(FromServer<Opening>{int(told[1].Int()), int(told[2].Int())}, news);
}

const Answers answers =
    Answers()
        .Enter([](Player& player) { Look(player, false); })
        .Update(&Tell)
        .Sample("NewItemView", "param", {{"id", 567}, {"count", 3}})
        .Sample("NewEquipView", "param", {{"item_id", 104}})
        .Sample("SysOpen", "param", {{"viewNode", "ZhenFa"}, {"desc", "诛仙阵：集齐阵器，布下诛仙大阵。"}})
        .Sample("NewSkillView", "param", {{"id", 4}})
        .Sample("AduitTip", "param", {{"item_id", 8295}})
        .Sample("NewGodWeapon", "param", {{"id", 1}});

const WorldEvents levels = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  if (deed == "level") Look(player, true);
});

}  // namespace
