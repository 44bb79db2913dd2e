// News for pictures of the popups, and which functions a risen role hears of.
#include <deque>
#include <set>

#include "core/require.h"
#include "realm/bag.h"
#include "realm/world.h"

namespace {

// They open close together, and nobody tries out several at once.
struct Openings {
  std::set<std::string> known;  // by their keys in SysOpenCfg
  std::deque<std::string> untold;
  double wait = 0;  // seconds until the next is told
};

void Look(Player& player, bool tells) {
  auto& openings = player.Get<Openings>();
  for (const auto& [key, row] : Cfg("SysOpenCfg").Pairs())
    if (row["told"] && HasOpened(player, row["view"].Str(key.Str())) &&
        openings.known.insert(key.Str()).second && tells)
      openings.untold.push_back(key.Str());
}

void Tell(Player& player, double elapsed) {
  constexpr double kPause = 90;
  auto& openings = player.Get<Openings>();
  openings.wait -= elapsed;
  if (openings.untold.empty() || openings.wait > 0 || player.Get<Spot>().fuben_id) return;
  openings.wait = kPause;
  const Value told = Cfg("SysOpenCfg")[openings.untold.front()]["told"];
  openings.untold.pop_front();
  Body fields;
  for (int i = 3; i <= int(told.Count()); ++i) fields.Add(UChar(int(told[i].Int())));
  player.As(int(told[1].Int()), [&] { player.Send(int(told[2].Int()), fields); });
}

const Answers answers = Answers()
                            .Enter([](Player& player) { Look(player, false); })
                            .Live(&Tell)
                            .News("NewItemView", "param", {{"id", 567}, {"count", 3}})
                            .News("NewEquipView", "param", {{"item_id", 104}})
                            .News("SysOpen", "param", {{"key", "ZhenFa1"}})
                            .News("NewSkillView", "param", {{"id", 4}})
                            .News("AduitTip", "param", {{"item_id", 8295}})
                            .News("NewGodWeapon", "param", {{"id", 1}});

const WorldNews levels =
    WorldNews(ProtocolIDConst::Default).Did([](Player& player, const std::string& deed, int, int) {
      if (deed == "level") Look(player, true);
    });

}  // namespace
