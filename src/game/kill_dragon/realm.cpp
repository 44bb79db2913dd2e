/*
 * Keeps the slot levels at the local server, sends them all on entry and tells the gains again
 * when equipment changes.
 */
#include "game/kill_dragon/commands.h"
#include "game/kill_dragon/types.h"
#include "realm/forge.h"

namespace {

const SlotLevels slain{.name = "KillDragon", .table = "KillDragonCfg"};

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Send(KillDragonCmd::kAll, slain.Get(player)); })
        .On(KillDragonCmd::kRaise, [](Player& player, int slot, int level) {
          if (slot < 0 || slot >= SlotLevels::kSlots) return;
          // Only the next level is accepted, so a repeated request raises once: at 2, only 3
          // passes.
          if (level == slain.Get(player)[size_t(slot)] + 1 && slain.Raise(player, slot))
            player.Send(KillDragonCmd::kRaised, slot, level);
        });

const OnWear worn{[](Player& player) { slain.TellGains(player); }};

}  // namespace
