// What scene objects are, as client and server number it.
#pragma once

enum class EntityType {
  Role = 1,
  Npc = 2,
  Monster = 3,
  GatherMonster = 4,
  Pet = 5,
  Hero = 6,
  ActorSlave = 7,
  Transfer = 8,
  FallItem = 9,
  Effect = 10,
  Humanoid = 11,  // a race of monsters
};
constexpr bool IsMonsterByEntityType(EntityType type) {
  return type == EntityType::Monster || type == EntityType::GatherMonster;
}

enum class MONSTER_TYPE { COMMON, BOSS, Guarder, Tomb };

enum class EffectType { None, Spray, Throw, Fly, Explode, FootContinue, Continue, leftTopFloatTxt };

enum class SceneType {
  Common,  // also where nothing else is known
  WildBoss,
  Activity,
  CSBoss,
  CrossMiJing,
  LunHuiTower,
  MoyuPersonal,
  Three,
  WoLong,
  GuaJi,  // in these the role fights by itself
  GuaJiOnce,
  InnerQuest,
  GodDomain,
  EscortCamp
};
