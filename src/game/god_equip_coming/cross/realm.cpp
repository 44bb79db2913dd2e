/*
 * Sets up the server's side of both boss lines: which commands each answers, what entering needs
 * and what fighting needs. MakeLine supplies the layers and the stamina check; first adds a check
 * of worn pieces before a fight, second a message after entering.
 */
#include "core/require.h"
#include "game/god_equip_coming/commands.h"
#include "realm/boss.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;
using namespace GodDomainCmd;

namespace {

// Only the client checks pieces of wings and of destiny.
bool WearsEnough(Player& player, const Value& boss) {
  constexpr int kGods = 1, kShoes = 9;  // the last of their usual slots
  const Value cond = boss["conditions"];
  int64_t worn = 0;
  // Raising the wanted stage to at least 1 keeps pieces of stage 0 from counting. For stage 5 and
  // count 4, pieces of stages 5, 5, 6 and 4 make 3, so the fight is refused.
  for (const auto& [slot, item] : player.Get<Worn>().gods)
    worn += slot <= kShoes && StageOf(item) >= std::max<int64_t>(cond["value"].Int(), 1);
  return cond["type"] != kGods || worn >= cond["count"].Int();
}

BossLine::Config MakeLine(Name table) {
  // The lambdas keep only the table's name and read it when called, not while the constants below
  // are being initialised.
  return {.layers = [table](Player&) { return Cfg(table)["allGrade"]; },
          .can_enter =
              [table](Player& player, const Value&) {
                return player.attrs[ACTOR_DOMINION_POWER] >= Cfg(table)["enterNeedTiLi"].Num();
              },
          .points = ACTOR_DOMINION_POWER};
}

const BossLine first{[] {
  BossLine::Config line = MakeLine("CrossDomainBossCfg");
  line.enter = kEnterFirst;
  line.list = kFirstBosses;
  line.query = kAskFirst;
  line.update = kFirstBoss;
  line.can_fight = &WearsEnough;
  return line;
}()};

// Only the client checks the total levels that its layers require.
const BossLine second{[] {
  BossLine::Config line = MakeLine("ThirdCrossDomainCfg");
  line.enter = kEnterSecond;
  line.list = kSecondBosses;
  line.query = kAskSecond;
  line.update = kSecondBoss;
  line.entered = [](Player& player, int, int) { player.Send(kSecondEntered); };
  return line;
}()};

}  // namespace
