// A companion of a character: it stays near its owner, and strolls while the owner stands. A feature creates one with a value object that
// names the owner:
//
//   auto vo = std::make_shared<PickupSpriteVo>();
//   vo->owner_obj_id = role->GetObjId();
//   Scene::Instance->CreateObj(vo, SceneObjType::PickupSprite);
#pragma once
#include "game/scene/obj/character.h"

class Follower : public Character {
 public:
  Follower(std::shared_ptr<SpriteVo> vo, SceneObjType type);
  void Update(double now, double elapsed) override;
  bool CanClick() const override { return false; }
  Character* GetOwner() const;  // null: not in the scene
  SpriteVo& GetVo() const { return static_cast<SpriteVo&>(*vo); }

 protected:
  void CreateBoard() override {}
  void CreateHpBoard() override {}
  bool MoveEnd() override { return !CheckMove(); }
  virtual bool CheckMove();                     // starts its next move; false: there is none
  void GoTo(Tile to, double tiles_per_second);  // drops its other actions

 private:
  void Stroll();
  double next_check_ = 0;
  int stroll_timer_ = 0;
};

// Picks up loot.
class PickupSprite : public Follower {
 public:
  explicit PickupSprite(std::shared_ptr<SpriteVo> vo) : Follower(std::move(vo), SceneObjType::PickupSprite) {}
  void RefreshAnimation() override;

 protected:
  void InitAnimation() override;
  bool MoveEnd() override;
  bool CheckMove() override;

 private:
  bool GoPicking();
  void SendPick();
  int64_t going_for_ = 0, last_pick_ = 0;  // loot
};

// A flame that looks as its owner's appearance says, and can attack.
class FireObj : public Follower {
 public:
  explicit FireObj(std::shared_ptr<SpriteVo> vo) : Follower(std::move(vo), SceneObjType::FireObj) {}
  void ReadyDoFireAttack(const SceneObj* target);  // null: it only flares up

 protected:
  void InitAnimation() override;

 private:
  void DoFireAttack(Tile target, bool has_target);
  int res_id_ = -1;
};

// A ring of flames, shown only while it dashes at a target, bursts there and flies back.
class FollowSprite : public Follower {
 public:
  explicit FollowSprite(std::shared_ptr<SpriteVo> vo) : Follower(std::move(vo), SceneObjType::FollowSprite) {}
  void Update(double now, double elapsed) override;
  void SetID(int level);
  void DoAtk(const SceneObj* target);  // one at a time

 protected:
  void InitAnimation() override { SetID(1); }
  bool MoveEnd() override;
  bool CheckMove() override { return false; }

 private:
  enum class Phase { Hidden, Dashing, Bursting, Returning };
  void Next(Phase phase, double seconds);
  void SetShown(bool shown);
  void ToScale(float scale, float seconds);

  Phase phase_ = Phase::Hidden;
  double phase_end_ = 0, explode_time_ = 0;
  int64_t target_id_ = 0;
  int level_ = 0;
  bool is_right_ = true;  // the target is to the right of the owner
  AnimateSprite* ring_ = nullptr;
};
