/*
 * Keeps each player's nobility level and the awards already claimed at the local server. On
 * entering, the level goes out as an attribute and the claimed flags as a list; after that
 * GetOrBuy handles the requests. A tier must be bought before its award can be claimed, and tiers
 * are sold one step at a time.
 */
#include "core/list.h"
#include "core/require.h"
#include "game/nobility/api.h"
#include "game/nobility/commands.h"
#include "game/privilege/api.h"
#include "realm/bag.h"
#include "realm/charge.h"
#include "realm/world.h"

using namespace NobilityCmd;

namespace {

struct State {
  int level = 1;
  List<int> claimed;
  bool is_known = false;
};

void TellInfo(Player& player) {
  const State& state = player.Get<State>();
  List<int> claimed;
  for (int tier = 1; tier <= state.level; ++tier) claimed.Push(state.claimed[tier]);
  player.Send(kInfo, claimed);
}

void GetOrBuy(Player& player, int kind, int tier) {
  State& state = player.Get<State>();
  const Value row = Cfg("NobilityCfg")[tier];
  if (!row) return;
  // HasRoom and Pay stand last in their conditions, so neither is reached for a tier that may not
  // be claimed or bought. At level 2, only tier 3 can be bought.
  if (kind == Claim && tier <= state.level && !state.claimed[tier] && HasRoom(player, row["freeAwards"])) {
    state.claimed.Set(tier, 1);
    GiveReward(player, row["freeAwards"]);
    player.Send(kResult, kind, tier);
  } else if (kind == Buy && tier == state.level + 1 && Pay(player, row["buyConsume"][1])) {
    state.level = tier;
    player.SetAttr(OBJ_ATTR::ACTOR_NOBILITY_LEVEL, tier);
    player.Send(kResult, kind, tier);
  }
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          State& state = player.Get<State>();
          // The exchange marks the role as known on its first entry, so later entries keep a level
          // that was bought.
          if (!std::exchange(state.is_known, true) && player.server->Get<NewRoles>().level == 1)
            state.level = 0;  // roles that don't start at level 1 are for trying things out, and have a tier
          player.SetAttr(OBJ_ATTR::ACTOR_NOBILITY_LEVEL, state.level);
          TellInfo(player);
        })
        .On(kGetOrBuy, &GetOrBuy);

}  // namespace

int GetNobility(Player& player) {
  // A trial counts as level 1 and never lowers a bought one: level 0 on trial gives 1, level 3
  // stays 3.
  return std::max(int(player.attrs[OBJ_ATTR::ACTOR_NOBILITY_LEVEL]), int(IsOnTrial(player)));
}

void TellNobilityTrial(Player& player, double seconds) {
  // Rounds up, so a trial with 0.2 seconds left is sent as 1 and not as 0, which means its end.
  player.Send(NobilityCmd::kTrial, int(std::ceil(seconds)));
}
