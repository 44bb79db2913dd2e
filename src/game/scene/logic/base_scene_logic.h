// The rules of a kind of scene: friends and enemies, names over players, and what happens on entering, on
// leaving and each second between.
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
  virtual void Enter(SceneType old_type, SceneType new_type);  // after loading
  virtual void Out(SceneType old_type, SceneType new_type) {}
  void Update(double now);

  // `reason` is set if the answer is false and the player can be told why.
  bool IsEnemy(const SceneObj* target, const Character* own, std::string* reason = nullptr) const;
  bool IsFriend(const SceneObj* target, const Character* own) const;

  // --- names over players ---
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

// The rules of a dungeon.
class BaseFbLogic : public BaseSceneLogic {
 public:
  explicit BaseFbLogic(int id) : fuben_id_(id) {}
  int GetFubenId() const { return fuben_id_; }
  bool CheckHasMonster() const;  // monsters are left
  void PickUpAll();              // loot, whatever the settings say

 private:
  int fuben_id_;
};

// The role fights as soon as there are monsters, then picks up the loot, and stops.
class GuaJiOnceSceneLogic : public BaseFbLogic {
 public:
  explicit GuaJiOnceSceneLogic(int fuben_id, bool close_windows = true)
      : BaseFbLogic(fuben_id), close_windows_(close_windows) {}
  void Enter(SceneType old_type, SceneType new_type) override;

 protected:
  enum class Step { Loading, Ready, GuaJi, Pickup, Stop };

  void OnUpdate() override;
  bool BeginsToFight() const;
  // True once, after so many calls without an open window or a corpse to dig, which a question would cover.
  bool IsTimeToAsk(int calls);

  Step step_ = Step::Loading;
  Own<Alert> alert_;

 private:
  const bool close_windows_;
  int quiet_ = 0, waited_ = 0;  // seconds
};

// Loot flies to the role.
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

// Registers rules for dungeons, or for a kind of scene. Features register their own; all other dungeons have a GuaJiOnceSceneLogic:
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
