// What NPCs say at the local server. An NPC is a row of StdNpc, {name, scene, x, y}, and stands there by itself; whose feature it is
// answers when the player speaks to it:
//
//   static const WorldNews talks = WorldNews()
//       .Talked([](Player& player, const Creature& npc, const std::string& function) {
//         if (npc.kind != kDoctor) return false;
//         if (function == "heal") Heal(player);
//         else Say(player, npc, NPC_DIALOG_TYPE::DOCTOR, "heal", {2000, 20});
//         return true;
//       });
#pragma once
#include "game/npc/types.h"
#include "realm/world.h"

// Opens the window of that kind. It offers functions, joined by ";"; the extras are what the message carries for this kind, as
// SCNpcOpen lists it.
void Say(Player& player, const Creature& npc, NPC_DIALOG_TYPE kind, const std::string& functions = "",
         const std::vector<int64_t>& extras = {});

// To where an NPC leads, {nSceneId, enterPos, conds}: for who has the level for it and pays what it costs.
void TakeThere(Player& player, const Value& way);
