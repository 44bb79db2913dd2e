/*
 * Keeps each player's place in a one-time offer at the local server. A payment of the right type
 * and sufficient amount moves the state from 0 to 1, and a claim from 1 to 2; it never goes back,
 * so neither step repeats. The client is told on entering and after each step.
 */
#include "core/require.h"
#include "game/sponsor_act/commands.h"
#include "realm/bag.h"
#include "realm/sale.h"

namespace {

struct Sponsor {
  int state = 0;  // 1: paid, 2: claimed
};

Value Offer() { return Require("scripts/config/server/config/activityconfig/MysteriousSponsortCfg"); }
void Tell(Player& player) { player.Send(SponsorActCmd::kState, player.Get<Sponsor>().state); }

const Sale award{[](Player& player, int money, int type) {
  const Value offer = Offer();
  int& state = player.Get<Sponsor>().state;
  if (state || type != offer["drawType"].Int() || money * COMMON_CONSTS::RMB_DIAMOND < offer["needZs"].Int())
    return false;
  state = 1;
  return Tell(player), true;
}};

const Answers answers = Answers().Enter(&Tell).On(SponsorActCmd::kClaim, [](Player& player) {
  int& state = player.Get<Sponsor>().state;
  const Value awards = Offer()["awards"];
  // Room is checked before the state moves on, so a full bag leaves the award claimable.
  if (state != 1 || !HasRoom(player, awards)) return;
  state = 2;
  Give(player, awards);
  Tell(player);
});

}  // namespace
