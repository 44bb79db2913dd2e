// The rules of the scene that is played: who is a friend and who an enemy, what stands over players, what
// happens when the scene is entered, left, and each second between.
#pragma once
#include <map>

#include "core/port.h"
#include "game/scene/map/name_board.h"
#include "net/entity.h"
#include "ui/feature.h"
#include "ui/notice/alert.h"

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
  double next_update_time_ = 0;
};

// Of a dungeon.
class BaseFbLogic : public BaseSceneLogic {
 public:
  explicit BaseFbLogic(int id) : fuben_id_(id) {}
  int GetFubenId() const { return fuben_id_; }
  bool CheckHasMonster() const;  // somebody is left to fight
  void PickUpAll();              // that lies near, also what the player leaves lying elsewhere

 private:
  int fuben_id_;
};

// The role fights as soon as somebody is there, picks up what lies there afterwards, and rests.
class GuaJiOnceSceneLogic : public BaseFbLogic {
 public:
  explicit GuaJiOnceSceneLogic(int fuben_id, bool close_windows = true)
      : BaseFbLogic(fuben_id), close_windows_(close_windows) {}
  void Enter(SceneType old_type, SceneType new_type) override;

 protected:
  enum class Step { Loading, Ready, GuaJi, Pickup, Stop };

  void OnUpdate() override;
  bool BeginsToFight() const;
  // Once, after so many calls: true when it is time to ask the player. The question would lie over a corpse that can be dug, or a window.
  bool IsTimeToAsk(int calls);

  Step step_ = Step::Loading;
  Own<Alert> alert_;

 private:
  const bool close_windows_;
  int quiet_ = 0, waited_ = 0;  // seconds
};

// What falls there flies to the role.
class AutoPickupSceneLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

 private:
  void OnUpdate() override;
};

namespace SceneLogic {  // scene_logics.cpp
using Make = Own<BaseSceneLogic> (*)(int fuben_id);
std::map<int, Make>& OfDungeons();
std::map<SceneType, Make>& OfTypes();
Own<BaseSceneLogic> Create(SceneType type, int fuben_id);
}  // namespace SceneLogic

// Dungeons, or a kind of scenes, with rules of their own. A feature says it of its own; in all other dungeons the role fights by
// itself:
//
//   static const SceneRules<SkyDungeonFBLogic> rules{{FubenID::SkyDungeon}};
template <class Logic>
struct SceneRules {
  explicit SceneRules(std::initializer_list<int> dungeons) {
    for (int id : dungeons) SceneLogic::OfDungeons()[id] = &Make;
  }
  explicit SceneRules(SceneType type) { SceneLogic::OfTypes()[type] = &Make; }

 private:
  static Own<BaseSceneLogic> Make(int fuben_id) {
    if constexpr (std::is_constructible_v<Logic, int>)
      return ::New<Logic>(fuben_id);
    else
      return ::New<Logic>();
  }
};
