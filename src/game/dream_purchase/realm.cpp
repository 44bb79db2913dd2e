// The packs for the treasure hunt at the server, which has been merged already.
#include "core/require.h"
#include "realm/charge.h"

namespace {

struct DreamPacks : Packs {};

Value GetPacks() { return Cfg("TreasureHuntDirectPurchaseCfg")["Recharge"]; }

void TellPacks(Player& player) {
  const auto& packs = player.Get<DreamPacks>();
  player.Send(228, Int(int(packs.GetBits(Packs::Paid))), Int(int(packs.GetBits(Packs::Claimed))));
}

const Answers packs =
    Answers(ProtocolIDConst::Misc)
        .Enter(&TellPacks)
        .Paid([](Player& player, int money, int type) {
          // Clients of one kind pay other prices for the same packs.
          for (Name table : {"TreasureHuntDirectPurchaseCfg", "IosTreasureHuntDirectPurchaseCfg"})
            if (const Value cfg = Cfg(table);
                cfg["RechargeType"].Int() == type &&
                player.Get<DreamPacks>().Buy(cfg["Recharge"], "Recharge", money))
              TellPacks(player);
        })
        .On(228, [](Player& player, MsgReader& in) {
          const int pack = in.UChar();
          if (!player.Get<DreamPacks>().Claim(pack)) return;
          GiveReward(player, GetPacks()[pack]["combinAwards"][1]["awards"]);
          TellPacks(player);
        });

}  // namespace
