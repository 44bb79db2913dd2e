// Memory pieces at the local server.
#include "core/require.h"
#include "game/memory_equip/commands.h"
#include "realm/worn_line.h"

namespace {

constexpr int kPlaces = 6;
// Declared ahead because memories holds its address while its body reads memories.
void AddSuit(Player& player, Value& sum);
const WornLine memories{
    .name = "MemoryEquip", .told = MemoryEquipCmd::kAll, .places = kPlaces, .more = &AddSuit};

void AddSuit(Player& player, Value& sum) {
  // The stage is taken over places 1 to 6 together and picks the row for both the attributes and
  // the skill.
  const Value row = Cfg("MemoryEquipCfg")[memories.GetStage(player, 1, kPlaces)];
  AddAttrs(sum, row["props"]);
  // The entry is assigned and not appended, so repeated calls leave one skill of this line.
  player.Get<Passives>().of_line[memories.name] = {
      {.rate = row["rate"].Num(), .percent = row["percent"].Num()}};
  // Nobody can melt a second piece, or one that isn't better than the worn one.
  for (int place = 1; place <= kPlaces; ++place)
    MarkGrades(player, memories.name + std::to_string(place), StageOf(memories.Get(player).At(place)));
}

const Answers answers =
    Answers()
        .Enter([](Player& player) { memories.Tell(player); })
        .On(MemoryEquipCmd::kWear,
            [](Player& player, const Series& series) {
              // The client names an item by series only. One that isn't found or is of another
              // type is dropped without an answer.
              const ItemPtr item = FindItem(player, series);
              if (item && item->type == ItemKinds::itMemoryEquip) memories.Wear(player, item);
            })
        .On(MemoryEquipCmd::kTakeOff,
            [](Player& player, int place) {
              // News goes out only if TakeOff reports success.
              if (memories.Get(player).TakeOff(player, place)) memories.Tell(player);
            })
        .Sample("MemoryEquipChoose", "param", {{"slot", 1}, {"page", "Active#MemoryEquip"}});

}  // namespace
