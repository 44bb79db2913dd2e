#include "core/require.h"
#include "realm/boss.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;

namespace {

Value GetCfg() { return Cfg("CrossDomainBossCfg"); }

bool HasStamina(Player& player, const Value& cfg) {
  return player.attrs[ACTOR_DOMINION_POWER] >= cfg["enterNeedTiLi"].Num();
}

// Pieces of wings and of destiny the client counts.
bool WearsEnough(Player& player, const Value& boss) {
  constexpr int kGods = 1, kShoes = 9;  // the last of their usual slots
  const Value cond = boss["conditions"];
  int64_t worn = 0;
  for (const auto& [slot, item] : player.Get<Worn>().gods)
    worn += slot <= kShoes && StageOf(item) >= std::max<int64_t>(cond["value"].Int(), 1);
  return cond["type"] != kGods || worn >= cond["count"].Int();
}

const BossLine first{{.sys_id = ProtocolIDConst::CrossServer,
                      .enter = 36,
                      .list = 50,
                      .query = 35,
                      .list_form = "#*pt",
                      .update = 51,
                      .update_form = "Lp__t",
                      .layers = [](Player&) { return GetCfg()["allGrade"]; },
                      .can = [](Player& player, const Value&) { return HasStamina(player, GetCfg()); },
                      .can_fight = &WearsEnough,
                      .points = ACTOR_DOMINION_POWER}};

const BossLine second{
    {.sys_id = ProtocolIDConst::CrossServer,
     .enter = 38,
     .enter_form = "L",
     .list = 55,
     .query = 37,
     .list_form = "#*t",
     .update = 56,
     .update_form = "Lp__t",
     .layers = [](Player&) { return Cfg("ThirdCrossDomainCfg")["allGrade"]; },
     .can = [](Player& player, const Value&) { return HasStamina(player, Cfg("ThirdCrossDomainCfg")); },
     .points = ACTOR_DOMINION_POWER,
     .entered = [](Player& player, int, int) { player.Send(57); }}};

}  // namespace
