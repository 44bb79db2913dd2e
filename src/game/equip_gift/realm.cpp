/*
 * Sells the gifts at the local server. The bought ones are kept with the player; their states are
 * sent on entering and again after a sale.
 */
#include "core/list.h"
#include "core/require.h"
#include "game/equip_gift/commands.h"
#include "realm/bag.h"
#include "realm/charge.h"

namespace {

struct EquipGifts {
  List<int> bought;
};

void TellGifts(Player& player) {
  player.Send(EquipGiftCmd::kBought, player.Get<EquipGifts>().bought.First(int(Cfg("EquipGiftCfg").Count())));
}

void SellGift(Player& player, int gift) {
  const Value row = Cfg("EquipGiftCfg")[gift];
  auto& bought = player.Get<EquipGifts>().bought;
  // Pay comes last, so an unknown or already bought gift costs nothing.
  if (!row || bought[gift] || !Pay(player, row["consume"][1])) return;
  bought.Set(gift, 1);
  GiveReward(player, row["awards"]);
  TellGifts(player);
}

const Answers gifts = Answers().Enter(&TellGifts).On(EquipGiftCmd::kBuy, &SellGift);

}  // namespace
