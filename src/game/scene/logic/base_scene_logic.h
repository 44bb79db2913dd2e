// The rules of the scene that is played: who is a friend and who an enemy, what stands over players, what
// happens when the scene is entered, left, and each second between.
#pragma once
#include "core/port.h"
#include "game/scene/map/name_board.h"
#include "net/entity.h"
#include "ui/feature.h"

class Character;
class Monster;
class Role;
class SceneObj;

class BaseSceneLogic : public Feature {
 public:
  virtual void Enter(SceneType old_type, SceneType new_type);  // it has loaded
  virtual void Out(SceneType old_type, SceneType new_type) {}
  void Update(double now);

  // A reason is told only to those who ask for it, when the answer is no.
  bool IsEnemy(const SceneObj* target, const Character* own, std::string* reason = nullptr) const;
  bool IsFriend(const SceneObj* target, const Character* own) const;

  // --- what stands over players ---
  NameList GetRoleNameBoardText(const RoleVo& vo) const;
  NameList GetGuildNameBoardText(const RoleVo& vo) const;
  NameList GetShenWeiNameText(const RoleVo& vo) const;
  Color3B GetRoleNameColor(const RoleVo& vo) const;

 protected:
  virtual void OnUpdate() {}
  double update_interval = 1;  // seconds

 private:
  const char* WhyNoEnemy(const SceneObj* target, const Character* own) const;
  const char* WhyNoRoleEnemy(const Role& target, const Character& own) const;
  bool IsMonsterEnemy(const Monster& target, const Character& own) const;
  double next_update_time = 0;
};

// Of a dungeon.
class BaseFbLogic : public BaseSceneLogic {
 public:
  explicit BaseFbLogic(int id) : fuben_id(id) {}
  int GetFubenId() const { return fuben_id; }
  bool CheckHasMonster() const;  // somebody is left to fight

 private:
  int fuben_id;
};

namespace SceneLogic {  // scene_logics.cpp
Own<BaseSceneLogic> Create(SceneType type, int scene_id, int fuben_id);
}
