// Questions about the scene that the role is in.
#pragma once
#include "core/value.h"

class Object;
enum class SceneType;

namespace GlobalFunc {

bool IsOpenWorld(SceneType type);
bool CheckInNormalPlay();  // no dungeon, activity or scene of its own kind: quests and the like may go on
bool CheckCanFlyFall();    // drops may fly into the bag

int64_t HandlerDPS(double seconds);  // damage a second, when the fight has lasted so long
bool HasMonsterNow();
bool IsFighting(bool only_bosses = false);  // some have been struck, or the role is about to strike a boss
Object* FindBossBelong();                   // the role that owns the scene's boss; none when it isn't here

struct NpcPos {
  int x, y, id;
};
std::optional<NpcPos> GetNpcPos(int scene_id, int npc_id);  // 0: the first one there
void GoToFirstNpc();                                        // of the scene, and talk to it

}  // namespace GlobalFunc
