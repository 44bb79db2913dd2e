// Melting at the local server. Items that aren't in the bag are ignored.
#include "game/recycle/commands.h"
#include "realm/bag.h"
#include "realm/claims.h"
#include "realm/melt.h"

namespace {

struct MeltSets : Lot<MeltSet> {};

// The operation is ignored, so melting by hand and auto-recycling give the same.
void Melt(Player& player, int, const List<Series>& items) {
  // Sums up over the whole request and rounds down once at the end: two awards of 1.5 give 3, not
  // 1 + 1.
  MeltGains gains;
  int64_t melted = 0;
  for (const Series& series : items) {
    const ItemPtr item = FindItem(player, series);
    const Value row = item ? ItemRow(item->item_id) : Value();
    const int recy_id = int(row["RecyId"].Int());
    // A piece that isn't found has a nil row and so no awards, and is skipped here.
    if (!MeltGains::GetAwards(recy_id)) continue;
    gains.AddItem(recy_id, item->type, item->num, int(player.attrs[OBJ_ATTR::ACTOR_NOBILITY_LEVEL]));
    if (ItemKinds::GetIsSamsara(item->type) && item->fuseLv)  // a refund for its stars
      gains.Add(Require("scripts/config/server/config/rein/equipUpStar/equipUpStarCfg" +
                        row["suitId"].Str())[1][row["stype"]][int(item->fuseLv)]["award"],
                double(item->num));
    // Here the rewards of the levels add up: fuseLv 3 gives those of 1, 2 and 3, while the refund
    // for stars above is a single row.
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
  player.Send(MeltCmd::kMelted);
  // The client gets its answer even if nothing was melted, but such a request doesn't count as a
  // deed.
  if (melted) CountDeeds(player, "melt", melted);
}

// A saved list replaces the former one as a whole, so the client has to send its unchanged classes
// too.
const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Send(MeltCmd::kSettings, player.Get<MeltSets>()); })
        .On(MeltCmd::kMelt, &Melt)
        .On(MeltCmd::kSave,
            [](Player& player, const Lot<MeltSet>& sets) { player.Get<MeltSets>() = {sets}; });

}  // namespace
