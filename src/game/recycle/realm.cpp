// Melting at the server: it takes what is asked for and there, and pays for all of it once.
#include "game/recycle/melting.h"
#include "realm/bag.h"
#include "realm/claims.h"
#include "realm/melt.h"

namespace {

struct MeltSets {
  std::vector<MeltSet> sets;
  void Io(MsgIo& io) { io.List<UChar>(sets); }
};

void Melt(Player& player, MsgReader& in) {
  in.UChar();  // whether it is done by itself
  MeltGains gains;
  int64_t melted = 0;
  for (int count = in.UChar(); count > 0; --count) {
    const auto series = in.Read<Series>();
    const ItemPtr item = FindItem(player, series);
    const Value row = item ? ItemRow(item->item_id) : Value();
    const int recy_id = int(row["RecyId"].Int());
    if (!MeltGains::GetAwards(recy_id)) continue;
    gains.AddItem(recy_id, item->type, item->num, int(player.attrs[OBJ_ATTR::ACTOR_NOBILITY_LEVEL]));
    if (ItemKinds::GetIsSamsara(item->type) && item->fuseLv)  // what its stars have cost
      gains.Add(Require("scripts/config/server/config/rein/equipUpStar/equipUpStarCfg" +
                        row["suitId"].Str())[1][row["stype"]][int(item->fuseLv)]["award"],
                double(item->num));
    for (int level = 1; ItemKinds::GetIsGodGrain(item->type) && level <= item->fuseLv; ++level)
      gains.Add(Value::List({Require("scripts/config/server/config/SubSystem/ShenWen/ShenWenUpCfg" +
                                     std::to_string(item->type - ItemKinds::itGodGrain1 +
                                                    1))[1][row["suitId"]][level]["recycleReward"]}),
                1);
    MeltGift::Give(player, item);
    TakeOut(player, series);
    melted += item->num;
  }
  Give(player, gains.Get());
  player.Send(38);
  if (melted) Did(player, "melt", melted);
}

const Answers melting = Answers(ProtocolIDConst::Equip).On(41, &Melt);

const Answers settings =
    Answers(ProtocolIDConst::Bag)
        .Enter([](Player& player) { player.Send(36, player.Get<MeltSets>()); })
        .On(38, [](Player& player, MsgReader& in) { player.Get<MeltSets>() = in.Read<MeltSets>(); });

}  // namespace
