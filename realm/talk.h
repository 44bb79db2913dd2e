// Dialogs of NPCs at the local server. Each row {name, scene, x, y} of StdNpc is an NPC. The feature that owns him answers when the player
// talks to him:
//
//   static const WorldEvents talks = WorldEvents()
//       .Talked([](Player& player, const Creature& npc, const std::string& function) {
//         if (npc.kind != kDoctor) return false;
//         if (function == "heal") Heal(player);
//         else Say(player, npc, NPC_DIALOG_TYPE::DOCTOR, "heal", {2000, 20});
//         return true;
//       });
#pragma once
#include "game/npc/types.h"
#include "realm/world.h"

// Opens the window of that kind. `functions` are separated by ";"; `extras` are the fields of SCNpcOpen for this kind.
void Say(Player& player, const Creature& npc, NPC_DIALOG_TYPE kind, const std::string& functions = "",
         const std::vector<int64_t>& extras = {});

// Teleports by a row {nSceneId, enterPos, conds}, if the role has the level and can pay.
void TakeThere(Player& player, const Value& way);
