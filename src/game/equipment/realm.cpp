// Strengthening at the local server: stones and a little luck.
#include "core/game_math.h"
#include "core/growth.h"
#include "core/require.h"
#include "net/messages/system_7.h"
#include "realm/forge.h"
#include "realm/world.h"

namespace {

// Answers two requests at the local server: one for the levels of all slots, one to raise a slot
// by a level. A try reads the row of the next level, takes the price, rolls, and sends the result
// whether it succeeded or not. Only a success changes the levels in the player's Worn, so only
// then are the attributes summed anew and the events about slots and the strongest level told.
constexpr int kSlots = 10;

// Files count slots from 0: slot 1 reads StrongConsume0. `folder` already holds the start of the
// file name.
Value Row(const char* folder, const char* name, int slot) {
  return Require("scripts/config/server/config/equipSynthesis/" + std::string(folder) +
                 std::to_string(slot - 1) + name)[1];
}

void TellGains(Player& player) {
  // The last decimal digit picks the row: 12 gives 2.
  const int prof = int(player.attrs[OBJ_ATTR::ACTOR_PROF]) % 10;
  const List<int>& levels = player.Get<Worn>().strengths;
  int lowest = levels[1];
  Value attrs = Value::NewTable();
  for (int slot = 1; slot <= kSlots; ++slot) {
    AddAttrs(attrs, Row("EquipSlotStrongAttrs/EquipSlot", "StrongAttrsCfg", slot)[prof][levels[slot]]);
    lowest = std::min(lowest, levels[slot]);
  }
  // The weakest slot decides the suit: nine slots at 6 and one at 4 count as 4.
  AddAttrs(attrs, GetReached(Cfg("EquipStrongSuitCfg"), lowest)["props"]);
  SetLineAttrs(player, "Strength", attrs);
}

void Strengthen(Player& player, CSEquipStrengthen& request) {
  List<int>& levels = player.Get<Worn>().strengths;
  const int slot = int(request.slot) + 1, level = levels[slot] + 1;
  if (slot > kSlots) return;
  // The row belongs to the level to be reached, so going from 4 to 5 reads row 5. Without a row
  // nothing is paid.
  const Value row = Row("EquipSlotStrongConsume/StrongConsume", "", slot)[level];
  const int64_t diamonds = request.isCostZS ? Cfg("EquipSlotStrongCfg")["buyItem"]["count"].Int() : 0;
  // Pay stands last, after the check of the row, and before the roll: a failed try costs its price
  // too.
  if (!row || !Pay(player, row["consume"][1], diamonds)) return;
  SCEquipstrengthenResult result;
  // A showRate of 30 succeeds on the rolls 1 to 30, one of 100 on every roll.
  result.result = GameMath::Rand(1, 100) <= row["showRate"].Int();
  if (result.result == 1) levels.Set(slot, level);
  result.data.slot = slot;
  // After a failure this is the old level. The slot goes back counted from 1, though the request
  // counts from 0.
  result.data.strengthen_level = levels[slot];
  player.Send(result);
  WorldEvents::TellDid(player, "strengthen");
  if (result.result != 1) return;
  TellGains(player);
  int strongest = 0, slots = 0;
  for (int at = 1; at <= kSlots; ++at) {
    strongest = std::max(strongest, levels[at]);
    slots += levels[at] > 0;
  }
  WorldEvents::TellDid(player, "slots", 0, slots);
  WorldEvents::TellDid(player, "strongest", 0, strongest);
}

const Answers answers = Answers()
                            .On([](Player& player, CSEquipStrengthenInfoReq&) {
                              SCEquipstrengthenInfo info;
                              for (int slot = 1; slot <= kSlots; ++slot) {
                                EquipStrengthen entry;
                                entry.slot = slot;
                                entry.strengthen_level = player.Get<Worn>().strengths[slot];
                                info.strengthen_list.Set(slot, entry);
                              }
                              info.strengthen_count = kSlots;
                              player.Send(info);
                            })
                            .On(&Strengthen);

}  // namespace
