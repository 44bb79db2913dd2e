#include "core/require.h"
#include "realm/boss.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;

namespace {

// Pieces of wings and of destiny the client counts.
bool WearsEnough(Player& player, const Value& boss) {
  constexpr int kGods = 1, kShoes = 9;  // the last of their usual slots
  const Value cond = boss["conditions"];
  int64_t worn = 0;
  for (const auto& [slot, item] : player.Get<Worn>().gods)
    worn += slot <= kShoes && StageOf(item) >= std::max<int64_t>(cond["value"].Int(), 1);
  return cond["type"] != kGods || worn >= cond["count"].Int();
}

BossLine::Config MakeLine(Name table, int query, int list) {
  return {.sys_id = ProtocolIDConst::CrossServer,
          .enter = query + 1,
          .list = list,
          .query = query,
          .update = list + 1,
          .update_form = "Lp__t",
          .layers = [table](Player&) { return Cfg(table)["allGrade"]; },
          .can =
              [table](Player& player, const Value&) {
                return player.attrs[ACTOR_DOMINION_POWER] >= Cfg(table)["enterNeedTiLi"].Num();
              },
          .points = ACTOR_DOMINION_POWER};
}

const BossLine first{[] {
  BossLine::Config line = MakeLine("CrossDomainBossCfg", 35, 50);
  line.list_form = "#*pt";
  line.can_fight = &WearsEnough;
  return line;
}()};

const BossLine second{[] {
  BossLine::Config line = MakeLine("ThirdCrossDomainCfg", 37, 55);
  line.enter_form = "L";
  line.list_form = "#*t";
  line.entered = [](Player& player, int, int) { player.Send(57); };
  return line;
}()};

}  // namespace
