// What the role learns, and what its level gives.
#include "core/attribute_type.h"
#include "core/require.h"
#include "net/item_type.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kUsualLevel = 100;

// Below the level at which all attributes are as they are made, each one counts less.
void TellLevelGains(Player& player) {
  using namespace GAME_ATTRIBUTE_TYPE;
  const double levels = player.attrs[CREATURE_LEVEL] - kUsualLevel;
  const bool is_low = levels < 0;
  Value gains = Value::List({{{"type", MAX_HP_ADD}, {"value", (is_low ? 85 : 250) * levels}}});
  for (int type : {PHYSICAL_ATTACK_MIN_ADD, PHYSICAL_ATTACK_MAX_ADD, MAGIC_ATTACK_MIN_ADD,
                   MAGIC_ATTACK_MAX_ADD, WIZARD_ATTACK_MIN_ADD, WIZARD_ATTACK_MAX_ADD})
    gains.Push({{"type", type}, {"value", (is_low ? 7.5 : 20) * levels}});
  Gives(player, "Level", gains);
}

void BeginLevel(Player& player) {
  const double levels = player.attrs[CREATURE_LEVEL] - kUsualLevel;
  if (!levels || (levels > 0 && HasOf(player, "Level"))) return;
  TellLevelGains(player);
  if (levels > 0) player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
}

const Answers levels = Answers().Enter(&BeginLevel);

}  // namespace

double GetMaxExp(int level) {
  const Value table = Cfg("LevelUpExp");
  return table[std::min(level + 1, int(table.Count()))].Num();
}

void Learn(Player& player, int64_t exp) { Give(player, {{"type", tagAwardType::qatExp}, {"count", exp}}); }

void SetLevel(Player& player, int level) {
  player.SetAttr(ACTOR_MAX_EXP_L, GetMaxExp(level));
  player.SetAttr(CREATURE_LEVEL, level);
  player.SetAttr(ACTOR_REAL_LEVEL, level);
  TellLevelGains(player);
}

void Rise(Player& player) {
  const int top = int(Cfg("LevelUpExp").Count());
  while (player.attrs[CREATURE_LEVEL] < top &&
         Pay(player, {{"type", tagAwardType::qatExp}, {"count", int64_t(player.attrs[ACTOR_MAX_EXP_L])}})) {
    const int level = int(player.attrs[CREATURE_LEVEL]) + 1;
    SetLevel(player, level);
    player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
    WorldNews::TellDid(player, "level", 0, level);
  }
}
