#include "core/require.h"
#include "game/boss/wild/commands.h"
#include "realm/boss.h"
#include "realm/talk.h"

namespace {

Value GetLands() { return Cfg("WildBossCfg")["AllLand"]; }

// Of all lands, one after the other.
Value GetScenes(Player&) {
  Value scenes = Value::NewTable();
  for (const Value& land : GetLands())
    for (const Value& scene : land["allScence"]) scenes.Push(scene);
  return scenes;
}

void TellAround(Player& player, int scene);
const BossLine wilds{{.layers = &GetScenes, .changed = &TellAround}};

void TellLand(Player& player, int wanted) {
  int scene = 0, land = 0;
  for (const Value& row : GetLands()) {
    Lot<UShort> alive;
    for (size_t i = 0; i < row["allScence"].Count(); ++i) alive.Push(UShort(wilds.CountUp(player, ++scene)));
    if (++land == wanted) player.Send(WildBossCmd::kLand, land, alive);
  }
}

// To who is in one of these scenes: which bosses are there, too.
void TellHere(Player& player) {
  int number = 0;
  for (const Value& scene : GetScenes(player)) {
    ++number;
    if (scene["nSceneId"].Int() != player.Get<Spot>().scene_id) continue;
    uint32_t alive = 0;
    const int count = int(scene["bossList"].Count());
    for (int boss = 1; boss <= count; ++boss)
      alive |= uint32_t(!wilds.IsResting(player, number, boss)) << (boss - 1);
    player.Send(WildBossCmd::kHere, scene["nSceneId"].Int(), alive);
  }
}

void TellAround(Player& player, int scene) {
  TellHere(player);
  int land = 1;
  for (const Value& row : GetLands()) {
    scene -= int(row["allScence"].Count());
    if (scene <= 0) return TellLand(player, land);
    ++land;
  }
}

bool OnTalk(Player& player, const Creature& npc, const std::string& function) {
  for (const auto& [place, row] : Cfg("EnterWildBossNpcCfg").Pairs()) {
    if (row["npcId"].Int() != npc.kind) continue;
    if (function.empty())
      Say(player, npc, NPC_DIALOG_TYPE::WILD_BOSS, "enter", {place.Int()});
    else
      TakeThere(player, row["sceneList"][1]);
    return true;
  }
  return false;
}

const Answers answers =
    Answers().On(WildBossCmd::kAskLand, &TellLand).News("MainuiWildTarget", "scene", {{"id", 1105}});
const WorldNews news = WorldNews(ProtocolIDConst::Misc2).Entered(&TellHere).Talked(&OnTalk);

}  // namespace
