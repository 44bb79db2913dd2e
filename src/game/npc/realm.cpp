// What the people in town do for the player: the smith melts things down, the chemist keeps them, and the mayor
// lets travellers out.
#include "core/require.h"
#include "game/npc/api.h"
#include "net/messages/system_0_combat.h"
#include "realm/bag.h"
#include "realm/world.h"

namespace {

constexpr int kEntrance = 1;
enum Who { Chemist = 1, Smith, Mayor };

struct SCNpcOpen : Sc<ProtocolIDConst::NPC, 3> {
  LL npc;
  UChar kind;
  Str functions;
  Char entrance;
  void Io(MsgIo& io) override {
    io(npc, kind, functions);
    if (kind == NPC_DIALOG_TYPE::ENTRANCE) io(entrance);
  }
};

void Say(Player& player, int64_t npc, NPC_DIALOG_TYPE kind, const std::string& functions = "") {
  SCNpcOpen dialog;
  dialog.npc = npc;
  dialog.kind = kind;
  dialog.functions = functions;
  dialog.entrance = kEntrance;
  player.Send(dialog);
}

void Enter(Player& player, int index) {
  using enum OBJ_ATTR::Key;
  const Value way = Cfg("EnterSceneNpcCfg")[kEntrance]["sceneList"][index], at = way["enterPos"];
  for (const Value& cond : way["conds"])
    if (cond["type"].Int() == 1 && player.attrs[CREATURE_LEVEL] < cond["value"].Num()) return;
  for (const Value& cond : way["conds"])
    if (cond["consume"] && !Pay(player, cond["consume"])) return;
  if (way) Transfer(player, {int(way["nSceneId"].Int()), {int(at["x"].Int()), int(at["y"].Int())}});
}

void Talk(Player& player, CSNpcTalkReq& request) {
  const std::string& function = request.func_name;
  if (function.starts_with("enter,")) return Enter(player, int(Value(function.substr(6)).Int()));
  const Creature* who = player.Get<World>().Find(request.obj_id);
  if (!who || who->type != EntityType::Npc || WorldNews::TellTalked(player, *who, function)) return;
  switch (who->kind) {
    case Chemist: return Say(player, request.obj_id, NPC_DIALOG_TYPE::STORAGE);
    case Smith: return Say(player, request.obj_id, NPC_DIALOG_TYPE::RECYCLE);
    case Mayor: return Say(player, request.obj_id, NPC_DIALOG_TYPE::ENTRANCE, "enter");
  }
}

const Answers answers = Answers().On(&Talk).News("NpcEntrance", "param", {{"index", kEntrance}});

}  // namespace
