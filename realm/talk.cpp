/*
 * Opens dialogs with a single message, and teleports roles by table rows. TakeThere goes through
 * the conditions twice, first for the level and then for the price, and transfers the role last.
 */
#include "realm/talk.h"

#include "net/messages/system_146.h"
#include "realm/bag.h"
#include "realm/people.h"

void Say(Player& player, const Creature& npc, NPC_DIALOG_TYPE kind, const std::string& functions,
         const std::vector<int64_t>& extras) {
  SCNpcOpen dialog;
  dialog.npc = npc.id;
  dialog.kind = kind;
  dialog.functions = functions;
  dialog.extras = extras;
  player.Send(dialog);
}

void TakeThere(Player& player, const Value& way) {
  constexpr int kLowest = 1, kHighest = 2;
  const double level = player.attrs[OBJ_ATTR::CREATURE_LEVEL];
  // Levels are checked before the first payment, so a role of the wrong level pays nothing. Both
  // limits are inclusive.
  for (const Value& cond : way["conds"]) {
    const int64_t kind = cond["type"].Int();
    if ((kind == kLowest && level < cond["value"].Num()) || (kind == kHighest && level > cond["value"].Num()))
      return Notice(player, "等级不符，无法前往");
  }
  for (const Value& cond : way["conds"])
    if (cond["consume"] && !Pay(player, cond["consume"])) return;
  const Value at = way["enterPos"];
  if (way) Transfer(player, {int(way["nSceneId"].Int()), {int(at["x"].Int()), int(at["y"].Int())}});
}
