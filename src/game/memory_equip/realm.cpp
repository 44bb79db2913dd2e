// Memory pieces at the server.
#include "core/require.h"
#include "realm/worn_line.h"

namespace {

constexpr int kPlaces = 6;
void AddSuit(Player& player, Value& sum);
const WornLine memories{
    .name = "MemoryEquip", .told = GeneralCmd::MemoryPieces, .places = kPlaces, .more = &AddSuit};

void AddSuit(Player& player, Value& sum) {
  const Value row = Cfg("MemoryEquipCfg")[memories.GetStage(player, 1, kPlaces)];
  AddAttrs(sum, row["props"]);
  player.Get<Passives>().of_line[memories.name] = {
      {.rate = row["rate"].Num(), .percent = row["percent"].Num()}};
}

const Answers answers =
    Answers(ProtocolIDConst::General)
        .Enter([](Player& player) { memories.Tell(player); })
        .On(GeneralCmd::MemoryPieces,
            [](Player& player, MsgReader& in) {
              const ItemPtr item = FindItem(player, in.Read<Series>());
              if (item && item->type == ItemKinds::itMemoryEquip) memories.Wear(player, item);
            })
        .On(GeneralCmd::MemoryOff,
            [](Player& player, MsgReader& in) {
              if (memories.Get(player).TakeOff(player, in.UChar())) memories.Tell(player);
            })
        .News("MemoryEquipChoose", "param", {{"slot", 1}, {"page", "Active#MemoryEquip"}});

}  // namespace
