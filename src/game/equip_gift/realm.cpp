#include "core/list.h"
#include "core/require.h"
#include "realm/bag.h"
#include "realm/charge.h"

namespace {

struct EquipGifts {
  List<int> bought;
};

void TellGifts(Player& player) {
  const int count = int(Cfg("EquipGiftCfg").Count());
  Body states{UChar(count)};
  for (int gift = 1; gift <= count; ++gift) states.Add(UChar(player.Get<EquipGifts>().bought[gift]));
  player.Send(109, states);
}

void SellGift(Player& player, MsgReader& in) {
  const int gift = in.Char();
  const Value row = Cfg("EquipGiftCfg")[gift];
  auto& bought = player.Get<EquipGifts>().bought;
  if (!row || bought[gift] || !Pay(player, row["consume"][1])) return;
  bought.Set(gift, 1);
  GiveReward(player, row["awards"]);
  TellGifts(player);
}

const Answers gifts = Answers(ProtocolIDConst::Misc2).Enter(&TellGifts).On(99, &SellGift);

}  // namespace
