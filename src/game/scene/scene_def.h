// Kinds of scene objects, their states, and their layers.
#pragma once
#include "core/name.h"

enum class SceneObjType {
  Unknown,
  Role,  // other players
  MainRole,
  Monster,
  Gather,
  Npc,
  FallItem,
  Decoration,
  EffectObj,
  SpecialObj,
  PickupSprite,
  FollowSprite,
  FireObj
};

// The states of a character, and the actions that animations are named by.
namespace SceneObjState {
inline const Name Stand{"stand"}, Move{"move"}, Run{"run"}, Wait{"wait"}, Dead{"dead"};
inline const Name Atk{"atk"}, AtkVariants[] = {Atk, "atk1", "atk2", "atk3", "atk4", "atk5", "atk6", "atk7"};
}  // namespace SceneObjState

// The layers of an object within a render group, the lowest first.
namespace InnerLayerType {
enum : int {
  Shadow = 10,
  BiaocheCircle,
  Select,
  BuffEffectDown = 20,
  DropShowDown,
  DouLi,
  // These make up the body, and take its tint.
  BodyBegin = 40,
  ChibangDown = BodyBegin,
  WuqiDown,
  Main = 50,
  Mount,  // hides the rider's legs
  WuqiUp,
  ChibangUp,
  BodyEnd = 60,
  HuTiBuff = 70,
  BuffEffectUp,
  AttackEffect,
  UpLevel,
  AutoEffect,
  DropShowUp = 80,
  HpBoard,
  Name,
  TaskMark,
  Title,
  Talk
};
}  // namespace InnerLayerType
