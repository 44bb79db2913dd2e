// NPCs in town, at the local server: the smith melts equipment, the storekeeper opens the storage, and the
// mayor lets the role into other scenes.
#include "core/require.h"
#include "net/messages/system_0_combat.h"
#include "realm/talk.h"

namespace {

enum NpcId { Storekeeper = 1, Smith };

// The row of EnterSceneNpcCfg that belongs to the NPC; 0: none.
int FindEntrance(const Creature& npc) {
  for (const auto& [index, row] : Cfg("EnterSceneNpcCfg").Pairs())
    if (row["npcId"].Int() == npc.kind) return int(index.Int());
  return 0;
}

void Talk(Player& player, CSNpcTalkReq& request) {
  const std::string& function = request.func_name;
  const Creature* who = player.Get<World>().Find(request.obj_id);
  if (!who || who->type != EntityType::Npc) return;
  if (function.starts_with("enter,"))
    return TakeThere(
        player, Cfg("EnterSceneNpcCfg")[FindEntrance(*who)]["sceneList"][Value(function.substr(6)).Int()]);
  if (WorldEvents::TellTalked(player, *who, function)) return;
  if (const int entrance = FindEntrance(*who))
    return Say(player, *who, NPC_DIALOG_TYPE::ENTRANCE, "enter", {entrance});
  switch (who->kind) {
    case Storekeeper: return Say(player, *who, NPC_DIALOG_TYPE::STORAGE);
    case Smith: return Say(player, *who, NPC_DIALOG_TYPE::RECYCLE);
  }
}

const Answers answers = Answers().On(&Talk).Sample("NpcEntrance", "param", {{"index", 1}});

}  // namespace
