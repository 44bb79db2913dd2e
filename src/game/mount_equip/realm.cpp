// Mount equipment at the local server.
#include "game/method/types.h"
#include "game/mount/types.h"
#include "game/mount_equip/commands.h"
#include "game/mount_equip/types.h"
#include "realm/worn_line.h"

using namespace MountEquip;

namespace {

// Each number of pieces gives one bonus: that of the best grade with enough pieces.
void AddSuits(const WornPieces<int>& worn, int mount, Value& sum) {
  // Keyed by the number of pieces; grades rise, so a later one replaces an earlier. Say the rows
  // need 2, 4 and 6 pieces, and a mount wears four of grade 2 and two of grade 1: grade 1 fills
  // all three keys, then grade 2 takes over 2 and 4.
  std::map<int64_t, Value> bonuses;
  int grade = 0;
  for (const Value& rows : GetCfg()["suits"]) {
    ++grade;
    int count = 0;
    for (int place = 1; place <= kPlaces; ++place) count += StageOf(worn.At(SlotOf(mount, place))) >= grade;
    for (const Value& row : rows)
      if (count >= row["needNum"].Int()) bonuses[row["needNum"].Int()] = row["property"];
  }
  for (const auto& [count, bonus] : bonuses) AddAttrs(sum, bonus);
}

// `more` calls this function again, so it must not run before the static is initialised.
const WornLine& Saddles() {
  static const WornLine saddles{.name = "MountEquip",
                                .told = MountEquipCmd::kAll,
                                .places = CountSlots(),
                                .more = [](Player& player, Value& sum) {
                                  Value all = Value::NewTable();
                                  // Only the pieces' own attributes are scaled; set bonuses are
                                  // added afterwards. At a rate of 0.1, 200 from pieces and 50
                                  // from a set make 270.
                                  AddTimes(all, sum, 1 + GetMethodRate(player, Method::Mount));
                                  for (int mount = 1; mount <= MountOf(CountSlots()); ++mount)
                                    AddSuits(Saddles().Get(player), mount, all);
                                  sum = all;
                                }};
  return saddles;
}

// An empty place looks for the recipe that needs item 0, so making and raising share one search.
Value FindRecipe(const ItemPtr& worn, int place) {
  for (const Value& recipe : GetCfg()["recipes"][place])
    if (recipe["needTakeOnItem"].Int() == (worn ? int(worn->item_id) : 0)) return recipe;
  return {};
}

void Make(Player& player, int slot) {
  // Slot 0 has to be refused by itself: integer division would put it at mount 1. Bought mounts
  // have level 0 and take no equipment.
  if (slot < 1 || GetMountLevel(MountOf(slot), int(player.attrs[OBJ_ATTR::CREATURE_LEVEL])) <= 0) return;
  const Value recipe = FindRecipe(Saddles().Get(player).At(slot), PlaceOf(slot));
  if (!Pay(player, recipe["consume"])) return;
  // Paid for first, so a role that can't pay keeps its old piece. The new one takes the same slot
  // and replaces it.
  Saddles().Get(player)[slot] = MakeItem(player, int(recipe["nItemId"].Int()));
  Saddles().Tell(player);
}

void Split(Player& player, int slot) {
  const ItemPtr worn = Saddles().Get(player).At(slot);
  const Value gains = GetCfg()["gains"][StageOf(worn)];
  // Room is checked before the piece is erased, so a full bag costs nothing.
  if (!worn || !HasRoom(player, gains)) return;
  Saddles().Get(player).erase(slot);
  Give(player, gains);
  Saddles().Tell(player);
}

const Answers answers = Answers()
                            .Enter(&TellSaddleGains)
                            .On(MountEquipCmd::kMake, &Make)
                            .On(MountEquipCmd::kSplit, &Split)
                            .Sample("MountEquip", "param", {{"slot", 1}})
                            .Sample("MountSplit", "param", {{"slot", 1}, {"item_id", 403}});

}  // namespace

void TellSaddleGains(Player& player) { Saddles().Tell(player); }
