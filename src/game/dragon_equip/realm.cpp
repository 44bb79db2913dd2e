/*
 * Keeps rebirth at the local server: a role that enters gets all levels, and a raise is answered
 * with the new level of that slot. A refused request gets no answer.
 */
#include "core/require.h"
#include "game/dragon_equip/commands.h"
#include "game/dragon_equip/types.h"
#include "realm/forge.h"

namespace {

const SlotLevels reborn{.name = "DragonReborn", .table = "NirvanaDragonEquip"};

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          List<DragonEquipCmd::Slot> all;
          for (int slot = 0; slot < SlotLevels::kSlots; ++slot)
            all.Push({UChar(slot), UChar(reborn.Get(player)[size_t(slot)])});
          player.Send(DragonEquipCmd::kAll, all);
        })
        .On(DragonEquipCmd::kRaise, [](Player& player, int slot, int level) {
          // The levels and the slain dragons are both indexed by the slot, so it is checked first.
          if (slot < 0 || slot >= SlotLevels::kSlots) return;
          const int slain = player.Get<SlotLevels::All>().of_line["KillDragon"][size_t(slot)];
          // At level 2 only a request for 3 passes, so a repeated one raises nothing more.
          if (level != reborn.Get(player)[size_t(slot)] + 1 ||
              slain < kRebornTable.GetLevel(slot, level)["limitLv"].Int())
            return;
          if (reborn.Raise(player, slot))
            player.Send(DragonEquipCmd::kOne, DragonEquipCmd::Slot{UChar(slot), UChar(level)});
        });

const OnWear worn{[](Player& player) { reborn.TellGains(player); }};

}  // namespace
