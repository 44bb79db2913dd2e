// The secret realms at the local server. All bosses respawn within a minute, which may be earlier than the client shows.
#include "core/require.h"
#include "game/ancient_secret/commands.h"
#include "realm/boss.h"

using namespace SecretRealm;
using OBJ_ATTR::ACTOR_TAO_FA_POINT;

namespace {

// Declared early because the BossLine constants below take their addresses.
void TellOneAncient(Player& player, int place);
void TellOneSword(Player& player, int place);

const BossLine ancient{{.layers = [](Player&) { return GetBosses(Cfg("YuanGuMiJingConfig")); },
                        .price = [](const Value& boss, const Value&) { return boss["consume"][1]; },
                        .changed = &TellOneAncient}};

// Entry costs points instead of an item price: can_enter checks them and entered deducts them, so
// both must read the same needPower.
const BossLine sword{{.layers = [](Player&) { return GetBosses(Cfg("JianZhenMiJingCfg")); },
                      .can_enter =
                          [](Player& player, const Value& boss) {
                            return player.attrs[ACTOR_TAO_FA_POINT] >= boss["needPower"].Num();
                          },
                      .entered =
                          [](Player& player, int place, int) {
                            const double costs =
                                GetBosses(Cfg("JianZhenMiJingCfg"))[place]["needPower"].Num();
                            // SetAttr takes the new total: 100 points less a needPower of 30 gives
                            // 70.
                            player.SetAttr(ACTOR_TAO_FA_POINT, player.attrs[ACTOR_TAO_FA_POINT] - costs);
                          },
                      .changed = &TellOneSword}};

// --- the ancient realm ---

bool IsThere(Player& player, int place) { return !ancient.IsDead(player, place, 1); }

void TellAncient(Player& player) {
  // The count must match the four entries pushed below, because There writes that many for common
  // bosses.
  AncientSecretCmd::There common{UChar(Common), UChar(Big - 1), {}};
  for (int place = 1; place < Big; ++place) common.alive.push_back(IsThere(player, place));
  player.Send(AncientSecretCmd::kThere, common);
  // The big ones share place 5 and differ by type, so each goes in a message of its own with one
  // entry.
  for (int place : {Big, HighBig})
    player.Send(AncientSecretCmd::kThere,
                AncientSecretCmd::There{UChar(GetType(place)), UChar(1), {IsThere(player, place)}});
}

void TellOneAncient(Player& player, int place) {
  // HighBig is 6 inside but is sent as 5; the type tells the two apart.
  player.Send(AncientSecretCmd::kOne, GetType(place), std::min<int>(place, Big), IsThere(player, place));
}

// --- the realm of swords ---

int GetTime(Player& player, int place) {
  const double left = sword.GetLeft(player, place, 1);
  // Rounding up keeps 0 for living bosses: 0.2 seconds left is sent as 1, and a time already past
  // as 0. The high boss gives 1 for dead and 0 for alive.
  return place == HighBig ? left > 0 : int(std::ceil(std::max(left, 0.)));
}

void TellSword(Player& player) {
  Lot<Int> common;
  // The client takes places from the order of this list, so it must run from 1 up.
  for (int place = 1; place < Big; ++place) common.Push(Int(GetTime(player, place)));
  player.Send(AncientSwordCmd::kAway, common, GetTime(player, Big), GetTime(player, HighBig));
}

void TellOneSword(Player& player, int place) {
  player.Send(AncientSwordCmd::kOne, GetType(place), std::min<int>(place, Big), GetTime(player, place));
}

// --- entry ---

const Answers answers =
    Answers()
        .Enter(&TellAncient)
        .Enter(&TellSword)
        .On(AncientSecretCmd::kEnter,
            [](Player& player, int type, int place) { ancient.Enter(player, GetPlace(type, place), 1); })
        .On(AncientSwordCmd::kEnter,
            [](Player& player, int type, int place) { sword.Enter(player, GetPlace(type, place), 1); });

}  // namespace
