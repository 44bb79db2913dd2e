// The player can't buy more points for boss fights than the role can hold.
#include "core/require.h"
#include "game/role/api.h"
#include "ui/buy/buy_limit.h"

namespace {

constexpr int kEach = 10, kMostPoints = 100;

// Reaching the limit exactly is allowed: with 80 points and a limit of 100, two items pass (80 +
// 20) and three are refused. An empty refusal means that the purchase may go on.
BuyLimit::Config Hold(const char* item, OBJ_ATTR::Key attr, std::function<int64_t()> most,
                      const char* refusal) {
  return {.is_for =
              [item](int item_id) {
                // Without this entry in the config the limit applies to no item.
                const Value id = Cfg("CLIENT_GAME_GLOBAL_CFG")[item];
                return id && id == item_id;
              },
          .refusal = [attr, most = std::move(most), refusal](int64_t count) -> std::string {
            return RoleApi::GetAttr(attr) + kEach * count > most() ? refusal : "";
          },
          .by_one = true};
}

const BuyLimit crusade{Hold(
    "tao_fa_token_id", OBJ_ATTR::ACTOR_TAO_FA_POINT, [] { return kMostPoints; },
    "购买后讨伐点数将超出上限，无法购买")};
// The limit is a function so that the config is read at each check, not when this static is built.
const BuyLimit stamina{Hold(
    "shen_yu_ti_li", OBJ_ATTR::ACTOR_DOMINION_POWER, [] { return Cfg("GodDomainCfg")["maxPower"].Int(); },
    "购买后体力值将超出上限，无法购买")};

}  // namespace
