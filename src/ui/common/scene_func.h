// Queries about the current scene.
#pragma once
#include "core/value.h"

class Object;
enum class SceneType;

namespace GlobalFunc {

bool IsOpenWorld(SceneType type);
bool CheckInNormalPlay();  // no dungeon, activity or special scene: quests and the like can continue
bool CheckCanFlyFall();    // drops may fly into the bag

int64_t HandlerDPS(double seconds);  // damage per second, over so many seconds
bool HasMonsterNow();
bool IsFighting(bool only_bosses = false);  // a monster was hit, or a boss is the role's target
Object* FindBossBelong();                   // the role that owns the scene's boss; null if it isn't here

struct NpcPos {
  int x, y, id;
};
std::optional<NpcPos> GetNpcPos(int scene_id, int npc_id);  // npc_id 0: the first one there
void GoToFirstNpc();                                        // of the scene, and talks to it

}  // namespace GlobalFunc
