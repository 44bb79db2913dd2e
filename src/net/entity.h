// Types of scene objects, with the numbers that client and server share.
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

enum class EffectType {
  None = 0,
  Spray = 1,
  Throw = 2,
  Fly = 3,
  Explode = 4,
  FootContinue = 5,
  Continue = 6,
  leftTopFloatTxt = 7
};

enum class SceneType {
  Common = 0,  // also the default
  WildBoss = 1,
  Activity = 2,
  CSBoss = 3,
  CrossMiJing = 4,
  LunHuiTower = 5,
  MoyuPersonal = 6,
  Three = 7,
  WoLong = 8,
  GuaJi = 9,  // for auto-battle, as the next one
  GuaJiOnce = 10,
  InnerQuest = 11,
  GodDomain = 12,
  EscortCamp = 13
};
