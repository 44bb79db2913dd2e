#include "core/list.h"
#include "core/require.h"
#include "realm/bag.h"
#include "realm/charge.h"
#include "realm/world.h"

namespace {

struct State {
  int level = 1;
  List<int> claimed;
  bool is_known = false;
};

void TellInfo(Player& player) {
  const State& state = player.Get<State>();
  Body claimed;
  for (int tier = 1; tier <= state.level; ++tier) claimed.Add(UChar(state.claimed[tier]));
  player.Send(6, UChar(state.level), claimed);
}

void GetOrBuy(Player& player, MsgReader& in) {
  State& state = player.Get<State>();
  const int kind = in.Char(), tier = in.Char();
  const Value row = Cfg("NobilityCfg")[tier];
  if (kind == 1 && tier <= state.level && !state.claimed[tier]) {
    state.claimed.Set(tier, 1);
    GiveReward(player, row["freeAwards"]);
    player.Send(5, UChar(kind), UChar(tier));
  } else if (kind == 2 && tier == state.level + 1 && row && Pay(player, row["buyConsume"])) {
    state.level = tier;
    player.SetAttr(OBJ_ATTR::ACTOR_NOBILITY_LEVEL, tier);
    player.Send(5, UChar(kind), UChar(tier));
  }
}

const Answers answers =
    Answers(ProtocolIDConst::VIP)
        .Enter([](Player& player) {
          State& state = player.Get<State>();
          if (!std::exchange(state.is_known, true) && player.server->Get<NewRoles>().level == 1)
            state.level = 0;  // beginners have to earn it
          player.SetAttr(OBJ_ATTR::ACTOR_NOBILITY_LEVEL, state.level);
          TellInfo(player);
        })
        .On(5, &GetOrBuy);

}  // namespace
