// Tokens at the local server: bought with money, and accepted instead of it.
#include "core/require.h"
#include "net/misc_commands.h"
#include "realm/answers.h"
#include "realm/sale.h"

using enum OBJ_ATTR::Key;

namespace {

// Returns false if the payment isn't for tokens or no pack has this price, and then changes
// nothing.
bool SellTokens(Player& player, int money, int type) {
  const Value cfg = Cfg("TokenCfg");
  if (type != cfg["draw_type"].Int()) return false;
  for (const Value& pack : cfg["list"])
    if (pack["charge"] == money)
      return player.SetAttr(ACTOR_TOKEN, player.attrs[ACTOR_TOKEN] + pack["award"]["count"].Num()), true;
  return false;
}

void PayWithTokens(Player& player, int amount, int type) {
  const double left = player.attrs[ACTOR_TOKEN] - amount;
  // An amount below zero would add tokens, and tokens can't buy tokens.
  if (amount <= 0 || left < 0 || type == Cfg("TokenCfg")["draw_type"].Int()) return;
  // The tokens are taken first; then the purchase goes on like one paid with money.
  player.SetAttr(ACTOR_TOKEN, left);
  player.Pay(amount, type);
}

const Sale tokens{&SellTokens};
const Answers answers = Answers().On(MiscCmd::kPayWithTokens, &PayWithTokens);

}  // namespace
