/*
 * Answers questions about the current scene: whether normal play goes on, whether drops can fly,
 * how the fight stands and where an NPC is. Nothing is stored here; each call reads the state that
 * SceneApi and the other modules hold at that moment. The search for an NPC also serves the walk
 * to the scene's first one.
 */
#include "ui/common/scene_func.h"

#include "core/config_manager.h"
#include "core/process.h"
#include "core/require.h"
#include "core/util.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/drop/api.h"
#include "game/guaji/api.h"
#include "game/quest/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/team/api.h"
#include "net/entity.h"
#include "ui/common/common_ctrl.h"

namespace GlobalFunc {

bool IsOpenWorld(SceneType type) { return type == SceneType::Common || type == SceneType::WildBoss; }

bool CheckInNormalPlay() {
  if (IS_BAN_UI_SYSTEM) return true;
  int fuben_id = SceneApi::GetFubenId();
  SceneType type = SceneApi::GetSceneType();
  if (Quest::IsQuestBossFuBen(fuben_id)) {  // the quest itself leads into it
    fuben_id = 0;
    // Both values have to be replaced, as the test below demands an open world and no dungeon.
    type = SceneType::Common;
  }
  return IsOpenWorld(type) && fuben_id == 0 && Activity::curAct() == 0 && !CommonCtrl::Instance->inSpec;
}

bool CheckCanFlyFall() {
  return !IS_ON_CROSSSERVER && Drop::canFlyDrop() &&
         !IsInTable(SceneApi::GetSceneId(), Cfg("CLIENT_GAME_GLOBAL_CFG")["banFlyDropScene"]) &&
         SceneApi::HasFallItem() && BagApi::GetEmptyNum() > 0 &&
         !(Team::HasTeam() && SceneApi::CheckHasTeammate());
}

// Sums the health that living monsters have lost; dead ones add nothing. The time is rounded up:
// 9000 damage in 2.1 s gives 9000 / 3 = 3000. A time of zero or less gives 0 instead of a division
// by zero.
int64_t HandlerDPS(double seconds) {
  int64_t whole = int64_t(std::ceil(seconds)), damage = 0;
  for (const SceneApi::Monster& monster : SceneApi::GetMonsters())
    if (monster.hp > 0) damage += monster.max_hp - monster.hp;
  return whole > 0 ? damage / whole : 0;
}

bool HasMonsterNow() {
  auto monsters = SceneApi::GetMonsters();
  return std::any_of(monsters.begin(), monsters.end(), [](auto& monster) { return monster.hp > 0; });
}

// A boss also counts while the role is on its way to the first blow.
bool IsFighting(bool only_bosses) {
  return std::ranges::any_of(SceneApi::GetMonsters(), [=](const SceneApi::Monster& monster) {
    return (monster.is_boss || !only_bosses) && monster.hp > 0 &&
           (monster.hp < monster.max_hp || (monster.is_boss && monster.is_target));
  });
}

// Prefers a living boss, as the corpse of the last one may still be there.
Object* FindBossBelong() {
  std::vector<SceneApi::Monster> bosses = SceneApi::GetMonsters();
  std::erase_if(bosses, [](const SceneApi::Monster& monster) { return !monster.is_boss; });
  // With std::greater, true comes before false. The stable sort keeps the scene's order among
  // equals, so a corpse is first only if no boss lives.
  std::ranges::stable_sort(bosses, std::greater(), [](const SceneApi::Monster& boss) { return boss.hp > 0; });
  return bosses.empty() ? nullptr : SceneApi::GetRole(bosses[0].ascriptionID);
}

std::optional<NpcPos> GetNpcPos(int scene_id, int npc_id) {
  const std::string name = "scene" + std::to_string(scene_id);
  // The scene's own config goes first, and there the order of the list decides. If it doesn't
  // exist or lacks the NPC, the search goes on in StdNpc.
  if (HasModule("scripts/config/server/envir/scene/" + name))
    for (const Value& npc : ConfigManager::Instance->GetServerEnvirConfig(name)[1]["npc"])
      if (!npc_id || npc["id"].Int() == npc_id)
        return NpcPos{int(npc["posx"].Int()), int(npc["posy"].Int()), int(npc["id"].Int())};
  std::optional<NpcPos> first;
  // For npc_id 0 this keeps the lowest id of the scene, whatever the order of the pairs.
  for (const auto& [id, npc] : GlobalTable("StdNpc").Pairs())
    if (npc["scene"].Int() == scene_id && (npc_id ? id == npc_id : !first || id.Int() < first->id))
      first = NpcPos{int(npc["x"].Int()), int(npc["y"].Int()), int(id.Int())};
  return first;
}

void GoToFirstNpc() {
  if (const auto npc = GetNpcPos(SceneApi::GetSceneId(), 0))
    Guaji::MoveToSceneNPC(0, npc->x, npc->y, npc->id);
}

}  // namespace GlobalFunc
