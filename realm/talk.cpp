#include "realm/talk.h"

#include "net/messages/system_146.h"

void Say(Player& player, const Creature& npc, NPC_DIALOG_TYPE kind, const std::string& functions,
         const std::vector<int64_t>& extras) {
  SCNpcOpen dialog;
  dialog.npc = npc.id;
  dialog.kind = kind;
  dialog.functions = functions;
  dialog.extras = extras;
  player.Send(dialog);
}
